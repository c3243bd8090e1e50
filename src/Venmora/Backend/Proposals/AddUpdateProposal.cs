/*
 * Holds a proposal as a tree of three levels: the proposal has lines, and a configured line has
 * its chosen values. ToJSON on the top object writes the whole tree, so the lists must be filled
 * before it is called.
 */
namespace Venmora.Backend;

/// <summary>A proposal as it is sent for saving.</summary>
public class AddUpdateProposal
{
    public int Id { get; set; }
    public string? Title { get; set; }
    public string? CustomerId { get; set; }
    public decimal TotalPrice { get; set; }
    public decimal TotalSalesPrice { get; set; }
    public DateTime? DueDate { get; set; }
    public string? Code { get; set; }
    public string? Description { get; set; }
    public string? Notes { get; set; }
    public List<ProposalItem>? ProposalItems { get; set; }

    /// <summary>
    /// Declared here because the class does not derive from BaseDTO.
    /// </summary>
    public string ToJSON() => RecordJson.WriteCompact(this);
}

/// <summary>A proposal's line.</summary>
public class ProposalItem
{
    /// <summary>
    /// Lines of this class also stand in Proposal, and ProposalItemDetails derives from it, so a
    /// change here reaches the answers that are read as well as what is sent.
    /// </summary>
    public int Id { get; set; }
    public int ProposalId { get; set; }
    public int DisplayOrder { get; set; }
    public int ProductId { get; set; }
    public int Quantity { get; set; }
    public decimal Price { get; set; }
    public decimal SalesPrice { get; set; }
    public string? SalesType { get; set; }
    /// <summary>
    /// Nothing here works it out from Quantity and the prices; whoever fills the line sets it.
    /// </summary>
    public decimal TotalPrice { get; set; }
    public string? CurrencyCode { get; set; }
    public string? Notes { get; set; }
    public List<ProposalItemProductSelection>? ProposalItemProductSelections { get; set; }
}

/// <summary>A value chosen for a configured line.</summary>
public class ProposalItemProductSelection
{
    public int ProposalItemId { get; set; }
    public int CatalogPropertyId { get; set; }
    public int SelectionId { get; set; }
    public string? SelectionValue { get; set; }
    public string? SelectionText { get; set; }
}
