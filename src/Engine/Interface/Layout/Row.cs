using System.Buffers;
using System.Numerics;

namespace Engine;

/// <summary>Children side by side in the direction of reading.</summary>
public sealed class Row : Group
{
    Align align = Align.Centre, justify = Align.Start;

    /// <summary>Where children stand that are lower than the row.</summary>
    public Align Align { get => align; set => Set(ref align, value); }

    /// <summary>Where the children stand when there is room left and none of them grows.</summary>
    public Align Justify { get => justify; set => Set(ref justify, value); }

    public override float WantedWidth()
    {
        float total = Padding.Across, count = 0;
        foreach (var child in Placed)
        {
            total += child.WantedWidth();
            count++;
        }
        return total + Math.Max(0, count - 1) * Spacing;
    }

    public override float WantedHeight(float width)
    {
        var widths = Widths(width, out var count);
        var highest = 0f;
        var i = 0;
        foreach (var child in Placed) highest = Math.Max(highest, child.WantedHeight(widths[i++]));
        ArrayPool<float>.Shared.Return(widths);
        return highest + Padding.Down;
    }

    public override void Arrange(Vector2 size, bool mirrored)
    {
        var widths = Widths(size.X, out var count);
        var used = Math.Max(0, count - 1) * Spacing + Padding.Across;
        for (var n = 0; n < count; n++) used += widths[n];
        var x = Padding.Left + justify switch { Align.Centre => (size.X - used) / 2, Align.End => size.X - used, _ => 0 };
        var room = size.Y - Padding.Down;
        var i = 0;
        foreach (var child in Placed)
        {
            var width = widths[i++];
            var height = align == Align.Stretch && child.Height is null ? room : child.WantedHeight(width);
            var y = Padding.Top + align switch { Align.Centre => (room - height) / 2, Align.End => room - height, _ => 0 };
            child.Place(x, y, width, height, size, mirrored);
            x += width + Spacing;
        }
        ArrayPool<float>.Shared.Return(widths);
    }

    /// <summary>Shares out the width: what grows takes what is left; when it does not suffice, growing and flexible children give way.</summary>
    float[] Widths(float width, out int count)
    {
        count = Placed.Count;
        var widths = ArrayPool<float>.Shared.Rent(Math.Max(1, count));
        float used = Math.Max(0, count - 1) * Spacing + Padding.Across, growing = 0, flexible = 0;
        var i = 0;
        foreach (var child in Placed)
        {
            widths[i] = child.WantedWidth();
            used += widths[i];
            growing += child.Grow;
            if (child.Width is null) flexible += Math.Max(0, widths[i] - child.MinWidth);
            i++;
        }
        var free = width - used;
        if (free > 0 && growing > 0)
        {
            i = 0;
            foreach (var child in Placed) widths[i++] += free * child.Grow / growing;
        }
        else if (free < -0.01f && flexible > 0)
        {
            // Growing children give way first: they hold what may be cut short.
            var growingRoom = 0f;
            i = 0;
            foreach (var child in Placed)
            {
                if (child.Grow > 0 && child.Width is null) growingRoom += Math.Max(0, widths[i] - child.MinWidth);
                i++;
            }
            var onlyGrowing = growingRoom >= -free;
            var share = Math.Min(1, -free / (onlyGrowing ? growingRoom : flexible));
            i = 0;
            foreach (var child in Placed)
            {
                if (child.Width is null && (!onlyGrowing || child.Grow > 0)) widths[i] -= share * Math.Max(0, widths[i] - child.MinWidth);
                i++;
            }
        }
        return widths;
    }
}
