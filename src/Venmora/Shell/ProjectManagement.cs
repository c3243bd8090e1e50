using Engine;
using Venmora.Designer.Measure;
using Venmora.RoomPlan;
using Venmora.Workspace;

namespace Venmora.Shell;

/// <summary>Prepares each scene when it has loaded, and holds what must survive the change from one to the next.</summary>
public sealed partial class ProjectManagement : Component
{
    static ProjectManagement? instance;

    public static ProjectManagement? projectInstance => instance.OrNone();

    protected override void OnCreated()
    {
        if (projectInstance is { } other && other != this && other.Object.World == Object.World)
        {
            Object.Destroy();
            return;
        }
        instance = this;
        Object.World!.KeepAcrossScenes(Object);
        Object.World.SceneLoaded += Prepare;
    }

    protected override void OnDestroyed()
    {
        if (Object.World is { } world) world.SceneLoaded -= Prepare;
    }

    void Prepare(string scene)
    {
        Turn(scene);
        PrepareCatalogue(scene);
        if (scene == "Non_AR_Venmora") OfferRoomCreation();
    }

    /// <summary>Catalogues can be held either way; where people work and in showrooms, which come with packages, the picture stays wide.</summary>
    static void Turn(string scene)
    {
        if (scene is LanguageOptions.SceneName or SceneNames.Catalogue or SceneNames.Products) Device.Current.Screen.Turning = ScreenTurning.Free;
        else if (scene is QVSLoginScene.Name or SceneNames.Loading || World.Current.SceneNumber < 0) Device.Current.Screen.Turning = ScreenTurning.AlwaysWide;
    }

    /// <summary>
    /// A designer that opens without a room says how one can be made; the one without free plans has a square room at once. Walls that are
    /// there, and showcases, are never replaced by it.
    /// </summary>
    static void OfferRoomCreation()
    {
        if (Repository.CurrentOrNone is { isBasicProProjLoad: true } or { ShowCase: true } or { SelectedRoom.CustomerRoomWalls.Count: > 0 } || World.Current.Find<BasicProController>("SCRIPTS") is not { } layouts) return;
        var free = Repository.CurrentOrNone is not { isPro: false };
        (layouts.roomCreatePanel.Shown, layouts.roomCreatePanel_Basic.Shown) = (free, !free);
        if (free) layouts.SetPro();
        else
        {
            layouts.SetBasic();
            if (World.Current.Find<ScaleChange>("Main Camera") is { } templates) templates.Run(templates.BuildFirstRoom());
        }
    }
}
