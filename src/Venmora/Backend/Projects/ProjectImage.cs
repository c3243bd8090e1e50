namespace Venmora.Backend;

/// <summary>A picture of a project or a room.</summary>
public class ProjectImage
{
    public int Id { get; set; }
    public int ProjectId { get; set; }
    public int CustomerRoomId { get; set; }
    public string? Title { get; set; }
    public string? ImageUrl { get; set; }
    public string? Notes { get; set; }
    public DateTime CreateDate { get; set; }
    public string? CreatorId { get; set; }
    public string? CreatorIp { get; set; }
}

/// <summary>Gives an uploaded picture to a project's room.</summary>
public class ProjectImageDTO : BaseDTO
{
    public int Id { get; set; }
    public int ProjectId { get; set; }
    public int CustomerRoomId { get; set; }
    public string? Title { get; set; }
    public string? ImageUrl { get; set; }
    public string? Notes { get; set; }
}
