using System.Collections;
using Engine;
using Venmora;
using Venmora.Browsing;
using Venmora.Shell;

namespace Pictures;

/// <summary>The pages of the products.</summary>
static class ProductScreens
{
    public static readonly Screen[] All =
    [
        new("products", app => Open(app, _ => { })),
        new("products-series", app => Open(app, scene => scene.OpenMaterialPanel("11"))),
        new("products-search", app => Open(app, scene => scene.Page.Find("meşe parke"))),
        new("products-filter", app => Open(app, scene =>
            {
                var tones = scene.Page.Object.All<FiltrationProperties>().First();
                tones.Filter(tones.Group.Options.First());
                tones.OpenCloseScrollView();
            })),
        new("products-arabic", app => Open(app, scene => scene.OpenMaterialPanel("11"), language: "AR")),
        new("products-english", app => Open(app, scene => scene.Page.Find("oak floor"), language: "EN")),
        new("products-nothing", app => Open(app, scene => scene.Page.Find("uçan halı"))),
        new("products-categories", app => Open(app, scene => scene.Tree.Open())),
        new("products-favourites", app => Open(app, scene => scene.OpenFavoriteListNew(), signedIn: true)),
        new("products-send", app => Open(
                app,
                scene =>
                {
                    scene.OpenFavoriteListNew();
                    scene.OpenCreateUserPanel();
                },
                signedIn: true
            )),
        new("products-share", app => Open(app, scene => Favourites.ShareLink(), signedIn: true)),
        new("code-scan", app => Open(app, scene => scene.Object.World!.OpenScene(SceneNames.CodeScan))),
        new("code-camera", app =>
        {
            var folder = Directory.CreateDirectory(Path.Combine(app.Data.Path, "camera")).FullName;
            File.Copy(
                Path.Combine(LocalServer.Content.ContentFolder.Find(), "previews", "panel_ceviz.jpg"),
                Path.Combine(folder, "camera.jpg"),
                overwrite: true
            );
            return Open(app, scene => scene.Object.World!.OpenScene(SceneNames.CodeScan));
        }),
        new("closeup-panel", app => Closeup(app, Article.WalnutPanel, signedIn: true)),
        new("closeup-floor", app => Closeup(app, Article.NaturalOakPlanks, language: "EN")),
        new("closeup-door", app => Closeup(app, Article.FlushDoor)),
        new("closeup-furniture", app =>
            Closeup(app, Article.WalnutPanel, then: scene =>
                scene.Object.World!.Interface.Click(scene.Object.World.Find<Button>("FurnitureButton")!.Object)
            )
        ),
        new("closeup-settings", app => Closeup(app, Article.WalnutPanel, then: scene => scene.OpenSettingsPanel())),
        new("closeup-projection", app => Closeup(app, Article.NaturalOakPlanks, then: scene => scene.ShowProductButtonClick())),
        new("closeup-web", app => Closeup(app, Article.WalnutPanel, then: scene => scene.ChangeMode())),
        new("closeup-arabic", app => Closeup(app, Article.WalnutPanel, language: "AR")),
    ];

    static IEnumerator Closeup(App app, string code, bool signedIn = false, string? language = null, Action<ProductScene>? then = null)
    {
        yield return Open(
            app,
            scene => scene.ShowUpClose(MaterialProperties.Of(ProductManagement.ProductList.First(product => product.Code == code))),
            signedIn,
            language
        );
        while (!app.World.Find<ProductScene>("Canvas")!.Closeup!.Stage.Model.Shown)
            yield return null;
        then?.Invoke(app.World.Find<ProductScene>("Canvas")!);
    }

    static IEnumerator Open(App app, Action<ProductScene> then, bool signedIn = false, string? language = null)
    {
        Translation.Choose(language ?? Texts.Language);
        app.World.OpenScene(SceneNames.Catalogue);
        yield return null;
        yield return null;
        var main = MainScript.mainScriptInstance!;
        if (signedIn)
        {
            var form = main.SignInPanel.SignIn;
            (form.UserName.Text, form.Password.Text) = ("mert@venmora.example", "mavi-kanepe");
            main.Login();
            while (ProductManagement.FavoriteList is null)
                yield return null;
        }
        else
            main.GuestEntry();
        main.OpenProductInfoScene();
        while (ProjectManagement.projectInstance!.productSceneScript?.Page.Finder.Groups.Count is null or 0)
            yield return null;
        then(ProjectManagement.projectInstance.productSceneScript!);
    }
}
