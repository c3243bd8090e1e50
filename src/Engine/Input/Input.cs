using System.Numerics;

namespace Engine;

public enum MouseButton
{
    Left,
    Middle,
    Right,
}

/// <summary>Keys that the program reacts to by themselves; typed text arrives as text.</summary>
public enum Key
{
    None,
    Escape,
    Enter,
    Tab,
    Backspace,
    Delete,
    Space,
    Left,
    Right,
    Up,
    Down,
    Home,
    End,
    PageUp,
    PageDown,
    A,
    B,
    C,
    D,
    E,
    F,
    G,
    H,
    I,
    J,
    K,
    L,
    M,
    N,
    O,
    P,
    Q,
    R,
    S,
    T,
    U,
    V,
    W,
    X,
    Y,
    Z,
    D0,
    D1,
    D2,
    D3,
    D4,
    D5,
    D6,
    D7,
    D8,
    D9,
    Plus,
    Minus,
    F1,
    F2,
    F3,
    F4,
    F5,
    F6,
    F7,
    F8,
    F9,
    F10,
    F11,
    F12,
    LeftShift,
    RightShift,
    LeftControl,
    RightControl,
    LeftAlt,
    RightAlt,
    Command,
}

public enum TouchPhase
{
    Began,
    Moved,
    Still,
    Ended,
}

/// <summary>One finger, or what the mouse stands in for. Positions count in pixels from the window's lower left corner.</summary>
public readonly record struct Touch(int Finger, Vector2 Position, Vector2 Movement, TouchPhase Phase);

public enum InputKind
{
    Move,
    Press,
    Release,
    Wheel,
    KeyDown,
    KeyUp,
    Text,
    Composition,
    Leave,
    Touch,
}

/// <summary>One thing that the user did, in the order it happened.</summary>
public readonly record struct InputEvent(InputKind Kind)
{
    public Vector2 Position { get; init; }

    /// <summary>How far the mouse went while the pointer was held.</summary>
    public Vector2 Movement { get; init; }
    public MouseButton Button { get; init; }

    /// <summary>Seconds at which a button was pressed, where the system tells: while frames are slow it is taken in much later.</summary>
    public double? Time { get; init; }

    /// <summary>Notches of the wheel, up and to the right being positive.</summary>
    public Vector2 Wheel { get; init; }
    public Key Key { get; init; }
    public bool Repeated { get; init; }
    public string? Text { get; init; }

    /// <summary>What a finger on a touch screen did.</summary>
    public Touch Touch { get; init; }
}

/// <summary>
/// What the user does, frame by frame: the events in order, and the state of pointer and keys. The left mouse button is also the first
/// finger; dragging with the right or middle button moves two fingers side by side.
/// </summary>
public sealed class Input
{
    readonly Queue<InputEvent> coming = new();
    readonly List<InputEvent> events = [];
    readonly List<Touch> touches = [];
    readonly List<Touch> fingers = [];
    readonly HashSet<Key> held = [];
    readonly HashSet<Key> pressed = [];
    readonly bool[] buttons = new bool[3],
        buttonsPressed = new bool[3],
        buttonsReleased = new bool[3];
    Vector2 last,
        heldBack;

    /// <summary>Where a second finger stands beside the pointer while the right or middle button is held.</summary>
    static readonly Vector2 secondFinger = new(60, 0);

    public Vector2 Pointer { get; private set; }
    public Vector2 PointerMovement => Pointer - last + heldBack;

    /// <summary>The pointer is not seen and stays where it is; only its movement counts.</summary>
    public bool HoldsPointer { get; set; }

    public Vector2 Wheel { get; private set; }

    /// <summary>This frame's events in the order they happened.</summary>
    public IReadOnlyList<InputEvent> Events => events;
    public IReadOnlyList<Touch> Touches => touches;

    /// <summary>Set by the interface while a text field has the focus: the scene ignores keys then.</summary>
    public bool Typing { get; set; }

    public bool Held(MouseButton button) => buttons[(int)button];

    public bool Pressed(MouseButton button) => buttonsPressed[(int)button];

    public bool Released(MouseButton button) => buttonsReleased[(int)button];

    public bool Held(Key key) => held.Contains(key);

    public bool Pressed(Key key) => pressed.Contains(key);

    public bool Control =>
        (held.Contains(Key.LeftControl) || held.Contains(Key.RightControl) || held.Contains(Key.Command)) && !held.Contains(Key.RightAlt);
    public bool Shift => held.Contains(Key.LeftShift) || held.Contains(Key.RightShift);

    /// <summary>For the scene: −1 to 1 from the arrow keys and A, D, W, S; 0 while the user types.</summary>
    public float Horizontal => Typing ? 0 : Axis(Key.Left, Key.A, Key.Right, Key.D);
    public float Vertical => Typing ? 0 : Axis(Key.Down, Key.S, Key.Up, Key.W);

    float Axis(Key less, Key lessToo, Key more, Key moreToo) =>
        (Held(more) || Held(moreToo) ? 1 : 0) - (Held(less) || Held(lessToo) ? 1 : 0);

    /// <summary>The key has had its effect: nobody else in this frame sees it pressed.</summary>
    public void Consume(Key key) => pressed.Remove(key);

    /// <summary>Hands in something the user did; it counts from the next frame on.</summary>
    public void Add(InputEvent item) => coming.Enqueue(item);

    public bool Waiting => coming.Count > 0;

    /// <summary>Takes in what has come. A press and its release never fall into one frame, so that nothing misses a quick click.</summary>
    internal void BeginFrame()
    {
        events.Clear();
        pressed.Clear();
        Array.Clear(buttonsPressed);
        Array.Clear(buttonsReleased);
        Wheel = Vector2.Zero;
        (last, heldBack) = (Pointer, Vector2.Zero);
        LetFingersRest();
        while (coming.TryPeek(out var next))
        {
            if (next.Kind == InputKind.Release && buttonsPressed[(int)next.Button])
                break;
            if (next.Kind == InputKind.Press && buttonsReleased[(int)next.Button])
                break;
            // Whoever reacts to a button asks where the pointer is: it must not have gone on, as it does in a slow frame.
            if (next.Kind == InputKind.Move && (buttonsPressed.AsSpan().Contains(true) || buttonsReleased.AsSpan().Contains(true)))
                break;
            // Whoever reacts to a key asks which others are held: that must not change within the frame.
            if (next.Kind is InputKind.KeyDown or InputKind.KeyUp && next.Key >= Key.LeftShift && pressed.Count > 0)
                break;
            if (next.Kind == InputKind.Touch && ChangedAlready(next.Touch))
                break;
            coming.Dequeue();
            Take(next);
            events.Add(next);
        }
        UpdateTouches();
    }

    void Take(InputEvent item)
    {
        switch (item.Kind)
        {
            case InputKind.Move when item.Movement != Vector2.Zero:
                heldBack += item.Movement;
                break;
            case InputKind.Move:
                Pointer = item.Position;
                break;
            case InputKind.Press:
                Pointer = item.Position;
                buttons[(int)item.Button] = buttonsPressed[(int)item.Button] = true;
                break;
            case InputKind.Release:
                Pointer = item.Position;
                buttons[(int)item.Button] = false;
                buttonsReleased[(int)item.Button] = true;
                break;
            case InputKind.Wheel:
                Wheel += item.Wheel;
                break;
            case InputKind.KeyDown:
                if (!item.Repeated)
                    pressed.Add(item.Key);
                held.Add(item.Key);
                break;
            case InputKind.KeyUp:
                held.Remove(item.Key);
                break;
            case InputKind.Touch:
                TakeFinger(item.Touch);
                break;
        }
    }

    void TakeFinger(Touch touch)
    {
        var at = fingers.FindIndex(finger => finger.Finger == touch.Finger);
        if (at < 0)
            fingers.Add(touch with { Movement = Vector2.Zero, Phase = TouchPhase.Began });
        else if (fingers[at].Phase == TouchPhase.Began)
            fingers[at] = fingers[at] with { Position = touch.Position };
        else
            fingers[at] = touch with { Movement = fingers[at].Movement + touch.Position - fingers[at].Position };
    }

    // A finger that comes down or goes up does nothing else in that frame.
    bool ChangedAlready(Touch touch)
    {
        foreach (var finger in fingers)
            if (finger.Finger == touch.Finger)
                return finger.Phase == TouchPhase.Ended || finger.Phase == TouchPhase.Began && touch.Phase == TouchPhase.Ended;
        return false;
    }

    void LetFingersRest()
    {
        for (var i = fingers.Count - 1; i >= 0; i--)
            if (fingers[i].Phase == TouchPhase.Ended)
                fingers.RemoveAt(i);
            else
                fingers[i] = fingers[i] with { Movement = Vector2.Zero, Phase = TouchPhase.Still };
    }

    void UpdateTouches()
    {
        touches.Clear();
        if (fingers.Count > 0)
        {
            // The system reports the first finger as a mouse as well.
            touches.AddRange(fingers);
            return;
        }
        var two = Held(MouseButton.Right) || Held(MouseButton.Middle);
        var twoBegan = Pressed(MouseButton.Right) || Pressed(MouseButton.Middle);
        var twoEnded = Released(MouseButton.Right) || Released(MouseButton.Middle);
        if (two || twoEnded)
        {
            AddTouch(0, Pointer, twoBegan, twoEnded);
            AddTouch(1, Pointer + secondFinger, twoBegan, twoEnded);
        }
        else if (Held(MouseButton.Left) || Released(MouseButton.Left))
            AddTouch(0, Pointer, Pressed(MouseButton.Left), Released(MouseButton.Left));
    }

    void AddTouch(int finger, Vector2 position, bool began, bool ended)
    {
        var movement = began ? Vector2.Zero : PointerMovement;
        var phase =
            began ? TouchPhase.Began
            : ended ? TouchPhase.Ended
            : movement == Vector2.Zero ? TouchPhase.Still
            : TouchPhase.Moved;
        touches.Add(new Touch(finger, position, movement, phase));
    }
}
