using System.Collections;
using Venmora.Backend;

namespace Venmora;

// All designs of a room stand between the same walls. Two people who change them at once would take them from each other.
public sealed partial class Repository
{
    /// <summary>Nothing where an earlier version has kept the walls without them.</summary>
    static List<string>? KnownWalls(CustomerRoomDTO room) => room.WallsUnanswered ? room.KnownWalls : [DesignMark.OfWalls(room)];

    /// <summary>
    /// Lets a design go on in a room of its own where somebody else has changed the walls of the one that it had. The last value tells whether
    /// the backend has answered.
    /// </summary>
    IEnumerator SetRoomApart(ProjectVM project, CustomerRoomDTO room, RoomDesignDTO design)
    {
        var looking = Find(project.Id);
        yield return looking;
        var (answered, found) = looking.Result;
        // A room that is not there any more, or another one with its number, is dealt with later.
        if (RoomOf(found, room.Id, room.CreateDate) is { } there)
        {
            if (room.CreateDate == default || there.CustomerRoomWalls is not { Count: > 0 } || room.KnownWalls!.Contains(DesignMark.OfWalls(there)))
            {
                // Backends refuse walls that follow on an older state than theirs.
                room.ModifyNr = there.ModifyNr;
                yield return true;
                yield break;
            }
            var (name, rooms) = (room.Description, found!.CustomerRooms!);
            for (var number = 2; rooms.Exists(other => other.Description == name); number++) name = $"{room.Description} ({number})";
            var id = -Random.Shared.Next(1, int.MaxValue);
            (room.Id, room.Description, room.CreateDate, room.RoomDesigns, room.KnownWalls) = (id, name, default, [], null);
            (design.Id, design.CustomerRoomId, design.CreateDate, design.Unanswered) = (id, id, default, design.Unanswered?.TakeLast(1).ToList());
            SavedBeside?.Invoke(name ?? "", true);
        }
        yield return answered;
    }
}
