using Engine;
using Newtonsoft.Json.Linq;
using Venmora.Backend;

namespace Venmora.Workspace;

public static class CustomerRoomDesignMapper
{
    /// <summary>A design out of an answer of the backend. Of its times the answer has only that of its making.</summary>
    public static RoomDesignDTO MapToCustomerRoomDesign(JObject design) =>
        new()
        {
            Id = (int?)design["Id"] ?? 0,
            ProjectId = (int?)design["ProjectId"] ?? 0,
            Title = (string?)design["Title"],
            Description = (string?)design["Description"],
            ModifyDate = WrittenDate.Moment((string?)design["CreateDate"]) ?? default,
            CustomerRoomProducts = design["CustomerRoomProducts"] is { } placed
                ? RecordJson.Read<List<DesignObjectDTO>>(placed.ToString())
                : null,
        };

    /// <param name="latest">It was changed last, and its card says more.</param>
    public static SceneObject MapFromCustomerRoomDesign(RoomDesignDTO design, CustomerRoomDTO room, bool latest, PanelHandler panels) =>
        new DesignCard
        {
            Design = design,
            Room = room,
            Latest = latest,
            Local = Repository.Current.localProject,
            Panels = panels,
        }.Make();
}
