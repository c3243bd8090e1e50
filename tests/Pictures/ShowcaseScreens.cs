using System.Collections;
using Engine;
using Venmora;
using Venmora.Catalog;
using Venmora.Designer;
using Venmora.Showcases;
using Venmora.Workspace;

namespace Pictures;

/// <summary>Furnished rooms to start from.</summary>
static class ShowcaseScreens
{
    public static readonly Screen[] All =
    [
        new("showcases", Showcases),
        new("showcase-room", app => Open(app, _ => { })),
        new("showcase-tab", app => Open(app, gui => gui.Library.Panel.Open(gui.Scenes.Scenes))),
        new("showcase-publish", app => Open(app, gui =>
            {
                Repository.Current.SelectedProject = new() { Id = 1, CustomerName = "Ayşe Demirtaş" };
                gui.Need<ShowcasePublishing>().SaveShowCase();
            })),
        new("catalogue-choice", app => Open(app, gui =>
            {
                gui.Settings.Open();
                gui.Need<CatalogActivationSystem>().OpenFirstPanel();
            })),
    ];

    static IEnumerator Showcases(App app)
    {
        yield return Screens.Home(app);
        yield return null;
        PanelHandler.Current!.OpenSceneShowCasePanel();
        while (Cards(app).Children.Count == 0)
            yield return null;
    }

    static SceneObject Cards(App app) => app.World.All<SceneOperations>().First().SceneItemContent;

    public static IEnumerator Open(App app, Action<GUIScript> then, int place = 0)
    {
        yield return Showcases(app);
        PanelHandler.Current!.OpenShowCase(Cards(app).Children[place].Need<SceneProperties_Venmora>().sahneninKendisi.Id);
        while (app.World.Find<SessionRoom>("SCRIPTS") is not { IsOpen: true })
            yield return null;
        then(app.World.Find<GUIScript>("SCRIPTS")!);
    }
}
