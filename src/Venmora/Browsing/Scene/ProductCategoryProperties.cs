using Engine;
using Venmora.Backend.Catalogue;

namespace Venmora.Browsing;

/// <summary>The card of a series.</summary>
public sealed class ProductCategoryProperties : Component
{
    public required ProductScene productScene { get; init; }
    public ProductCategory prodCatProperties { get; set; } = new();

    public bool isNew => ProductManagement.IsNew(prodCatProperties);

    /// <summary>Opens the series.</summary>
    /// <param name="isButtonClick">Otherwise only its pictures are shown anew.</param>
    public void OpenMaterialDetailPanel(bool isButtonClick)
    {
        if (isButtonClick)
            productScene.Page.Open(prodCatProperties);
        else
            productScene.Page.Refresh();
    }
}
