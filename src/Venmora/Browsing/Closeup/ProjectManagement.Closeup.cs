using Venmora.Backend.Catalogue;
using Venmora.Browsing;

namespace Venmora.Shell;

/// <summary>The product that was seen up close, for a showroom that is opened next.</summary>
public sealed partial class ProjectManagement
{
    /// <remarks>Another language has records of its own.</remarks>
    public Product? ProductToShow { get => ProductManagement.Current(field); private set; }

    /// <summary>The id of the product's own series; empty without a product.</summary>
    public string ParentCategoryID { get; private set; } = "";

    internal void Show(Product? product) =>
        (ProductToShow, ParentCategoryID) = (product, product is not null && ProductManagement.FindParentCategory(product) is { } series ? $"{series.Id}" : "");
}
