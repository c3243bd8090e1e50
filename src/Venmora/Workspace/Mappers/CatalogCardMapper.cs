using Engine;
using Venmora.Backend;

namespace Venmora.Workspace;

/// <summary>Makes the cards of brands.</summary>
public static class CatalogCardMapper
{
    /// <summary>A press on the card takes the brand's catalogue.</summary>
    public static SceneObject MapFromCustomerRoom(BrandDTO brand, PanelHandler panels)
    {
        var card = Ui.CardButton("BrandCard", () =>
        {
            panels.Need<LoginScript>().SetSelectedBrand(brand);
            panels.CloseCatalogPanel();
        });
        card.Add(new CatalogItem { CatalogURL = brand.CatalogUrl });
        return card.With(Ui.Label("BrandName", brand.BrandName ?? "", TextStyle.Heading));
    }
}

/// <summary>Marks a brand's card with its catalogue.</summary>
public sealed class CatalogItem : Component
{
    public string? CatalogURL { get; init; }
}
