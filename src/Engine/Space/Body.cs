using System.Numerics;

namespace Engine;

/// <summary>What a body may not do, along and about the world's axes. The numbers are stored data.</summary>
[Flags]
public enum Freeze
{
    None = 0,
    PositionX = 2,
    PositionY = 4,
    PositionZ = 8,
    Position = PositionX | PositionY | PositionZ,
    RotationX = 16,
    RotationY = 32,
    RotationZ = 64,
    Rotation = RotationX | RotationY | RotationZ,
    All = Position | Rotation,
}

/// <summary>
/// Makes an object, with all colliders on and below it, one thing in space. While it is not kinematic it moves by its velocity and slides
/// along what is in its way. Nothing is ever pushed, turned or pulled down: products stay where people put them.
/// </summary>
public sealed class Body : Component
{
    Space? space;

    /// <summary>World units a second.</summary>
    public Vector3 Velocity { get; set; }

    /// <summary>Moves only when its place is set.</summary>
    public bool Kinematic { get; set; }

    /// <summary>Kept for those who put it aside during a drag; nothing falls here.</summary>
    public bool Gravity { get; set; }

    public Freeze Freeze { get; set; }

    protected override void OnEnabled()
    {
        space = Object.World!.Space;
        space.Bodies.Add(this);
    }

    protected override void OnDisabled() => space?.Bodies.Remove(this);
}
