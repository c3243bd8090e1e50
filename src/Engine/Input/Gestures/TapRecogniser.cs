/*
 * Takes up a lone finger, watches it over the following frames and tells of a tap once it is
 * released without having strayed or been joined. Look does the watching; Tapped pairs taps when
 * Double is set and sends the message. LetGo drops the finger and the remembered first tap without
 * telling anybody.
 */
using System.Numerics;

namespace Engine;

/// <summary>A press that is let go where it came down, however long it took; or two of them in quick succession.</summary>
public sealed class TapRecogniser : GestureRecogniser
{
    const double BetweenTaps = 0.35;
    const float SamePlace = 24;

    Finger? finger;
    (double Time, Vector2 Position)? first;

    /// <summary>Waits for two taps.</summary>
    public bool Double { get; set; }

    internal override void Look(Gestures gestures)
    {
        if (finger is null)
        {
            if (Enough(gestures, 1) && gestures.Touching[0] is { Alone: true } down)
                finger = down;
            return;
        }
        // Reach only grows until the next press, so a finger that strayed and came back is dropped
        // again even if the branch above takes it up anew.
        if (!finger.Alone || finger.Reach > DragRecogniser.Threshold * gestures.DisplayScale)
            finger = null;
        else if (!finger.Touching)
        {
            if (finger.Released)
                Tapped(gestures, finger);
            finger = null;
        }
    }

    void Tapped(Gestures gestures, Finger finger)
    {
        var now = Object.World!.Clock.RealNow;
        if (Double)
        {
            var second =
                first is { } last
                && now - last.Time <= BetweenTaps
                && Vector2.Distance(last.Position, finger.Position) <= SamePlace * gestures.DisplayScale;
            // A finished pair is forgotten, and a tap that comes too late becomes a first one:
            // taps in one place at 0, 0.5 and 0.7 make one double tap, at 0.7.
            first = second ? null : (now, finger.Position);
            if (!second)
                return;
        }
        var tap = new TapGesture([finger]) { State = GestureState.Ended, Position = finger.StartPosition };
        tap.StartedOn = gestures.Pick(finger.StartPosition, out _);
        if (Double)
            Tell<IDoubleTapped, TapGesture>(gestures, tap, (listener, gesture) => listener.OnDoubleTap(gesture));
        else
            Tell<ITapped, TapGesture>(gestures, tap, (listener, gesture) => listener.OnTap(gesture));
    }

    internal override void LetGo(Gestures gestures) => (finger, first) = (null, null);
}
