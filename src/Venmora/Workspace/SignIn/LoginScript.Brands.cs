using Venmora.Backend;

namespace Venmora.Workspace;

/// <remarks>The brand whose catalogue is open.</remarks>
public sealed partial class LoginScript
{
    public int SelectedBrandId { get; private set; }
    public string? BrandLogoUrl { get; private set; }

    public void SetSelectedBrand(BrandDTO brand)
    {
        (SelectedBrandId, BrandLogoUrl) = (brand.Id, brand.LogoUrl);
        if (brand.CatalogUrl is { Length: > 0 } url)
            SetCatalogUrl(url);
    }

    /// <summary>
    /// Packages come from this address from now on. Those of other catalogues stay in the store, each under its own address.
    /// </summary>
    public void SetCatalogUrl(string url)
    {
        PreferenceStore.SetString("KatalogAdi", url);
        VenmoraConfiguration.SetBaseUrl(url);
    }
}
