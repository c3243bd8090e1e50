using LocalServer.Storage;
using Newtonsoft.Json.Linq;

namespace LocalServer.Records;

class Room : Audited, IRecord
{
    public int Id { get; set; }
    public string? Description { get; set; }
    public int CustomerAddressId { get; set; }
    public int RoomTypeId { get; set; }
    public string? Notes { get; set; }
    public int ProjectId { get; set; }
    public string? CeilingTextureCode { get; set; }
    public string? FloorTextureCode { get; set; }
    public List<ProjectImage> ProjectImages { get; set; } = [];
    public List<Wall> CustomerRoomWalls { get; set; } = [];

    /// <summary>Only in answers. Designs are large, and go out as the texts that they are stored as.</summary>
    public RoomType? RoomType { get; set; }
    public List<JRaw>? RoomDesigns { get; set; }

    object IRecord.Key => Id;
    object? IRecord.Owner => ProjectId;
}
