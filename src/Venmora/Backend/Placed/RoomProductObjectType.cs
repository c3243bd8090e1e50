namespace Venmora.Backend;

/// <summary>Where a room's product is placed.</summary>
public enum RoomProductObjectType
{
    OnFloorObject = 20101,
    OnWallObject = 20102,
}
