using System.Numerics;
using Engine;

namespace Venmora.Designer.Measure;

/// <summary>Draws lengths over the 3D view. Lines and labels have the same size however far away they are.</summary>
sealed class LengthPicture : Graphic, IMarks
{
    const float Tick = 5,
        Shortest = 14,
        Margin = 14,
        Beside = 6;

    static readonly TextStyle style = TextStyle.Micro.Amount;

    readonly List<(Vector2 From, Vector2 To, Vector2 Label, Dimension Length)> seen = [];
    readonly List<(Vector2 From, Vector2 To)> edges = [];
    readonly LengthEntry entry = new();

    /// <summary>The user has typed a distance, in metres. Returns why it cannot be.</summary>
    public Func<Dimension, float, string?>? Typed
    {
        get => entry.Typed;
        init => entry.Typed = value;
    }

    protected override void OnCreated() => Object.Children.Add(entry.Object);

    (Vector3, Vector3, Vector2, int) shownFor;

    /// <summary>Whether the view, or what is measured, has changed since this was last asked.</summary>
    /// <param name="version">Another number when other lengths are to be shown.</param>
    public bool IsStale(Camera camera, int version)
    {
        var now = (camera.WorldToScreen(default), camera.WorldToScreen(Vector3.One), Object.Rect.Size, version);
        if (now == shownFor)
            return false;
        shownFor = now;
        return true;
    }

    /// <param name="box">The eight corners of a place where something would go.</param>
    public void Show(Camera camera, List<Dimension> lengths, Vector3[]? box = null)
    {
        var any = seen.Count + edges.Count > 0;
        seen.Clear();
        edges.Clear();
        foreach (var length in lengths)
        {
            if (OnScreen(camera, length.From) is not { } from || OnScreen(camera, length.To) is not { } to)
                continue;
            foreach (var label in PlacesFor(camera, length, from, to))
                if (IsFree(label))
                {
                    seen.Add((from, to, label, length));
                    break;
                }
        }
        entry.Show([
            .. seen.Where(length => length.Length.Towards is not null)
                .Select(length => (length.Label, SizeOf(length.Length.Text), length.Length)),
        ]);
        if (box is not null)
            for (var i = 0; i < 8; i++)
                foreach (var bit in (ReadOnlySpan<int>)[1, 2, 4])
                    if ((i & bit) == 0 && OnScreen(camera, box[i]) is { } from && OnScreen(camera, box[i | bit]) is { } to)
                        edges.Add((from, to));
        if (!any && seen.Count + edges.Count == 0)
            return;
        Redraw();
        // What floats here gives way to the labels.
        Object.Rect.Changed();
    }

    /// <summary>Where a label may lie. What can be typed has one however short it is, beside the line if need be.</summary>
    IEnumerable<Vector2> PlacesFor(Camera camera, Dimension length, Vector2 from, Vector2 to)
    {
        var (middle, reach) = (MiddleSeen(from, to), Vector2.Distance(from, to));
        if (reach > Shortest)
            yield return length.Label is { } place && OnScreen(camera, place) is { } at ? at : middle;
        if (length.Towards is null || reach < 1)
            yield break;
        var across = new Vector2(from.Y - to.Y, to.X - from.X) / reach;
        var away = across * (Vector2.Dot(Vector2.Abs(across), SizeOf(length.Text)) / 2 + Tick + Beside);
        // Above the line first.
        away *= away.Y > 0 ? -1 : 1;
        yield return middle + away;
        yield return middle - away;
    }

    /// <summary>The middle of what the view has of a line.</summary>
    Vector2 MiddleSeen(Vector2 from, Vector2 to)
    {
        var (way, begin, end) = (to - from, 0f, 1f);
        for (var axis = 0; axis < 2; axis++)
        {
            if (way[axis] == 0)
                continue;
            var (first, last) = ((Margin - from[axis]) / way[axis], (Object.Rect.Size[axis] - Margin - from[axis]) / way[axis]);
            (begin, end) = (Math.Max(begin, Math.Min(first, last)), Math.Min(end, Math.Max(first, last)));
        }
        return Vector2.Lerp(from, to, begin < end ? (begin + end) / 2 : 0.5f);
    }

    /// <summary>Lengths whose labels would lie over each other: the first one counts.</summary>
    bool IsFree(Vector2 label) => !seen.Exists(other => Vector2.Abs(other.Label - label) is { X: < 44, Y: < 18 });

    void IMarks.AddMarks(List<Box> marks)
    {
        foreach (var length in seen)
            marks.Add(Box.Of(length.Label - new Vector2(28, 9), new Vector2(56, 18)));
    }

    /// <summary>Whether a length is written at this point of the screen.</summary>
    public bool IsWrittenAt(Vector2 point)
    {
        var at = Box.Of(Object.World!.Interface.ToElement(Object, point), default);
        return seen.Exists(length => SizeOf(length.Length.Text) is var size && Box.Of(length.Label - size / 2, size).Touches(at));
    }

    Vector2 SizeOf(string text) => Object.World!.Interface.SizeOf(text, style) + new Vector2(12, 4);

    Vector2? OnScreen(Camera camera, Vector3 point) =>
        camera.WorldToScreen(point) is { Z: > 0 } at ? Object.World!.Interface.ToElement(Object, new Vector2(at.X, at.Y)) : null;

    protected override void Draw(Painter painter, Vector2 size)
    {
        foreach (var (from, to) in edges)
        {
            painter.Line(from, to, Colour.White.WithOpacity(0.75f), 4);
            painter.Line(from, to, Palette.AccentLine, 2);
        }
        foreach (var (from, to, _, length) in seen)
        {
            var across = Vector2.Normalize(new Vector2(from.Y - to.Y, to.X - from.X)) * Tick;
            foreach (
                var (colour, thickness) in ((Colour, float)[])
                    [(Colour.White.WithOpacity(0.75f), 4), (length.Own ? Palette.Accent : Palette.Ink2, 1.5f)]
            )
            {
                painter.Line(from, to, colour, thickness);
                painter.Line(from - across, from + across, colour, thickness);
                painter.Line(to - across, to + across, colour, thickness);
            }
        }
        foreach (var (_, _, middle, length) in seen)
        {
            var (text, own, label) = (length.Text, length.Own, SizeOf(length.Text));
            var corner = new Vector2(MathF.Round(middle.X - label.X / 2), MathF.Round(middle.Y - label.Y / 2));
            painter.Rectangle(corner.X, corner.Y, label.X, label.Y, 6, own ? Palette.Accent : Palette.Surface);
            // It looks like a field where it is one.
            if (length.Towards is not null)
                painter.Outline(corner.X, corner.Y, label.X, label.Y, 6, Palette.Edge, 1);
            painter.Text(text, corner.X + 6, corner.Y + 2, style, own ? Colour.White : Palette.Ink);
        }
    }
}
