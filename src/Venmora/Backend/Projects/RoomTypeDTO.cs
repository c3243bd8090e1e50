/*
 * Describes a kind of room, which CustomerRoomDTO can carry in its RoomType.
 */
namespace Venmora.Backend;

public class RoomTypeDTO : BaseDTO
{
    public int Id { get; set; }
    public string? Title { get; set; }
    public int DisplayOrder { get; set; }
    public string? IconUrl { get; set; }
}
