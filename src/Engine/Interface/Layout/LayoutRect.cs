using System.Numerics;

namespace Engine;

/// <summary>
/// An interface element's rectangle. Both anchors are shares of the parent's rectangle, (0, 0) being its lower left corner; where they
/// differ, the element stretches with its parent. Layout groups place their children themselves and read the wishes below.
/// </summary>
public sealed partial class LayoutRect
{
    readonly SceneObject owner;
    Vector2 anchorMin = new(0.5f),
        anchorMax = new(0.5f),
        pivot = new(0.5f),
        offset,
        relativeSize;
    Vector2 size;
    float? width,
        height,
        maxWidth,
        maxHeight;
    float grow,
        minWidth,
        minHeight,
        aspect,
        opacity = 1;
    bool free,
        firm,
        yields,
        fixedDirection;

    internal LayoutRect(SceneObject owner) => this.owner = owner;

    public Vector2 AnchorMin
    {
        get => anchorMin;
        set => Set(ref anchorMin, value);
    }
    public Vector2 AnchorMax
    {
        get => anchorMax;
        set => Set(ref anchorMax, value);
    }

    /// <summary>The point of the element that its position names, and about which it turns and grows.</summary>
    public Vector2 Pivot
    {
        get => pivot;
        set => Set(ref pivot, value);
    }

    /// <summary>From the anchor to the pivot, in pixels, y upwards.</summary>
    public Vector2 Position
    {
        get => offset;
        set => Set(ref offset, value);
    }

    /// <summary>The size beyond that of the anchors' rectangle: the whole size where the anchors are one point.</summary>
    public Vector2 RelativeSize
    {
        get => relativeSize;
        set => Set(ref relativeSize, value);
    }

    /// <summary>The actual size of the last layout. Setting it keeps the anchors.</summary>
    public Vector2 Size
    {
        get => size;
        set
        {
            width = value.X;
            height = value.Y;
            relativeSize = value - ParentSize * (anchorMax - anchorMin);
            Changed();
        }
    }

    public Vector2 ParentSize => owner.Parent is { HasRect: true } parent ? parent.Rect.size : Vector2.Zero;

    /// <summary>The width asked for; absent: as wide as the content needs.</summary>
    public float? Width
    {
        get => width;
        set => Set(ref width, value);
    }

    /// <summary>The height asked for; absent: as high as the content needs.</summary>
    public float? Height
    {
        get => height;
        set => Set(ref height, value);
    }

    /// <summary>The share of a group's free space along its direction; 0 takes none.</summary>
    public float Grow
    {
        get => grow;
        set => Set(ref grow, value);
    }
    public float MinWidth
    {
        get => minWidth;
        set => Set(ref minWidth, value);
    }
    public float MinHeight
    {
        get => minHeight;
        set => Set(ref minHeight, value);
    }
    public float? MaxWidth
    {
        get => maxWidth;
        set => Set(ref maxWidth, value);
    }

    public float? MaxHeight
    {
        get => maxHeight;
        set => Set(ref maxHeight, value);
    }

    /// <summary>
    /// Width divided by height, for elements that keep their shape: they are as high as their width asks for, and no larger than their
    /// place. 0: any shape.
    /// </summary>
    public float Aspect
    {
        get => aspect;
        set => Set(ref aspect, value);
    }

    /// <summary>Whether the element keeps the width of its content in a row where others can become narrower.</summary>
    public bool Firm
    {
        get => firm;
        set => Set(ref firm, value);
    }

    /// <summary>
    /// Whether the element becomes narrower before the others in its row do, as what grows does; in a column: lower, down to its least height.
    /// </summary>
    public bool Yields
    {
        get => yields;
        set => Set(ref yields, value);
    }

    /// <summary>Whether a group above leaves the element to its own anchors.</summary>
    public bool Free
    {
        get => free;
        set => Set(ref free, value);
    }

    /// <summary>
    /// Whether what lies inside stays as it is in languages that are read from right to left: plans, pictures, undo and redo.
    /// </summary>
    public bool FixedDirection
    {
        get => fixedDirection;
        set => Set(ref fixedDirection, value);
    }

    /// <summary>Of the element and everything in it.</summary>
    public float Opacity
    {
        get => opacity;
        set
        {
            if (opacity == value)
                return;
            opacity = value;
            owner.World?.RequestDraw();
        }
    }

    /// <summary>Fills the parent but for these distances.</summary>
    public LayoutRect Fill(float left = 0, float top = 0, float right = 0, float bottom = 0)
    {
        (AnchorMin, AnchorMax) = (Vector2.Zero, Vector2.One);
        RelativeSize = new Vector2(-left - right, -top - bottom);
        Position = new Vector2(left + pivot.X * RelativeSize.X, bottom + pivot.Y * RelativeSize.Y);
        return this;
    }

    /// <summary>Holds on to one point of the parent, given in shares from its lower left corner, with the same point of its own.</summary>
    public LayoutRect Pin(float x, float y, float offsetX = 0, float offsetY = 0)
    {
        AnchorMin = AnchorMax = Pivot = new Vector2(x, y);
        Position = new Vector2(offsetX, offsetY);
        return this;
    }

    /// <summary>The corners in pixels from the window's lower left corner: lower left, upper left, upper right, lower right.</summary>
    public Vector2[] Corners()
    {
        var (least, most) = (-pivot * size, (Vector2.One - pivot) * size);
        return [ToScreen(least), ToScreen(new Vector2(least.X, most.Y)), ToScreen(most), ToScreen(new Vector2(most.X, least.Y))];
    }

    /// <summary>
    /// From the element's own units, counted from its pivot with y upwards, to pixels from the window's lower left corner.
    /// </summary>
    public Vector2 ToScreen(Vector2 own) => owner.PointToWorld(new Vector3(own, 0)) is var point ? new Vector2(point.X, point.Y) : default;

    internal LayoutRect CopyFor(SceneObject copy) =>
        new(copy)
        {
            anchorMin = anchorMin,
            anchorMax = anchorMax,
            pivot = pivot,
            offset = offset,
            relativeSize = relativeSize,
            size = size,
            width = width,
            height = height,
            maxWidth = maxWidth,
            maxHeight = maxHeight,
            grow = grow,
            minWidth = minWidth,
            minHeight = minHeight,
            aspect = aspect,
            opacity = opacity,
            free = free,
            firm = firm,
            yields = yields,
            fixedDirection = fixedDirection,
        };
}
