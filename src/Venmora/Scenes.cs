/*
 * Registers the program's scenes with a world and fills that world with the objects that outlast a
 * single scene. Declare hands over a name and a maker for each scene, while AddKeptObjects creates
 * its objects at once. Neither keeps state of its own; everything goes into the world passed in.
 */
using Engine;
using Venmora.Browsing;
using Venmora.Designer;
using Venmora.Offers;
using Venmora.Shell;
using Venmora.Showroom;
using Venmora.Workspace;

namespace Venmora;

/// <summary>The program's scenes in their fixed order: stored numbers and names mean them.</summary>
static class Scenes
{
    public static void Declare(World world)
    {
        // Make is passed as a method, not called, so declaring a scene builds nothing yet.
        world.DeclareScene(LanguageOptions.SceneName, LanguageOptionsScene.Make);
        world.DeclareScene(SceneNames.Catalogue, MainScene.Make);
        world.DeclareScene(SceneNames.Loading, LoadingScene.Make);
        world.DeclareScene(SceneNames.Products, ProductInformationScene.Make);
        world.DeclareScene(LanguageSettings.SceneName, LanguageScreen.Make);
        world.DeclareScene(QVSLoginScene.Name, QVSLoginScene.Make);
        world.DeclareScene(DesignerSceneTree.SceneName, DesignerSceneTree.Make);
        world.DeclareScene(OfferScene.Name, OfferScene.Make);
        world.DeclareScene(StartScene.Name, StartScene.Make);
        world.DeclareScene(ComponentSheet.SceneName, ComponentSheet.Make);
        // A new scene belongs below this one: put in higher up, it would shift the position of
        // those after it, which stored numbers rely on.
        world.DeclareScene(SceneNames.CodeScan, QRScanScene.Make);
    }

    /// <summary>What every scene expects to find, whichever comes first.</summary>
    public static void AddKeptObjects(World world)
    {
        // Nothing here checks for objects already added, so a second call on the same world would
        // create a second set.
        world.Add(new SceneObject("Translation", new Translation()));
        world.Add(new SceneObject("ProjectManagement", new ProjectManagement()));
        world.Add(new SceneObject("ReportSystem", new ReportSystem()));
        world.Add(new SceneObject("FiltrationManagement", new FiltrationManagement()));
        world.Add(new SceneObject("Favourites", new Favourites()));
        world.Add(new SceneObject("Sharing", new SharingPanel()));
        world.Add(SceneUserInterface.Make());
        world.Add(new SceneObject("SurfaceTypes", new SurfaceTypes()));
        world.Add(new SceneObject("OutgoingMail", new OutgoingMail()));
        world.Add(new SceneObject("Errands", new Errands()));
        world.Add(new SceneObject("Broadcasting", new Broadcasting()));
        world.Add(new SceneObject("KeepLoginAlive", new KeepLoginAlive()));
    }
}
