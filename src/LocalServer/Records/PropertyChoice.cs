namespace LocalServer.Records;

/// <summary>What was chosen for a configurable property, of a placed object or of a proposal's line.</summary>
class PropertyChoice
{
    public int CustomerRoomProductId { get; set; }
    public int CatalogPropertyId { get; set; }
    public int SelectionId { get; set; }
    public string? SelectionValue { get; set; }
    public string? SelectionText { get; set; }
}
