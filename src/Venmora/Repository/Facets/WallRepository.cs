using System.Collections;
using System.Net;
using Engine;
using Venmora.Backend;

namespace Venmora;

/// <summary>The walls of rooms on the backend.</summary>
public sealed class WallRepository : RepositoryFacet
{
    /// <summary>The last value tells whether the backend has taken the walls, and is "Conflict" where somebody else has changed them since. New ones have their ids then.</summary>
    internal IEnumerator SaveWalls(CustomerRoomDTO room, int project, int address)
    {
        var sent = room.Twin();
        (sent.ProjectId, sent.CustomerAddressId, sent.CustomerRoomWalls, sent.WallsUnanswered, sent.KnownWalls) = (project, address, [.. (room.CustomerRoomWalls ?? []).Select(wall => OwnedBy(wall, room.Id))], false, null);
        // They are stored by themselves, and large.
        sent.RoomDesigns = null;
        // Nobody has compared them.
        if (room.KnownWalls is null) sent.ModifyNr = 0;
        var request = QVSConnectionPool.GenerateJsonRequest(QVS_URL.baseURL + QVS_URL.UpdateWalls, sent.ToJSON());
        yield return request;
        yield return PostSaveWallRoomRequest(request, room);
    }

    /// <summary>Walls that were drawn before the backend knew their room, or that come from another one, would take the place of those there.</summary>
    static RoomWallDTO OwnedBy(RoomWallDTO wall, int room)
    {
        if (wall.CustomerRoomId == room) return wall;
        var own = wall.Twin();
        (own.WallId, own.CustomerRoomId) = (0, room);
        return own;
    }

    IEnumerator PostSaveWallRoomRequest(HttpRequest request, CustomerRoomDTO room)
    {
        var answer = request.Result<CustomerRoomDTO>();
        Repository.SavingWalls = answer is not null;
        if (request.Status == (int)HttpStatusCode.Conflict)
        {
            yield return HttpStatusCode.Conflict;
            yield break;
        }
        if (answer is null) Repository.TakeRefusal(request);
        if (answer is not null) (room.CustomerRoomWalls, room.WallsUnanswered, room.KnownWalls) = (answer.CustomerRoomWalls ?? room.CustomerRoomWalls, false, null);
        yield return Repository.SavingWalls;
    }
}
