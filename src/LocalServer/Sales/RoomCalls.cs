/*
 * Answers the calls that add a room to a project, save its walls, remove it and list the room
 * types. Map ties each address to its handler. A handler fetches the project or room through the
 * call, changes or removes it in the store, then touches the project it belongs to. Numbered gives
 * the walls their order and ids, and needs the room with its old walls still in place.
 */
using LocalServer.Http;
using LocalServer.Records;
using LocalServer.Storage;

namespace LocalServer.Sales;

static class RoomCalls
{
    record NewRoom(int ProjectId, int CustomerAddressId, int RoomTypeId, string? Description, string? Notes);

    /// <summary>The rest of the room comes along as the program has read it before, and is not taken back.</summary>
    record WallsOfRoom(int Id, int ModifyNr, List<Wall>? CustomerRoomWalls);

    public static void Map(Api api)
    {
        api.Post<NewRoom>("/api/Projects/AddRoom", Add);
        api.Post<WallsOfRoom>("/api/Projects/UpdateCustomerRoom", SaveWalls);
        api.Get("/api/Projects/RemoveRoom/{id}", Remove);
        api.Post("/Home/GetRoomTypeList", call => RoomType.All);
    }

    static object Add(Call call, NewRoom sent)
    {
        var project = call.Project(sent.ProjectId);
        // Null for an unknown id; the room is stored all the same, and a blank description then
        // becomes null.
        var type = RoomType.All.FirstOrDefault(type => type.Id == sent.RoomTypeId);
        var room = new Room
        {
            Id = call.Store.NextId<Room>(),
            ProjectId = project.Id,
            CustomerAddressId = sent.CustomerAddressId == 0 ? project.CustomerAddressId : sent.CustomerAddressId,
            RoomTypeId = sent.RoomTypeId,
            Description = string.IsNullOrWhiteSpace(sent.Description) ? type?.Title : sent.Description,
            Notes = sent.Notes,
        };
        room.Created(call.Caller);
        call.Store.Put(room);
        call.Touch(project.Id);
        // Put has already written the room, so the type and the empty list set here go only into
        // the answer.
        room.RoomType = type;
        room.RoomDesigns = [];
        return room;
    }

    static object SaveWalls(Call call, WallsOfRoom sent)
    {
        // A ModifyNr of 0 passes the check below. With 4 stored, 3 is refused and 4 goes through.
        var room = call.Room(sent.Id);
        // Whoever saves names the state that he has changed.
        if (sent.ModifyNr > 0 && sent.ModifyNr < room.ModifyNr)
            throw Failure.Overtaken();
        room.CustomerRoomWalls = Numbered(call.Store, room, sent.CustomerRoomWalls ?? []);
        room.Changed(call.Caller);
        call.Store.Put(room);
        call.Touch(room.ProjectId);
        return room;
    }

    /// <summary>Gives the room's walls their order, and ids to those that have none in this room.</summary>
    public static List<Wall> Numbered(RecordStore store, Room room, List<Wall> walls)
    {
        var known = room.CustomerRoomWalls.Where(wall => wall.CustomerRoomId == room.Id).Select(wall => wall.WallId).ToHashSet();
        var ordered = walls.OrderBy(wall => wall.DisplayOrder).ToList();
        foreach (var wall in ordered)
        {
            // Remove succeeds once for each id, so a repeated one counts as new: with 5 and 6
            // known, walls sent as 5, 5, 9 keep the first 5 and get two new ids.
            if (!known.Remove(wall.WallId))
                wall.WallId = store.NextId<Wall>();
            wall.CustomerRoomId = room.Id;
            wall.ModifyDate = DateTime.Now;
        }
        return ordered;
    }

    static object Remove(Call call)
    {
        var room = call.Room(call.Number("id"));
        call.MustHaveMade(room);
        if (room.CustomerRoomWalls.Count > 0 || call.Store.TextsOf<Design>(room.Id).Count > 0)
            throw new Failure(409, "The room still has walls or designs.");
        call.Store.Remove(room);
        call.Touch(room.ProjectId);
        return "True";
    }
}
