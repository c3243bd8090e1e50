/*
 * Stacks children from top to bottom and shares out the height among them. WantedWidth and
 * WantedHeight tell what the column would like; Arrange then measures the children again for the
 * size it really gets, has Sharing.Fill settle their heights and places them. WidthOf serves
 * measuring and placing alike, so that a height belongs to the width the child receives.
 */
using System.Buffers;
using System.Numerics;

namespace Engine;

/// <summary>Children below each other.</summary>
public sealed class Column : Group
{
    Align align = Align.Stretch,
        justify = Align.Start;

    /// <summary>Where children stand that are narrower than the column; stretched ones fill it.</summary>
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

    public override float WantedWidth()
    {
        var widest = 0f;
        foreach (var child in Placed)
            widest = Math.Max(widest, child.WantedWidth());
        return widest + Padding.Across;
    }

    public override float WantedHeight(float width)
    {
        float total = Padding.Down,
            count = 0;
        foreach (var child in Placed)
        {
            total += child.WantedHeight(WidthOf(child, width - Padding.Across));
            count++;
        }
        // Spacing lies only between children: three of height 20 with a spacing of 6 take 72 plus
        // padding, and an empty column just its padding.
        return total + Math.Max(0, count - 1) * Spacing;
    }

    public override void Arrange(Vector2 size, bool mirrored)
    {
        var room = size.X - Padding.Across;
        var count = Placed.Count;
        // A rented array may be longer than asked for and hold old values, so slots are written
        // whole and only the first count are used.
        var parts = ArrayPool<Part>.Shared.Rent(Math.Max(1, count));
        var i = 0;
        foreach (var child in Placed)
        {
            var wanted = child.WantedHeight(WidthOf(child, room));
            parts[i++] = new Part
            {
                Size = wanted,
                Least = wanted - SlackOf(child, wanted),
                Most = child.MaxHeight ?? float.MaxValue,
                Grow = child.Grow,
                Yields = child.Yields,
            };
        }
        // A negative result counts as none, so children that do not fit start at the top padding
        // whatever justify says.
        var free = Math.Max(0, Sharing.Fill(parts.AsSpan(0, count), size.Y - Padding.Down - Math.Max(0, count - 1) * Spacing));
        var y =
            Padding.Top
            + justify switch
            {
                Align.Centre => free / 2,
                Align.End => free,
                _ => 0,
            };
        i = 0;
        foreach (var child in Placed)
        {
            var (width, height) = (WidthOf(child, room), parts[i++].Size);
            var x =
                Padding.Left
                + align switch
                {
                    Align.Centre => (room - width) / 2,
                    Align.End => room - width,
                    _ => 0,
                };
            child.Place(x, y, width, height, size, mirrored);
            y += height + Spacing;
        }
        ArrayPool<Part>.Shared.Return(parts);
        // Lets InterfacePicture visit just the children near the view. That needs places that rise
        // with the index, which a child missing from Placed or a negative spacing could break.
        Object.Rect.InOrder = count == Object.Children.Count && Spacing >= 0;
    }

    /// <summary>How much lower than it wants to be the column can become.</summary>
    internal float Slack(float width)
    {
        // Children that grow without yielding are not counted, though Arrange lets them shrink.
        // One that yields, wants 100 and has a MinHeight of 40 adds 60.
        var slack = 0f;
        foreach (var child in Placed)
            if (child.Yields)
                slack += SlackOf(child, child.WantedHeight(WidthOf(child, width - Padding.Across)));
        return slack;
    }

    /// <summary>Only what grows or yields can be lower than its content: it is made to be cut or scrolled.</summary>
    static float SlackOf(LayoutRect child, float wanted) =>
        child.Yields || child.Grow > 0 && child.Height is null ? Math.Max(0, wanted - child.MinHeight) : 0;

    /// <summary>
    /// A stretched child without a Width fills the room up to its MaxWidth, as 200 of 300; others
    /// get what they want, cut to the room.
    /// </summary>
    float WidthOf(LayoutRect child, float room) =>
        align == Align.Stretch && child.Width is null ? Math.Min(room, child.MaxWidth ?? room) : Math.Min(room, child.WantedWidth());
}
