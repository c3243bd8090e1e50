namespace Venmora.RoomPlan;

/// <summary>How rooms stand in the world.</summary>
public static class RoomSpace
{
    /// <summary>World units for each metre.</summary>
    public const float Metre = 5;

    /// <summary>The height at which floors lie, in world units.</summary>
    public const float Floor = -3;
}
