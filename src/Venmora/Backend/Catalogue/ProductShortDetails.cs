namespace Venmora.Backend.Catalogue;

/// <summary>One of a user's favourites.</summary>
public class ProductShortDetails
{
    public int Id { get; set; }
    public string? Title { get; set; }
    public string? Code { get; set; }
    public string? Description { get; set; }
    public decimal Price { get; set; }
    public string? Lang { get; set; }
    public string? Dimensions { get; set; }
    public string? ShortDescription { get; set; }
    public string? SalesType { get; set; }
    public string? PreviewUrl { get; set; }
    public string? Url1 { get; set; }
    public string? Url2 { get; set; }
    public string? CurrencyCode { get; set; }
}
