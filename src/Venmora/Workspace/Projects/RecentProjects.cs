/*
 * Shows the newest projects on the home page, from the server when somebody is signed in and from
 * this device otherwise. Refresh is the one entry: it runs on enabling, on a change of user and
 * from the retry buttons, stops running routines and starts Load or LoadLocal. Load mixes in
 * projects that exist only here, and falls back to LoadLocal when the server gives nothing. The
 * head's visibility also carries a result: LoadLocal leaves it hidden when it found no projects,
 * and Load reads that.
 */
using System.Collections;
using Engine;
using Venmora.Backend;
using Venmora.Shell;

namespace Venmora.Workspace;

/// <summary>The home's latest projects, under its ways to begin. The home gives it the page's width and scrolls it.</summary>
sealed class RecentProjects : CardList
{
    /// <summary>
    /// The grid and Most both use these values and must agree. At a width of 1252, (1252 + 18) /
    /// 254 gives 5 cards in a row and so 15 in all; at 998 it gives 4, and 12 in all.
    /// </summary>
    const float SmallestCard = 236,
        Gap = 18;

    /// <summary>Fills whole rows of two, three or four, and three rows where more stand side by side.</summary>
    int Most => Math.Max(12, 3 * (int)((Object.Rect.Size.X + Gap) / (SmallestCard + Gap)));

    public required LoginScript Login { get; init; }
    public required ProjectPreviews Previews { get; init; }
    public required Notice Notice { get; init; }
    public required SceneObject Head { get; init; }

    public static SceneObject Make(WorkspaceParts parts)
    {
        var content = new SceneObject(
            "Content",
            new Grid
            {
                SmallestCell = SmallestCard,
                Spacing = Gap,
                HeightShare = ProjectCard.PictureShare,
                CellHeight = ProjectCard.WordsHeight,
            }
        );
        // One object serves as a component of the section and as the previews that each card is
        // given.
        var previews = new ProjectPreviews();
        var empty = Notice.Make("Notice", content, out var notice);
        // Declared before the head because the retry button refers to it, while the list needs the
        // finished head. The button reads the variable only on a click, when it has long been set.
        RecentProjects? recent = null;
        var head = Ui.Row(
            "Head",
            8,
            Ui.Label("Title", "", TextStyle.Title).Says("Son projeler", "Latest projects").Sized(grow: 1),
            Ui.Label("LocalTitle", "", TextStyle.Title).Says("Bu cihazdaki projeler", "Projects on this device").Sized(grow: 1),
            Ui.Button("Retry", "", ButtonKind.Quiet, "refresh", () => recent!.Refresh())
                .Says("Sunucuya yeniden bağlan", "Try the server again"),
            Ui.Button("All", "", ButtonKind.Quiet, clicked: parts.Panels.OpenProjectPanel).Says("Tümünü göster", "Show all")
        );
        // The button's words end where the cards below it end.
        head.Need<Row>().Padding = new Insets(0, 0, -14, 0);
        recent = new RecentProjects
        {
            rootTransformForDetach = content,
            Login = parts.Login,
            Previews = previews,
            Notice = notice,
            Head = head,
        };
        return new SceneObject("RecentProjects", recent, previews, new Column { Spacing = 12 }) { Children = { head, empty, content } };
    }

    protected override void OnEnabled()
    {
        Login.UserChanged += Refresh;
        Refresh();
    }

    /// <summary>
    /// Undoes the subscription of OnEnabled, so a disabled list no longer reacts to a change of
    /// user and enabling it again does not subscribe twice.
    /// </summary>
    protected override void OnDisabled() => Login.UserChanged -= Refresh;

    void Refresh()
    {
        Notice.Close();
        // A load still under way would otherwise go on and add its cards beside those of the new
        // one.
        StopRoutines();
        // Nobody has projects on the server who has not signed in.
        if (QVSConnectionPool.AccessToken.Length > 0)
        {
            ShowHead(local: false);
            Run(Load());
        }
        else
            Run(LoadLocal());
    }

    void ShowHead(bool local)
    {
        (Head.Shown, Head.Child("Title")!.Shown, Head.Child("LocalTitle")!.Shown) = (true, !local, local);
        // Retry makes sense only when device projects stand in for the server's, that is, for a
        // signed-in user whose request failed.
        Head.Child("Retry")!.Shown = local && QVSConnectionPool.AccessToken.Length > 0;
    }

    /// <summary>Without the server work goes on with what this device has.</summary>
    IEnumerator LoadLocal()
    {
        Clear();
        // Hidden until projects are found. With an empty list it stays hidden, which tells Load
        // that there was nothing to show.
        Head.Shown = false;
        var session = Repository.Current;
        yield return session.GetLocalProjects();
        if (session.LocalProjectList.Count == 0)
            yield break;
        ShowHead(local: true);
        foreach (var project in ProjectCardGenerator.NewestFirst(session.LocalProjectList, local: true).Take(Most))
            Put(
                new ProjectCard
                {
                    Project = project,
                    Local = true,
                    Panels = Login.Need<PanelHandler>(),
                    Previews = Previews,
                    Selectable = false,
                }.Make()
            );
    }

    IEnumerator Load()
    {
        // Eight waiting cards fill an empty list only. On a reload the old cards stay until the
        // new answer has been read.
        if (rootTransformForDetach.Children.Count == 0)
            for (var i = 0; i < 8; i++)
                rootTransformForDetach.Children.Add(ProjectCard.Waiting());
        var session = Repository.Current;
        var request = QVSConnectionPool.Client.Get(QVS_URL.PROJECT_LIST_DETAIL);
        yield return Notice.WaitFor(request, Refresh);
        // Read on another thread, so a long list does not hold up the screen.
        var reading = Task.Run(() => ProjectOperations.ReadProjects(request));
        yield return reading;
        // Fills LocalProjectList, so it has to finish before the list is searched below.
        yield return session.GetLocalProjects();
        Clear();
        // The server has never heard of these.
        var own = session.LocalProjectList.Where(project => project.Id < 0 && session.WaitsHere(project)).ToArray();
        // They get their time of change from this device, so that they take their proper place
        // among the server's when sorted.
        foreach (var project in own)
            project.Changed = ProjectCardGenerator.KeptAt(project);
        if (reading.Result is not { } projects)
        {
            Notice.Close();
            // Clears the list again and shows the device's projects. A head that is shown
            // afterwards means that there were some, and the error notice is left out.
            yield return LoadLocal();
            if (Head.Shown)
                yield break;
            ShowHead(local: false);
            Notice.SayFailed("Son projeler yüklenemedi.", "The latest projects could not be loaded.", request.Reason(), Refresh);
        }
        else if (projects.Count + own.Length == 0)
            Notice.Say(
                "folder",
                Texts.Of("Henüz proje yok", "No projects yet"),
                QVSConnectionPool.UserType == "User"
                    ? Texts.Of("İlk odanızla başlayın.", "Begin with your first room.")
                    : Texts.Of("Müşteriniz için ilk projeyi oluşturun.", "Create the first one for your customer.")
            );
        else
        {
            Notice.Close();
            // Sorted before the cut, so the newest remain whichever side they come from. A
            // negative id marks a card as local.
            foreach (var project in projects.Concat(own).OrderByDescending(project => project.Changed).Take(Most))
                Put(
                    new ProjectCard
                    {
                        Project = project,
                        Local = project.Id < 0,
                        WaitsHere = session.WaitsHere(project),
                        Panels = Login.Need<PanelHandler>(),
                        Previews = Previews,
                        Selectable = false,
                        TellsLastChange = true,
                    }.Make()
                );
        }
        if (!session.IsSaving)
            yield break;
        // Looks again each frame until saving ends, then loads anew so that the cards show the
        // state after it. Should another save be running by then, the new Load waits in the same
        // way.
        while (session.IsSaving)
            yield return null;
        yield return Load();
    }
}
