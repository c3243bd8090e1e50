using Newtonsoft.Json;
using Venmora.RoomPlan;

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

    /// <summary>In centimetres: rooms that were stored without a height have it.</summary>
    internal const int DefaultHeight = 280;

    /// <summary>Whether two records tell of the same wall, however they say so.</summary>
    public bool IsLike(RoomWallDTO other)
    {
        static object Told(RoomWallDTO wall) => (wall.PositionX, wall.PositionY, wall.PositionZ, wall.DisplayOrder, wall.Height > 0 ? wall.Height : DefaultHeight,
            string.IsNullOrEmpty(wall.TextureCode) ? Appartment.DefaultSurface : wall.TextureCode, RecordJson.WritePlain(StateText.Read<ObjectText_RoomWall>(wall.ObjectText) ?? new()));
        return Told(this).Equals(Told(other));
    }
}
