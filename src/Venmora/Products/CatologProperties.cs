using Engine;

namespace Venmora.Products;

/// <summary>Marks a part of a model as the one that shows a property's value. It comes with the product's package.</summary>
public sealed class CatologProperties : Component
{
    /// <summary>The property's id.</summary>
    public int CatalogProp { get; set; }

    public decimal Price { get; set; }
}
