using System.Numerics;
using System.Runtime.InteropServices;
using SkiaSharp;

namespace Engine;

/// <summary>The part of a picture that is shown, in shares of it from its lower left corner. A negative width or height turns it over.</summary>
public readonly record struct PicturePart(float X, float Y, float Width, float Height)
{
    public static readonly PicturePart Whole = new(0, 0, 1, 1);
}

public sealed partial class Painter
{
    readonly PictureCache pictureCache = new();
    readonly SKPaint picturePaint = new() { IsAntialias = true };
    readonly Dictionary<Colour, SKColorFilter> tints = [];

    internal bool WaitsForPictures => pictureCache.IsLoading;

    /// <summary>Before a new picture of the window: takes over what was made ready for it.</summary>
    internal void NextPicture() => pictureCache.TakeArrivals(++pictures);

    /// <summary>A picture that fills the rectangle and is cut where it is too wide or too high, or that is shown whole.</summary>
    /// <returns>False while the picture is being made ready; then nothing is drawn yet.</returns>
    public bool Picture(Texture texture, float width, float height, float radius, bool whole, Colour colour) =>
        Picture(texture, PicturePart.Whole, width, height, radius, whole, colour);

    public bool Picture(Texture texture, PicturePart part, float width, float height, float radius, bool whole, Colour colour)
    {
        if (width <= 0 || height <= 0 || colour.A <= 0 || part.Width == 0 || part.Height == 0) return true;
        float w = texture.Width * Math.Abs(part.Width), h = texture.Height * Math.Abs(part.Height);
        var scale = whole ? Math.Min(width / w, height / h) : Math.Max(width / w, height / h);
        var (left, top) = ((width - w * scale) / 2, (height - h * scale) / 2);
        var pixels = ToPixels(left, top, w * scale, h * scale);
        var image = pictureCache.Get(texture, (int)MathF.Round((pixels.Right - pixels.Left) / Math.Abs(part.Width)),
            (int)MathF.Round((pixels.Bottom - pixels.Top) / Math.Abs(part.Height)), pictures);
        if (!Draws(Shape.Picture, 0, 0, width, height, colour, radius, whole ? 1 : 0, (int)(image?.UniqueId ?? 0)))
        {
            trace.Add(part.X, part.Y);
            trace.Add(part.Width, part.Height);
            return image is not null;
        }
        if (image is null) return false;

        picturePaint.Color = Colour.White.WithOpacity(colour.A).ToSkia();
        picturePaint.ColorFilter = colour.R < 1 || colour.G < 1 || colour.B < 1 ? Tint(colour with { A = 1 }) : null;
        var saves = canvas!.Save();
        if (radius > 0)
        {
            using var shape = new SKRoundRect(new SKRect(0, 0, width, height), radius);
            canvas.ClipRoundRect(shape, antialias: true);
        }
        else if (!whole) canvas.ClipRect(new SKRect(0, 0, width, height));
        var from = new SKRect(part.X * image.Width, (1 - part.Y - part.Height) * image.Height, (part.X + part.Width) * image.Width, (1 - part.Y) * image.Height);
        var to = new SKRect(left, top, left + w * scale, top + h * scale);
        if (place.M12 == 0 && place.M21 == 0 && place.M11 > 0 && place.M22 > 0)
        {
            // On whole pixels the picture is copied as it is.
            canvas.ResetMatrix();
            to = new SKRect(MathF.Round(pixels.Left), MathF.Round(pixels.Top), MathF.Round(pixels.Right), MathF.Round(pixels.Bottom));
        }
        TurnOver(ref from, to);
        canvas.DrawImage(image, from, to, new SKSamplingOptions(SKFilterMode.Linear), picturePaint);
        canvas.RestoreToCount(saves);
        return true;
    }

    void TurnOver(ref SKRect from, SKRect to)
    {
        if (from.Width >= 0 && from.Height >= 0) return;
        canvas!.Scale(from.Width < 0 ? -1 : 1, from.Height < 0 ? -1 : 1, to.MidX, to.MidY);
        from = from.Standardized;
    }

    SKColorFilter Tint(Colour colour)
    {
        if (tints.TryGetValue(colour, out var known)) return known;
        if (tints.Count > 100) tints.Clear();
        return tints[colour] = SKColorFilter.CreateBlendMode(colour.ToSkia(), SKBlendMode.Modulate);
    }

    /// <summary>Covers a surface with a picture that repeats, as a floor in a plan.</summary>
    /// <param name="pictureSize">The size of one picture in the element's units.</param>
    public void Pattern(ReadOnlySpan<Vector2> corners, Texture texture, Vector2 pictureSize, Vector2 start = default, float opacity = 1)
    {
        if (corners.Length < 3 || pictureSize.X <= 0 || pictureSize.Y <= 0) return;
        using var builder = new SKPathBuilder();
        builder.AddPoly(MemoryMarshal.Cast<Vector2, SKPoint>(corners), true);
        using var path = builder.Detach();
        var bounds = path.Bounds;
        var pixels = ToPixels(0, 0, pictureSize.X, pictureSize.Y);
        var image = pictureCache.Get(texture, Math.Min(texture.Width, (int)MathF.Ceiling(pixels.Right - pixels.Left)),
            Math.Min(texture.Height, (int)MathF.Ceiling(pixels.Bottom - pixels.Top)), pictures);
        if (!Draws(Shape.Picture, bounds.Left, bounds.Top, bounds.Width, bounds.Height, Colour.White.WithOpacity(opacity), Of(path), (int)(image?.UniqueId ?? 0)))
        {
            trace.Add(start.X, start.Y);
            trace.Add(pictureSize.X, pictureSize.Y);
            return;
        }
        if (image is null) return;
        var matrix = SKMatrix.CreateScaleTranslation(pictureSize.X / image.Width, pictureSize.Y / image.Height, start.X, start.Y);
        using var shader = image.ToShader(SKShaderTileMode.Repeat, SKShaderTileMode.Repeat, new SKSamplingOptions(SKFilterMode.Linear), matrix);
        fill.Color = SKColors.White.WithAlpha((byte)(opacity * 255 + 0.5f));
        fill.Shader = shader;
        canvas!.DrawPath(path, fill);
        fill.Shader = null;
    }
}
