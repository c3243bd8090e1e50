using System.Collections;
using Venmora.Backend;

namespace Venmora;

// The backend may have made a project whose answer was lost. The next try looks for it, or the user would have it twice.
public sealed partial class Repository
{
    /// <summary>Goes on with what an earlier try has made for a design. The last value tells whether the backend could be asked.</summary>
    IEnumerator TakeMade(ProjectVM project, CustomerRoomDTO room, RoomDesignDTO design)
    {
        int[] alike = [project.Id];
        if (project.Id < 0)
        {
            var listing = QVSConnectionPool.Client.Get(QVS_URL.PROJECT_LIST_DETAIL);
            yield return listing;
            var reading = Task.Run(listing.Result<List<ProjectSummary>>);
            yield return reading;
            if (reading.Result is not { } projects)
            {
                yield return false;
                yield break;
            }
            alike = [.. projects.Where(known => known.ProjectName == project.ProjectName && string.Equals(known.CustomerMail, project.CustomerMail, StringComparison.OrdinalIgnoreCase))
                .Select(known => int.TryParse(known.Id, out var id) ? id : 0).Where(id => id > 0).OrderDescending()];
        }
        foreach (var id in alike)
        {
            var asking = new ProjectRequest(id);
            yield return asking.Read();
            if (asking.Found is not { } found)
            {
                yield return false;
                yield break;
            }
            var rooms = found.CustomerRooms ?? [];
            var ours = rooms.Find(made => room.Id > 0 ? made.Id == room.Id : IsOurs(made, room, design));
            // A project with other rooms alone is one that the user has had before.
            if (ours is null && rooms.Count > 0 && project.Id < 0) continue;
            if (project.Id < 0) TakeIds(project, found);
            if (ours is null) break;
            if (room.Id <= 0) TakeIds(room, ours, project.Id);
            if (design.Id <= 0 && ours.RoomDesigns?.Find(made => IsOurs(made, design)) is { } stored) RoomDesignRepository.TakeIds(design, stored);
            break;
        }
        yield return true;
    }

    /// <summary>Nobody has worked in the room, unless it was this program.</summary>
    static bool IsOurs(CustomerRoomDTO made, CustomerRoomDTO own, RoomDesignDTO design) =>
        (made.CustomerRoomWalls is not { Count: > 0 } || made.WallsToVector().SequenceEqual(own.WallsToVector())) && (made.RoomDesigns ?? []).TrueForAll(stored => IsOurs(stored, design));

    static bool IsOurs(RoomDesignDTO made, RoomDesignDTO own) => made.CustomerRoomProducts is not { Count: > 0 } || own.Unanswered?.Contains(DesignMark.Of(made)) == true;
}
