namespace Venmora.Backend;

/// <summary>The texture of one part of a placed object.</summary>
public class CustomerRoomProductTexture
{
    public int Id { get; set; }
    public int? ProductId { get; set; }

    /// <summary>"part|its parent|its normal map".</summary>
    public string? ElementName { get; set; }

    /// <summary>"texture code|colour", with "00" for a part that has a colour only.</summary>
    public string? MaterialAddress { get; set; }

    public string? ObjectText { get; set; }
}
