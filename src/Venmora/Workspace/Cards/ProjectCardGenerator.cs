using System.Globalization;
using Engine;
using Venmora.Backend;
using Venmora.Shell;

namespace Venmora.Workspace;

/// <summary>The cards of the user's projects, newest first.</summary>
public sealed class ProjectCardGenerator : CardList
{
    public required PanelHandler Panels { get; init; }
    public required ProjectPreviews Previews { get; init; }

    /// <summary>Projects of the server.</summary>
    public List<SceneObject> GenerateProjectCards(IEnumerable<ProjectDTO> projects) => Generate(projects, local: false);

    /// <summary>Projects of this device.</summary>
    public List<SceneObject> GenerateLocalProjectCards(IEnumerable<ProjectDTO> projects) => Generate(projects, local: true);

    List<SceneObject> Generate(IEnumerable<ProjectDTO> projects, bool local) =>
        [
            .. NewestFirst(projects, local)
                .Select(project =>
                    Put(
                        local
                            ? ProjectCardMapper.MapToLocalProjectCard(project, Panels, Previews)
                            : ProjectCardMapper.MapToProjectCard(project, Panels, Previews)
                    )
                ),
        ];

    public static IEnumerable<ProjectDTO> NewestFirst(IEnumerable<ProjectDTO> projects, bool local = false) =>
        projects.OrderByDescending(project => local ? KeptAt(project) : Read(project.CreateDate));

    /// <summary>When a project of this device was saved. Earlier versions wrote it as their device writes dates.</summary>
    public static DateTime? KeptAt(ProjectDTO project) => project.Changed is { } saved ? Dates.Here(saved) : Read(project.Date);

    static DateTime? Read(string? date) => DateTime.TryParse(date, CultureInfo.CurrentCulture, out var read) ? read : null;
}
