using Engine;

namespace Venmora.Workspace;

/// <summary>"AddNewRoomPanel": asks for a new room of the selected project.</summary>
static class NewRoomPanel
{
    public static SceneObject Make(WorkspaceParts parts) => parts.Panels.AddNewRoomPanel = new SceneObject("AddNewRoomPanel").Hidden();
}
