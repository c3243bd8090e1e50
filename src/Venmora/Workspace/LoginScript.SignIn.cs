using System.Collections;
using Engine;
using Venmora.Backend;
using Venmora.Shell;

namespace Venmora.Workspace;

/// <summary>Signing in and out.</summary>
public sealed partial class LoginScript
{
    /// <summary>The catalogue's token that was taken over last or given up by signing out: it signs nobody in again.</summary>
    static string usedCatalogueToken = "";

    static string? NewCatalogueToken =>
        LoginConfiguration.AccessToken is { Length: > 0 } token && token != usedCatalogueToken ? token : null;

    /// <summary>Who signed in last on this device, until signing out.</summary>
    internal static (string User, string Password)? StoredSignIn =>
        PreferenceStore.GetString("LastLoginUser") is { } user && PreferenceStore.GetString("LastLoginUserPassword") is { } password ? (user, password) : null;

    /// <summary>Signs in with what stands in the form; the server judges it.</summary>
    public void Login()
    {
        Repository.Current.SkipScene = false;
        PreferenceStore.SetString("Status", "login");
        PreferenceStore.Flush();
        NoticeText.Object.Parent!.Shown = false;
        Run(LoginToQVSSystem(UserName.Text, Password.Text));
    }

    public IEnumerator LoginToQVSSystem(string username, string password)
    {
        var request = QVSConnectionPool.Client.SignIn(username, password);
        yield return LoadingAndError.WaitFor(request, "Giriş yapılıyor…", "Signing in…");
        LoadingAndError.DeActiveAll();
        if (request.AccessToken() is { Length: > 0 } token)
        {
            BeginSession(username, token);
            StoreSignIn(username, password, token);
            Run(GetUserInfo());
            yield break;
        }
        Panels.OpenLoginScreenPanel();
        if (LoadingAndError.GivenUp) yield break;
        Password.Wrong = request.Status is 400 or 401;
        UserName.Wrong = Password.Wrong && username.Length == 0;
        // Once the message is closed, the keyboard is where the mistake was.
        if (Password.Wrong) Object.World!.Interface.Focus = (UserName.Wrong ? UserName : Password).Object;
        if (request.Failed)
            LoadingAndError.ShowError("Kullanıcı Adı - Şifre Hatalı \n veya internet bağlantınızı kontrol ediniz.",
                "User Name - Password incorrect \n or check your internet connection.");
        else
            LoadingAndError.ShowError("Sunucudan anlaşılmayan bir yanıt geldi. Biraz sonra yeniden deneyin.",
                "The server's answer makes no sense. Try again in a while.");
    }

    /// <summary>Takes over the session of the catalogue, where the user has signed in already.</summary>
    void SyncDesignerLogin(string token)
    {
        usedCatalogueToken = token;
        var email = LoginConfiguration.Email ?? "";
        // A stored password goes with the name beside it.
        if (StoredSignIn is { } stored && stored.User != email) PreferenceStore.DeleteKey("LastLoginUserPassword");
        BeginSession(email, token);
        StoreSignIn(email, password: null, token);
        Run(GetUserInfo());
    }

    /// <summary>Nothing of an earlier user may be left when the new one stands in the workspace.</summary>
    void BeginSession(string username, string token)
    {
        ForgetUser();
        QVSConnectionPool.AccessToken = token;
        if (Object.World!.Find<LoginUserDetails>("LoginUserDetails") is { } details) details.UserName = username;
        RefreshProjectContent();
        Panels.ClearProjectsPanel();
        Panels.ClearProjectForm();
        Password.Text = "";
        Panels.EnterWorkspace();
    }

    /// <param name="password">Absent: the stored one stays.</param>
    internal static void StoreSignIn(string username, string? password, string token)
    {
        PreferenceStore.SetString("AccessToken", token);
        PreferenceStore.SetString("LastLoginUser", username);
        if (password is not null) PreferenceStore.SetString("LastLoginUserPassword", password);
        PreferenceStore.SetString("LoginTime", DateTime.Now.ToString());
        PreferenceStore.Flush();
    }

    /// <summary>Leaves the user's name for the next sign-in, and nothing that could do it.</summary>
    public void ForgetSignIn()
    {
        usedCatalogueToken = LoginConfiguration.AccessToken ?? "";
        ForgetUser();
        QVSConnectionPool.AccessToken = "";
        foreach (var key in (string[])["AccessToken", "LastLoginUserPassword"]) PreferenceStore.DeleteKey(key);
        PreferenceStore.SetBool("RememberMe", false);
        PreferenceStore.Flush();
    }
}
