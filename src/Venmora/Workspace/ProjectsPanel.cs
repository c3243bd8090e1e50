/*
 * Builds the hidden project list panel, with an empty-state warning above a scrolling grid, and
 * stores its parts in the login script and the panel handler for later use.
 */
using Engine;

namespace Venmora.Workspace;

/// <summary>"ProjectsPanel": the user's projects, online and on this device.</summary>
static class ProjectsPanel
{
    public static SceneObject Make(WorkspaceParts parts)
    {
        var content = parts.Login.ProjectPanelContent = new SceneObject("Content", new Grid { SmallestCell = 236, Spacing = 16 });
        parts.Panels.ProjectListPanel = new SceneObject("ProjectListPanel", new ScrollView()) { Rect = { Grow = 1 }, Children = { content } };
        parts.Panels.ProjectPanelWarning = Ui.Empty("ProjectPanelWarning", "folder", "", "").Hidden();
        var panel = parts.Panels.ProjectsPanel = Ui.Column("ProjectsPanel", 16, parts.Panels.ProjectPanelWarning, parts.Panels.ProjectListPanel).Hidden();
        // Listed here so that it is handled together with the other objects of the project list.
        parts.Panels.ProjectRelatedObjects.Add(panel);
        return panel;
    }
}
