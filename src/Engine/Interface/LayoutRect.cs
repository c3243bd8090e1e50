using System.Numerics;

namespace Engine;

/// <summary>
/// An interface element's rectangle. Both anchors are shares of the parent's rectangle, (0, 0) being its lower left corner; where they
/// differ, the element stretches with its parent. Layout groups place their children themselves and read the wishes below.
/// </summary>
public sealed class LayoutRect
{
    readonly SceneObject owner;
    Vector2 anchorMin = new(0.5f), anchorMax = new(0.5f), pivot = new(0.5f), offset, relativeSize;
    Vector2 size;
    float? width, height;
    float grow, minWidth, minHeight;
    float? maxWidth;
    bool free;

    internal LayoutRect(SceneObject owner) => this.owner = owner;

    /// <summary>Raised after layout has changed the actual size, on hidden elements too.</summary>
    public event Action? SizeChanged;

    internal bool Stale { get; private set; } = true;

    public Vector2 AnchorMin { get => anchorMin; set => Set(ref anchorMin, value); }
    public Vector2 AnchorMax { get => anchorMax; set => Set(ref anchorMax, value); }

    /// <summary>The point of the element that its position names, and about which it turns and grows.</summary>
    public Vector2 Pivot { get => pivot; set => Set(ref pivot, value); }

    /// <summary>From the anchor to the pivot, in pixels, y upwards.</summary>
    public Vector2 Position { get => offset; set => Set(ref offset, value); }

    /// <summary>The size beyond that of the anchors' rectangle: the whole size where the anchors are one point.</summary>
    public Vector2 RelativeSize { get => relativeSize; set => Set(ref relativeSize, value); }

    /// <summary>The actual size of the last layout. Setting it keeps the anchors.</summary>
    public Vector2 Size
    {
        get => size;
        set
        {
            var spread = ParentSize * (anchorMax - anchorMin);
            Set(ref relativeSize, value - spread);
            width = value.X;
            height = value.Y;
        }
    }

    public Vector2 ParentSize => owner.Parent is { HasRect: true } parent ? parent.Rect.size : Vector2.Zero;

    /// <summary>The width asked for; absent: as wide as the content needs.</summary>
    public float? Width
    {
        get => width;
        set
        {
            if (value is { } given && anchorMin.X == anchorMax.X) relativeSize.X = given;
            Set(ref width, value);
        }
    }

    /// <summary>The height asked for; absent: as high as the content needs.</summary>
    public float? Height
    {
        get => height;
        set
        {
            if (value is { } given && anchorMin.Y == anchorMax.Y) relativeSize.Y = given;
            Set(ref height, value);
        }
    }

    /// <summary>The share of a group's free space along its direction; 0 takes none.</summary>
    public float Grow { get => grow; set => Set(ref grow, value); }
    public float MinWidth { get => minWidth; set => Set(ref minWidth, value); }
    public float MinHeight { get => minHeight; set => Set(ref minHeight, value); }
    public float? MaxWidth { get => maxWidth; set => Set(ref maxWidth, value); }

    /// <summary>Whether a group above leaves the element to its own anchors.</summary>
    public bool Free { get => free; set => Set(ref free, value); }

    void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        Changed();
    }

    /// <summary>Asks for a new layout of this element and of all that depends on its size.</summary>
    public void Changed()
    {
        owner.World?.RequestDraw();
        for (var item = owner; item is { HasRect: true }; item = item.Parent)
        {
            if (item.Rect.Stale && item != owner) break;
            item.Rect.Stale = true;
        }
    }

    internal LayoutRect CopyFor(SceneObject copy) => new(copy)
    {
        anchorMin = anchorMin,
        anchorMax = anchorMax,
        pivot = pivot,
        offset = offset,
        relativeSize = relativeSize,
        size = size,
        width = width,
        height = height,
        grow = grow,
        minWidth = minWidth,
        minHeight = minHeight,
        maxWidth = maxWidth,
        free = free
    };

    /// <summary>Takes the size that layout has found.</summary>
    internal void Settle(Vector2 found)
    {
        Stale = false;
        if (size == found) return;
        size = found;
        SizeChanged?.Invoke();
    }

    internal void ChildChanged() => Changed();
    internal void ParentChanged() => Changed();
}
