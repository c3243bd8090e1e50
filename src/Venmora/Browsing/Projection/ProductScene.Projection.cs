namespace Venmora.Browsing;

/// <summary>Its products on a showroom's wall.</summary>
public sealed partial class ProductScene
{
    public MyNetworkManager networkManager { get; }

    public void ShowProductButtonClick() => networkManager.Show(DownloadingMaterial?.Code ?? "");
}
