using Engine;
using Venmora.Shell;

namespace Venmora;

public sealed partial class Repository
{
    SceneObject? repoCanvas;

    /// <summary>The workspace's canvas, which is kept across scenes and shown only in its own.</summary>
    public SceneObject? RepoCanvas
    {
        get => repoCanvas.OrNone() ?? (repoCanvas = Object.World?.Find("RepoCanvas"));
        set => repoCanvas = value;
    }

    protected override void OnCreated()
    {
        Object.World!.KeepAcrossScenes(Object);
        Object.World.SceneLoaded += OnSceneLoaded;
        Object.World.MayClose += MayClose;
    }

    protected override void OnDestroyed()
    {
        if (Object.World is not { } world)
            return;
        world.SceneLoaded -= OnSceneLoaded;
        world.MayClose -= MayClose;
    }

    void OnSceneLoaded(string scene)
    {
        if (RepoCanvas is { } canvas)
            canvas.Shown = scene == SceneNames.Workspace;
        // Each scene begins with the library as it is on the server now.
        Run(DownloadCategories());
    }
}
