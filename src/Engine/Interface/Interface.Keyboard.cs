namespace Engine;

public sealed partial class Interface
{
    readonly List<(ClosesOnEscape Item, SceneObject? FocusBefore)> open = [];

    /// <summary>What the element that had the keyboard last lies in, from the inside: Tab goes on there when it is gone.</summary>
    readonly List<SceneObject> aroundFocus = [];
    SceneObject? focus;
    Key? confirmedWith;
    int confirmations;
    double confirmedAt,
        movedAt;
    bool movedSince,
        spaceMovedFocus;

    /// <summary>The element that has the keyboard.</summary>
    public SceneObject? Focus
    {
        get => focus.OrNone();
        set
        {
            if (value is not null && Focusable(value) is null)
                value = null;
            if (focus == value)
                return;
            var old = focus;
            focus = value;
            HasMoved();
            if (value is not null)
            {
                aroundFocus.Clear();
                for (var around = value.Parent; around is { HasRect: true }; around = around.Parent)
                    aroundFocus.Add(around);
            }
            if (old.Exists())
                Tell(old, false);
            if (focus == value && value is not null)
                Tell(value, true);
            world.RequestDraw();
        }
    }

    /// <summary>Whether the focus was moved with the keyboard; only then a ring shows it.</summary>
    public bool ShowsFocus { get; private set; }

    public bool HasFocus(SceneObject item) => focus == item;

    static IFocusable? Focusable(SceneObject item)
    {
        foreach (var component in item.Components)
            if (component is IFocusable { CanFocus: true } found)
                return found;
        return null;
    }

    static void Tell(SceneObject item, bool focused)
    {
        foreach (var component in item.Components)
            if (component is IFocusable target)
            {
                try
                {
                    target.OnFocus(focused);
                }
                catch (Exception error)
                {
                    Log.Error(component, error);
                }
            }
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
        aroundFocus.Clear();
    }

    internal void Opened(ClosesOnEscape item)
    {
        open.Add((item, Focus));
        HasMoved();
    }

    internal void Closed(ClosesOnEscape item)
    {
        var at = open.FindIndex(entry => entry.Item == item);
        if (at < 0)
            return;
        var before = open[at].FocusBefore;
        open.RemoveAt(at);
        HasMoved();
        // Whoever had the keyboard when it opened goes on writing.
        if ((focus is null || !focus.Exists() || focus == item.Object || LiesIn(focus, item.Object)) && before is { ShownInTree: true })
            Focus = before;
    }

    /// <summary>Whether Escape would close something of the interface now; others leave the key alone then.</summary>
    public bool TakesEscape => open.Count > 0;

    internal void HandleInput()
    {
        HoverAgain();
        var events = world.Input.Events;
        for (var i = 0; i < events.Count; i++)
        {
            var item = events[i];
            // Of many small movements the last one counts, unless something is being dragged.
            if (item.Kind == InputKind.Move && pressed is null && i + 1 < events.Count && events[i + 1].Kind == InputKind.Move)
                continue;
            switch (item.Kind)
            {
                case InputKind.KeyDown:
                    var before = focus;
                    HandleKey(item.Key);
                    spaceMovedFocus = item.Key == Key.Space && focus != before;
                    break;
                case InputKind.Text:
                    Write(item.Text ?? "", finished: true);
                    break;
                case InputKind.Composition:
                    Write(item.Text ?? "", finished: false);
                    break;
                case InputKind.Leave:
                    PointerLeaves();
                    break;
                case InputKind.KeyUp:
                    break;
                default:
                    HandlePointer(item);
                    break;
            }
        }
        // An element that was hidden or switched off gives the keyboard back.
        if (focus is not null && (!focus.ShownInTree || Focusable(focus) is null))
            Focus = null;
        if (aroundFocus is [.., var page] && !page.Exists())
            aroundFocus.Clear();
        world.Input.Typing = FocusedAs<ITextTarget>() is not null;
        UpdateTip();
        DrawIfDue();
    }

    T? FocusedAs<T>()
        where T : class, IFocusable => focus is { ShownInTree: true } ? Focusable(focus) as T : null;

    void Write(string text, bool finished)
    {
        // The space that pressed a button is no text for the field which that button has opened.
        var pressed = spaceMovedFocus && text == " ";
        spaceMovedFocus = false;
        if (pressed || FocusedAs<ITextTarget>() is not { } target)
            return;
        confirmedWith = null;
        try
        {
            if (finished)
                target.OnText(text);
            else
                target.OnComposition(text);
        }
        catch (Exception error)
        {
            Log.Error((Component)target, error);
        }
    }

    void HasMoved() => (movedSince, movedAt) = (true, world.Clock.RealNow);

    internal void ClickByKey(SceneObject item) => Click(item, confirmations);

    /// <summary>
    /// Somebody impatient presses Enter twice: the second time is not meant for what the first one has only just opened or left with the
    /// keyboard.
    /// </summary>
    bool IsMeantForEarlier(Key key)
    {
        if (key is not (Key.Enter or Key.Space))
        {
            confirmedWith = null;
            return false;
        }
        if (!world.Input.Pressed(key))
            return false;
        var now = world.Clock.RealNow;
        var again = confirmedWith == key;
        if (again && movedSince && now - movedAt < QuickSuccession)
        {
            world.Input.Consume(key);
            return true;
        }
        confirmations = again && !movedSince && now - confirmedAt < QuickSuccession ? confirmations + 1 : 1;
        (confirmedWith, confirmedAt, movedSince) = (key, now, false);
        return false;
    }

    void HandleKey(Key key)
    {
        if (IsMeantForEarlier(key))
            return;
        if (key == Key.Tab)
        {
            MoveFocus(back: world.Input.Shift);
            return;
        }
        // What something covers keeps the keyboard for later, but nobody presses it until then.
        var covered = key is Key.Enter or Key.Space && focus is not null && !Stops().Contains(focus);
        // Who opens something by keyboard wants to see where he is in it.
        if (key is Key.Enter or Key.Space && focus is not null && !covered && !world.Input.Typing)
            ShowsFocus = true;
        if (!covered && FocusedAs<IFocusable>() is { } target && Guarded((Component)target, () => target.OnKey(key, world.Input)))
            return;
        for (var item = covered ? null : focus; item is not null; item = item.Parent)
            foreach (var component in item.Components)
                if (component is IKeys keys && Guarded(component, () => keys.OnKey(key, world.Input)))
                    return;
        switch (key)
        {
            case Key.Escape when open.Count > 0:
                world.Input.Consume(Key.Escape);
                open[^1].Item.CloseIt();
                break;
            case Key.Escape when focus is not null && world.Input.Typing:
                world.Input.Consume(Key.Escape);
                Focus = null;
                break;
            case Key.Enter when world.Input.Pressed(Key.Enter):
                PressMainButton(covered ? null : Focus);
                break;
            // The arrows are the scene's unless a control has the keyboard.
            case Key.PageUp or Key.PageDown:
            case Key.Home or Key.End when !world.Input.Typing:
            case Key.Up or Key.Down when !world.Input.Typing && focus is not null:
                Scroll(key);
                break;
        }
    }

    static bool Guarded(Component component, Func<bool> act)
    {
        try
        {
            return act();
        }
        catch (Exception error)
        {
            Log.Error(component, error);
            return true;
        }
    }

    /// <summary>The primary button of the form around the field with the keyboard, or of an open dialog.</summary>
    internal Button? MainButtonFor(SceneObject? from)
    {
        var item = from
            ?? (
                open.Count > 0 && Cover() is { } cover && (cover == open[^1].Item.Object || LiesIn(cover, open[^1].Item.Object))
                    ? cover
                    : null
            );
        while (item is not null && item.Get<InputForm>() is null && item.Get<ClosesOnEscape>() is null)
            item = item.Parent;
        return item?.All<Button>().FirstOrDefault(button => button.Kind == ButtonKind.Primary);
    }

    void PressMainButton(SceneObject? from)
    {
        if (MainButtonFor(from) is { Interactable: true } main)
            ClickByKey(main.Object);
    }

    void Scroll(Key key)
    {
        for (var item = focus ?? (hovered.Count > 0 ? hovered[0] : null); item is not null; item = item.Parent)
            if (item.Get<ScrollView>() is { Enabled: true, Horizontal: false } view && view.OnKey(key))
                return;
    }
}
