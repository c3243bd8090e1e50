/*
 * Holds a customer's names, contact details and codes, and writes them as compact JSON through
 * RecordJson; it has no BaseDTO behind it, so ToJSON is its own.
 */
namespace Venmora.Backend;

/// <summary>The customer of an offer.</summary>
public class CustomerFR
{
    public string? Id { get; set; }
    public string? FirstName { get; set; }
    public string? LastName { get; set; }
    public string? ERPCode { get; set; }
    public string? Email { get; set; }
    public string? Phone { get; set; }
    public string? PhoneMobile { get; set; }
    public string? Notes { get; set; }
    public string? Lang { get; set; }
    public string? LoyaltyCardId { get; set; }

    public string ToJSON() => RecordJson.WriteCompact(this);
}
