namespace Venmora.RoomPlan;

/// <summary>A hole in a wall in metres: from the wall's left end, as one sees it standing in the room, and from the floor.</summary>
public readonly record struct WallOpening(float Left, float Bottom, float Width, float Height)
{
    /// <summary>It leads into another room, not outdoors.</summary>
    public bool Indoors { get; init; }

    public float Right => Left + Width;
    public float Top => Bottom + Height;
}
