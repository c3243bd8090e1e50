using Engine;
using Venmora.Backend.Catalogue;

namespace Venmora.Browsing;

/// <summary>
/// The products of a series that belong to one class, or the favourites of a series, the largest first. In a series each picture is cut to
/// its product's proportions.
/// </summary>
public sealed class MaterialDetailProperties(ProductScene scene) : Component
{
    public required List<Product> productList { get; init; }

    /// <summary>Favourites of several classes may stand together.</summary>
    public bool isFavorite { get; init; }

    IEnumerable<Product> InOrder => productList.OrderByDescending(product => FaceSize.Of(product)?.Area ?? 0);

    /// <summary>Its first tile's.</summary>
    public Product? First => InOrder.FirstOrDefault();

    /// <param name="among">Where lists of few products stand side by side.</param>
    public void Show(ContentCreator content, string title, SceneObject? among = null)
    {
        var products = InOrder.ToList();
        // The highest picture decides how much room there is.
        var share = isFavorite ? ProductTile.Share : products.Max(ProductTile.ShareOf);
        content.Add(title, products, share, product => Tile(product, share), among: among).Add(this);
    }

    SceneObject Tile(Product product, float room)
    {
        if (isFavorite)
            return ProductTile.Make(product, product.UStr1 ?? "", scene.Chosen);
        var own = ProductTile.ShareOf(product);
        return ProductTile.Make(product, FaceSize.Of(product)?.Text ?? "", scene.Chosen, own < room ? own : 0);
    }
}
