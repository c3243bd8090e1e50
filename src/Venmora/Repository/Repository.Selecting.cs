using Venmora.Backend;

namespace Venmora;

public sealed partial class Repository
{
    /// <summary>
    /// Chooses what the designer is to open. Every card and every new design comes this way, so that no switch keeps what an earlier
    /// visit left in it.
    /// </summary>
    public void Select(ProjectVM? project, CustomerRoomDTO? room, RoomDesignDTO? design, bool local = false)
    {
        (SelectedProject, SelectedRoom, SelectedDesign) = (project, room, design);
        Project = isPro = true;
        ShowCase = Proposal = false;
        VenmoraConfiguration.ARMode = false;
        localProject = local;
        isBasicProProjLoad = room?.CustomerRoomWalls is { Count: > 0 };
    }
}
