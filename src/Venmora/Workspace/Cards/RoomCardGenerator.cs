using Engine;
using Venmora.Backend;

namespace Venmora.Workspace;

/// <summary>
/// The rooms of the selected project: a list beside their designs, and pictures for a customer, who goes straight into them.
/// </summary>
public sealed class RoomCardGenerator : CardList
{
    public required PanelHandler Panels { get; init; }

    public void GenerateRoomCards(IEnumerable<CustomerRoomDTO> rooms)
    {
        Repository.Current.Need<RoomRepository>().GetRoomType();
        var pictures = Repository.Current.User;
        var grid = rootTransformForDetach.Need<Grid>();
        (grid.SmallestCell, grid.HeightShare, grid.CellHeight) = pictures ? (280, 0.6f, RoomTile.WordsHeight) : (230, 0, RoomCard.Height);
        grid.Spacing = pictures ? 18 : 8;
        grid.Padding = new Insets(pictures ? RoomCard.Inset : 0, 0);
        foreach (var room in rooms)
            AddRoomCard(room);
    }

    public void AddRoomCard(CustomerRoomDTO room) => Put(CustomerRoomMapper.MapFromCustomerRoom(room, Panels));

    /// <summary>Marks the room whose designs are shown.</summary>
    public void Choose(CustomerRoomDTO room)
    {
        foreach (var item in rootTransformForDetach.Children)
            if (item.Get<RoomCard>() is { } card)
                card.Chosen = card.Room.Id == room.Id;
    }
}
