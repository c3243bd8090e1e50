/*
 * Builds a plain rooms panel, hidden at first, with an empty-state message above a scrolling
 * column, and leaves the list, the message and the panel with the panel handler for later use.
 */
using Engine;

namespace Venmora.Workspace;

/// <summary>"RoomsPanel": the rooms of the selected project.</summary>
static class RoomsPanel
{
    public static SceneObject Make(WorkspaceParts parts)
    {
        parts.Panels.RoomListPanel = new SceneObject("RoomListPanel", new ScrollView()) { Rect = { Grow = 1 }, Children = { Ui.Column("Content", 12) } };
        parts.Panels.RoomPanelWarning = Ui.Empty("RoomPanelWarning", "plan", "", "").Hidden();
        var panel = Ui.Column("RoomsPanel", 16, parts.Panels.RoomPanelWarning, parts.Panels.RoomListPanel).Hidden();
        parts.Panels.RoomRelatedObjects.Add(panel);
        return panel;
    }
}
