using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>Draws the interface's shapes in the coordinates of the element at hand: from its upper left corner, y downwards.</summary>
public sealed class Painter
{
    readonly SKPaint fill = new() { IsAntialias = true };
    readonly SKPaint line = new() { IsAntialias = true, IsStroke = true };
    readonly SKPaint soft = new() { IsAntialias = true };
    readonly SKPaint picture = new() { IsAntialias = true };
    readonly Dictionary<float, SKMaskFilter> blurs = [];
    readonly PictureCache pictures = new();

    internal SKCanvas Canvas { get; set; } = null!;

    /// <summary>The colour of text and icons that have none of their own: buttons set it by their state.</summary>
    public Colour Ink { get; set; } = Palette.Ink;

    /// <summary>The time in seconds, for things that move by themselves.</summary>
    public double Now { get; internal set; }

    public void Rectangle(float x, float y, float width, float height, float radius, Colour colour)
    {
        if (colour.A <= 0 || width <= 0 || height <= 0) return;
        fill.Color = colour.ToSkia();
        if (radius <= 0) Canvas.DrawRect(x, y, width, height, fill);
        else Canvas.DrawRoundRect(x, y, width, height, radius, radius, fill);
    }

    /// <summary>A line that lies inside the rectangle's edge.</summary>
    public void Outline(float x, float y, float width, float height, float radius, Colour colour, float thickness = 1)
    {
        if (colour.A <= 0 || width <= thickness || height <= thickness) return;
        line.Color = colour.ToSkia();
        line.StrokeWidth = thickness;
        line.StrokeCap = SKStrokeCap.Butt;
        var half = thickness / 2;
        var inner = Math.Max(0, radius - half);
        Canvas.DrawRoundRect(x + half, y + half, width - thickness, height - thickness, inner, inner, line);
    }

    /// <summary>What lifts a rectangle off the page; 0 lies flat, 3 is a dialog.</summary>
    public void Shadow(float width, float height, float radius, int elevation)
    {
        switch (elevation)
        {
            case 1: Cast(1, 2, 0.06f); Cast(3, 10, 0.06f); break;
            case 2: Cast(1, 3, 0.10f); Cast(8, 24, 0.12f); break;
            case 3: Cast(4, 12, 0.12f); Cast(24, 64, 0.22f); break;
        }

        void Cast(float down, float blur, float strength)
        {
            if (!blurs.TryGetValue(blur, out var filter)) blurs[blur] = filter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, blur / 2);
            soft.MaskFilter = filter;
            soft.Color = Palette.Shadow.WithOpacity(strength).ToSkia();
            Canvas.DrawRoundRect(0, down, width, height, radius, radius, soft);
        }
    }

    public void Line(Vector2 from, Vector2 to, Colour colour, float thickness = 1)
    {
        line.Color = colour.ToSkia();
        line.StrokeWidth = thickness;
        line.StrokeCap = SKStrokeCap.Round;
        Canvas.DrawLine(from.X, from.Y, to.X, to.Y, line);
    }

    public void Circle(Vector2 centre, float radius, Colour colour)
    {
        fill.Color = colour.ToSkia();
        Canvas.DrawCircle(centre.X, centre.Y, radius, fill);
    }

    /// <summary>Part of a ring, in degrees clockwise from the top.</summary>
    public void Arc(Vector2 centre, float radius, float from, float length, Colour colour, float thickness)
    {
        line.Color = colour.ToSkia();
        line.StrokeWidth = thickness;
        line.StrokeCap = SKStrokeCap.Round;
        Canvas.DrawArc(new SKRect(centre.X - radius, centre.Y - radius, centre.X + radius, centre.Y + radius), from - 90, length, false, line);
    }

    /// <summary>The ring that shows that something is being waited for.</summary>
    public void Ring(Vector2 centre, float radius, Colour colour, float thickness)
    {
        Arc(centre, radius, 0, 360, colour.WithOpacity(colour.A * 0.25f), thickness);
        Arc(centre, radius, (float)(Now * 360 % 360), 100, colour, thickness);
    }

    public void Icon(string name, float x, float y, float size, Colour? colour = null, bool filled = false)
    {
        var scale = size / 24;
        var paint = filled ? fill : line;
        paint.Color = (colour ?? Ink).ToSkia();
        if (!filled)
        {
            // The line stays 1.5 pixels wide whatever the size.
            line.StrokeWidth = 1.5f / scale;
            line.StrokeCap = SKStrokeCap.Round;
            line.StrokeJoin = SKStrokeJoin.Round;
        }
        Canvas.Save();
        Canvas.Translate(x, y);
        Canvas.Scale(scale);
        Canvas.DrawPath(Icons.Get(name), paint);
        Canvas.Restore();
    }

    /// <summary>Any outline, for plans and marks.</summary>
    public void Path(SKPath path, Colour? inside, Colour? outline = null, float thickness = 1)
    {
        if (inside is { } colour)
        {
            fill.Color = colour.ToSkia();
            Canvas.DrawPath(path, fill);
        }
        if (outline is not { } edge) return;
        line.Color = edge.ToSkia();
        line.StrokeWidth = thickness;
        line.StrokeJoin = SKStrokeJoin.Round;
        line.StrokeCap = SKStrokeCap.Round;
        Canvas.DrawPath(path, line);
    }

    /// <summary>A picture that fills the rectangle and is cut where it is too wide or too high, or that is shown whole.</summary>
    public void Picture(Texture texture, float width, float height, float radius, bool whole, Colour colour)
    {
        var image = pictures.Get(texture);
        if (image is null || width <= 0 || height <= 0) return;
        picture.Color = Colour.White.WithOpacity(colour.A).ToSkia();
        picture.ColorFilter = null;
        if (colour.R < 1 || colour.G < 1 || colour.B < 1)
            picture.ColorFilter = SKColorFilter.CreateBlendMode((colour with { A = 1 }).ToSkia(), SKBlendMode.Modulate);
        float w = texture.Width, h = texture.Height;
        var scale = whole ? Math.Min(width / w, height / h) : Math.Max(width / w, height / h);
        var target = new SKRect((width - w * scale) / 2, (height - h * scale) / 2, (width + w * scale) / 2, (height + h * scale) / 2);
        Canvas.Save();
        if (radius > 0) Canvas.ClipRoundRect(new SKRoundRect(new SKRect(0, 0, width, height), radius), antialias: true);
        else if (!whole) Canvas.ClipRect(new SKRect(0, 0, width, height), antialias: true);
        Canvas.DrawImage(image, target, new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear), picture);
        Canvas.Restore();
    }
}
