/*
 * Builds the column of text and buttons beside the stage and keeps it up to date. The constructor
 * makes the whole tree once; Show then refills the head and the lines for one product and leaves
 * the finishes to ShowFinishes, which can also be called alone when only the finish changes.
 * Arrange fits the buttons to the window by moving the showroom button between two parents, and
 * ShowOthers works out from that place and from the other two buttons whether their row is seen.
 * While enabled, the last product is shown again whenever texts or finish names change.
 */
using System.Numerics;
using Engine;
using Venmora.Backend.Catalogue;
using Venmora.Designer;
using Venmora.Shell;

namespace Venmora.Browsing;

/// <summary>What stands beside the stage: the product's name, its finishes and sizes, and all that is known of it.</summary>
sealed class ProductWords : Component
{
    readonly SceneObject head = new("Head", new Column { Spacing = 8 }),
        finishes = new("NormalMapPanel", new Column { Spacing = 8 }),
        lines = new("Description", new Column());
    readonly SceneObject content,
        below,
        others,
        showrooms,
        viewer,
        projection;
    readonly ProductScene scene;
    /// <summary>
    /// The product of the last Show, kept so that Refresh can build it again. Until the first Show
    /// it is null and Refresh does nothing.
    /// </summary>
    MaterialProperties? shown;

    public ProductWords(ProductScene scene, ProductSizes sizes)
    {
        this.scene = scene;
        content = new SceneObject("Content", new Column { Spacing = 20 }) { Children = { head, finishes, sizes.Object, lines } };
        viewer = Ui.Button("WebViewer", "", icon: "external", clicked: scene.OpenViewer, height: Ui.Large)
            .Says("Web'de 3B", "3D on the web");
        projection = Ui.Button("ShowProductOnProjection", "", icon: "cast", clicked: scene.ShowProductButtonClick, height: Ui.Large)
            .Says("Yansıt", "Project");
        showrooms = Ui.Button(
                "TryInShowroom",
                "",
                ButtonKind.Primary,
                "pin",
                clicked: () => scene.OpenImgMapSceneList(FilterScenes: true),
                height: Ui.Large
            )
            .Says("Showroom'da dene", "Try it in a showroom");
        // Only these two buttons can lose their names in a low window, so only they get a tooltip.
        // Arrange switches it on when the name is hidden.
        foreach (var other in (SceneObject[])[projection, viewer])
            other.Add(new Tooltip());
        others = Ui.Row("Others", 12, projection, viewer);
        // The showroom button starts out here, above the row, so IsLow is false until Arrange
        // moves it.
        below = new SceneObject("BottomPanel", new Column { Spacing = 12 }) { Children = { showrooms, others } };
        _ = new SceneObject(
            "Information",
            this,
            new Image
            {
                Colour = Palette.Surface,
                Outline = Palette.Line,
                Catches = true,
            },
            new Column()
        )
        {
            Children =
            {
                new SceneObject("View", new ScrollView()) { Rect = { Grow = 1 }, Children = { content } },
                below,
            },
        };
    }

    // A page may be open before the texts and the names of the finishes have arrived.
    protected override void OnEnabled()
    {
        // Both events belong to types and not to this object, so what is added here has to be
        // taken off again in OnDisabled.
        Translation.Changed += Refresh;
        SurfaceTypes.Arrived += Refresh;
    }

    protected override void OnDisabled()
    {
        Translation.Changed -= Refresh;
        SurfaceTypes.Arrived -= Refresh;
    }

    void Refresh()
    {
        if (shown is not null)
            Show(shown);
    }

    /// <summary>In lower windows the buttons stand in one line, so that the finishes are seen above them.</summary>
    const float LeastForTwoLines = 560,
        LeastForTwoLinesBelow = 1100;

    /// <summary>In narrower ones that line has room for a single name.</summary>
    const float LeastForNames = 560;

    /// <summary>
    /// Read from where the button stands, so there is no separate flag that could disagree with the
    /// tree.
    /// </summary>
    bool IsLow => showrooms.Parent == others;

    public void Arrange(WindowShape shape, Vector2 window)
    {
        var (wide, tall) = (shape == WindowShape.Wide, shape == WindowShape.Tall);
        // A wide window is never low. A tall one of 700 by 1000 is low (1000 < 1100) but keeps the
        // names (700 >= 560), with 24 at the sides. One of 800 by 500 that is neither wide nor
        // tall is low and loses them, with 16 at the sides.
        var low = !wide && window.Y < (tall ? LeastForTwoLinesBelow : LeastForTwoLines);
        var named = !low || tall && window.X >= LeastForNames;
        var side =
            wide ? 40
            : named ? 24
            : 16;
        content.Need<Column>().Padding = new Insets(side, wide ? 32 : 20, side, 24);
        below.Need<Column>().Padding = (side, 16);
        // The button changes its parent only when the layout really changes. Index 0 then puts it
        // ahead of whatever its new parent holds already.
        if (low != IsLow)
        {
            (low ? others : below).Children.Add(showrooms);
            showrooms.Index = 0;
        }
        // In one line the showroom button takes the spare width and the other two stay small; in
        // two lines those two share their row.
        showrooms.Rect.Grow = low ? 1 : 0;
        foreach (var other in (SceneObject[])[projection, viewer])
        {
            other.Rect.Grow = low ? 0 : 1;
            other.Child("Text")!.Shown = named;
            other.Need<Tooltip>().Enabled = !named;
        }
        // IsLow may have changed above, and ShowOthers depends on it.
        ShowOthers();
    }

    /// <summary>
    /// In a low window the row also holds the showroom button, so it has to stay even when both
    /// other buttons are hidden.
    /// </summary>
    void ShowOthers() => others.Shown = IsLow || viewer.Shown || projection.Shown;

    /// <summary>
    /// Builds the head and the lines anew instead of changing them. The tile must have its
    /// productProperties.
    /// </summary>
    public void Show(MaterialProperties tile)
    {
        shown = tile;
        var product = tile.productProperties!;
        Empty(head);
        Empty(lines);
        var top = Ui.Row(
            "Top",
            8,
            Ui.Label("Code", tile.Code ?? "", colour: Palette.Ink2).Sized(grow: 1),
            Heart.Make(product, Ui.Large, tells: true)
        );
        if (ProductManagement.IsNew(product))
        {
            var badge = Ui.Badge("New", Texts.Of("Yeni", "New"), Colour.White, Palette.Accent);
            top.Children.Add(badge);
            badge.Index = 0;
        }
        // Asked without a finish, this only tells whether the product has an address on the web.
        // Both the viewer button and the share button depend on the answer.
        viewer.Shown = ProductViewer.AddressOf(product, null) is not null;
        projection.Shown = ProjectManagement.projectInstance is { MayProject: true };
        // Has to follow the two lines that show or hide the buttons, since it reads their state.
        ShowOthers();
        if (viewer.Shown)
            top.Children.Add(Ui.IconButton("Share", "share", Texts.Of("Paylaş", "Share"), () => Share(product), Ui.Large));
        top.Rect.Height = Ui.Large;
        head.Children.Add(top);
        head.Children.Add(Ui.Label("ObjectName", StoredText.Of(tile.Name), TextStyle.Price, lines: 0));
        if (!string.IsNullOrEmpty(tile.Description))
            head.Children.Add(Ui.Label("ClassCode", StoredText.Of(tile.Description), TextStyle.Large, Palette.Ink2, lines: 0));
        lines.Children.Add(Ui.Line());
        foreach (var line in ProductDescription.Of(tile))
            lines.Children.Add(ProductDescription.Line(line));
        // Each call goes back to the top, also when Refresh shows the same product again.
        Object.Child("View")!.Need<ScrollView>().Offset = 0;
        ShowFinishes(tile, scene.SelectedBumpCode);
    }

    /// <summary>Names the finish that the product has, and offers the others.</summary>
    public void ShowFinishes(MaterialProperties tile, string chosen)
    {
        // Without finishes the whole block is hidden. A single one is named beside the title. From
        // two on that place stays empty and each finish gets a chip, with the chosen one switched
        // on.
        Empty(finishes);
        var codes = ProductDescription.FinishesOf(tile);
        finishes.Shown = codes.Length > 0;
        finishes.Children.Add(
            Ui.Row(
                "Title",
                12,
                Ui.Label("Name", Texts.Of("Yüzey", "Finish"), TextStyle.Large.Strong).Sized(grow: 1),
                Ui.Label("Chosen", codes.Length > 1 ? "" : SurfaceTypes.TitleOf(chosen), colour: Palette.Ink2)
            )
        );
        if (codes.Length < 2)
            return;
        var group = new ToggleGroup();
        var chips = new SceneObject("NormalMapContent", group, new Flow { Spacing = 8 });
        foreach (var code in codes)
        {
            var chip = Ui.Toggle(
                code,
                ToggleKind.Chip,
                SurfaceTypes.TitleOf(code),
                on =>
                {
                    // A chip also reports when it is switched off, and that must not choose its
                    // finish.
                    if (on)
                        scene.ChooseFinish(code);
                },
                code == chosen
            );
            (chip.Need<Toggle>().Group, chip.Rect.Height) = (group, Ui.Large);
            chips.Children.Add(chip);
        }
        finishes.Children.Add(chips);
    }

    /// <summary>
    /// The finish is read at the click, so the address follows the one selected by then and not the
    /// one at the time of Show.
    /// </summary>
    void Share(Product product) => Device.Current.Sharing.Share(ProductViewer.AddressOf(product, scene.SelectedBumpCode)!);

    static void Empty(SceneObject list)
    {
        // Goes through a copy, because destroying a child may change the list that is being
        // walked.
        foreach (var old in list.Children.ToArray())
            old.Destroy();
    }
}
