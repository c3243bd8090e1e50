using System.Collections;
using Engine;
using Venmora.Backend;
using Venmora.Shell;

namespace Venmora.Workspace;

/// <summary>Who the signed-in user is.</summary>
public sealed partial class LoginScript
{
    const int MostTries = 3;

    int session;

    /// <summary>Raised when the user's profile has been read or forgotten.</summary>
    public event Action? UserChanged;

    void ForgetUser()
    {
        session++;
        SalesAccount.Forget();
        Repository.Current.User = false;
        UserChanged?.Invoke();
    }

    /// <summary>The session goes on with it when he has left the workspace.</summary>
    void AskWhoItIs() => Repository.Current.Run(GetUserInfo());

    public IEnumerator GetUserInfo()
    {
        var began = session;
        CurrentUser? account = null;
        for (var tries = 0; account is null && tries < MostTries; tries++)
        {
            // Without an answer nobody here has a name or a role, so one that failed is asked for again.
            if (tries > 0)
                yield return Wait.Seconds(tries);
            var request = QVSConnectionPool.Client.Get(QVS_URL.CURRENT_USER);
            yield return request;
            // Meanwhile somebody else may have signed in, or nobody is any more.
            if (began != session || QVSConnectionPool.AccessToken.Length == 0)
                yield break;
            account = request.Result<CurrentUser>() is { Id.Length: > 0 } known ? known : null;
        }
        if (account is null)
        {
            Object.World!.Interface.Toast(
                Texts.Of("Hesap bilgileri alınamadı.", "Your account could not be read."),
                "warning",
                error: true,
                Texts.Of("Yeniden dene", "Try again"),
                AskWhoItIs
            );
            yield break;
        }
        SalesAccount.Take(account);
        UserChanged?.Invoke();
        if (Panels.CreateProjectPanel.Shown)
            Panels.AskForProject();
        Panels.GoOn();

        var detail = QVSConnectionPool.Client.Get(QVS_URL.CUSTOMER_DETAIL, $"?Id={QVSConnectionPool.UserID}");
        yield return detail;
        if (began != session || detail.Failed || detail.Result<Customer>() is not { Phone.Length: > 0 } customer)
            yield break;
        QVSConnectionPool.PhoneNumber = customer.Phone;
        PreferenceStore.SetString("PhoneNumber", customer.Phone);
    }
}
