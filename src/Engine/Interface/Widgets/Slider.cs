using System.Numerics;

namespace Engine;

/// <summary>A value between two ends, chosen by dragging a knob.</summary>
public sealed class Slider : Control, IMeasured
{
    float value, least, most = 1;

    /// <summary>Raised when the value has changed, by the user or by code.</summary>
    public event Action<float>? Changed;

    public float Least { get => least; set => Change(ref least, value); }
    public float Most { get => most; set => Change(ref most, value); }
    public bool WholeNumbers { get; set; }

    /// <summary>Setting it raises <see cref="Changed"/> only when the value differs.</summary>
    public float Value
    {
        get => value;
        set
        {
            var before = this.value;
            SetQuietly(value);
            if (this.value != before) Changed?.Invoke(this.value);
        }
    }

    /// <summary>Sets the value without telling anybody.</summary>
    public void SetQuietly(float to)
    {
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
            var world = Object.World!;
            var (corner, size) = world.Interface.PlaceOf(Object);
            var x = happened.Position.X / world.Interface.Scale - corner.X;
            Value = least + (most - least) * Math.Clamp((x - 9) / Math.Max(1, size.X - 18), 0, 1);
        }
        happened.Handled |= happened.Kind is PointerKind.Press or PointerKind.BeginDrag or PointerKind.Drag or PointerKind.Click;
    }

    protected override bool OnKey(Key key, Input input)
    {
        var step = WholeNumbers ? 1 : (most - least) / 20;
        switch (key)
        {
            case Key.Left or Key.Down: Value -= step; return true;
            case Key.Right or Key.Up: Value += step; return true;
            case Key.Home: Value = least; return true;
            case Key.End: Value = most; return true;
            default: return false;
        }
    }

    protected internal override void Draw(Painter painter, Vector2 size)
    {
        var share = most > least ? (value - least) / (most - least) : 0;
        var x = 9 + share * (size.X - 18);
        var y = size.Y / 2;
        painter.Rectangle(0, y - 2, size.X, 4, 2, Palette.Line2);
        painter.Rectangle(0, y - 2, x, 4, 2, Interactable ? Palette.Accent : Palette.Edge);
        painter.Circle(new Vector2(x, y), 9 + HoverShare(painter), Palette.Surface);
        painter.Arc(new Vector2(x, y), 8.5f + HoverShare(painter), 0, 360, Interactable ? Palette.Accent : Palette.Edge, 2);
        if (ShowsFocusRing) painter.Arc(new Vector2(x, y), 13, 0, 360, Palette.AccentLine, 2);
    }
}
