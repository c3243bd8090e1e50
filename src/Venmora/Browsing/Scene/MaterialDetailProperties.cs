using Engine;
using Venmora.Backend.Catalogue;

namespace Venmora.Browsing;

/// <summary>The products of a series that belong to one class, or the favourites of a series: the largest first, each picture cut to its product's proportions.</summary>
public sealed class MaterialDetailProperties(ProductScene scene) : Component
{
    public string ProductClass { get; init; } = "";
    public required ProductCategory prodCatProperties { get; init; }
    public required List<Product> productList { get; init; }

    /// <summary>Favourites of several classes may stand together.</summary>
    public bool isFavorite { get; init; }

    public void Show(ContentCreator content, string title)
    {
        var products = productList.OrderByDescending(product => FaceSize.Of(product)?.Area ?? 0).ToList();
        // The highest picture decides how much room there is.
        var share = products.Max(ProductTile.ShareOf);
        content.Add(title, products, share, Tile).Add(this);
    }

    SceneObject Tile(Product product)
    {
        var size = FaceSize.Of(product)?.Text ?? "";
        return ProductTile.Make(product, !isFavorite ? size : string.Join(" · ", new[] { product.UStr1, size }.Where(part => part is { Length: > 0 })), scene.Chosen, ProductTile.ShareOf(product));
    }
}
