using System.Numerics;

namespace Engine;

public sealed partial class Interface
{
    /// <summary>A press that moves further than this has become a drag.</summary>
    const float DragDistance = 5;

    const double QuickSuccession = 0.4;

    readonly List<SceneObject> hovered = [],
        under = [];
    SceneObject? pressed,
        dragged,
        pressedBefore;
    Vector2 pressedAt,
        pressedPlace,
        lastAt;
    MouseButton pressedWith;
    double lastPress = double.MinValue;
    int times;
    bool pressBeganOutside,
        pointerIsHere,
        placesChanged;

    /// <summary>
    /// Whether the pointer lies over the interface, or was pressed there and is still held: then it is none of the scene's business.
    /// </summary>
    public bool HasPointer => pressed is not null || hovered.Count > 0 && !pressBeganOutside;

    /// <summary>The element that was pressed and is still held.</summary>
    public SceneObject? Pressed => pressed.OrNone();

    public bool IsHovered(SceneObject item) => hovered.Contains(item);

    /// <summary>What the window should show as its pointer.</summary>
    public CursorShape Cursor { get; private set; }

    /// <summary>How the pointer looks where no element is.</summary>
    public CursorShape CursorOverScene { get; set; }

    void HandlePointer(InputEvent item)
    {
        pointerIsHere = true;
        switch (item.Kind)
        {
            case InputKind.Move:
                Hover(item.Position);
                if (pressed is not null)
                    Drag(item.Position);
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
                if (ElementAt(world.Input.Pointer) is { } below)
                    Send(
                        below,
                        new PointerEvent
                        {
                            Kind = PointerKind.Wheel,
                            Target = below,
                            Position = world.Input.Pointer,
                            Wheel = item.Wheel,
                        }
                    );
                break;
        }
    }

    void PointerLeaves()
    {
        pointerIsHere = false;
        HoverOnly(default);
        HideTip();
    }

    /// <summary>What moved, appeared or went may have changed what lies under a pointer that rests.</summary>
    void HoverAgain()
    {
        if (!placesChanged)
            return;
        placesChanged = false;
        if (pointerIsHere)
            Hover(world.Input.Pointer);
    }

    void Press(InputEvent item)
    {
        if (pressed is not null)
            return;
        confirmedWith = null;
        var now = item.Time ?? world.Clock.RealNow;
        var quick = now - lastPress < QuickSuccession && Vector2.Distance(pressedAt, item.Position) < DragDistance * scale;
        if (quick && pressedBefore is { } before && !IsOver(before, item.Position))
        {
            // The second press of a double click is not meant for what the first one has opened, in its place or over it.
            pressedBefore = null;
            return;
        }
        var below = ElementAt(item.Position);
        pressBeganOutside = below is null;
        PressTip();
        if (below is null)
        {
            ShowsFocus = false;
            Focus = pressedBefore = null;
            aroundFocus.Clear();
            return;
        }
        times = quick && pressedBefore == below ? times + 1 : 1;
        (pressed, pressedAt, lastAt, pressedWith, lastPress) = (below, item.Position, item.Position, item.Button, now);
        pressedPlace = PlaceOf(below).Corner;
        FocusNearest(below);
        Send(below, Made(PointerKind.Press, below, item.Position));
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
            if (Vector2.Distance(position, pressedAt) < DragDistance * scale)
                return;
            dragged = Send(pressed, Made(PointerKind.BeginDrag, pressed, pressedAt)) ?? pressed;
        }
        if (dragged.Exists())
            Send(dragged, Made(PointerKind.Drag, pressed, position, position - lastAt));
        lastAt = position;
    }

    void Release(InputEvent item)
    {
        if (pressed is null || item.Button != pressedWith)
        {
            if (pressed is null)
                pressBeganOutside = false;
            return;
        }
        var (was, wasDragged) = (pressed, dragged);
        pressed = dragged = null;
        pressedBefore = was;
        if (wasDragged.Exists())
            Send(wasDragged, Made(PointerKind.EndDrag, was, item.Position, item.Position - lastAt));
        if (!was.Exists())
            return;
        Send(was, Made(PointerKind.Release, was, item.Position));
        if (wasDragged is not null || item.Button != MouseButton.Left || !was.Exists() || !IsOver(was, item.Position + Aside(was)))
            return;
        Send(was, Made(PointerKind.Click, was, item.Position));
        if (times == 2 && was.Exists())
            Send(was, Made(PointerKind.DoubleClick, was, item.Position));
    }

    /// <summary>
    /// How far the press itself has moved what it met, in pixels: the field that it left may have lost its error line. That is no reason to
    /// miss the click.
    /// </summary>
    Vector2 Aside(SceneObject item) => (PlaceOf(item).Corner - pressedPlace) * new Vector2(scale, -scale);

    bool IsOver(SceneObject item, Vector2 position)
    {
        for (var below = ElementAt(position); below is not null; below = below.Parent)
            if (below == item)
                return true;
        return false;
    }

    /// <summary>Clicks an element as the pointer would, for code that stands in for the user.</summary>
    public void Click(SceneObject item)
    {
        confirmedWith = null;
        Click(item, 1);
    }

    void Click(SceneObject item, int times) =>
        Send(
            item,
            new PointerEvent
            {
                Kind = PointerKind.Click,
                Target = item,
                Position = world.Input.Pointer,
                Times = times,
            }
        );

    PointerEvent Made(PointerKind kind, SceneObject target, Vector2 position, Vector2 movement = default) =>
        new()
        {
            Kind = kind,
            Target = target,
            Position = position,
            Movement = movement,
            Button = pressedWith,
            Times = Math.Max(1, times),
        };

    /// <summary>Hands an event from the element upwards; returns the one that handled it.</summary>
    static SceneObject? Send(SceneObject from, PointerEvent happened)
    {
        for (var item = from; item is not null; item = item.Parent)
        {
            Tell(item, happened);
            if (happened.Handled)
                return item;
        }
        return null;
    }

    static void Tell(SceneObject item, PointerEvent happened)
    {
        foreach (var component in item.Components)
            if (component is IPointer pointer)
            {
                try
                {
                    pointer.OnPointer(happened);
                }
                catch (Exception error)
                {
                    Log.Error(component, error);
                }
            }
    }

    void Hover(Vector2 position)
    {
        under.Clear();
        for (var item = ElementAt(position); item is not null; item = item.Parent)
            under.Add(item);
        HoverOnly(position);
        TipFor(under);
        CursorShape? shape = null;
        for (
            var item =
                pressed.Exists() ? pressed
                : under.Count > 0 ? under[0]
                : null;
            item is not null && shape is null;
            item = item.Parent
        )
            shape = item.Get<IShowsCursor>()?.Cursor;
        Cursor = shape ?? (under.Count == 0 && !pressed.Exists() ? CursorOverScene : CursorShape.Arrow);
    }

    /// <summary>
    /// Tells those that the pointer has left and those it has reached. Both are told to every element on the way: they do not bubble.
    /// </summary>
    void HoverOnly(Vector2 position)
    {
        if (!pointerIsHere)
            under.Clear();
        for (var i = hovered.Count - 1; i >= 0; i--)
        {
            // A handler may change what is hovered.
            if (i >= hovered.Count || under.Contains(hovered[i]))
                continue;
            var left = hovered[i];
            hovered.RemoveAt(i);
            if (left.Exists())
                Tell(left, Made(PointerKind.Leave, left, position));
        }
        for (var i = under.Count - 1; i >= 0; i--)
        {
            if (i >= under.Count || hovered.Contains(under[i]))
                continue;
            var reached = under[i];
            hovered.Insert(0, reached);
            Tell(reached, Made(PointerKind.Enter, reached, position));
        }
    }
}

public enum CursorShape
{
    Arrow,
    Text,
    Hand,
    Move,
    SizeAcross,
    SizeUpright,
    Crosshair,
    Forbidden,
}

/// <summary>A component over which the pointer looks different.</summary>
public interface IShowsCursor
{
    CursorShape? Cursor { get; }
}
