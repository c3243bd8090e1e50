using Engine;
using Venmora.Designer.Measure;
using Venmora.RoomPlan;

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

    static void Prepare(string scene)
    {
        if (scene == "Non_AR_Venmora") OfferRoomCreation();
    }

    /// <summary>A designer that opens without a room says how one can be made; the one without free plans has a square room at once.</summary>
    static void OfferRoomCreation()
    {
        if (Repository.CurrentOrNone is { isBasicProProjLoad: true } || World.Current.Find<BasicProController>("SCRIPTS") is not { } layouts) return;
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
