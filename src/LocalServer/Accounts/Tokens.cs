using System.Security.Cryptography;
using System.Text;
using LocalServer.Records;
using LocalServer.Storage;

namespace LocalServer.Accounts;

static class Tokens
{
    /// <summary>The program signs in again every six hours.</summary>
    static readonly TimeSpan sessionLength = TimeSpan.FromHours(24);

    static readonly TimeSpan newPasswordLength = TimeSpan.FromHours(1);

    /// <param name="lasts">Absent: as long as usual.</param>
    public static string Give(RecordStore store, string personId, TokenUse use, TimeSpan? lasts = null)
    {
        foreach (var old in store.Of<Token>(personId).Where(old => old.Expires < DateTime.UtcNow))
            store.Remove(old);

        var token = Convert.ToHexStringLower(RandomNumberGenerator.GetBytes(32));
        store.Put(
            new Token
            {
                Digest = DigestOf(token),
                PersonId = personId,
                Use = use,
                Expires = DateTime.UtcNow + (lasts ?? (use == TokenUse.Session ? sessionLength : newPasswordLength)),
            }
        );
        return token;
    }

    public static Person? Holder(RecordStore store, string token, TokenUse use = TokenUse.Session) =>
        OwnerOf(store, token, use) is { } id ? store.Find<Person>(id) : null;

    /// <summary>The id of the person, or of the website's account, that the token was given to.</summary>
    public static string? OwnerOf(RecordStore store, string token, TokenUse use) =>
        store.Find<Token>(DigestOf(token)) is { } found && found.Use == use && found.Expires > DateTime.UtcNow ? found.PersonId : null;

    public static void Take(RecordStore store, string token)
    {
        if (store.Find<Token>(DigestOf(token)) is { } found)
            store.Remove(found);
    }

    public static void TakeAll(RecordStore store, string personId)
    {
        foreach (var token in store.Of<Token>(personId))
            store.Remove(token);
    }

    static string DigestOf(string token) => Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(token)));
}
