using System.Collections;
using System.Numerics;
using Engine;
using Venmora;
using Venmora.Backend;
using Venmora.Catalog;
using Venmora.Designer;
using Venmora.Products;
using Venmora.Shell;

namespace Pictures;

/// <summary>Products on the configurator's stage.</summary>
static class ConfiguratorScreens
{
    public static readonly Screen[] All =
    [
        new("configurator-wardrobe", app => Open(app, Article.Wardrobe200, "Kapak rengi")),
        new("configurator-kitchen", app => Open(app, Article.KitchenSet, null)),
        new("configurator-unit", Unit),
        new("configurator-fitting", Fitting),
        new("configurator-closed", Closed),
        new("configurator-door", app => Open(app, Article.FlushDoor, "Menteşe yönü")),
    ];

    /// <summary>An open wardrobe with a block of drawers that was just added.</summary>
    static IEnumerator Fitting(App app)
    {
        yield return Fit(app, Article.Wardrobe200, Article.DrawerBlock, Article.InnerShelf);
        CatalogHandler.instance!.Canvas.Tree().First(item => item.Name == "aksesuarMeasuresToggle").Need<Toggle>().On = true;
    }

    /// <summary>What stands behind the doors must not show on them.</summary>
    static IEnumerator Closed(App app)
    {
        yield return Fit(app, Article.Wardrobe150, Article.InnerShelf, Article.DrawerBlock);
        CatalogHandler.instance!.HideDoor();
    }

    static IEnumerator Fit(App app, string wardrobe, params string[] fittings)
    {
        yield return Open(app, wardrobe, null);
        var configurator = CatalogHandler.instance!;
        configurator.HideDoor();
        var node = Repository.Current.VenmoraObjectLibraryTree.findNode("Gardrop İçi Aksesuarları")!;
        foreach (var code in fittings)
        {
            configurator.InstantiateInnerObject(node.findNode(code)!);
            while (TouchControl.instance is not { selectedObject: { } part } || part.Need<ObjectProperties>().kodu != code)
                yield return null;
        }
    }

    /// <summary>One unit of a kitchen, with the whole kitchen in sight.</summary>
    static IEnumerator Unit(App app)
    {
        yield return Open(app, Article.KitchenSet, "Çekmeceli alt dolap 80");
        yield return Click(app, "Tezgâh");
    }

    static IEnumerator Open(App app, string code, string? property)
    {
        yield return Screens.Home(app);
        var session = Repository.Current;
        while (session.VenmoraObjectLibraryTree.Count == 0 || session.VenmoraTextureLibraryTree.Count == 0)
            yield return null;
        session.Select(null, new CustomerRoomDTO { Description = "Salon" }, null);
        app.World.OpenScene(SceneNames.Designer);
        yield return null;
        yield return null;
        var gui = app.World.Find<GUIScript>("SCRIPTS")!;
        gui.Room.SetCorners([new(0, 0, 0), new(6, 0, 0), new(6, 0, 4), new(0, 0, 4)]);
        gui.Bench.Plan.UpdateWallsOn3DScene();
        yield return Wait.Seconds(0.5);
        yield return FurnishingScreens.Put(gui, (code, 0, 1));
        var configurator = CatalogHandler.instance!;
        configurator.ActivateCatalogCanvas(TouchControl.instance!.selectedObject);
        if (property is not null)
            yield return Click(app, property);
    }

    static IEnumerator Click(App app, string words)
    {
        Text? Line() => app.World.All<Text>().FirstOrDefault(text => text.Content == words);
        while (Line() is null)
            yield return null;
        app.World.Interface.Click(Line()!.Object);
    }
}
