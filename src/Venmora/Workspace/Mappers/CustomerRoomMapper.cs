using Engine;
using Venmora.Backend;

namespace Venmora.Workspace;

public static class CustomerRoomMapper
{
    /// <summary>A record of its own that shares the room's walls and designs.</summary>
    public static CustomerRoomDTO MapToCustomerRoom(CustomerRoomDTO room) =>
        new()
        {
            Id = room.Id,
            CreatorId = room.CreatorId,
            Description = room.Description,
            RoomTypeId = room.RoomTypeId,
            RoomDesigns = room.RoomDesigns,
            CustomerRoomWalls = room.CustomerRoomWalls,
        };

    /// <summary>The room's card: a line beside its designs, for a customer a picture.</summary>
    public static SceneObject MapFromCustomerRoom(CustomerRoomDTO room, PanelHandler panels) =>
        Repository.Current is var session && session.User
            ? new RoomTile
            {
                Room = room,
                Local = session.localProject,
                Panels = panels,
            }.Make()
            : new RoomCard
            {
                Room = room,
                Local = session.localProject,
                Panels = panels,
            }.Make();
}
