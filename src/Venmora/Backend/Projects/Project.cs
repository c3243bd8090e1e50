/*
 * Holds a project's fields with lists of its rooms, designs and pictures, and nothing but data.
 */
namespace Venmora.Backend;

/// <summary>A project as the sales backend sends it.</summary>
public class Project : BaseDTO
{
    public int Id { get; set; }
    public string? ProjectCode { get; set; }
    public string? ProjectName { get; set; }
    public int ProjectStatusId { get; set; }
    /// <summary>
    /// Null is possible here, while StoreId in ProjectDTO is a plain int, so a copy into that class
    /// has to settle on a number for it.
    /// </summary>
    public int? StoreId { get; set; }
    public string? ProjectDescription { get; set; }
    public int CustomerAddressId { get; set; }
    public string? CustomerId { get; set; }
    public string? SalesRepId { get; set; }
    public List<ProjectImage>? ProjectImages { get; set; }
    public List<CustomerRoomDTO>? CustomerRooms { get; set; }
    public List<RoomDesignDTO>? RoomDesigns { get; set; }
    public Employee? Employee { get; set; }
}
