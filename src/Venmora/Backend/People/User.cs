namespace Venmora.Backend;

/// <summary>What the registration forms ask for.</summary>
public class User
{
    public string? name { get; set; }
    public string? surname { get; set; }
    public string? email { get; set; }
    public string? password { get; set; }
    public string? token { get; set; }
    public string? Lang { get; set; }
    public int CityId { get; set; }
}

/// <summary>An account of the retail firm's own system.</summary>
public class FernwickUser
{
    public string? Id { get; set; }
    public string? FirstName { get; set; }
    public string? LastName { get; set; }
    public string? Lang { get; set; }
    public string? Email { get; set; }
    public string? PasswordHash { get; set; }
    public string? PhoneNumber { get; set; }
}
