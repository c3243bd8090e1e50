using LocalServer.Storage;

namespace LocalServer.Accounts;

/// <summary>The password of a person who has an account.</summary>
class Login : IRecord
{
    public string PersonId { get; set; } = "";
    public string Password { get; set; } = "";

    object IRecord.Key => PersonId;
    object? IRecord.Owner => null;
}
