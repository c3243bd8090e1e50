using System.Collections;
using Engine;
using Venmora;
using Venmora.Designer;
using Venmora.Products;

namespace Pictures;

/// <summary>The product library by itself.</summary>
static class LibraryScreens
{
    public static readonly Screen[] All =
    [
        new("library-top", app => Open(app, (_, _) => { })),
        new("library-cabinets", app => Open(app, (panel, tree) => panel.Open(tree.Root.findNode("Alt dolaplar")!))),
        new("library-search", app => Open(app, (panel, _) => panel.Find("ayna"))),
        new("library-nothing", app => Open(app, (panel, tree) => { panel.Open(tree.Root.findNode("Alt dolaplar")!); panel.Find("zürafa"); })),
        new("library-details", app => Open(app, (panel, tree) =>
        {
            var product = new ObjectProperties();
            product.Fill(tree.Root.findNode("alt_cekmece_90")!, false);
            panel.ShowDetails(product);
        }))
    ];

    static int opened;

    static IEnumerator Open(App app, Action<LibraryPanel, ProductTree> then)
    {
        yield return Screens.Home(app);
        var tree = new ProductTree(session => session.VenmoraObjectLibraryTree) { Name = "Objects", Icon = "cabinet", Turkish = "Objeler", English = "Objects", SearchesBelow = true };
        var other = new ProductTree(session => session.VenmoraOtherObjectLibraryTree, other: true) { Name = "OtherObjects", Icon = "lamp", Turkish = "Diğer", English = "Others" };
        var drawer = LibraryPanel.Make("RightPanel", tree, other);
        drawer.Rect.Fill(left: 1440 - 336);
        drawer.Rect.Pin(1, 1);
        (drawer.Rect.Width, drawer.Rect.Height) = (336, 640);
        tree.Explained += drawer.Need<LibraryPanel>().ShowDetails;
        app.World.DeclareScene("LibraryScreen" + ++opened, () => [new SceneObject("InGameUI", new Canvas(), new Image { Colour = Palette.Page }) { Children = { drawer } }]);
        app.World.OpenScene("LibraryScreen" + opened);
        yield return null;
        yield return null;
        while (tree.Root.Count == 0 || other.Root.Count == 0) yield return null;
        then(drawer.Need<LibraryPanel>(), tree);
    }
}
