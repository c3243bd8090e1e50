using LocalServer.Storage;

namespace LocalServer.Records;

class Design : Audited, IRecord
{
    public int Id { get; set; }
    public string? Title { get; set; }
    public int ProjectId { get; set; }
    public int CustomerRoomId { get; set; }
    public int? DesignTypeId { get; set; }
    public string? ImageUrl { get; set; }
    public bool IsAgreed { get; set; }
    public List<DesignImage> RoomDesignImages { get; set; } = [];
    public string? CeilingTextureCode { get; set; }
    public string? FloorTextureCode { get; set; }
    public string? Description { get; set; }
    public string? Notes { get; set; }
    public List<PlacedObject> CustomerRoomProducts { get; set; } = [];
    public string? ObjectText { get; set; }

    object IRecord.Key => Id;
    object? IRecord.Owner => CustomerRoomId;
}
