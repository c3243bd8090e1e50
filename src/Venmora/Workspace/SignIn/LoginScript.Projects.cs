using System.Globalization;
using Engine;
using Venmora.Backend;
using Venmora.Shell;

namespace Venmora.Workspace;

public sealed partial class LoginScript
{
    HashSet<(int Id, bool Local)> selectedBefore = [];
    float offsetBefore;
    int listLoads;
    Routine? loading;
    bool withoutConnection;

    /// <summary>Why the server's projects are missing.</summary>
    string? failure;

    /// <summary>Holds the cards of online projects, local projects and proposals; which of them are shown makes the list.</summary>
    public SceneObject ProjectPanelContent { get; set; } = null!;
    public ProjectCardGenerator ProjectCards { get; set; } = null!;
    public Toggle OnlineProjects { get; set; } = null!;
    public Toggle LocalProjects { get; set; } = null!;
    public Notice ProjectNotice { get; set; } = null!;

    /// <summary>The cards of each kind; a card is in one list, once.</summary>
    public List<SceneObject> ProjectList { get; } = [];
    public List<SceneObject> LocalProjectList { get; } = [];
    public List<SceneObject> ProposalList { get; } = [];

    /// <summary>The list shows projects, not proposals.</summary>
    public bool Projects { get; set; } = true;

    /// <summary>The list shows the projects of this device.</summary>
    public bool Local { get; set; }

    ScrollView ProjectView => Panels.ProjectListPanel.Need<ScrollView>();

    /// <summary>Empties the lists before they are asked for anew. The next list takes over place and selection of this one.</summary>
    public void RefreshProjectContent()
    {
        listLoads++;
        loading?.Stop();
        if (ProjectList.Count + LocalProjectList.Count > 0)
        {
            offsetBefore = ProjectView.Offset;
            selectedBefore =
            [
                .. ProjectPanelContent
                    .Children.Select(card => card.Get<ProjectCard>())
                    .OfType<ProjectCard>()
                    .Where(card => card.Selector.IsCardSelected)
                    .Select(card => (card.Project.Id, card.Local)),
            ];
        }
        ProjectCards.Clear();
        ProjectList.Clear();
        LocalProjectList.Clear();
        ProposalList.Clear();
        Projects = true;
        ProjectNotice.Close();
    }

    /// <summary>Without a connection the list begins with what is on this device, until there is one again.</summary>
    public void FollowConnection()
    {
        if (!Reachability.IsReachable)
            Local = withoutConnection = true;
        else if (withoutConnection)
            Local = withoutConnection = false;
    }

    /// <summary>Asks for the projects anew.</summary>
    public void RefreshProjects()
    {
        RefreshProjectContent();
        for (var i = 0; i < 8; i++)
            ProjectPanelContent.Children.Add(ProjectCard.Waiting());
        loading = Run(ProjectOperations.GetProjects(listLoads));
    }

    /// <summary>Whether nobody has emptied the list or asked for it again since.</summary>
    public bool IsLatest(int load) => load == listLoads;

    /// <summary>Shows the server's projects and those of this device.</summary>
    /// <param name="request">Tells why the server has not given any.</param>
    public void TakeProjects(List<ProjectDTO>? projects, HttpRequest request)
    {
        // Offers may have arrived before.
        foreach (var card in ProjectPanelContent.Children)
            if (!ProposalList.Contains(card))
                card.Destroy();
        OpenLocalProjects();
        if (projects is not null)
            ProjectOperations.GenerateProjectUIElement(projects);
        failure = projects is null ? request.Reason() : null;
        foreach (var item in ProjectPanelContent.Children)
            if (item.Get<ProjectCard>() is { } card && selectedBefore.Contains((card.Project.Id, card.Local)))
                card.Selector.IsCardSelected = true;
        UpdateContent();
        Object.World!.Interface.Arrange();
        ProjectView.Offset = offsetBefore;
    }

    /// <summary>Makes the cards of this device's projects.</summary>
    public void OpenLocalProjects() =>
        LocalProjectList.AddRange(ProjectCards.GenerateLocalProjectCards(Repository.Current.LocalProjectList));

    /// <summary>Shows the projects of this device, or those of the server.</summary>
    public void SwitchOnlineLocalProjects(bool local)
    {
        Projects = true;
        Local = local;
        UpdateContent();
        ProjectView.Offset = 0;
    }

    /// <summary>Shows the cards of the chosen list that the search finds.</summary>
    public void UpdateContent()
    {
        OnlineProjects.SetQuietly(Projects && !Local);
        LocalProjects.SetQuietly(Projects && Local);
        ProposalsView.SetQuietly(!Projects);
        Tell(found: Panels.SearchProjectsByProjectCode());
    }

    void Tell(int found)
    {
        Number(OnlineProjects, ProjectList.Count);
        Number(LocalProjects, LocalProjectList.Count);
        Number(ProposalsView, ProposalList.Count);
        ProposalsView.Object.Shown = PanelHandler.SignedIn;
        var list =
            !Projects ? ProposalList
            : Local ? LocalProjectList
            : ProjectList;
        if (found > 0)
            ProjectNotice.Close();
        else if (!Projects && list.Count == 0)
            TellAboutProposals();
        else if (list.Count > 0)
            ProjectNotice.Say(
                "search",
                Texts.Of($"“{Panels.ProjectSearch.Text}” bulunamadı", $"Nothing found for “{Panels.ProjectSearch.Text}”"),
                Projects
                    ? Texts.Of(
                        "Proje, müşteri ya da sorumlu adıyla arayın.",
                        "Search by the name of the project, its customer or its owner."
                    )
                    : Texts.Of("Teklif numarası ya da müşteri adıyla arayın.", "Search by the offer's number or its customer."),
                Ui.Button("Clear", Texts.Of("Aramayı temizle", "Clear search"), clicked: () => Panels.ProjectSearch.Text = "")
            );
        else if (!Local && failure is { } why)
            ProjectNotice.SayFailed("Projeler listelenirken hata oluştu.", "The projects could not be listed.", why, RefreshProjects);
        else if (Local && Repository.Current.LocalProjectsError is { Length: > 0 } unreadable)
            ProjectNotice.Say(
                "warning",
                Texts.Of("Bu cihazdaki projeler okunamıyor", "The projects on this device cannot be read"),
                Path.Exists(unreadable)
                    ? Texts.Of(
                        $"Hiçbir şey değiştirilmedi. Onarın ya da başka bir yere taşıyın: {unreadable}",
                        $"Nothing was changed. Mend it or move it elsewhere: {unreadable}"
                    )
                    : Texts.Of(
                        $"Klasörleri şu anda yok. Sürücüsünü bağlayıp yeniden deneyin: {unreadable}",
                        $"Their folder is not there at the moment. Connect its drive and try again: {unreadable}"
                    ),
                Ui.Button("Again", Texts.Of("Yeniden dene", "Try again"), icon: "refresh", clicked: RefreshProjects)
            );
        else if (Local)
            ProjectNotice.Say(
                "device",
                Texts.Of("Bu cihazda proje yok", "No projects on this device"),
                Texts.Of(
                    "Tasarımcıda kaydedilen projeler burada da saklanır.",
                    "Projects that are saved in the designer are kept here as well."
                )
            );
        else
            ProjectNotice.Say(
                "folder",
                Texts.Of("Henüz proje yok", "No projects yet"),
                QVSConnectionPool.UserType == "User"
                    ? Texts.Of("İlk odanızla başlayın.", "Begin with your first room.")
                    : Texts.Of("İlk projenizi müşterinizin adıyla oluşturun.", "Begin the first one with your customer's name."),
                Ui.Button("New", Texts.Of("Yeni proje", "New project"), ButtonKind.Primary, "plus", Panels.OpenCreateProjectPanel)
            );
    }

    static void Number(Toggle view, int count) =>
        view.Object.Child("Number")!.Need<Text>().Content = count > 0 ? count.ToString(CultureInfo.InvariantCulture) : "";
}
