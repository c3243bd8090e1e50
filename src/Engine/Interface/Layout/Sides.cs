using System.Numerics;

namespace Engine;

/// <summary>
/// One child at each side, and one that stays in the middle: the first one becomes shorter for it, down to its least width. Only the last
/// one can push it aside.
/// </summary>
public sealed class Sides : Group
{
    public override float WantedWidth() => WidthSideBySide();

    public override float WantedHeight(float width)
    {
        var highest = 0f;
        foreach (var child in Placed)
            highest = Math.Max(highest, child.WantedHeight(child.WantedWidth()));
        return highest + Padding.Down;
    }

    public override void Arrange(Vector2 size, bool mirrored)
    {
        LayoutRect? first = null,
            middle = null,
            last = null;
        foreach (var child in Placed)
            if (first is null)
                first = child;
            else
                (middle, last) = (last, child);
        if (first is null)
            return;
        var end = size.X - Padding.Right;
        if (last is not null)
            end = Put(last, end - last.WantedWidth(), last.WantedWidth()) - Spacing;
        if (middle is not null)
        {
            var width = middle.WantedWidth();
            end =
                Put(middle, Math.Min(end - width, Math.Max((size.X - width) / 2, Padding.Left + first.MinWidth + Spacing)), width)
                - Spacing;
        }
        Put(first, Padding.Left, Math.Clamp(end - Padding.Left, 0, first.WantedWidth()));

        float Put(LayoutRect child, float x, float width)
        {
            var (room, height) = (size.Y - Padding.Down, child.WantedHeight(width));
            child.Place(x, Padding.Top + (room - height) / 2, width, height, size, mirrored);
            return x;
        }
    }
}
