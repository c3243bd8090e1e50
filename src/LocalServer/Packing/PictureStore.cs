using System.Collections.Concurrent;
using SkiaSharp;

namespace LocalServer.Packing;

/// <summary>
/// The materials' pictures as packages carry them, made once each: the same material has the same bytes everywhere,
/// so whoever loads several packages can share them. Plain JPEG decodes twice as fast as the progressive originals.
/// </summary>
sealed class PictureStore(ContentLists lists)
{
    const int WidestColour = 1024,
        WidestDetail = 512,
        OneColour = 16;

    /// <summary>More detail than this, in pixels per centimetre, can't be seen.</summary>
    const float DensestColour = 20;

    readonly ConcurrentDictionary<(string, string), Lazy<byte[]?>> made = new();

    public void Clear() => made.Clear();

    public byte[] Colour(Surface surface)
    {
        var width = WidestColour;
        while (width / surface.SizeCm[0] > DensestColour)
            width /= 2;
        return Get(surface, "albedo", width, picture =>
        {
            if (!IsFlat(picture))
                return Encode(picture, 86, SKJpegEncoderDownsample.Downsample420);
            using var small = Resize(picture, OneColour);
            return Encode(small, 95, SKJpegEncoderDownsample.Downsample444);
        })!;
    }

    /// <summary>Null for a smooth surface.</summary>
    public byte[]? Relief(Surface surface) =>
        !surface.Detailed
            ? null
            : Get(surface, "normal", WidestDetail, picture =>
                IsFlat(picture) ? null : Encode(picture, 88, SKJpegEncoderDownsample.Downsample444)
            );

    /// <summary>The relief of brushed wood: dark grain lies deeper. The material's own relief is that of a sanded board.</summary>
    public byte[] Grain(Surface surface) =>
        Get(
            surface,
            "albedo",
            WidestDetail,
            picture =>
            {
                using var relief = BrushedWood.Relief(picture);
                return Encode(relief, 88, SKJpegEncoderDownsample.Downsample444);
            },
            "grain"
        )!;

    /// <summary>Roughness in the green channel, metal in the blue one; null when the whole surface is equally rough.</summary>
    public byte[]? Roughness(Surface surface) => !surface.Detailed ? null : Get(surface, "rough", WidestDetail, picture =>
            {
                if (IsFlat(picture))
                    return null;
                // Without metal the blue channel is multiplied by nothing, so the grey picture does as it is.
                if (surface.Metallic == 0)
                    return Encode(picture, 86, SKJpegEncoderDownsample.Downsample420);
                using var metal = new SKBitmap(new SKImageInfo(picture.Width, picture.Height, SKColorType.Bgra8888, SKAlphaType.Opaque));
                using var canvas = new SKCanvas(metal);
                using var paint = new SKPaint
                {
                    ColorFilter = SKColorFilter.CreateColorMatrix([0, 0, 0, 0, 0, 0, 1, 0, 0, 0, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1]),
                };
                canvas.DrawBitmap(picture, 0, 0, SKSamplingOptions.Default, paint);
                canvas.Flush();
                return Encode(metal, 90, SKJpegEncoderDownsample.Downsample444);
            });

    byte[]? Get(Surface surface, string map, int widest, Func<SKBitmap, byte[]?> make, string? kind = null)
    {
        var key = (surface.Code, kind ?? map);
        try
        {
            return made.GetOrAdd(key, _ => new(() =>
                {
                    using var picture = Read(lists.Picture(surface.Code, map), widest);
                    return make(
                        picture ?? throw new PackingException($"Material {surface.Code} has no picture \"{map}\" that can be read.")
                    );
                })).Value;
        }
        catch
        {
            made.TryRemove(key, out _);
            throw;
        }
    }

    /// <summary>Reads a picture no larger than needed: JPEG gives halves and quarters for less work than the whole.</summary>
    static SKBitmap? Read(string file, int widest)
    {
        if (!File.Exists(file))
            return null;
        using var codec = SKCodec.Create(file);
        if (codec is null)
            return null;
        var size = codec.GetScaledDimensions(Math.Min(1, (float)widest / codec.Info.Width));
        var picture = new SKBitmap(codec.Info.WithSize(size.Width, size.Height));
        if (codec.GetPixels(picture.Info, picture.GetPixels()) != SKCodecResult.Success)
        {
            picture.Dispose();
            return null;
        }
        if (picture.Width <= widest)
            return picture;
        using (picture)
            return Resize(picture, widest);
    }

    /// <summary>Whether the picture has one colour, but for what JPEG does to it.</summary>
    static bool IsFlat(SKBitmap picture)
    {
        var bytes = picture.GetPixelSpan();
        var step = picture.BytesPerPixel;
        for (var channel = 0; channel < step; channel++)
        {
            var (low, high) = (byte.MaxValue, byte.MinValue);
            for (var i = channel; i < bytes.Length; i += step)
            {
                (low, high) = (Math.Min(low, bytes[i]), Math.Max(high, bytes[i]));
                if (high - low > 6)
                    return false;
            }
        }
        return true;
    }

    static SKBitmap Resize(SKBitmap picture, int width) =>
        picture.Resize(
            new SKSizeI(width, Math.Max(1, picture.Height * width / picture.Width)),
            new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear)
        );

    static byte[] Encode(SKBitmap picture, int quality, SKJpegEncoderDownsample colour)
    {
        using var pixels = picture.PeekPixels();
        using var data = pixels!.Encode(new SKJpegEncoderOptions(quality, colour, SKJpegEncoderAlphaOption.Ignore));
        return data!.ToArray();
    }
}
