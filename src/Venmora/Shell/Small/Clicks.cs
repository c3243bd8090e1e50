/*
 * Passes the presses and releases it is given on to a receiver set from outside, and drops other
 * kinds of event.
 */
using Engine;

namespace Venmora.Shell;

/// <summary>Catches presses for somebody else.</summary>
public sealed class Clicks : Component, IPointer
{
    public Receiver? rc { get; set; }

    void IPointer.OnPointer(PointerEvent happened)
    {
        if (!rc.Exists()) return;
        if (happened.Kind == PointerKind.Press) rc.Down(happened);
        else if (happened.Kind == PointerKind.Release) rc.Up(happened);
    }
}
