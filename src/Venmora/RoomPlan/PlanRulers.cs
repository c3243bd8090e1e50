/*
 * Draws both rulers in one graphic that spans the paper, the upper strip and the left one. Draw
 * gets the bounding box of the plan's blocks from Reach, converts it with PlanView and calls Scale
 * once for each direction, with the matching coordinate of the zero point. The green lines come
 * last, over the grey edge lines. While enabled, it redraws whenever the plan reports a change.
 */
using System.Numerics;
using Engine;

namespace Venmora.RoomPlan;

/// <summary>Centimetres along two edges of the paper, counted from the room's upper left corner; a green line shows how far the room reaches.</summary>
public sealed class PlanRulers : Graphic
{
    public const float Width = 22;

    static readonly TextStyle style = TextStyle.Micro with { Weight = 400 };

    public required AppBuilder Plan { get; init; }

    protected override void OnEnabled() => Plan.Changed += Redraw;
    protected override void OnDisabled() => Plan.Changed -= Redraw;

    protected override void Draw(Painter painter, Vector2 size)
    {
        painter.Rectangle(0, 0, size.X, Width, 0, Palette.Page);
        painter.Rectangle(0, 0, Width, size.Y, 0, Palette.Page);
        var (least, most) = Reach();
        var view = Plan.View;
        // The vertical axis flips between plan and paper, so least.X pairs with most.Y to give the
        // upper left corner.
        var (zero, end) = (view.ToPaper(new Vector2(least.X, most.Y)), view.ToPaper(new Vector2(most.X, least.Y)));
        // The clips leave out the square where the strips meet, so marks of one ruler cannot run
        // into the other.
        using (painter.Clipped(Width, 0, size.X - Width, Width)) Scale(painter, zero.X, size.X, upright: false);
        using (painter.Clipped(0, Width, Width, size.Y - Width)) Scale(painter, zero.Y, size.Y, upright: true);
        painter.Rectangle(0, Width - 1, size.X, 1, 0, Palette.Line);
        painter.Rectangle(Width - 1, 0, 1, size.Y, 0, Palette.Line);
        painter.Rectangle(0, 0, Width - 1, Width - 1, 0, Palette.Page);
        if (Plan.blocks.Count == 0) return;
        // Where the room begins behind the corner square, the green line starts at the square's
        // edge; Math.Max below then keeps its length from turning negative.
        var (left, top) = (Math.Max(zero.X, Width), Math.Max(zero.Y, Width));
        painter.Rectangle(left, Width - 2, Math.Max(0, end.X - left), 2, 0, Palette.Accent);
        painter.Rectangle(Width - 2, top, 2, Math.Max(0, end.Y - top), 0, Palette.Accent);
    }

    (Vector2 Least, Vector2 Most) Reach()
    {
        var (least, most) = (Vector2.Zero, Vector2.Zero);
        for (var i = 0; i < Plan.blocks.Count; i++)
        {
            var wall = Plan.blocks[i];
            // Each wall starts where the one before it ends, so the first start and all the ends
            // cover every corner.
            if (i == 0) (least, most) = (wall.position, wall.position);
            (least, most) = (Vector2.Min(least, wall.nextPoint), Vector2.Max(most, wall.nextPoint));
        }
        return (least, most);
    }

    void Scale(Painter painter, float zero, float length, bool upright)
    {
        var unit = Plan.View.Scale;
        // Numbers come every 50 cm from scale 0.8 upwards; at 0.7 they would be 35 units apart, so
        // every 100 is used.
        var words = 50 * unit < 40 ? 100 : 50;
        // Begins at the first ten that clears the corner, also left of or above the room: zero 60
        // at scale 0.5 gives -7.6, so -70 at 25.
        for (var value = MathF.Ceiling((Width - zero) / unit / 10) * 10; zero + value * unit < length; value += 10)
        {
            var at = MathF.Round(zero + value * unit);
            var strong = value % words == 0;
            var tick = strong ? 9 : 5;
            if (upright) painter.Rectangle(Width - 2 - tick, at, tick, 1, 0, Palette.Edge);
            else painter.Rectangle(at, Width - 2 - tick, 1, tick, 0, Palette.Edge);
            if (!strong) continue;
            if (upright)
            {
                // Turns first and moves second, so that the number reads upwards from 4 units
                // above its tick.
                using var place = painter.Moved(Matrix3x2.CreateRotation(-MathF.PI / 2) * Matrix3x2.CreateTranslation(0, at - 4));
                painter.Text($"{value:0}", 0, 0, style, Palette.Ink2);
            }
            else painter.Text($"{value:0}", at + 4, 0, style, Palette.Ink2);
        }
    }
}
