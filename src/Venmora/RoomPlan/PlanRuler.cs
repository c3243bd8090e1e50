/*
 * Draws one ruler strip along the left or the upper edge of the paper, as Upright says. Draw takes
 * the walls' bounding box from Reach, lets PlanView turn its corners into paper coordinates and
 * hands the zero point to Scale for ticks and numbers. Those coordinates are used unchanged as the
 * strip's own, so the strip has to begin at the paper's upper left corner.
 */
using System.Numerics;
using Engine;

namespace Venmora.RoomPlan;

/// <summary>
/// Centimetres along an edge of the paper, counted from the room's upper left corner; a green line shows how far the room reaches.
/// </summary>
public sealed class PlanRuler : Graphic
{
    public const float Width = 22;

    static readonly TextStyle style = TextStyle.Micro with { Weight = 400 };

    public required AppBuilder Plan { get; init; }

    /// <summary>Along the left edge; otherwise along the upper one.</summary>
    public bool Upright { get; init; }

    protected override void OnEnabled() => Plan.Changed += Redraw;

    protected override void OnDisabled() => Plan.Changed -= Redraw;

    protected override void Draw(Painter painter, Vector2 size)
    {
        painter.Rectangle(0, 0, size.X, size.Y, 0, Palette.Page);
        var (least, most) = Reach();
        var view = Plan.View;
        // Plan y runs up and paper y down, so the room's upper left corner is the least X with the
        // most Y.
        var (from, to) = (view.ToPaper(new Vector2(least.X, most.Y)), view.ToPaper(new Vector2(most.X, least.Y)));
        var (zero, end, length) = Upright ? (from.Y, to.Y, size.Y - view.Covered.Bottom) : (from.X, to.X, size.X - view.Covered.Right);
        using (Upright ? painter.Clipped(0, Width, Width, size.Y - Width) : painter.Clipped(Width, 0, size.X - Width, Width))
            Scale(painter, zero, length);
        // Not a point: X is where the green line starts, Y how long it is. With zero 10 and end
        // 200 it starts at 22 and is 178 long.
        var reached = new Vector2(Math.Max(zero, Width), Math.Max(0, end - Math.Max(zero, Width)));
        if (Upright)
            painter.Rectangle(Width - 1, Width - 1, 1, size.Y, 0, Palette.Line);
        else
            painter.Rectangle(Width - 1, Width - 1, size.X, 1, 0, Palette.Line);
        if (Plan.Walls.Count == 0)
            return;
        if (Upright)
            painter.Rectangle(Width - 2, reached.X, 2, reached.Y, 0, Palette.Accent);
        else
            painter.Rectangle(reached.X, Width - 2, reached.Y, 2, 0, Palette.Accent);
    }

    (Vector2 Least, Vector2 Most) Reach()
    {
        var (least, most) = (Vector2.Zero, Vector2.Zero);
        for (var i = 0; i < Plan.Walls.Count; i++)
        {
            var wall = Plan.Walls[i];
            // Starting from the first wall instead of zero keeps the plan's origin out of the box.
            if (i == 0)
                (least, most) = (wall.position, wall.position);
            (least, most) = (Vector2.Min(least, wall.nextPoint), Vector2.Max(most, wall.nextPoint));
        }
        return (least, most);
    }

    void Scale(Painter painter, float zero, float length)
    {
        var unit = Plan.View.Scale;
        var words = 50;
        // Numbers stay at least 40 units apart: scale 0.4 gives 100, scale 0.1 gives 400. The loop
        // ends because PlanView keeps its scale above zero.
        while (words * unit < 40)
            words *= 2;
        var step = 10 * unit < 4 ? 50 : 10;
        // The first multiple of step past the corner: zero 100 at scale 1 gives -7.8, rounded up
        // to -7, so -70 at 30.
        for (var value = MathF.Ceiling((Width - zero) / unit / step) * step; zero + value * unit < length; value += step)
        {
            var at = MathF.Round(zero + value * unit);
            var strong = value % words == 0;
            var tick = strong ? 9 : 5;
            if (Upright)
                painter.Rectangle(Width - 2 - tick, at, tick, 1, 0, Palette.Edge);
            else
                painter.Rectangle(at, Width - 2 - tick, 1, tick, 0, Palette.Edge);
            // Includes the gap of 4 after the tick. Upright numbers run up towards the corner, the
            // others right towards length, hence the two tests below.
            var word = strong ? painter.SizeOf($"{value:0}", style).X + 4 : 0;
            // A number that is cut off would be a wrong one.
            if (!strong || (Upright ? at - word < Width : at + word > length))
                continue;
            if (Upright)
            {
                using var place = painter.Moved(Matrix3x2.CreateRotation(-MathF.PI / 2) * Matrix3x2.CreateTranslation(0, at - 4));
                painter.Text($"{value:0}", 0, 0, style, Palette.Ink2);
            }
            else
                painter.Text($"{value:0}", at + 4, 0, style, Palette.Ink2);
        }
    }
}
