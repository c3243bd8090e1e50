using Engine;

namespace Venmora.Workspace;

/// <summary>One project: its rooms beside the designs of the chosen one. The page itself is always shown; its parts come and go.</summary>
static class ProjectPage
{
    public static SceneObject Make(WorkspaceParts parts) =>
        new("ProjectPage", new Row { Align = Align.Stretch }) { Children = { RoomsPanel.Make(parts), DesignPanel.Make(parts) } };
}
