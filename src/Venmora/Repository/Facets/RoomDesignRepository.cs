using Engine;
using Venmora.Backend;

namespace Venmora;

/// <summary>The designs of the open project's rooms.</summary>
public sealed partial class RoomDesignRepository : RepositoryFacet
{
    /// <summary>Brings what is known of a room's designs up to date, where the backend answers.</summary>
    public async Steps GetDesignSelectedRoom(CustomerRoomDTO room, ProjectVM project)
    {
        var answer = await GetDesigns(room.Id, project.Id);
        room.RoomDesigns = answer.Record ?? room.RoomDesigns;
    }

    public async Steps<Answer<RoomDesignDTO>> CreateNewDesignSelectedRoom(int RoomId, int ProjectId, string DefaultDesignName, string Description)
    {
        var request = QVSConnectionPool.GenerateJsonRequest(QVS_URL.baseURL + QVS_URL.CREATE_ROOMDESIGN, new RoomDesignDTO
        {
            CustomerRoomId = RoomId, ProjectId = ProjectId, Title = DefaultDesignName, Description = Description
        }.ToJSON());
        await request;
        return new(request, request.Result<RoomDesignDTO>());
    }
}
