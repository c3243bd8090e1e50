/*
 * Describes a proposal as a list row, without its lines, together with small records of its
 * customer, its creator and its store. Each of the three may be null. CustomerShort also serves
 * ProposalDetails, and has the one piece of logic here, which splits a full name.
 */
namespace Venmora.Backend;

/// <summary>A row of a proposal list.</summary>
public class ProposalShortList
{
    public int Id { get; set; }
    public string? Title { get; set; }
    public string? Description { get; set; }
    public string? CustomerId { get; set; }
    public decimal TotalPrice { get; set; }
    public decimal TotalSalesPrice { get; set; }
    public DateTime OrderDate { get; set; }
    public DateTime? DueDate { get; set; }
    public string? Code { get; set; }
    /// <summary>
    /// Begins in lower case, unlike IsApproved in Proposal and ProposalDetails, so code that
    /// matches names by case must tell them apart.
    /// </summary>
    public bool isApproved { get; set; }
    public CustomerShort? Customer { get; set; }
    public Creator? Creator { get; set; }
    public Store? Store { get; set; }
}

/// <summary>
/// FirstNamesOf trims the name and cuts it at its last space: "Ada May Byron" gives "Ada May", a
/// single word comes back whole, and null gives an empty text. It is static and leaves the fields
/// alone.
/// </summary>
public class CustomerShort
{
    public string? Id { get; set; }
    public string? FirstName { get; set; }
    public string? LastName { get; set; }
    public bool Corporate { get; set; }
    public string? Email { get; set; }
    public string? Phone { get; set; }
    public string? PhoneMobile { get; set; }
    public string? LoyaltyCardId { get; set; }
    public string? FullName { get; set; }

    /// <summary>All of a full name but its last word.</summary>
    public static string FirstNamesOf(string? fullName) =>
        (fullName ?? "").Trim() is var name && name.LastIndexOf(' ') is > 0 and var space ? name[..space] : name;
}

/// <summary>The sales person who made a proposal.</summary>
public class Creator
{
    public string? Id { get; set; }
    public string? Title { get; set; }
    public string? Name { get; set; }
    public string? FullName { get; set; }
}

/// <summary>The store that a proposal belongs to.</summary>
public class Store
{
    public int Id { get; set; }
    public string? Title { get; set; }
    public string? Name { get; set; }
    public string? FullName { get; set; }
}
