using Newtonsoft.Json;

namespace Venmora.Backend;

/// <summary>A wall, placed at the corner of the room's outline where it begins.</summary>
public class RoomWallDTO : BasePositionDTO
{
    public int WallId { get; set; }
    public int CustomerRoomId { get; set; }
    public int DisplayOrder { get; set; }
    public int Width { get; set; }
    public int Height { get; set; }
    public string? Notes { get; set; }
    public string? TextureCode { get; set; }
    public int ModifyNr { get; set; }
    public DateTime ModifyDate { get; set; }

    /// <summary>The wall's <see cref="ObjectText_RoomWall"/> as JSON.</summary>
    public string? ObjectText { get; set; }

    [JsonIgnore] public ObjectText_RoomWall? _ObjectTextRoomWall { get; set; }
}
