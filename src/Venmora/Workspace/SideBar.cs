using Engine;

namespace Venmora.Workspace;

/// <summary>"TopMask": the workspace's places, and who is signed in.</summary>
static class SideBar
{
    public static SceneObject Make(WorkspaceParts parts) =>
        parts.Panels.TopMask = new SceneObject("TopMask", new Image { Colour = Palette.Ground }, new Column { Padding = 16 }).Hidden();
}
