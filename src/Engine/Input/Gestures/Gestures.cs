using System.Numerics;

namespace Engine;

/// <summary>
/// Follows the fingers and lets the scene's recognisers see what they do. The mouse is a finger too; see <see cref="Input"/>.
/// </summary>
public sealed class Gestures
{
    readonly World world;
    readonly List<Finger> fingers = [];
    readonly List<Finger> touching = [];
    readonly List<GestureRecogniser> round = [];
    internal readonly List<GestureRecogniser> Recognisers = [];
    internal readonly List<GestureManager> Managers = [];
    internal readonly List<ScreenPicker> Pickers = [];

    internal Gestures(World world)
    {
        this.world = world;
        world.HandlingInput += HandleInput;
    }

    /// <summary>Pixels for each pixel at 100 %: gestures are equally long on every display.</summary>
    internal float DisplayScale => world.Interface.Scale;

    /// <summary>The fingers that touch the scene, in the order they came down.</summary>
    public IReadOnlyList<Finger> Touching => touching;

    /// <summary>The mouse stands in for two fingers side by side.</summary>
    internal bool MouseIsTwo => Drags(MouseButton.Right) || Drags(MouseButton.Middle);

    bool Drags(MouseButton button) => world.Input.Held(button) || world.Input.Released(button);

    /// <summary>With Control the mouse turns the two fingers instead of moving them.</summary>
    internal bool MouseTwists => MouseIsTwo && world.Input.Control;

    /// <summary>Notches of the wheel over the scene in this frame.</summary>
    internal float Wheel { get; private set; }

    internal Vector2 Pointer => world.Input.Pointer;

    /// <summary>Where fingers act together: in their middle, or where the mouse points.</summary>
    internal Vector2 Middle(IReadOnlyList<Finger> together)
    {
        if (MouseIsTwo)
            return Pointer;
        var sum = Vector2.Zero;
        for (var i = 0; i < together.Count; i++)
            sum += together[i].Position;
        return sum / together.Count;
    }

    internal SceneObject? Pick(Vector2 position, out RayHit? hit)
    {
        hit = null;
        return Pickers.Count > 0 ? Pickers[^1].Pick(position, out hit) : null;
    }

    void HandleInput()
    {
        var enabled = true;
        foreach (var manager in Managers)
            enabled &= manager.TouchEnabled;
        Wheel = enabled && world.Input.Wheel.Y != 0 && !world.Interface.Covers(Pointer) ? world.Input.Wheel.Y : 0;
        FollowFingers(enabled);
        round.Clear();
        round.AddRange(Recognisers);
        foreach (var recogniser in round)
            // What one has found may have switched off the next.
            if (recogniser.Running)
                recogniser.Look(this);
    }

    /// <summary>What is pressed on the interface is not meant for the scene, even when the press made the element go away.</summary>
    bool IsForInterface(Touch touch) =>
        touch.Finger == 0 && world.Interface.HasPointer || world.Interface.Covers(MouseIsTwo ? Pointer : touch.Position);

    void FollowFingers(bool enabled)
    {
        foreach (var touch in world.Input.Touches)
        {
            while (fingers.Count <= touch.Finger)
                fingers.Add(new Finger(fingers.Count));
            var finger = fingers[touch.Finger];
            if (touch.Phase == TouchPhase.Began)
            {
                touching.Remove(finger);
                finger.Press(touch.Position, enabled && !IsForInterface(touch));
                if (finger.Touching)
                    touching.Add(finger);
            }
            else
                finger.Move(touch.Position);
            if (touch.Phase == TouchPhase.Ended)
                finger.Lift(released: enabled);
        }
        foreach (var finger in touching)
        {
            if (touching.Count > 1)
                finger.Alone = false;
            if (finger.Touching && !(enabled && StillDown(finger)))
                finger.Lift(released: false);
        }
        touching.RemoveAll(lifted);
    }

    static readonly Predicate<Finger> lifted = finger => !finger.Touching;

    bool StillDown(Finger finger)
    {
        foreach (var touch in world.Input.Touches)
            if (touch.Finger == finger.Number)
                return true;
        return false;
    }
}
