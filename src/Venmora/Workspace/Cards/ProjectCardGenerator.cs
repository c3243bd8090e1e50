using System.Globalization;
using Engine;
using Venmora.Backend;

namespace Venmora.Workspace;

/// <summary>The cards of the user's projects, newest first.</summary>
public sealed class ProjectCardGenerator : CardList
{
    public required PanelHandler Panels { get; init; }
    public required ProjectPreviews Previews { get; init; }

    /// <summary>Projects of the server.</summary>
    public List<SceneObject> GenerateProjectCards(IEnumerable<ProjectDTO> projects) => Generate(projects, project => project.CreateDate, local: false);

    /// <summary>Projects of this device.</summary>
    public List<SceneObject> GenerateLocalProjectCards(IEnumerable<ProjectDTO> projects) => Generate(projects, project => project.Date, local: true);

    List<SceneObject> Generate(IEnumerable<ProjectDTO> projects, Func<ProjectDTO, string?> date, bool local) =>
        [.. projects.OrderByDescending(project => DateTime.TryParse(date(project), CultureInfo.CurrentCulture, out var made) ? made : default)
            .Select(project => Put(new ProjectCard { Project = project, Local = local, Panels = Panels, Previews = Previews }.Make()))];
}
