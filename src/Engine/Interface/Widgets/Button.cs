using System.Numerics;

namespace Engine;

public enum ButtonKind
{
    /// <summary>The one main action of a view.</summary>
    Primary,
    Secondary,

    /// <summary>The action of something selected.</summary>
    Soft,
    Quiet,

    /// <summary>Only inside a confirmation.</summary>
    Danger,

    /// <summary>An icon without a frame.</summary>
    Icon,

    /// <summary>A row of a list.</summary>
    Row,

    /// <summary>No look of its own: what lies in it is the button.</summary>
    Bare,
}

/// <summary>Something to click. Its label and icon are its children; they take their colour from its state.</summary>
public sealed class Button : Control, ISetsInk
{
    ButtonKind kind = ButtonKind.Secondary;
    bool active,
        busy,
        activeBefore;
    float radius = 8;

    public event Action? Clicked;

    public ButtonKind Kind
    {
        get => kind;
        set => Change(ref kind, value);
    }

    /// <summary>The tool in use, the chosen row, the open place.</summary>
    public bool Active
    {
        get => active;
        set => Change(ref active, value);
    }

    /// <summary>A ring takes the label's place, and nothing can be clicked until it is over.</summary>
    public bool Busy
    {
        get => busy;
        set => Change(ref busy, value);
    }
    public float Radius
    {
        get => radius;
        set => Change(ref radius, value);
    }

    protected override CursorShape? Cursor => Interactable ? CursorShape.Hand : null;

    /// <summary>Where there is no room for words, an icon is all that a button has.</summary>
    bool IsPicture => kind == ButtonKind.Icon || kind == ButtonKind.Quiet && Object.FirstBelow<Text>() is null;

    Colour? ISetsInk.Ink =>
        busy ? Colour.Clear
        : !Interactable ? (IsPicture ? Palette.IconOff : Palette.InkOff)
        : kind switch
        {
            ButtonKind.Primary or ButtonKind.Danger => Colour.White,
            ButtonKind.Soft => Palette.Accent,
            ButtonKind.Bare => null,
            _ => active ? Palette.Accent : null,
        };

    protected override void OnPointer(PointerEvent happened)
    {
        if (happened.Kind != PointerKind.Click)
            return;
        happened.Handled = true;
        if (happened.Times == 1)
            activeBefore = active;
        // The second half of a double click on a tool would take back what the first one has switched.
        else if (kind == ButtonKind.Icon && active != activeBefore)
            return;
        if (!busy)
            Clicked?.Invoke();
    }

    protected internal override void Draw(Painter painter, Vector2 size)
    {
        var (hover, press) = (HoverShare(painter), PressShare(painter));
        var (rest, over, down, outline) = kind switch
        {
            ButtonKind.Primary => (Palette.Accent, Palette.AccentHover, Palette.AccentPressed, Colour.Clear),
            ButtonKind.Danger => (Palette.Danger, Palette.DangerHover, Palette.DangerPressed, Colour.Clear),
            ButtonKind.Soft => (Palette.AccentTint, Palette.AccentTint2, Colour.Hex(0xB4CDBD), Colour.Clear),
            ButtonKind.Secondary => (
                Palette.Surface,
                Colour.Hex(0xF7F4EE),
                Palette.Sunken,
                Colour.Blend(Palette.Line2, Palette.Edge, hover * 0.5f + press * 0.3f)
            ),
            ButtonKind.Bare => (Colour.Clear, Colour.Clear, Colour.Clear, Colour.Clear),
            _ when active => (Palette.AccentTint, Palette.AccentTint2, Palette.AccentTint2, Colour.Clear),
            _ => (Palette.HoverWash.WithOpacity(0), Palette.HoverWash, Palette.PressedWash, Colour.Clear),
        };
        if (!Interactable && kind is not (ButtonKind.Bare or ButtonKind.Quiet or ButtonKind.Icon or ButtonKind.Row))
            (rest, over, down, outline) = (Palette.Off, Palette.Off, Palette.Off, Colour.Clear);
        painter.Rectangle(0, 0, size.X, size.Y, radius, Colour.Blend(Colour.Blend(rest, over, hover), down, press));
        painter.Outline(0, 0, size.X, size.Y, radius, outline);
        FocusRing(painter, size, radius);
        if (!busy)
            return;
        painter.Ring(size / 2, 7, kind is ButtonKind.Primary or ButtonKind.Danger ? Colour.White : Palette.Accent, 2);
        Redraw();
    }
}
