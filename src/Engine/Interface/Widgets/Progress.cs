/*
 * Draws three signs of waiting: a bar for a known share, a ring for an unknown one and a plain
 * block in the place of content.
 */
using System.Numerics;

namespace Engine;

/// <summary>How far something has come.</summary>
public sealed class ProgressBar : Graphic, IMeasured
{
    float value;

    /// <summary>From 0 to 1.</summary>
    public float Value
    {
        get => value;
        // Draw multiplies the width by this value, so the limits keep the filled part inside its
        // track.
        set => Change(ref this.value, Math.Clamp(value, 0, 1));
    }

    float IMeasured.WantedWidth() => 160;

    float IMeasured.WantedHeight(float width) => 4;

    protected internal override void Draw(Painter painter, Vector2 size)
    {
        painter.Rectangle(0, 0, size.X, size.Y, size.Y / 2, Palette.Line2);
        // Mirrored, the bar fills from the right: 160 wide at 0.25, it starts at 120 and is 40
        // wide.
        painter.Rectangle(painter.Mirrored ? size.X * (1 - value) : 0, 0, size.X * value, size.Y, size.Y / 2, Palette.Accent);
    }
}

/// <summary>The ring for a wait of unknown length.</summary>
public sealed class Spinner : Graphic, IMeasured
{
    public float Size { get; init; } = 32;
    public Colour Colour { get; init; } = Palette.Accent;

    float IMeasured.WantedWidth() => Size;

    float IMeasured.WantedHeight(float width) => Size;

    protected internal override void Draw(Painter painter, Vector2 size)
    {
        painter.Ring(size / 2, Size / 2 - 2, Colour, Size >= 24 ? 3 : 2);
        // Each drawing asks for the next, which keeps the ring moving.
        Redraw();
    }
}

/// <summary>A block in the place of something that is being loaded.</summary>
public sealed class Placeholder : Graphic
{
    public float Radius { get; init; } = 6;

    protected internal override void Draw(Painter painter, Vector2 size) => painter.Rectangle(0, 0, size.X, size.Y, Radius, Palette.Sunken);
}
