using System.Numerics;
using Engine;
using SkiaSharp;

namespace Venmora.RoomPlan;

public sealed partial class PlanPicture
{
    const float Away = 22,
        Tick = 5,
        ArcRadius = 30,
        AngleAway = 48;

    static readonly Colour measureInk = Colour.Hex(0x8B857A);
    static readonly TextStyle measureStyle = TextStyle.Compact.Strong.Amount,
        angleStyle = TextStyle.Small.Medium;

    void AddMeasures(Painter painter)
    {
        // 1 when outwards lies to the right of the walls.
        var side = BuildInsideApp.Area(Plan.building ? points : points[..^1]) < 0 ? 1 : -1;
        Add(
            lines =>
            {
                for (var i = 0; i < Count; i++)
                {
                    var wall = Plan.Walls[i];
                    // The chosen wall's length stands in the field beside it, unless it is changing.
                    if (wall != Plan.Chosen || wall == Plan.Dragged)
                        AddLength(painter, lines, i, Across(ways[i]) * (GoesInside(i, side) ? -side : side));
                    if (!Plan.building)
                        AddAngle(painter, lines, i, side);
                }
            },
            null,
            measureInk,
            1.25f
        );
        if (!Plan.building)
            AddArea(painter);
    }

    /// <summary>
    /// Where two walls form a corner that points into the room, their lengths would lie over each other: the shorter wall has its own
    /// inside.
    /// </summary>
    bool GoesInside(int i, float side)
    {
        bool IsShorter(int other) =>
            Plan.Walls[i].Scale < Plan.Walls[other].Scale || Plan.Walls[i].Scale == Plan.Walls[other].Scale && i < other;
        bool Yields(int before, int after, int other) =>
            (!Plan.building || before < after) && Cross(ways[before], ways[after]) * side > 0.2f && IsShorter(other);
        var (before, after) = ((i + Count - 1) % Count, (i + 1) % Count);
        return Count > 2 && (Yields(before, i, before) || Yields(i, after, after));
    }

    /// <summary>Its neighbours lead away to both sides: beside such a wall there is only as much room as it is long.</summary>
    bool IsStep(int i) =>
        Count > 2
        && (!Plan.building || i > 0 && i < Count - 1)
        && Cross(ways[(i + Count - 1) % Count], ways[i]) * Cross(ways[i], ways[(i + 1) % Count]) < 0;

    static float Cross(Vector2 one, Vector2 other) => one.X * other.Y - one.Y * other.X;

    void AddLength(Painter painter, SKPathBuilder lines, int i, Vector2 outwards)
    {
        var wall = Plan.Walls[i];
        if (wall.Scale < Wall.Shortest)
            return;
        var text = wall.Length + " cm";
        var size = painter.SizeOf(text, measureStyle);
        if (IsStep(i) && Vector2.Distance(points[i], points[i + 1]) < size.X)
            return;
        var (along, away) = (ways[i], outwards * (Half + Away));
        var (start, end) = (points[i] + away, points[i + 1] + away);
        var middle = (start + end) / 2;
        var gap = size.X / 2 + 8;
        if (Vector2.Distance(start, end) > 2 * gap + 12)
        {
            AddLine(lines, start, middle - along * gap);
            AddLine(lines, middle + along * gap, end);
            foreach (var tip in (Vector2[])[start, end])
                AddLine(lines, tip - outwards * Tick, tip + outwards * Tick);
        }
        WriteAlong(painter, text, wall == Plan.currentWall ? Palette.Accent : Palette.Ink, along, middle);
    }

    /// <summary>Readable from below or from the right, and so for walls that stand nearly upright.</summary>
    void WriteAlong(Painter painter, string text, Colour ink, Vector2 along, Vector2 middle)
    {
        const float steepest = 1.2f;
        var turn = MathF.Atan2(along.Y, along.X);
        if (turn >= steepest)
            turn -= MathF.PI;
        else if (turn < steepest - MathF.PI)
            turn += MathF.PI;
        words.Add(
            (
                text,
                measureStyle,
                ink,
                Matrix3x2.CreateTranslation(-painter.SizeOf(text, measureStyle) / 2)
                    * Matrix3x2.CreateRotation(turn)
                    * Matrix3x2.CreateTranslation(middle)
            )
        );
    }

    /// <summary>The wall that the next click would add.</summary>
    void AddNext(Painter painter)
    {
        if (Plan.Next is not { } next)
            return;
        var (from, to) = (View.ToPaper(next.From), View.ToPaper(next.To));
        Add(line => line.AddPoly([Point(from), Point(to)], false), null, Palette.AccentLine.WithOpacity(0.45f), 2 * Half);
        // The pointer still rests on the corner.
        if (Vector2.Distance(from, to) < 2 * Half)
            return;
        var along = Vector2.Normalize(to - from);
        // Back over the last wall there is nothing to see, and its length stands there already.
        if (Plan.Walls is [.., var last] && Vector2.Dot(along, Vector2.Normalize(View.ToPaper(last.position) - from)) > 0.999f)
            return;
        var across = Across(along);
        // Above the line, or to its left.
        if (across.Y > 0.01f || Math.Abs(across.Y) <= 0.01f && across.X > 0)
            across = -across;
        WriteAlong(
            painter,
            $"{MathF.Round(Vector2.Distance(next.From, next.To), MidpointRounding.AwayFromZero):0} cm",
            Palette.Accent,
            along,
            (from + to) / 2 + across * (Half + Away)
        );
    }

    static void AddLine(SKPathBuilder lines, params ReadOnlySpan<Vector2> way)
    {
        lines.MoveTo(way[0].X, way[0].Y);
        foreach (var point in way[1..])
            lines.LineTo(point.X, point.Y);
    }

    /// <summary>The angle at the start of a wall. A right one is marked as on any drawing.</summary>
    void AddAngle(Painter painter, SKPathBuilder lines, int i, float side)
    {
        var before = (i + Count - 1) % Count;
        if (Plan.Walls[i].Angle is not { } angle)
            return;
        var (back, ahead, corner) = (-ways[before], ways[i], points[i]);
        var middle = back + ahead;
        if (middle.Length() < 0.02f)
            return;
        middle = Vector2.Normalize(middle);
        var room = Math.Min(Vector2.Distance(corner, points[i + 1]), Vector2.Distance(corner, points[before]));
        if (Plan.Chosen is { } chosen && (chosen == Plan.Walls[i] || chosen == Plan.Walls[before]) && room > ArcRadius)
        {
            var start = float.RadiansToDegrees(MathF.Atan2(back.Y, back.X));
            var turn = float.RadiansToDegrees(MathF.Atan2(Cross(back, ahead), Vector2.Dot(back, ahead)));
            Add(
                arc =>
                    arc.AddArc(
                        new SKRect(corner.X - ArcRadius, corner.Y - ArcRadius, corner.X + ArcRadius, corner.Y + ArcRadius),
                        start,
                        turn
                    ),
                null,
                Palette.Accent,
                1.5f
            );
            Write(painter, AngleText(angle), angleStyle, Palette.Accent, corner + middle * AngleAway);
        }
        else if (Math.Abs(angle - 90) < 0.05f)
        {
            var reach = Half + 9;
            if (room > 3 * Half)
                AddLine(lines, corner + back * reach + ahead * Half, corner + (back + ahead) * reach, corner + ahead * reach + back * Half);
        }
        else if (room > AngleAway)
        {
            // As near to the corner as both walls let it; outside the room their lengths are in the way too.
            var edge = Cross(ways[before], ways[i]) * side > 0 ? Half + Away + Tick : Half + 2;
            var half = painter.SizeOf(AngleText(angle), angleStyle) / 2;
            float Reach(Vector2 way) => Math.Abs(way.Y) * half.X + Math.Abs(way.X) * half.Y;
            var away = (edge + Math.Max(Reach(back), Reach(ahead))) / MathF.Sin(float.DegreesToRadians(angle / 2));
            if (away < room)
                Write(painter, AngleText(angle), angleStyle, Palette.Ink3, corner + middle * away);
        }
    }

    static string AngleText(float angle) => $"{MathF.Round(angle, 1):0.#}°";

    void Write(Painter painter, string text, TextStyle style, Colour ink, Vector2 middle) =>
        words.Add((text, style, ink, Matrix3x2.CreateTranslation(middle - painter.SizeOf(text, style) / 2)));

    void AddArea(Painter painter)
    {
        var corners = points[..^1];
        var size = corners.Aggregate(Vector2.Max) - corners.Aggregate(Vector2.Min);
        if (Plan.Fault == PlanFault.None && size is { X: > 200, Y: > 140 } && Middle(corners) is { } middle)
            Write(painter, AppBuilder.AreaText(Plan.Area), TextStyle.Title, Palette.Ink, middle);
    }

    /// <summary>The centre of gravity, or where that lies outside or close to a wall, the place with the most room around it.</summary>
    static Vector2? Middle(Vector2[] corners)
    {
        const float enough = 90;
        const int steps = 16;
        var (sum, area) = (Vector2.Zero, 0f);
        for (int i = 0, before = corners.Length - 1; i < corners.Length; before = i++)
        {
            var cross = Cross(corners[before], corners[i]);
            area += cross;
            sum += (corners[before] + corners[i]) * cross;
        }
        if (area == 0)
            return null;
        var middle = sum / (3 * area);
        var most = Clearance(corners, middle);
        if (most >= enough)
            return middle;
        var (least, size) = (corners.Aggregate(Vector2.Min), corners.Aggregate(Vector2.Max) - corners.Aggregate(Vector2.Min));
        for (var x = 1; x < steps; x++)
        for (var y = 1; y < steps; y++)
        {
            var place = least + size * new Vector2(x, y) / steps;
            var room = Clearance(corners, place);
            // A little more room is not worth a long way from the middle.
            if (room > most + 4)
                (middle, most) = (place, room);
        }
        return most > 0 ? middle : null;
    }

    /// <summary>How far a point lies from the nearest wall; negative outside the room.</summary>
    static float Clearance(Vector2[] corners, Vector2 point)
    {
        var (inside, least) = (false, float.MaxValue);
        for (int i = 0, before = corners.Length - 1; i < corners.Length; before = i++)
        {
            var (a, b) = (corners[before], corners[i]);
            if (a.Y > point.Y != b.Y > point.Y && point.X < a.X + (point.Y - a.Y) / (b.Y - a.Y) * (b.X - a.X))
                inside = !inside;
            least = Math.Min(least, PlanHand.Distance(a, b, point));
        }
        return inside ? least : -least;
    }
}
