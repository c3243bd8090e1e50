/*
 * Turns picture files into textures or opacity masks and writes both back as files, with SkiaSharp
 * doing the work on managed byte arrays that Pinned holds in place. TryDecode reads the header,
 * checks the size, unpacks, and goes through Redraw only when the picture must be turned or made
 * smaller. Textures share the byte order given by Layout, masks have one grey byte per pixel.
 * Unreadable input gives null, while a failed encoding throws.
 */
using System.Runtime.InteropServices;
using SkiaSharp;

namespace Engine;

/// <summary>Textures from picture files (JPEG, PNG and what else the drawing library reads) and back.</summary>
public static class Pictures
{
    /// <summary>A larger picture is refused before any memory is taken for it.</summary>
    public const long MostPixels = 64 << 20;

    /// <summary>Absent when the bytes are no picture or a broken one. Photos are turned upright.</summary>
    /// <param name="longestSide">Larger pictures are made smaller, in their proportions.</param>
    public static Texture? TryDecode(ReadOnlySpan<byte> file, string name = "", int longestSide = int.MaxValue)
    {
        if (file.IsEmpty)
            return null;
        using var data = SKData.CreateCopy(file);
        using var codec = SKCodec.Create(data);
        // Only the header has been read here, so the size is checked before the pixel array
        // exists. The product is taken as long because 70000 x 70000 is 4.9 billion, more than an
        // int holds; 8192 x 8192 is exactly the limit and passes.
        if (codec is null || (long)codec.Info.Width * codec.Info.Height is <= 0 or > MostPixels)
            return null;
        using var turn = Texture.TurnFor(codec.Info.Width, codec.Info.Height);
        var info = Layout(codec.Info.Width, codec.Info.Height);
        var pixels = new byte[info.BytesSize];
        var result = Pinned(pixels, address => codec.GetPixels(info, address));
        // A file that ends early still shows its upper part.
        if (result is not (SKCodecResult.Success or SKCodecResult.IncompleteInput))
            return null;
        // An upright picture that is small enough keeps the array it was unpacked into. Turning
        // does not change the longer side, so the stored size will do for the test.
        return codec.EncodedOrigin == SKEncodedOrigin.TopLeft && Math.Max(info.Width, info.Height) <= longestSide
            ? new Texture(info.Width, info.Height, pixels, name)
            : Redraw(pixels, info, codec.EncodedOrigin, longestSide, name);
    }

    /// <summary>
    /// A picture that stays packed. Absent when it is none, too large or damaged: it is unpacked once to see that, so better beside the
    /// main loop.
    /// </summary>
    public static Texture? TryKeep(byte[] file, string name = "")
    {
        try
        {
            var picture = Texture.FromFile(file, name);
            // Read only for its effect: it makes the texture unpack the file, and Damaged is asked
            // after that.
            _ = picture.Average;
            return picture.Damaged ? null : picture;
        }
        catch (InvalidDataException error)
        {
            Log.Warning(error.Message);
            return null;
        }
    }

    /// <summary>How large the picture in a file is; absent when it is none.</summary>
    public static (int Width, int Height)? SizeOf(ReadOnlySpan<byte> file)
    {
        // Gives the size as stored, without the turn: a photo lying on its side that is stored as
        // 4000 x 3000 is reported so, while TryDecode returns it as 3000 x 4000.
        using var data = SKData.CreateCopy(file);
        using var codec = SKCodec.Create(data);
        return codec is null ? null : (codec.Info.Width, codec.Info.Height);
    }

    public static byte[] EncodeJpeg(Texture picture, int quality = 75) => Encode(picture, SKEncodedImageFormat.Jpeg, quality);

    public static byte[] EncodePng(Texture picture) => Encode(picture, SKEncodedImageFormat.Png, 100);

    /// <summary>A mask as a grey PNG file.</summary>
    public static byte[] EncodeMask(PictureMask mask) => Pinned(mask.Opacity, address =>
        {
            // Skia reads width x height bytes from the bare address, so Opacity has to hold at
            // least that many.
            using var pixmap = new SKPixmap(new SKImageInfo(mask.Width, mask.Height, SKColorType.Gray8, SKAlphaType.Opaque), address);
            using var data = pixmap.Encode(SKEncodedImageFormat.Png, 100)
                ?? throw new InvalidOperationException("The mask cannot be written.");
            // Copies the result out of native memory before data is disposed.
            return data.ToArray();
        });

    /// <summary>Absent when the bytes are no mask of this size.</summary>
    public static PictureMask? TryDecodeMask(ReadOnlySpan<byte> file, int width, int height)
    {
        using var data = SKData.CreateCopy(file);
        using var codec = SKCodec.Create(data);
        if (codec is null || codec.Info.Width != width || codec.Info.Height != height)
            return null;
        var opacity = new byte[(long)width * height];
        var info = new SKImageInfo(width, height, SKColorType.Gray8, SKAlphaType.Opaque);
        // Unlike in TryDecode, a file that ends early is refused: its missing rows would pass for
        // real opacity.
        return Pinned(opacity, address => codec.GetPixels(info, address)) is SKCodecResult.Success
            ? new PictureMask(width, height, opacity)
            : null;
    }

    static byte[] Encode(Texture picture, SKEncodedImageFormat format, int quality) => Pinned(picture.Pixels, address =>
        {
            using var pixmap = new SKPixmap(Layout(picture.Width, picture.Height), address);
            using var data = pixmap.Encode(format, quality)
                ?? throw new InvalidOperationException($"The picture \"{picture.Name}\" cannot be written.");
            return data.ToArray();
        });

    static Texture Redraw(byte[] pixels, SKImageInfo info, SKEncodedOrigin origin, int longestSide, string name)
    {
        // Never above 1, so small pictures are not enlarged. With 4000 x 3000 and a longest side
        // of 1000 it is 0.25, which gives 1000 x 750, or a target of 750 x 1000 when the picture
        // lies on its side.
        var share = Math.Min(1, (float)longestSide / Math.Max(info.Width, info.Height));
        // A very thin picture could round to nothing: 4000 x 1 at 0.25 would have height 0, so
        // each side keeps at least one pixel.
        var (width, height) = (Math.Max(1, (int)MathF.Round(info.Width * share)), Math.Max(1, (int)MathF.Round(info.Height * share)));
        // The four origins from LeftTop on swap rows and columns; the ones before it only mirror
        // or turn by half.
        var onSide = origin >= SKEncodedOrigin.LeftTop;
        var target = Layout(onSide ? height : width, onSide ? width : height);
        // Skia does not draw on a surface with unpremultiplied alpha; ReadPixels converts back to
        // the layout of the target.
        using var surface = SKSurface.Create(target.WithAlphaType(SKAlphaType.Premul));
        surface.Canvas.SetMatrix(Upright(origin, target.Width, target.Height));
        Pinned(pixels, address =>
        {
            // The image uses the pinned array itself, so it is drawn and disposed before the pin
            // is freed.
            using var image = SKImage.FromPixels(info, address);
            surface.Canvas.DrawImage(
                image,
                new SKRect(0, 0, width, height),
                new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear)
            );
            return true;
        });
        var drawn = new byte[target.BytesSize];
        Pinned(drawn, address => surface.ReadPixels(target, address, target.RowBytes, 0, 0));
        return new Texture(target.Width, target.Height, drawn, name);
    }

    /// <summary>
    /// Maps points of the picture as stored to the upright target, whose width and height these
    /// are. RightTop gives x' = width - y and y' = x: on a target of 750 x 1000 the stored corner
    /// (0, 0) lands at (750, 0) and (1000, 0) at (750, 1000).
    /// </summary>
    static SKMatrix Upright(SKEncodedOrigin origin, float width, float height) =>
        origin switch
        {
            SKEncodedOrigin.TopRight => new SKMatrix(-1, 0, width, 0, 1, 0, 0, 0, 1),
            SKEncodedOrigin.BottomRight => new SKMatrix(-1, 0, width, 0, -1, height, 0, 0, 1),
            SKEncodedOrigin.BottomLeft => new SKMatrix(1, 0, 0, 0, -1, height, 0, 0, 1),
            SKEncodedOrigin.LeftTop => new SKMatrix(0, 1, 0, 1, 0, 0, 0, 0, 1),
            SKEncodedOrigin.RightTop => new SKMatrix(0, -1, width, 1, 0, 0, 0, 0, 1),
            SKEncodedOrigin.RightBottom => new SKMatrix(0, -1, width, -1, 0, height, 0, 0, 1),
            SKEncodedOrigin.LeftBottom => new SKMatrix(0, 1, 0, -1, 0, height, 0, 0, 1),
            _ => SKMatrix.Identity,
        };

    /// <summary>
    /// Four bytes per pixel. Decoding, redrawing and encoding have to agree on this, or colours and
    /// alpha would be misread.
    /// </summary>
    static SKImageInfo Layout(int width, int height) =>
        new(width, height, SKColorType.Rgba8888, SKAlphaType.Unpremul, SKColorSpace.CreateSrgb());

    /// <summary>
    /// The garbage collector may move an array, so its address holds only while use runs. Neither
    /// the callback nor its result may keep the address; the pin is freed even when the callback
    /// throws.
    /// </summary>
    static T Pinned<T>(byte[] bytes, Func<IntPtr, T> use)
    {
        var pin = GCHandle.Alloc(bytes, GCHandleType.Pinned);
        try
        {
            return use(pin.AddrOfPinnedObject());
        }
        finally
        {
            pin.Free();
        }
    }
}
