using System.Collections;
using Venmora.Backend;
using Venmora.Offers;
using Venmora.Shell;

namespace Venmora.Workspace;

/// <summary>Signing in.</summary>
public sealed partial class LoginScript
{
    /// <summary>Signs in with what stands in the form; the server judges it.</summary>
    public void Login()
    {
        Repository.Current.SkipScene = false;
        PreferenceStore.SetString("Status", "login");
        PreferenceStore.Flush();
        Screen.SignIn.Notice.Close();
        Run(LoginToQVSSystem(AccountName.OfAny(UserName.Text), Password.Text));
    }

    public IEnumerator LoginToQVSSystem(string username, string password)
    {
        var request = QVSConnectionPool.Client.SignIn(username, password);
        yield return LoadingAndError.WaitFor(request, "Giriş yapılıyor…", "Signing in…");
        LoadingAndError.DeActiveAll();
        if (request.AccessToken() is { Length: > 0 } token)
        {
            // The catalogue has the same user from now on, or none.
            if (!IsUser(LoginConfiguration.Email, username))
                LoginConfiguration.ResetLogin();
            SalesAccount.StoreSignIn(username, password, token);
            BeginSession(username, token);
            AskWhoItIs();
            yield break;
        }
        // Who is no longer let in with the password that is kept here has no session either.
        if (request.Status is 400 or 401 or 403 && SalesAccount.Stored == (username, password))
        {
            PreferenceStore.DeleteKey("AccessToken");
            PreferenceStore.Flush();
        }
        Panels.OpenLoginScreenPanel();
        if (!LoadingAndError.GivenUp)
            Screen.SignIn.Refuse(request, Texts.Of("Kullanıcı adı ya da şifre hatalı.", "The user name or the password is wrong."));
    }

    static bool IsUser(string? one, string? other) =>
        !string.IsNullOrEmpty(one) && string.Equals(one, other, StringComparison.OrdinalIgnoreCase);

    /// <summary>The catalogue has a user whom the workspace does not know yet.</summary>
    bool CatalogueKnowsMore =>
        LoginConfiguration.AccessToken is { Length: > 0 }
        && !(
            PanelHandler.SignedIn
            && (
                IsUser(LoginConfiguration.Email, QVSConnectionPool.Email)
                || IsUser(LoginConfiguration.Email, Object.World!.Find<LoginUserDetails>("LoginUserDetails")?.UserName)
            )
        );

    /// <summary>Takes over the session of the catalogue, where the user has signed in already.</summary>
    void SyncDesignerLogin()
    {
        var (email, token) = (LoginConfiguration.Email ?? "", LoginConfiguration.AccessToken!);
        // A stored password goes with the name beside it.
        if (SalesAccount.Stored is { } stored && !IsUser(stored.User, email))
            PreferenceStore.DeleteKey("LastLoginUserPassword");
        // Who did not want to be remembered there is not remembered here.
        SalesAccount.StoreSignIn(email, password: null, PreferenceStore.GetBool("RememberMe") ? token : null);
        BeginSession(email, token);
        AskWhoItIs();
    }

    /// <summary>Nothing of an earlier user may be left when the new one stands in the workspace.</summary>
    void BeginSession(string username, string token)
    {
        Errands.EndSession();
        Repository.Current.EndSending();
        user = username;
        ForgetUser();
        Object.World!.Find<OutgoingMail>("OutgoingMail")?.Forget();
        (QVSConnectionPool.AccessToken, Repository.Current.SkipScene) = (token, false);
        if (Object.World.Find<LoginUserDetails>("LoginUserDetails") is { } details)
            details.UserName = username;
        RefreshProjectContent();
        Panels.ClearProjectsPanel();
        Panels.ClearProjectForm();
        Screen.Clear();
        Panels.EnterWorkspace();
    }
}
