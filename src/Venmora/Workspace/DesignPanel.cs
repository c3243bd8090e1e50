/*
 * Builds the initially hidden panel with a heading for the chosen room, a warning and a scrolling
 * grid for design cards, and registers the parts with PanelHandler.
 */
using Engine;

namespace Venmora.Workspace;

/// <summary>"DesignPanel": the designs of the chosen room, and which room that is.</summary>
static class DesignPanel
{
    public static SceneObject Make(WorkspaceParts parts)
    {
        parts.Panels.DesignListPanel = new SceneObject("DesignListPanel", new ScrollView()) { Rect = { Grow = 1 }, Children = { new SceneObject("Content", new Grid()) } };
        parts.Panels.DesignPanelWarning = Ui.Empty("DesignPanelWarning", "palette", "", "").Hidden();
        var head = Ui.Column("DesignHead", 0, Ui.Row("SelectedRoom", 8, Ui.Label("SelectedRoomName", "", TextStyle.Title), Ui.Label("SelectedRoomType", "")));
        var panel = Ui.Column("DesignPanel", 16, head, parts.Panels.DesignPanelWarning, parts.Panels.DesignListPanel).Sized(grow: 1).Hidden();
        // The heading is registered beside the panel that contains it. AddRange appends, so
        // running Make again would leave the earlier objects in the list.
        parts.Panels.RoomDesignObjects.AddRange([panel, head]);
        return panel;
    }
}
