using Newtonsoft.Json;

namespace Venmora.Backend.Catalogue;

/// <summary>A texture that may arrive inside a product.</summary>
public class Texture
{
    public int Id { get; set; }
    public string? TextureId { get; set; }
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
    public int? CategoryId { get; set; }
    public string? PreviewUrl { get; set; }
    public bool IsDeleted { get; set; }
    public List<ProductTexture>? ProductTextures { get; set; }
}

/// <summary>Links a product and a texture.</summary>
public class ProductTexture
{
    public int ProductID { get; set; }
    public int TextureID { get; set; }
    public bool IsDeleted { get; set; }
    public DateTime CreateDate { get; set; }
    public DateTime ModifyDate { get; set; }

    [JsonIgnore]
    public Product? Product { get; set; }

    [JsonIgnore]
    public Texture? Texture { get; set; }
}
