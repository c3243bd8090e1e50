namespace Venmora.Backend;

/// <summary>The account behind a token, as both backends describe it.</summary>
public class CurrentUser
{
    public string? Id { get; set; }
    public List<string>? Roles { get; set; }

    /// <summary>"0" is one of the staff, anything else a customer.</summary>
    public string? UserType { get; set; }
    public string? Email { get; set; }
    public string? FirstName { get; set; }
    public string? LastName { get; set; }
    public string? PhoneNumber { get; set; }
}
