/*
 * Describes a project for its card in two shapes. ProjectSummary stands alone and holds the plain
 * fields. ProjectSummaryDTO derives from ProjectDTO, adds the change data, and redeclares two
 * properties with other types.
 */
namespace Venmora.Backend;

/// <summary>What a project's card shows beside the project itself; belongs to the project with the same id.</summary>
public class ProjectSummary
{
    /// <summary>
    /// A string here but an int in ProjectDTO, so matching the two takes a conversion.
    /// </summary>
    public string? Id { get; set; }
    public string? ProjectCode { get; set; }
    public string? ProjectName { get; set; }
    public int ProjectStatusId { get; set; }
    public int? StoreId { get; set; }
    public string? ProjectDescription { get; set; }
    public int? CustomerAddressId { get; set; }
    public DateTime CreateDate { get; set; }
    public string? CreatorId { get; set; }
    public int ModifyNr { get; set; }
    public DateTime ModifyDate { get; set; }
    public string? ModifierId { get; set; }
    public string? CustomerId { get; set; }
    public string? SalesRepId { get; set; }
    public int ObjState { get; set; }
    public string? ProjectOwner { get; set; }
    public int ProjectOwnerType { get; set; }
    public string? CustomerName { get; set; }
    public string? CustomerPhone { get; set; }
    public string? CustomerMail { get; set; }
}

/// <summary>A project together with its summary, for one card.</summary>
public class ProjectSummaryDTO : ProjectDTO
{
    /// <summary>
    /// Hides the string of the same name in ProjectDTO and does not override it: both values exist
    /// side by side, and code that holds the object as a ProjectDTO reads the other one.
    /// </summary>
    public new DateTime CreateDate { get; set; }
    public int ModifyNr { get; set; }
    public DateTime ModifyDate { get; set; }
    public string? ModifierId { get; set; }
    public int ObjState { get; set; }
    /// <summary>
    /// A number here and a string in ProjectDTO, hidden in the same way as CreateDate.
    /// </summary>
    public new int ProjectOwnerType { get; set; }
}
