namespace Venmora.Backend.Catalogue;

/// <summary>A category with the products directly in it. Those without a parent are the roots of the catalogue.</summary>
public class ProductCategory
{
    public int Id { get; set; }
    public string? Lang { get; set; }
    public string? Title { get; set; }

    /// <summary>Orders categories, read as a number.</summary>
    public string? Code { get; set; }

    public string? Description { get; set; }
    public int? ParentCategoryId { get; set; }
    public bool IsActive { get; set; }
    public string? PreviewUrl { get; set; }
    public bool IsDeleted { get; set; }
    public List<Product>? Products { get; set; }
    public List<ProductCategory>? ProductCategories { get; set; }
}

/// <summary>A catalogue offered for a language and country.</summary>
public class Catalog
{
    public string? Id { get; set; }
    public string? CatalogName { get; set; }
    public string? CatalogType { get; set; }
    public string? CatalogImage { get; set; }
    public string? LangId { get; set; }
    public int CountryId { get; set; }
}
