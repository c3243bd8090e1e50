using System.Numerics;

namespace Engine;

/// <summary>A choice of one from a list that opens below the field.</summary>
public sealed class Dropdown : Control, IMeasured
{
    int value = -1;
    string placeholder = "";
    bool wrong;
    List<string> options = [];
    SceneObject? menu;

    /// <summary>Raised when the choice has changed, by the user or by code.</summary>
    public event Action<int>? Changed;

    public IReadOnlyList<string> Options
    {
        get => options;
        set
        {
            options = [.. value];
            if (this.value >= options.Count) SetQuietly(options.Count - 1);
            Redraw();
        }
    }

    public string Placeholder { get => placeholder; set => Change(ref placeholder, value); }
    public bool Wrong { get => wrong; set => Change(ref wrong, value); }

    /// <summary>The number of the chosen option, −1 for none. Setting it raises <see cref="Changed"/> only when it differs.</summary>
    public int Value
    {
        get => value;
        set
        {
            var before = this.value;
            SetQuietly(value);
            if (this.value != before) Changed?.Invoke(this.value);
        }
    }

    public string Caption => value >= 0 && value < options.Count ? options[value] : "";
    public bool IsOpen => menu.Exists();

    /// <summary>Chooses without telling anybody.</summary>
    public void SetQuietly(int to) => Change(ref value, Math.Clamp(to, -1, options.Count - 1));

    protected override CursorShape? Cursor => Interactable ? CursorShape.Hand : null;
    float IMeasured.WantedWidth() => 160;
    float IMeasured.WantedHeight(float width) => 36;

    protected override void OnPointer(PointerEvent happened)
    {
        if (happened.Kind != PointerKind.Click) return;
        happened.Handled = true;
        if (IsOpen) Close();
        else Open();
    }

    protected override bool OnKey(Key key, Input input)
    {
        if (key is not (Key.Up or Key.Down)) return base.OnKey(key, input);
        if (input.Held(Key.LeftAlt) || input.Held(Key.RightAlt)) Open();
        else if (options.Count > 0) Value = Math.Clamp(value + (key == Key.Down ? 1 : -1), 0, options.Count - 1);
        return true;
    }

    public void Open()
    {
        if (IsOpen || options.Count == 0) return;
        menu = Object.World!.Interface.OpenMenu(Object, options.Select((text, i) => new MenuItem(text, () => Value = i) { Chosen = i == value }).ToList());
        Redraw();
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
        DrawField(painter, size, IsOpen, wrong);
        var ink = !Interactable ? Palette.InkOff : Caption.Length > 0 ? Palette.Ink : Palette.Ink3;
        var style = size.Y >= 44 ? TextStyle.Large : TextStyle.Body;
        painter.Text(Caption.Length > 0 ? Caption : placeholder, painter.Mirrored ? 36 : 12, (size.Y - style.Line) / 2, style, ink, width: size.X - 48);
        painter.Icon(IsOpen ? "chevron-up" : "chevron-down", painter.Mirrored ? 12 : size.X - 30, (size.Y - 18) / 2, 18, Interactable ? Palette.Ink2 : Palette.InkOff);
    }
}
