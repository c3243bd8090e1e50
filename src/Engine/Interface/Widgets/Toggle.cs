namespace Engine;

public enum ToggleKind
{
    Switch,
    Checkbox,
    Radio,

    /// <summary>One of two to four views of the same thing, on a common track.</summary>
    Segment,

    /// <summary>A filter that can be taken away again.</summary>
    Chip,

    /// <summary>A page's tab, with a line under the open one.</summary>
    Tab,

    /// <summary>A tab with an icon over its label.</summary>
    LibraryTab,

    /// <summary>A row of a list.</summary>
    Row,

    /// <summary>A tool that stays on, in a bar.</summary>
    Tool,

    /// <summary>No look of its own.</summary>
    Bare,
}

/// <summary>Something that is on or off.</summary>
public sealed partial class Toggle : Control, ISetsInk, IMeasured
{
    ToggleKind kind;
    ToggleGroup? group;
    bool on,
        partly,
        wrong;

    /// <summary>
    /// Raised when the state has changed, by the user or by code, and when the user clicks the one of a group that is on already.
    /// </summary>
    public event Action<bool>? Changed;

    /// <summary>Enter was pressed. Without a handler it does what the space bar does.</summary>
    public event Action? Submitted;

    public ToggleKind Kind
    {
        get => kind;
        set => Change(ref kind, value, resizes: true);
    }

    /// <summary>Of the toggles of a group at most one is on, and the user cannot switch that one off.</summary>
    public ToggleGroup? Group
    {
        get => group;
        set
        {
            group?.Members.Remove(this);
            group = value;
            group?.Join(this);
        }
    }

    /// <summary>Setting it raises <see cref="Changed"/> only when the value differs.</summary>
    public bool On
    {
        get => on;
        set
        {
            if (on == value)
                return;
            Change(ref on, value);
            if (on && group is not null)
                foreach (var other in group.Members.ToArray())
                    if (other != this)
                        other.On = false;
            Changed?.Invoke(on);
        }
    }

    /// <summary>Sets the state, and that of the others in the group, without telling anybody.</summary>
    public void SetQuietly(bool value)
    {
        Change(ref on, value);
        if (!on || group is null)
            return;
        foreach (var other in group.Members)
            if (other != this)
                other.Change(ref other.on, false);
    }

    /// <summary>Some of the things that the checkbox stands for are on.</summary>
    public bool Partly
    {
        get => partly;
        set => Change(ref partly, value);
    }

    /// <summary>What was chosen here has to be changed.</summary>
    public bool Wrong
    {
        get => wrong;
        set => Change(ref wrong, value);
    }

    protected override CursorShape? Cursor => Interactable ? CursorShape.Hand : null;

    protected override void OnPointer(PointerEvent happened)
    {
        if (happened.Kind != PointerKind.Click)
            return;
        happened.Handled = true;
        Choose();
    }

    void Choose()
    {
        Partly = false;
        if (on && group is { MayBeEmpty: false })
            Changed?.Invoke(true);
        else
            On = !on;
    }

    protected override bool OnKey(Key key, Input input)
    {
        if (key == Key.Enter && Submitted is not null)
        {
            if (input.Pressed(key))
                Submitted();
            return true;
        }
        var ui = Object.World!.Interface;
        var direction = key switch
        {
            Key.Up => -1,
            Key.Down => 1,
            Key.Left => ui.IsMirrored(Object) ? 1 : -1,
            Key.Right => ui.IsMirrored(Object) ? -1 : 1,
            _ => 0,
        };
        if (direction == 0 || group?.Beside(this, direction) is not { } other)
            return base.OnKey(key, input);
        ui.FocusByKey(other.Object);
        other.Choose();
        return true;
    }

    protected override void OnDestroyed() => group?.Members.Remove(this);

    protected internal override void OnCopied()
    {
        base.OnCopied();
        knob = new Transition(on ? 1 : 0);
        group?.Join(this);
    }
}
