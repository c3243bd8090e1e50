/*
 * Keeps the painter's transform, clip and colour, and lets the same drawing code run in two ways.
 * With a canvas, shapes are painted; without one, Draws and its neighbours mix what would be
 * painted into a trace, by which changes can be found. Begin chooses the way, Save and Restore
 * enclose changes of state, and BeginElement and EndElement enclose what one element draws. The
 * transform and the clip are kept in both ways and have to change together with the canvas.
 */
using System.Numerics;
using SkiaSharp;

namespace Engine;

public sealed partial class Painter
{
    /// <summary>Where the drawing goes; absent while only changes are looked for.</summary>
    SKCanvas? canvas;
    /// <summary>
    /// Leads from the current element's units to pixels of the picture.
    /// </summary>
    Matrix3x2 place = Matrix3x2.Identity;
    Box clip;
    /// <summary>
    /// Sums up the rounded clips and fades in force, which neither the place nor the clip box can
    /// express.
    /// </summary>
    ulong around;
    Trace trace;
    long pictures;

    /// <summary>
    /// The values go into the trace, in the upper half of a number whose lower half is the
    /// reference.
    /// </summary>
    enum Shape
    {
        Rectangle,
        Outline,
        Shadow,
        Circle,
        Arc,
        Icon,
        Text,
        Line,
        Path,
        Picture,
    }

    internal struct State
    {
        public Matrix3x2 Place;
        public Box Clip;
        public ulong Around;
        public Colour Ink;
        public bool Mirrored;
        public int Saves;
    }

    /// <summary>The part of the picture that can be drawn on, in pixels.</summary>
    internal Box Clipping => clip;

    internal void Begin(SKCanvas? canvas, Box area, float scale, double now, bool mirrored)
    {
        this.canvas = canvas;
        (clip, around, Now) = (area, 0, now);
        place = Matrix3x2.CreateScale(scale);
        (Ink, Mirrored) = (Palette.Ink, mirrored);
        canvas?.SetMatrix(SKMatrix.CreateScale(scale, scale));
    }

    /// <summary>
    /// Save on the canvas returns the depth before it, so restoring to that depth also closes clips
    /// and layers added since.
    /// </summary>
    internal State Save() =>
        new()
        {
            Place = place,
            Clip = clip,
            Around = around,
            Ink = Ink,
            Mirrored = Mirrored,
            Saves = canvas?.Save() ?? 0,
        };

    internal void Restore(in State state)
    {
        (place, clip, around, Ink, Mirrored) = (state.Place, state.Clip, state.Around, state.Ink, state.Mirrored);
        canvas?.RestoreToCount(state.Saves);
    }

    internal void Move(float x, float y)
    {
        // The new step stands on the left and so acts first, in the units in force: at a scale of
        // 2, a move by 10 shifts by 20 pixels.
        place = Matrix3x2.CreateTranslation(x, y) * place;
        canvas?.Translate(x, y);
    }

    internal void Move(in Matrix3x2 matrix)
    {
        place = matrix * place;
        // SKMatrix is filled row by row for column vectors while Matrix3x2 is made for row
        // vectors, hence M21 before M12.
        canvas?.Concat(new SKMatrix(matrix.M11, matrix.M21, matrix.M31, matrix.M12, matrix.M22, matrix.M32, 0, 0, 1));
    }

    internal void Clip(float x, float y, float width, float height, float radius)
    {
        clip = clip.Within(ToPixels(x, y, width, height));
        if (canvas is null)
        {
            // A plain rectangle is already in the clip box, which EndElement adds; only rounded
            // corners need a mark of their own.
            if (radius <= 0)
                return;
            var sum = new Trace(around);
            sum.Add(x, y);
            sum.Add(width, height);
            sum.Add(radius, 0);
            around = sum.Stamp;
        }
        else if (radius > 0)
        {
            using var shape = new SKRoundRect(new SKRect(x, y, x + width, y + height), radius);
            canvas.ClipRoundRect(shape, antialias: true);
        }
        else
            canvas.ClipRect(new SKRect(x, y, x + width, y + height));
    }

    /// <summary>Cuts what follows to a part of a full turn from the top.</summary>
    internal void ClipTurn(Vector2 size, float share)
    {
        if (canvas is null)
        {
            trace.Add(share, 0);
            return;
        }
        using var sector = new SKPathBuilder();
        // The full diagonal takes the arc beyond the corners, so only the sector's straight sides
        // cut. A share of 0.25 leaves the quarter from the top to the right. The sweep stays just
        // below 360 degrees, as ArcTo would take a full turn for none.
        var reach = size.Length();
        sector.MoveTo(size.X / 2, size.Y / 2);
        sector.ArcTo(
            new SKRect(size.X / 2 - reach, size.Y / 2 - reach, size.X / 2 + reach, size.Y / 2 + reach),
            -90,
            share * 359.99f,
            false
        );
        sector.Close();
        using var path = sector.Detach();
        canvas.ClipPath(path, antialias: true);
    }

    /// <summary>Lets everything up to the next restore shine through.</summary>
    internal void Fade(float opacity)
    {
        if (canvas is null)
        {
            var sum = new Trace(around);
            sum.Add(opacity, 1);
            around = sum.Stamp;
            return;
        }
        using var veil = new SKPaint { Color = SKColors.White.WithAlpha((byte)(opacity * 255 + 0.5f)) };
        // The layer counts as a save, so Restore closes it and blends it in.
        canvas.SaveLayer(veil);
    }

    internal Box ToPixels(float x, float y, float width, float height)
    {
        var one = Vector2.Transform(new Vector2(x, y), place);
        var other = Vector2.Transform(new Vector2(x + width, y + height), place);
        var (least, most) = (Vector2.Min(one, other), Vector2.Max(one, other));
        // Once turned or skewed, two opposite corners are not enough: a unit square turned by 45
        // degrees has them at (0, 0) and (0, 1.41), a box without width, and only the other two
        // give the reach from -0.71 to 0.71.
        if (place.M12 != 0 || place.M21 != 0)
        {
            one = Vector2.Transform(new Vector2(x + width, y), place);
            other = Vector2.Transform(new Vector2(x, y + height), place);
            (least, most) = (Vector2.Min(least, Vector2.Min(one, other)), Vector2.Max(most, Vector2.Max(one, other)));
        }
        return new Box(least.X, least.Y, most.X, most.Y);
    }

    /// <summary>Whether a shape is to be drawn now. While changes are looked for it is only remembered.</summary>
    bool Draws(
        Shape shape,
        float x,
        float y,
        float width,
        float height,
        Colour colour,
        float more = 0,
        float evenMore = 0,
        int reference = 0
    )
    {
        // Whatever changes a shape's look has to be among the arguments or be added to the trace
        // by the caller, or the change is not seen.
        if (canvas is not null)
            return true;
        // Edges at 10.2 and 19.6 become 9 and 21 before the clip is applied.
        var reach = ToPixels(x, y, width, height);
        // Soft edges may touch the pixels beside them.
        reach = clip.Within(
            new Box(
                MathF.Floor(reach.Left) - 1,
                MathF.Floor(reach.Top) - 1,
                MathF.Ceiling(reach.Right) + 1,
                MathF.Ceiling(reach.Bottom) + 1
            )
        );
        // A shape wholly outside the clip adds nothing here, so its changes out of sight ask for
        // no drawing through this trace.
        if (reach.IsEmpty)
            return false;
        trace.Bounds = trace.Bounds.With(reach);
        trace.Add((ulong)shape << 32 | (uint)reference);
        trace.Add(x, y);
        trace.Add(width, height);
        trace.Add(more, evenMore);
        trace.Add(colour);
        return false;
    }

    /// <summary>Starts to remember what one element draws; returns what was remembered of the one around it.</summary>
    internal Trace BeginElement()
    {
        // The caller keeps the outer trace and gives it back to EndElement, so an element inside
        // another does not enter the other's trace.
        var outer = trace;
        trace = default;
        return outer;
    }

    internal Trace EndElement(in Trace outer)
    {
        var own = trace;
        trace = outer;
        if (own.Bounds.IsEmpty)
            return default;
        // Shapes are remembered in the element's own units, so a mere move shows only here.
        // EndElement therefore has to come before the state the element was drawn with is
        // restored.
        own.Add(place);
        own.Add(clip.Left, clip.Top);
        own.Add(clip.Right, clip.Bottom);
        own.Add(around);
        return own;
    }
}
