using Engine;

namespace Venmora.Workspace;

/// <summary>"CreateProjectPanel": asks for a new project with its customer.</summary>
static class CreateProjectPanel
{
    public static SceneObject Make(WorkspaceParts parts) => parts.Panels.CreateProjectPanel = new SceneObject("CreateProjectPanel").Hidden();
}
