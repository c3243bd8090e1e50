using Newtonsoft.Json;

namespace Venmora.Offers;

/// <summary>A line of an offer as it is mailed or exported.</summary>
public sealed class Offer
{
    public string? objeninIsmi { get; set; }
    public string? markaAdi { get; set; }
    public string? model { get; set; }
    public string? aciklamasi { get; set; }
    public decimal birimFiyat { get; set; }

    /// <summary>The codes of the textures on the product.</summary>
    public List<string> renkKodlari { get; } = [];

    public int adet { get; set; }
    public decimal tutar { get; set; }

    /// <summary>The line at its list price; 0 where nothing was taken off.</summary>
    [JsonIgnore]
    public decimal liste { get; set; }

    /// <summary>Nobody knows what it costs. That is no gift.</summary>
    [JsonIgnore]
    public bool HasNoPrice { get; set; }

    /// <summary>What stands behind its amounts.</summary>
    [JsonIgnore]
    public string? currency { get; set; }
}
