using System.Collections;
using Engine;
using Venmora.Backend;
using Venmora.Shell;

namespace Venmora;

/// <summary>The designs of the open project's rooms.</summary>
public sealed partial class RoomDesignRepository : RepositoryFacet
{
    /// <summary>Brings what is known of a room's designs up to date. The last value tells whether the backend has answered.</summary>
    public IEnumerator GetDesignSelectedRoom(CustomerRoomDTO room, ProjectVM project)
    {
        var asking = Repository.Run(GetDesigns(room.Id, project.Id));
        yield return asking;
        if (asking.Last is List<RoomDesignDTO> designs) room.RoomDesigns = designs;
        yield return asking.Last is not null;
    }

    /// <summary>The design that was asked for last, while nobody has answered: the backend may have made it.</summary>
    (int Room, string Title)? unheard;

    /// <summary>Makes a design. The last value is the design, or a text that says why there is none.</summary>
    public IEnumerator CreateNewDesignSelectedRoom(int RoomId, int ProjectId, string DefaultDesignName, string Description)
    {
        if (unheard == (RoomId, DefaultDesignName))
        {
            var listing = AskDesigns(RoomId, ProjectId);
            yield return listing;
            var reading = Task.Run(listing.BareResult<List<RoomDesignDTO>>);
            yield return reading;
            if (reading.Result is not { } designs)
            {
                yield return Refused(listing);
                yield break;
            }
            if (designs.Find(design => design.Title == DefaultDesignName && IsUntouched(design)) is { } earlier)
            {
                unheard = null;
                earlier.Description = Description;
                yield return earlier;
                yield break;
            }
        }
        unheard = (RoomId, DefaultDesignName);
        var request = QVSConnectionPool.GenerateJsonRequest(QVS_URL.baseURL + QVS_URL.CREATE_ROOMDESIGN, new RoomDesignDTO
        {
            CustomerRoomId = RoomId, ProjectId = ProjectId, Title = DefaultDesignName, Description = Description
        }.ToJSON());
        yield return request;
        if (!request.NotReached()) unheard = null;
        if (request.Result<RoomDesignDTO>() is { } made) yield return made;
        else yield return Refused(request);
    }

    /// <summary>This user has made it, and nobody has saved anything there.</summary>
    static bool IsUntouched(RoomDesignDTO design) =>
        (design.CreatorId is null || design.CreatorId == QVSConnectionPool.UserID) && design.CustomerRoomProducts is not { Count: > 0 };

    string Refused(HttpRequest request)
    {
        Repository.TakeRefusal(request);
        return request.Failure("Tasarım oluşturulamadı.", "The design was not created.");
    }
}
