/*
 * Brings a visitor in by form, as a guest, from the last stored sign-in, or with the workspace's
 * token. Login checks the form and runs SignIn, which fetches a token and hands over to
 * GetUserInfo to read the account; if the server is not reached, GetLoggedInUserInfoLocalFile may
 * let him in instead. TakeOverWorkspace starts from a token that is already there. These paths
 * share the static LoginConfiguration, which the two Take methods fill. The token must be set
 * there before the account is asked for, and the user before the login is logged.
 */
using System.Collections;
using Engine;
using Venmora.Backend;
using Venmora.Backend.Catalogue;
using Venmora.Shell;

namespace Venmora.Browsing;

/// <summary>Signing in to the catalogue, with and without a connection.</summary>
public sealed partial class MainScript
{
    /// <summary>
    /// The first two number texts for Texts.Of. GuestName goes through the Translation instance
    /// instead, and FullName has a text of its own for when that is absent or gives nothing.
    /// </summary>
    const int NameOrPasswordMissing = 90,
        NotSignedIn = 96,
        GuestName = 242;

    /// <summary>As whom the visitor is greeted.</summary>
    public static string FullName =>
        LoginConfiguration.LoggedIn ? $"{LoginConfiguration.FirstName} {LoginConfiguration.LastName}".Trim()
        : Translation.TranslationInstance?.Translate(GuestName) is { Length: > 0 } guest ? guest
        : Texts.Of("Misafir", "Guest");

    /// <summary>
    /// Only the name is trimmed for its check, so a name of spaces is refused while a password of
    /// spaces goes on to SignIn.
    /// </summary>
    public void Login()
    {
        var form = SignInPanel.SignIn;
        form.Notice.Close();
        var (user, password) = (form.UserName.Text, form.Password.Text);
        if (user.Trim().Length == 0)
            form.UserName.Refuse(Texts.Of(NameOrPasswordMissing));
        else if (password.Length == 0)
            form.Password.Refuse(Texts.Of(NameOrPasswordMissing));
        else
            Run(SignIn(AccountName.Of(user), password, form.RememberMe!.On));
    }

    public void GuestEntry()
    {
        // Who comes back later begins anew.
        SignInPanel.Clear();
        GoOn();
    }

    /// <summary>
    /// Also run by Arrive with a remembered login, so the form need not be open when this starts.
    /// </summary>
    IEnumerator SignIn(string user, string password, bool remember)
    {
        var request = LoginConfiguration.Client.SignIn(user, password);
        yield return Overlay.WaitFor(request, "Giriş yapılıyor…", "Signing in…");
        if (request.AccessToken() is { Length: > 0 } token)
        {
            // The token is his also while his account cannot be read.
            (LoginConfiguration.AccessToken, LoginConfiguration.Email) = (token, user);
            // Comes after the token is set, because Remember reads it from LoginConfiguration.
            Remember(user, password, remember);
            yield return GetUserInfo();
            yield break;
        }
        // Reached only without a token. On the other path GetUserInfo puts up its own waiting
        // overlay and closes it.
        Overlay.DeActiveAll();
        // An answer from the server, even a refusal, rules out the offline way in. So does the
        // visitor giving up the wait.
        if (request.NotReached() && !Overlay.GivenUp && GetLoggedInUserInfoLocalFile(user, password))
            yield break;
        // After giving up, the form comes back without an error; otherwise the failed request
        // explains itself there.
        OpenLoginPanel();
        if (!Overlay.GivenUp)
            SignInPanel.SignIn.Refuse(request, Texts.Of(NotSignedIn));
    }

    static void Remember(string user, string password, bool remember)
    {
        // Passwords in Arabic letters are typed anew each time.
        remember &= !password.Any(letter => letter is >= '\u0600' and <= '\u06FF' or >= '\uFE70' and <= '\uFEFF');
        if (remember)
            RememberedLogin.Keep(user, password);
        else
            RememberedLogin.Forget();
        PreferenceStore.SetBool("RememberMe", remember);
        // The name and password are stored even when he is not to be remembered, as the offline
        // sign-in compares against SalesAccount.Stored. Only the token depends on the wish.
        SalesAccount.StoreSignIn(user, password, remember ? LoginConfiguration.AccessToken : null);
    }

    /// <summary>Asks who the token belongs to, and goes home.</summary>
    public IEnumerator GetUserInfo()
    {
        var request = LoginConfiguration.Client.Get(LoginConfiguration.CURRENT_USER);
        yield return Overlay.WaitFor(request, "Giriş yapılıyor…", "Signing in…");
        Overlay.DeActiveAll();
        // If the account cannot be read, LoggedIn is left as it was and the toast offers to run
        // this routine again. GoOn follows either way.
        if (Take(request.Result<CurrentUser>()))
        {
            SignInPanel.Clear();
            LogAccountActivityListAdd();
        }
        else
            Ui.Toast(
                Texts.Of("Hesabınız okunamadı. Şimdilik misafirsiniz.", "Your account could not be read. You are a guest for now."),
                "warning",
                error: true,
                Texts.Of("Yeniden dene", "Try again"),
                () => Run(GetUserInfo())
            );
        GoOn();
    }

    /// <summary>
    /// Returns false and changes nothing when there is no user. UserType becomes the first role,
    /// while the backend's own UserType only decides Customer: "0" gives false, anything else, null
    /// included, gives true.
    /// </summary>
    static bool Take(CurrentUser? user)
    {
        if (user is null)
            return false;
        Take(
            new LoggedUserInfo
            {
                UserID = user.Id,
                UserType = user.Roles?.FirstOrDefault(),
                Customer = user.UserType != "0",
                Email = user.Email,
                FirstName = user.FirstName,
                LastName = user.LastName,
                PhoneNumber = user.PhoneNumber,
            },
            offline: false
        );
        // Follows the other Take so that the new user is already in LoginConfiguration. The
        // offline path skips this step, since its user comes from LoggedUser.Read.
        LoggedUser.Keep();
        return true;
    }

    static void Take(LoggedUserInfo user, bool offline)
    {
        LoginConfiguration.UserID = user.UserID;
        // Without a role this is empty, and a showroom that needs an account then treats him like
        // a guest.
        LoginConfiguration.UserType = user.UserType ?? "";
        LoginConfiguration.Customer = user.Customer;
        LoginConfiguration.Email = user.Email;
        LoginConfiguration.FirstName = user.FirstName;
        LoginConfiguration.LastName = user.LastName;
        LoginConfiguration.PhoneNumber = user.PhoneNumber;
        (LoginConfiguration.LoggedIn, LoginConfiguration.LoggedInOffline) = (true, offline);
        // The list of whoever was here before is dropped ahead of loading this user's favourites.
        ProductManagement.FavoriteList = null;
        Favourites.Current.Load();
    }

    /// <summary>
    /// Lets the catalogue's last user in without a connection. Whoever signed in to the workspace since has another name.
    /// </summary>
    bool GetLoggedInUserInfoLocalFile(string name, string password)
    {
        // Name and password must equal the stored pair exactly, and a kept user must exist whose
        // email is that name, this time regardless of case. If one of these fails, nothing has
        // been changed yet.
        if (
            SalesAccount.Stored != (name, password)
            || LoggedUser.Read() is not { } user
            || !name.Equals(user.Email, StringComparison.OrdinalIgnoreCase)
        )
            return false;
        Take(user, offline: true);
        LogAccountActivityListAdd();
        SignInPanel.Clear();
        GoOn();
        return true;
    }

    /// <summary>
    /// Who has signed in to the workspace is known here as well, if the catalogue has an account for him. Otherwise he stays a guest.
    /// </summary>
    internal static IEnumerator TakeOverWorkspace()
    {
        // Held in a local so that it can be compared after the wait, when LoginConfiguration may
        // hold another token.
        var token = QVSConnectionPool.AccessToken;
        (LoginConfiguration.AccessToken, LoginConfiguration.Email) = (token, SalesAccount.User);
        var request = LoginConfiguration.Client.Get(LoginConfiguration.CURRENT_USER);
        yield return request;
        // Who has signed out meanwhile stays out.
        if (LoginConfiguration.AccessToken != token)
            yield break;
        if (Take(request.Result<CurrentUser>()))
            LogAccountActivityListAdd();
        else
            LoginConfiguration.AccessToken = "";
        // Listeners are told after a failure too, since the token has then been emptied.
        TellChange();
    }

    /// <summary>
    /// Reads the user from LoginConfiguration, so it has to run after Take. Without a report system
    /// nothing is added.
    /// </summary>
    static void LogAccountActivityListAdd() =>
        ReportSystem.instance?.logAccountActivityList.Add(
            new LogAccountActivity
            {
                UserId = LoginConfiguration.UserID,
                UserName = LoginConfiguration.Email,
                EventType = "Login",
                Source = "ANDROID",
                IsSucceed = true,
                Error = "",
                EventDate = DateTime.Now,
            }
        );
}
