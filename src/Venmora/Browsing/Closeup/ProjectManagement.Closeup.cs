using Venmora.Backend.Catalogue;

namespace Venmora.Browsing;

/// <summary>The product that was seen up close, for a showroom that is opened next.</summary>
public sealed partial class ProjectManagement
{
    /// <remarks>Another language has records of its own.</remarks>
    public Product? ProductToShow
    {
        get => ProductManagement.Current(field);
        private set;
    }

    internal void Show(Product? product)
    {
        ProductToShow = product;
        sceneUserInterfaceScript?.Dressing.ExpectBrought();
    }
}
