using Engine;

namespace Venmora.Workspace;

/// <summary>The home's latest projects, under its ways to begin. The home gives it the page's width and scrolls it.</summary>
static class RecentProjects
{
    public static SceneObject Make(WorkspaceParts parts) => new("RecentProjects", new Column());
}
