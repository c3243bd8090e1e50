using Newtonsoft.Json;
using Venmora.Backend.Sales;
using Venmora.Offers;

namespace Venmora.Backend;

/// <summary>A proposal read back with its customer and products.</summary>
public class ProposalDetails
{
    public int Id { get; set; }
    public string? Title { get; set; }
    public string? CustomerId { get; set; }
    public decimal TotalPrice { get; set; }
    public decimal TotalSalesPrice { get; set; }
    public DateTime OrderDate { get; set; }
    public DateTime? DueDate { get; set; }
    public string? Code { get; set; }
    public string? Description { get; set; }
    public string? Notes { get; set; }
    public DateTime CreateDate { get; set; }
    public string? CreatorId { get; set; }
    public DateTime ModifyDate { get; set; }
    public string? ModifierId { get; set; }
    public bool IsApproved { get; set; }
    public DateTime? ApproveDate { get; set; }
    public string? ApprovedUserId { get; set; }
    public CustomerShort? Customer { get; set; }
    public List<ProposalItemDetails>? ProposalItems { get; set; }

    /// <summary>Only in files of this device: the offer was sent, and the backend may have it.</summary>
    [JsonProperty(DefaultValueHandling = DefaultValueHandling.Ignore)]
    public bool Unanswered { get; set; }

    /// <summary>Only in files of this device: the discount on the whole offer, as it was typed.</summary>
    [JsonProperty(NullValueHandling = NullValueHandling.Ignore)]
    public OfferDiscount? TypedDiscount { get; set; }
}

public class ProposalItemDetails : ProposalItem
{
    public ProductShortDetails? Product { get; set; }
}
