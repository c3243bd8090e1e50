using System.Numerics;
using Engine;
using Venmora.Designer.Measure;

namespace Venmora.RoomPlan;

public sealed partial class PlanPicture
{
    const float Away = 30, Tick = 5, ArcRadius = 30, AngleAway = 48;

    static readonly Colour measureInk = Colour.Hex(0x8B857A);
    static readonly TextStyle measureStyle = TextStyle.Compact.Strong.Amount;

    /// <summary>1 when outwards lies to the right of the walls, else −1.</summary>
    float Outwards(Vector2[] points) => BuildInsideApp.Area(points.AsSpan(0, Plan.building ? points.Length : points.Length - 1).ToArray()) > 0 ? -1 : 1;

    void DrawMeasures(Painter painter, Vector2[] points)
    {
        var side = Outwards(points);
        for (var i = 0; i < Plan.blocks.Count; i++)
        {
            var wall = Plan.blocks[i];
            // The chosen wall's length stands in the field beside it, unless it is changing.
            if (wall != Plan.Chosen || wall == Plan.Dragged) DrawLength(painter, points[i], points[i + 1], Across(Way(points, i)) * (GoesInside(points, i, side) ? -side : side), wall);
        }
        if (Plan.building) return;
        for (var i = 0; i < Plan.blocks.Count; i++) DrawAngle(painter, points, i);
        DrawArea(painter, points);
    }

    /// <summary>Where two walls form a corner that points into the room, their lengths would lie over each other: the shorter wall has its own inside.</summary>
    bool GoesInside(Vector2[] points, int i, float side)
    {
        var count = Plan.blocks.Count;
        bool Yields(int before, int after, int other) =>
            (!Plan.building || before < after) && Cross(Way(points, before), Way(points, after)) * side > 0.2f && Plan.blocks[i].Scale < Plan.blocks[other].Scale;
        return count > 2 && (Yields((i + count - 1) % count, i, (i + count - 1) % count) || Yields(i, (i + 1) % count, (i + 1) % count));
    }

    static float Cross(Vector2 one, Vector2 other) => one.X * other.Y - one.Y * other.X;

    void DrawLength(Painter painter, Vector2 from, Vector2 to, Vector2 outwards, Wall wall)
    {
        if (wall.Scale < Wall.Shortest) return;
        var ink = wall == Plan.currentWall ? Palette.Accent : Palette.Ink;
        var text = wall.Length + " cm";
        var size = painter.SizeOf(text, measureStyle);
        var length = Vector2.Distance(from, to);
        var away = outwards * (Half + Away - 8);
        var along = (to - from) / length;
        var gap = size.X / 2 + 8;
        if (length > 2 * gap + 12)
        {
            var (start, end, middle) = (from + away, to + away, (from + to) / 2 + away);
            painter.Line(start, middle - along * gap, measureInk, 1.25f);
            painter.Line(middle + along * gap, end, measureInk, 1.25f);
            foreach (var tip in (Vector2[])[start, end]) painter.Line(tip - outwards * Tick, tip + outwards * Tick, measureInk, 1.25f);
        }
        // Readable from below or from the right, and so for walls that stand nearly upright.
        const float steepest = 1.2f;
        var turn = MathF.Atan2(along.Y, along.X);
        if (turn >= steepest) turn -= MathF.PI;
        else if (turn < steepest - MathF.PI) turn += MathF.PI;
        using var place = painter.Moved(Matrix3x2.CreateRotation(turn) * Matrix3x2.CreateTranslation((from + to) / 2 + away));
        painter.Text(text, -size.X / 2, -size.Y / 2, measureStyle, ink);
    }

    /// <summary>The angle at the start of a wall. A right one is marked as on any drawing.</summary>
    void DrawAngle(Painter painter, Vector2[] points, int i)
    {
        var count = Plan.blocks.Count;
        if (Plan.blocks[i].Angle is not { } angle) return;
        var (back, ahead) = (-Way(points, (i + count - 1) % count), Way(points, i));
        var middle = back + ahead;
        if (middle.Length() < 0.02f) return;
        middle = Vector2.Normalize(middle);
        var chosen = Plan.Chosen is { } wall && (wall == Plan.blocks[i] || wall == Plan.blocks[(i + count - 1) % count]);
        var text = $"{MathF.Round(angle, 1):0.#}°";
        var room = Math.Min(Vector2.Distance(points[i], points[i + 1]), Vector2.Distance(points[i], points[(i + count - 1) % count]));
        if (chosen && room > ArcRadius)
        {
            var start = MathF.Atan2(back.X, -back.Y);
            var turn = MathF.Atan2(Cross(back, ahead), Vector2.Dot(back, ahead));
            painter.Arc(points[i], ArcRadius, float.RadiansToDegrees(turn < 0 ? start + turn : start), float.RadiansToDegrees(Math.Abs(turn)), Palette.Accent, 1.5f);
            WriteAngle(painter, text, points[i] + middle * AngleAway, Palette.Accent);
        }
        else if (Math.Abs(angle - 90) < 0.05f && room > 3 * Half)
        {
            var (one, other) = (back * (Half + 9), ahead * (Half + 9));
            painter.Lines([points[i] + one + ahead * Half, points[i] + one + other, points[i] + other + back * Half], measureInk, 1);
        }
        else if (room > AngleAway) WriteAngle(painter, text, points[i] + middle * ((Half + 16) / Math.Max(0.3f, MathF.Sin(float.DegreesToRadians(angle / 2)))), Palette.Ink3);
    }

    static void WriteAngle(Painter painter, string text, Vector2 at, Colour ink)
    {
        var size = painter.SizeOf(text, TextStyle.Small.Medium);
        painter.Text(text, at.X - size.X / 2, at.Y - size.Y / 2, TextStyle.Small.Medium, ink);
    }

    void DrawArea(Painter painter, Vector2[] points)
    {
        var corners = points.AsSpan(0, points.Length - 1).ToArray();
        var (least, most) = (corners.Aggregate(Vector2.Min), corners.Aggregate(Vector2.Max));
        if (Plan.Fault != PlanFault.None || most.X - least.X < 200 || most.Y - least.Y < 140) return;
        if (Middle(corners) is not { } middle) return;
        var text = KitchenController.AreaText(Plan.Area);
        var size = painter.SizeOf(text, TextStyle.Title);
        painter.Text(text, middle.X - size.X / 2, middle.Y - size.Y / 2, TextStyle.Title, Palette.Ink);
    }

    /// <summary>The centre of gravity, where it lies inside.</summary>
    static Vector2? Middle(Vector2[] corners)
    {
        var sum = Vector2.Zero;
        var area = 0f;
        var inside = false;
        for (int i = 0, before = corners.Length - 1; i < corners.Length; before = i++)
        {
            var cross = corners[before].X * corners[i].Y - corners[before].Y * corners[i].X;
            area += cross;
            sum += (corners[before] + corners[i]) * cross;
        }
        if (area == 0) return null;
        var middle = sum / (3 * area);
        for (int i = 0, before = corners.Length - 1; i < corners.Length; before = i++)
        {
            var (a, b) = (corners[before], corners[i]);
            if (a.Y > middle.Y != b.Y > middle.Y && middle.X < a.X + (middle.Y - a.Y) / (b.Y - a.Y) * (b.X - a.X)) inside = !inside;
        }
        return inside ? middle : null;
    }
}
