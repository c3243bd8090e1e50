using Newtonsoft.Json;

namespace LocalServer.Catalogue;

/// <summary>A product as the sales catalogue lists it. The prices of the five material groups are texts under the names of old.</summary>
sealed record Product
{
    public int Id { get; init; }
    public string Title { get; init; } = "";
    public string Code { get; init; } = "";
    public string Description { get; init; } = "";
    public int CategoryId { get; init; }
    public decimal Price { get; init; }
    public string CurrencyCode { get; init; } = "";
    public string? Lang { get; init; }
    public string Dimensions { get; init; } = "";
    public string ShortDescription { get; init; } = "";
    public decimal? SalesPrice { get; init; }
    public string SalesType { get; init; } = "";
    public string? ProductTitle { get; init; }
    public string PreviewUrl { get; init; } = "";
    public decimal? Weight { get; init; }
    public int? Layer { get; init; }
    public string? ProductType { get; init; }

    [JsonProperty("url1")]
    public string? Url1 { get; init; }

    [JsonProperty("url2")]
    public string? Url2 { get; init; }
    public string? UStr1 { get; init; }
    public string? USrt2 { get; init; }
    public string? UStr3 { get; init; }
    public string? UStr4 { get; init; }
    public string? UlStr5 { get; init; }
    public string? UlStr6 { get; init; }
    public string? UlStr7 { get; init; }
}
