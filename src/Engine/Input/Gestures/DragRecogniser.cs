/*
 * Tells listeners of a drag as Started, Going and Ended. Look runs once per frame: before a drag
 * it leaves the start to Begin, which measures from the first frame with fitting fingers, and
 * afterwards it reports shifts of their middle until they no longer fit. Send updates the one
 * gesture object before telling anybody.
 */
using System.Numerics;

namespace Engine;

/// <summary>One finger, or several side by side, moved farther than a tap may wander.</summary>
public sealed class DragRecogniser : GestureRecogniser
{
    /// <summary>Pixels at 100 %.</summary>
    internal const float Threshold = 5;

    DragGesture? drag;
    Vector2? from;

    /// <summary>Listeners hear of one finger through <see cref="IDragged"/>, of two through <see cref="IDraggedWithTwoFingers"/>.</summary>
    public int Fingers { get; set; } = 1;

    internal override void Look(Gestures gestures)
    {
        // Enough comes first so that Touching[0] is there to be read. An exclusive one-finger drag
        // also needs a finger that no other has joined, so the one left over from a pinch starts
        // nothing.
        var complete = Enough(gestures, Fingers) && (Fingers > 1 ? !gestures.MouseTwists : !Exclusive || gestures.Touching[0].Alone);
        if (drag is null)
        {
            if (complete)
                Begin(gestures);
            else
                from = null;
            return;
        }
        var position = gestures.Middle(drag.Fingers);
        if (position != drag.Position)
            Send(gestures, GestureState.Going, position);
        if (!complete || !drag.Fingers.All(finger => finger.Touching))
            LetGo(gestures);
    }

    void Begin(Gestures gestures)
    {
        var fingers = gestures.Touching.Take(Fingers).ToArray();
        var position = gestures.Middle(fingers);
        from ??= position;
        if (Vector2.Distance(from.Value, position) <= Threshold * gestures.DisplayScale)
            return;
        // Position is already the current middle, so Started has a Movement of zero and the way up
        // to the threshold goes unreported.
        drag = new DragGesture(fingers)
        {
            ByMouseAlone = gestures.MouseIsTwo,
            Position = position,
            StartedOn = gestures.Pick(from.Value, out _),
        };
        from = null;
        Send(gestures, GestureState.Started, position);
    }

    internal override void LetGo(Gestures gestures)
    {
        from = null;
        if (drag is null)
            return;
        // Send uses drag, which therefore is cleared only afterwards.
        Send(gestures, GestureState.Ended, drag.Position);
        drag = null;
    }

    void Send(Gestures gestures, GestureState state, Vector2 position)
    {
        drag!.State = state;
        drag.Movement = (position - drag.Position) / gestures.DisplayScale;
        drag.Position = position;
        if (Fingers == 1)
            Tell<IDragged, DragGesture>(gestures, drag, (listener, gesture) => listener.OnDrag(gesture));
        else
            Tell<IDraggedWithTwoFingers, DragGesture>(gestures, drag, (listener, gesture) => listener.OnTwoFingerDrag(gesture));
    }
}
