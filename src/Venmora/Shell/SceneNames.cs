namespace Venmora.Shell;

/// <summary>The names of scenes that several subjects open or ask for.</summary>
public static class SceneNames
{
    public const string Workspace = "QVSLoginScene",
        Designer = "Non_AR_Venmora",
        Offer = "OfferScene";

    /// <summary>The catalogue's: its home, the way into a showroom, the products, and scanning a code.</summary>
    public const string Catalogue = "MainScene",
        Loading = "LoadingScene",
        Products = "ProductInformationScene",
        CodeScan = "QRScanScene";
}
