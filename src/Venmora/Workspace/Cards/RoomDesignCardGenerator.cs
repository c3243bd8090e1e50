using Engine;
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
            Put(new DesignCard { Design = design, Room = room, Latest = latest, Panels = Panels }.Make());
            latest = false;
        }
    }
}
