using Engine;
using Venmora.Products;
using Venmora.Shell;

namespace Venmora.Designer;

/// <summary>Says where in the library one is and how much is there, and leads a step back.</summary>
public sealed class LibraryPath
{
    readonly Text above = new("", TextStyle.Compact, Palette.Ink2),
        here = new("", TextStyle.Compact.Strong),
        count = new("", TextStyle.Small, Palette.Ink3);

    public LibraryPath(Action back)
    {
        // Where both do not fit, the way there gives room to the place itself.
        var way = Ui.Row("Way", 4, new SceneObject("Above", above) { Rect = { Yields = true } }, new SceneObject("Here", here), Ui.Space())
            .Sized(grow: 1);
        Back = Ui.IconButton("Back", "chevron-left", "", back, Ui.Small).Says("Bir adım geri", "One step back");
        Object = new SceneObject("Path", new Row { Padding = new Insets(8, 0, 16, 4), Spacing = 4 })
        {
            Children = { Back, way, new SceneObject("Count", count) },
        }.Hidden();
    }

    public SceneObject Object { get; }
    public SceneObject Back { get; }

    /// <param name="shown">How much of the category is shown.</param>
    public void Show(VenmoraTreeNode node, int shown, string? language)
    {
        var way = "";
        for (var at = node.Parent; at?.Parent is not null; at = at.Parent)
            way = $"{at.NameIn(language)} / {way}";
        Write(way, node.NameIn(language), CountText(shown, node.HoldsItems));
        Object.Shown = node.Parent is not null;
    }

    public void ShowSearch(string text, int found)
    {
        Write("", $"“{text}”", CountText(found, items: true));
        Object.Shown = true;
    }

    void Write(string way, string place, string amount)
    {
        (above.Content, here.Content, count.Content) = (way.TrimEnd(), place, amount);
        above.Object.Shown = way.Length > 0;
    }

    /// <summary>How many products or further categories a category has.</summary>
    public static string CountText(VenmoraTreeNode node) => CountText(node.Count, node.HoldsItems);

    static string CountText(int count, bool items) =>
        items
            ? Texts.Of($"{count} ürün", count == 1 ? "1 product" : $"{count} products")
            : Texts.Of($"{count} kategori", count == 1 ? "1 category" : $"{count} categories");
}
