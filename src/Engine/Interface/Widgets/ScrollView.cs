using System.Numerics;

namespace Engine;

/// <summary>
/// Shows a part of its content and moves it by wheel, by dragging and with its bar. The content is the first child; its position's y is
/// how far the view has gone down, negative when it was pulled beyond the top.
/// </summary>
public sealed class ScrollView : Graphic, IArranges, IMeasured, IClips, IPointer, IUpdate, IDrawsOver
{
    const float Notch = 90, BarRest = 6, BarHover = 10, BarMargin = 4, BarShortest = 32;

    Vector2 offset, speed;
    Vector2 contentSize, viewSize;
    bool dragging, barDragging, overBar, mirroredNow;
    float target = float.NaN;
    double barSeen = double.MinValue;

    public ScrollView() => Catches = true;

    bool IClips.Clips => true;
    float IClips.ClipRadius => 0;

    /// <summary>Raised when the visible part has changed.</summary>
    public event Action? Moved;

    public bool Horizontal { get; init; }

    /// <summary>Whether the content goes on after a drag and springs back at its ends.</summary>
    public bool Elastic { get; set; } = true;

    /// <summary>Room for the content below its end, as for a bar that floats there.</summary>
    public float RoomAtEnd { get; set; }

    public SceneObject? Content => Object.Children.Count > 0 ? Object.Children[0] : null;

    /// <summary>How far the view has gone from the start, in pixels.</summary>
    public float Offset
    {
        get => Horizontal ? offset.X : offset.Y;
        set => Go(value, clamp: true);
    }

    public float Farthest => Math.Max(0, (Horizontal ? contentSize.X - viewSize.X : contentSize.Y - viewSize.Y) + RoomAtEnd);

    /// <summary>1 is the top or the left end, 0 the other one, as those who store it expect.</summary>
    public float NormalisedPosition
    {
        get => Farthest <= 0 ? 1 : Horizontal ? Offset / Farthest : 1 - Offset / Farthest;
        set => Offset = (Horizontal ? value : 1 - value) * Farthest;
    }

    void Go(float to, bool clamp)
    {
        if (clamp) to = Math.Clamp(to, 0, Farthest);
        if (to == Offset) return;
        offset = Horizontal ? new Vector2(to, 0) : new Vector2(0, to);
        barSeen = Object.World?.Clock.RealNow ?? 0;
        Object.Rect.ContentsMoved();
        Moved?.Invoke();
    }

    float IMeasured.WantedWidth() => Content is { Shown: true } content ? content.Rect.WantedWidth() : 0;
    float IMeasured.WantedHeight(float width) => Content is { Shown: true } content ? content.Rect.WantedHeight(width) : 0;

    void IArranges.Arrange(Vector2 size, bool mirrored)
    {
        if (Content is not { } content) return;
        viewSize = size;
        mirroredNow = mirrored;
        var width = Horizontal ? Math.Max(size.X, content.Rect.WantedWidth()) : size.X;
        var height = Horizontal ? size.Y : Math.Max(size.Y, content.Rect.WantedHeight(width));
        contentSize = new Vector2(width, height);
        if (!dragging && speed == Vector2.Zero && Offset > Farthest) offset = Horizontal ? new Vector2(Farthest, 0) : new Vector2(0, Farthest);
        content.Rect.Place(-offset.X, -offset.Y, width, height, size, mirrored);
    }

    /// <summary>Scrolls so far that an element of the content can be seen.</summary>
    public void Show(SceneObject item)
    {
        var place = Vector2.Zero;
        var at = item;
        for (; at is not null && at != Object; at = at.Parent) place += at.Rect.Corner;
        if (at is null) return;
        var (from, length, view) = Horizontal ? (place.X, item.Rect.Size.X, viewSize.X) : (place.Y, item.Rect.Size.Y, viewSize.Y);
        const float margin = 12;
        if (from < margin) GoSmoothly(Offset + from - margin);
        else if (from + length > view - margin) GoSmoothly(Offset + from + length - view + margin);
    }

    public void GoSmoothly(float to)
    {
        target = Math.Clamp(to, 0, Farthest);
        speed = Vector2.Zero;
    }

    internal bool OnKey(Key key)
    {
        var page = Object.Rect.Size.Y - 40;
        var to = key switch
        {
            Key.PageUp => Offset - page, Key.PageDown => Offset + page, Key.Up => Offset - Notch / 2, Key.Down => Offset + Notch / 2,
            Key.Home => 0, _ => Farthest
        };
        if (Farthest <= 0 || Math.Clamp(to, 0, Farthest) == Offset) return false;
        GoSmoothly(to);
        return true;
    }

    void IPointer.OnPointer(PointerEvent happened)
    {
        var along = Horizontal ? -happened.Movement.X * (mirroredNow ? -1 : 1) : happened.Movement.Y;
        along /= Object.World!.Interface.Scale;
        switch (happened.Kind)
        {
            case PointerKind.Wheel:
                var turned = Horizontal && happened.Wheel.X == 0 ? happened.Wheel.Y : Horizontal ? -happened.Wheel.X : happened.Wheel.Y;
                var from = float.IsNaN(target) ? Offset : target;
                // At its end the view hands the wheel to the one around it.
                if (Farthest <= 0 || turned > 0 && from <= 0 || turned < 0 && from >= Farthest) return;
                GoSmoothly(from - turned * Notch);
                happened.Handled = true;
                break;
            case PointerKind.Press when OnBar(happened.Position):
                barDragging = true;
                happened.Handled = true;
                break;
            case PointerKind.Press:
                speed = Vector2.Zero;
                target = float.NaN;
                break;
            case PointerKind.BeginDrag when barDragging || Farthest > 0:
                dragging = true;
                happened.Handled = true;
                break;
            case PointerKind.Drag when barDragging:
                var length = Horizontal ? viewSize.X : viewSize.Y;
                Go(Offset - along / (length - BarLength()) * Farthest, clamp: true);
                happened.Handled = true;
                break;
            case PointerKind.Drag when dragging:
                // Beyond its ends the content follows the hand only half the way.
                var beyond = Offset < 0 || Offset > Farthest;
                Go(Offset + (beyond ? along / 2 : along), clamp: !Elastic);
                speed = new Vector2(0, along / Math.Max(0.004f, Object.World.Clock.RealDelta));
                happened.Handled = true;
                break;
            case PointerKind.EndDrag or PointerKind.Release:
                if (barDragging) speed = Vector2.Zero;
                if (!Elastic) speed = Vector2.Zero;
                dragging = barDragging = false;
                break;
            case PointerKind.Leave:
                overBar = false;
                break;
        }
    }

    void IUpdate.Update()
    {
        var world = Object.World!;
        var delta = world.Clock.RealDelta;
        if (!float.IsNaN(target))
        {
            var next = Offset + (target - Offset) * (1 - MathF.Exp(-delta * 18));
            if (Math.Abs(target - next) < 0.5f) (next, target) = (Math.Clamp(target, 0, Farthest), float.NaN);
            Go(next, clamp: true);
        }
        else if (!dragging && (speed.Y != 0 || Offset < 0 || Offset > Farthest))
        {
            if (Offset < 0 || Offset > Farthest)
            {
                speed = Vector2.Zero;
                var end = Math.Clamp(Offset, 0, Farthest);
                var next = Offset + (end - Offset) * (1 - MathF.Exp(-delta * 12));
                Go(Math.Abs(end - next) < 0.5f ? end : next, clamp: false);
            }
            else
            {
                Go(Offset + speed.Y * delta, clamp: !Elastic);
                speed *= MathF.Exp(-delta * 4);
                if (Math.Abs(speed.Y) < 12) speed = Vector2.Zero;
            }
        }
        if (Farthest <= 0) return;
        var over = world.Interface.IsHovered(Object) && OnBar(world.Input.Pointer);
        if (over != overBar)
        {
            overBar = over;
            world.RequestDraw();
        }
        // The bar fades a second after the last movement.
        if (world.Clock.RealNow - barSeen is > 0.9 and < 1.4) world.RequestDraw();
    }

    float BarLength()
    {
        var (view, content) = Horizontal ? (viewSize.X, contentSize.X) : (viewSize.Y, contentSize.Y);
        return Math.Clamp(view * view / Math.Max(1, content + RoomAtEnd), Math.Min(BarShortest, view), view);
    }

    bool OnBar(Vector2 position)
    {
        if (Farthest <= 0 || Object.World is not { } world) return false;
        var (corner, size) = world.Interface.PlaceOf(Object);
        var point = new Vector2(position.X, world.WindowSize.Y - position.Y) / world.Interface.Scale - corner;
        if (Horizontal) return point.Y > size.Y - BarHover - BarMargin && point.Y <= size.Y && point.X >= 0 && point.X <= size.X;
        var across = mirroredNow ? size.X - point.X : point.X;
        return across > size.X - BarHover - BarMargin && across <= size.X && point.Y >= 0 && point.Y <= size.Y;
    }

    void IDrawsOver.DrawOver(Painter painter, Vector2 size)
    {
        if (Farthest <= 0) return;
        var age = Object.World!.Clock.RealNow - barSeen;
        var strength = overBar || barDragging ? 1 : (float)Math.Clamp(1 - (age - 1) / 0.3, 0, 1);
        if (strength <= 0) return;
        var thick = overBar || barDragging ? BarHover : BarRest;
        var long_ = BarLength();
        var colour = (overBar || barDragging ? Palette.Edge : Palette.Line2).WithOpacity(strength);
        var share = Math.Clamp(Offset / Farthest, 0, 1);
        if (Horizontal)
            painter.Rectangle(share * (size.X - long_), size.Y - thick - BarMargin, long_, thick, thick / 2, colour);
        else
            painter.Rectangle(mirroredNow ? BarMargin : size.X - thick - BarMargin, share * (size.Y - long_), thick, long_, thick / 2, colour);
    }

    protected internal override void Draw(Painter painter, Vector2 size) { }
}
