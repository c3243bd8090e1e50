/*
 * Draws a two-coloured sign from two fixed vector paths, and asks for a square of Size whatever
 * width it is offered.
 */
using System.Numerics;
using Engine;
using SkiaSharp;

namespace Venmora.Shell;

/// <summary>The product's mark.</summary>
sealed class Mark : Graphic, IMeasured
{
    static readonly SKPath broad = SKPath.ParseSvgPathData("M2.5 4h5.4l6.3 16H8.8z");
    static readonly SKPath narrow = SKPath.ParseSvgPathData("M16.1 4h5.4l-5.1 13-2.7-6.9z");

    public float Size { get; init; } = 24;

    float IMeasured.WantedWidth() => Size;

    float IMeasured.WantedHeight(float width) => Size;

    protected override void Draw(Painter painter, Vector2 room)
    {
        // The paths are laid out on a 24-unit square. Size 72 scales them by 3, so the right edge
        // at 21.5 lands on 64.5.
        painter.Scaled(Size / 24, () =>
        {
            painter.Path(broad, Palette.Accent);
            painter.Path(narrow, Palette.MarkLight);
        });
    }
}
