using Engine;
using Venmora.Backend;

namespace Venmora.Workspace;

public static class CustomerRoomDesignMapper
{
    /// <param name="latest">It was changed last, and its card says more.</param>
    public static SceneObject MapFromCustomerRoomDesign(RoomDesignDTO design, CustomerRoomDTO room, bool latest, PanelHandler panels) =>
        new DesignCard { Design = design, Room = room, Latest = latest, Panels = panels }.Make();
}
