using System.Numerics;

namespace Engine;

public sealed partial class Interface
{
    /// <summary>Goes to the next control in the order of reading, among those that nothing covers.</summary>
    public void MoveFocus(bool back)
    {
        var stops = Stops();
        if (stops.Count == 0)
            return;
        var at = focus is null ? -1 : stops.IndexOf(focus);
        if (at < 0)
            stops = NearLastFocus(stops);
        FocusByKey(stops[at < 0 ? (back ? stops.Count - 1 : 0) : (at + (back ? stops.Count - 1 : 1)) % stops.Count]);
    }

    /// <summary>Those in the smallest part around what had the keyboard last that still has any; else all.</summary>
    List<SceneObject> NearLastFocus(List<SceneObject> stops)
    {
        foreach (var around in aroundFocus)
            if (stops.FindAll(stop => LiesIn(stop, around)) is { Count: > 0 } near)
                return near;
        return stops;
    }

    /// <summary>The nearest control that lies below another one, from where their lines begin.</summary>
    public SceneObject? Below(SceneObject item)
    {
        var (corner, size) = PlaceOf(item);
        var from = Beginning(item) + new Vector2(0, size.Y);
        return Stops()
            .Where(stop => PlaceOf(stop).Corner.Y >= corner.Y + size.Y - 1)
            .MinBy(stop => Vector2.Distance(Beginning(stop), from));
    }

    Vector2 Beginning(SceneObject item)
    {
        var (corner, size) = PlaceOf(item);
        return IsMirrored(item) ? corner with { X = corner.X + size.X } : corner;
    }

    /// <summary>Gives an element the keyboard because a key was pressed: a ring shows it, and it scrolls into sight.</summary>
    public void FocusByKey(SceneObject item)
    {
        ShowsFocus = true;
        Focus = item;
        world.RequestDraw();
        BringIntoView(item);
    }

    List<SceneObject> Stops()
    {
        Arrange();
        var stops = new List<SceneObject>();
        var cover = Cover();
        foreach (var canvas in canvases)
        {
            if (cover is not null && (cover == canvas.Object || LiesIn(cover, canvas.Object)))
                stops.Clear();
            CollectStops(canvas.Object, cover, stops);
        }
        return stops;
    }

    /// <summary>A dialog or a menu lies over the program.</summary>
    public bool IsCovered => Cover() is { } cover && LiesIn(cover, Overlay);

    /// <summary>The topmost element that fills the window and catches the pointer: what lies below it cannot be reached.</summary>
    SceneObject? Cover()
    {
        for (var i = canvases.Count - 1; i >= 0; i--)
            if (CoverIn(canvases[i].Object) is { } found)
                return found;
        return null;
    }

    SceneObject? CoverIn(SceneObject item)
    {
        if (!item.Shown || !item.HasRect || item.Rect.Opacity <= 0 || item.Rect.Size.X < Size.X || item.Rect.Size.Y < Size.Y)
            return null;
        for (var i = item.Children.Count - 1; i >= 0; i--)
            if (CoverIn(item.Children[i]) is { } found)
                return found;
        return IsPanel(item) ? item : null;
    }

    static bool IsPanel(SceneObject item)
    {
        foreach (var component in item.Components)
            if (component is Graphic { Catches: true, Enabled: true } and not ScrollView)
                return true;
        return false;
    }

    /// <summary>A panel hides the whole element, which is a sibling.</summary>
    static bool LiesOver(SceneObject panel, SceneObject item)
    {
        if (!panel.Shown || panel.Rect.Opacity <= 0 || !IsPanel(panel) || panel.Get<Control>() is not null)
            return false;
        var (corner, end) = (panel.Rect.Corner - new Vector2(1), panel.Rect.Corner + panel.Rect.Size + new Vector2(1));
        var (from, to) = (item.Rect.Corner, item.Rect.Corner + item.Rect.Size);
        // What has no size of its own has its contents anywhere.
        return from.X < to.X && from.Y < to.Y && corner.X <= from.X && corner.Y <= from.Y && end.X >= to.X && end.Y >= to.Y;
    }

    static void CollectStops(SceneObject item, SceneObject? cover, List<SceneObject> stops)
    {
        if (!item.Shown || !item.HasRect)
            return;
        if (Focusable(item) is not null)
            stops.Add(item);
        var children = item.Children.Where(child => child.HasRect).ToList();
        // Siblings that lie below the cover are drawn before it.
        var covering = cover is null ? -1 : children.FindIndex(child => child == cover || LiesIn(cover, child));
        if (covering > 0)
        {
            children.RemoveRange(0, covering);
            stops.Clear();
        }
        // Groups place their children in the order of reading; the others may lie above each other, and are sorted by where they stand.
        if (item.Get<IArranges>() is null)
        {
            for (var i = children.Count - 2; i >= 0; i--)
                if (children.FindIndex(i + 1, above => LiesOver(above, children[i])) > 0)
                    children.RemoveAt(i);
            SortByPlace(children);
        }
        foreach (var child in children)
            CollectStops(child, cover, stops);
    }

    static void SortByPlace(List<SceneObject> items)
    {
        for (var i = 1; i < items.Count; i++)
        for (var n = i; n > 0 && ComesFirst(items[n].Rect, items[n - 1].Rect); n--)
            (items[n], items[n - 1]) = (items[n - 1], items[n]);
    }

    static bool ComesFirst(LayoutRect one, LayoutRect other)
    {
        var (top, bottom) = (one.Corner.Y, one.Corner.Y + one.Size.Y);
        var (otherTop, otherBottom) = (other.Corner.Y, other.Corner.Y + other.Size.Y);
        if (bottom <= otherTop + 4)
            return true;
        return top < otherBottom - 4 && one.Corner.X < other.Corner.X;
    }

    /// <summary>Scrolls so far that the element can be seen.</summary>
    public void BringIntoView(SceneObject item)
    {
        PlaceOf(item);
        for (var above = item.Parent; above is not null; above = above.Parent)
            above.Get<ScrollView>()?.Show(item);
    }

    /// <summary>The element's rectangle in units of the interface, y downwards, from the window's upper left corner.</summary>
    public (Vector2 Corner, Vector2 Size) PlaceOf(SceneObject item)
    {
        Arrange();
        Settle(item);
        var corner = Vector2.Zero;
        for (var at = item; at is { HasRect: true }; at = at.Parent)
            corner += at.Rect.Corner;
        return (corner, item.Rect.Size);
    }

    /// <summary>Puts an element of the overlay at a place in the window, given as <see cref="PlaceOf"/> gives places.</summary>
    public void PutAt(SceneObject item, Vector2 corner, float width, float height)
    {
        item.Rect.Pin(0, 1, IsMirrored(item) ? Size.X - corner.X - width : corner.X, -corner.Y);
        (item.Rect.Width, item.Rect.Height) = (width, height);
    }

    /// <summary>Places what lies out of sight on the way to an element, which layout leaves for later.</summary>
    void Settle(SceneObject item)
    {
        if (item.Parent is not { HasRect: true } parent)
            return;
        Settle(parent);
        if (!parent.Rect.Stale)
            return;
        LayoutPass.Place(parent, IsMirrored(parent));
        parent.Rect.StaleInside = true;
    }

    /// <summary>Whether the element lies in a part that is read from right to left.</summary>
    public bool IsMirrored(SceneObject item)
    {
        for (var at = item; at is { HasRect: true }; at = at.Parent)
            if (at.Rect.FixedDirection)
                return false;
        return mirrored;
    }
}
