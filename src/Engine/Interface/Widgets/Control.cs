using System.Numerics;

namespace Engine;

/// <summary>A state in which a control is held, to look at it.</summary>
public enum ControlPose
{
    Free,
    Hovered,
    Pressed,
    Focused,
}

/// <summary>What all controls share: hover, press, keyboard focus and being switched off.</summary>
public abstract class Control : Graphic, IPointer, IFocusable, IShowsCursor
{
    bool interactable = true;
    ControlPose pose;
    Transition hover = new(0),
        press = new(0);

    protected Control() => Catches = true;

    /// <summary>A control that is switched off is drawn pale and does nothing.</summary>
    public bool Interactable
    {
        get => interactable;
        set => Change(ref interactable, value);
    }

    /// <summary>For the component sheet: shows the control in a state without the pointer being there.</summary>
    public ControlPose Pose
    {
        get => pose;
        set => Change(ref pose, value);
    }

    /// <summary>A smaller control reacts to the pointer as if it were this large: 44 where people browse.</summary>
    public float LeastTarget { get; set; } = 32;

    /// <summary>Whether the keyboard can come here.</summary>
    public virtual bool TakesFocus { get; set; } = true;

    public bool Hovered { get; private set; }
    public bool Held { get; private set; }

    CursorShape? IShowsCursor.Cursor => Cursor;
    protected virtual CursorShape? Cursor => null;

    bool IFocusable.CanFocus => TakesFocus && interactable && Enabled && Object.ShownInTree;

    void IFocusable.OnFocus(bool focused) => OnFocus(focused);

    bool IFocusable.OnKey(Key key, Input input) => OnKey(key, input);

    protected virtual void OnFocus(bool focused) { }

    protected virtual bool OnKey(Key key, Input input)
    {
        if (key is not (Key.Enter or Key.Space))
            return false;
        // A key that is held down counts once.
        if (input.Pressed(key))
            Object.World!.Interface.ClickByKey(Object);
        return true;
    }

    protected bool Focused => pose == ControlPose.Focused || Object.World is { } world && world.Interface.HasFocus(Object);
    protected bool ShowsFocusRing => pose == ControlPose.Focused || Focused && Object.World!.Interface.ShowsFocus;

    /// <summary>How far the wash of hovering and pressing has come, 0 to 1.</summary>
    protected float HoverShare(Painter painter) =>
        Moved(ref hover, interactable && (Hovered || Held || pose is ControlPose.Hovered or ControlPose.Pressed), Motion.Hover, painter);

    protected float PressShare(Painter painter) =>
        Moved(ref press, interactable && (Held && Hovered || pose == ControlPose.Pressed), Motion.Hover, painter);

    /// <summary>What lies over a quiet surface that is hovered or pressed.</summary>
    protected Colour Wash(Painter painter) =>
        Colour.Blend(
            Colour.Blend(Palette.HoverWash.WithOpacity(0), Palette.HoverWash, HoverShare(painter)),
            Palette.PressedWash,
            PressShare(painter)
        );

    /// <summary>How far something has come that moves between off and on; asks for more pictures while it moves.</summary>
    protected float Moved(ref Transition transition, bool on, float seconds, Painter painter)
    {
        // What is seen for the first time does not move.
        if (float.IsNaN(transition.Target))
            transition.Set(on ? 1 : 0);
        transition.Go(on ? 1 : 0, seconds, painter.Now);
        if (transition.Moving(painter.Now))
            Redraw();
        return transition.At(painter.Now);
    }

    void IPointer.OnPointer(PointerEvent happened)
    {
        switch (happened.Kind)
        {
            case PointerKind.Enter:
                Hovered = true;
                break;
            case PointerKind.Leave:
                Hovered = false;
                break;
            case PointerKind.Press when happened.Button == MouseButton.Left:
                Held = true;
                break;
            case PointerKind.Release:
                Held = false;
                break;
        }
        if (happened.Kind is PointerKind.Enter or PointerKind.Leave or PointerKind.Press or PointerKind.Release)
            Redraw();
        if (interactable && Enabled)
            OnPointer(happened);
        else if (happened.Kind is PointerKind.Press or PointerKind.Click)
            happened.Handled = true;
        // A press that has become somebody else's drag will not click any more.
        if (happened is { Kind: PointerKind.BeginDrag, Handled: false })
            Held = false;
    }

    protected virtual void OnPointer(PointerEvent happened) { }

    /// <summary>The ring around what has the keyboard.</summary>
    protected void FocusRing(Painter painter, Vector2 size, float radius)
    {
        if (ShowsFocusRing)
            painter.Outline(-4, -4, size.X + 8, size.Y + 8, radius + 4, Palette.AccentLine, 2);
    }

    /// <summary>The frame that fields have in common.</summary>
    protected void DrawField(Painter painter, Vector2 size, bool open = false, bool wrong = false)
    {
        painter.Rectangle(0, 0, size.X, size.Y, 8, Interactable ? Palette.Surface : Palette.InputOff);
        if (wrong)
            painter.Outline(0, 0, size.X, size.Y, 8, Palette.Danger, Focused ? 2 : 1.5f);
        else if (open || Focused)
            painter.Outline(0, 0, size.X, size.Y, 8, Palette.Accent, 2);
        else
            painter.Outline(
                0,
                0,
                size.X,
                size.Y,
                8,
                !Interactable ? Palette.Line2 : Colour.Blend(Palette.Edge, Palette.Ink3, HoverShare(painter))
            );
    }

    protected override void OnDisabled() => Hovered = Held = false;

    protected internal override void OnCopied()
    {
        Hovered = Held = false;
        hover = press = new Transition(0);
    }
}
