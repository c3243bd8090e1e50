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
        parts.Panels.ProjectHead = controller;
        parts.Panels.RoomRelatedObjects.AddRange([head, line]);
        var rooms = RoomsPanel.Make(parts);
        var designs = DesignPanel.Make(parts);
        var layout = new ProjectLayout { Rooms = rooms, RoomList = parts.Panels.RoomCards.rootTransformForDetach, Designs = designs };
        return new SceneObject("ProjectPage", new Column(),
            new AdjustScreen { Arrange = shape => head.Need<Column>().Padding = new Insets(WorkspaceLayout.Margin(shape), 16, WorkspaceLayout.Margin(shape), 18) })
        {
            Children = { head, line, new SceneObject("Body", layout) { Rect = { Grow = 1 }, Children = { rooms, designs } } }
        };
    }
}
