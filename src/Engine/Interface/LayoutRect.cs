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
    float? width, height, maxWidth;
    float grow, minWidth, minHeight, opacity = 1;
    bool free, fixedDirection;
    float knownWidth = float.NaN, knownHeight = float.NaN, knownHeightAt = float.NaN;

    internal LayoutRect(SceneObject owner) => this.owner = owner;

    /// <summary>Raised after layout has changed the actual size.</summary>
    public event Action? SizeChanged;

    /// <summary>The contents have to be placed anew.</summary>
    internal bool Stale { get; private set; } = true;

    /// <summary>Something below lay out of sight when its contents had to be placed.</summary>
    internal bool Deferred { get; set; }

    /// <summary>The upper left corner as laid out, from the parent's upper left corner, y downwards.</summary>
    internal Vector2 Corner { get; private set; }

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
            width = value.X;
            height = value.Y;
            Set(ref relativeSize, value - ParentSize * (anchorMax - anchorMin));
            Changed();
        }
    }

    public Vector2 ParentSize => owner.Parent is { HasRect: true } parent ? parent.Rect.size : Vector2.Zero;

    /// <summary>The width asked for; absent: as wide as the content needs.</summary>
    public float? Width { get => width; set => Set(ref width, value); }

    /// <summary>The height asked for; absent: as high as the content needs.</summary>
    public float? Height { get => height; set => Set(ref height, value); }

    /// <summary>The share of a group's free space along its direction; 0 takes none.</summary>
    public float Grow { get => grow; set => Set(ref grow, value); }
    public float MinWidth { get => minWidth; set => Set(ref minWidth, value); }
    public float MinHeight { get => minHeight; set => Set(ref minHeight, value); }
    public float? MaxWidth { get => maxWidth; set => Set(ref maxWidth, value); }

    /// <summary>Whether a group above leaves the element to its own anchors.</summary>
    public bool Free { get => free; set => Set(ref free, value); }

    /// <summary>Whether what lies inside stays as it is in languages that are read from right to left: plans, pictures, undo and redo.</summary>
    public bool FixedDirection { get => fixedDirection; set => Set(ref fixedDirection, value); }

    /// <summary>Of the element and everything in it.</summary>
    public float Opacity
    {
        get => opacity;
        set
        {
            if (opacity == value) return;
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

    void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        Changed();
    }

    /// <summary>Asks for a new layout of this element and of all that may depend on its size.</summary>
    public void Changed()
    {
        owner.World?.RequestDraw();
        for (var item = owner; item is { rect: { } rect }; item = item.Parent)
        {
            rect.Stale = true;
            rect.knownWidth = rect.knownHeight = float.NaN;
        }
    }

    internal void ChildChanged() => Changed();
    internal void ParentChanged() => Changed();

    /// <summary>The width that the element wants, from what it is told or from its content.</summary>
    internal float WantedWidth()
    {
        if (width is { } told) return told;
        if (!float.IsNaN(knownWidth)) return knownWidth;
        var found = 0f;
        foreach (var component in owner.Components)
            if (component is IMeasured measured) found = Math.Max(found, measured.WantedWidth());
        return knownWidth = Math.Clamp(found, minWidth, Math.Max(minWidth, maxWidth ?? float.MaxValue));
    }

    /// <summary>The height that the element wants when it is this wide.</summary>
    internal float WantedHeight(float atWidth)
    {
        if (height is { } told) return told;
        if (!float.IsNaN(knownHeight) && knownHeightAt == atWidth) return knownHeight;
        var found = 0f;
        foreach (var component in owner.Components)
            if (component is IMeasured measured) found = Math.Max(found, measured.WantedHeight(atWidth));
        knownHeightAt = atWidth;
        return knownHeight = Math.Max(found, minHeight);
    }

    /// <summary>Takes the place that a group has chosen; the element's position then tells it from the parent's upper left corner.</summary>
    internal void Place(float left, float top, float newWidth, float newHeight, Vector2 parentSize, bool mirrored)
    {
        anchorMin = anchorMax = new Vector2(0, 1);
        relativeSize = new Vector2(newWidth, newHeight);
        offset = new Vector2(left + pivot.X * newWidth, -top - (1 - pivot.Y) * newHeight);
        Settle(left, top, new Vector2(newWidth, newHeight), parentSize, mirrored);
    }

    /// <summary>Takes the place that the element's own anchors give.</summary>
    internal void PlaceByAnchors(Vector2 parentSize, bool mirrored)
    {
        var spread = parentSize * (anchorMax - anchorMin);
        var found = spread + relativeSize;
        if (anchorMin.X == anchorMax.X) found.X = width ?? (relativeSize.X != 0 ? relativeSize.X : WantedWidth());
        if (anchorMin.Y == anchorMax.Y) found.Y = height ?? (relativeSize.Y != 0 ? relativeSize.Y : WantedHeight(found.X));
        var point = parentSize * (anchorMin + (anchorMax - anchorMin) * pivot) + offset;
        Settle(point.X - pivot.X * found.X, parentSize.Y - point.Y - (1 - pivot.Y) * found.Y, found, parentSize, mirrored);
    }

    /// <summary>Fills the window, whose pixels the scene's units are on a canvas.</summary>
    internal void PlaceAsCanvas(Vector2 windowSize, float scale)
    {
        owner.PlaceInLayout(pivot.X * windowSize.X * scale, pivot.Y * windowSize.Y * scale);
        owner.ScaleInLayout(scale);
        Corner = Vector2.Zero;
        if (size == windowSize) return;
        size = windowSize;
        Stale = true;
        SizeChanged?.Invoke();
    }

    void Settle(float left, float top, Vector2 found, Vector2 parentSize, bool mirrored)
    {
        if (mirrored) left = parentSize.X - left - found.X;
        Corner = new Vector2(left, top);
        var parentPivot = owner.Parent is { rect: { } parent } ? parent.pivot : Vector2.Zero;
        owner.PlaceInLayout(
            left + pivot.X * found.X - parentPivot.X * parentSize.X,
            parentSize.Y - top - (1 - pivot.Y) * found.Y - parentPivot.Y * parentSize.Y);
        if (size == found) return;
        size = found;
        Stale = true;
        SizeChanged?.Invoke();
    }

    internal void ContentsPlaced() => Stale = false;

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
        maxWidth = maxWidth,
        grow = grow,
        minWidth = minWidth,
        minHeight = minHeight,
        opacity = opacity,
        free = free,
        fixedDirection = fixedDirection
    };
}
