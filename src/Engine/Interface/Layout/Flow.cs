using System.Numerics;

namespace Engine;

/// <summary>Children side by side, going on in the next line where they no longer fit: chips, tags.</summary>
public sealed class Flow : Group
{
    public override float WantedWidth() => WidthSideBySide();

    public override float WantedHeight(float width) => Walk(width, null, false);

    public override void Arrange(Vector2 size, bool mirrored) => Walk(size.X, size, mirrored);

    float Walk(float width, Vector2? place, bool mirrored)
    {
        var right = width - Padding.Right;
        float x = Padding.Left, y = Padding.Top, lineHeight = 0;
        foreach (var child in Placed)
        {
            var wide = Math.Min(child.WantedWidth(), width - Padding.Across);
            if (x > Padding.Left && x + wide > right + 0.01f)
            {
                x = Padding.Left;
                y += lineHeight + Spacing;
                lineHeight = 0;
            }
            var high = child.WantedHeight(wide);
            if (place is { } size) child.Place(x, y, wide, high, size, mirrored);
            x += wide + Spacing;
            lineHeight = Math.Max(lineHeight, high);
        }
        return y + lineHeight + Padding.Bottom;
    }
}
