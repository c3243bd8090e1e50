using System.Collections;
using System.Numerics;
using Engine;
using Venmora;
using Venmora.Designer;
using Venmora.Designer.Measure;
using Venmora.Products;
using Venmora.RoomPlan;

namespace Pictures;

/// <summary>The designer from the empty paper to the room.</summary>
static class DesignerScreens
{
    public static readonly List<Vector3> Kitchen =
    [
        new(0, 0, 0),
        new(4.6f, 0, 0),
        new(4.6f, 0, -2.7f),
        new(3, 0, -2.7f),
        new(3, 0, -3.9f),
        new(0, 0, -3.9f),
    ];
    static readonly List<Vector3> flat =
    [
        new(-4, 0, 3),
        new(1.5f, 0, 3),
        new(3.5f, 0, 1.5f),
        new(3.5f, 0, -2),
        new(1, 0, -2),
        new(1, 0, -3.5f),
        new(-4, 0, -3.5f),
        new(-5, 0, -1),
    ];

    public static readonly Screen[] All =
    [
        new("designer-empty", app => Open(app, [], _ => { })),
        new("designer-plan", app => Open(app, Kitchen, designer => designer.Plan.Chosen = designer.Plan.Walls[1])),
        new("designer-flat", app => Open(app, flat, _ => { })),
        new("designer-crossing", app => Open(app, [Kitchen[0], Kitchen[1], Kitchen[5], Kitchen[2]], _ => { })),
        new("designer-sizes", app => Open(app, [], designer => designer.Gui.Templates.LPanel.Shown = true)),
        new("designer-template", app => Open(app, Kitchen, designer => designer.Templates.OpenPage(l: true))),
        new("designer-basic", app => Open(app, [], _ => { }, free: false)),
        new("designer-room", app => Open(app, Kitchen, designer => designer.Plan.CreateApp())),
        new("designer-above", app => Open(app, flat, designer =>
            {
                designer.Plan.CreateApp();
                designer.Gui.Views.ShowFromAbove();
            })),
        new("designer-t", app =>
            Open(app, [], designer => app.World.Interface.Click(designer.Templates.Creation.Object.Child("FirstPanel/Content/Ways/T")!))
        ),
        new("designer-walls", app => Open(app, Kitchen, designer =>
            {
                designer.Plan.CreateApp();
                designer.Gui.WallMoving.Toggle();
            })),
        new("designer-walk", app => Open(app, flat, designer =>
            {
                designer.Plan.CreateApp();
                designer.Gui.Walking.Toggle();
            })),
        new("designer-settings", app => Open(app, Kitchen, designer =>
            {
                designer.Plan.CreateApp();
                designer.Gui.Settings.Open();
            })),
        new("designer-materials", Materials),
    ];

    /// <summary>A sofa in the room, with what it is made of.</summary>
    static IEnumerator Materials(App app)
    {
        GUIScript? gui = null;
        yield return Open(app, Kitchen, designer =>
        {
            designer.Plan.CreateApp();
            gui = designer.Gui;
        });
        while (
            Repository.Current.VenmoraObjectLibraryTree.findNode(Article.Sofa) is null
            || Repository.Current.VenmoraTextureLibraryTree.Count == 0
        )
            yield return null;
        yield return FurnishingScreens.Put(gui!, (Article.Sofa, -0.5f, 0.5f));
        gui!.Textures.ShowSelectedObjectTextures();
    }

    public sealed record Parts(AppBuilder Plan, GUIScript Gui, ScaleChange Templates);

    public static IEnumerator Open(App app, List<Vector3> corners, Action<Parts> then, bool free = true)
    {
        var session = Repository.Begin(app.World);
        session.Select(null, null, null);
        (session.isPro, session.Project, session.SkipScene) = (free, false, true);
        app.World.OpenScene("Non_AR_Venmora");
        yield return null;
        yield return null;
        var plan = app.World.Find("InGameUI")!.Child("SketchAppartment")!.Need<AppBuilder>();
        if (corners.Count > 0)
        {
            plan.Apartment.wallSet = [.. corners];
            plan.EditAppartment();
            plan.ShowAll();
        }
        then(new Parts(plan, app.World.Find<GUIScript>("SCRIPTS")!, app.World.Find<ScaleChange>("Main Camera")!));
    }
}
