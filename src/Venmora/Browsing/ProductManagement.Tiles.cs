/*
 * Copies a catalogue record onto the tiles and cards that show it. The overloads for models and
 * for the product pages start from the general copying and then add what only their kind of tile
 * needs. Category cards just keep hold of their category.
 */
using System.Globalization;
using Venmora.Backend.Catalogue;
using Venmora.Products;
using Venmora.Showroom;

namespace Venmora.Browsing;

public static partial class ProductManagement
{
    /// <summary>Fills a tile from its product.</summary>
    public static void AssignProperties(Properties tile, Product product)
    {
        tile.productProperties = product;
        tile.ProductID = product.Id;
        tile.Name = product.Title;
        tile.Code = product.Code;
        tile.Thickness = product.Dimensions;
        tile.Class = product.Class;
        tile.Description = product.Description;
        tile.Product = product.UStr1;
        tile.Brand = product.USrt2;
        tile.ColorTone = product.UlStr5;
        tile.Usage = product.UlStr6;
        tile.Category = product.UlStr7;
        tile.Department = product.Department;
        tile.Version = product.UInt2 ?? 0;
        tile.ProductType = product.Layer ?? -1;
        // A product without this value leaves what the tile already has, whereas the version falls
        // back to 0 and the product type to -1.
        tile.ParquetType = product.UInt1 ?? tile.ParquetType;
        // Packages are named without regard to the device's language.
        tile.MaterialURL = product.Code?.ToLowerInvariant();
        tile.PreviewURL = PreviewOf(product);
        tile.PointLightIntensity = (float?)product.UFloat1 ?? tile.PointLightIntensity;
    }

    /// <summary>The same for the tile of a model, whose record names the designer's package.</summary>
    public static void AssignProperties(MaterialPropertiesDesigner tile, ObjectProperties? item, Product product)
    {
        // Has to come first, because it sets the MaterialURL from which the record's address is
        // put together below.
        AssignProperties(tile, product);
        if (item is not null)
            item.urunSayfaURL = VenmoraTreeNode.DesignerPrefix + tile.MaterialURL;
    }

    /// <summary>The same for a tile of the product pages.</summary>
    public static void AssignProperties(MaterialProperties tile, Product product)
    {
        // The cast picks the general overload; without it this method would call itself without
        // end.
        AssignProperties((Properties)tile, product);
        tile.OnlyHorizontal = product.Layer == 2;
    }

    public static void AssignProperties(ProductCategoryProperties card, ProductCategory category) => card.prodCatProperties = category;

    public static void AssignProperties(ProductCategoryProperties_Scene card, ProductCategory category) =>
        card.prodCatProperties = category;

    /// <summary>
    /// Only a preview that contains "http", in small letters, is taken as it stands. Otherwise the
    /// product's code takes its place, in its own letter case, and the result is null when there is
    /// no code either.
    /// </summary>
    public static string? PreviewOf(Product product) => product.PreviewUrl?.Contains("http") == true ? product.PreviewUrl : product.Code;
}
