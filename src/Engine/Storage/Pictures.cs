using System.Runtime.InteropServices;
using SkiaSharp;

namespace Engine;

/// <summary>Picture files (JPEG, PNG and what else the drawing library reads) to textures.</summary>
public static class Pictures
{
    /// <summary>A larger picture is refused before any memory is taken for it.</summary>
    public const long MostPixels = 64 << 20;

    /// <summary>Absent when the bytes are no picture or a broken one.</summary>
    public static Texture? TryDecode(ReadOnlySpan<byte> file, string name = "")
    {
        if (file.IsEmpty) return null;
        using var data = SKData.CreateCopy(file);
        using var codec = SKCodec.Create(data);
        if (codec is null || (long)codec.Info.Width * codec.Info.Height is <= 0 or > MostPixels) return null;
        var info = new SKImageInfo(codec.Info.Width, codec.Info.Height, SKColorType.Rgba8888, SKAlphaType.Unpremul, SKColorSpace.CreateSrgb());
        var pixels = new byte[info.BytesSize];
        var pin = GCHandle.Alloc(pixels, GCHandleType.Pinned);
        try
        {
            var result = codec.GetPixels(info, pin.AddrOfPinnedObject());
            // A file that ends early still shows its upper part.
            if (result is not (SKCodecResult.Success or SKCodecResult.IncompleteInput)) return null;
        }
        finally
        {
            pin.Free();
        }
        return new Texture(info.Width, info.Height, pixels, name);
    }
}
