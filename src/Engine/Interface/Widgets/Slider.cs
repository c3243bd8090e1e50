/*
 * Keeps a number between two ends and lets the pointer and the keys change it. Both handlers work
 * out a new number and assign it to Value, which has SetQuietly round and clamp it and then raises
 * Changed if the stored number differs. Draw turns the number back into a place for the knob, with
 * the same inset of Knob at both ends that OnPointer takes off, so the two must change together.
 * Where the interface is mirrored, the least value lies at the right.
 */
using System.Numerics;

namespace Engine;

/// <summary>A value between two ends, chosen by dragging a knob.</summary>
public sealed class Slider : Control, IMeasured
{
    const float Knob = 9;

    float value,
        least,
        most = 1;

    /// <summary>Raised when the value has changed, by the user or by code.</summary>
    public event Action<float>? Changed;

    public float Least
    {
        get => least;
        set => Change(ref least, value);
    }
    public float Most
    {
        get => most;
        set => Change(ref most, value);
    }
    public bool WholeNumbers { get; set; }

    /// <summary>Setting it raises <see cref="Changed"/> only when the value differs.</summary>
    public float Value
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

    /// <summary>Sets the value without telling anybody.</summary>
    public void SetQuietly(float to)
    {
        // Math.Clamp throws when its upper bound is below its lower one, so with the ends crossed,
        // as 5 and 1, the value becomes least.
        to = Math.Clamp(WholeNumbers ? MathF.Round(to) : to, least, Math.Max(least, most));
        Change(ref value, to);
    }

    protected override CursorShape? Cursor => Interactable ? CursorShape.Hand : null;

    float IMeasured.WantedWidth() => 160;

    float IMeasured.WantedHeight(float width) => 32;

    protected override void OnPointer(PointerEvent happened)
    {
        if (happened.Kind is PointerKind.Press or PointerKind.Drag)
        {
            var ui = Object.World!.Interface;
            // The knob's centre travels from Knob to the width less Knob: at a width of 218, x =
            // 109 gives (109 - 9) / 200 = 0.5. Math.Max keeps the divisor above zero in a very
            // narrow slider.
            var share = Math.Clamp((ui.ToElement(Object, happened.Position).X - Knob) / Math.Max(1, Object.Rect.Size.X - 2 * Knob), 0, 1);
            Value = least + (most - least) * (ui.IsMirrored(Object) ? 1 - share : share);
        }
        happened.Handled |= happened.Kind is PointerKind.Press or PointerKind.BeginDrag or PointerKind.Drag or PointerKind.Click;
    }

    protected override bool OnKey(Key key, Input input)
    {
        // A hundredth of the range, but at least 1 for whole numbers: 0 to 20 would round to 0,
        // and the keys would do nothing.
        var step = WholeNumbers ? Math.Max(1, MathF.Round((most - least) / 100)) : (most - least) / 100;
        var forward = Object.World!.Interface.IsMirrored(Object) ? -step : step;
        switch (key)
        {
            case Key.Left:
                Value -= forward;
                return true;
            case Key.Right:
                Value += forward;
                return true;
            case Key.Down:
                Value -= step;
                return true;
            case Key.Up:
                Value += step;
                return true;
            case Key.PageDown:
                Value -= 10 * step;
                return true;
            case Key.PageUp:
                Value += 10 * step;
                return true;
            case Key.Home:
                Value = least;
                return true;
            case Key.End:
                Value = most;
                return true;
            default:
                return false;
        }
    }

    protected internal override void Draw(Painter painter, Vector2 size)
    {
        // Equal ends would divide by zero.
        var share = most > least ? (value - least) / (most - least) : 0;
        var x = Knob + (painter.Mirrored ? 1 - share : share) * (size.X - 2 * Knob);
        var y = size.Y / 2;
        var colour = Interactable ? Palette.Accent : Palette.Edge;
        painter.Rectangle(0, y - 2, size.X, 4, 2, Palette.Line2);
        painter.Rectangle(painter.Mirrored ? x : 0, y - 2, painter.Mirrored ? size.X - x : x, 4, 2, colour);
        var radius = Knob + HoverShare(painter);
        painter.Circle(new Vector2(x, y), radius, Palette.Surface);
        painter.Arc(new Vector2(x, y), radius - 1, 0, 360, colour, 2);
        if (ShowsFocusRing)
            painter.Arc(new Vector2(x, y), radius + 3, 0, 360, Palette.AccentLine, 2);
    }
}
