/*
 * Opens the page of everybody's projects and fills it when the backend answers.
 * OpenAllProjectsPanel empties and shows the page, then starts the request; TakeAllProjects
 * receives the outcome, where null stands for a part that did not arrive. Without projects only a
 * notice is shown, while missing summaries cost no more than the customers' details.
 */
using Engine;
using Venmora.Backend;
using Venmora.Shell;

namespace Venmora.Workspace;

public sealed partial class PanelHandler
{
    public ProjectDetailCardGenerator ProjectDetails { get; set; } = null!;

    /// <summary>For staff: customers have no others' projects to look at.</summary>
    public SceneObject AllProjectsButton { get; set; } = null!;
    /// <summary>
    /// Takes the list's place: saying something hides the list, and closing brings it back, so it
    /// is closed before each new request.
    /// </summary>
    public Notice AllProjectsNotice { get; set; } = null!;
    public Text AllSearchMessages { get; set; } = null!;

    public void OpenAllProjectsPanel()
    {
        ClosePages();
        ClearProjectDetailsPanel();
        AllProjectsNotice.Close();
        AllProjectsPanel.Shown = true;
        Login.Run(ProjectOperations.GetAllDetailProjects());
    }

    /// <summary>Everybody's projects have arrived, or the server has not given them.</summary>
    public void TakeAllProjects(List<Project>? projects, List<ProjectSummary>? summaries, HttpRequest request)
    {
        ClearProjectDetailsPanel();
        if (projects is null)
        {
            AllProjectsNotice.SayFailed(
                "Projeleri çekerken hata oluştu.",
                "The projects could not be fetched.",
                request.Reason(),
                OpenAllProjectsPanel
            );
            return;
        }
        if (summaries is null)
            Object.World!.Interface.Toast(
                Texts.Of("Müşteri bilgileri yüklenemedi.", "The customers' details could not be loaded."),
                "warning",
                error: true
            );
        // There is no return here: the steps below run over an empty list and make no rows.
        if (projects.Count == 0)
            AllProjectsNotice.Say(
                "folder",
                Texts.Of("Henüz proje yok", "No projects yet"),
                Texts.Of("Oluşturulan projeler burada listelenir.", "Projects are listed here once they are made.")
            );
        // Joins by project id. A project without a summary is still listed, with its employee's
        // name as the owner.
        var known = ProjectDetailCardMapper.ById(summaries ?? []);
        ProjectOperations.GenerateProjectDetailUIElement(
            projects.Select(project => ProjectDetailCardMapper.MapToProjectDetailDTO(project, known.GetValueOrDefault(project.Id)))
        );
        SearchDetailedProjectsByProjectCode();
    }
}
