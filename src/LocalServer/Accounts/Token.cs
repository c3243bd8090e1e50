using LocalServer.Storage;

namespace LocalServer.Accounts;

enum TokenUse
{
    Session,
    NewPassword,
}

/// <summary>Only a digest of the token itself is kept.</summary>
class Token : IRecord
{
    public string Digest { get; set; } = "";
    public string PersonId { get; set; } = "";
    public TokenUse Use { get; set; }
    public DateTime Expires { get; set; }

    object IRecord.Key => Digest;
    object? IRecord.Owner => PersonId;
}
