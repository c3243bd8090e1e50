using System.Collections.Concurrent;
using SkiaSharp;

namespace LocalServer.Packing;

/// <summary>
/// The materials' pictures as packages carry them, made once each: the same material has the same bytes everywhere,
/// so whoever loads several packages can share them. Plain JPEG decodes twice as fast as the progressive originals.
/// </summary>
sealed class PictureStore(Catalogue catalogue)
{
    const int WidestColour = 1024, WidestRelief = 512;
    /// <summary>More detail than this, in pixels per centimetre, can't be seen.</summary>
    const float DensestColour = 20;

    readonly ConcurrentDictionary<(string, string), Lazy<byte[]>> made = new();

    public void Clear() => made.Clear();

    public byte[] Colour(Surface surface) => Get(surface, "albedo", (picture, _) =>
    {
        var width = Math.Min(picture.Width, WidestColour);
        while (width / surface.SizeCm[0] > DensestColour) width /= 2;
        using var sized = Sized(picture, width);
        return Encode(sized, 86, SKJpegEncoderDownsample.Downsample420);
    });

    public byte[] Normal(Surface surface) => Get(surface, "normal", (picture, _) =>
    {
        using var sized = Sized(picture, Math.Min(picture.Width, WidestRelief));
        return Encode(sized, 88, SKJpegEncoderDownsample.Downsample444);
    });

    /// <summary>Roughness in the green channel, metal in the blue one; a grey picture does where there is no metal to multiply.</summary>
    public byte[] Roughness(Surface surface) => Get(surface, "rough", (picture, _) =>
    {
        using var sized = Sized(picture, Math.Min(picture.Width, WidestRelief));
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

    byte[] Get(Surface surface, string map, Func<SKBitmap, Surface, byte[]> make) =>
        made.GetOrAdd((surface.Code, map), _ => new Lazy<byte[]>(() =>
        {
            var file = catalogue.Picture(surface.Code, map);
            using var picture = File.Exists(file) ? SKBitmap.Decode(file) : null;
            return make(picture ?? throw new PackingException($"Material {surface.Code} has no picture \"{map}\" that can be read."), surface);
        })).Value;

    static SKBitmap Sized(SKBitmap picture, int width)
    {
        if (width == picture.Width) return picture.Copy();
        var size = new SKImageInfo(width, picture.Height * width / picture.Width, picture.ColorType, SKAlphaType.Opaque);
        return picture.Resize(size, new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
    }

    static byte[] Encode(SKBitmap picture, int quality, SKJpegEncoderDownsample colour)
    {
        using var pixels = picture.PeekPixels();
        using var data = pixels!.Encode(new SKJpegEncoderOptions(quality, colour, SKJpegEncoderAlphaOption.Ignore));
        return data!.ToArray();
    }
}
