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

    /// <summary>The design that was asked for last, while nobody has answered: the backend may have made it.</summary>
    (int Room, string Title)? unheard;

    internal bool IsUnheard(int room, string title) => unheard == (room, title);

    /// <summary>Makes a design.</summary>
    public async Steps<Answer<RoomDesignDTO>> CreateNewDesignSelectedRoom(
        int RoomId,
        int ProjectId,
        string DefaultDesignName,
        string Description
    )
    {
        if (unheard == (RoomId, DefaultDesignName))
        {
            var listing = await GetDesigns(RoomId, ProjectId);
            if (listing.Record is not { } designs)
                return new(listing.Request, null);
            if (designs.Find(design => design.Title == DefaultDesignName && SavedWork.IsUntouched(design)) is { } earlier)
            {
                unheard = null;
                earlier.Description = Description;
                return new(listing.Request, earlier);
            }
        }
        unheard = (RoomId, DefaultDesignName);
        var request = QVSConnectionPool.GenerateJsonRequest(
            QVS_URL.baseURL + QVS_URL.CREATE_ROOMDESIGN,
            new RoomDesignDTO
            {
                CustomerRoomId = RoomId,
                ProjectId = ProjectId,
                Title = DefaultDesignName,
                Description = Description,
            }.ToJSON()
        );
        await request;
        var made = request.Result<RoomDesignDTO>();
        if (made is not null || !request.IsUnheard())
            unheard = null;
        return new(request, made);
    }
}
