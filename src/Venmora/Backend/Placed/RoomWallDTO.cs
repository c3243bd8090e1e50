using System.Globalization;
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

    [JsonIgnore]
    public ObjectText_RoomWall? _ObjectTextRoomWall { get; set; }

    /// <summary>In centimetres: rooms that were stored without a height have it.</summary>
    internal const int DefaultHeight = 280;

    /// <summary>The texture of walls and floors for which nobody has chosen one.</summary>
    public const string DefaultTexture = "Yatak04";

    /// <summary>Whether two records tell of the same wall, however they say so.</summary>
    public bool IsLike(RoomWallDTO other) => Told == other.Told;

    /// <summary>All that is seen of it.</summary>
    internal string Told =>
        string.Create(
            CultureInfo.InvariantCulture,
            $"{PositionX} {PositionY} {PositionZ} {DisplayOrder} {(Height > 0 ? Height : DefaultHeight)} "
        )
        + $"{(string.IsNullOrEmpty(TextureCode) ? DefaultTexture : TextureCode)} {RecordJson.WritePlain(StateText.Read<ObjectText_RoomWall>(ObjectText) ?? new())}";
}
