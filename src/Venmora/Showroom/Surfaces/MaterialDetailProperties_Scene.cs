using Engine;
using Venmora.Backend.Catalogue;
using Venmora.Browsing;
using Venmora.Shell;

namespace Venmora.Showroom;

/// <summary>The products of one class that the touched surface takes from a series.</summary>
public sealed class MaterialDetailProperties_Scene : Component
{
    public required string ProductClass { get; init; }

    /// <summary>The largest first.</summary>
    public required List<Product> productList
    {
        get;
        init => field = [.. value.OrderByDescending(product => FaceSize.Of(product)?.Area ?? 0)];
    }

    /// <param name="tile">Makes the tile of a product with a line below its name, here its size.</param>
    public void Show(ContentCreator content, Func<Product, string, SceneObject> tile) =>
        content.Add(ProductClass, productList, ProductTile.Share, product => tile(product, FaceSize.Of(product)?.Text ?? "")).Add(this);

    /// <summary>Absent when the product is none of these.</summary>
    public SceneObject? CardOf(Product product) =>
        productList.IndexOf(product) is >= 0 and var place ? Object.FirstBelow<CardGrid>()!.CardAt(place) : null;
}
