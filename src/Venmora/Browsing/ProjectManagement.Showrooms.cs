using System.Collections;
using Engine;
using Venmora.Backend;
using Venmora.Shell;
using Venmora.Showroom;

namespace Venmora.Browsing;

/// <summary>The way into a showroom, which comes as a package, and back out of it.</summary>
public sealed partial class ProjectManagement
{
    const int PreparingScene = 124;

    /// <summary>Where to go when the showroom cannot be opened, and afterwards.</summary>
    string cameFrom = SceneNames.Catalogue;
    bool hasFailed,
        isMissing;

    /// <summary>Seconds after which a showroom is shown even if some of its materials are still being unpacked.</summary>
    const double LongestUnpacking = 10;

    /// <summary>What says how far a showroom is. It lies over the room until that can be seen in its colours.</summary>
    LoadingScreen? loading;

    /// <summary>What lies over every showroom.</summary>
    public SceneUserInterface? sceneUserInterfaceScript => SceneUserInterface.Exists() ? SceneUserInterface.Instance() : null;

    public string SceneToLoad { get; private set; } = "";
    public int Version { get; private set; }

    /// <summary>The showroom's package, until its scene is there.</summary>
    public PackageRequest? SceneDownload { get; private set; }

    /// <summary>The visitor stands in a showroom.</summary>
    public bool IsInShowroom { get; private set; }

    public void OpenLoadingScene(string sceneToLoad, int version)
    {
        (SceneToLoad, Version) = (sceneToLoad, version);
        var world = Object.World!;
        if (world.SceneName is SceneNames.Catalogue or SceneNames.Products or SceneNames.CodeScan)
            cameFrom = world.SceneName;
        world.OpenScene(SceneNames.Loading);
    }

    /// <summary>
    /// Back to the showrooms, also while one is still loading. Who has brought a product along goes back to it when he has seen it.
    /// </summary>
    public void LeaveShowroom()
    {
        ReleaseDownload();
        if (IsInShowroom && ProductToShow is not null)
            ReturnToProduct();
        else if (cameFrom == SceneNames.Catalogue && mainScript is { } main)
            main.ReturnToShowrooms();
        else
            Object.World!.OpenScene(cameFrom);
    }

    void ReleaseDownload()
    {
        SceneDownload?.Release();
        SceneDownload = null;
    }

    void PrepareShowroom(string scene)
    {
        IsInShowroom = SceneDownload is { Done: true } && World.Current.SceneNumber < 0;
        // What was taken from the package stays.
        ReleaseDownload();
        Assets.ReleaseUnused();
        sceneUserInterfaceScript?.Leave();
        if (IsInShowroom)
        {
            ShowroomVisit.Begin(Object.World!, LeaveShowroom);
            if (loading is not { } screen)
                return;
            screen.TakeEscape();
            Run(Uncover(screen));
            return;
        }
        loading?.Object.Destroy();
        loading = null;
        if (scene != SceneNames.Loading)
            SceneBackgroundScript.Leave(Object.World!);
        if (scene == SceneNames.Loading)
            Run(LoadShowroom(Object.World!.Find<LoadingScreen>("Canvas")!));
        else if (hasFailed)
            TellFailure();
    }

    IEnumerator LoadShowroom(LoadingScreen screen)
    {
        var request = SceneDownload = PackageLoader.Current.Load(
            $"{ProjectConfiguration.baseURL}{Uri.EscapeDataString(SceneToLoad)}.VN",
            Version
        );
        while (!request.Done)
        {
            Show(request.Progress / 2);
            yield return null;
        }
        // Given up, or on the way to another one.
        if (SceneDownload != request)
            yield break;
        // A scene with the name of one of the program's own would be taken for it.
        if (request.Scenes.FirstOrDefault() is { } scene && !Object.World!.HasScene(SceneToLoad))
        {
            Show(0.5f);
            yield return null;
            if (SceneDownload != request)
                yield break;
            loading = screen;
            Object.World.KeepAcrossScenes(screen.Object);
            Object.World.OpenScene(SceneToLoad, scene.Make);
            yield break;
        }
        Log.Warning($"The showroom \"{SceneToLoad}\" cannot be opened: {(request.Failed ? request.Error : "its package holds no scene.")}");
        (hasFailed, isMissing) = (true, !request.NotReached);
        LeaveShowroom();

        void Show(float progress) => screen.Show(Texts.Of(PreparingScene), progress);
    }

    /// <summary>The first drawing finds out which pictures are seen, and how large.</summary>
    IEnumerator Uncover(LoadingScreen screen)
    {
        var world = Object.World!;
        var (since, most) = (world.Clock.RealNow, 0);
        world.ViewCover = screen.Object;
        for (
            var frame = 0;
            frame < 2
                || (world.MissingFromPicture > 0 || sceneUserInterfaceScript is { Dressing.Busy: true })
                    && world.Clock.RealNow - since < LongestUnpacking;
            frame++
        )
        {
            yield return null;
            if (loading != screen)
                yield break;
            if (frame == 0)
                sceneUserInterfaceScript?.TurnToBrought();
            most = Math.Max(most, world.MissingFromPicture);
            if (most > 0)
                screen.Show(Texts.Of(PreparingScene), Math.Max(screen.Bar.Value, 1 - 0.5f * world.MissingFromPicture / most));
        }
        world.ViewCover = null;
        screen.Object.Destroy();
        loading = null;
    }

    void TellFailure()
    {
        hasFailed = false;
        Object.World!.Interface.Ask(
            Texts.Of("Showroom açılamadı", "The showroom could not be opened"),
            FailedRequest.Advice(isMissing),
            Texts.Of("Kapat", "Close"),
            Texts.Of("Yeniden dene", "Try again"),
            () => OpenLoadingScene(SceneToLoad, Version)
        );
    }
}
