using System.Numerics;

namespace Engine;

public enum GestureState
{
    Started = 1,
    Going = 2,
    Ended = 3,
}

/// <summary>What fingers do together, and what they do it to. One gesture is one object from its start to its end.</summary>
public abstract class Gesture
{
    Gestures? sight;
    SceneObject? over;
    RayHit? hit;

    internal Gesture(IEnumerable<Finger> fingers) => Fingers = [.. fingers];

    public IReadOnlyList<Finger> Fingers { get; }
    public GestureState State { get; internal set; } = GestureState.Started;

    /// <summary>The middle of the fingers.</summary>
    public Vector2 Position { get; internal set; }

    /// <summary>Made with the wheel or a mouse button that a touch screen does not have.</summary>
    public bool ByMouseAlone { get; internal set; }

    /// <summary>The object that the gesture started on.</summary>
    public SceneObject? StartedOn { get; internal set; }

    /// <summary>The object that the gesture is over now. It is looked for when somebody asks: most listeners of a drag never do.</summary>
    public SceneObject? Over
    {
        get
        {
            See();
            return over;
        }
    }

    /// <summary>Where the ray behind <see cref="Over"/> hit; absent when it hit nothing.</summary>
    public RayHit? Hit
    {
        get
        {
            See();
            return hit;
        }
    }

    internal void LookAgain(Gestures with) => sight = with;

    void See()
    {
        if (sight is null)
            return;
        over = sight.Pick(Position, out hit);
        sight = null;
    }
}

public sealed class TapGesture : Gesture
{
    internal TapGesture(IEnumerable<Finger> fingers)
        : base(fingers) { }
}

public sealed class DragGesture : Gesture
{
    internal DragGesture(IEnumerable<Finger> fingers)
        : base(fingers) { }

    /// <summary>Since the last event; x to the right, y up.</summary>
    public Vector2 Movement { get; internal set; }
}

public sealed class PinchGesture : Gesture
{
    internal PinchGesture(IEnumerable<Finger> fingers)
        : base(fingers) { }

    /// <summary>How much farther the fingers are apart than at the last event. A notch of the wheel counts 1, as do 20 pixels.</summary>
    public float Change { get; internal set; }
}

public sealed class TwistGesture : Gesture
{
    internal TwistGesture(IEnumerable<Finger> fingers)
        : base(fingers) { }

    /// <summary>
    /// Degrees since the last event, counterclockwise on the screen. The last event of a twist has none. A group turns its sign round for
    /// its members.
    /// </summary>
    public float Change { get; set; }
}

public interface ITapped
{
    void OnTap(TapGesture tap);
}

public interface IDoubleTapped
{
    void OnDoubleTap(TapGesture tap);
}

public interface IDragged
{
    void OnDrag(DragGesture drag);
}

public interface IDraggedWithTwoFingers
{
    void OnTwoFingerDrag(DragGesture drag);
}

public interface IPinched
{
    void OnPinch(PinchGesture pinch);
}

public interface ITwisted
{
    void OnTwist(TwistGesture twist);
}
