using LocalServer.Storage;

namespace LocalServer.Accounts;

/// <summary>An account on the maker's website. It has nothing to do with those of the backends.</summary>
class SiteAccount : IRecord
{
    public int Number { get; set; }
    public string Id => $"site-{Number}";
    public string UserName { get; set; } = "";
    public string Password { get; set; } = "";

    /// <summary>Until then nobody can sign in to it.</summary>
    public bool IsConfirmed { get; set; } = true;

    /// <summary>What its owner tells of himself, under the names that programs ask for.</summary>
    public Dictionary<string, string> Details { get; set; } = [];

    object IRecord.Key => Id;
    object? IRecord.Owner => UserName.ToLowerInvariant();
}
