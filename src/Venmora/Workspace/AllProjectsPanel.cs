/*
 * Builds a hidden, scrolling column that has no rows yet, and both returns it and stores it in
 * parts.Panels, where others find it.
 */
using Engine;

namespace Venmora.Workspace;

/// <summary>"AllProjectsPanel": everybody's projects with their details.</summary>
static class AllProjectsPanel
{
    public static SceneObject Make(WorkspaceParts parts)
    {
        var list = new SceneObject("ProjectsPanel", new ScrollView()) { Rect = { Grow = 1 }, Children = { Ui.Column("ProjectDetailListContent", 0) } };
        return parts.Panels.AllProjectsPanel = Ui.Column("AllProjectsPanel", 16, list).Hidden();
    }
}
