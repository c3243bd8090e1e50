using Engine;
using Venmora.Backend.Catalogue;
using Venmora.Browsing;

namespace Venmora.Showroom;

/// <summary>A series of which the touched surface takes something.</summary>
public sealed class ProductCategoryProperties_Scene : Component
{
    public ProductCategory prodCatProperties { get; set; } = new();

    /// <summary>With those of all series below it, whether the surface takes them or not.</summary>
    public List<Product> productList { get; private set; } = [];

    protected override void OnCreated() => FindAndAssignProducts();

    public void FindAndAssignProducts() => productList = ProductManagement.ProductsIn(prodCatProperties);
}
