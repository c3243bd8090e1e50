/*
 * Builds the panel with the rooms of a project: a head with the button for a new room, a notice
 * and the scrolling cards. What changes later is stored on the panel handler, and the panel itself
 * joins RoomRelatedObjects, hidden at first.
 */
using Engine;
using Venmora.Shell;

namespace Venmora.Workspace;

/// <summary>"RoomsPanel": the rooms of the selected project.</summary>
static class RoomsPanel
{
    public static SceneObject Make(WorkspaceParts parts)
    {
        var panels = parts.Panels;
        var content = new SceneObject("Content", new Grid());
        // It fills the content object but is a component of the outer panel, so both have to share
        // this instance.
        panels.RoomCards = new RoomCardGenerator { rootTransformForDetach = content, Panels = panels };
        panels.RoomListPanel = new SceneObject("RoomListPanel", new ScrollView { Overhang = 6 })
        {
            Rect = { Grow = 1 },
            Children = { content },
        };
        panels.RoomPanelWarning = Notice.Make("RoomPanelWarning", panels.RoomListPanel, out var notice);
        panels.RoomNotice = notice;
        var head = Ui.Row(
            "Head",
            8,
            Ui.Label("Title", "", TextStyle.Heading).Says("Odalar", "Rooms").Sized(grow: 1),
            panels.NewRoomButton = Ui.Button("NewRoom", "", ButtonKind.Quiet, "plus", panels.OpenRoomCreatePanel).Says("Oda", "Room")
        );
        // The column below starts at the margin less RoomCard.Inset, and this adds the inset back:
        // the title stands exactly at the margin, while the cards begin one inset before it.
        head.Need<Row>().Padding = new Insets(RoomCard.Inset, 0, 0, 0);
        head.Rect.Height = Ui.Control;
        var column = new Column { Spacing = 8 };
        var panel = new SceneObject(
            "RoomsPanel",
            panels.RoomCards,
            column,
            new AdjustScreen { Arrange = shape => column.Padding = new Insets(WorkspaceLayout.Margin(shape) - RoomCard.Inset, 16, 12, 0) }
        )
        {
            Children = { head, panels.RoomPanelWarning, panels.RoomListPanel },
        }.Hidden();
        panels.RoomRelatedObjects.Add(panel);
        return panel;
    }
}
