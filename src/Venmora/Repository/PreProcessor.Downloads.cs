using System.Collections;
using System.Globalization;
using Engine;
using Venmora.Backend;
using Venmora.Products;
using Venmora.Shell;

namespace Venmora;

public enum DownloadType
{
    Texture,
    Object,
}

public sealed partial class PreProcessor
{
    /// <summary>Packages that are under way.</summary>
    public int DownloadStackSize { get; private set; }

    /// <summary>Raised when a download has begun or ended.</summary>
    public event Action? DownloadsChanged;

    /// <summary>Fetches everything that a room's designs are made of, while the user is still choosing one.</summary>
    public void DownloadRoom(CustomerRoomDTO room)
    {
        var designs = room.RoomDesigns ?? [];
        if (designs.Count == 0)
            return;
        foreach (
            var (address, version) in designs
                .SelectMany(design => design.CustomerRoomProducts ?? [])
                .Select(PackageOf)
                .OfType<(string, int)>()
                .Distinct()
        )
            Run(Fetch(address, version));
        foreach (
            var code in designs
                .Select(design => design.FloorTextureCode)
                .Concat((room.CustomerRoomWalls ?? []).Select(wall => wall.TextureCode))
                .Distinct()
        )
            Download(code, DownloadType.Texture);
    }

    /// <summary>
    /// All that a design's room, its products and their parts are made of, in the versions in which the designer asks for them.
    /// </summary>
    internal static IEnumerable<(string Address, int Version)> PackagesOf(CustomerRoomDTO room, RoomDesignDTO design)
    {
        var placed = design.CustomerRoomProducts ?? [];
        var textures = placed
            .SelectMany(product => product.CustomerRoomProductTextures ?? [])
            .Select(texture => texture.MaterialAddress?.Split('|', ' ')[0])
            .Concat((room.CustomerRoomWalls ?? []).Select(wall => wall.TextureCode))
            .Append(design.FloorTextureCode)
            .Append(design.CeilingTextureCode);
        return placed
            .Select(PackageOf)
            .OfType<(string, int)>()
            .Concat(textures.OfType<string>().Where(HasPackage).Select(code => (AddressOf(code, DownloadType.Texture), VersionOf(code))))
            .Distinct();
    }

    /// <summary>Other codes stand for the plain surface, for a colour alone and for the user's own picture.</summary>
    static bool HasPackage(string texture) => texture is not ("" or "00" or RoomWallDTO.DefaultTexture or "WallTexture");

    /// <summary>Brings a package into the store of this device.</summary>
    public void Download(string? address, DownloadType type)
    {
        if (address is not null && HasPackage(address))
            Run(Fetch(AddressOf(address, type), type == DownloadType.Texture ? VersionOf(address) : 1));
    }

    /// <summary>
    /// The package that a placed object is made from, in the version with which it was placed; nothing for a member of a set, which comes
    /// with the set.
    /// </summary>
    public static (string Address, int Version)? PackageOf(BaseRoomObject placed)
    {
        if (placed.Package is not { } name)
            return null;
        var version = StateText.Read<tovakDTO>(placed.ObjectText)?.aksBulColl;
        return (
            AddressOf(name, DownloadType.Object),
            int.TryParse(version, NumberStyles.None, CultureInfo.InvariantCulture, out var number) ? number : 1
        );
    }

    /// <summary>The version of a texture's package, as the library has it.</summary>
    public static int VersionOf(string texture)
    {
        if (Repository.CurrentOrNone?.VenmoraTextureLibraryTree.findTextureNodeURL(texture)?.Node is { } known)
            return known.Version;
        var key =
            "Version_"
            + (
                texture.StartsWith(VenmoraTreeNode.DesignerPrefix, StringComparison.Ordinal)
                    ? texture[VenmoraTreeNode.DesignerPrefix.Length..]
                    : texture
            );
        return PreferenceStore.HasKey(key) ? PreferenceStore.GetInt(key) : 1;
    }

    /// <summary>Records hold a whole web address, or the package's name on the content server.</summary>
    public static string AddressOf(string address, DownloadType type) =>
        Uri.TryCreate(address, UriKind.Absolute, out var web) && web.Scheme is "http" or "https"
            ? address
            : (
                type == DownloadType.Object
                    ? VenmoraConfiguration.ASSETBUNDLE_OBJECT_DOWNLOAD_LOCATION
                    : VenmoraConfiguration.ASSETBUNDLE_TEXTURE_DOWNLOAD_LOCATION
            )
                + Uri.EscapeDataString(address).Replace("%2F", "/")
                + ".VN";

    IEnumerator Fetch(string address, int version)
    {
        if (PackageLoader.Current.IsKept(address, version))
            yield break;
        Count(1);
        var package = PackageLoader.Current.Load(address, version);
        try
        {
            yield return package;
        }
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
    public string DownloadMessage =>
        DownloadStackSize == 0
            ? ""
            : Texts.Of(
                $"{DownloadStackSize} obje yükleniyor…",
                DownloadStackSize == 1 ? "Loading 1 object…" : $"Loading {DownloadStackSize} objects…"
            );
}
