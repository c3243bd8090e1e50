using System.Numerics;

namespace Engine;

public sealed partial class LayoutRect
{
    float knownWidth = float.NaN,
        knownHeight = float.NaN,
        knownHeightAt = float.NaN;
    Action? sizeChanged;

    /// <summary>Raised after layout has changed the actual size, also while the element is hidden.</summary>
    public event Action? SizeChanged
    {
        add
        {
            sizeChanged += value;
            ListensInside();
        }
        remove => sizeChanged -= value;
    }

    /// <summary>Somebody in here wants to know sizes: then hidden elements are placed as well.</summary>
    internal bool Listens { get; private set; }

    /// <summary>The contents have to be placed anew.</summary>
    internal bool Stale { get; private set; } = true;

    /// <summary>Something further inside has to be placed anew; it may be out of sight.</summary>
    internal bool StaleInside { get; set; }

    /// <summary>The children lie below each other in their order, so that those in sight are found quickly.</summary>
    internal bool InOrder { get; set; }

    /// <summary>The upper left corner as laid out, from the parent's upper left corner, y downwards.</summary>
    internal Vector2 Corner { get; private set; }

    internal Drawing? Drawing;

    void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        Changed();
    }

    /// <summary>Asks for a new layout of this element and of all that may depend on its size.</summary>
    public void Changed()
    {
        ContentChanged();
        owner.Parent?.rect?.ContentChanged();
    }

    /// <summary>
    /// What is in the element asks for another size. Where the element's own size does not follow, the rest stays as it is.
    /// </summary>
    internal void ContentChanged()
    {
        Ask();
        var depends = true;
        for (var item = owner; item is { rect: { } rect }; item = item.Parent)
        {
            if (!depends)
                rect.StaleInside = true;
            else
            {
                rect.Stale = true;
                rect.knownWidth = rect.knownHeight = float.NaN;
                depends = !(
                    rect.width is not null && rect.height is not null
                    || rect.anchorMin.X != rect.anchorMax.X && rect.anchorMin.Y != rect.anchorMax.Y
                );
            }
        }
    }

    /// <summary>The contents have to be moved, but nothing changes its size.</summary>
    internal void ContentsMoved()
    {
        Ask();
        Stale = true;
        for (var item = owner.Parent; item is { rect: { StaleInside: false } rect }; item = item.Parent)
            rect.StaleInside = true;
    }

    void Ask()
    {
        if (owner.World is not { } world)
            return;
        world.RequestDraw();
        world.Interface.LayoutChanged();
    }

    internal void ParentChanged()
    {
        if (Listens)
            ListensInside();
        Changed();
    }

    void ListensInside()
    {
        for (var item = owner; item is { rect: { } rect }; item = item.Parent)
            rect.Listens = true;
    }

    /// <summary>The width that the element wants, from what it is told or from its content.</summary>
    internal float WantedWidth()
    {
        if (width is { } told)
            return told;
        if (!float.IsNaN(knownWidth))
            return knownWidth;
        var found = 0f;
        foreach (var component in owner.Components)
            if (component is IMeasured measured)
                found = Math.Max(found, Measure(component, measured, null));
        if (aspect > 0 && height is { } high)
            found = high * aspect;
        return knownWidth = Math.Clamp(found, minWidth, Math.Max(minWidth, maxWidth ?? float.MaxValue));
    }

    /// <summary>The height that the element wants when it is this wide.</summary>
    internal float WantedHeight(float atWidth)
    {
        if (height is { } told)
            return told;
        if (aspect > 0)
            return Math.Max(minHeight, atWidth / aspect);
        if (!float.IsNaN(knownHeight) && knownHeightAt == atWidth)
            return knownHeight;
        var found = 0f;
        foreach (var component in owner.Components)
            if (component is IMeasured measured)
                found = Math.Max(found, Measure(component, measured, atWidth));
        knownHeightAt = atWidth;
        return knownHeight = Math.Clamp(found, minHeight, Math.Max(minHeight, maxHeight ?? float.MaxValue));
    }

    static float Measure(Component component, IMeasured measured, float? atWidth)
    {
        try
        {
            return atWidth is { } width ? measured.WantedHeight(width) : measured.WantedWidth();
        }
        catch (Exception error)
        {
            Log.Error(component, error);
            return 0;
        }
    }

    /// <summary>
    /// Takes the place that a group has chosen; the element's position then tells it from the parent's upper left corner.
    /// </summary>
    public void Place(float left, float top, float newWidth, float newHeight, Vector2 parentSize, bool mirrored)
    {
        var found = Shaped(new Vector2(newWidth, newHeight));
        (left, top) = (left + (newWidth - found.X) / 2, top + (newHeight - found.Y) / 2);
        anchorMin = anchorMax = new Vector2(0, 1);
        relativeSize = found;
        offset = new Vector2(left + pivot.X * found.X, -top - (1 - pivot.Y) * found.Y);
        Settle(left, top, found, parentSize, mirrored);
    }

    /// <summary>Takes the place that the element's own anchors give.</summary>
    internal void PlaceByAnchors(Vector2 parentSize, bool mirrored) => PlaceAt(ByAnchors(parentSize), parentSize, mirrored);

    /// <summary>Takes a place without forgetting the one that its anchors give.</summary>
    internal void PlaceAt(Box place, Vector2 parentSize, bool mirrored) =>
        Settle(place.Left, place.Top, new Vector2(place.Right - place.Left, place.Bottom - place.Top), parentSize, mirrored);

    /// <summary>The place that the anchors give, from the parent's upper left corner.</summary>
    internal Box ByAnchors(Vector2 parentSize)
    {
        var found = parentSize * (anchorMax - anchorMin) + relativeSize;
        if (anchorMin.X == anchorMax.X)
            found.X = width ?? (relativeSize.X != 0 ? relativeSize.X : WantedWidth());
        if (anchorMin.Y == anchorMax.Y)
            found.Y = height ?? (relativeSize.Y != 0 ? relativeSize.Y : WantedHeight(found.X));
        found = Shaped(found);
        var point = parentSize * (anchorMin + (anchorMax - anchorMin) * pivot) + offset;
        return Box.Of(new Vector2(point.X - pivot.X * found.X, parentSize.Y - point.Y - (1 - pivot.Y) * found.Y), found);
    }

    Vector2 Shaped(Vector2 room) =>
        aspect <= 0 ? room
        : room.X > room.Y * aspect ? room with { X = room.Y * aspect }
        : room with { Y = room.X / aspect };

    /// <summary>Fills the window, whose pixels the scene's units are on a canvas.</summary>
    internal void PlaceAsCanvas(Vector2 windowSize, float scale)
    {
        owner.PlaceInLayout(pivot.X * windowSize.X * scale, pivot.Y * windowSize.Y * scale);
        owner.ScaleInLayout(scale);
        Corner = Vector2.Zero;
        TakeSize(windowSize);
    }

    void Settle(float left, float top, Vector2 found, Vector2 parentSize, bool mirrored)
    {
        if (mirrored)
            left = parentSize.X - left - found.X;
        // Edges lie on whole pixels, where thin lines stay sharp.
        var pixels = owner.World?.Interface.Scale ?? 1;
        var corner = new Vector2(Whole(left), Whole(top));
        found = new Vector2(Whole(left + found.X), Whole(top + found.Y)) - corner;
        Corner = corner;
        var parentPivot = owner.Parent is { rect: { } parent } ? parent.pivot : Vector2.Zero;
        owner.PlaceInLayout(
            corner.X + pivot.X * found.X - parentPivot.X * parentSize.X,
            parentSize.Y - corner.Y - (1 - pivot.Y) * found.Y - parentPivot.Y * parentSize.Y
        );
        TakeSize(found);

        // Halves always go the same way, or things would be a pixel wider in some places than in others.
        float Whole(float edge) => MathF.Floor(edge * pixels + 0.5f) / pixels;
    }

    void TakeSize(Vector2 found)
    {
        if (size == found)
            return;
        size = found;
        Stale = true;
        if (sizeChanged is null)
            return;
        foreach (var listener in sizeChanged.GetInvocationList())
        {
            try
            {
                ((Action)listener)();
            }
            catch (Exception error)
            {
                Log.Error($"{owner.Path} (size)", error);
            }
        }
    }

    internal void ContentsPlaced() => Stale = false;
}
