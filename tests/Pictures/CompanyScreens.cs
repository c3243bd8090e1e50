using System.Collections;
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
        new("company-favourites", app => Open(app, (panel, tree) =>
            {
                foreach (var code in (string[])[Article.WalnutPanel, Article.NaturalOakPlanks, Article.GlazedDoor])
                    Favourites.Current.Set(ProductManagement.ProductList.First(product => product.Code == code), true);
                tree.Favourites.Choose(true);
            })),
        new("company-nothing", app => Open(app, (panel, tree) =>
            {
                panel.Open(tree.Root.findNode("11")!);
                var chips = panel.Object.All<FiltrationPropertiesDesigner>().ToList();
                chips[0].Filter(chips[0].Group.Options.First(option => option.Offered));
                panel.Find("kadife");
            })),
    ];

    static IEnumerator Open(App app, Action<LibraryPanel, CompanyTree> then)
    {
        yield return LibraryScreens.Open(app, _ => { });
        var gui = app.World.Find<GUIScript>("SCRIPTS")!;
        gui.Library.Panel.Open(gui.designerScene.Tree);
        while (gui.designerScene.Tree.Root.Count == 0)
            yield return null;
        yield return null;
        then(gui.Library.Panel, gui.designerScene.Tree);
    }
}
