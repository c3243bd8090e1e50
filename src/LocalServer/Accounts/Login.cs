using LocalServer.Storage;

namespace LocalServer.Accounts;

/// The password of a person who has an account.
class Login : IRecord
{
    public string PersonId { get; set; } = "";
    public string Password { get; set; } = "";

    object IRecord.Key => PersonId;
    object? IRecord.Owner => null;
}
