/*
 * Carries a person's contact data, change history and projects, under a text id where EmployeeDTO
 * has a number. It does not derive from BaseDTO, so it has no ToJSON of its own.
 */
namespace Venmora.Backend;

/// <summary>The employee responsible for a project.</summary>
public class Employee
{
    public string? Id { get; set; }
    public string? FirstName { get; set; }
    public string? LastName { get; set; }
    public string? Email { get; set; }
    public string? Phone { get; set; }
    public string? PhoneMobile { get; set; }
    public bool IsActive { get; set; }
    /// <summary>
    /// Independent of IsActive: setting one leaves the other as it was.
    /// </summary>
    public DateTime? InactivateDate { get; set; }
    public DateTime CreateDate { get; set; }
    public string? CreatorId { get; set; }
    public string? CreatorIp { get; set; }
    public int ModifyNr { get; set; }
    public DateTime ModifyDate { get; set; }
    public string? ModifierId { get; set; }
    public string? ModifierIp { get; set; }
    public int? StoreId { get; set; }
    public List<Project>? Projects { get; set; }
}
