using Engine;
using Venmora.Backend;
using Venmora.Shell;

namespace Venmora;

// The backend may have made a project whose answer was lost. The next try looks for it, or the user would have it twice.
public sealed partial class Repository
{
    /// <summary>Goes on with what an earlier try has made for a design. Tells whether the backend could be asked.</summary>
    async Steps<bool> TakeMade(ProjectVM project, CustomerRoomDTO room, RoomDesignDTO design)
    {
        if ((project.Id < 0 ? await ListAlike(project) : [project.Id]) is not { } alike) return false;
        foreach (var id in alike)
        {
            var asking = new ProjectRequest(id);
            await asking.Read();
            if (asking.Found is not { } made) return false;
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
        return true;
    }

    /// <summary>The numbers of the projects with the same name for the same customer, newest first; nothing without an answer.</summary>
    static async Steps<int[]?> ListAlike(ProjectVM project)
    {
        var listing = QVSConnectionPool.Client.Get(QVS_URL.PROJECT_LIST_DETAIL);
        await listing;
        var projects = await Task.Run(listing.Result<List<ProjectSummary>>).InFrame();
        return projects?.Where(known => known.ProjectName == project.ProjectName)
            .Where(known => Contacts.AreSameMail(known.CustomerMail, project.CustomerMail))
            .Select(known => int.TryParse(known.Id, out var id) ? id : 0).Where(id => id > 0).OrderDescending().ToArray();
    }

    /// <summary>
    /// Looks for a project that the workspace has asked for before: nobody has made a room in it yet. Also tells whether the backend has
    /// answered.
    /// </summary>
    internal static async Steps<(bool Answered, Project? Made)> FindEmpty(ProjectVM project)
    {
        if (await ListAlike(project) is not { } alike) return (false, null);
        if (alike.Length == 0) return (true, null);
        var asking = new ProjectRequest(alike[0]);
        await asking.Read();
        return (asking.Found is not null, asking.Found is { CustomerRooms: null or { Count: 0 } } found ? found : null);
    }

    /// <summary>Nobody has worked in the room, unless it was this program.</summary>
    static bool IsOurs(CustomerRoomDTO made, CustomerRoomDTO own, RoomDesignDTO design) =>
        (made.CustomerRoomWalls is not { Count: > 0 } || made.WallsToVector().SequenceEqual(own.WallsToVector())) && (made.RoomDesigns ?? []).TrueForAll(stored => IsOurs(stored, design));

    static bool IsOurs(RoomDesignDTO made, RoomDesignDTO own) => made.CustomerRoomProducts is not { Count: > 0 } || own.Unanswered?.Contains(DesignMark.Of(made)) == true;
}
