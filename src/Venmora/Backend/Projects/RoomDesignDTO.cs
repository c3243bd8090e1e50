using Newtonsoft.Json;

namespace Venmora.Backend;

/// <summary>A design of a room with the objects placed in it.</summary>
public class RoomDesignDTO : BaseDTO
{
    public int Id { get; set; }
    public string? Title { get; set; }
    public int ProjectId { get; set; }
    public int CustomerRoomId { get; set; }
    public int? DesignTypeId { get; set; }
    public string? ImageUrl { get; set; }
    public bool IsAgreed { get; set; }
    public List<AddDesignImageViewModel>? RoomDesignImages { get; set; }
    public string? CeilingTextureCode { get; set; }
    public string? FloorTextureCode { get; set; }
    public string? Description { get; set; }
    public string? Notes { get; set; }
    public DateTime CreateDate { get; set; }
    public string? CreatorId { get; set; }
    public string? CreatorIp { get; set; }
    public int ModifyNr { get; set; }
    public DateTime ModifyDate { get; set; }
    public string? ModifierId { get; set; }
    public string? ModifierIp { get; set; }
    public List<DesignObjectDTO>? CustomerRoomProducts { get; set; }

    /// <summary>The room's floor area in square metres, in the number form of the device that saved it.</summary>
    public string? ObjectText { get; set; }

    /// <summary>
    /// Never sent: marks of the states that were saved since the backend last answered. It may have taken one of them, or none.
    /// </summary>
    [JsonProperty(NullValueHandling = NullValueHandling.Ignore)]
    public List<string>? Unanswered { get; set; }

    public void SetArea(float squareMetres) => ObjectText = Numbers.Write(squareMetres);

    public bool TryGetArea(out float squareMetres) => Numbers.TryRead(ObjectText, out squareMetres);
}
