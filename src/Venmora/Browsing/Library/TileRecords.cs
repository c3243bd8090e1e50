using Venmora.Backend;
using Venmora.Backend.Catalogue;
using Venmora.Products;

namespace Venmora.Browsing;

/// <summary>
/// What a tile's product is in the room: the library's record for its code, with the designer's package. The catalogue fills in what the
/// library does not know.
/// </summary>
static class TileRecords
{
    /// <summary>The record of a model that can be placed.</summary>
    public static ObjectProperties ObjectOf(Product product)
    {
        var (tile, item) = (new MaterialPropertiesDesigner(), new ObjectProperties());
        var session = Repository.CurrentOrNone;
        if (session?.VenmoraObjectLibraryTree.findNodeURL(product.Code) is { } known)
            item.Fill(known, other: false);
        else if (session?.VenmoraOtherObjectLibraryTree.findNodeURL(product.Code) is { } other)
            item.Fill(other, other: true);
        // All that the company sells counts for offers.
        else
            item.teklifeDahilEdilecekMi = true;
        ProductManagement.AssignProperties(tile, item, product);
        item.kodu ??= product.Code;
        item.objeninIsmi = product.Title ?? item.objeninIsmi;
        item.PreviewURL ??= tile.PreviewURL;
        if (item.Version == 0)
            item.Version = tile.Version;
        item.markaAdi ??= tile.Brand;
        item.aciklamasi ??= tile.Description;
        item.currencyCode ??= product.CurrencyCode;
        if (item.birimFiyat == 0)
            item.birimFiyat = item.OwnPrice = product.Price;
        if (item.fiyat1 == 0)
            item.fiyat1 = product.SalesPrice ?? product.Price;
        return item;
    }

    /// <summary>The record of a material. Its own series says which surfaces take it, whichever list it was chosen from.</summary>
    public static Node TextureOf(Product product)
    {
        var tile = new MaterialPropertiesDesigner();
        ProductManagement.AssignProperties(tile, product);
        var surface = SurfaceOf(product);
        var known = Repository
            .CurrentOrNone?.VenmoraTextureLibraryTree.getAllItems()
            .Select(node => node.Node)
            .Where(node => node is not null && string.Equals(node.ObjectURL, tile.MaterialURL, StringComparison.OrdinalIgnoreCase))
            .MaxBy(node => node!.Textures == surface);
        return new Node
        {
            ID = known?.ID ?? product.Code,
            ID_EN = known?.ID_EN ?? product.Code,
            ChardCode = known?.ChardCode,
            Type = "textureItem",
            parent = known?.parent,
            Name = product.Title,
            Name_EN = product.Title,
            PreviewURL = tile.PreviewURL,
            ObjectURL = VenmoraTreeNode.DesignerPrefix + tile.MaterialURL,
            Version = known?.Version ?? tile.Version,
            Category = known?.Category ?? 0,
            Textures = surface,
        };
    }

    static DokuEnum SurfaceOf(Product product)
    {
        for (var series = ProductManagement.FindParentCategory(product); series is not null; series = ProductManagement.Around(series))
            if (series.Id is >= 7 and <= 10)
                return DokuEnum.Nesne;
            else if (series.Id == 11)
                return DokuEnum.Zemin;
        return DokuEnum.Hepsi;
    }
}
