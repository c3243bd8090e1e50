/*
 * Builds the page of furnished rooms to start from: a title with a line below it, and a
 * SceneOperations list in a grid. A chosen row is opened by its Id through the panel handler. The
 * handler gets the list, and the list in turn holds the finished page, which starts hidden.
 */
using Engine;
using Venmora.Shell;
using Venmora.Showcases;

namespace Venmora.Workspace;

/// <summary>"SceneShowCasePanel": furnished rooms to start from.</summary>
static class ShowcasePanel
{
    public static SceneObject Make(WorkspaceParts parts)
    {
        var panels = parts.Panels;
        var list = new SceneOperations(
            CardLook.Page,
            new Grid
            {
                SmallestCell = 236,
                Spacing = 20,
                RowSpacing = 24,
                MostColumns = 4,
            }
        );
        // Set on the list's content, and on the head below, not on the page as a whole.
        list.SceneItemContent.BesideBar();
        list.Chosen += row => panels.OpenShowCase(row.Id);
        // The AdjustScreen callback needs this reference to renew the padding when it is given a
        // window shape.
        var column = new Column { Spacing = 20 };
        panels.Showcases = list;
        // Stored on the list and not on the handler, which reaches the page through Showcases.
        return list.SceneShowCasePanel = new SceneObject(
            "SceneShowCasePanel",
            column,
            new AdjustScreen { Arrange = shape => column.Padding = WorkspaceLayout.Around(shape, WorkspaceLayout.Margin(shape), 28) }
        )
        {
            Children =
            {
                Ui.Column(
                        "Head",
                        4,
                        Ui.Label("Title", "", TextStyle.Headline).Says("Vitrinler", "Showcases"),
                        Ui.Label("Line", "", TextStyle.Large, Palette.Ink2, lines: 0)
                            .Says(
                                "Döşenmiş bir odayla başlayın, dilediğinizi değiştirin.",
                                "Start from a furnished room and change what you like."
                            )
                    )
                    .BesideBar(),
                list.Object,
            },
        }.Hidden();
    }
}
