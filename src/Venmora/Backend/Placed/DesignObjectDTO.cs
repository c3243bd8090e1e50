/*
 * Extends the common record of a placed object with a quantity, the design it belongs to and its
 * change history, most of which stays out of the JSON.
 */
using Engine;
using Newtonsoft.Json;
using Venmora.Products;

namespace Venmora.Backend;

/// <summary>An object placed in a room design.</summary>
public class DesignObjectDTO : BaseRoomObject
{
    public DesignObjectDTO() { }

    /// <summary>
    /// The state object is created even when nothing is placed and the base leaves its fields
    /// unset.
    /// </summary>
    public DesignObjectDTO(SceneObject? placed, CatalogSelection? choices)
        : base(placed, choices) => _tovakDTO = new();

    public decimal Quantity { get; set; }
    /// <summary>
    /// Follows Price, not SalesPrice: 3 at 12.50 give 37.50. It is 0 until Quantity is set.
    /// </summary>
    public decimal ExtendedPrice => Quantity * Price;
    public string? ProductUnit { get; set; }
    public string? TextureCode { get; set; }
    public int ObjState { get; set; }
    public int RoomDesignId { get; set; }

    [JsonIgnore]
    public int ModifyNr { get; set; }

    [JsonIgnore]
    public DateTime CreateDate { get; set; }
    public string? CreatorId { get; set; }

    [JsonIgnore]
    public string? CreatorIp { get; set; }

    [JsonIgnore]
    public string? ModifierId { get; set; }

    [JsonIgnore]
    public string? ModifierIp { get; set; }

    [JsonIgnore]
    public DateTime ModifyDate { get; set; }

    [JsonIgnore]
    public tovakDTO? _tovakDTO { get; set; }
}
