/*
 * Keeps the drawn interface in a bitmap and repaints only the places where an element's output has
 * changed. Update walks the tree through Visit: Look does so without a canvas, comparing each
 * element's trace with the one kept in its Drawing, and if that finds changes, DrawChanges walks
 * it again to paint them. Both passes share number, order, reach and looking. Look must come
 * first, since it marks what the second pass may visit.
 */
using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>
/// Canvases as pixels, kept from one picture to the next. Every element is asked what it would draw; where that differs from the last
/// time, and only there, the picture is drawn anew.
/// </summary>
sealed class InterfacePicture : IDisposable
{
    /// <summary>What an element may draw beyond its rectangle, as shadows do.</summary>
    const float Overhang = 120;
    const int MostChanges = 8;

    /// <summary>
    /// Shared by all instances because the marks sit on the elements' rects: a number left there by
    /// one picture must not pass for another's.
    /// </summary>
    static long lastNumber;

    readonly Painter painter;
    readonly List<Box> changes = [];
    List<LayoutRect> drawn = [],
        drawnBefore = [];
    SKBitmap? pixels;
    SKCanvas? canvas;
    /// <summary>
    /// The current looking pass and the one before; zero means there was none.
    /// </summary>
    long number,
        numberBefore;
    ulong order;
    /// <summary>
    /// Bounds of what has been drawn so far inside the element being visited. Visit sets it aside
    /// for each element and merges it back afterwards.
    /// </summary>
    Box reach;
    bool looking;

    public InterfacePicture(Painter painter) => this.painter = painter;

    public int Width => pixels?.Width ?? 0;
    public int Height => pixels?.Height ?? 0;
    public int RowBytes => pixels?.RowBytes ?? 0;
    /// <summary>
    /// The address holds only until Dispose, which Update also calls when the size changes.
    /// </summary>
    public nint Pixels => pixels?.GetPixels() ?? 0;

    /// <summary>The parts that the last update has drawn anew, in whole pixels.</summary>
    public IReadOnlyList<Box> Changes => changes;

    public void Update(IReadOnlyList<SceneObject> roots, int width, int height, float scale, double now, bool mirrored = false)
    {
        changes.Clear();
        var everything = new Box(0, 0, width, height);
        if (pixels is null || Width != width || Height != height)
        {
            Dispose();
            pixels = new SKBitmap(new SKImageInfo(width, height, SKImageInfo.PlatformColorType, SKAlphaType.Premul));
            canvas = new SKCanvas(pixels);
            changes.Add(everything);
        }
        Look(roots, everything, scale, now, mirrored);
        if (changes.Count > 0)
            DrawChanges(roots, everything, scale, now, mirrored);
    }

    unsafe void DrawChanges(IReadOnlyList<SceneObject> roots, Box everything, float scale, double now, bool mirrored)
    {
        // Curves that are cut by a rectangle come out a little different near its edges. With the picture's outermost pixels the drawn part
        // is no rectangle and reaches everywhere, so nothing is cut; these two pixels are put back.
        var first = (uint*)pixels!.GetAddress(0, 0);
        var last = (uint*)pixels.GetAddress(Width - 1, Height - 1);
        var (firstWas, lastWas) = (*first, *last);
        using var part = new SKRegion(new SKRectI(0, 0, 1, 1));
        part.Op(new SKRectI(Width - 1, Height - 1, Width, Height), SKRegionOperation.Union);
        var (firstChanges, lastChanges) = (false, false);
        foreach (var change in changes)
        {
            part.Op(new SKRectI((int)change.Left, (int)change.Top, (int)change.Right, (int)change.Bottom), SKRegionOperation.Union);
            // Parts are whole pixels inside the picture, so only one with this very corner covers
            // the first pixel, whose new value must then stay.
            firstChanges |= change is { Left: 0, Top: 0 };
            lastChanges |= change.Right == Width && change.Bottom == Height;
        }
        var saves = canvas!.Save();
        canvas.ResetMatrix();
        canvas.ClipRegion(part);
        canvas.Clear(SKColors.Transparent);
        painter.Begin(canvas, everything, scale, now, mirrored);
        VisitAll(roots);
        canvas.RestoreToCount(saves);
        if (!firstChanges)
            *first = firstWas;
        if (!lastChanges)
            *last = lastWas;
    }

    bool Touched(Box place)
    {
        foreach (var change in changes)
            if (change.Touches(place))
                return true;
        return false;
    }

    void VisitAll(IReadOnlyList<SceneObject> roots)
    {
        for (var i = 0; i < roots.Count; i++)
        {
            order = (ulong)i;
            Visit(roots[i]);
        }
    }

    void Look(IReadOnlyList<SceneObject> roots, Box everything, float scale, double now, bool mirrored)
    {
        (numberBefore, number) = (number, ++lastNumber);
        (drawn, drawnBefore) = (drawnBefore, drawn);
        drawn.Clear();
        looking = true;
        painter.Begin(null, everything, scale, now, mirrored);
        VisitAll(roots);
        looking = false;
        // What drew last time but not now still holds its old trace, and that place has to be
        // cleared. Only Remember fills these lists, so Drawing is set.
        foreach (var rect in drawnBefore)
            if (rect.Drawing!.DrawnIn != number)
                Change(rect.Drawing.Trace.Bounds);
    }

    void Change(Box box)
    {
        box = new Box(MathF.Floor(box.Left), MathF.Floor(box.Top), MathF.Ceiling(box.Right), MathF.Ceiling(box.Bottom)).Within(
            new Box(0, 0, Width, Height)
        );
        if (box.IsEmpty)
            return;
        for (var i = 0; i < changes.Count; i++)
        {
            // Two boxes of 10 by 10 with a gap of 2 make 220 against a limit of 240 and are
            // joined; with a gap of 5 they make 250 and stay apart.
            var both = changes[i].With(box);
            // Parts that lie close together are cheaper to draw as one.
            if (both.Area > (changes[i].Area + box.Area) * 1.2f && changes.Count < MostChanges)
                continue;
            // The joined box may now lie close to others, so it is tested again against a list
            // that is one shorter.
            changes.RemoveAt(i);
            Change(both);
            return;
        }
        changes.Add(box);
    }

    void Visit(SceneObject item)
    {
        var rect = item.Rect;
        if (!item.Shown || rect.Opacity <= 0)
            return;
        var drawing = rect.Drawing ??= new Drawing();
        // The drawing pass skips what Look did not reach, whose Reach is out of date, and branches
        // that no changed part touches. The rest is drawn again even if unchanged, since its part
        // has been cleared.
        if (!looking && (drawing.SeenIn != number || !Touched(drawing.Reach)))
            return;

        var size = rect.Size;
        var state = painter.Save();
        painter.Move(rect.Corner.X, rect.Corner.Y);
        if (item.IsTurned)
            painter.Move(TurnOf(item));
        painter.Mirrored &= !rect.FixedDirection;
        var clip = item.Clip();
        var outside = !painter.Clipping.Touches(painter.ToPixels(-Overhang, -Overhang, size.X + 2 * Overhang, size.Y + 2 * Overhang));
        // Out of sight, an element is dropped whole only if it clips its children or has none.
        // Otherwise they may still show, and just its own graphics are left out.
        if (outside && (clip is not null || item.Children.Count == 0))
        {
            painter.Restore(state);
            return;
        }
        if (rect.Opacity < 1)
            painter.Fade(rect.Opacity);

        var outer = painter.BeginElement();
        var outerReach = reach;
        reach = default;
        // Ink set here applies to later components and to the children, so the order of components
        // counts.
        foreach (var component in item.Components)
        {
            if (component is ISetsInk { Ink: { } own })
                painter.Ink = own;
            if (!outside && component is Graphic { Enabled: true } graphic)
                Draw(graphic, size);
        }
        VisitChildren(item, clip, size);
        if (!outside)
            foreach (var component in item.Components)
                if (component is IDrawsOver over && component.Enabled)
                    DrawOver(over, component, size);
        // Comes after the children: their bounds must be in reach, and order is this element's own
        // again.
        if (looking)
            Remember(item, drawing, painter.EndElement(outer));
        reach = outerReach.With(reach);
        painter.Restore(state);
    }

    void VisitChildren(SceneObject item, IClips? clip, Vector2 size)
    {
        var children = item.Children;
        // Just out of sight the children have no places yet.
        if (children.Count == 0 || item.Rect.Stale && !painter.Clipping.Touches(painter.ToPixels(0, 0, size.X, size.Y)))
            return;
        // What lies over the children, as an outline does, is not cut with them.
        var state = painter.Save();
        if (clip is { Overhang: var over })
            painter.Clip(-over, -over, size.X + 2 * over, size.Y + 2 * over, clip.ClipRadius);
        var (from, to) = (0, children.Count);
        if (item.Rect.InOrder && !item.IsTurned)
        {
            // Turns the clip's edges into the item's own units. With its top at pixel 100, two
            // pixels to a unit and a clip from 300 to 500, children between -20 and 320 are asked
            // for.
            var top = painter.ToPixels(0, 0, 0, 0).Top;
            var scale = painter.ToPixels(0, 0, 1, 1).Bottom - top;
            (from, to) = children.Between(
                (painter.Clipping.Top - top) / scale - Overhang,
                (painter.Clipping.Bottom - top) / scale + Overhang
            );
        }
        var ownOrder = order;
        for (var i = from; i < to && i < children.Count; i++)
        {
            if (!children[i].HasRect)
                continue;
            // Where two elements overlap, it counts which of them comes first.
            order = BitOperations.RotateLeft(ownOrder * 0x9E3779B97F4A7C15, 17) + (ulong)i;
            Visit(children[i]);
        }
        order = ownOrder;
        painter.Restore(state);
    }

    void Remember(SceneObject item, Drawing drawing, Trace trace)
    {
        drawing.SeenIn = number;
        reach = reach.With(trace.Bounds);
        drawing.Reach = reach;
        // DrawnIn stays old here, so the end of Look clears the place if the element drew
        // something last time.
        if (trace.Bounds.IsEmpty)
            return;
        // The place in the order becomes part of the trace, so elements that swap places are
        // redrawn even if each draws the same.
        trace.Add(order);
        // Only a trace from the pass just before is still on the bitmap. The test for zero keeps a
        // new Drawing, whose DrawnIn is 0, from passing as drawn in the first pass.
        var before = drawing.DrawnIn == numberBefore && numberBefore != 0;
        if (!before || drawing.Trace.Stamp != trace.Stamp)
        {
            if (before)
                Change(drawing.Trace.Bounds);
            Change(trace.Bounds);
        }
        drawing.Trace = trace;
        drawing.DrawnIn = number;
        drawn.Add(item.Rect);
    }

    void Draw(Graphic graphic, Vector2 size)
    {
        var state = painter.Save();
        try
        {
            graphic.Draw(painter, size);
        }
        catch (Exception error)
        {
            graphic.Fail(error);
        }
        // Ink that a graphic sets goes into the saved state and so outlasts the restore, for later
        // components and the children.
        state.Ink = painter.Ink;
        painter.Restore(state);
    }

    void DrawOver(IDrawsOver over, Component component, Vector2 size)
    {
        var state = painter.Save();
        try
        {
            over.DrawOver(painter, size);
        }
        catch (Exception error)
        {
            (component as Graphic)?.Fail(error);
        }
        painter.Restore(state);
    }

    /// <summary>About the pivot. The scene counts angles the other way round, since its y goes up.</summary>
    internal static Matrix3x2 TurnOf(SceneObject item)
    {
        var (size, pivot) = (item.Rect.Size, item.Rect.Pivot);
        // The pivot counts y from the lower edge: for a size of 100 by 40, (0.5, 1) gives (50, 0),
        // the middle of the upper edge. The matrices below apply from left to right: pivot to the
        // origin, scale, turn, back.
        var centre = new Vector2(pivot.X * size.X, (1 - pivot.Y) * size.Y);
        return Matrix3x2.CreateTranslation(-centre)
            * Matrix3x2.CreateScale(item.LocalScale.X, item.LocalScale.Y)
            * Matrix3x2.CreateRotation(-float.DegreesToRadians(item.LocalAngles.Z))
            * Matrix3x2.CreateTranslation(centre);
    }

    public void Dispose()
    {
        canvas?.Dispose();
        pixels?.Dispose();
        // Null makes the next Update build both bitmap and canvas afresh.
        pixels = null;
    }
}

/// <summary>What is known of an element's part in the picture.</summary>
sealed class Drawing
{
    public Trace Trace;

    /// <summary>Where the element and everything in it has drawn, in pixels.</summary>
    public Box Reach;
    /// <summary>
    /// Pass numbers: Look sets SeenIn on elements it walks through, but DrawnIn only where
    /// something was drawn.
    /// </summary>
    public long DrawnIn,
        SeenIn;
}
