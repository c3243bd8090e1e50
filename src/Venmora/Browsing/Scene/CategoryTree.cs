using System.Numerics;
using Engine;
using Venmora.Backend.Catalogue;
using Venmora.Shell;

namespace Venmora.Browsing;

/// <summary>
/// "LeftPanel": the collection's series, one below the other. In narrow windows a chip opens them as a sheet over the page.
/// </summary>
public sealed class CategoryTree
{
    readonly ProductScene scene;
    readonly SceneObject rows = new("LeftPanelContent", new Column { Padding = (16, 16), Spacing = 2 });
    readonly SceneObject side,
        ground;
    SceneObject? opener;
    bool narrow;

    public CategoryTree(ProductScene scene)
    {
        this.scene = scene;
        ground = new SceneObject(
            "Ground",
            new Image { Colour = Palette.Scrim, Catches = true },
            new ClosesOnEscape { Close = Close },
            new PointerHandlers { Entries = { (PointerKind.Press, _ => Close()) } }
        )
            .Filling()
            .Hidden();
        var line = Ui.Line(upright: true);
        side = new SceneObject("Side", new Image { Colour = Palette.Page, Catches = true })
        {
            Children = { new SceneObject("View", new ScrollView()) { Children = { rows } }.Filling(), line },
        };
        (line.Rect.AnchorMin, line.Rect.AnchorMax, line.Rect.Pivot) = (Vector2.UnitX, Vector2.One, new Vector2(1, 0.5f));
        Object = new SceneObject("LeftPanel") { Children = { ground, side } }.Filling();
        (side.Rect.AnchorMin, side.Rect.AnchorMax, side.Rect.Pivot) = (Vector2.Zero, Vector2.UnitY, new Vector2(0, 0.5f));
    }

    public SceneObject Object { get; }

    /// <summary>The chip that opens the sheet.</summary>
    public SceneObject Opener(float height)
    {
        opener = Ui.Button("Categories", "", icon: "menu", clicked: Open, height: height).Says("Kategoriler", "Categories");
        opener.Need<Button>().Radius = height / 2;
        opener.Add(new ProductSceneCategoriesColors());
        return opener;
    }

    /// <summary>Gives the tree its place, and the page beside it the rest.</summary>
    public void Arrange(WindowShape shape, SceneObject page)
    {
        narrow = AdjustScreen.IsNarrow(scene.Object.World!.Interface);
        var width =
            narrow ? 320
            : shape == WindowShape.Wide ? 264
            : 256;
        (side.Rect.Width, side.Rect.RelativeSize) = (width, new Vector2(width, 0));
        (side.Shown, ground.Shown, opener!.Shown) = (!narrow, false, narrow);
        page.Rect.Fill(left: narrow ? 0 : width);
    }

    /// <summary>Shows the sheet.</summary>
    public void Open() => (side.Shown, ground.Shown) = (true, true);

    /// <summary>Takes the sheet away.</summary>
    public void Close()
    {
        if (narrow)
            (side.Shown, ground.Shown) = (false, false);
    }

    /// <summary>Makes a row for each series of the first level.</summary>
    public void Fill()
    {
        foreach (var old in rows.Children.ToArray())
            old.Destroy();
        rows.Children.Add(Ui.Label("Title", "", TextStyle.Small, Palette.Ink3).Says("Kategoriler", "Categories"));
        rows.Children.Add(Ui.Gap(6));
        foreach (var category in ProductManagement.SeriesIn(ProductManagement.Collection).Prepend(ProductManagement.Collection))
            rows.Children.Add(LeftPanelCategoryProperties.Make(scene, category, null));
    }

    /// <summary>Shows where the visitor is, and what lies around it. The rows may be out of sight.</summary>
    /// <param name="category">Left out: he is elsewhere.</param>
    public void Mark(ProductCategory? category)
    {
        for (
            var around = category is null ? null : ProductManagement.Around(category);
            around is not null;
            around = ProductManagement.Around(around)
        )
            if (RowOf(around) is { SubCategoriesOpened: false } closed)
                closed.ToggleSubCategories();
        foreach (var row in Rows)
            row.ChangeTextColor(category);
    }

    IEnumerable<LeftPanelCategoryProperties> Rows => rows.All<LeftPanelCategoryProperties>(hiddenToo: true);

    LeftPanelCategoryProperties? RowOf(ProductCategory category) => Rows.FirstOrDefault(row => row.CategoryProperties.Id == category.Id);
}
