using Newtonsoft.Json;

namespace Venmora.Backend;

/// <summary>A value chosen in the configurator for a placed object.</summary>
public class CustomerRoomProductSelection
{
    public int CustomerRoomProductId { get; set; }
    public int CatalogPropertyId { get; set; }

    /// <summary>Holds the property's id as well (22 is the door's side).</summary>
    public int SelectionId { get; set; }

    public string? SelectionValue { get; set; }
    public string? SelectionText { get; set; }

    /// <summary>Of the value, for each part that shows it; absent while it is not known.</summary>
    [JsonIgnore]
    public decimal? price { get; set; }

    /// <summary>Its material takes the place of what the parts wear when it has arrived.</summary>
    [JsonIgnore]
    public bool IsAwaited { get; set; }

    /// <summary>Name of the part that the choice belongs to.</summary>
    [JsonIgnore]
    public string? GOName { get; set; }

    public CustomerRoomProductSelection Copy() => (CustomerRoomProductSelection)MemberwiseClone();
}
