using Engine;
using Venmora.Backend;

namespace Venmora.Workspace;

/// <summary>The rooms of the selected project.</summary>
public sealed class RoomCardGenerator : CardList
{
    public required PanelHandler Panels { get; init; }

    public void GenerateRoomCards(IEnumerable<CustomerRoomDTO> rooms)
    {
        foreach (var room in rooms) AddRoomCard(room);
    }

    public RoomCard AddRoomCard(CustomerRoomDTO room)
    {
        var card = new RoomCard { Room = room, Panels = Panels };
        Put(card.Make());
        return card;
    }

    public RoomCard CardOf(CustomerRoomDTO room) =>
        rootTransformForDetach.Children.Select(card => card.Need<RoomCard>()).First(card => card.Room.Id == room.Id);

    /// <summary>Marks the room whose designs are shown.</summary>
    public void Choose(RoomCard chosen)
    {
        foreach (var card in rootTransformForDetach.Children) card.Need<RoomCard>().Chosen = card == chosen.Object;
    }
}
