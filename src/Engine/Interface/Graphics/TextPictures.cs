using SkiaSharp;

namespace Engine;

/// <summary>
/// Texts as small pictures in their colour, which are copied into place much faster than letters are drawn. Those that were not shown
/// lately go when they take too much room.
/// </summary>
sealed class TextPictures
{
    const long Room = 32L << 20;

    readonly List<ShapedText> made = [];
    readonly Dictionary<SKColor, SKPaint> inks = [];
    long bytes;

    /// <summary>
    /// Letters of one weight must look equally heavy whether they are dark or bright. The drawing library makes dark ones thinner when it
    /// knows the colour, so it gets the colour as a picture of one pixel.
    /// </summary>
    public SKPaint Ink(SKColor colour)
    {
        if (inks.TryGetValue(colour, out var known))
            return known;
        if (inks.Count > 200)
            inks.Clear();
        using var pixel = new SKBitmap(1, 1);
        pixel.SetPixel(0, 0, colour);
        pixel.SetImmutable();
        using var image = SKImage.FromBitmap(pixel);
        return inks[colour] = new SKPaint
        {
            IsAntialias = true,
            Shader = image.ToShader(SKShaderTileMode.Repeat, SKShaderTileMode.Repeat, new SKSamplingOptions(SKFilterMode.Nearest)),
        };
    }

    /// <summary>Draws a text whose upper left corner lies on whole pixels.</summary>
    public void Draw(SKCanvas canvas, ShapedText text, float x, float y, SKColor colour, float scale, long now)
    {
        if (text.Picture is null || text.PictureOf != (colour, scale))
            Make(text, colour, scale, now);
        text.PictureUsed = now;
        var margin = MathF.Ceiling(text.Reach * scale);
        canvas.DrawImage(text.Picture!, x - margin, y - margin, new SKSamplingOptions(SKFilterMode.Nearest), null);
    }

    void Make(ShapedText text, SKColor colour, float scale, long now)
    {
        Drop(text);
        var margin = MathF.Ceiling(text.Reach * scale);
        var info = new SKImageInfo(
            (int)(MathF.Ceiling(text.Width * scale) + 2 * margin),
            (int)(MathF.Ceiling(text.Height * scale) + 2 * margin),
            SKImageInfo.PlatformColorType,
            SKAlphaType.Premul
        );
        using var bitmap = new SKBitmap(info);
        using (var canvas = new SKCanvas(bitmap))
        {
            canvas.Translate(margin, margin);
            canvas.Scale(scale);
            canvas.DrawText(text.Glyphs, 0, 0, Ink(colour));
        }
        bitmap.SetImmutable();
        (text.Picture, text.PictureOf) = (SKImage.FromBitmap(bitmap), (colour, scale));
        made.Add(text);
        bytes += info.BytesSize64;
        if (bytes <= Room)
            return;
        foreach (var old in made.ToArray())
            if (old.PictureUsed < now - 1 && old != text)
                Drop(old);
    }

    void Drop(ShapedText text)
    {
        if (text.Picture is not { } picture)
            return;
        made.Remove(text);
        bytes -= picture.Info.BytesSize64;
        picture.Dispose();
        text.Picture = null;
    }
}
