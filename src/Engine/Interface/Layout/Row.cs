/*
 * Places children one after another along the width, sharing out room when there is too much or
 * too little. Measuring the height and arranging both start with Widths, which collects the
 * children's wishes and lets Sharing.Fill settle them, so equal widths give equal shares. The
 * sizes come back in the order of Placed, in a pooled array that the caller reads and then
 * returns.
 */
using System.Buffers;
using System.Numerics;

namespace Engine;

/// <summary>Children side by side in the direction of reading.</summary>
public sealed class Row : Group
{
    Align align = Align.Centre,
        justify = Align.Start;

    /// <summary>Where children stand that are lower than the row.</summary>
    public Align Align
    {
        get => align;
        set => Set(ref align, value);
    }

    /// <summary>Where the children stand when there is room left and none of them grows.</summary>
    public Align Justify
    {
        get => justify;
        set => Set(ref justify, value);
    }

    public override float WantedWidth() => WidthSideBySide();

    public override float WantedHeight(float width)
    {
        // Heights are measured at the shared widths, not the wanted ones, since a narrowed child
        // may need more height.
        var parts = Widths(width, out _);
        var highest = 0f;
        var i = 0;
        foreach (var child in Placed)
            highest = Math.Max(highest, child.WantedHeight(parts[i++].Size));
        ArrayPool<Part>.Shared.Return(parts);
        return highest + Padding.Down;
    }

    public override void Arrange(Vector2 size, bool mirrored)
    {
        var parts = Widths(size.X, out var free);
        var x =
            Padding.Left
            + justify switch
            {
                Align.Centre => free / 2,
                Align.End => free,
                _ => 0,
            };
        var room = size.Y - Padding.Down;
        var i = 0;
        foreach (var child in Placed)
        {
            var width = parts[i++].Size;
            // A child with its own Height keeps it under Stretch and then stands at the top.
            var height = align == Align.Stretch && child.Height is null ? room : child.WantedHeight(width);
            var y =
                Padding.Top
                + align switch
                {
                    Align.Centre => (room - height) / 2,
                    Align.End => room - height,
                    _ => 0,
                };
            // x runs in reading order; Place does the flipping when mirrored.
            child.Place(x, y, width, height, size, mirrored);
            x += width + Spacing;
        }
        ArrayPool<Part>.Shared.Return(parts);
    }

    Part[] Widths(float width, out float free)
    {
        var count = Placed.Count;
        // The rented array may be longer than count and hold old values, so only the first count
        // entries count.
        var parts = ArrayPool<Part>.Shared.Rent(Math.Max(1, count));
        var i = 0;
        foreach (var child in Placed)
        {
            var wanted = child.WantedWidth();
            parts[i++] = new Part
            {
                Size = wanted,
                Least = child.Width is null && !child.Firm ? Math.Min(wanted, child.MinWidth) : wanted,
                Most = child.MaxWidth ?? float.MaxValue,
                Grow = child.Grow,
                Yields = child.Yields,
            };
        }
        // With 300 wide, no padding, spacing 10 and children of 50, 60 and 70, the room is 280 and
        // 100 stays free if none grows. A shortfall becomes 0, so Justify never shifts children
        // left of the padding.
        free = Math.Max(0, Sharing.Fill(parts.AsSpan(0, count), width - Padding.Across - Math.Max(0, count - 1) * Spacing));
        return parts;
    }
}
