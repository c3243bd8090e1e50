using System.Numerics;

namespace Engine;

/// <summary>
/// A finger on the screen, or the mouse that stands in for it; the same one from its first touch on. Positions count in pixels from the
/// window's lower left corner.
/// </summary>
public sealed class Finger
{
    internal Finger(int number) => Number = number;

    public int Number { get; }
    public Vector2 Position { get; private set; }
    public Vector2 PreviousPosition { get; private set; }
    public Vector2 StartPosition { get; private set; }
    public Vector2 Movement => Position - PreviousPosition;

    /// <summary>Whether it touches the scene: not while touches are switched off, and never when it came down on the interface.</summary>
    public bool Touching { get; private set; }

    /// <summary>It was taken off the scene, not cut off from it.</summary>
    internal bool Released { get; private set; }

    /// <summary>No other finger has touched since this one came down.</summary>
    internal bool Alone { get; set; }

    /// <summary>How far it has been from where it came down.</summary>
    internal float Reach { get; private set; }

    internal void Press(Vector2 position, bool counts)
    {
        Position = PreviousPosition = StartPosition = position;
        Reach = 0;
        Released = false;
        Touching = Alone = counts;
    }

    internal void Move(Vector2 position)
    {
        (PreviousPosition, Position) = (Position, position);
        Reach = Math.Max(Reach, Vector2.Distance(StartPosition, position));
    }

    internal void Lift(bool released)
    {
        Released = released && Touching;
        Touching = false;
    }
}
