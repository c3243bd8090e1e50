/*
 * Makes one row of a category tree together with a hidden column for the rows below it. Those rows
 * exist only while it is open: ToggleSubCategories makes them through Make, with this row as their
 * parent, and destroys them on closing. A click goes to SelectCategory, which toggles the row,
 * closes its open neighbours, closes the tree and opens the category's page. ChangeTextColor marks
 * a single row, so it has to be called on each row that may need to change.
 */
using Engine;
using Venmora.Backend.Catalogue;

namespace Venmora.Browsing;

/// <summary>A row of the category tree. It opens its page, and the rows of what lies in it.</summary>
public sealed class LeftPanelCategoryProperties : Component
{
    const float Height = 44;

    public required ProductScene ProductSceneInstance { get; init; }

    /// <summary>The row around it; absent at the first level.</summary>
    public LeftPanelCategoryProperties? ParentProperties { get; init; }
    public required ProductCategory CategoryProperties { get; set; }
    public bool SubCategoriesOpened { get; private set; }

    /// <summary>
    /// Both are found by position, so the order of the children in Make must stay as it is.
    /// </summary>
    SceneObject Row => Object.Children[0];
    SceneObject SubCategoryContent => Object.Children[1];
    /// <summary>
    /// The whole collection counts as having nothing below it, so its row gets no chevron and only
    /// opens its page.
    /// </summary>
    IReadOnlyList<ProductCategory> Below =>
        ProductManagement.IsCollection(CategoryProperties) ? [] : ProductManagement.SeriesIn(CategoryProperties);

    public static SceneObject Make(ProductScene scene, ProductCategory category, LeftPanelCategoryProperties? around)
    {
        // Made before the button, whose click is bound to it, and before Below is asked whether a
        // chevron is needed.
        var properties = new LeftPanelCategoryProperties
        {
            ProductSceneInstance = scene,
            ParentProperties = around,
            CategoryProperties = category,
        };
        var row = Ui.Button("Row", StoredText.Of(category.Title), ButtonKind.Row, clicked: properties.SelectCategory, height: Height);
        (row.Need<Row>().Justify, row.Need<Row>().Padding) = (Align.Start, (12, 0));
        row.Child("Text")!.Rect.Grow = 1;
        if (properties.Below.Count > 0)
            row.Children.Add(Ui.Icon("chevron-right", 18));
        return new SceneObject(category.Title ?? "", properties, new Column { Spacing = 2 })
        {
            Children =
            {
                row,
                new SceneObject("SubCategoryContent", new Column { Padding = new Insets(16, 0, 0, 0), Spacing = 2 }).Hidden(),
            },
        };
    }

    public void SelectCategory()
    {
        // A second click on an open row closes it again, yet still opens its page.
        if (Below.Count > 0)
            ToggleSubCategories();
        // Only rows that are open are toggled, so this can only close them. It reaches the same
        // level alone; what lay open deeper goes with the destroyed rows.
        foreach (var other in Object.Parent!.Children)
            if (other != Object && other.Get<LeftPanelCategoryProperties>() is { SubCategoriesOpened: true } open)
                open.ToggleSubCategories();
        ProductSceneInstance.Tree.Close();
        FiltrationPanelControl(CategoryProperties.Id);
    }

    /// <summary>Opens the rows below this one, or closes them.</summary>
    public void ToggleSubCategories()
    {
        // A row with nothing below stays closed however often it is toggled.
        SubCategoriesOpened = !SubCategoriesOpened && Below.Count > 0;
        // Walks a copy, since destroying a row can change the list of children.
        foreach (var old in SubCategoryContent.Children.ToArray())
            old.Destroy();
        if (SubCategoriesOpened)
            foreach (var category in Below)
                SubCategoryContent.Children.Add(Make(ProductSceneInstance, category, this));
        SubCategoryContent.Shown = SubCategoriesOpened;
        if (Row.Child("Icon") is { } mark)
            mark.Need<Icon>().Name = SubCategoriesOpened ? "chevron-down" : "chevron-right";
    }

    /// <summary>Marks the row if it is the one that is open.</summary>
    public void ChangeTextColor(ProductCategory? current)
    {
        // With no current category the comparison is false, so the row is unmarked.
        var open = current?.Id == CategoryProperties.Id;
        Row.Need<Button>().Active = open;
        var text = Row.Child("Text")!.Need<Text>();
        text.Style =
            open ? TextStyle.Large.Strong
            : ParentProperties is null ? TextStyle.Large.Medium
            : TextStyle.Large;
    }

    /// <summary>Shows the row's category.</summary>
    public void FiltrationPanelControl(int category) => ProductSceneInstance.OpenMaterialPanel($"{category}");
}
