using System.Numerics;
using Engine;

namespace Venmora.Showroom;

/// <summary>Lies over the picture of a product, and frames it while the surface wears that product.</summary>
sealed class ChosenMark : Graphic
{
    bool on;

    public bool On
    {
        get => on;
        set => Change(ref on, value);
    }

    protected override void Draw(Painter painter, Vector2 size)
    {
        if (!on)
            return;
        painter.Outline(-3, -3, size.X + 6, size.Y + 6, 14, Palette.Accent, 2);
        var badge = new Vector2(size.X - 18, size.Y - 18);
        painter.Circle(badge, 10, Palette.Accent);
        painter.Lines([badge + new Vector2(-4, 0), badge + new Vector2(-1, 3), badge + new Vector2(4, -3)], Colour.White, 1.8f);
    }
}
