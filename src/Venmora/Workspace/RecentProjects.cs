/*
 * Shows a signed-in user's twelve most recently changed projects on the home page. Make builds the
 * section; enabling it subscribes Refresh to changes of the user and runs it once. Refresh hides
 * everything for somebody signed out, and otherwise starts Load, which fetches the projects and
 * ends with cards, a hint or an error.
 */
using System.Collections;
using Engine;
using Venmora.Backend;
using Venmora.Shell;

namespace Venmora.Workspace;

/// <summary>The home's latest projects, under its ways to begin. The home gives it the page's width and scrolls it.</summary>
sealed class RecentProjects : CardList
{
    /// <summary>Fills whole rows of two, three or four.</summary>
    const int Most = 12;

    public required LoginScript Login { get; init; }
    public required ProjectPreviews Previews { get; init; }
    public required Notice Notice { get; init; }

    public static SceneObject Make(WorkspaceParts parts)
    {
        var content = new SceneObject("Content",
            new Grid { SmallestCell = 236, Spacing = 18, HeightShare = ProjectCard.PictureShare, CellHeight = ProjectCard.WordsHeight });
        var previews = new ProjectPreviews();
        var empty = Notice.Make("Notice", content, out var notice);
        var recent = new RecentProjects { rootTransformForDetach = content, Login = parts.Login, Previews = previews, Notice = notice };
        var head = Ui.Row("Head", 8, Ui.Label("Title", "", TextStyle.Title).Says("Son projeler", "Latest projects").Sized(grow: 1),
            Ui.Button("All", "", ButtonKind.Quiet, clicked: parts.Panels.OpenProjectPanel).Says("Tümünü göster", "Show all"));
        // The button's words end where the cards below it end.
        head.Need<Row>().Padding = new Insets(0, 0, -14, 0);
        return new SceneObject("RecentProjects", recent, previews, new Column { Spacing = 12 }) { Children = { head, empty, content } };
    }

    protected override void OnEnabled()
    {
        Login.UserChanged += Refresh;
        Refresh();
    }

    /// <summary>
    /// Pairs with the subscription in OnEnabled, so that enabling again does not make Refresh run
    /// twice per change.
    /// </summary>
    protected override void OnDisabled() => Login.UserChanged -= Refresh;

    void Refresh()
    {
        // Nobody has projects who has not signed in.
        var signedIn = QVSConnectionPool.AccessToken.Length > 0;
        Notice.Close();
        // The head is found by its name, so the name given in Make has to stay "Head". Signed out,
        // both head and grid disappear.
        Object.Child("Head")!.Shown = rootTransformForDetach.Shown = signedIn;
        // Stops an earlier load first, also on signing out, so its late answer cannot put cards
        // into the list.
        StopRoutines();
        if (signedIn) Run(Load());
    }

    IEnumerator Load()
    {
        // Placeholders go into an empty list only; a reload keeps the old cards until Clear below.
        if (rootTransformForDetach.Children.Count == 0)
            for (var i = 0; i < 8; i++) rootTransformForDetach.Children.Add(ProjectCard.Waiting());
        var request = QVSConnectionPool.Client.Get(QVS_URL.PROJECT_LIST_DETAIL);
        yield return Notice.WaitFor(request, Refresh);
        var reading = Task.Run(() => ProjectOperations.ReadProjects(request));
        yield return reading;
        Clear();
        // Null means that the request failed and offers a retry through Refresh; an empty list is
        // a proper answer and gets a hint that depends on the type of user.
        if (reading.Result is not { } projects)
            Notice.SayFailed("Son projeler yüklenemedi.", "The latest projects could not be loaded.", Refresh);
        else if (projects.Count == 0)
            Notice.Say("folder", Texts.Of("Henüz proje yok", "No projects yet"), QVSConnectionPool.UserType == "User"
                ? Texts.Of("İlk odanızla başlayın.", "Begin with your first room.") : Texts.Of("Müşteriniz için ilk projeyi oluşturun.", "Create the first one for your customer."));
        else
        {
            Notice.Close();
            // Sorting comes before the cut: of 20 projects the 12 changed last are shown, newest
            // first.
            foreach (var project in projects.OrderByDescending(project => project.Changed).Take(Most))
                Put(new ProjectCard { Project = project, Panels = Login.Need<PanelHandler>(), Previews = Previews, Selectable = false, TellsLastChange = true }.Make());
        }
    }
}
