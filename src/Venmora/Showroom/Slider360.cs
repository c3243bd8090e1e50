using System.Globalization;
using System.Numerics;
using Engine;

namespace Venmora.Showroom;

/// <summary>A dial: its value runs clockwise from the top.</summary>
public sealed class Slider360 : Component, IPointer
{
    /// <summary>Points to where the value is.</summary>
    public SceneObject? thumbSign { get; init; }

    /// <summary>Is filled as far as the value.</summary>
    public required Image foreground { get; init; }
    public Text? label { get; init; }
    public string format { get; init; } = "{0:00.00}";

    /// <summary>The value runs to 100 when the dial is turned, not to 1.</summary>
    public bool percent { get; init; }

    public float value { get; set; }

    protected override void OnFirstFrame() => SetValue(value);

    /// <param name="v">From 0 to 1.</param>
    public void SetValue(float v)
    {
        value = Math.Clamp(v, 0, 1);
        Show(value, percent ? value * 100 : value);
    }

    void IPointer.OnPointer(PointerEvent happened)
    {
        if (happened.Kind is not (PointerKind.Press or PointerKind.BeginDrag or PointerKind.Drag))
            return;
        happened.Handled = true;
        if (happened.Kind == PointerKind.BeginDrag)
            return;
        var way = Object.World!.Interface.ToElement(Object, happened.Position) - Object.Rect.Size / 2;
        if (way == Vector2.Zero)
            return;
        // Elements count from the top.
        var share = MathF.Atan2(way.X, -way.Y) / MathF.Tau;
        if (share < 0)
            share++;
        value = percent ? share * 100 : share;
        Show(share, value);
    }

    void Show(float share, float shown)
    {
        foreground.FillAmount = share;
        if (thumbSign is not null)
            thumbSign.LocalAngles = new Vector3(0, 0, -share * 360);
        if (label is not null)
            label.Content = string.Format(CultureInfo.CurrentCulture, format, shown);
    }
}
