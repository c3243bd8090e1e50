using Engine;
using Venmora.Backend;
using Venmora.Products;

namespace Venmora;

// Designs on the backend as they are saved.
public sealed partial class RoomDesignRepository
{
    /// <summary>The stored designs of a room.</summary>
    public async Steps<Answer<List<RoomDesignDTO>>> GetDesigns(int room, int project)
    {
        var request = AskDesigns(room, project);
        await request;
        // They hold all that stands in the room.
        return new(request, await Task.Run(request.BareResult<List<RoomDesignDTO>>).InFrame());
    }

    internal static HttpRequest AskDesigns(int room, int project) =>
        QVSConnectionPool.GenerateJsonRequest(
            QVS_URL.baseURL + QVS_URL.GET_ROOMDESIGNS,
            new RoomDesignDTO { CustomerRoomId = room, ProjectId = project }.ToJSON(),
            "GET"
        );

    /// <summary>Registers a picture of the open design. The answer is the design, as after a save.</summary>
    public async Steps<Answer<RoomDesignDTO>> EditRoomDesign(ProjectImageDTO roomDesign)
    {
        var request = QVSConnectionPool.GenerateJsonRequest(QVS_URL.baseURL + QVS_URL.CREATE_IMAGE, roomDesign.ToJSON());
        await request;
        return await PostEditRoomDesignRequest(request, Repository.SelectedDesign ?? new());
    }

    /// <summary>Sends a design. The answer has it as it is stored now.</summary>
    public async Steps<Answer<RoomDesignDTO>> SaveRoomDesignCoroutine(RoomDesignDTO roomDesign)
    {
        var request = QVSConnectionPool.GenerateJsonRequest(QVS_URL.baseURL + QVS_URL.EDIT_ROOMDESIGN, Sent(roomDesign).ToJSON());
        await request;
        return await PostEditRoomDesignRequest(request, roomDesign);
    }

    /// <summary>The backend knows its objects by their names, and keeps the design's pictures itself.</summary>
    static RoomDesignDTO Sent(RoomDesignDTO design)
    {
        var sent = design.Twin();
        (sent.RoomDesignImages, sent.Unanswered) = (design.RoomDesignImages is null ? null : [], null);
        sent.CustomerRoomProducts = design.CustomerRoomProducts?.ConvertAll(record =>
        {
            var own = record.Twin();
            (own.Id, own.RoomDesignId) = (0, design.Id);
            return own;
        });
        return sent;
    }

    async Steps<Answer<RoomDesignDTO>> PostEditRoomDesignRequest(HttpRequest request, RoomDesignDTO sent)
    {
        var stored = await Task.Run(request.Result<RoomDesignDTO>).InFrame();
        if (stored is not null)
        {
            stored.CustomerRoomProducts = Matched(sent.CustomerRoomProducts ?? [], stored.CustomerRoomProducts ?? []);
            stored.RoomDesignImages ??= sent.RoomDesignImages;
            // Whoever has chosen it anew meanwhile takes its walls along from there too.
            if (Repository.SelectedDesign == sent)
                Repository.SelectedDesign = stored;
        }
        return new(request, stored);
    }

    /// <summary>
    /// The answer's records belong to the objects that the sent ones were made from, which get their ids. What the answer has beyond them
    /// is no longer in the room.
    /// </summary>
    static List<DesignObjectDTO> Matched(List<DesignObjectDTO> sent, List<DesignObjectDTO> stored)
    {
        var answers = stored.ToLookup(record => record.ClientObjectId);
        var taken = new HashSet<DesignObjectDTO>(ReferenceEqualityComparer.Instance);
        return sent.ConvertAll(record =>
        {
            // Members of different sets may have the same name.
            var open = answers[record.ClientObjectId].Where(answer => !taken.Contains(answer)).ToList();
            if ((open.Find(answer => answer.ProductUrl == record.ProductUrl) ?? open.FirstOrDefault()) is not { } answer)
                return record;
            taken.Add(answer);
            answer.SceneObject = record.SceneObject;
            if (record.SceneObject.OrNone()?.Get<ObjectProperties>() is not { } item)
                return answer;
            item.StoredId = answer.Id;
            if (answer.ProductId > 0 && answer.Owner is null)
                item.ProductId = answer.ProductId;
            return answer;
        });
    }
}
