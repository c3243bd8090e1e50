namespace Engine;

/// <summary>Places what has changed and can be seen. What lies out of sight waits until it is scrolled into view.</summary>
static class LayoutPass
{
    /// <param name="seen">The visible part in the element's own coordinates, y downwards.</param>
    public static void Run(SceneObject item, Box seen, bool mirrored)
    {
        var rect = item.Rect;
        mirrored &= !rect.FixedDirection;
        if (rect.Stale)
            Place(item, mirrored);
        if (item.Clip() is not null)
            seen = seen.Within(new Box(0, 0, rect.Size.X, rect.Size.Y));

        var left = false;
        var children = item.Children;
        var (from, to) = rect.InOrder ? children.Between(seen.Top, seen.Bottom) : (0, children.Count);
        // Those out of sight are not even looked at: they may have to be placed when they come into view.
        left |= from > 0 || to < children.Count;
        for (var i = from; i < to && i < children.Count; i++)
        {
            var child = children[i];
            if (!child.HasRect || !(child.Rect.Stale || child.Rect.StaleInside) || !child.Shown && !child.Rect.Listens)
                continue;
            if (
                child.IsTurned
                || !child.Shown
                || seen.Touches(new Box(0, 0, child.Rect.Size.X, child.Rect.Size.Y).Moved(child.Rect.Corner.X, child.Rect.Corner.Y))
            )
                Run(
                    child,
                    child.IsTurned || !child.Shown ? Box.Everything : seen.Moved(-child.Rect.Corner.X, -child.Rect.Corner.Y),
                    mirrored
                );
            left |= child.Rect.Stale || child.Rect.StaleInside;
        }
        rect.StaleInside = left;
    }

    /// <summary>Places the children of one element.</summary>
    public static void Place(SceneObject item, bool mirrored)
    {
        var rect = item.Rect;
        var grouped = false;
        // Placing may change what it depends on, as when a scroll view finds that its content has become shorter.
        rect.ContentsPlaced();
        rect.InOrder = false;
        foreach (var component in item.Components)
            if (component is IArranges arranges)
            {
                grouped |= component is not WhenSeen;
                try
                {
                    arranges.Arrange(rect.Size, mirrored);
                }
                catch (Exception error)
                {
                    Log.Error(component, error);
                }
            }
        // Whatever lies in the interface belongs to it.
        foreach (var child in item.Children)
            if (!grouped || child.Rect.Free)
                child.Rect.PlaceByAnchors(rect.Size, mirrored);
    }
}
