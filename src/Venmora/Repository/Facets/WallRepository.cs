using Engine;
using Venmora.Backend;

namespace Venmora;

/// <summary>The walls of rooms on the backend.</summary>
public sealed class WallRepository : RepositoryFacet
{
    /// <summary>Sends the walls. Those that the backend has taken have their ids afterwards.</summary>
    internal async Steps<Answer<CustomerRoomDTO>> SaveWalls(CustomerRoomDTO room, int project, int address)
    {
        var sent = room.Twin();
        sent.ProjectId = project;
        sent.CustomerAddressId = address;
        sent.CustomerRoomWalls = [.. (room.CustomerRoomWalls ?? []).Select(wall => OwnedBy(wall, room.Id))];
        sent.WallsUnanswered = false;
        sent.KnownWalls = null;
        // They are stored by themselves, and large.
        sent.RoomDesigns = null;
        // Nobody has compared them.
        if (room.KnownWalls is null)
            sent.ModifyNr = 0;
        var request = QVSConnectionPool.GenerateJsonRequest(QVS_URL.baseURL + QVS_URL.UpdateWalls, sent.ToJSON());
        await request;
        var answer = request.Result<CustomerRoomDTO>();
        if (answer is not null)
        {
            room.CustomerRoomWalls = answer.CustomerRoomWalls ?? room.CustomerRoomWalls;
            room.WallsUnanswered = false;
            room.KnownWalls = null;
            (room.ModifyNr, room.ModifyDate) = (answer.ModifyNr, answer.ModifyDate);
        }
        return new(request, answer);
    }

    /// <summary>
    /// Walls that were drawn before the backend knew their room, or that come from another one, would take the place of those there.
    /// </summary>
    static RoomWallDTO OwnedBy(RoomWallDTO wall, int room)
    {
        if (wall.CustomerRoomId == room)
            return wall;
        var own = wall.Twin();
        (own.WallId, own.CustomerRoomId) = (0, room);
        return own;
    }
}
