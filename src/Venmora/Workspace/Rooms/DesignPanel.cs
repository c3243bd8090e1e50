/*
 * Builds the panel with the designs of the chosen room: a head with the room's name and type, a
 * notice, the scrolling cards and a selection bar over them. The parts that change later are
 * stored on the panel handler as they are made, so it can fill in texts and show or hide them. The
 * steps depend on each other: the card generator needs the content object, the notice needs the
 * list panel, and the selection bar needs both the generator and the list's ScrollView.
 */
using Engine;
using Venmora.Shell;

namespace Venmora.Workspace;

/// <summary>"DesignPanel": the designs of the chosen room, and which room that is.</summary>
static class DesignPanel
{
    public static SceneObject Make(WorkspaceParts parts)
    {
        var panels = parts.Panels;
        var content = new SceneObject("Content", new DesignGrid { Spacing = 16 }).BesideBar();
        // This one component goes into the panel and into the selection bar, so the bar's count
        // and its delete button concern the cards listed here.
        panels.DesignCards = new RoomDesignCardGenerator { rootTransformForDetach = content, Panels = panels };
        panels.DesignListPanel = new SceneObject("DesignListPanel", new ScrollView { RoomAtEnd = 24, Overhang = 6 })
        {
            Rect = { Grow = 1 },
            Children = { content },
        };
        panels.DesignPanelWarning = Notice.Make("DesignPanelWarning", panels.DesignListPanel, out var notice);
        panels.DesignNotice = notice;
        var name = Ui.Label("SelectedRoomName", "", TextStyle.Heading).Keep(out Text nameText);
        // The smaller text gets the line height of a heading, so that it takes the same height as
        // the name beside it in the Flow.
        var details = Ui.Label("SelectedRoomType", "", TextStyle.Compact, Palette.Ink2)
            .Sized(height: TextStyle.Heading.Line)
            .Keep(out Text detailText);
        (panels.SelectedRoomName, panels.SelectedRoomType) = (nameText, detailText);
        var head = Ui.Row(
            "DesignHead",
            12,
            new SceneObject("SelectedRoom", new Flow { Spacing = 10, LineSpacing = -4 }).With(name, details).Sized(grow: 1),
            DownloadNote.Make(),
            panels.NewDesignButton = Ui.Button("NewDesign", "", icon: "plus", clicked: panels.OpenDesignCreatePanel)
                .Says("Yeni tasarım", "New design")
        );
        // Held in a variable because the AdjustScreen callback below sets its padding anew from
        // the window's shape: 24 in a tall window, 12 in the others.
        var column = new Column { Spacing = 12 };
        var panel = new SceneObject(
            "DesignPanel",
            panels.DesignCards,
            column,
            new AdjustScreen { Arrange = shape => column.Padding = WorkspaceLayout.Around(shape, shape == WindowShape.Tall ? 24 : 12, 16) }
        )
        {
            Children =
            {
                head.BesideBar(),
                panels.DesignPanelWarning.BesideBar(),
                panels.DesignListPanel,
                SelectionBar.Make(
                    panels.DesignCards,
                    count => Texts.Of($"{count} tasarım seçili", count == 1 ? "1 design selected" : $"{count} designs selected"),
                    panels.RoomDesignDelete,
                    [panels.DesignListPanel.Need<ScrollView>()]
                ),
            },
        }.Hidden();
        // The head sits inside the panel but is listed on its own as well, so what is done to
        // these objects reaches it directly too.
        panels.RoomDesignObjects.AddRange([panel, head]);
        return panel;
    }
}
