/*
 * Holds a proposal's totals, dates, approval and lines; it adds the creation, change and approval
 * data to the fields that AddUpdateProposal sends.
 */
namespace Venmora.Backend;

/// <summary>The backend's answer to a saved proposal.</summary>
public class Proposal
{
    public int Id { get; set; }
    public string? Title { get; set; }
    public string? CustomerId { get; set; }
    public decimal TotalPrice { get; set; }
    public decimal TotalSalesPrice { get; set; }
    /// <summary>
    /// Not nullable, so a missing value leaves it at the default of DateTime, the first day of year
    /// 1, and not at null.
    /// </summary>
    public DateTime OrderDate { get; set; }
    public DateTime? DueDate { get; set; }
    public string? Code { get; set; }
    public string? Description { get; set; }
    public string? Notes { get; set; }
    public DateTime CreateDate { get; set; }
    public string? CreatorId { get; set; }
    public string? CreatorIp { get; set; }
    public int ModifyNr { get; set; }
    public DateTime ModifyDate { get; set; }
    public string? ModifierId { get; set; }
    public string? ModifierIp { get; set; }
    public bool IsApproved { get; set; }
    /// <summary>
    /// Null can tell that there is no date, which CreateDate and ModifyDate cannot.
    /// </summary>
    public DateTime? ApproveDate { get; set; }
    public string? ApprovedUserId { get; set; }
    public string? ApprovedUserIp { get; set; }
    public List<ProposalItem>? ProposalItems { get; set; }
}
