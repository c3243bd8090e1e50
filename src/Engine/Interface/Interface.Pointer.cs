using System.Numerics;

namespace Engine;

public sealed partial class Interface
{
    /// <summary>A press that moves further than this has become a drag.</summary>
    const float DragDistance = 5;

    readonly List<SceneObject> hovered = [];
    SceneObject? pressed, dragged;
    Vector2 pressedAt, lastAt;
    MouseButton pressedWith;
    double lastClick = -1;
    SceneObject? lastClicked;

    /// <summary>Whether the pointer lies over the interface, or was pressed there and is still held: then it is none of the scene's business.</summary>
    public bool HasPointer => pressed is not null || hovered.Count > 0 && !pressBeganOutside;

    bool pressBeganOutside;

    /// <summary>The element that was pressed and is still held.</summary>
    public SceneObject? Pressed => pressed.OrNone();

    public bool IsHovered(SceneObject item) => hovered.Contains(item);

    /// <summary>Whether an element that catches the pointer lies at this point, in pixels from the lower left corner.</summary>
    public bool Covers(Vector2 position) => ElementAt(position) is not null;

    /// <summary>The topmost element that catches the pointer at this point.</summary>
    public SceneObject? ElementAt(Vector2 position)
    {
        var found = new List<SceneObject>();
        Collect(position, found, onlyFirst: true);
        return found.Count > 0 ? found[0] : null;
    }

    /// <summary>All elements that catch the pointer at this point, the topmost first.</summary>
    public List<SceneObject> ElementsAt(Vector2 position)
    {
        var found = new List<SceneObject>();
        Collect(position, found, onlyFirst: false);
        return found;
    }

    void Collect(Vector2 position, List<SceneObject> found, bool onlyFirst)
    {
        var point = ToCanvas(position);
        for (var i = canvases.Count - 1; i >= 0; i--)
            if (Collect(canvases[i].Object, point, found, onlyFirst)) return;
    }

    /// <summary>From pixels, y upwards, to the interface's units, y downwards.</summary>
    Vector2 ToCanvas(Vector2 position) => new Vector2(position.X, world.WindowSize.Y - position.Y) / scale;

    static bool Collect(SceneObject item, Vector2 point, List<SceneObject> found, bool onlyFirst)
    {
        if (!item.Shown || !item.HasRect || item.Rect.Opacity <= 0) return false;
        var size = item.Rect.Size;
        point -= item.Rect.Corner;
        if (item.IsTurned)
        {
            var centre = new Vector2(item.Rect.Pivot.X * size.X, (1 - item.Rect.Pivot.Y) * size.Y);
            var turn = Matrix3x2.CreateRotation(float.DegreesToRadians(item.LocalAngles.Z));
            var scaled = Vector2.Transform(point - centre, turn);
            point = centre + new Vector2(scaled.X / item.LocalScale.X, scaled.Y / item.LocalScale.Y);
        }
        var inside = point.X >= 0 && point.Y >= 0 && point.X < size.X && point.Y < size.Y;
        if (!inside && item.Get<IClips>() is { Clips: true }) return false;
        var children = item.Children;
        for (var i = children.Count - 1; i >= 0; i--)
            if (Collect(children[i], point, found, onlyFirst)) return true;
        if (!inside) return false;
        foreach (var component in item.Components)
            if (component is Graphic { Catches: true, Enabled: true })
            {
                found.Add(item);
                return onlyFirst;
            }
        return false;
    }

    void HandlePointer(InputEvent item)
    {
        switch (item.Kind)
        {
            case InputKind.Move:
                Hover(item.Position);
                if (pressed is not null) Drag(item.Position);
                break;
            case InputKind.Press:
                Hover(item.Position);
                Press(item);
                break;
            case InputKind.Release:
                Release(item);
                Hover(item.Position);
                break;
            case InputKind.Wheel:
                if (ElementAt(world.Input.Pointer) is { } under)
                    Send(under, new PointerEvent { Kind = PointerKind.Wheel, Target = under, Position = world.Input.Pointer, Wheel = item.Wheel });
                break;
        }
    }

    void Press(InputEvent item)
    {
        if (pressed is not null) return;
        var under = ElementAt(item.Position);
        pressBeganOutside = under is null;
        HideTip();
        if (under is null)
        {
            Focus = null;
            return;
        }
        (pressed, pressedAt, lastAt, pressedWith) = (under, item.Position, item.Position, item.Button);
        FocusNearest(under);
        Send(under, Made(PointerKind.Press, under, item.Position));
    }

    void Drag(Vector2 position)
    {
        if (!pressed.Exists())
        {
            dragged = null;
            return;
        }
        if (dragged is null)
        {
            if (Vector2.Distance(position, pressedAt) < DragDistance * scale) return;
            dragged = Send(pressed, Made(PointerKind.BeginDrag, pressed, pressedAt)) ?? pressed;
        }
        if (dragged.Exists()) Send(dragged, Made(PointerKind.Drag, pressed, position, position - lastAt));
        lastAt = position;
    }

    void Release(InputEvent item)
    {
        if (pressed is null || item.Button != pressedWith)
        {
            if (pressed is null) pressBeganOutside = false;
            return;
        }
        var (was, wasDragged) = (pressed, dragged);
        pressed = dragged = null;
        if (wasDragged.Exists()) Send(wasDragged, Made(PointerKind.EndDrag, was, item.Position, item.Position - lastAt));
        if (!was.Exists()) return;
        Send(was, Made(PointerKind.Release, was, item.Position));
        if (wasDragged is not null || item.Button != MouseButton.Left || !was.Exists() || !IsOver(was, item.Position)) return;
        var again = lastClicked == was && world.Clock.RealNow - lastClick < 0.4;
        (lastClicked, lastClick) = (again ? null : was, world.Clock.RealNow);
        Send(was, Made(PointerKind.Click, was, item.Position));
        if (again && was.Exists()) Send(was, Made(PointerKind.DoubleClick, was, item.Position));
    }

    bool IsOver(SceneObject item, Vector2 position)
    {
        for (var under = ElementAt(position); under is not null; under = under.Parent)
            if (under == item) return true;
        return false;
    }

    /// <summary>Clicks an element as the pointer would, for the keyboard and for code that stands in for the user.</summary>
    public void Click(SceneObject item) => Send(item, Made(PointerKind.Click, item, world.Input.Pointer));

    PointerEvent Made(PointerKind kind, SceneObject target, Vector2 position, Vector2 movement = default) =>
        new() { Kind = kind, Target = target, Position = position, Movement = movement, Button = pressedWith };

    /// <summary>Hands an event from the element upwards; returns the one that handled it.</summary>
    static SceneObject? Send(SceneObject from, PointerEvent happened)
    {
        for (var item = from; item is not null; item = item.Parent)
        {
            foreach (var component in item.Components)
                if (component is IPointer pointer)
                {
                    try { pointer.OnPointer(happened); }
                    catch (Exception error) { Log.Error(component, error); }
                }
            if (happened.Handled) return item;
        }
        return null;
    }

    void Hover(Vector2 position)
    {
        var under = new List<SceneObject>();
        for (var item = ElementAt(position); item is not null; item = item.Parent) under.Add(item);
        foreach (var left in hovered.ToArray())
            if (!under.Contains(left))
            {
                hovered.Remove(left);
                if (left.Exists()) SendHere(left, PointerKind.Leave, position);
            }
        for (var i = under.Count - 1; i >= 0; i--)
            if (!hovered.Contains(under[i]))
            {
                hovered.Insert(0, under[i]);
                SendHere(under[i], PointerKind.Enter, position);
            }
        TipFor(under);
        Cursor = under.Select(item => item.Get<IShowsCursor>()?.Cursor).FirstOrDefault(shape => shape is not null) ?? CursorShape.Arrow;
    }

    // Enter and leave are told to every element on the way: they do not bubble.
    void SendHere(SceneObject item, PointerKind kind, Vector2 position)
    {
        var happened = Made(kind, item, position);
        foreach (var component in item.Components)
            if (component is IPointer pointer)
            {
                try { pointer.OnPointer(happened); }
                catch (Exception error) { Log.Error(component, error); }
            }
        world.RequestDraw();
    }

    /// <summary>What the window should show as its pointer.</summary>
    public CursorShape Cursor { get; private set; }
}

public enum CursorShape { Arrow, Text, Hand, Move, SizeAcross, SizeUpright, Crosshair, Forbidden }

/// <summary>A component over which the pointer looks different.</summary>
public interface IShowsCursor
{
    CursorShape? Cursor { get; }
}
