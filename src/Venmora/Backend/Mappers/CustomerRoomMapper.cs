namespace Venmora.Backend;

public static class CustomerRoomMapper
{
    /// <summary>A record of its own that shares the room's walls and designs.</summary>
    public static CustomerRoomDTO MapToCustomerRoom(CustomerRoomDTO room) => new()
    {
        Id = room.Id,
        Description = room.Description,
        RoomTypeId = room.RoomTypeId,
        RoomDesigns = room.RoomDesigns,
        CustomerRoomWalls = room.CustomerRoomWalls
    };
}
