using System.Numerics;

namespace Engine;

/// <summary>
/// Short lists side by side. What they hold stands in the same columns, as many as fit, which share the width. A list's own width tells how
/// many of the smallest columns it wants.
/// </summary>
public sealed class SharedColumns : Group
{
    public required float SmallestColumn { get; init; }

    public override float WantedWidth() => SmallestColumn + Padding.Across;

    public override float WantedHeight(float width) => Walk(width, null, false);

    public override void Arrange(Vector2 size, bool mirrored) => Walk(size.X, size, mirrored);

    float Walk(float width, Vector2? place, bool mirrored)
    {
        var room = width - Padding.Across + Spacing;
        var smallest = SmallestColumn + Spacing;
        var columns = Math.Max(1, (int)((room + 0.01f) / smallest));
        var column = room / columns;
        var taken = 0;
        float y = Padding.Top,
            lineHeight = 0;
        foreach (var child in Placed)
        {
            var wanted = Math.Clamp((int)MathF.Round((child.WantedWidth() + Spacing) / smallest), 1, columns);
            if (taken + wanted > columns)
                (taken, y, lineHeight) = (0, y + lineHeight + Spacing, 0);
            var own = wanted * column - Spacing;
            var height = child.WantedHeight(own);
            if (place is { } size)
                child.Place(Padding.Left + taken * column, y, own, height, size, mirrored);
            taken += wanted;
            lineHeight = Math.Max(lineHeight, height);
        }
        return y + lineHeight + Padding.Bottom;
    }
}
