using System.Buffers;
using System.Numerics;

namespace Engine;

/// <summary>
/// Children side by side, going on in the next line where they no longer fit: chips, tags. What grows fills its line; it and what yields
/// become as narrow as they may before another child has to leave the line.
/// </summary>
public sealed class Flow : Group
{
    Align align = Align.Start;
    float lineSpacing = float.NaN;

    /// <summary>Where children stand that are lower than their line.</summary>
    public Align Align
    {
        get => align;
        set => Set(ref align, value);
    }

    /// <summary>Between lines; the same as between neighbours unless it is set.</summary>
    public float LineSpacing
    {
        get => float.IsNaN(lineSpacing) ? Spacing : lineSpacing;
        set => Set(ref lineSpacing, value);
    }

    public override float WantedWidth() => WidthSideBySide();

    public override float WantedHeight(float width) => Walk(width, null, false);

    public override void Arrange(Vector2 size, bool mirrored) => Walk(size.X, size, mirrored);

    float Walk(float width, Vector2? place, bool mirrored)
    {
        var (count, room) = (Placed.Count, width - Padding.Across);
        var parts = ArrayPool<Part>.Shared.Rent(Math.Max(1, count));
        var i = 0;
        foreach (var child in Placed)
        {
            var wanted = Math.Min(child.WantedWidth(), room);
            var narrows = (child.Grow > 0 || child.Yields) && child.MinWidth > 0;
            parts[i++] = new Part
            {
                Size = wanted,
                Least = narrows ? Math.Min(wanted, child.MinWidth) : wanted,
                Most = child.MaxWidth ?? float.MaxValue,
                Grow = child.Grow,
                Yields = child.Yields,
            };
        }
        for (var from = 0; from < count; )
        {
            var (to, used) = (from + 1, parts[from].Least);
            while (to < count && used + Spacing + parts[to].Least <= room + 0.01f)
                used += Spacing + parts[to++].Least;
            Sharing.Fill(parts.AsSpan(from, to - from), room - (to - from - 1) * Spacing);
            // Marks where a line ends.
            parts[to - 1].Most = -1;
            from = to;
        }
        // How high a line is stands at its first child.
        var first = i = 0;
        foreach (var child in Placed)
        {
            var high = child.WantedHeight(parts[i].Size);
            parts[first].Least = i == first ? high : Math.Max(parts[first].Least, high);
            if (parts[i++].Most < 0)
                first = i;
        }
        float x = Padding.Left,
            y = Padding.Top,
            lineHeight = 0;
        first = i = 0;
        foreach (var child in Placed)
        {
            var part = parts[i];
            if (i++ == first)
                lineHeight = part.Least;
            if (place is { } size)
            {
                var high = child.WantedHeight(part.Size);
                var lower = align switch
                {
                    Align.Centre => (lineHeight - high) / 2,
                    Align.End => lineHeight - high,
                    _ => 0,
                };
                child.Place(x, y + lower, part.Size, high, size, mirrored);
            }
            x += part.Size + Spacing;
            if (part.Most >= 0 || i == count)
                continue;
            (x, y, first) = (Padding.Left, y + lineHeight + LineSpacing, i);
        }
        ArrayPool<Part>.Shared.Return(parts);
        return y + lineHeight + Padding.Bottom;
    }
}
