namespace LocalServer.Records;

/// <summary>A picture of a project or of one of its rooms.</summary>
class ProjectImage
{
    public int Id { get; set; }
    public string? Title { get; set; }
    public string? ImageUrl { get; set; }
    public string? Notes { get; set; }
    public DateTime CreateDate { get; set; }
    public string? CreatorId { get; set; }
}
