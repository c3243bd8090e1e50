/*
 * Builds the object tree of the products scene around one ProductScene, which supplies the
 * category tree and the page. Make is an iterator: nothing is built until the caller enumerates
 * it, and a second enumeration would build everything again. It yields two roots, first the stage
 * of the close-up and then the canvas with header, pages and form.
 */
using System.Numerics;
using Engine;
using Venmora.Shell;

namespace Venmora.Browsing;

/// <summary>"ProductInformationScene": the categories beside the page of what is in them, under the catalogue's header.</summary>
static class ProductInformationScene
{
    public static IEnumerable<SceneObject> Make()
    {
        var form = CustomerForm.Make();
        var scene = new ProductScene { CustomerForm = form.Need<CustomerForm>() };
        var main = scene.Page.Object;
        var page = new SceneObject("Products") { Children = { main, scene.Tree.Object } };
        page.Add(new AdjustScreen { BySize = true, Arrange = shape => scene.Tree.Arrange(shape, main) });
        page.Add(
            new AdjustContent
            {
                ContentCreatorInstance = scene.Page.Content,
                SettingList = AdjustContent.ForAllScreens(
                    landscape: new(new Vector2(200, CardLook.Page.WordsHeight), new Vector2(20, 12)),
                    portrait: new(new Vector2(200, CardLook.Page.WordsHeight), new Vector2(16, 12))
                ),
            }
        );
        var closeup = scene.Closeup = new ProductInfoPanel(scene, page);
        // Until this is set, Chosen is null and no tile can be opened; the setter also refreshes
        // the page.
        scene.Inspect = scene.ShowUpClose;
        yield return closeup.Stage.Object;
        var pages = new SceneObject("Pages") { Children = { page.Filling(), closeup.Object } };
        // PrepareProducts finds the ProductScene by the name "Canvas", so the two must change
        // together.
        yield return new SceneObject("Canvas", new Canvas(), new Image { Colour = Palette.Page }, scene, scene.networkManager)
        {
            Children = { Header.Above("ProductPanel", pages), form },
        };
    }
}
