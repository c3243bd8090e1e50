using Newtonsoft.Json;

namespace Venmora.Backend;

/// <summary>The state of a placed object, kept as JSON in its record's text.</summary>
public class tovakDTO
{
    /// <summary>"UpperKitchenObject", "UnderKitchenObject" or empty: the kitchen run that the object stands in, not a door.</summary>
    public string doorName { get; set; } = "";

    public bool isDoorOpen { get; set; }

    /// <summary>The version of the product's package.</summary>
    public string aksBulColl { get; set; } = "";

    /// <summary>The object's three sizes, joined by "|".</summary>
    public string olcu { get; set; } = "";

    // What follows is left out where there is nothing to tell. Who does not know it passes over it.

    /// <summary>
    /// The middle of the room's corners when the object was saved, in thousandths of a metre. Another design may have moved the walls
    /// since.
    /// </summary>
    [JsonProperty(NullValueHandling = NullValueHandling.Ignore)]
    public int[]? Middle { get; set; }

    /// <summary>Code and texture of a product on a wall, whose record has no room for them.</summary>
    [JsonProperty(NullValueHandling = NullValueHandling.Ignore)]
    public string? Code { get; set; }

    [JsonProperty(NullValueHandling = NullValueHandling.Ignore)]
    public string? Texture { get; set; }

    /// <summary>The part that is its door, and the compartment that an accessory sits in.</summary>
    [JsonProperty(NullValueHandling = NullValueHandling.Ignore)]
    public string? Door { get; set; }

    [JsonProperty(NullValueHandling = NullValueHandling.Ignore)]
    public string? Compartment { get; set; }

    /// <summary>The prices of the five groups of textures, with their currency and unit.</summary>
    [JsonProperty(NullValueHandling = NullValueHandling.Ignore)]
    public decimal[]? Prices { get; set; }

    [JsonProperty(NullValueHandling = NullValueHandling.Ignore)]
    public string? Currency { get; set; }

    [JsonProperty(NullValueHandling = NullValueHandling.Ignore)]
    public string? Unit { get; set; }

    /// <summary>Its list price as it came, where its price does not tell it: a dearer fabric may be in that.</summary>
    [JsonProperty(NullValueHandling = NullValueHandling.Ignore)]
    public decimal? Own { get; set; }

    /// <summary>What each choice of the configurator costs, in their order; null where it is not known.</summary>
    [JsonProperty(NullValueHandling = NullValueHandling.Ignore)]
    public decimal?[]? ChoicePrices { get; set; }

    /// <summary>How many parts show each of them and are paid for; absent where it is one for each.</summary>
    [JsonProperty(NullValueHandling = NullValueHandling.Ignore)]
    public int[]? ChoiceCounts { get; set; }

    /// <summary>The object's own scale where the record holds that of the wall product around it.</summary>
    [JsonProperty(NullValueHandling = NullValueHandling.Ignore)]
    public int[]? Scale { get; set; }

    /// <summary>
    /// What kind of kitchen unit it is, and on which side its handle sits; the last one is there when it was moved to that side.
    /// </summary>
    [JsonProperty(NullValueHandling = NullValueHandling.Ignore)]
    public ObjectType? Kind { get; set; }

    [JsonProperty(NullValueHandling = NullValueHandling.Ignore)]
    public ObjectDirection? Side { get; set; }

    [JsonProperty(NullValueHandling = NullValueHandling.Ignore)]
    public bool? HandleMoved { get; set; }

    /// <summary>How textures lie on its parts.</summary>
    [JsonProperty(NullValueHandling = NullValueHandling.Ignore)]
    public List<PartTexture>? Textures { get; set; }

    /// <summary>The list price as the product came, of one that costs this now; 0 where only its fabric's price is known.</summary>
    public decimal OwnPriceOf(decimal price) => Own ?? (Prices?.Skip(1).Contains(price) == true ? 0 : price);

    public void SetSizes(float x, float y, float z) => olcu = $"{Numbers.Write(x)}|{Numbers.Write(y)}|{Numbers.Write(z)}";

    /// <summary>False when the text does not hold three numbers.</summary>
    public bool TryGetSizes(out float x, out float y, out float z)
    {
        x = y = z = 0;
        var sizes = olcu.Split('|');
        return sizes.Length == 3
            && Numbers.TryRead(sizes[0], out x)
            && Numbers.TryRead(sizes[1], out y)
            && Numbers.TryRead(sizes[2], out z);
    }
}
