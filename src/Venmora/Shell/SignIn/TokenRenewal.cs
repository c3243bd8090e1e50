using System.Collections;
using System.Collections.Concurrent;
using Engine;
using Venmora.Backend;

namespace Venmora.Shell;

/// <summary>
/// Signs in again when a backend no longer accepts the session's token. All requests that were refused share one sign-in and are repeated
/// with the new token.
/// </summary>
sealed class TokenRenewal
{
    readonly BackendClient client;
    readonly Func<string?> token;
    readonly Action<string> take;

    /// <summary>Requests that wait, by the "Authorization" that was refused.</summary>
    readonly ConcurrentDictionary<string, TaskCompletionSource<string?>> waiting = [];

    /// <summary>What this session had before, and what it was given last. After somebody else's sign-in nothing of it counts.</summary>
    readonly HashSet<string> former = [];
    string given = "";

    /// <summary>What let nobody in, and the token that it was to replace. After another sign-in it is tried again.</summary>
    ((string User, string Password)? Stored, string Before) refused;

    public TokenRenewal(BackendClient client, Func<string?> token, Action<string> take)
    {
        (this.client, this.token, this.take) = (client, token, take);
        client.Renew = refused =>
            refused == AuthorizationOf("")
                ? Task.FromResult<string?>(null)
                : waiting.GetOrAdd(refused, _ => new(TaskCreationOptions.RunContinuationsAsynchronously)).Task;
    }

    /// <summary>
    /// Asks the user for his password, where what is stored lets nobody in, and hands on the new token. Absent where he is not asked.
    /// </summary>
    public Func<Action<string>, IEnumerator>? AskUser { get; init; }

    string Present => AuthorizationOf(token());

    static string AuthorizationOf(string? token) => "Bearer " + token;

    /// <summary>Whether somebody waits for another token than the present one.</summary>
    public bool IsWanted
    {
        get
        {
            if (waiting.IsEmpty)
                return false;
            foreach (var old in waiting.Keys)
                if (old != Present)
                    Answer(old, Present == given && former.Contains(old) ? given : null);
            return !waiting.IsEmpty;
        }
    }

    void Answer(string old, string? valid)
    {
        if (waiting.TryRemove(old, out var request))
            request.SetResult(valid);
    }

    /// <summary>Tells whether there is a new token.</summary>
    public async Steps<bool> SignIn()
    {
        var (before, stored) = (Present, SalesAccount.Stored);
        if (stored is { } known && refused != (stored, before))
        {
            var request = client.SignIn(known.User, known.Password);
            await request;
            // Who has signed out meanwhile, or signed in as somebody else, keeps what he has now.
            if (SalesAccount.Stored == stored)
                Take(before, request.AccessToken());
            if (Present == before && request.Status is 400 or 401 or 403)
                refused = (stored, before);
        }
        if (Present == before && (stored is null || refused == (stored, before)) && !waiting.IsEmpty && AskUser is { } ask)
            await ask(typed => Take(before, typed));
        Answer(before, null);
        return Present != before;
    }

    void Take(string before, string? fresh)
    {
        if (Present != before || string.IsNullOrEmpty(fresh))
            return;
        if (before != given)
            former.Clear();
        former.Add(before);
        take(fresh);
        Answer(before, given = Present);
    }
}
