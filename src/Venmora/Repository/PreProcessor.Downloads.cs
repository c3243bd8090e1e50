using System.Collections;
using Engine;
using Venmora.Backend;
using Venmora.Shell;

namespace Venmora;

public enum DownloadType { Texture, Object }

public sealed partial class PreProcessor
{
    /// <summary>Records do not tell the version of a package that nobody has placed yet.</summary>
    const int Version = 1;

    /// <summary>Packages that are under way.</summary>
    public int DownloadStackSize { get; private set; }

    /// <summary>Raised when a download has begun or ended.</summary>
    public event Action? DownloadsChanged;

    /// <summary>Fetches everything that a room's designs are made of, while the user is still choosing one.</summary>
    public void DownloadRoom(CustomerRoomDTO room)
    {
        var designs = room.RoomDesigns ?? [];
        if (designs.Count == 0) return;
        foreach (var address in designs.SelectMany(design => design.CustomerRoomProducts ?? []).Select(placed => placed.ProductUrl).Distinct())
            Download(address, DownloadType.Object);
        foreach (var code in designs.Select(design => design.FloorTextureCode).Concat((room.CustomerRoomWalls ?? []).Select(wall => wall.TextureCode)).Distinct())
            Download(code, DownloadType.Texture);
    }

    /// <summary>Brings a package into the store of this device.</summary>
    public void Download(string? address, DownloadType type)
    {
        // These codes stand for the plain surface and for the user's own picture: there is no package for them.
        if (!string.IsNullOrEmpty(address) && address is not ("Yatak04" or "WallTexture")) Run(Fetch(AddressOf(address, type)));
    }

    /// <summary>Records hold a whole web address, or the package's name on the content server.</summary>
    public static string AddressOf(string address, DownloadType type) =>
        Uri.TryCreate(address, UriKind.Absolute, out var web) && web.Scheme is "http" or "https" ? address
        : (type == DownloadType.Object ? VenmoraConfiguration.ASSETBUNDLE_OBJECT_DOWNLOAD_LOCATION : VenmoraConfiguration.ASSETBUNDLE_TEXTURE_DOWNLOAD_LOCATION)
            + Uri.EscapeDataString(address).Replace("%2F", "/") + ".VN";

    IEnumerator Fetch(string address)
    {
        if (PackageLoader.Current.IsKept(address, Version)) yield break;
        Count(1);
        var package = PackageLoader.Current.Load(address, Version);
        try { yield return package; }
        finally
        {
            package.Release();
            Count(-1);
        }
    }

    void Count(int change)
    {
        DownloadStackSize += change;
        DownloadsChanged?.Invoke();
    }

    /// <summary>How many packages are still missing, in words.</summary>
    public string DownloadMessage => DownloadStackSize == 0 ? ""
        : Texts.Of($"{DownloadStackSize} obje yükleniyor…", DownloadStackSize == 1 ? "Loading 1 object…" : $"Loading {DownloadStackSize} objects…");
}
