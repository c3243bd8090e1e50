using System.Numerics;
using Engine;
using SkiaSharp;

namespace Venmora.RoomPlan;

/// <summary>The plan as it stands on the paper: floor, walls, corners and what they measure.</summary>
public sealed partial class PlanPicture : Graphic
{
    /// <summary>Centimetres that a wall is thick on the paper, and units of the interface below which it never goes.</summary>
    const float Thickness = 10, Thinnest = 7;

    static readonly Colour wallInk = Colour.Hex(0x3F3A33), floorInk = Colour.Hex(0xFFFEFC, 0.86f);

    public required AppBuilder Plan { get; init; }

    PlanView View => Plan.View;
    float Half => Math.Max(Thinnest, Thickness * View.Scale) / 2;

    protected override void OnEnabled() => Plan.Changed += Redraw;
    protected override void OnDisabled() => Plan.Changed -= Redraw;

    protected override void Draw(Painter painter, Vector2 size)
    {
        if (Plan.Begun is { } begun)
        {
            painter.Circle(View.ToPaper(begun), 8, Palette.Accent);
            painter.Circle(View.ToPaper(begun), 6, Colour.White);
        }
        var walls = Plan.blocks;
        if (walls.Count == 0) return;
        var points = new Vector2[walls.Count + 1];
        for (var i = 0; i < walls.Count; i++) points[i] = View.ToPaper(walls[i].position);
        points[^1] = View.ToPaper(walls[^1].nextPoint);

        if (!Plan.building) painter.Polygon(points.AsSpan(0, walls.Count), Plan.Fault == PlanFault.None ? floorInk : Palette.DangerTint.WithOpacity(0.8f));
        DrawWalls(painter, points);
        if (Plan.Guide is { } guide)
            painter.Line(View.ToPaper(guide.From), View.ToPaper(guide.To), Palette.AccentLine.WithOpacity(0.45f), Half);
        DrawMeasures(painter, points);
        DrawCorners(painter, points);
        if (Plan.ClosingAt is { } closing)
        {
            painter.Circle(View.ToPaper(closing), 13, Palette.Accent);
            painter.Icon("check", View.ToPaper(closing).X - 9, View.ToPaper(closing).Y - 9, 18, Colour.White);
        }
    }

    void DrawWalls(Painter painter, Vector2[] points)
    {
        using var builder = new SKPathBuilder();
        var marked = -1;
        for (var i = 0; i < Plan.blocks.Count; i++)
        {
            var wall = Plan.blocks[i];
            if (wall == Plan.Chosen || wall == Plan.currentWall) marked = i;
            else builder.AddPoly(Band(points, i), true);
        }
        // As one shape, so that no seams show between the walls.
        using var path = builder.Detach();
        painter.Path(path, Plan.Fault == PlanFault.Crossing && !Plan.building ? Palette.Danger : wallInk);
        if (Plan.Hand.Hovered is { } hovered && Plan.blocks.IndexOf(hovered) is >= 0 and var over && over != marked) Fill(painter, Band(points, over), Colour.Blend(wallInk, Palette.Accent, 0.5f));
        if (marked >= 0) Fill(painter, Band(points, marked), Palette.Accent);
    }

    static void Fill(Painter painter, SKPoint[] band, Colour colour)
    {
        using var builder = new SKPathBuilder();
        builder.AddPoly(band, true);
        using var path = builder.Detach();
        painter.Path(path, colour);
    }

    /// <summary>A wall's surface; where two walls meet, both are cut along the line between them.</summary>
    SKPoint[] Band(Vector2[] points, int i)
    {
        var count = Plan.blocks.Count;
        var along = Way(points, i);
        var before = i > 0 ? Way(points, i - 1) : Plan.building ? along : Way(points, count - 1);
        var after = i < count - 1 ? Way(points, i + 1) : Plan.building ? along : Way(points, 0);
        var (from, to) = (Mitre(before, along), Mitre(along, after));
        // An end that hangs free covers its corner.
        var (start, end) = (points[i], points[i + 1]);
        if (Plan.building && i == 0) start -= along * Half;
        if (Plan.building && i == count - 1) end += along * Half;
        return [Point(start + from), Point(end + to), Point(end - to), Point(start - from)];
    }

    static SKPoint Point(Vector2 at) => new(at.X, at.Y);

    static Vector2 Way(Vector2[] points, int i) =>
        points[i + 1] == points[i] ? Vector2.UnitX : Vector2.Normalize(points[i + 1] - points[i]);

    Vector2 Mitre(Vector2 before, Vector2 after)
    {
        var (one, other) = (Across(before), Across(after));
        var share = 1 + Vector2.Dot(one, other);
        // Sharp corners would reach far out.
        return share < 0.3f ? other * Half : (one + other) / share * Half;
    }

    static Vector2 Across(Vector2 way) => new(-way.Y, way.X);

    void DrawCorners(Painter painter, Vector2[] points)
    {
        var count = Plan.building ? points.Length : points.Length - 1;
        var chosen = Plan.Chosen is { } wall ? Plan.blocks.IndexOf(wall) : -1;
        for (var i = 0; i < count; i++)
        {
            var marked = chosen >= 0 && (i == chosen || i == (chosen + 1) % points.Length || !Plan.building && i == (chosen + 1) % count);
            painter.Circle(points[i], marked ? 8 : Math.Min(Half, 7) - 1, marked ? Palette.Accent : wallInk);
            painter.Circle(points[i], marked ? 6 : Math.Min(Half, 7) - 2, Colour.White);
        }
        if (chosen >= 0 && !Plan.building) DrawHandle(painter, (points[chosen] + points[chosen + 1]) / 2, Across(Way(points, chosen)));
    }

    /// <summary>The round handle that moves the chosen wall, with arrows that say where to.</summary>
    static void DrawHandle(Painter painter, Vector2 at, Vector2 across)
    {
        painter.Circle(at, 17, Palette.Accent);
        var aside = Across(across);
        foreach (var way in (Vector2[])[across, -across])
        {
            var tip = at + way * 8;
            painter.Line(at, tip, Colour.White, 1.75f);
            painter.Line(tip, tip - way * 4 + aside * 4, Colour.White, 1.75f);
            painter.Line(tip, tip - way * 4 - aside * 4, Colour.White, 1.75f);
        }
    }
}
