/*
 * Reports how two fingers part or close in, with the wheel as a second source. Look adds up the
 * changes in their distance until the sum exceeds the threshold, then keeps one gesture going
 * until a finger lifts or the count no longer fits. LetGo ends it and empties the sum, so the next
 * pinch must cross the threshold afresh.
 */
using System.Numerics;

namespace Engine;

/// <summary>Two fingers that move apart or together, or the wheel.</summary>
public sealed class PinchRecogniser : GestureRecogniser
{
    const float Threshold = 10,
        PixelsForOne = 20;

    PinchGesture? pinch;
    float spread;

    internal override void Look(Gestures gestures)
    {
        if (gestures.Wheel != 0)
        {
            // A turn of the wheel is a new gesture without fingers, told once as Going with no
            // start or end; one under way in pinch is left alone.
            var turn = new PinchGesture([])
            {
                ByMouseAlone = true,
                Position = gestures.Pointer,
                StartedOn = gestures.Pick(gestures.Pointer, out _),
            };
            Send(gestures, turn, GestureState.Going, gestures.Wheel);
        }
        var complete = Enough(gestures, 2);
        if (pinch is not null)
        {
            var change = Spread(pinch.Fingers, gestures);
            pinch.Position = gestures.Middle(pinch.Fingers);
            if (change != 0)
                Send(gestures, pinch, GestureState.Going, change / PixelsForOne);
            if (!complete || !pinch.Fingers.All(finger => finger.Touching))
                LetGo(gestures);
            return;
        }
        spread = complete ? spread + Spread(gestures.Touching, gestures) : 0;
        if (Math.Abs(spread) <= Threshold)
            return;
        var middle = gestures.Middle(gestures.Touching);
        pinch = new PinchGesture(gestures.Touching.Take(2)) { Position = middle, StartedOn = gestures.Pick(middle, out _) };
        // The spread that crossed the threshold is not passed on: Started carries 0.
        Send(gestures, pinch, GestureState.Started, 0);
    }

    internal override void LetGo(Gestures gestures)
    {
        spread = 0;
        if (pinch is not null)
            Send(gestures, pinch, GestureState.Ended, 0);
        pinch = null;
    }

    void Send(Gestures gestures, PinchGesture gesture, GestureState state, float change)
    {
        (gesture.State, gesture.Change) = (state, change);
        Tell<IPinched, PinchGesture>(gestures, gesture, (listener, told) => listener.OnPinch(told));
    }

    /// <summary>
    /// Positive when the fingers part. From 100 to 140 pixels at a scale of 2 gives 20, which Look
    /// sends as a Change of 1.
    /// </summary>
    static float Spread(IReadOnlyList<Finger> fingers, Gestures gestures) =>
        (
            Vector2.Distance(fingers[0].Position, fingers[1].Position)
            - Vector2.Distance(fingers[0].PreviousPosition, fingers[1].PreviousPosition)
        ) / gestures.DisplayScale;
}
