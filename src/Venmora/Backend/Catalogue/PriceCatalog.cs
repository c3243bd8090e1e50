using Newtonsoft.Json;

namespace Venmora.Backend.Catalogue;

/// <summary>A price list that may arrive inside a product.</summary>
public class PriceCatalog
{
    public int Id { get; set; }
    public int CatalogType { get; set; }
    public string? Name { get; set; }
    public DateTime StartDate { get; set; }
    public DateTime EndDate { get; set; }
    public DateTime CreateDate { get; set; }
    public List<PriceDetail>? PriceDetails { get; set; }

    [JsonIgnore]
    public PriceCatalogType? PriceCatalogType { get; set; }
}

public class PriceCatalogType
{
    public int Id { get; set; }
    public string? Name { get; set; }
    public List<PriceCatalog>? PriceCatalogs { get; set; }
}

/// <summary>A product's price in a price list.</summary>
public class PriceDetail
{
    public int Id { get; set; }
    public int CampaignId { get; set; }
    public int ProductId { get; set; }
    public decimal Price { get; set; }
    public DateTime StartDate { get; set; }
    public DateTime EndDate { get; set; }

    [JsonIgnore]
    public PriceCatalog? PriceCatalog { get; set; }

    [JsonIgnore]
    public Product? Product { get; set; }
}
