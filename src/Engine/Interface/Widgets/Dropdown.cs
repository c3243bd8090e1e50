using System.Numerics;

namespace Engine;

/// <summary>A choice of one from a list that opens below the field.</summary>
public sealed class Dropdown : Control, IMeasured
{
    int value = -1;
    string placeholder = "",
        icon = "";
    bool wrong,
        framed = true;
    List<string> options = [];
    SceneObject? menu;

    /// <summary>The user has chosen from the list, and has not gone elsewhere since.</summary>
    bool chosen;

    /// <summary>Raised when the choice has changed, by the user or by code.</summary>
    public event Action<int>? Changed;

    public IReadOnlyList<string> Options
    {
        get => options;
        set
        {
            options = [.. value];
            if (this.value >= options.Count)
                SetQuietly(options.Count - 1);
            Redraw();
        }
    }

    public string Placeholder
    {
        get => placeholder;
        set => Change(ref placeholder, value);
    }
    public bool Wrong
    {
        get => wrong;
        set => Change(ref wrong, value);
    }

    public string Icon
    {
        get => icon;
        set => Change(ref icon, value, resizes: true);
    }

    /// <summary>Without a frame it is as wide as its caption, for a choice that is seldom changed.</summary>
    public bool Framed
    {
        get => framed;
        set => Change(ref framed, value, resizes: true);
    }

    /// <summary>Raised when the user is about to see the options, who may find that they have yet to arrive.</summary>
    public event Action? Opening;

    /// <summary>The number of the chosen option, −1 for none. Setting it raises <see cref="Changed"/> only when it differs.</summary>
    public int Value
    {
        get => value;
        set
        {
            var before = this.value;
            SetQuietly(value);
            if (this.value != before)
                Changed?.Invoke(this.value);
        }
    }

    public string Caption => value >= 0 && value < options.Count ? options[value] : "";
    public bool IsOpen => menu.Exists();

    /// <summary>Chooses without telling anybody.</summary>
    public void SetQuietly(int to) => Change(ref value, Math.Clamp(to, -1, options.Count - 1), resizes: !framed);

    protected override CursorShape? Cursor => Interactable ? CursorShape.Hand : null;

    float IMeasured.WantedWidth() =>
        framed
            ? 160
            : (icon.Length > 0 ? 28 : 0) + MathF.Ceiling(Object.World?.Interface.SizeOf(Caption, TextStyle.Body.Medium).X ?? 0) + 44;

    float IMeasured.WantedHeight(float width) => 36;

    protected override void OnPointer(PointerEvent happened)
    {
        if (happened.Kind != PointerKind.Click)
            return;
        happened.Handled = true;
        if (IsOpen)
            Close();
        else
            Open();
    }

    protected override void OnFocus(bool focused) => chosen &= focused;

    protected override bool OnKey(Key key, Input input)
    {
        // Who has chosen goes on in the form with Enter, as from its text fields.
        if (key == Key.Enter && chosen && Object.World!.Interface.MainButtonFor(Object) is not null)
            return false;
        if (key is not (Key.Up or Key.Down))
            return base.OnKey(key, input);
        if (input.Held(Key.LeftAlt) || input.Held(Key.RightAlt))
            Open();
        else if (options.Count > 0)
            Value = Math.Clamp(value + (key == Key.Down ? 1 : -1), 0, options.Count - 1);
        return true;
    }

    public void Open()
    {
        Opening?.Invoke();
        if (IsOpen || options.Count == 0)
            return;
        menu = Object.World!.Interface.OpenMenu(
            Object,
            options.Select((text, i) => new MenuItem(text, () => Choose(i)) { Chosen = i == value }).ToList()
        );
        Redraw();
    }

    void Choose(int option)
    {
        Value = option;
        chosen = true;
    }

    public void Close()
    {
        menu?.Destroy();
        menu = null;
        Redraw();
    }

    protected override void OnDisabled()
    {
        Close();
        base.OnDisabled();
    }

    protected internal override void OnCopied()
    {
        base.OnCopied();
        menu = null;
    }

    protected internal override void Draw(Painter painter, Vector2 size)
    {
        var inset = framed ? 12 : 8;
        if (framed)
            DrawField(painter, size, IsOpen, wrong);
        else
        {
            painter.Rectangle(0, 0, size.X, size.Y, 8, Palette.HoverWash.WithOpacity(Palette.HoverWash.A * HoverShare(painter)));
            FocusRing(painter, size, 8);
        }
        var ink =
            !Interactable ? Palette.InkOff
            : Caption.Length > 0 ? Palette.Ink
            : Palette.Ink3;
        var style =
            !framed ? TextStyle.Body.Medium
            : size.Y >= 44 ? TextStyle.Large
            : TextStyle.Body;
        var (before, after) = (inset + (icon.Length > 0 ? 28 : 0), inset + 24);
        if (icon.Length > 0)
            painter.Icon(icon, painter.Mirrored ? size.X - inset - 18 : inset, (size.Y - 18) / 2, 18, ink);
        painter.Text(
            Caption.Length > 0 ? Caption : placeholder,
            painter.Mirrored ? after : before,
            (size.Y - style.Line) / 2,
            style,
            ink,
            width: size.X - before - after
        );
        painter.Icon(
            IsOpen ? "chevron-up" : "chevron-down",
            painter.Mirrored ? inset : size.X - inset - 18,
            (size.Y - 18) / 2,
            18,
            Interactable ? Palette.Ink2 : Palette.InkOff
        );
    }
}
