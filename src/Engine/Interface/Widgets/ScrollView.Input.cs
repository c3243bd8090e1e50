/*
 * Turns keys, wheel, drags and presses on the scroll bar into movements of the view, and draws
 * that bar over the content. OnPointer decides at the press whether the hand holds the bar or the
 * content, and the drags that follow keep to that until the release. Keys, the wheel and presses
 * beside the bar's moving part go through GoSmoothly, drags through Go. UpdateBar notes when the
 * bar was last wanted, and Strength makes its opacity from that time.
 */
using System.Numerics;

namespace Engine;

public partial class ScrollView
{
    const float BarRest = 6,
        BarHover = 10,
        BarMargin = 4,
        BarShortest = 32,
        BarRoom = 12;
    const double BarStays = 1,
        BarFades = 0.3;

    bool barDragging,
        overBar;
    /// <summary>
    /// The clock's time when the bar was last wanted; the fading counts from here.
    /// </summary>
    double barSeen;

    protected override void OnEnabled() => ShowBar();

    // It hears no more of the hand that holds it.
    protected override void OnDisabled() => (speed, target, dragging, barDragging) = (0, float.NaN, false, false);

    void ShowBar() => barSeen = HasObject && Object.World is { } world ? world.Clock.RealNow : 0;

    bool Mirrored => Object.World!.Interface.IsMirrored(Object);

    internal bool OnKey(Key key)
    {
        // A strip of 40 stays in sight from one page to the next.
        var page = viewLength - 40;
        // Any key not named here goes to the far end, so only keys meant for scrolling should be
        // passed in.
        var to = key switch
        {
            Key.PageUp => offset - page,
            Key.PageDown => offset + page,
            Key.Up => offset - 40,
            Key.Down => offset + 40,
            Key.Home => 0,
            _ => Farthest,
        };
        // With nowhere left to go, false tells the caller that the key was not used.
        if (Math.Clamp(to, 0, Farthest) == offset)
            return false;
        GoSmoothly(to);
        return true;
    }

    void IPointer.OnPointer(PointerEvent happened)
    {
        if (!Enabled)
            return;
        // Positive means further into the content, in the interface's own units rather than the
        // pointer's.
        var along = (Horizontal ? -happened.Movement.X * (Mirrored ? -1 : 1) : happened.Movement.Y) / Object.World!.Interface.Scale;
        switch (happened.Kind)
        {
            case PointerKind.Wheel:
                OnWheel(happened);
                break;
            case PointerKind.Press when overBar || IsOnBar(Object.World.Interface.ToElement(Object, happened.Position), Object.Rect.Size):
                barDragging = true;
                PressBar(Object.World.Interface.ToElement(Object, happened.Position));
                happened.Handled = true;
                break;
            case PointerKind.Press:
                (speed, target) = (0, float.NaN);
                break;
            // With nothing to scroll the drag is left unhandled. Only one of the two flags is ever
            // set by it.
            case PointerKind.BeginDrag when barDragging || Farthest > 0:
                dragging = !barDragging;
                happened.Handled = true;
                break;
            case PointerKind.Drag when barDragging:
                // The bar runs against the content, hence the minus, and over a shorter way. With
                // a view of 400, a bar of 100 and Farthest at 1200, moving it by 10 scrolls 10 /
                // 300 * 1200 = 40.
                Go(Math.Clamp(offset - along / Math.Max(1, viewLength - BarLength) * Farthest, 0, Farthest));
                happened.Handled = true;
                break;
            case PointerKind.Drag when dragging:
                // Beyond its ends the content follows the hand only half the way.
                var next = offset + (offset < 0 || offset > Farthest ? along / 2 : along);
                Go(Elastic ? next : Math.Clamp(next, 0, Farthest));
                // Half the old speed and half the new evens out jerks: from rest, 8 units in 0.016
                // seconds give 250, then 375. The lower limit keeps a very short frame from giving
                // a huge speed, or a division by zero.
                speed = speed / 2 + along / Math.Max(0.004f, Object.World.Clock.RealDelta) / 2;
                happened.Handled = true;
                break;
            case PointerKind.EndDrag or PointerKind.Release:
                // Who holds still before letting go does not want to throw.
                if (
                    barDragging
                    || !Elastic
                    || Object.World.Input.PointerMovement == Vector2.Zero
                        && happened.Movement == Vector2.Zero
                        && dragging
                        && Math.Abs(speed) < 60
                )
                    speed = 0;
                dragging = barDragging = false;
                break;
        }
    }

    void OnWheel(PointerEvent happened)
    {
        // Who turns up and down over pictures that go sideways means the page.
        var turned = Horizontal ? -happened.Wheel.X * (Mirrored ? -1 : 1) : happened.Wheel.Y;
        // A turn during a smooth movement counts from its goal, so that quick turns add up. NaN
        // means that there is no goal.
        var from = float.IsNaN(target) ? offset : target;
        // At its end the view hands the wheel to the one around it.
        if (turned == 0 || Farthest <= 0 || turned > 0 && from <= 0 || turned < 0 && from >= Farthest)
            return;
        GoSmoothly(from - turned * Sensitivity);
        happened.Handled = true;
    }

    /// <summary>Beside the bar's moving part, the view goes to where the pointer is.</summary>
    void PressBar(Vector2 point)
    {
        var at = Horizontal
            ? Mirrored
                ? Object.Rect.Size.X - point.X
                : point.X
            : point.Y;
        // The offset can lie beyond the ends while the content is pulled, so its share is limited.
        // A press on the moving part scrolls nothing yet; one beside it brings the part's middle
        // to the pointer.
        var start = Math.Clamp(offset / Farthest, 0, 1) * (viewLength - BarLength);
        if (at < start || at > start + BarLength)
            GoSmoothly((at - BarLength / 2) / Math.Max(1, viewLength - BarLength) * Farthest);
    }

    /// <summary>
    /// The bar is to the view as the view is to the content: 400 of 1600 gives 100. At 10000 it
    /// would be 16 and is raised to 32. In a view shorter than 32 the least length shrinks too, or
    /// Math.Clamp would throw.
    /// </summary>
    float BarLength =>
        Math.Clamp(viewLength * viewLength / Math.Max(1, contentLength + roomAtEnd), Math.Min(BarShortest, viewLength), viewLength);

    bool ICatchesOver.CatchesOver(Vector2 point, Vector2 size) => Enabled && IsOnBar(point, size);

    bool IsOnBar(Vector2 point, Vector2 size)
    {
        if (!HasBar || Farthest <= 0)
            return false;
        // Measured inward from the edge where the bar stands. The strip is 14 deep even while the
        // bar is drawn thin.
        var across =
            Horizontal ? size.Y - point.Y
            : Mirrored ? point.X
            : size.X - point.X;
        return across >= 0 && across < BarHover + BarMargin && point.X >= 0 && point.Y >= 0 && point.X <= size.X && point.Y <= size.Y;
    }

    void UpdateBar(World world)
    {
        if (!HasBar || Farthest <= 0)
            return;
        if (world.Input.PointerMovement != Vector2.Zero && world.Interface.IsHovered(Object) && world.Interface.Pressed is null)
        {
            var over = IsOnBar(world.Interface.ToElement(Object, world.Input.Pointer), Object.Rect.Size);
            // Strength must be asked before ShowBar sets the time anew, as it tells here whether
            // the bar had faded away.
            if (over != overBar || Strength(world.Clock.RealNow) <= 0)
                world.RequestDraw();
            overBar = over;
            ShowBar();
        }
        else if (overBar && !barDragging && !world.Interface.IsHovered(Object))
        {
            overBar = false;
            world.RequestDraw();
        }
        // The fading runs from 1 to 1.3 seconds after the bar was last wanted. The margins on both
        // sides make sure that its beginning is drawn, and also the frame without a bar.
        if (world.Clock.RealNow - barSeen is > BarStays - 0.05 and < BarStays + BarFades + 0.1)
            world.RequestDraw();
    }

    /// <summary>
    /// For example, 1.15 seconds after the bar was last wanted it is at half its strength.
    /// </summary>
    float Strength(double now) =>
        KeepsBarShown || overBar || barDragging ? 1 : (float)Math.Clamp(1 - (now - barSeen - BarStays) / BarFades, 0, 1);

    void IDrawsOver.DrawOver(Painter painter, Vector2 size)
    {
        var strength = Strength(painter.Now);
        if (!HasBar || Farthest <= 0 || strength <= 0)
            return;
        var thick = overBar || barDragging ? BarHover : BarRest;
        var colour = Palette.Edge.WithOpacity(strength * (overBar || barDragging ? 0.85f : 0.5f));
        var start = Math.Clamp(offset / Farthest, 0, 1) * (viewLength - BarLength);
        if (Horizontal)
            painter.Rectangle(
                painter.Mirrored ? size.X - start - BarLength : start,
                size.Y - thick - BarMargin,
                BarLength,
                thick,
                thick / 2,
                colour
            );
        else
            painter.Rectangle(painter.Mirrored ? BarMargin : size.X - thick - BarMargin, start, thick, BarLength, thick / 2, colour);
    }
}
