using System.Collections;
using Engine;
using Venmora.Backend;
using Venmora.Shell;

namespace Venmora.Workspace;

/// <summary>Signs in again from time to time, in every scene, so that the session outlasts its token.</summary>
public sealed class KeepLoginAlive : Component, IUpdate
{
    const float Period = 21600;

    static KeepLoginAlive? instance;
    DateTime last;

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
    }

    void IUpdate.Update()
    {
        if ((Clock() - last).TotalSeconds < Period || SalesAccount.Stored is not { } stored) return;
        last = Clock();
        Run(LoginToQVSSystem(stored.User, stored.Password));
    }

    IEnumerator LoginToQVSSystem(string username, string password)
    {
        var request = QVSConnectionPool.Client.SignIn(username, password);
        yield return request;
        // Who has signed out meanwhile, or signed in as somebody else, keeps what he has now.
        if (SalesAccount.Stored != (username, password) || request.AccessToken() is not { Length: > 0 } token) yield break;
        QVSConnectionPool.AccessToken = token;
        SalesAccount.StoreSignIn(username, password, PreferenceStore.HasKey("AccessToken") ? token : null);
    }
}
