using System.Numerics;

namespace Engine;

/// <summary>A choice of one from a list that opens below the field.</summary>
public sealed class Dropdown : Control, IMeasured
{
    const int MostRows = 9;
    const float RowHeight = 36;

    int value = -1;
    string placeholder = "", icon = "";
    bool framed = true;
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

    public string Icon { get => icon; set => Change(ref icon, value, resizes: true); }

    /// <summary>Without a frame it is as wide as its caption, for a choice that is seldom changed.</summary>
    public bool Framed { get => framed; set => Change(ref framed, value, resizes: true); }

    /// <summary>Raised when the user is about to see the options, who may find that they have yet to arrive.</summary>
    public event Action? Opening;

    /// <summary>The number of the chosen option, −1 for none. Setting it raises <see cref="Changed"/> only when it differs.</summary>
    public int Value
    {
        get => value;
        set
        {
            if (this.value == value) return;
            SetQuietly(value);
            Changed?.Invoke(this.value);
        }
    }

    public string Caption => value >= 0 && value < options.Count ? options[value] : "";
    public bool IsOpen => menu.Exists();

    /// <summary>Chooses without telling anybody.</summary>
    public void SetQuietly(int to) => Change(ref value, Math.Clamp(to, -1, options.Count - 1), resizes: !framed);

    protected override CursorShape? Cursor => Interactable ? CursorShape.Hand : null;
    float IMeasured.WantedWidth() =>
        framed ? 160 : (icon.Length > 0 ? 28 : 0) + MathF.Ceiling(Object.World?.Interface.SizeOf(Caption, TextStyle.Body.Medium).X ?? 0) + 44;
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
        switch (key)
        {
            case Key.Down when !IsOpen && input.Control == false: Value = Math.Min(options.Count - 1, value + 1); return true;
            case Key.Up when !IsOpen: Value = Math.Max(0, value - 1); return true;
            case Key.Enter or Key.Space: return base.OnKey(key, input);
            default: return false;
        }
    }

    public void Open()
    {
        Opening?.Invoke();
        if (IsOpen || options.Count == 0) return;
        var ui = Object.World!.Interface;
        var (corner, size) = ui.PlaceOf(Object);
        var height = Math.Min(options.Count, MostRows) * RowHeight + 8;
        var below = corner.Y + size.Y + 4 + height <= ui.Size.Y - 8;
        var top = below ? corner.Y + size.Y + 4 : Math.Max(8, corner.Y - 4 - height);

        var rows = new SceneObject("Options", new Column { Padding = 4 });
        for (var i = 0; i < options.Count; i++) rows.Children.Add(OptionRow(i));
        var list = new SceneObject("List", new Image { Colour = Palette.Surface, Radius = 10, Elevation = 2, Outline = Palette.Line, Catches = true }, new ScrollView())
        {
            Children = { rows }
        };
        var width = Math.Max(size.X, 160);
        var start = ui.Mirrored ? ui.Size.X - corner.X - size.X : corner.X;
        list.Rect.Pin(0, 1, Math.Clamp(start, 8, Math.Max(8, ui.Size.X - width - 8)), -top);
        (list.Rect.Width, list.Rect.Height) = (width, height);

        // A press anywhere else closes the menu.
        var outside = new PointerHandlers { Entries = { (PointerKind.Press, _ => Close()) } };
        menu = new SceneObject("Menu", new Image { Colour = Colour.Clear, Catches = true }, outside, new ClosesOnEscape { Close = Close }) { Children = { list } };
        menu.Rect.Fill();
        list.Add(new PointerHandlers { Entries = { (PointerKind.Press, _ => { }) } });
        ui.Overlay.Children.Add(menu);
        if (value >= 0) ui.BringIntoView(rows.Children[value]);
        Redraw();
    }

    SceneObject OptionRow(int number)
    {
        var button = new Button { Kind = ButtonKind.Row, Active = number == value, Radius = 6 };
        button.Clicked += () =>
        {
            Close();
            Value = number;
        };
        var row = new SceneObject("Option", button, new Row { Padding = (8, 0), Spacing = 8 })
        {
            Rect = { Height = RowHeight },
            Children = { new SceneObject("Text", new Text(options[number])) { Rect = { Grow = 1 } } }
        };
        if (number == value) row.Children.Add(new SceneObject("Mark", new Icon("check", 18, Palette.Accent)));
        return row;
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

    protected internal override void Draw(Painter painter, Vector2 size)
    {
        var inset = framed ? 12 : 8;
        if (framed)
        {
            painter.Rectangle(0, 0, size.X, size.Y, 8, Interactable ? Palette.Surface : Palette.InputOff);
            if (IsOpen || Focused) painter.Outline(0, 0, size.X, size.Y, 8, Palette.Accent, 2);
            else painter.Outline(0, 0, size.X, size.Y, 8, !Interactable ? Palette.Line2 : Hovered ? Palette.Ink3 : Palette.Edge);
        }
        else
        {
            painter.Rectangle(0, 0, size.X, size.Y, 8, Palette.HoverWash.WithOpacity(Palette.HoverWash.A * HoverShare(painter)));
            FocusRing(painter, size, 8);
        }
        var chosen = Caption;
        var ink = !Interactable ? Palette.InkOff : chosen.Length > 0 ? Palette.Ink : Palette.Ink3;
        var (before, after) = (inset + (icon.Length > 0 ? 28 : 0), inset + 24);
        if (icon.Length > 0) painter.Icon(icon, painter.Mirrored ? size.X - inset - 18 : inset, (size.Y - 18) / 2, 18, ink);
        painter.Text(chosen.Length > 0 ? chosen : placeholder, painter.Mirrored ? after : before, (size.Y - 20) / 2,
            framed ? TextStyle.Body : TextStyle.Body.Medium, ink, width: size.X - before - after);
        painter.Icon(IsOpen ? "chevron-up" : "chevron-down", painter.Mirrored ? inset : size.X - inset - 18, (size.Y - 18) / 2, 18, Interactable ? Palette.Ink2 : Palette.InkOff);
    }
}
