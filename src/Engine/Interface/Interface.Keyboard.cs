using System.Numerics;

namespace Engine;

public sealed partial class Interface
{
    readonly List<ClosesOnEscape> open = [];
    SceneObject? focus;

    /// <summary>The element that has the keyboard.</summary>
    public SceneObject? Focus
    {
        get => focus.OrNone();
        set
        {
            if (value is not null && Focusable(value) is null) value = null;
            if (focus == value) return;
            var old = focus;
            focus = value;
            if (old.Exists()) Tell(old, false);
            if (focus == value && value is not null) Tell(value, true);
            world.RequestDraw();
        }
    }

    /// <summary>Whether the focus was moved with the keyboard; only then a ring shows it.</summary>
    public bool ShowsFocus { get; private set; }

    public bool HasFocus(SceneObject item) => focus == item;

    static IFocusable? Focusable(SceneObject item)
    {
        foreach (var component in item.Components)
            if (component is IFocusable { CanFocus: true } found) return found;
        return null;
    }

    static void Tell(SceneObject item, bool focused)
    {
        foreach (var component in item.Components)
            if (component is IFocusable target) target.OnFocus(focused);
    }

    void FocusNearest(SceneObject from)
    {
        ShowsFocus = false;
        for (var item = from; item is not null; item = item.Parent)
            if (Focusable(item) is not null)
            {
                Focus = item;
                return;
            }
        Focus = null;
    }

    internal void Opened(ClosesOnEscape item) => open.Add(item);
    internal void Closed(ClosesOnEscape item) => open.Remove(item);

    /// <summary>Whether Escape would close something of the interface now; others leave the key alone then.</summary>
    public bool TakesEscape => open.Count > 0;

    internal void HandleInput()
    {
        var events = world.Input.Events;
        for (var i = 0; i < events.Count; i++)
        {
            var item = events[i];
            switch (item.Kind)
            {
                case InputKind.KeyDown: HandleKey(item); break;
                case InputKind.Text: (FocusedAs<ITextTarget>())?.OnText(item.Text ?? ""); break;
                case InputKind.Composition: (FocusedAs<ITextTarget>())?.OnComposition(item.Text ?? ""); break;
                case InputKind.Leave:
                    foreach (var left in hovered.ToArray()) SendHere(left, PointerKind.Leave, default);
                    hovered.Clear();
                    HideTip();
                    break;
                default: HandlePointer(item); break;
            }
        }
        // An element that was hidden or switched off gives the keyboard back.
        if (focus is not null && (!focus.ShownInTree || Focusable(focus) is null)) Focus = null;
        world.Input.Typing = FocusedAs<ITextTarget>() is not null;
        UpdateTip();
        DrawIfDue();
    }

    T? FocusedAs<T>() where T : class, IFocusable => focus is { ShownInTree: true } ? Focusable(focus) as T : null;

    void HandleKey(InputEvent item)
    {
        if (FocusedAs<IFocusable>() is { } target && item.Key != Key.Tab && target.OnKey(item.Key, world.Input)) return;
        switch (item.Key)
        {
            case Key.Escape when open.Count > 0:
                world.Input.Consume(Key.Escape);
                open[^1].Close();
                break;
            case Key.Escape when focus is not null && world.Input.Typing:
                world.Input.Consume(Key.Escape);
                Focus = null;
                break;
            case Key.Tab:
                MoveFocus(back: world.Input.Shift);
                break;
        }
    }

    /// <summary>Goes to the next control in the order of reading; inside what lies on top when something does.</summary>
    public void MoveFocus(bool back)
    {
        var root = canvases.LastOrDefault(canvas => canvas.Object.Tree(hiddenToo: false).Any(item => item.HasRect && Focusable(item) is not null));
        if (root is null) return;
        var scope = open.Count > 0 && open[^1].Object.Tree(hiddenToo: false).Any(item => Focusable(item) is not null) ? open[^1].Object : root.Object;
        var stops = new List<SceneObject>();
        CollectStops(scope, stops);
        if (stops.Count == 0) return;
        var at = focus is null ? -1 : stops.IndexOf(focus);
        var next = at < 0 ? (back ? stops.Count - 1 : 0) : (at + (back ? stops.Count - 1 : 1)) % stops.Count;
        ShowsFocus = true;
        Focus = stops[next];
        ShowsFocus = true;
        BringIntoView(stops[next]);
    }

    static void CollectStops(SceneObject item, List<SceneObject> stops)
    {
        if (!item.Shown || !item.HasRect) return;
        if (Focusable(item) is not null) stops.Add(item);
        foreach (var child in item.Children) CollectStops(child, stops);
    }

    /// <summary>Scrolls so far that the element can be seen.</summary>
    public void BringIntoView(SceneObject item)
    {
        Arrange();
        for (var above = item.Parent; above is not null; above = above.Parent)
            above.Get<ScrollView>()?.Show(item);
    }

    /// <summary>The element's rectangle in units of the interface, y downwards, from the window's upper left corner.</summary>
    public (Vector2 Corner, Vector2 Size) PlaceOf(SceneObject item)
    {
        var corner = Vector2.Zero;
        for (var at = item; at is { HasRect: true }; at = at.Parent) corner += at.Rect.Corner;
        return (corner, item.Rect.Size);
    }
}
