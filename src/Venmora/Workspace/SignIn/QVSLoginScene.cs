using Engine;
using Venmora.Shell;

namespace Venmora.Workspace;

/// <summary>
/// The sales workspace: signing in, the home, projects with their rooms and designs. Its canvas outlives the scene with all panels and
/// controllers, so a return finds everything as it was left.
/// </summary>
static class QVSLoginScene
{
    public const string Name = SceneNames.Workspace;

    public static IEnumerable<SceneObject> Make()
    {
        if (Repository.CurrentOrNone is { RepoCanvas: not null })
            yield break;
        yield return new SceneObject("LoginUserDetails", new LoginUserDetails());
        yield return MakeCanvas(new WorkspaceParts());
    }

    static SceneObject MakeCanvas(WorkspaceParts parts)
    {
        var bar = SideBar.Make(parts);
        SceneObject[] pages =
        [
            HomePanel.Make(parts),
            ShowcasePanel.Make(parts),
            ProjectsPanel.Make(parts),
            ProjectPage.Make(parts),
            AllProjectsPanel.Make(parts),
            TaskPanel.Make(parts),
        ];
        var waiting = LoadingOverlay.Make(out var overlay);
        parts.Login.LoadingAndError = overlay;
        SceneObject[] layers =
        [
            // The controllers need the keyboard and their routines at all times: their object is always shown, and empty but for its
            // screens.
            new("LoginPanel", parts.Login, parts.Panels, parts.Opening, parts.Tasks) { Children = { SignInPanel.Make(parts) } },
            CreateProjectPanel.Make(parts),
            NewRoomPanel.Make(parts),
            NewDesignPanel.Make(parts),
            QrPanel.Make(parts),
            waiting,
        ];
        foreach (var layer in layers)
            layer.Rect.Fill();
        return new SceneObject(
            "RepoCanvas",
            new Canvas(),
            new Image { Colour = Palette.Page },
            parts.Web,
            WorkspaceLayout.For(bar, pages)
        ).With([bar, .. pages, .. layers]);
    }
}
