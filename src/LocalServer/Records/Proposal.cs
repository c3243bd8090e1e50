/*
 * Holds an offer with its lines and totals, stored under its id. The PDF route finds it by
 * DocumentKey instead, as that address carries no id.
 */
using LocalServer.Storage;

namespace LocalServer.Records;

class Proposal : Audited, IRecord
{
    public int Id { get; set; }
    public string? Title { get; set; }
    public string? CustomerId { get; set; }
    public int? StoreId { get; set; }
    public decimal TotalPrice { get; set; }
    public decimal TotalSalesPrice { get; set; }
    public DateTime OrderDate { get; set; }
    public DateTime? DueDate { get; set; }
    public string? Code { get; set; }
    public string? Description { get; set; }
    public string? Notes { get; set; }
    public bool IsApproved { get; set; }
    public List<ProposalItem> ProposalItems { get; set; } = [];

    /// <summary>Opens the document without signing in, for the customer who is sent its address.</summary>
    public string DocumentKey { get; set; } = "";

    object IRecord.Key => Id;
    /// <summary>
    /// ProposalCalls passes this key to Store.Of to find the offer, so it must differ between
    /// proposals.
    /// </summary>
    object? IRecord.Owner => DocumentKey;
}
