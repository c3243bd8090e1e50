using System.Collections.Concurrent;
using SkiaSharp;

namespace LocalServer.Packing;

/// <summary>
/// The materials' pictures as packages carry them, made once each: the same material has the same bytes everywhere,
/// so whoever loads several packages can share them. Plain JPEG decodes twice as fast as the progressive originals.
/// </summary>
sealed class PictureStore(Catalogue catalogue)
{
    const int WidestColour = 1024, WidestDetail = 512, OneColour = 16;
    /// <summary>More detail than this, in pixels per centimetre, can't be seen.</summary>
    const float DensestColour = 20;

    readonly ConcurrentDictionary<(string, string), Lazy<byte[]?>> made = new();

    public void Clear() => made.Clear();

    public byte[] Colour(Surface surface) => Get(surface, "albedo", picture =>
    {
        var width = IsFlat(picture) ? OneColour : Math.Min(picture.Width, WidestColour);
        while (width / surface.SizeCm[0] > DensestColour) width /= 2;
        using var sized = Sized(picture, width);
        return Encode(sized, 86, SKJpegEncoderDownsample.Downsample420);
    })!;

    /// <summary>Null for a smooth surface.</summary>
    public byte[]? Relief(Surface surface) => !surface.Detailed ? null : Get(surface, "normal", picture =>
    {
        if (IsFlat(picture)) return null;
        using var sized = Sized(picture, Math.Min(picture.Width, WidestDetail));
        return Encode(sized, 88, SKJpegEncoderDownsample.Downsample444);
    });

    /// <summary>Roughness in the green channel, metal in the blue one; null when the whole surface is equally rough.</summary>
    public byte[]? Roughness(Surface surface) => !surface.Detailed ? null : Get(surface, "rough", picture =>
    {
        if (IsFlat(picture)) return null;
        using var sized = Sized(picture, Math.Min(picture.Width, WidestDetail));
        // Without metal the blue channel is multiplied by nothing, so the grey picture does as it is.
        if (surface.Metallic == 0) return Encode(sized, 86, SKJpegEncoderDownsample.Downsample420);
        using var metal = new SKBitmap(new SKImageInfo(sized.Width, sized.Height, SKColorType.Bgra8888, SKAlphaType.Opaque));
        using var canvas = new SKCanvas(metal);
        using var paint = new SKPaint
        {
            ColorFilter = SKColorFilter.CreateColorMatrix([
                0, 0, 0, 0, 0,
                0, 1, 0, 0, 0,
                0, 0, 0, 0, 1,
                0, 0, 0, 0, 1]),
        };
        canvas.DrawBitmap(sized, 0, 0, SKSamplingOptions.Default, paint);
        canvas.Flush();
        return Encode(metal, 90, SKJpegEncoderDownsample.Downsample444);
    });

    byte[]? Get(Surface surface, string map, Func<SKBitmap, byte[]?> make) =>
        made.GetOrAdd((surface.Code, map), _ => new Lazy<byte[]?>(() =>
        {
            var file = catalogue.Picture(surface.Code, map);
            using var picture = File.Exists(file) ? SKBitmap.Decode(file) : null;
            return make(picture ?? throw new PackingException($"Material {surface.Code} has no picture \"{map}\" that can be read."));
        })).Value;

    /// <summary>Whether the picture has one colour, but for what JPEG does to it.</summary>
    static bool IsFlat(SKBitmap picture)
    {
        using var small = Sized(picture, Math.Max(1, picture.Width / 4));
        var bytes = small.GetPixelSpan();
        var channels = small.BytesPerPixel;
        for (var channel = 0; channel < channels; channel++)
        {
            var (low, high) = (byte.MaxValue, byte.MinValue);
            for (var i = channel; i < bytes.Length; i += channels) (low, high) = (Math.Min(low, bytes[i]), Math.Max(high, bytes[i]));
            if (high - low > 3) return false;
        }
        return true;
    }

    static SKBitmap Sized(SKBitmap picture, int width)
    {
        if (width == picture.Width) return picture.Copy();
        var size = new SKImageInfo(width, Math.Max(1, picture.Height * width / picture.Width), picture.ColorType, SKAlphaType.Opaque);
        return picture.Resize(size, new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
    }

    static byte[] Encode(SKBitmap picture, int quality, SKJpegEncoderDownsample colour)
    {
        using var pixels = picture.PeekPixels();
        using var data = pixels!.Encode(new SKJpegEncoderOptions(quality, colour, SKJpegEncoderAlphaOption.Ignore));
        return data!.ToArray();
    }
}
