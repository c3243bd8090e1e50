using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>
/// Draws the interface's shapes in the coordinates of the element at hand: from its upper left corner, y downwards. Before something is
/// drawn, the same calls are made once to find out whether they differ from the last picture's.
/// </summary>
public sealed partial class Painter
{
    readonly SKPaint fill = new() { IsAntialias = true };
    readonly SKPaint line = new() { IsAntialias = true, IsStroke = true };
    readonly SKPaint soft = new() { IsAntialias = true };
    readonly Dictionary<float, SKMaskFilter> blurs = [];

    /// <summary>The colour of text and icons that have none of their own: buttons set it by their state.</summary>
    public Colour Ink { get; set; } = Palette.Ink;

    /// <summary>Whether the element lies in a part that is read from right to left.</summary>
    public bool Mirrored { get; internal set; }

    /// <summary>The time in seconds, for things that move by themselves.</summary>
    public double Now { get; internal set; }

    public void Rectangle(float x, float y, float width, float height, float radius, Colour colour)
    {
        if (colour.A <= 0 || width <= 0 || height <= 0 || !Draws(Shape.Rectangle, x, y, width, height, colour, radius))
            return;
        fill.Color = colour.ToSkia();
        if (radius <= 0)
            canvas!.DrawRect(x, y, width, height, fill);
        else
            canvas!.DrawRoundRect(x, y, width, height, radius, radius, fill);
    }

    /// <summary>A line that lies inside the rectangle's edge.</summary>
    public void Outline(float x, float y, float width, float height, float radius, Colour colour, float thickness = 1)
    {
        if (colour.A <= 0 || width <= thickness || height <= thickness)
            return;
        if (!Draws(Shape.Outline, x, y, width, height, colour, radius, thickness))
            return;
        Pen(colour, thickness, SKStrokeCap.Butt);
        var half = thickness / 2;
        var inner = Math.Max(0, radius - half);
        canvas!.DrawRoundRect(x + half, y + half, width - thickness, height - thickness, inner, inner, line);
    }

    /// <summary>What lifts a rectangle off the page; 0 lies flat, 3 is a dialog.</summary>
    public void Shadow(float width, float height, float radius, int elevation, float share = 1)
    {
        if (share <= 0)
            return;
        switch (elevation)
        {
            case 1:
                Cast(1, 2, 0.06f);
                Cast(3, 10, 0.06f);
                break;
            case 2:
                Cast(1, 3, 0.10f);
                Cast(8, 24, 0.12f);
                break;
            case 3:
                Cast(4, 12, 0.12f);
                Cast(24, 64, 0.22f);
                break;
        }

        void Cast(float down, float blur, float strength)
        {
            strength *= share;
            var reach = 1.5f * blur;
            if (!Draws(Shape.Shadow, -reach, down - reach, width + 2 * reach, height + 2 * reach, Palette.Shadow, radius, strength))
                return;
            if (!blurs.TryGetValue(blur, out var filter))
                blurs[blur] = filter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, blur / 2);
            soft.MaskFilter = filter;
            soft.Color = Palette.Shadow.WithOpacity(strength).ToSkia();
            canvas!.DrawRoundRect(0, down, width, height, radius, radius, soft);
        }
    }

    public void Circle(Vector2 centre, float radius, Colour colour)
    {
        if (!Draws(Shape.Circle, centre.X - radius, centre.Y - radius, 2 * radius, 2 * radius, colour))
            return;
        fill.Color = colour.ToSkia();
        canvas!.DrawCircle(centre.X, centre.Y, radius, fill);
    }

    /// <summary>Part of a ring, in degrees clockwise from the top.</summary>
    public void Arc(Vector2 centre, float radius, float from, float length, Colour colour, float thickness)
    {
        var reach = radius + thickness;
        if (!Draws(Shape.Arc, centre.X - reach, centre.Y - reach, 2 * reach, 2 * reach, colour, from, length))
            return;
        Pen(colour, thickness, SKStrokeCap.Round);
        if (length >= 360)
            canvas!.DrawCircle(centre.X, centre.Y, radius, line);
        else
            canvas!.DrawArc(
                new SKRect(centre.X - radius, centre.Y - radius, centre.X + radius, centre.Y + radius),
                from - 90,
                length,
                false,
                line
            );
    }

    /// <summary>The ring that shows that something is being waited for.</summary>
    public void Ring(Vector2 centre, float radius, Colour colour, float thickness)
    {
        Arc(centre, radius, 0, 360, colour.WithOpacity(colour.A * 0.25f), thickness);
        Arc(centre, radius, (float)(Now * 360 % 360), 100, colour, thickness);
    }

    public void Icon(string name, float x, float y, float size, Colour? colour = null, bool filled = false)
    {
        var ink = colour ?? Ink;
        var turned = Mirrored && Icons.FollowsReading(name);
        if (ink.A <= 0 || !Draws(Shape.Icon, x, y, size, size, ink, filled ? 1 : 0, turned ? 1 : 0, name.GetHashCode()))
            return;
        var scale = size / 24;
        // The line stays 1.5 pixels wide whatever the size.
        if (filled)
            fill.Color = ink.ToSkia();
        else
            Pen(ink, 1.5f / scale, SKStrokeCap.Round);
        canvas!.Save();
        canvas.Translate(turned ? x + size : x, y);
        canvas.Scale(turned ? -scale : scale, scale);
        canvas.DrawPath(Icons.Get(name), filled ? fill : line);
        canvas.Restore();
    }

    /// <summary>Draws with everything larger or smaller.</summary>
    public void Scaled(float scale, Action draw)
    {
        using var scope = Moved(Matrix3x2.CreateScale(scale));
        draw();
    }

    void Pen(Colour colour, float thickness, SKStrokeCap ends)
    {
        line.Color = colour.ToSkia();
        line.StrokeWidth = thickness;
        line.StrokeCap = ends;
        line.StrokeJoin = ends == SKStrokeCap.Butt ? SKStrokeJoin.Miter : SKStrokeJoin.Round;
    }
}
