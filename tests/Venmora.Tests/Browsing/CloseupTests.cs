/*
 * Opens one product's close view as a visitor would and checks its texts, its model on the stage,
 * its finishes and the ways back. Show does the opening: it searches the product page by title,
 * picks the card by code and, unless told otherwise, waits for the model. Stage, Worn and SizeOf
 * then read the model's state, its material and its mesh. Faults on the shared server hold back or
 * break single answers, and must be added before the step that asks for them.
 */
using System.Numerics;
using Engine;
using LocalServer.Http;
using Venmora.Browsing;
using Venmora.Designer;
using Venmora.Shell;
using Venmora.Tests.Workspace;

namespace Venmora.Tests.Browsing;

/// <summary>Visitors who look at one product.</summary>
public sealed class CloseupTests(DemoServer demo) : IClassFixture<DemoServer>
{
    /// <summary>
    /// Pass waits as false when the test holds back or breaks an answer that the wait depends on,
    /// since the model or the surface list would then not come.
    /// </summary>
    internal static ProductScene Show(Visitor visitor, string code, string language = "TR", bool waits = true)
    {
        var scene = ProductSceneTests.Open(visitor, language);
        // Searching by title brings the card into being even if it would lie far down the list.
        // The card is then picked by code, as a title may match several products.
        scene.Page.Find(ProductManagement.ProductList.First(product => product.Code == code).Title!);
        visitor.Until(() => scene.Page.Object.All<LibraryCard>().Any(card => card.Code == code));
        scene.Page.Object.All<LibraryCard>().First(card => card.Code == code).Chosen!();
        if (waits)
            visitor.Until(() => Stage(scene).Model.Shown && SurfaceTypes.Instance?.SurfaceList is not null);
        visitor.Frames(2);
        return scene;
    }

    /// <summary>
    /// Closeup must exist, so call this after a product has been opened.
    /// </summary>
    static ProductStage Stage(ProductScene scene) => scene.Closeup!.Stage;

    static Material Worn(ProductScene scene) => Stage(scene).Model.Need<MeshRenderer>().SharedMaterials[0];

    /// <summary>
    /// These are the mesh's own bounds in metres, without the object's place or turn. A changed
    /// size therefore means a changed mesh, not a turned object.
    /// </summary>
    static Vector3 SizeOf(ProductScene scene) => Stage(scene).Model.Need<MeshRenderer>().Mesh!.Bounds.Size;

    static void Enter(Visitor visitor, string field, string text)
    {
        visitor.Ui.Focus = visitor.Find<TextInput>(field).Object;
        // Five strokes empty the field as long as it holds no more than five characters, such as
        // 210. A longer text would leave a rest in front of what is typed.
        for (var i = 0; i < 5; i++)
            visitor.Press(Key.Backspace);
        visitor.Type(text);
        visitor.Press(Key.Enter);
    }

    [Fact]
    public void Finishes_have_their_names_as_soon_as_these_arrive()
    {
        using var visitor = new Visitor(demo);
        demo.Server.Faults.Add(new Fault("SurfaceTypes.txt", FaultKind.Late));
        // Show must not wait here: it would wait for the very list that is held back.
        Show(visitor, Article.WhitePanel, waits: false);
        Assert.False(visitor.Sees("Parlak düz"));
        visitor.LetAnswersCome();
        visitor.Until(() => visitor.Sees("Parlak düz"));
    }

    [Fact]
    public void A_panel_is_told_about_at_once_then_stands_there_in_its_first_finish_and_takes_others()
    {
        using var visitor = new Visitor(demo);
        demo.Server.Faults.Add(new Fault($"{Article.WhitePanel}.VN", FaultKind.Late));
        var scene = Show(visitor, Article.WhitePanel, waits: false);
        // Size and texts come from the catalogue, so they are there while the model's package is
        // still on its way.
        Assert.True(visitor.Sees("122x280 (cm)") && !Stage(scene).Model.Shown);
        Assert.Equal(Article.WhitePanel, ProjectManagement.projectInstance!.ProductToShow?.Code);
        demo.Server.Faults.Clear();
        visitor.Until(() => Stage(scene).Model.Shown);
        // The 122x280 cm of the text become 1.22 and 2.8 in the mesh, and the finish worn first is
        // mat.
        Assert.Equal(("mat", 1.22f, 2.8f), (scene.SelectedBumpCode, SizeOf(scene).X, SizeOf(scene).Y));
        var matt = Worn(scene);
        visitor.Click("Parlak düz");
        // A finish is loaded after the click, so the old material stays on for some frames. The
        // wait compares the material objects themselves.
        visitor.Until(() => Worn(scene) != matt);
        Assert.NotEqual(matt.GetNumber("_EnvReflectionStrength"), Worn(scene).GetNumber("_EnvReflectionStrength"));

        Assert.True(scene.Closeup!.ShowsInformation);
        // Fold works both ways. It is called a second time below so that the information is open
        // again when Escape is pressed; with it folded, Escape would bring it back instead of
        // closing the product.
        scene.Closeup!.Fold();
        Assert.False(scene.Closeup!.ShowsInformation);
        scene.Closeup!.Fold();

        visitor.Click("Mobilyada göster");
        // The panel alone is 1.22 wide, so more than 1.5 shows that the furniture's mesh has taken
        // its place. The width field is gone meanwhile.
        Assert.True(scene.Closeup!.ShowsFurniture && SizeOf(scene).X > 1.5f && visitor.Sees("Panelde göster"));
        Assert.Null(visitor.World.Find<TextInput>("Width"));
        visitor.Press(Key.Escape);
        visitor.Frames(2);
        Assert.True(scene.Page.Object.ShownInTree && !Stage(scene).Seen);
        Assert.Null(ProjectManagement.projectInstance.ProductToShow);
    }

    [Theory, InlineData(Article.WalnutPanel), InlineData(Article.FlushDoor)]
    public void In_no_window_the_hint_to_turn_it_lies_over_the_product_or_a_button(string code)
    {
        using var visitor = new Visitor(demo);
        var (scene, seen) = (Show(visitor, code, "EN"), 0);
        foreach (var size in (Vector2[])[new(1440, 900), new(1024, 640), new(640, 480), new(600, 900)])
        {
            visitor.World.WindowSize = size;
            // Layout and camera need some frames to settle after the window has changed, and
            // measuring earlier would catch them on the way.
            visitor.Frames(60);
            visitor.ReadsWhole("BottomPanel");
            // A window may do without the hint. The count at the end makes sure that it was there
            // in at least one, or the test would pass without having checked anything.
            if (visitor.World.Find("GestureInfoImage") is not { } hint)
                continue;
            seen++;
            var (corner, own) = visitor.Ui.PlaceOf(hint);
            var model = Stage(scene).Model;
            var bounds = model.Need<MeshRenderer>().Mesh!.Bounds.Transformed(model.ToWorld);
            // The three bits of i choose the low or high end on x, y and z, which gives the eight
            // corners of the box. For i = 5 that is high x, low y, high z.
            for (var i = 0; i < 8; i++)
            {
                var part = Camera.Main!.WorldToScreen(bounds.Min + bounds.Size * new Vector3(i & 1, i >> 1 & 1, i >> 2));
                // The camera counts y from the bottom and the interface from the top, hence size.Y
                // - part.Y: in a window 900 high, 200 from below is 700 from above. Only the
                // height is compared, so no corner may lie in the hint's band even beside it.
                Assert.False(size.Y - part.Y > corner.Y && size.Y - part.Y < corner.Y + own.Y, $"Product in {size}");
            }
            foreach (var name in (string[])["BackButton", "Fold", "FurnitureButton"])
            {
                if (visitor.World.Find(name) is not { } button)
                    continue;
                var (other, reach) = visitor.Ui.PlaceOf(button);
                // This is the gap between the two rectangles on each axis, negative where they
                // overlap. One axis without overlap is enough to keep them apart: a hint at x 100,
                // 50 wide, and a button at 160 have a gap of 10.
                var apart = Vector2.Max(other - corner - own, corner - other - reach);
                Assert.True(Math.Max(apart.X, apart.Y) >= 0, $"{name} in {size}");
            }
        }
        Assert.True(seen > 0);
    }

    [Fact]
    public void From_the_large_view_and_from_the_showrooms_one_comes_back_to_the_product()
    {
        using var visitor = new Visitor(demo);
        var scene = Show(visitor, Article.WhitePanel, waits: false);
        scene.Closeup!.Fold();
        visitor.Press(Key.Escape);
        // With the information folded away, the first Escape brings it back and the product stays
        // open.
        Assert.True(scene.Closeup!.ShowsInformation);
        scene.Closeup!.Fold();
        scene.CloseProductInfoPanel();
        scene.ShowUpClose(MaterialProperties.Of(ProductManagement.ProductList.First(product => product.Code == Article.WalnutPanel)));
        // It was folded when the last product closed, but a newly opened one starts with its
        // information shown.
        Assert.True(scene.Closeup!.ShowsInformation);

        visitor.Click("Showroom'da dene");
        visitor.Until(() => visitor.Sees("için uygun odalar"));
        visitor.Press(Key.Escape);
        visitor.Until(() => visitor.World.SceneName == SceneNames.Products && visitor.Sees(Article.WalnutPanel));
        // The first Escape led from the showrooms back to the product, and this one leads from the
        // product to its series.
        visitor.Press(Key.Escape);
        visitor.Until(() => visitor.Sees("Ahşap Paneller") && !visitor.Sees(Article.WalnutPanel));

        // Whoever goes to the products later finds all of them.
        MainScript.mainScriptInstance!.ShowHome();
        visitor.Until(() => visitor.World.SceneName == SceneNames.Catalogue);
        MainScript.mainScriptInstance.OpenProductInfoScene();
        visitor.Until(() => visitor.Sees("Tüm Koleksiyon"));
        Assert.Null(ProjectManagement.projectInstance!.ProductToShow);
    }

    [Fact]
    public void Who_has_closed_the_product_is_not_led_to_its_showrooms()
    {
        using var visitor = new Visitor(demo);
        var scene = Show(visitor, Article.WalnutPanel, waits: false);
        // The fault is added after Show, so it meets the request that the click below sends.
        demo.Server.Faults.Add(new Fault("SceneList.txt", FaultKind.Late));
        visitor.Click("Showroom'da dene");
        // The request must have reached the server before the product is closed. Otherwise the
        // test would not cover an answer that comes too late.
        visitor.UntilHeld();
        scene.CloseProductInfoPanel();
        visitor.LetAnswersCome();
        Assert.Equal(SceneNames.Products, visitor.World.SceneName);
    }

    [Fact]
    public void A_panel_is_laid_on_its_side_and_put_up_again_and_what_only_lies_is_not()
    {
        using var visitor = new Visitor(demo);
        var scene = Show(visitor, Article.WalnutPanel);
        foreach (var size in (Vector2[])[new(2.8f, 2.1f), new(2.1f, 2.8f)])
        {
            visitor.Ui.Click(visitor.World.Find("ModelRotation")!);
            // The first click turns 2.1 x 2.8 into 2.8 x 2.1 and the second turns it back.
            Assert.Equal(size, new Vector2(SizeOf(scene).X, SizeOf(scene).Y));
        }
        foreach (var code in (string[])[Article.NaturalOakPlanks, Article.GlazedDoor, Article.Calacatta])
        {
            scene.ShowUpClose(MaterialProperties.Of(ProductManagement.WithCode(code)!));
            visitor.Frames(2);
            Assert.Null(visitor.World.Find("ModelRotation"));
        }
    }

    [Fact]
    public void A_series_is_tried_in_a_showroom_with_its_first_product_and_one_comes_back_to_it()
    {
        using var visitor = new Visitor(demo);
        var scene = ProductSceneTests.Open(visitor);
        Assert.False(visitor.Sees("Showroom'da dene"));
        scene.OpenMaterialPanel("11");
        visitor.Until(() => visitor.Sees("Showroom'da dene"));
        // The title is read from the first card before leaving, because the showroom page names
        // that product.
        var first = scene.Page.Object.All<LibraryCard>().First().Title;
        visitor.Click("Showroom'da dene");
        visitor.Until(() => visitor.Sees($"{first} için uygun odalar"));
        visitor.Press(Key.Escape);
        // The page is looked up through projectInstance, as the scene held above is the one that
        // was left.
        visitor.Until(() =>
            ProjectManagement.projectInstance!.productSceneScript is { Page.Title: "Parkeler", Page.Object.ShownInTree: true }
        );
    }

    [Theory]
    [InlineData("", 2.1f)]
    [InlineData("0", 2.1f)]
    [InlineData("geniş", 2.1f)]
    [InlineData("1000000", 2.1f)]
    [InlineData("80,5", 0.805f)]
    public void A_size_that_cannot_be_is_refused_and_the_last_one_stays(string typed, float width)
    {
        using var visitor = new Visitor(demo);
        var scene = Show(visitor, Article.WalnutPanel);
        Enter(visitor, "Width", typed);
        // Typed sizes are centimetres and may have a decimal comma: 80,5 gives 0.805. A refused
        // width leaves 2.1 in the mesh, and the height stays 2.8 in either case.
        Assert.Equal((width, 2.8f), (SizeOf(scene).X, SizeOf(scene).Y));
        // The field is marked wrong exactly in the cases that expect the old width.
        Assert.Equal(width == 2.1f, visitor.Find<TextInput>("Width").Wrong);
    }

    [Fact]
    public void A_floor_lies_there_in_the_size_of_a_room_and_has_no_furniture()
    {
        using var visitor = new Visitor(demo);
        var scene = Show(visitor, Article.NaturalOakPlanks, "EN");
        // A floor lies flat, so its extent is read on x and z and not on y.
        Assert.Equal((3.9f, 2.2f), (SizeOf(scene).X, SizeOf(scene).Z));
        // Called directly, since a floor offers no button for it. The call must change nothing.
        scene.ActivateDeactivateFurniture(new Text());
        Assert.False(scene.Closeup!.ShowsFurniture || visitor.Sees("Show on furniture"));
    }

    [Fact]
    public void Without_a_package_the_texts_are_there_and_the_rest_can_be_tried_again()
    {
        using var visitor = new Visitor(demo);
        demo.Server.Faults.Add(new Fault("/Bundles/Android/doku/", FaultKind.Fails));
        var scene = Show(visitor, Article.WalnutPanel, waits: false);
        visitor.Until(() => visitor.Sees("3B olarak yüklenemedi"));
        Assert.True(visitor.Sees("210x280 (cm)"));
        demo.Server.Faults.Clear();
        visitor.Click("Yeniden dene");
        visitor.Until(() => Stage(scene).Model.Shown);
        // This fault is narrower than the one before: it breaks the package of one finish, while
        // the model already stands there.
        demo.Server.Faults.Add(new Fault("/Bundles/Android/doku/ah", FaultKind.Fails));
        visitor.Click("Ahşap dokulu");
        visitor.Until(() => visitor.Sees("Bu yüzey yüklenemedi"));
        // The finish that failed must not count as selected, so the choice remains with the one
        // still worn.
        Assert.Equal("mat", scene.SelectedBumpCode);
        demo.Server.Faults.Clear();
    }

    [Fact]
    public void A_product_of_every_class_stands_on_the_stage()
    {
        using var visitor = new Visitor(demo);
        var scene = ProductSceneTests.Open(visitor);
        // One product for each class is enough, the first of its class in the list.
        foreach (var product in ProductManagement.ProductList.DistinctBy(product => product.Class))
        {
            scene.ShowUpClose(MaterialProperties.Of(product));
            visitor.Until(() => Stage(scene).Model.Shown);
            // Shown may still be true from the product before, so the material's name is what
            // proves that this one has arrived.
            Assert.True(Worn(scene).Name.StartsWith(product.Code!), product.Code);
        }
    }
}
