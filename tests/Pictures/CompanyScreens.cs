using System.Collections;
using Engine;
using Venmora;
using Venmora.Browsing;
using Venmora.Designer;

namespace Pictures;

/// <summary>The company's own products in the library.</summary>
static class CompanyScreens
{
    public static readonly Screen[] All =
    [
        new("company-series", app => Open(app, (_, _) => { })),
        new("company-floors", app => Open(app, (panel, tree) => panel.Open(tree.Root.findNode("11")!))),
        new("company-all", app => Open(app, (panel, tree) => panel.Open(tree.Root.findNode("1")!))),
        new("company-filter", app => Open(app, (panel, tree) =>
        {
            panel.Open(tree.Root.findNode("11")!);
            var chips = panel.Object.All<FiltrationPropertiesDesigner>().ToList();
            chips[0].Filter(chips[0].Group.Options.First(option => option.Offered));
            chips[0].OpenCloseScrollView();
        })),
        new("company-nothing", app => Open(app, (panel, tree) =>
        {
            panel.Open(tree.Root.findNode("11")!);
            var chips = panel.Object.All<FiltrationPropertiesDesigner>().ToList();
            chips[0].Filter(chips[0].Group.Options.First(option => option.Offered));
            panel.Find("kadife");
        }))
    ];

    static int opened;

    static IEnumerator Open(App app, Action<LibraryPanel, CompanyTree> then)
    {
        yield return Screens.Home(app);
        var tree = new ProductTree(session => session.VenmoraObjectLibraryTree) { Name = "Objects", Icon = "cabinet", Turkish = "Objeler", English = "Objects", SearchesBelow = true };
        var company = new CompanyTree(tree) { Name = "Company", Icon = "swatches", Turkish = "Ürünler", English = "Products", SearchesBelow = true, KeepsPlace = true };
        var drawer = LibraryPanel.Make("RightPanel", tree, company);
        drawer.Rect.Pin(1, 1);
        (drawer.Rect.Width, drawer.Rect.Height) = (336, 640);
        app.World.DeclareScene("CompanyScreen" + ++opened, () => [new SceneObject("InGameUI", new Canvas(), new Image { Colour = Palette.Page }) { Children = { drawer } }]);
        app.World.OpenScene("CompanyScreen" + opened);
        yield return null;
        yield return null;
        while (tree.Root.Count == 0) yield return null;
        drawer.Need<LibraryPanel>().Open(company);
        while (company.Root.Count == 0) yield return null;
        yield return null;
        then(drawer.Need<LibraryPanel>(), company);
    }
}
