using System.Numerics;

namespace Engine;

/// <summary>
/// A thing in a grid, with a picture or without: it rises under the pointer, shows what can be done with it, and can be selected.
/// </summary>
public sealed class Card : Control, IClips, IDrawsOver, IUpdate
{
    const float Radius = 12;

    bool selected;

    public event Action? Clicked;

    public bool Selected
    {
        get => selected;
        set => Change(ref selected, value);
    }

    /// <summary>Whether the card is a surface of its own; otherwise only what lies in it is seen.</summary>
    public bool Framed { get; init; } = true;

    /// <summary>Shown only while the pointer or the keyboard is here.</summary>
    public SceneObject? Actions { get; set; }

    bool IClips.Clips => Framed;
    float IClips.ClipRadius => Radius;

    protected override CursorShape? Cursor => Interactable && Clicked is not null ? CursorShape.Hand : null;

    protected override void OnPointer(PointerEvent happened)
    {
        if (happened.Kind != PointerKind.Click || Clicked is null)
            return;
        happened.Handled = true;
        // Many double-click whatever has a picture, and mean it once.
        if (happened.Times == 1)
            Clicked();
    }

    void IUpdate.Update()
    {
        if (Actions is not { } actions)
            return;
        var shown = Interactable && (Hovered || Pose == ControlPose.Hovered || HasFocusInside());
        if (actions.Shown != shown)
            actions.Shown = shown;
    }

    bool HasFocusInside()
    {
        if (Object.World!.Interface is not { ShowsFocus: true, Focus: { } focus })
            return false;
        for (var item = focus; item is not null; item = item.Parent)
            if (item == Object)
                return true;
        return false;
    }

    protected internal override void Draw(Painter painter, Vector2 size)
    {
        if (Framed)
        {
            painter.Shadow(size.X, size.Y, Radius, 2, HoverShare(painter));
            painter.Rectangle(0, 0, size.X, size.Y, Radius, Palette.Surface);
        }
        FocusRing(painter, size, Radius);
    }

    void IDrawsOver.DrawOver(Painter painter, Vector2 size)
    {
        if (Framed || selected)
            painter.Outline(0, 0, size.X, size.Y, Radius, selected ? Palette.Accent : Palette.Line, selected ? 2 : 1);
    }
}
