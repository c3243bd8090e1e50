using LocalServer.Storage;
using Newtonsoft.Json;

namespace LocalServer.Records;

/// <summary>Somebody who works here or buys here, with or without an account.</summary>
class Person : IRecord
{
    public string Id { get; set; } = "";
    public string? FirstName { get; set; }
    public string? LastName { get; set; }
    public string FullName => $"{FirstName} {LastName}".Trim();
    public bool Corporate { get; set; }
    public string? CustomerCode { get; set; }
    public string? ERPCode { get; set; }
    public string? Email { get; set; }
    public string? Phone { get; set; }
    public string? PhoneMobile { get; set; }
    public string? LoyaltyCardId { get; set; }
    public string? Notes { get; set; }
    public string? Lang { get; set; }

    [JsonIgnore]
    public bool SpeaksTurkish => string.IsNullOrEmpty(Lang) || Lang.Equals("TR", StringComparison.OrdinalIgnoreCase);

    /// <summary>One of Roles.</summary>
    public string Role { get; set; } = Roles.Customer;

    public int? StoreId { get; set; }

    object IRecord.Key => Id;

    object? IRecord.Owner => Email?.ToLowerInvariant();
}
