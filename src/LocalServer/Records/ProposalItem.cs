/*
 * Keeps one line of a proposal; ProposalCalls.Save sets its id, proposal id and order, whatever
 * was sent.
 */
namespace LocalServer.Records;

class ProposalItem
{
    public int Id { get; set; }
    public int ProposalId { get; set; }
    /// <summary>
    /// Counts from 0 in the order in which the lines were sent.
    /// </summary>
    public int DisplayOrder { get; set; }
    public int ProductId { get; set; }
    public int Quantity { get; set; }
    public decimal Price { get; set; }
    public decimal SalesPrice { get; set; }
    public string? SalesType { get; set; }
    public decimal TotalPrice { get; set; }
    public string? CurrencyCode { get; set; }
    public string? Notes { get; set; }
    public List<PropertyChoice>? ProposalItemProductSelections { get; set; }

    /// <summary>Only in answers.</summary>
    public object? Product { get; set; }
}
