using System.Collections;
using Venmora;
using Venmora.Designer;
using Venmora.Products;

namespace Pictures;

/// <summary>The product library beside the room.</summary>
static class LibraryScreens
{
    public static readonly Screen[] All =
    [
        new("library", app => Open(app, _ => { })),
        new("library-category", app => Open(app, library => library.Panel.Open(library.Objects.Root.findNode("Alt dolaplar")!))),
        new("library-search", app => Open(app, library => library.Panel.Find("ayna"))),
        new("library-nothing", app => Open(app, library =>
            {
                library.Panel.Open(library.Objects.Root.findNode("Alt dolaplar")!);
                library.Panel.Find("zürafa");
            })),
        new("library-details", app => Open(app, library =>
            {
                var product = new ObjectProperties();
                product.Fill(library.Objects.Root.findNode(Article.DrawerCabinet90)!, other: false);
                library.ShowDetails(product);
            })),
        new("library-texture", app => Open(app, library =>
            {
                library.Panel.Open(library.Textures);
                library.Textures.CardOf(library.Textures.Root.findNode(Article.PetrolVelvet)!, "").Explain!();
            })),
    ];

    public static IEnumerator Open(App app, Action<ProductLibrary> then)
    {
        yield return Screens.Home(app);
        yield return DesignerScreens.Open(app, DesignerScreens.Kitchen, designer => designer.Plan.CreateApp());
        var library = app.World.Find<GUIScript>("SCRIPTS")!.Library;
        while (library.Objects.Root.Count == 0 || library.OtherObjects.Root.Count == 0)
            yield return null;
        then(library);
    }
}
