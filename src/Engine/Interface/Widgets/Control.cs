using System.Numerics;

namespace Engine;

/// <summary>A state in which a control is held, to look at it.</summary>
public enum ControlPose { Free, Hovered, Pressed, Focused }

/// <summary>What all controls share: hover, press, keyboard focus and being switched off.</summary>
public abstract class Control : Graphic, IPointer, IFocusable, IShowsCursor
{
    bool interactable = true;
    Transition hover = new(0), press = new(0);

    protected Control() => Catches = true;

    /// <summary>A control that is switched off is drawn pale and does nothing.</summary>
    public bool Interactable { get => interactable; set => Change(ref interactable, value); }

    /// <summary>For the component sheet: shows the control in a state without the pointer being there.</summary>
    public ControlPose Pose { get; set; }

    /// <summary>A smaller control reacts to the pointer as if it were this large: 44 where people browse.</summary>
    public float LeastTarget { get; set; } = 32;

    public bool Hovered { get; private set; }
    public bool Held { get; private set; }

    CursorShape? IShowsCursor.Cursor => Cursor;
    protected virtual CursorShape? Cursor => null;

    bool IFocusable.CanFocus => interactable && Enabled && Object.ShownInTree;

    void IFocusable.OnFocus(bool focused) => OnFocus(focused);
    bool IFocusable.OnKey(Key key, Input input) => OnKey(key, input);

    protected virtual void OnFocus(bool focused) { }
    protected virtual bool OnKey(Key key, Input input)
    {
        if (key is not (Key.Enter or Key.Space)) return false;
        // A key that is held down counts once.
        if (input.Pressed(key)) Object.World!.Interface.Click(Object);
        return true;
    }

    protected bool Focused => Pose == ControlPose.Focused || Object.World is { } world && world.Interface.HasFocus(Object);
    protected bool ShowsFocusRing => Pose == ControlPose.Focused || Focused && Object.World!.Interface.ShowsFocus;

    /// <summary>How far the wash of hovering and pressing has come, 0 to 1.</summary>
    protected float HoverShare(Painter painter) => Share(ref hover, Hovered || Held || Pose is ControlPose.Hovered or ControlPose.Pressed, painter);
    protected float PressShare(Painter painter) => Share(ref press, Held && Hovered || Pose == ControlPose.Pressed, painter);

    float Share(ref Transition transition, bool on, Painter painter)
    {
        transition.Go(on && interactable ? 1 : 0, Motion.Hover, painter.Now);
        // The picture after this one shows the next step.
        if (transition.Moving(painter.Now)) Object.World?.RequestDraw();
        return transition.At(painter.Now);
    }

    void IPointer.OnPointer(PointerEvent happened)
    {
        switch (happened.Kind)
        {
            case PointerKind.Enter: Hovered = true; break;
            case PointerKind.Leave: Hovered = false; break;
            case PointerKind.Press when happened.Button == MouseButton.Left: Held = true; break;
            case PointerKind.Release: Held = false; break;
        }
        Object.World?.RequestDraw();
        if (interactable && Enabled) OnPointer(happened);
        else if (happened.Kind is PointerKind.Press or PointerKind.Click) happened.Handled = true;
    }

    protected virtual void OnPointer(PointerEvent happened) { }

    /// <summary>The ring around what has the keyboard.</summary>
    protected void FocusRing(Painter painter, Vector2 size, float radius)
    {
        if (ShowsFocusRing) painter.Outline(-4, -4, size.X + 8, size.Y + 8, radius + 4, Palette.AccentLine, 2);
    }

    protected override void OnDisabled() => Hovered = Held = false;
    protected internal override void OnCopied()
    {
        Hovered = Held = false;
        hover = press = new Transition(0);
    }
}
