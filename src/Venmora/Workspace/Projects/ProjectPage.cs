/*
 * Builds the page of one project from a head, a dividing line, and a body with rooms, designs and
 * the selection bar. Make stores the head's controller in the shared panels and hands the pieces
 * to ProjectLayout, which arranges the body. Head, line and selection bar start hidden and are
 * listed in RoomRelatedObjects.
 */
using Engine;
using Venmora.Shell;

namespace Venmora.Workspace;

/// <summary>One project: its rooms beside the designs of the chosen one. The page itself is always shown; its parts come and go.</summary>
static class ProjectPage
{
    public static SceneObject Make(WorkspaceParts parts)
    {
        var head = ProjectHead.Make(parts.Panels, out var controller).Hidden();
        var line = Ui.Line().Hidden();
        var panels = parts.Panels;
        panels.ProjectHead = controller;
        // Both panels are made before the selection bar, which reads the room cards, the design
        // cards and the two list panels from the shared panels while it is built.
        var rooms = RoomsPanel.Make(parts);
        var designs = DesignPanel.Make(parts);
        // The bar of the ticked rooms is wider than their list.
        var selection = SelectionBar
            .Make(
                panels.RoomCards,
                count => Texts.Of($"{count} oda seçili", count == 1 ? "1 room selected" : $"{count} rooms selected"),
                panels.RoomDelete,
                [panels.RoomListPanel.Need<ScrollView>(), panels.DesignListPanel.Need<ScrollView>()],
                panels.MakeOfferButton(),
                yieldsTo: panels.DesignCards
            )
            .Hidden();
        panels.RoomRelatedObjects.AddRange([head, line, selection]);
        var layout = new ProjectLayout
        {
            Rooms = rooms,
            RoomList = panels.RoomCards.rootTransformForDetach,
            Designs = designs,
        };
        // Arrange sets the head's padding from the screen's shape; the margin varies with it,
        // while 16 and 18 stay fixed.
        return new SceneObject(
            "ProjectPage",
            new Column(),
            new AdjustScreen
            {
                Arrange = shape =>
                    head.Need<Column>().Padding = new Insets(WorkspaceLayout.Margin(shape), 16, WorkspaceLayout.Margin(shape), 18),
            }
        )
        {
            Children =
            {
                head,
                line,
                new SceneObject("Body", layout) { Rect = { Grow = 1 }, Children = { rooms, designs, selection } },
            },
        };
    }
}
