/*
 * Carries one picture of a project as plain data, with who created and last changed it and when;
 * there is no logic, so a missing text stays null and nothing checks the ids.
 */
namespace Venmora.Backend.Sales;

/// <summary>A project's picture with its history on the backend.</summary>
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
    public int ModifyNr { get; set; }
    public DateTime ModifyDate { get; set; }
    public string? ModifierId { get; set; }
    public string? ModifierIp { get; set; }
}
