/*
 * Draws lines, polygons and free paths, and offers scopes that move or clip what is drawn within
 * them. Each shape first hands its bounds and looks to Draws, which returns false while only
 * changes are looked for; the shape is then remembered instead of painted. Lines and Polygon build
 * a path and leave the rest to Path.
 */
using System.Buffers;
using System.Numerics;
using System.Runtime.InteropServices;
using SkiaSharp;

namespace Engine;

public sealed partial class Painter
{
    public void Line(Vector2 from, Vector2 to, Colour colour, float thickness = 1)
    {
        // The bounds grow by the full thickness on each side, so the round ends lie within them.
        var (least, most) = (Vector2.Min(from, to) - new Vector2(thickness), Vector2.Max(from, to) + new Vector2(thickness));
        if (
            !Draws(
                Shape.Line,
                least.X,
                least.Y,
                most.X - least.X,
                most.Y - least.Y,
                colour,
                thickness,
                from.X <= to.X == from.Y <= to.Y ? 0 : 1
            )
        )
            return;
        Pen(colour, thickness, SKStrokeCap.Round);
        canvas!.DrawLine(from.X, from.Y, to.X, to.Y, line);
    }

    /// <summary>Lines from point to point.</summary>
    public void Lines(ReadOnlySpan<Vector2> points, Colour colour, float thickness = 1, bool closed = false) =>
        Polygon(points, null, colour, thickness, closed);

    /// <summary>A surface with any number of corners, and a line around it.</summary>
    public void Polygon(ReadOnlySpan<Vector2> corners, Colour? inside, Colour? outline = null, float thickness = 1) =>
        Polygon(corners, inside, outline, thickness, closed: true);

    /// <summary>
    /// The path lives only for this call; while changes are looked for, a number made from its
    /// points is all that stays of it. Fewer than two corners draw nothing.
    /// </summary>
    void Polygon(ReadOnlySpan<Vector2> corners, Colour? inside, Colour? outline, float thickness, bool closed)
    {
        if (corners.Length < 2)
            return;
        using var builder = new SKPathBuilder();
        builder.AddPoly(MemoryMarshal.Cast<Vector2, SKPoint>(corners), closed);
        using var path = builder.Detach();
        Path(path, inside, outline, thickness);
    }

    /// <summary>Any outline, for plans and marks.</summary>
    public void Path(SKPath path, Colour? inside, Colour? outline = null, float thickness = 1)
    {
        var bounds = path.Bounds;
        var more = outline is null ? 0 : thickness;
        if (
            !Draws(
                Shape.Path,
                bounds.Left - more,
                bounds.Top - more,
                bounds.Width + 2 * more,
                bounds.Height + 2 * more,
                inside ?? Colour.Clear,
                thickness,
                reference: Of(path)
            )
        )
        {
            // Draws takes a single colour, which is the inside's, so the outline's is added here;
            // otherwise a change of it alone would go unnoticed.
            trace.Add(outline ?? Colour.Clear);
            return;
        }
        if (inside is { } colour)
        {
            // The inside comes first, so that the inner half of the outline stays visible.
            fill.Color = colour.ToSkia();
            canvas!.DrawPath(path, fill);
        }
        if (outline is not { } edge)
            return;
        Pen(edge, thickness, SKStrokeCap.Round);
        canvas!.DrawPath(path, line);
    }

    /// <summary>
    /// Makes a number that stands for the path's shape in the trace, from its points, the count of
    /// its verbs and the kinds of its segments. Equal paths built anew give the same number, so
    /// they do not count as a change.
    /// </summary>
    static int Of(SKPath path)
    {
        // A rented array may be longer than asked for and hold old points, so the loop goes by the
        // count.
        var points = ArrayPool<SKPoint>.Shared.Rent(path.PointCount);
        var count = path.GetPoints(points, path.PointCount);
        var sum = new Trace();
        sum.Add((ulong)path.VerbCount << 8 | (uint)path.SegmentMasks);
        for (var i = 0; i < count; i++)
            sum.Add(points[i].X, points[i].Y);
        ArrayPool<SKPoint>.Shared.Return(points);
        return (int)(sum.Stamp >> 32 ^ sum.Stamp);
    }

    /// <summary>Draws what follows moved, turned or scaled, until the result is disposed.</summary>
    public Scope Moved(Matrix3x2 matrix)
    {
        // The state is saved before the matrix changes; the other way round, disposing would leave
        // the move in force.
        var scope = new Scope(this, Save());
        Move(matrix);
        return scope;
    }

    /// <summary>Draws what follows only inside a rectangle, until the result is disposed.</summary>
    public Scope Clipped(float x, float y, float width, float height, float radius = 0)
    {
        var scope = new Scope(this, Save());
        Clip(x, y, width, height, radius);
        return scope;
    }

    /// <summary>
    /// Puts the painter back to the saved state when disposed. Nested scopes have to end from the
    /// inside out, since each restores the state as a whole.
    /// </summary>
    public readonly ref struct Scope
    {
        readonly Painter painter;
        readonly State state;

        internal Scope(Painter painter, State state) => (this.painter, this.state) = (painter, state);

        public void Dispose() => painter.Restore(state);
    }
}
