using System.Collections;
using Engine;
using Venmora.Backend;

namespace Venmora.Workspace;

/// <summary>The workspace's requests about projects, customers and accounts. Whoever starts one runs it as a routine.</summary>
public static partial class ProjectOperations
{
    /// <summary>Asks for the user's projects: those of the server and those of this device.</summary>
    /// <param name="load">Tells a late answer from the one that is waited for.</param>
    public static IEnumerator GetProjects(int load)
    {
        var (session, login) = (Repository.Current, PanelHandler.Current!.Need<LoginScript>());
        var kept = session.Run(session.GetLocalProjects());
        var request = QVSConnectionPool.Client.Get(QVS_URL.PROJECT_LIST_DETAIL);
        yield return login.ProjectNotice.WaitFor(request, login.RefreshProjects);
        var reading = Task.Run(() => ReadProjects(request));
        yield return reading;
        yield return kept;
        if (!login.IsLatest(load))
            yield break;
        session.Projects = reading.Result ?? session.Projects;
        login.TakeProjects(reading.Result, request);
    }

    public static void GenerateProjectUIElement(IEnumerable<ProjectDTO> projects)
    {
        var login = PanelHandler.Current!.Need<LoginScript>();
        login.ProjectList.AddRange(login.ProjectCards.GenerateProjectCards(projects));
    }

    public static void GenerateProjectDetailUIElement(IEnumerable<ProjectSummaryDTO> projects) =>
        PanelHandler.Current!.ProjectDetails.GenerateProjectCards(projects);

    /// <summary>The last project of the server comes first. Nothing when the request failed.</summary>
    public static List<ProjectDTO>? ReadProjects(HttpRequest summaries) =>
        summaries
            .Result<List<ProjectSummary>>()
            ?.AsEnumerable()
            .Reverse()
            .Select(ProjectDetailCardMapper.MapToProjectDetailDTO)
            .OfType<ProjectDTO>()
            .ToList();
}
