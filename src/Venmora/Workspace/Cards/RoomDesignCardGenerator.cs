using Venmora.Backend;

namespace Venmora.Workspace;

/// <summary>The designs of a room, the one that was changed last before the others.</summary>
public sealed class RoomDesignCardGenerator : CardList
{
    public required PanelHandler Panels { get; init; }

    public void GenerateRoomDesignCards(CustomerRoomDTO room)
    {
        var latest = true;
        foreach (var design in (room.RoomDesigns ?? []).OrderByDescending(design => design.ModifyDate))
        {
            AddDesignCard(design, room, latest);
            latest = false;
        }
    }

    public void AddDesignCard(RoomDesignDTO design, CustomerRoomDTO room, bool latest = false) =>
        Put(CustomerRoomDesignMapper.MapFromCustomerRoomDesign(design, room, latest, Panels));
}
