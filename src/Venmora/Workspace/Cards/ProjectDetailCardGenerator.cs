/*
 * Adds a row for each project to rootTransformForDetach, in the order given; nothing is cleared
 * first, so another call puts its rows after those still there.
 */
using Engine;
using Venmora.Backend;

namespace Venmora.Workspace;

/// <summary>The list of everybody's projects.</summary>
public sealed class ProjectDetailCardGenerator : Component
{
    public required SceneObject rootTransformForDetach { get; init; }
    public required PanelHandler Panels { get; init; }

    public void GenerateProjectCards(IEnumerable<ProjectSummaryDTO> projects)
    {
        foreach (var project in projects)
            rootTransformForDetach.Children.Add(ProjectDetailCardMapper.MapToProjectDetailCard(project, Panels));
    }
}
