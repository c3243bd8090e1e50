using Engine;

namespace Venmora.Workspace;

/// <summary>"AddNewDesignPanel": asks for a new design of the selected room.</summary>
static class NewDesignPanel
{
    public static SceneObject Make(WorkspaceParts parts) => parts.Panels.AddNewDesignPanel = new SceneObject("AddNewDesignPanel").Hidden();
}
