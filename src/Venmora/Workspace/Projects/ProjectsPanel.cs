/*
 * Builds the page that lists the user's projects: a head with search and a button for a new
 * project, a row of views, a notice, the scrolling cards and a bar for selected ones. Make creates
 * the grid, the card generator and the previews and joins them; Head and Views add the controls
 * above the list. Much of what is built is also stored in the login script and the panel handler,
 * which later fill, switch and show it, so these assignments matter as much as the returned tree.
 */
using Engine;
using Venmora.Shell;

namespace Venmora.Workspace;

/// <summary>"ProjectsPanel": the user's projects, online and on this device.</summary>
static class ProjectsPanel
{
    public static SceneObject Make(WorkspaceParts parts)
    {
        var (login, panels) = (parts.Login, parts.Panels);
        // Kept in the login script and also given to the generator below as the place for its
        // cards, so both mean the same grid.
        var content = login.ProjectPanelContent = new SceneObject(
            "Content",
            new Grid
            {
                SmallestCell = 236,
                Spacing = 18,
                HeightShare = ProjectCard.PictureShare,
                CellHeight = ProjectCard.WordsHeight,
            }
        ).BesideBar();
        var previews = new ProjectPreviews();
        // The generator and the previews work together as components of the panel made below; the
        // generator holds the same previews object that is added there.
        login.ProjectCards = new ProjectCardGenerator
        {
            rootTransformForDetach = content,
            Panels = panels,
            Previews = previews,
        };
        var view = panels.ProjectListPanel = new SceneObject("ProjectListPanel", new ScrollView { RoomAtEnd = 32, Overhang = 6 })
        {
            Rect = { Grow = 1 },
            Children = { content },
        };
        // The notice is made with the list's view, so the view has to exist first.
        // ProjectOperations.GetProjects waits on this notice while it loads.
        var warning = Notice.Make("ProjectPanelWarning", view, out var notice);
        login.ProjectNotice = notice;

        // Held in a variable because the Arrange callback has to reach its padding later, when the
        // screen's shape is known.
        var column = new Column { Spacing = 16 };
        var panel = panels.ProjectsPanel = new SceneObject(
            "ProjectsPanel",
            login.ProjectCards,
            previews,
            column,
            new AdjustScreen { Arrange = shape => column.Padding = WorkspaceLayout.Around(shape, WorkspaceLayout.Margin(shape), 28) }
        )
        {
            Children =
            {
                Head(parts).BesideBar(),
                Views(parts).BesideBar(),
                warning.BesideBar(),
                view,
                SelectionBar.Make(
                    login.ProjectCards,
                    count => Texts.Of($"{count} proje seçili", count == 1 ? "1 project selected" : $"{count} projects selected"),
                    panels.ProjectDelete,
                    [view.Need<ScrollView>()]
                ),
            },
        }.Hidden();
        // The panel starts hidden and is listed here with the objects that belong to the project
        // list.
        panels.ProjectRelatedObjects.Add(panel);
        return panel;
    }

    static SceneObject Head(WorkspaceParts parts)
    {
        var search = Ui.Input("Search", icon: "search")
            .Says("Proje, müşteri veya e-posta ara", "Search project, customer or e-mail")
            .Sized(width: 300);
        parts.Panels.ProjectSearch = search.Need<TextInput>();
        // Each change of the text updates the content, without a button to start the search.
        parts.Panels.ProjectSearch.Changed += _ => parts.Login.UpdateContent();
        // Whoever opens the list has a name in mind.
        search.Add(new TakesFocus());
        (search.Rect.Yields, search.Rect.MinWidth) = (true, 200);
        // The label grows and so pushes the search and the button to the far end. The search is
        // 300 wide but may yield down to 200 where room is short.
        return Ui.Flow(
            "Head",
            12,
            Ui.Label("ProjectPanelText", "", TextStyle.Headline).Says("Projelerim", "My projects").Sized(grow: 1),
            search,
            Ui.Button("NewProject", "", ButtonKind.Primary, "plus", parts.Panels.OpenCreateProjectPanel).Says("Yeni proje", "New project")
        );
    }

    /// <summary>Where the projects come from, and what a search has found.</summary>
    static SceneObject Views(WorkspaceParts parts)
    {
        var (login, panels) = (parts.Login, parts.Panels);
        var views = new ToggleGroup();
        // Makes one segment of the switch. The last argument says what it stands for: false for
        // the server's projects, true for this device's, null for the offers.
        SceneObject View(string name, string icon, string turkish, string english, bool? local)
        {
            var toggle = new Toggle { Kind = ToggleKind.Segment, Group = views };
            // Set before the handler is attached, so building the page switches nothing. With
            // login.Local false the online segment starts on, and null equals neither value, so
            // the offers start off.
            toggle.SetQuietly(local == login.Local);
            toggle.Changed += on =>
            {
                // A segment that goes off reports a change as well. Only the one that goes on
                // acts, so a move from one view to another switches once.
                if (!on)
                    return;
                // A null value fails this pattern and leads to the offers, which open only if
                // login.Projects holds.
                if (local is { } here)
                    login.SwitchOnlineLocalProjects(here);
                else if (login.Projects)
                    login.SwitchProjectProposal();
            };
            return new SceneObject(
                name,
                toggle,
                new Row
                {
                    Padding = (14, 0),
                    Spacing = 8,
                    Justify = Align.Centre,
                }
            )
            {
                Children =
                {
                    Ui.Icon(icon, 16),
                    Ui.Label("Text", "", TextStyle.Body.Medium).Says(turkish, english),
                    Ui.Label("Number", "", TextStyle.Body, Palette.Ink3),
                },
            };
        }
        var online = View("OnlineProjects", "cloud", "Çevrimiçi", "Online", local: false);
        var local = View("LocalProjects", "device", "Bu cihazda", "On this device", local: true);
        var proposals = View("Proposals", "offer", "Teklifler", "Offers", local: null);
        // The login script keeps the three toggles, so it can reach them after the page is built.
        login.OnlineProjects = online.Need<Toggle>();
        login.LocalProjects = local.Need<Toggle>();
        login.ProposalsView = proposals.Need<Toggle>();
        var track = new SceneObject(
            "Views",
            new Image { Colour = Palette.Track, Radius = 8 },
            new Row
            {
                Padding = 3,
                Spacing = 2,
                Align = Align.Stretch,
            }
        )
        {
            Rect = { Height = Ui.Control },
        }.With(online, local, proposals);
        var found = Ui.Label("SearchMessages", "", colour: Palette.Ink2).Sized(height: Ui.Control);
        // Only the text component is kept; the label starts empty and is filled when a search has
        // something to say.
        panels.SearchMessages = found.Need<Text>();
        var all = panels.AllProjectsButton = Ui.Button("AllProjects", "", ButtonKind.Quiet, "users", panels.OpenAllProjectsPanel)
            .Says("Tüm projeler", "All projects");
        return Ui.Flow(
            "ViewRow",
            12,
            track,
            all,
            Ui.Space(),
            found,
            Ui.IconButton("Refresh", "refresh", "", login.Refresh).Says("Yenile", "Refresh")
        );
    }
}
