/*
 * Turns the plan into finished paths and placed texts in paper coordinates, which Draw then
 * paints. A change of plan or view only marks them stale; the next Draw has WorkOut refill them.
 * WorkOut must set points and ways before it adds floor, walls, measures and corners, since these
 * read both. The order in which shapes are added is the order in which they are painted.
 */
using System.Numerics;
using Engine;
using SkiaSharp;

namespace Venmora.RoomPlan;

/// <summary>
/// The plan as it stands on the paper: floor, walls, corners and what they measure. Its shapes are worked out when the plan has changed,
/// and drawn as often as somebody asks.
/// </summary>
public sealed partial class PlanPicture : Graphic, IMarks
{
    /// <summary>Centimetres that a wall is thick on the paper, and units of the interface below which it never goes.</summary>
    const float Thickness = 10,
        Thinnest = 7;

    /// <summary>
    /// Radius of the handle; AddMarks reports a box of twice this width.
    /// </summary>
    const float Handle = 17;

    static readonly Colour wallInk = Colour.Hex(0x3F3A33),
        floorInk = Colour.Hex(0xFFFEFC, 0.86f);

    /// <summary>
    /// The paths belong to this list: WorkOut disposes them before it fills the list again.
    /// </summary>
    readonly List<(SKPath Path, Colour? Inside, Colour? Line, float Width)> shapes = [];
    readonly List<(string Text, TextStyle Style, Colour Ink, Matrix3x2 Place)> words = [];
    /// <summary>
    /// Wall i runs from points[i] to points[i + 1] in the unit direction ways[i], so points has one
    /// entry more. Without walls points keeps its old content; Count goes by ways.
    /// </summary>
    Vector2[] points = [],
        ways = [];
    (Vector2 At, Vector2 Across)? handle;
    bool stale = true;

    public required AppBuilder Plan { get; init; }

    PlanView View => Plan.View;
    int Count => ways.Length;
    /// <summary>
    /// Half the drawn thickness: 10 at a scale of 2, and 3.5 at any scale below 0.7.
    /// </summary>
    float Half => Math.Max(Thinnest, Thickness * View.Scale) / 2;

    protected override void OnEnabled()
    {
        Plan.Changed += Renew;
        View.Changed += Renew;
        // Changes made while disabled went unheard.
        Renew();
    }

    protected override void OnDisabled()
    {
        Plan.Changed -= Renew;
        View.Changed -= Renew;
    }

    void Renew()
    {
        stale = true;
        Redraw();
    }

    protected override void Draw(Painter painter, Vector2 size)
    {
        // The work waits for Draw because texts are measured with the painter.
        if (stale)
            WorkOut(painter);
        stale = false;
        foreach (var (path, inside, line, width) in shapes)
            painter.Path(path, inside, line, width);
        foreach (var (text, style, ink, place) in words)
        {
            using var moved = painter.Moved(place);
            painter.Text(text, 0, 0, style, ink);
        }
        if (handle is { } at)
            DrawHandle(painter, at.At, at.Across);
        if ((Plan.ClosingAt ?? (Plan.Next is { Closes: true } next ? next.To : null)) is not { } corner)
            return;
        var closing = View.ToPaper(corner);
        painter.Circle(closing, 13, Palette.Accent);
        painter.Icon("check", closing.X - 9, closing.Y - 9, 18, Colour.White);
    }

    void WorkOut(Painter painter)
    {
        foreach (var shape in shapes)
            shape.Path.Dispose();
        shapes.Clear();
        words.Clear();
        handle = null;
        var walls = Plan.Walls;
        ways = new Vector2[walls.Count];
        // Added before the walls, so that they cover its beginning.
        AddNext(painter);
        if (Plan.Begun is { } begun)
            AddCorners([View.ToPaper(begun)], 8, Palette.Accent);
        if (walls.Count == 0)
            return;
        points = new Vector2[walls.Count + 1];
        for (var i = 0; i < walls.Count; i++)
            points[i] = View.ToPaper(walls[i].position);
        points[^1] = View.ToPaper(walls[^1].nextPoint);
        // A wall without length has no direction, and normalizing it would give NaN; the X axis
        // stands in.
        for (var i = 0; i < Count; i++)
            ways[i] = points[i + 1] == points[i] ? Vector2.UnitX : Vector2.Normalize(points[i + 1] - points[i]);

        if (!Plan.building)
            Add(
                builder => builder.AddPoly([.. points.Take(Count).Select(Point)], true),
                Plan.Fault == PlanFault.None ? floorInk : Palette.DangerTint.WithOpacity(0.8f)
            );
        AddWalls();
        if (Plan.Guide is { } guide)
            Add(
                builder => builder.AddPoly([Point(View.ToPaper(guide.From)), Point(View.ToPaper(guide.To))], false),
                null,
                Palette.AccentLine.WithOpacity(0.45f),
                Half
            );
        AddMeasures(painter);
        AddCorners();
    }

    void Add(Action<SKPathBuilder> draw, Colour? inside, Colour? line = null, float width = 1)
    {
        using var builder = new SKPathBuilder();
        // Runs at once, so a callback may itself call Add, as AddAngle does for its arc; the inner
        // shape then lies beneath the outer one. A callback that draws nothing leaves no shape
        // behind.
        draw(builder);
        var path = builder.Detach();
        if (path.IsEmpty)
            path.Dispose();
        else
            shapes.Add((path, inside, line, width));
    }

    void AddWalls()
    {
        // The wall in progress goes before the chosen one. With neither the index is -1, and the
        // loop below leaves none out.
        var marked = IndexOf(Plan.currentWall ?? Plan.Chosen);
        var hovered = IndexOf(Plan.Hand.Hovered);
        // As one shape, so that no seams show between the walls.
        Add(
            builder =>
            {
                for (var i = 0; i < Count; i++)
                    if (i != marked)
                        builder.AddPoly(Band(i), true);
            },
            Plan.Fault == PlanFault.Crossing && !Plan.building ? Palette.Danger : wallInk
        );
        if (hovered >= 0 && hovered != marked)
            Add(builder => builder.AddPoly(Band(hovered), true), Colour.Blend(wallInk, Palette.Accent, 0.5f));
        if (marked >= 0)
            Add(builder => builder.AddPoly(Band(marked), true), Palette.Accent);
    }

    int IndexOf(Wall? wall) => wall is null ? -1 : Plan.Walls.IndexOf(wall);

    /// <summary>A wall's surface; where two walls meet, both are cut along the line between them.</summary>
    SKPoint[] Band(int i)
    {
        var along = ways[i];
        // A closed plan wraps round to its other end. At a free end the wall's own direction
        // stands in for the missing neighbour, which gives a square cut.
        var before =
            i > 0 ? ways[i - 1]
            : Plan.building ? along
            : ways[^1];
        var after =
            i < Count - 1 ? ways[i + 1]
            : Plan.building ? along
            : ways[0];
        var (from, to) = (Mitre(before, along, along), Mitre(along, after, along));
        // An end that hangs free covers its corner.
        var (start, end) = (points[i], points[i + 1]);
        if (Plan.building && i == 0)
            start -= along * Half;
        if (Plan.building && i == Count - 1)
            end += along * Half;
        return [Point(start + from), Point(end + to), Point(end - to), Point(start - from)];
    }

    static SKPoint Point(Vector2 at) => new(at.X, at.Y);

    Vector2 Mitre(Vector2 before, Vector2 after, Vector2 own)
    {
        var (one, other) = (Across(before), Across(after));
        // Dividing by share keeps both edges Half away from their middle lines: straight on, share
        // is 2 and the offset is Half long; at a right angle it is 1 and the offset about 1.41
        // times Half. Below 0.3, where walls meet at less than about 46 degrees, the end is cut
        // square.
        var share = 1 + Vector2.Dot(one, other);
        // Sharp corners would reach far out.
        return share < 0.3f ? Across(own) * Half : (one + other) / share * Half;
    }

    /// <summary>
    /// A quarter turn, to the right of the way as seen on the paper: (1, 0) becomes (0, 1).
    /// </summary>
    static Vector2 Across(Vector2 way) => new(-way.Y, way.X);

    void AddCorners()
    {
        var chosen = IndexOf(Plan.Chosen);
        // Both corners of the chosen wall. In a closed plan of four walls, wall 3 ends in corner
        // 0, not 4, which would be the same place again.
        var ends = chosen < 0 ? [] : new[] { chosen, chosen == Count - 1 && !Plan.building ? 0 : chosen + 1 };
        var corners = Enumerable.Range(0, Plan.building ? Count + 1 : Count).Except(ends).Select(i => points[i]).ToArray();
        if (corners.Length > 0)
            AddCorners(corners, Math.Min(Half, 7) - 1, wallInk);
        if (ends.Length > 0)
            AddCorners([.. ends.Select(i => points[i])], 8, Palette.Accent);
        if (chosen >= 0 && !Plan.building)
            handle = ((points[chosen] + points[chosen + 1]) / 2, Across(ways[chosen]));
    }

    void AddCorners(Vector2[] places, float radius, Colour edge)
    {
        // A white disc over a coloured one leaves a ring, 2 wide for radius 8 and 1 wide up to
        // radius 7.
        foreach (var (reach, ink) in ((float, Colour)[])[(radius, edge), (radius - (radius > 7 ? 2 : 1), Colour.White)])
            Add(
                builder =>
                {
                    foreach (var at in places)
                        builder.AddCircle(at.X, at.Y, reach);
                },
                ink
            );
    }

    /// <summary>The handle has to stay in reach.</summary>
    void IMarks.AddMarks(List<Box> marks)
    {
        // Asks the plan and the view rather than points, which may be stale until the next Draw.
        if (!Plan.building && Plan.Chosen is { } wall)
            marks.Add(Box.Of(View.ToPaper((wall.position + wall.nextPoint) / 2) - new Vector2(Handle), new Vector2(2 * Handle)));
    }

    /// <summary>The round handle that moves the chosen wall, with arrows that say where to.</summary>
    static void DrawHandle(Painter painter, Vector2 at, Vector2 across)
    {
        painter.Circle(at, Handle, Palette.Accent);
        var aside = Across(across);
        foreach (var way in (Vector2[])[across, -across])
        {
            var tip = at + way * 8;
            painter.Line(at, tip, Colour.White, 1.75f);
            painter.Lines([tip - way * 4 + aside * 4, tip, tip - way * 4 - aside * 4], Colour.White, 1.75f);
        }
    }
}
