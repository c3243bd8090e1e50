using Engine;

namespace Venmora.Workspace;

/// <summary>"VNHomePanel": the ways to begin, and the latest projects.</summary>
static class HomePanel
{
    public static SceneObject Make(WorkspaceParts parts) =>
        parts.Panels.VNHomePanel = Ui.Column("VNHomePanel", 24, RecentProjects.Make(parts)).Hidden();
}
