using System.Numerics;

namespace Engine;

public enum ToggleKind
{
    Switch, Checkbox, Radio,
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
    /// <summary>No look of its own.</summary>
    Bare
}

/// <summary>Something that is on or off.</summary>
public sealed class Toggle : Control, ISetsInk, IMeasured
{
    ToggleKind kind;
    ToggleGroup? group;
    bool on, partly, wrong;
    Transition knob = new(0);

    /// <summary>Raised when the state has changed, by the user or by code, and when the user clicks the one of a group that is on already.</summary>
    public event Action<bool>? Changed;

    public ToggleKind Kind { get => kind; set => Change(ref kind, value, resizes: true); }

    /// <summary>Of the toggles of a group at most one is on, and the user cannot switch that one off.</summary>
    public ToggleGroup? Group
    {
        get => group;
        set
        {
            group?.Members.Remove(this);
            group = value;
            group?.Members.Add(this);
        }
    }

    /// <summary>Setting it raises <see cref="Changed"/> only when the value differs.</summary>
    public bool On
    {
        get => on;
        set
        {
            if (on == value) return;
            SetQuietly(value);
            Changed?.Invoke(on);
        }
    }

    /// <summary>Some of the things that the checkbox stands for are on.</summary>
    public bool Partly { get => partly; set => Change(ref partly, value); }

    /// <summary>What was chosen here has to be changed.</summary>
    public bool Wrong { get => wrong; set => Change(ref wrong, value); }

    /// <summary>Sets the state without telling anybody.</summary>
    public void SetQuietly(bool value)
    {
        Change(ref on, value);
        if (!on || group is null) return;
        foreach (var other in group.Members.ToArray())
            if (other != this) other.On = false;
    }

    protected override CursorShape? Cursor => Interactable ? CursorShape.Hand : null;

    Colour? ISetsInk.Ink => kind switch
    {
        _ when !Interactable => Palette.InkOff,
        ToggleKind.Chip or ToggleKind.Row or ToggleKind.LibraryTab when on => Palette.Accent,
        ToggleKind.Segment or ToggleKind.Tab or ToggleKind.LibraryTab when !on => Palette.Ink2,
        _ => null
    };

    protected override void OnPointer(PointerEvent happened)
    {
        if (happened.Kind != PointerKind.Click) return;
        happened.Handled = true;
        partly = false;
        if (on && group is { MayBeEmpty: false }) Changed?.Invoke(true);
        else On = !on;
    }

    Vector2 MarkSize => kind switch { ToggleKind.Switch => new(36, 20), ToggleKind.Checkbox or ToggleKind.Radio => new(18, 18), _ => default };
    float IMeasured.WantedWidth() => MarkSize.X;
    float IMeasured.WantedHeight(float width) => MarkSize.Y;

    protected internal override void Draw(Painter painter, Vector2 size)
    {
        knob.Go(on ? 1 : 0, Motion.Panel, painter.Now);
        if (knob.Moving(painter.Now)) Object.World?.RequestDraw();
        var wash = Colour.Blend(Colour.Blend(Palette.HoverWash.WithOpacity(0), Palette.HoverWash, HoverShare(painter)), Palette.PressedWash, PressShare(painter));
        switch (kind)
        {
            case ToggleKind.Switch: DrawSwitch(painter, size); break;
            case ToggleKind.Checkbox: DrawCheckbox(painter, size); break;
            case ToggleKind.Radio: DrawRadio(painter, size); break;
            case ToggleKind.Segment:
                if (on)
                {
                    painter.Shadow(size.X, size.Y, 6, 1);
                    painter.Rectangle(0, 0, size.X, size.Y, 6, Interactable ? Palette.Surface : Colour.Hex(0xF5F1EA));
                }
                else painter.Rectangle(0, 0, size.X, size.Y, 6, wash);
                FocusRing(painter, size, 6);
                break;
            case ToggleKind.Chip:
                painter.Rectangle(0, 0, size.X, size.Y, size.Y / 2, !Interactable ? Palette.Off : on ? Palette.AccentTint : Palette.Surface);
                painter.Rectangle(0, 0, size.X, size.Y, size.Y / 2, wash);
                if (Interactable) painter.Outline(0, 0, size.X, size.Y, size.Y / 2, on ? Palette.Accent : Palette.Line2);
                FocusRing(painter, size, size.Y / 2);
                break;
            case ToggleKind.Tab or ToggleKind.LibraryTab:
                painter.Rectangle(0, 0, size.X, size.Y, 6, wash);
                if (on) painter.Rectangle(0, size.Y - 2, size.X, 2, 1, Palette.Accent);
                FocusRing(painter, size, 6);
                break;
            case ToggleKind.Row:
                painter.Rectangle(0, 0, size.X, size.Y, 8, on ? Palette.AccentTint : wash);
                FocusRing(painter, size, 8);
                break;
            case ToggleKind.Bare:
                FocusRing(painter, size, 8);
                break;
        }
    }

    void DrawSwitch(Painter painter, Vector2 size)
    {
        var share = knob.At(painter.Now);
        var (x, y) = (0f, (size.Y - 20) / 2);
        painter.Rectangle(x, y, 36, 20, 10, Interactable ? Colour.Blend(Palette.Edge, Palette.Accent, share) : Colour.Hex(0xDDD6CA));
        painter.Circle(new Vector2(x + 10 + 16 * share, y + 10), 7, Palette.Surface);
        if (ShowsFocusRing) painter.Outline(x - 4, y - 4, 44, 28, 14, Palette.AccentLine, 2);
    }

    void DrawCheckbox(Painter painter, Vector2 size)
    {
        var y = (size.Y - 18) / 2;
        var marked = on || partly;
        painter.Rectangle(0, y, 18, 18, 4, !Interactable ? Palette.InputOff : marked ? Palette.Accent : Palette.Surface);
        if (!marked || !Interactable) painter.Outline(0, y, 18, 18, 4, wrong ? Palette.Danger : Interactable ? Palette.Edge : Palette.Line2, wrong ? 1.5f : 1);
        if (partly) painter.Rectangle(4.5f, y + 8, 9, 2, 1, Colour.White);
        else if (on) painter.Icon("check", 2, y + 2, 14, Interactable ? Colour.White : Palette.InkOff);
        if (ShowsFocusRing) painter.Outline(-4, y - 4, 26, 26, 8, Palette.AccentLine, 2);
    }

    void DrawRadio(Painter painter, Vector2 size)
    {
        var centre = new Vector2(9, size.Y / 2);
        painter.Circle(centre, 9, !Interactable ? Palette.InputOff : on ? Palette.Accent : Palette.Surface);
        if (on) painter.Circle(centre, 3.5f, Colour.White);
        else painter.Arc(centre, 8.5f, 0, 360, Palette.Edge, 1);
        if (ShowsFocusRing) painter.Outline(-4, centre.Y - 13, 26, 26, 13, Palette.AccentLine, 2);
    }
}

public sealed class ToggleGroup
{
    internal List<Toggle> Members { get; } = [];

    /// <summary>Whether the user may switch off the one that is on.</summary>
    public bool MayBeEmpty { get; set; }

    public Toggle? Chosen => Members.Find(member => member.On);
}
