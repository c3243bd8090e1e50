/*
 * Builds the page with everybody's projects, hidden at first, and hands its working parts to the
 * PanelHandler: the card generator, the search field, the notice and the line for search results.
 * Typing then runs from the input's Changed event to the handler's search, which filters the cards
 * below the content object and writes into that line.
 */
using Engine;
using Venmora.Shell;

namespace Venmora.Workspace;

/// <summary>"AllProjectsPanel": everybody's projects with their details.</summary>
static class AllProjectsPanel
{
    public static SceneObject Make(WorkspaceParts parts)
    {
        var panels = parts.Panels;
        var content = new SceneObject(
            "ProjectDetailListContent",
            new Grid { Columns = 1, CellHeight = ProjectDetailCard.Height }
        ).BesideBar();
        // The search reads the children of this same object as the list of cards, and expects a
        // ProjectDetailCard on each, so nothing else may be put directly beneath it.
        panels.ProjectDetails = new ProjectDetailCardGenerator { rootTransformForDetach = content, Panels = panels };
        var search = Ui.Input("Search", icon: "search")
            .Says("Ad, müşteri, telefon veya tarih ara", "Search name, customer, phone or date")
            .Sized(width: 320)
            .Keep(out TextInput input);
        panels.AllProjectsSearch = input;
        (search.Rect.Yields, search.Rect.MinWidth) = (true, 200);
        search.Add(new TakesFocus());
        // Each change of the text filters again; there is no button to start the search.
        input.Changed += _ => panels.SearchDetailedProjectsByProjectCode();
        var list = new SceneObject("ProjectsPanel", new ScrollView { RoomAtEnd = 24, Overhang = 6 })
        {
            Rect = { Grow = 1 },
            Children = { content },
        };
        var warning = Notice.Make("Warning", list, out var notice);
        panels.AllProjectsNotice = notice;

        // Kept in a variable because AdjustScreen sets its padding again to suit the window's
        // shape.
        var column = new Column { Spacing = 8 };
        return panels.AllProjectsPanel = new SceneObject(
            "AllProjectsPanel",
            panels.ProjectDetails,
            column,
            new ClosesOnEscape { Close = panels.BackToProjects },
            new AdjustScreen { Arrange = shape => column.Padding = WorkspaceLayout.Around(shape, WorkspaceLayout.Margin(shape), 16) }
        )
        {
            Children =
            {
                ProjectHead.BackToList(panels),
                Ui.Flow(
                        "Head",
                        12,
                        Ui.Label("Title", "", TextStyle.Headline).Says("Tüm projeler", "All projects").Sized(grow: 1),
                        Ui.Label("AllSearchMessages", "", colour: Palette.Ink2).Sized(height: Ui.Control).Keep(out Text found),
                        search
                    )
                    .BesideBar(),
                warning.BesideBar(),
                list,
            },
        }
            .Hidden()
            .Finding(panels, found);
    }

    /// <summary>
    /// The text for the results is declared within the return statement that builds the panel and
    /// is out of scope after it, so it is handed over by this last call of the chain. Returning the
    /// panel lets the same statement store it in AllProjectsPanel.
    /// </summary>
    static SceneObject Finding(this SceneObject panel, PanelHandler panels, Text found)
    {
        panels.AllSearchMessages = found;
        return panel;
    }
}
