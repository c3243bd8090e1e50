using Engine;
using Venmora.Shell;

namespace Venmora.Browsing;

/// <summary>Prepares each scene when it has loaded, and holds what must survive the change from one to the next.</summary>
public sealed partial class ProjectManagement : Component
{
    static ProjectManagement? instance;

    public static ProjectManagement? projectInstance => instance.OrNone();

    protected override void OnCreated()
    {
        if (Object.World!.KeepOnly(this, ref instance))
            Object.World.SceneLoaded += Prepare;
    }

    protected override void OnDestroyed()
    {
        if (Object.World is { } world)
            world.SceneLoaded -= Prepare;
    }

    void Prepare(string scene)
    {
        Turn(scene);
        PrepareCatalogue(scene);
        PrepareProducts(scene);
        PrepareShowroom(scene);
    }

    /// <summary>
    /// Catalogues can be held either way; where people work and in showrooms, which come with packages, the picture stays wide.
    /// </summary>
    static void Turn(string scene)
    {
        if (scene is LanguageOptions.SceneName or SceneNames.Catalogue or SceneNames.Products)
            Device.Current.Screen.Turning = ScreenTurning.Free;
        else if (scene is SceneNames.Workspace or SceneNames.Loading || World.Current.SceneNumber < 0)
            Device.Current.Screen.Turning = ScreenTurning.AlwaysWide;
    }
}
