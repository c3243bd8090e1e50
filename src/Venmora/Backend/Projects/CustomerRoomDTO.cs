using System.Numerics;
using Newtonsoft.Json;

namespace Venmora.Backend;

/// <summary>A room of a project.</summary>
public class CustomerRoomDTO : BaseDTO
{
    public int Id { get; set; }
    public string? Description { get; set; }
    public int CustomerAddressId { get; set; }
    public int RoomTypeId { get; set; }
    public string? Notes { get; set; }
    public int ProjectId { get; set; }
    public DateTime CreateDate { get; set; }
    public string? CreatorId { get; set; }
    public string? CreatorIp { get; set; }
    public int ModifyNr { get; set; }
    public DateTime ModifyDate { get; set; }
    public string? ModifierId { get; set; }
    public string? ModifierIp { get; set; }
    public string? CeilingTextureCode { get; set; }
    public string? FloorTextureCode { get; set; }
    public List<ProjectImage>? ProjectImages { get; set; }
    public RoomTypeDTO? RoomType { get; set; }

    /// <summary>In the order of the room's outline.</summary>
    public List<RoomWallDTO>? CustomerRoomWalls { get; set; }

    public List<RoomDesignDTO>? RoomDesigns { get; set; }

    /// <summary>Never sent: the backend has not taken the walls yet.</summary>
    [JsonProperty(DefaultValueHandling = DefaultValueHandling.Ignore)]
    public bool WallsUnanswered { get; set; }

    /// <summary>
    /// Never sent: marks of the walls from which the user went on, and of all that he has saved since. Any others on the backend are
    /// somebody else's. Nothing where there is nothing to compare: the backend has just taken them, the room is new, or an earlier version
    /// has kept it.
    /// </summary>
    [JsonProperty(DefaultValueHandling = DefaultValueHandling.Ignore)]
    public List<string>? KnownWalls { get; set; }

    /// <summary>The corners of the room's outline.</summary>
    public List<Vector3> WallsToVector() => [.. (CustomerRoomWalls ?? []).Select(wall => wall.PositionToVector())];
}
