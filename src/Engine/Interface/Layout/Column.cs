using System.Numerics;

namespace Engine;

/// <summary>Children below each other.</summary>
public sealed class Column : Group
{
    Align align = Align.Stretch, justify = Align.Start;

    /// <summary>Where children stand that are narrower than the column; stretched ones fill it.</summary>
    public Align Align { get => align; set => Set(ref align, value); }

    /// <summary>Where the children stand when there is room left and none of them grows.</summary>
    public Align Justify { get => justify; set => Set(ref justify, value); }

    public override float WantedWidth()
    {
        var widest = 0f;
        foreach (var child in Placed) widest = Math.Max(widest, child.WantedWidth());
        return widest + Padding.Across;
    }

    public override float WantedHeight(float width)
    {
        float total = Padding.Down, count = 0;
        foreach (var child in Placed)
        {
            total += child.WantedHeight(WidthOf(child, width - Padding.Across));
            count++;
        }
        return total + Math.Max(0, count - 1) * Spacing;
    }

    public override void Arrange(Vector2 size, bool mirrored)
    {
        var room = size.X - Padding.Across;
        float used = Padding.Down - Spacing, growing = 0;
        foreach (var child in Placed)
        {
            used += child.WantedHeight(WidthOf(child, room)) + Spacing;
            growing += child.Grow;
        }
        var free = size.Y - used;
        var y = Padding.Top + (growing > 0 ? 0 : justify switch { Align.Centre => free / 2, Align.End => free, _ => 0 });
        foreach (var child in Placed)
        {
            var width = WidthOf(child, room);
            var height = child.WantedHeight(width);
            // Growing children take what is left, and give it back when there is too little.
            if (growing > 0) height = Math.Max(child.MinHeight, height + free * child.Grow / growing);
            var x = Padding.Left + align switch { Align.Centre => (room - width) / 2, Align.End => room - width, _ => 0 };
            child.Place(x, y, width, height, size, mirrored);
            y += height + Spacing;
        }
    }

    float WidthOf(LayoutRect child, float room) =>
        align == Align.Stretch && child.Width is null ? Math.Min(room, child.MaxWidth ?? room) : Math.Min(room, child.WantedWidth());
}
