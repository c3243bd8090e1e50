using Engine;
using Venmora.Backend.Catalogue;
using Venmora.Shell;

namespace Venmora.Browsing;

/// <summary>A series as the pages show it: a room with its products, its name, and how many of them are meant.</summary>
static class SeriesCard
{
    /// <summary>The picture's height as a part of its width, and how much wider than a product's tile it is.</summary>
    public const float Share = 0.5625f,
        Wider = 1.4f;

    public static SceneObject Make(ProductCategory series, int products, ProductScene scene)
    {
        var card = new ProductCategoryProperties { productScene = scene };
        ProductManagement.AssignProperties(card, series);
        var made = new LibraryCard
        {
            Title = StoredText.Of(series.Title),
            Line = Texts.Of($"{products} ürün", products == 1 ? "1 product" : $"{products} products"),
            Look = CardLook.Page,
            Preview = PicturesOf(series).FirstOrDefault()
                ?? ProductManagement
                    .ProductsIn(series)
                    .Select(ProductManagement.PreviewOf)
                    .FirstOrDefault(picture => picture is { Length: > 0 })
                ?? "",
            Chosen = () => card.OpenMaterialDetailPanel(true),
            Marked = picture =>
            {
                if (card.isNew)
                    picture.Children.Add(ProductTile.NewBadge());
            },
        }.Make("Series");
        made.Add(card);
        return made;
    }

    /// <summary>The addresses stand in one text.</summary>
    public static string[] PicturesOf(ProductCategory series) =>
        (series.PreviewUrl ?? "").Split('|', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries);
}
