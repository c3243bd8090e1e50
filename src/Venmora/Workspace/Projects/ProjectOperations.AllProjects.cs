using System.Collections;
using Venmora.Backend;

namespace Venmora.Workspace;

public static partial class ProjectOperations
{
    /// <summary>
    /// Everybody's projects, and which of them are the user's own. When only the summaries are missing, the projects are shown without
    /// their customers.
    /// </summary>
    public static IEnumerator GetAllDetailProjects()
    {
        var (session, panels) = (Repository.Current, PanelHandler.Current!);
        var client = QVSConnectionPool.Client;
        var (projects, summaries) = (client.Get(QVS_URL.PROJECT_LIST), client.Get(QVS_URL.PROJECT_LIST_DETAIL));
        var overlay = panels.Need<LoginScript>().LoadingAndError;
        yield return overlay.WaitFor(projects, "Projeler Yükleniyor..", "Loading projects..");
        yield return overlay.WaitFor(summaries, "Projeler Yükleniyor..", "Loading projects..");
        // The list carries all designs: reading it takes a while.
        var reading = Task.Run(() => (projects.Result<List<Project>>(), summaries.Result<List<ProjectSummary>>()));
        yield return reading;
        overlay.DeActiveAll();
        var (found, known) = reading.Result;
        if (found is not null && known is not null)
        {
            var byId = ProjectDetailCardMapper.ById(known);
            session.Projects =
            [
                .. found
                    .Where(project => IsOwn(byId.GetValueOrDefault(project.Id)))
                    .Select(project => ProjectCardMapper.MapToProjectDTO(project, byId[project.Id])),
            ];
        }
        panels.TakeAllProjects(found, known, projects);
    }

    /// <summary>Staff own what they have made, customers also what was made for them. Without a summary nobody knows.</summary>
    static bool IsOwn(ProjectSummary? summary) =>
        summary is not null
        && (
            summary.CreatorId == QVSConnectionPool.UserID
            || QVSConnectionPool.UserType == "User" && summary.CustomerMail == QVSConnectionPool.Email
        );
}
