using System.Collections;
using System.Collections.Concurrent;
using Engine;
using Venmora.Backend;
using Venmora.Shell;

namespace Venmora.Workspace;

/// <summary>Signs in again from time to time, and when the backend no longer knows the session. Whatever was asked for with the old token is asked for again.</summary>
public sealed class KeepLoginAlive : Component, IUpdate
{
    const float Period = 21600;

    static KeepLoginAlive? instance;

    /// <summary>Requests that wait for a new token, by the one that was refused.</summary>
    readonly ConcurrentDictionary<string, TaskCompletionSource<string?>> waiting = [];

    DateTime last;
    bool signsIn;

    /// <summary>Real time: the program's own stands still while the computer sleeps.</summary>
    internal Func<DateTime> Clock { get; init; } = () => DateTime.UtcNow;

    protected override void OnCreated()
    {
        if (instance.Exists() && instance.Object.World == Object.World)
        {
            Object.Destroy();
            return;
        }
        instance = this;
        last = Clock();
        Object.World!.KeepAcrossScenes(Object);
        HttpRequest.Renew = refused => waiting.GetOrAdd(refused, _ => new(TaskCreationOptions.RunContinuationsAsynchronously)).Task;
    }

    void IUpdate.Update()
    {
        if (signsIn) return;
        var isRefused = false;
        foreach (var (refused, request) in waiting)
        {
            // The catalogue's tokens are not renewed here, and a new one may be there already.
            if (refused == Authorization && SalesAccount.Stored is not null) isRefused = true;
            else if (waiting.TryRemove(refused, out _)) request.SetResult(refused == former ? Authorization : null);
        }
        if (!isRefused && Math.Abs((Clock() - last).TotalSeconds) < Period || SalesAccount.Stored is not { } stored) return;
        last = Clock();
        (signsIn, former) = (true, Authorization);
        Run(LoginToQVSSystem(stored.User, stored.Password));
    }

    static string Authorization => "Bearer " + QVSConnectionPool.AccessToken;

    string former = "";

    IEnumerator LoginToQVSSystem(string username, string password)
    {
        var request = QVSConnectionPool.Client.SignIn(username, password);
        yield return request;
        signsIn = false;
        // Who has signed out meanwhile, or signed in as somebody else, keeps what he has now.
        if (SalesAccount.Stored != (username, password) || request.AccessToken() is not { Length: > 0 } token)
        {
            foreach (var refused in waiting.Keys)
                if (waiting.TryRemove(refused, out var given)) given.SetResult(null);
            yield break;
        }
        QVSConnectionPool.AccessToken = token;
        SalesAccount.StoreSignIn(username, password, PreferenceStore.HasKey("AccessToken") ? token : null);
    }
}
