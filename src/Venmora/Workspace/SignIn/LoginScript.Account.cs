using System.Collections;
using Engine;
using Venmora.Backend;
using Venmora.Shell;

namespace Venmora.Workspace;

/// <summary>Who the signed-in user is.</summary>
public sealed partial class LoginScript
{
    const int TriesBeforeTelling = 3,
        LongestPause = 10;

    int session;
    string user = "";
    Routine? asking;

    /// <summary>Raised when the user's profile has been read or forgotten.</summary>
    public event Action? UserChanged;

    void ForgetUser()
    {
        session++;
        SalesAccount.EndSession();
        Repository.Current.User = false;
        UserChanged?.Invoke();
    }

    /// <summary>The session goes on with it when he has left the workspace.</summary>
    void AskWhoItIs()
    {
        asking?.Stop();
        asking = Repository.Current.Run(GetUserInfo());
    }

    public IEnumerator GetUserInfo()
    {
        var began = session;
        // Meanwhile somebody else may have signed in, also in the catalogue, or nobody is any more.
        bool HasGone() => began != session || QVSConnectionPool.AccessToken.Length == 0 || !IsUser(user, SalesAccount.User);
        CurrentUser? account = null;
        // Without an answer nobody here has a name or a role, so it is asked for until there is one.
        for (var tries = 0; account is null; tries++)
        {
            if (tries == TriesBeforeTelling)
                Object.World!.Interface.Toast(
                    Texts.Of("Hesap bilgileri alınamadı.", "Your account could not be read."),
                    "warning",
                    error: true,
                    Texts.Of("Yeniden dene", "Try again"),
                    AskWhoItIs
                );
            if (tries > 0)
                yield return Wait.Seconds(Math.Min(tries, LongestPause));
            var (token, request) = (QVSConnectionPool.AccessToken, QVSConnectionPool.Client.Get(QVS_URL.CURRENT_USER));
            yield return request;
            // Whose session has ended is asked for his password first, and only once.
            while (request.Status == 401 && QVSConnectionPool.AccessToken == token)
                yield return null;
            if (HasGone())
                yield break;
            account = request.Result<CurrentUser>() is { Id.Length: > 0 } known ? known : null;
        }
        SalesAccount.Take(account);
        Panels.KeepButtonsInStep();
        UserChanged?.Invoke();
        if (Panels.CreateProjectPanel.Shown)
            Panels.AskForProject();
        Panels.GoOn();

        var detail = QVSConnectionPool.Client.Get(QVS_URL.CUSTOMER_DETAIL, $"?Id={QVSConnectionPool.UserID}");
        yield return detail;
        if (HasGone() || detail.Failed || detail.Result<Customer>() is not { Phone.Length: > 0 } customer)
            yield break;
        QVSConnectionPool.PhoneNumber = customer.Phone;
        PreferenceStore.SetString("PhoneNumber", customer.Phone);
    }
}
