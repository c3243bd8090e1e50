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

    /// <summary>Makes a design. The last value is the design, or a text that says why there is none.</summary>
    public IEnumerator CreateNewDesignSelectedRoom(int RoomId, int ProjectId, string DefaultDesignName, string Description)
    {
        var request = QVSConnectionPool.GenerateJsonRequest(QVS_URL.baseURL + QVS_URL.CREATE_ROOMDESIGN, new RoomDesignDTO
        {
            CustomerRoomId = RoomId, ProjectId = ProjectId, Title = DefaultDesignName, Description = Description
        }.ToJSON());
        yield return PostNewRoomDesignRequest(request);
    }

    IEnumerator PostNewRoomDesignRequest(HttpRequest request)
    {
        yield return request;
        if (request.Result<RoomDesignDTO>() is { } made) yield return made;
        else
        {
            Repository.TakeRefusal(request);
            yield return request.Failure("Tasarım oluşturulamadı.", "The design was not created.");
        }
    }
}
