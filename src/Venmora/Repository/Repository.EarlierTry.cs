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
            var listing = Run(ListAlike(project));
            yield return listing;
            if (listing.Last is not int[] found)
            {
                yield return false;
                yield break;
            }
            alike = found;
        }
        foreach (var id in alike)
        {
            var asking = new ProjectRequest(id);
            yield return asking.Read();
            if (asking.Found is not { } made)
            {
                yield return false;
                yield break;
            }
            var rooms = made.CustomerRooms ?? [];
            var ours = rooms.Find(known => room.Id > 0 ? known.Id == room.Id : IsOurs(known, room, design));
            // A project with other rooms alone is one that the user has had before.
            if (ours is null && rooms.Count > 0 && project.Id < 0) continue;
            if (project.Id < 0) TakeIds(project, made);
            if (ours is null) break;
            if (room.Id <= 0) TakeIds(room, ours, project.Id);
            if (design.Id <= 0 && ours.RoomDesigns?.Find(known => IsOurs(known, design)) is { } stored) RoomDesignRepository.TakeIds(design, stored);
            break;
        }
        yield return true;
    }

    /// <summary>Asks for projects with the same name for the same customer. The last value is their numbers, the newest first; nothing without an answer.</summary>
    static IEnumerator ListAlike(ProjectVM project)
    {
        var listing = QVSConnectionPool.Client.Get(QVS_URL.PROJECT_LIST_DETAIL);
        yield return listing;
        var reading = Task.Run(listing.Result<List<ProjectSummary>>);
        yield return reading;
        yield return reading.Result?.Where(known => known.ProjectName == project.ProjectName && string.Equals(known.CustomerMail ?? "", project.CustomerMail ?? "", StringComparison.OrdinalIgnoreCase))
            .Select(known => int.TryParse(known.Id, out var id) ? id : 0).Where(id => id > 0).OrderDescending().ToArray();
    }

    /// <summary>Looks for a project that the workspace has asked for before. The last value is the project, nothing without one: nobody has made a room in it yet.</summary>
    internal IEnumerator FindEmpty(ProjectVM project)
    {
        var listing = Run(ListAlike(project));
        yield return listing;
        if (listing.Last is not int[] { Length: > 0 } alike)
        {
            yield return null;
            yield break;
        }
        var asking = new ProjectRequest(alike[0]);
        yield return asking.Read();
        yield return asking.Found is { CustomerRooms: null or { Count: 0 } } found ? found : null;
    }

    /// <summary>Nobody has worked in the room, unless it was this program.</summary>
    static bool IsOurs(CustomerRoomDTO made, CustomerRoomDTO own, RoomDesignDTO design) =>
        (made.CustomerRoomWalls is not { Count: > 0 } || made.WallsToVector().SequenceEqual(own.WallsToVector())) && (made.RoomDesigns ?? []).TrueForAll(stored => IsOurs(stored, design));

    static bool IsOurs(RoomDesignDTO made, RoomDesignDTO own) => made.CustomerRoomProducts is not { Count: > 0 } || own.Unanswered?.Contains(DesignMark.Of(made)) == true;
}
