/*
 * Connects the window's pages and the account events to what should follow. A click first passes
 * the page's response method, which goes back to a menu or, once the fields are valid, starts a
 * request with their contents. The answer arrives later in one of the On methods, which sets a
 * message, moves typed values on or empties them, and chooses the next LoginState. Failures go to
 * Refusals. Listen makes these connections and OnDestroyed must undo every one of them.
 */
using Engine;
using Venmora.Shell;

namespace Venmora.SignInKit;

/// <summary>What the window's buttons do, and what it does when the site has answered.</summary>
public sealed partial class KVLoginGUI
{
    const string RememberedUser = "username";

    /// <summary>
    /// All pages with buttons, so that OnDestroyed can release them in one loop. A new form has to
    /// be added here and in Listen.
    /// </summary>
    IEnumerable<TabbedServerDataCapturePage> AllPages =>
        [.. account_info.pages, login_challenge, registration_challenge, pass_reset_challenge, password_change_challenge];

    /// <summary>
    /// Meant to run once: a second call would add each handler again, and one click would be
    /// answered twice.
    /// </summary>
    void Listen()
    {
        foreach (var page in account_info.pages)
            page.onButtonClicked += AccountInfoButtonResponse;
        pass_reset_challenge.onButtonClicked += PasswordResetButtonResponse;
        password_change_challenge.onButtonClicked += PasswordChangeButtonResponse;
        registration_challenge.onButtonClicked += RegistrationButtonResponse;
        login_challenge.onButtonClicked += LoginButtonResponse;
        onRegistered += OnRegistered;
        onLoggedIn += OnLoggedIn;
        onLoggedOut += OnLoggedOut;
        onReset += OnReset;
        onAccountInfoReceived += OnAccountInfoReceived;
        onInfoUpdated += OnAccountInfoUpdated;
        onPasswordChanged += OnPasswordChanged;
        onResetFailed += Refusals.Tell;
        onAccountInfoFetchFailed += Refusals.Tell;
        onInfoUpdateFail += Refusals.Tell;
        onPasswordChangeFail += Refusals.Tell;
    }

    protected override void OnDestroyed()
    {
        // The pages belong to this window, so their handlers are dropped altogether. The events
        // below are left one by one, which keeps the handlers that others have added.
        foreach (var page in AllPages)
            page.onButtonClicked = null;
        onRegistered -= OnRegistered;
        onLoggedIn -= OnLoggedIn;
        onLoggedOut -= OnLoggedOut;
        onReset -= OnReset;
        onAccountInfoReceived -= OnAccountInfoReceived;
        onInfoUpdated -= OnAccountInfoUpdated;
        onPasswordChanged -= OnPasswordChanged;
        onResetFailed -= Refusals.Tell;
        onAccountInfoFetchFailed -= Refusals.Tell;
        onInfoUpdateFail -= Refusals.Tell;
        onPasswordChangeFail -= Refusals.Tell;
    }

    public void LoginButtonResponse(string page, string button)
    {
        // While a request is under way clicks do nothing, so a double click cannot send a second
        // one. The other responses begin the same way.
        if (WPServer.IsContacting)
            return;
        if (button == "Geri")
            LoginState = KVLStates.LoginMenu;
        // Who has only forgotten a field is not told that his data are wrong.
        else if (button == "Giriş Yap" && login_challenge.ValidateChallengeData())
            AttemptToLogin(login_challenge.ChallengeToCMLData());
    }

    public void RegistrationButtonResponse(string page, string button)
    {
        if (WPServer.IsContacting)
            return;
        if (button == "Geri")
            LoginState = KVLStates.LoginMenu;
        // A mistyped password would become that of the account.
        else if (button == "Kayıt Ol" && registration_challenge.ValidateChallengeData())
            RegisterAccount(registration_challenge.ChallengeToCMLData());
    }

    public void AccountInfoButtonResponse(string page, string button)
    {
        if (WPServer.IsContacting)
            return;
        // Leaves the page without asking the site. Update checks the fields of both tabs, not only
        // those of the visible one.
        if (button == "Cancel")
            LoginState = KVLStates.AccountMenu;
        else if (button == "Update" && account_info.AllFieldsAreValid())
            UpdatePersonalInfo(account_info.ChallengeToCMLData());
    }

    public void PasswordChangeButtonResponse(string page, string button)
    {
        if (WPServer.IsContacting)
            return;
        if (button == "Cancel")
            LoginState = KVLStates.AccountMenu;
        else if (button == "Continue" && password_change_challenge.ValidateChallengeData())
            ChangePassword(password_change_challenge.ChallengeToCMLData());
    }

    public void PasswordResetButtonResponse(string page, string button)
    {
        if (WPServer.IsContacting)
            return;
        // The order matters: fields are validated before the test for two empty ones. A name of
        // five letters without an address gives 5 + 0 and goes on; 0 + 0 only brings the warning.
        if (button == "Cancel")
            LoginState = KVLStates.LoginMenu;
        else if (button != "Reset" || !pass_reset_challenge.ValidateChallengeData())
            return;
        else if (pass_reset_challenge.Entries[0].value.Length + pass_reset_challenge.Entries[1].value.Length == 0)
            StatusMessage.Warn(
                Texts.Of("Kullanıcı adınızı ya da e-posta adresinizi yazın.", "Please enter either your user name or your e-mail address.")
            );
        else
            ResetPassword(pass_reset_challenge.ChallengeToCMLData(allow_empty: false));
    }

    public void LogMeOut()
    {
        if (!WPServer.IsContacting)
            LogOut();
    }

    public void OnLoggedIn(CML document)
    {
        var (name, password) = (login_challenge.Entries[0], login_challenge.Entries[1]);
        // Nothing was typed by who came in with the cookie of an earlier time.
        if (password.value.Length > 0)
            StatusMessage.Message = Texts.Of("Web sitesi hesabınıza giriş yaptınız.", "You are signed in to your website account.");
        // Stored only if the user wants to be remembered and has typed a password. Signing in by
        // cookie leaves what was stored earlier as it is, instead of overwriting it with nothing.
        if (attempt_auto_login && password.value.Length > 0)
        {
            DataFolder.Current.Values.Set(RememberedUser, name.value);
            PreferenceStoreSecrets.Set(Password, password.value);
        }
        // Emptied only now, since the steps above still need it.
        password.value = "";
        displayArea.Deactivate(force: false);
        if (destroy_window_on_login)
            Object.Destroy();
    }

    /// <summary>
    /// Switching off deletes the stored name and password at once. Switching on stores neither;
    /// that waits for the next sign-in with a typed password, in OnLoggedIn.
    /// </summary>
    void Remember(bool user)
    {
        attempt_auto_login = user;
        Need<MyLoginSystem>().RememberMe();
        if (user)
            return;
        DataFolder.Current.Values.Delete(RememberedUser);
        PreferenceStoreSecrets.Delete(Password);
        KVCookie.StoreCookie();
    }

    void FillInRemembered()
    {
        if (!attempt_auto_login)
            return;
        login_challenge.Entries[0].value = DataFolder.Current.Values.GetText(RememberedUser);
        // A missing password becomes an empty text, because the length of the value is read later.
        login_challenge.Entries[1].value = PreferenceStoreSecrets.Get(Password) ?? "";
    }

    public void OnLoggedOut(CML document)
    {
        // Without a last user the English text would begin with ", you have"; the trim removes the
        // comma and the space, and in Turkish the leading space.
        StatusMessage.Message = Texts.Of($"{LastUser} oturumunuz sona erdi.", $"{LastUser}, you have signed out.").TrimStart(' ', ',');
        Object.Destroy();
        Object.World!.OpenScene(0);
    }

    public void OnReset(CML document)
    {
        StatusMessage.Message = Texts.Of(
            "Böyle bir hesap varsa yeni şifre için e-posta adresine bir bağlantı gönderildi.",
            "If there is such an account, a link for a new password is on its way to its e-mail address."
        );
        // Back to the menu, with the fields emptied for the next time.
        LoginState = KVLStates.LoginMenu;
        foreach (var entry in pass_reset_challenge.Entries)
            entry.value = "";
    }

    /// <summary>
    /// Each field takes the value that the first node has under its serverfield, and an empty text
    /// if the site sent none. The document must have at least one node.
    /// </summary>
    public void OnAccountInfoReceived(CML document)
    {
        foreach (var entry in account_info.pages.SelectMany(page => page.Entries))
            entry.value = document.First![entry.serverfield];
        // Only from the menu: an answer that comes after the user has gone elsewhere fills the
        // fields but does not pull him back.
        if (LoginState == KVLStates.AccountMenu)
            LoginState = KVLStates.AccountInfo;
    }

    /// <summary>The site has ended all sessions, and this device ends its own.</summary>
    public void OnPasswordChanged(CML document)
    {
        // Signing out comes first, so that the message below replaces any that was set during it.
        LogOut();
        StatusMessage.Message = Texts.Of(
            "Şifreniz değişti. Yeni şifrenizle giriş yapın.",
            "Your password has changed. Sign in with the new one."
        );
    }

    public void OnRegistered(CML document)
    {
        StatusMessage.Message = Texts.Of("Kayıt başarılı.", "You are registered.");
        // Name and password move to the sign-in form before the loop empties the registration. The
        // form then opens filled in, and the user has only to confirm.
        var (typed, signIn) = (registration_challenge.Entries, login_challenge.Entries);
        (signIn[0].value, signIn[1].value) = (typed[0].value, typed[1].value);
        foreach (var entry in typed)
            entry.value = "";
        LoginState = KVLStates.LoginChallenge;
    }

    public void OnAccountInfoUpdated(CML document)
    {
        // Places 2 and 3 of the first tab are nickname and display name. They are taken from the
        // form, so the window shows the new names without fetching the details again.
        var entries = account_info.pages[0].Entries;
        (nickname, display_name) = (entries[2].value, entries[3].value);
        LoginState = KVLStates.AccountMenu;
    }
}
