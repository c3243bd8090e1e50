using SkiaSharp;

namespace Engine;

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
    public bool Picture(Texture texture, float width, float height, float radius, bool whole, Colour colour)
    {
        if (width <= 0 || height <= 0 || colour.A <= 0)
            return true;
        float w = texture.Width,
            h = texture.Height;
        var scale = whole ? Math.Min(width / w, height / h) : Math.Max(width / w, height / h);
        var (left, top) = ((width - w * scale) / 2, (height - h * scale) / 2);
        var pixels = ToPixels(left, top, w * scale, h * scale);
        var image = pictureCache.Get(
            texture,
            (int)MathF.Round(pixels.Right - pixels.Left),
            (int)MathF.Round(pixels.Bottom - pixels.Top),
            pictures
        );
        if (!Draws(Shape.Picture, 0, 0, width, height, colour, radius, whole ? 1 : 0, (int)(image?.UniqueId ?? 0)))
            return image is not null;
        if (image is null)
            return false;

        picturePaint.Color = Colour.White.WithOpacity(colour.A).ToSkia();
        picturePaint.ColorFilter = colour.R < 1 || colour.G < 1 || colour.B < 1 ? Tint(colour with { A = 1 }) : null;
        var saves = canvas!.Save();
        if (radius > 0)
        {
            using var shape = new SKRoundRect(new SKRect(0, 0, width, height), radius);
            canvas.ClipRoundRect(shape, antialias: true);
        }
        else if (!whole)
            canvas.ClipRect(new SKRect(0, 0, width, height));
        var to = new SKRect(left, top, left + w * scale, top + h * scale);
        if (place.M12 == 0 && place.M21 == 0 && place.M11 > 0 && place.M22 > 0)
        {
            // On whole pixels the picture is copied as it is.
            canvas.ResetMatrix();
            to = new SKRect(MathF.Round(pixels.Left), MathF.Round(pixels.Top), MathF.Round(pixels.Right), MathF.Round(pixels.Bottom));
        }
        canvas.DrawImage(image, new SKRect(0, 0, image.Width, image.Height), to, new SKSamplingOptions(SKFilterMode.Linear), picturePaint);
        canvas.RestoreToCount(saves);
        return true;
    }

    SKColorFilter Tint(Colour colour)
    {
        if (tints.TryGetValue(colour, out var known))
            return known;
        if (tints.Count > 100)
            tints.Clear();
        return tints[colour] = SKColorFilter.CreateBlendMode(colour.ToSkia(), SKBlendMode.Modulate);
    }
}
