using System.Collections;
using Engine;
using Venmora.Backend;
using Venmora.Shell;

namespace Venmora.Workspace;

/// <summary>Signs in again from time to time, in every scene, and whenever a backend no longer knows the session.</summary>
public sealed class KeepLoginAlive : Component, IUpdate
{
    const float Period = 21600,
        Pause = 60;

    static KeepLoginAlive? instance;

    TokenRenewal sales = null!,
        catalogue = null!;
    Routine? signingIn;

    /// <summary>When somebody signed in last, and when that was tried last.</summary>
    DateTime last,
        tried;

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
        sales = new TokenRenewal(QVSConnectionPool.Client, () => QVSConnectionPool.AccessToken, TakeSales)
        {
            AskUser = new SignInAgain(this).Ask,
        };
        catalogue = new TokenRenewal(
            LoginConfiguration.Client,
            () => LoginConfiguration.AccessToken,
            token => LoginConfiguration.AccessToken = token
        );
    }

    static void TakeSales(string token)
    {
        // The catalogue may have taken its session from here.
        if (LoginConfiguration.AccessToken == QVSConnectionPool.AccessToken)
            LoginConfiguration.AccessToken = token;
        QVSConnectionPool.AccessToken = token;
        if (PreferenceStore.HasKey("AccessToken"))
            PreferenceStore.SetString("AccessToken", token);
        PreferenceStore.SetString("LoginTime", DateTime.Now.ToString());
        PreferenceStore.Flush();
    }

    void IUpdate.Update()
    {
        if (signingIn is { Done: false })
            return;
        if (sales.IsWanted || IsDue)
            signingIn = Run(Renew());
        else if (catalogue.IsWanted)
            signingIn = Run(catalogue.SignIn());
    }

    /// <summary>Somebody may set the clock back. Without an answer it is tried again after a while.</summary>
    bool IsDue =>
        Math.Abs((Clock() - last).TotalSeconds) >= Period
        && Math.Abs((Clock() - tried).TotalSeconds) >= Pause
        && QVSConnectionPool.AccessToken.Length > 0
        && SalesAccount.Stored is not null;

    IEnumerator Renew()
    {
        var now = tried = Clock();
        var signing = Run(sales.SignIn());
        yield return signing;
        if (signing.Result)
            last = now;
    }
}
