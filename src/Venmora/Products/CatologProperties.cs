using Engine;

namespace Venmora.Products;

/// <summary>Marks a part of a model as the one that shows a property's value. It comes with the product's package.</summary>
public sealed class CatologProperties : Component
{
    /// <summary>The property's id.</summary>
    public int CatalogProp { get; set; }

    /// <summary>The backend's id of the product that the part belongs to. Packages do not know it: a fitting's parts are the fitting's, wherever it is put.</summary>
    public int ProductID => Object.Nearest<ObjectProperties>()?.ProductId ?? 0;

    public decimal Price { get; set; }
}
