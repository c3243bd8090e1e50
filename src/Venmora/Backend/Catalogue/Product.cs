using Newtonsoft.Json;

namespace Venmora.Backend.Catalogue;

/// <summary>A product of the consumer catalogue.</summary>
public class Product
{
    static readonly Dictionary<string, Func<Product, string?>> texts = Members<string?>();
    static readonly Dictionary<string, Func<Product, bool?>> flags = Members<bool?>()
        .Concat(Members<bool>().Select(flag => KeyValuePair.Create<string, Func<Product, bool?>>(flag.Key, product => flag.Value(product))))
        .ToDictionary();

    static Dictionary<string, Func<Product, T>> Members<T>() =>
        typeof(Product)
            .GetProperties()
            .Where(member => member.PropertyType == typeof(T))
            .ToDictionary(member => member.Name, member => member.GetMethod!.CreateDelegate<Func<Product, T>>());

    public int Id { get; set; }
    public string? Title { get; set; }
    public string? Code { get; set; }
    public string? Description { get; set; }
    public decimal Price { get; set; }
    public string? CurrencyCode { get; set; }
    public string? Lang { get; set; }

    /// <summary>The thickness.</summary>
    public string? Dimensions { get; set; }

    public string? ShortDescription { get; set; }
    public decimal? SalesPrice { get; set; }

    /// <summary>Empty or "null": the code names the preview.</summary>
    public string? PreviewUrl { get; set; }

    public string? DownloadUrl { get; set; }

    /// <summary>The years of warranty.</summary>
    public decimal? Weight { get; set; }

    /// <summary>The product type.</summary>
    public int? Layer { get; set; }

    public DateTime? ExpireDate { get; set; }
    public string? url1 { get; set; }
    public string? url2 { get; set; }
    public bool Published { get; set; }
    public bool IsDeleted { get; set; }

    /// <summary>The series that the product is shown with.</summary>
    public string? Class { get; set; }

    /// <summary>"1" marks a new product.</summary>
    public string? SubClass { get; set; }

    /// <summary>The size, such as "60x120".</summary>
    public string? Department { get; set; }

    /// <summary>Units in a package.</summary>
    public string? SalesType { get; set; }

    public bool? IncludeInGroup { get; set; }

    /// <summary>The product is laid with joints.</summary>
    public bool? IncludeInProposal { get; set; }

    public int? Length { get; set; }
    public int? Width { get; set; }
    public int? Height { get; set; }

    /// <summary>The product line.</summary>
    public string? UStr1 { get; set; }

    /// <summary>The brand.</summary>
    public string? USrt2 { get; set; }

    /// <summary>The kind of surface.</summary>
    public string? UStr3 { get; set; }

    /// <summary>The group.</summary>
    public string? UStr4 { get; set; }

    /// <summary>The tone of the colour.</summary>
    public string? UlStr5 { get; set; }

    /// <summary>The usage; "1" marks a strip product.</summary>
    public string? UlStr6 { get; set; }

    /// <summary>The category.</summary>
    public string? UlStr7 { get; set; }

    /// <summary>The kind of parquet.</summary>
    public int? UInt1 { get; set; }

    /// <summary>The version of the package.</summary>
    public int? UInt2 { get; set; }

    /// <summary>How strongly the preview is lit.</summary>
    public double? UFloat1 { get; set; }

    /// <summary>The place in the order of colours.</summary>
    public double? UFloat2 { get; set; }

    /// <summary>The normal map chosen while the product is shown.</summary>
    [JsonIgnore]
    public string? NormalMapName { get; set; }

    public List<PriceDetail>? PriceDetails { get; set; }
    public List<ProductCategory>? ProductCategories { get; set; }
    public List<ProductTexture>? ProductTextures { get; set; }

    /// <summary>Filters name the member they test: a text or a yes/no member, by its exact name.</summary>
    public static bool IsText(string member) => texts.ContainsKey(member);

    public string? Text(string member) => texts.GetValueOrDefault(member)?.Invoke(this);

    public bool? Flag(string member) => flags.GetValueOrDefault(member)?.Invoke(this);

    /// <summary>A text matches when it contains the key; a yes/no member when it is true exactly for the key "1".</summary>
    public bool Matches(string member, string key) =>
        IsText(member) ? Text(member)?.Contains(key, StringComparison.Ordinal) ?? false : Flag(member) == (key == "1");
}
