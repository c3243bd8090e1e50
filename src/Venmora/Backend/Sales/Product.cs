using System.Numerics;
using Newtonsoft.Json;

namespace Venmora.Backend.Sales;

/// <summary>A product of the sales catalogue.</summary>
public class Product
{
    public int Id { get; set; }
    public string? Title { get; set; }
    public string? Code { get; set; }
    public string? Description { get; set; }
    public int CategoryId { get; set; }
    public decimal Price { get; set; }
    public string? CurrencyCode { get; set; }
    public string? Lang { get; set; }

    /// <summary>Three sizes, parted by "x".</summary>
    public string? Dimensions
    {
        get;
        set => field = value?.Replace('X', 'x');
    }

    public string? ShortDescription { get; set; }
    public decimal? SalesPrice { get; set; }

    /// <summary>What has only a sales price costs that.</summary>
    [JsonIgnore]
    public decimal ListPrice => Math.Max(0, Price > 0 ? Price : SalesPrice ?? 0);

    public string? SalesType { get; set; }
    public string? ProductTitle { get; set; }
    public string? PreviewUrl { get; set; }
    public decimal? Weight { get; set; }
    public int? Layer { get; set; }
    public string? ProductType { get; set; }
    public string? url1 { get; set; }
    public string? url2 { get; set; }

    /// <summary>This and the next four: the prices of groups 1 to 5, as number text.</summary>
    public string? UStr1 { get; set; }
    public string? USrt2 { get; set; }
    public string? UStr3 { get; set; }
    public string? UStr4 { get; set; }
    public string? UlStr5 { get; set; }
    public string? UlStr6 { get; set; }

    /// <summary>"C" marks a product that is put together in the configurator.</summary>
    public string? UlStr7 { get; set; }

    public List<ProductTexture>? ProductTextures { get; set; }

    public bool IsConfigurable() => UlStr7 == "C";

    /// <summary>The price of a group from 1 to 5; absent where the product has none, which leaves a known price as it is.</summary>
    public decimal? PriceOfGroup(int group)
    {
        var text = group switch
        {
            1 => UStr1,
            2 => USrt2,
            3 => UStr3,
            4 => UStr4,
            5 => UlStr5,
            _ => null,
        };
        if (!Numbers.TryRead(text, out decimal price))
            return null;
        // "24.580" is no small amount, unless the product itself costs as little.
        return Numbers.TryReadAmount(text, out var grouped) && grouped > price && price * Nonsense < ListPrice ? grouped : price;
    }

    /// <summary>No fabric makes a product so many times as cheap.</summary>
    const int Nonsense = 30;

    /// <summary>Width, height and depth in centimetres. What the text does not give stays as it was known.</summary>
    public Vector3 Sizes(Vector3 known)
    {
        var sizes = (Dimensions ?? "").Split('x');
        return new(Size(0), Size(1), Size(2));

        float Size(int i) => i < sizes.Length && Numbers.TryRead(sizes[i], out float size) ? size : known[i];
    }
}

public class ProductTexture
{
    public int Id { get; set; }
    public int? TextureId { get; set; }
    public string? Lang { get; set; }
    public string? Title { get; set; }
    public string? BrandName { get; set; }
    public string? GroupCode { get; set; }
    public string? FabricCode { get; set; }
    public string? ShortDescription { get; set; }
    public string? FabricType { get; set; }
    public string? Color { get; set; }
    public string? WashExplanation { get; set; }
    public string? Description { get; set; }
    public decimal? DefaultTilling { get; set; }
    public string? DownloadUrl { get; set; }
    public List<ProductTexture>? ProductTextures { get; set; }
}
