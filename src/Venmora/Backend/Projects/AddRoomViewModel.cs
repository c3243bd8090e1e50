/*
 * Carries the fields of a room that is to be made, and writes them as JSON through the base class
 * with an empty wall list.
 */
namespace Venmora.Backend;

/// <summary>Makes a room; its walls follow when the room is saved.</summary>
public class AddRoomViewModel : BaseDTO
{
    public int ProjectId { get; set; }
    public int Id { get; set; }
    public string? Description { get; set; }
    public int CustomerAddressId { get; set; }
    public int RoomTypeId { get; set; }
    public string? Notes { get; set; }
    public List<RoomWallDTO>? CustomerRoomWalls { get; set; }
    public List<RoomDesignDTO>? RoomDesigns { get; set; }
    public List<ProjectImage>? ProjectImages { get; set; }

    public override string ToJSON()
    {
        // The list on the object itself is replaced, so walls still needed must be read before
        // this call.
        CustomerRoomWalls = [];
        return base.ToJSON();
    }
}
