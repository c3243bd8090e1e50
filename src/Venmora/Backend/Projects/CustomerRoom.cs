/*
 * Holds a room's own fields beside lists of its walls, designs, pictures and projects; it has no
 * logic, and each list may be null, which readers must allow for.
 */
namespace Venmora.Backend;

/// <summary>A room with the projects that it belongs to.</summary>
public class CustomerRoom
{
    public int Id { get; set; }
    public string? Description { get; set; }
    public int CustomerAddressId { get; set; }
    public int RoomTypeId { get; set; }
    public string? Notes { get; set; }
    public int ProjectId { get; set; }
    public List<RoomWallDTO>? CustomerRoomWalls { get; set; }
    public List<Project>? Projects { get; set; }
    public List<ProjectImage>? ProjectImages { get; set; }
    public List<RoomDesignDTO>? RoomDesigns { get; set; }
}
