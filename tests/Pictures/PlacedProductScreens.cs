using System.Collections;
using System.Numerics;
using Engine;
using Venmora;
using Venmora.Designer;
using Venmora.Products;

namespace Pictures;

/// <summary>Products in the room, and the tools for them.</summary>
static class PlacedProductScreens
{
    static readonly List<Vector3> room = [new(0, 0, 0), new(5, 0, 0), new(5, 0, 4), new(0, 0, 4)];

    public static readonly Screen[] All =
    [
        new("product-floor", app => Open(app, [(Article.Armchair, 1, 0)], _ => { })),
        new("product-wall", app => Open(app, [(Article.Armchair, 1, 0), (Article.DoubleWindow, 0, 0)], _ => { })),
        new("product-wrong-size", app => Open(app, [(Article.DoubleWindow, 0, 0)], tools =>
            {
                var width = tools.World!.Find("InGameUI")!.FirstBelow<ProductBar>()!.Object.FirstBelow<TextInput>()!;
                tools.World.Interface.Focus = width.Object;
                foreach (
                    var item in (InputEvent[])
                        [
                            new(InputKind.KeyDown) { Key = Key.End },
                            new(InputKind.Text) { Text = "0" },
                            new(InputKind.KeyDown) { Key = Key.Enter },
                        ]
                )
                    tools.World.Input.Add(item);
            })),
        new("product-steps", app =>
            Open(app, [(Article.Armchair, 1, 0)], tools => tools.Need<GUIScript>().ProductBar.InfoPanelHandler(true))
        ),
        new("product-group", app =>
            Open(app, [(Article.Armchair, 1, 0), (Article.Pouf, -0.5f, 0)], tools => tools.Need<GUIScript>().Group.Toggle())
        ),
        new("product-copying", app => Open(app, [(Article.BarStool, 0, 0)], tools =>
            {
                var gui = tools.Need<GUIScript>();
                gui.CopyPanel.Open();
                gui.Copies.Make(-gui.Group.Targets[0].Right, gap: 0.15f, count: 3);
            })),
        new("product-against", app => Against(app, beside => beside.SimplePositioning(1))),
        new("product-against-wall", app => Against(app, beside => beside.SimplePositioning(2), Article.DoubleWindow, Article.RoundMirror)),
        new("product-aligned", app => Against(app, beside =>
            {
                beside.Need<GUIScript>().Against.SimpleView = false;
                beside.InstantiateCountText = 2;
                beside.InstantiatedObject(10);
                beside.InstantiateObjectYAxis(7);
            })),
        new("product-layers", app => Open(app, [(Article.DoubleWindow, 0, 0)], tools =>
            {
                TouchControl.instance!.DeselectObject();
                tools.World!.Interface.Click(tools.World.Find("InGameUI")!.Tree().First(item => item.Name == "SHButton"));
            })),
    ];

    static IEnumerator Against(
        App app,
        Action<ObjectFunctionalities> then,
        string other = Article.RoundTable,
        string product = Article.JugWithBranches
    ) => Open(app, [(other, 0, 0), (product, 1.6f, -0.8f)], tools =>
        {
            var beside = tools.Need<ObjectFunctionalities>();
            beside.PositionObject();
            beside.SelectReferenceObject(app.World.Tagged(PlacedProducts.Tag).First());
            then(beside);
        });

    public static IEnumerator Open(App app, (string Code, float X, float Z)[] products, Action<SceneObject> then)
    {
        yield return Screens.Home(app);
        yield return DesignerScreens.Open(app, room, designer => designer.Plan.CreateApp());
        var scripts = app.World.Find("SCRIPTS")!;
        var gui = scripts.Need<GUIScript>();
        while (gui.Library.Objects.Root.Count == 0 || gui.Library.OtherObjects.Root.Count == 0)
            yield return null;
        foreach (var (code, x, z) in products)
        {
            var card = new ObjectProperties();
            var other = gui.Library.Objects.Root.findNode(code) is null;
            card.Fill((other ? gui.Library.OtherObjects : gui.Library.Objects).Root.findNode(code)!, other);
            gui.Placing.Choose(card);
            while (TouchControl.instance!.selectedObject?.Get<ObjectProperties>()?.kodu != code)
            {
                var at = Camera.Main!.WorldToScreen(gui.Room.Object.PointToWorld(new Vector3(x, 0, z)));
                if (gui.Placing.IsReady)
                    foreach (var kind in (InputKind[])[InputKind.Press, InputKind.Release])
                        app.World.Input.Add(new InputEvent(kind) { Position = new Vector2(at.X, at.Y) });
                for (var i = 0; i < 3; i++)
                    yield return null;
            }
            // What the backend tells of it is shown anew.
            while (TouchControl.instance.selectedObject?.Get<ObjectProperties>() is { ProductId: 0 })
                yield return null;
        }
        then(scripts);
    }
}
