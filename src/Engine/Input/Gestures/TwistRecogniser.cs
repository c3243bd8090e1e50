/*
 * Reports how far two fingers turn, in degrees per frame. Look sums the angles from Turned until
 * they exceed the threshold, then keeps one gesture going until a finger lifts or the count no
 * longer fits. LetGo ends it and clears the sum.
 */
using System.Numerics;

namespace Engine;

/// <summary>Two fingers that turn about each other.</summary>
public sealed class TwistRecogniser : GestureRecogniser
{
    const float Threshold = 5,
        DegreesForPixel = 0.5f;

    TwistGesture? twist;
    float turned;

    internal override void Look(Gestures gestures)
    {
        var complete = Enough(gestures, 2);
        if (twist is not null)
        {
            // The change is sent before the check for the end, so what the fingers turned in the
            // frame of lifting still counts.
            var change = Turned(twist.Fingers, gestures);
            twist.Position = gestures.Middle(twist.Fingers);
            if (change != 0)
                Send(gestures, GestureState.Going, change);
            if (!complete || !twist.Fingers.All(finger => finger.Touching))
                LetGo(gestures);
            return;
        }
        turned = complete ? turned + Turned(gestures.Touching, gestures) : 0;
        if (Math.Abs(turned) <= Threshold)
            return;
        var middle = gestures.Middle(gestures.Touching);
        twist = new TwistGesture(gestures.Touching.Take(2)) { Position = middle, StartedOn = gestures.Pick(middle, out _) };
        // Started passes on the whole angle gathered so far, so nothing turned before the
        // threshold is lost.
        Send(gestures, GestureState.Started, turned);
    }

    // Listeners wait for a change of 0 to let the object rest.
    internal override void LetGo(Gestures gestures)
    {
        turned = 0;
        if (twist is not null)
            Send(gestures, GestureState.Ended, 0);
        twist = null;
    }

    void Send(Gestures gestures, GestureState state, float change)
    {
        (twist!.State, twist.Change) = (state, change);
        Tell<ITwisted, TwistGesture>(gestures, twist, (listener, gesture) => listener.OnTwist(gesture));
    }

    /// <summary>
    /// With Control, 12 pixels to the right at a scale of 1 make 6 degrees, enough to start.
    /// Without it the mouse's two fingers keep a fixed offset, so their direction does not change.
    /// </summary>
    static float Turned(IReadOnlyList<Finger> fingers, Gestures gestures)
    {
        if (gestures.MouseTwists)
            return fingers[0].Movement.X * DegreesForPixel / gestures.DisplayScale;
        return Angles.Difference(
            Angle(fingers[1].PreviousPosition - fingers[0].PreviousPosition),
            Angle(fingers[1].Position - fingers[0].Position)
        );
    }

    static float Angle(Vector2 direction) => float.RadiansToDegrees(MathF.Atan2(direction.Y, direction.X));
}
