/*
 * Holds back an action until the user has signed in, through three dialogs: welcome, login and
 * register. Ask stores the headline and the action, then shows the welcome panel, which leads to
 * the two forms; each dialog closes the one before it, so a single panel field serves them all.
 * Both forms pass their steps to Begin, and a registration that succeeds goes on into the same
 * LoginToQVSSystem as a plain login. Only at its end are the token and the user stored, the dialog
 * closed and the stored action called.
 */
using System.Collections;
using Engine;
using Venmora.Backend;
using Venmora.Offers;
using Venmora.Shell;

namespace Venmora.SignInKit;

/// <summary>
/// Stands in front of the offer and of saving for who decorates without an account: he signs in or makes one, and the room stays as it is.
/// </summary>
public sealed class UserLoginRegisterScript(OfferSystem offers) : KVLogin
{
    /// <summary>
    /// The message in CreateNewUser spells this number out in both languages, so they have to
    /// change together.
    /// </summary>
    const int ShortestPassword = 6;

    /// <summary>
    /// Still refers to the last dialog after that one is destroyed, which is why its users ask
    /// Exists or OrNone first.
    /// </summary>
    SceneObject? panel;
    /// <summary>
    /// Filled through out parameters while a form is built. Each form replaces mail and password,
    /// but only the register form sets first, last and again, so these are null until it has been
    /// opened.
    /// </summary>
    TextInput first = null!,
        last = null!,
        mail = null!,
        password = null!,
        again = null!;
    FormNotice notice = null!;
    Button go = null!;
    /// <summary>
    /// Carries the address from one form to the other, since each form is built with new inputs.
    /// </summary>
    string typedMail = "";
    /// <summary>
    /// The sign-in or registration under way, kept so that Close can stop it.
    /// </summary>
    Routine? entering;
    (string Turkish, string English) purpose;
    Action goOn = () => { };

    /// <summary>The offer's button: whoever has signed in sees the offer at once.</summary>
    public void OpenRegistrationPanel()
    {
        // The warning panel comes before the sign-in, so nobody is asked for an account when
        // tekliflikUrunVarMi is false. Those who need not sign in skip that check here.
        if (!SalesAccount.MustSignIn)
            offers.ShowOffer();
        else if (!offers.tekliflikUrunVarMi)
            offers.OpenOfferWarningPanel();
        else
            Ask(("Teklif için giriş yapın", "Sign in for your offer"), offers.ShowOffer);
    }

    /// <param name="purpose">What he has to sign in for, as a headline.</param>
    /// <param name="then">What he wanted to do.</param>
    internal void Ask((string Turkish, string English) purpose, Action then)
    {
        (this.purpose, goOn) = (purpose, then);
        BackToWelcomePanel();
    }

    public void BackToWelcomePanel()
    {
        Close();
        panel = Object.World!.Interface.Dialog(
            "welcomePanel",
            460,
            Close,
            Ui.Label("Title", Texts.Of(purpose.Turkish, purpose.English), TextStyle.Title),
            Ui.Label(
                "Text",
                Texts.Of(
                    "Odanız olduğu gibi kalır. Hesabınız yoksa hemen oluşturabilirsiniz.",
                    "Your room stays as it is. If you have no account, you can make one now."
                ),
                colour: Palette.Ink2,
                lines: 0
            ),
            Ui.Gap(8),
            new SceneObject("Buttons", new Row { Spacing = 8, Justify = Align.End }).With(
                Ui.Button("Cancel", Texts.Of("Vazgeç", "Cancel"), clicked: Close),
                Ui.Button("Register", Texts.Of("Hesap oluştur", "Create an account"), clicked: GoToRegisterPanel),
                Ui.Button("Login", Texts.Of("Giriş yap", "Sign in"), ButtonKind.Primary, clicked: GoToLoginPanel)
            )
        );
    }

    public void GoToLoginPanel() =>
        Open(
            "loginPanel",
            Texts.Of("Giriş yapın", "Sign in"),
            Texts.Of("Giriş yap", "Sign in"),
            Login,
            Texts.Of("Hesap oluştur", "Create an account"),
            GoToRegisterPanel,
            Field("MailAddress", "E-posta ya da telefon", "E-mail or phone", out mail),
            Field("Password", "Şifre", "Password", out password, secret: true)
        );

    public void GoToRegisterPanel() =>
        Open(
            "registerPanel",
            Texts.Of("Hesap oluşturun", "Create an account"),
            Texts.Of("Kayıt ol", "Register"),
            CreateNewUser,
            Texts.Of("Hesabım var", "I have an account"),
            GoToLoginPanel,
            Beside(Field("FirstName", "Ad", "First name", out first), Field("LastName", "Soyad", "Last name", out last)),
            Field("MailAddress", "E-posta", "E-mail", out mail),
            Beside(
                Field("Password", "Şifre", "Password", out password, secret: true),
                Field("PasswordConfirmation", "Şifre tekrar", "Password again", out again, secret: true)
            )
        );

    static SceneObject Beside(params ReadOnlySpan<SceneObject> fields) =>
        new SceneObject("Fields", new Grid { Columns = 2, Spacing = 12 }).With(fields);

    static SceneObject Field(string name, string turkish, string english, out TextInput input, bool secret = false)
    {
        var field = Ui.Field(
            Texts.Of(turkish, english),
            (secret ? PasswordField.Make(name) : Ui.Input(name, height: Ui.Large)).Keep(out input)
        );
        input.Mendable();
        return field;
    }

    /// <summary>
    /// The caller's Field calls run before this body, as arguments are evaluated first. So mail
    /// already is the new form's input here, while panel is still the old dialog until Close has
    /// destroyed it.
    /// </summary>
    void Open(string name, string title, string act, Action clicked, string other, Action toOther, params ReadOnlySpan<SceneObject> fields)
    {
        Close();
        var ui = Object.World!.Interface;
        mail.Text = typedMail;
        mail.Changed += text => typedMail = text;
        panel = ui.Dialog(
            name,
            460,
            Close,
            [
                Ui.Label("Title", title, TextStyle.Title),
                FormNotice.Make(out notice),
                Ui.Gap(4),
                Ui.Column("Form", 14, fields),
                Ui.Gap(8),
                new SceneObject("Buttons", new Row { Spacing = 8 }).With(
                    Ui.Button("Other", other, ButtonKind.Quiet, clicked: toOther),
                    Ui.Space(),
                    Ui.Button("Cancel", Texts.Of("Vazgeç", "Cancel"), clicked: Close),
                    Ui.Button("Go", act, ButtonKind.Primary, clicked: clicked).Keep(out go)
                ),
            ]
        );
        panel.Add(new InputForm());
        // Typing starts in the first input: the address at login, the first name at registration.
        // First throws when there is none, so a form needs at least one text input.
        ui.Focus = panel.All<TextInput>().First().Object;
    }

    /// <summary>Whoever closes the panel does not want to sign in any more.</summary>
    public void Close()
    {
        // Both calls pass over null, so closing with nothing open is harmless. Switching forms
        // comes through here too and stops a sign-in that was started in the old one.
        entering?.Stop();
        panel.OrNone()?.Destroy();
    }

    /// <summary>
    /// Stops at the first check that fails, so one field at a time is refused: the address, then
    /// the length, then the confirmation. With "abc12" the length is refused, with "abc123" the
    /// confirmation is compared. Names and address are trimmed, the password goes as typed.
    /// </summary>
    public void CreateNewUser()
    {
        if (!Contacts.IsMail(mail.Text.Trim()))
            mail.Refuse(Texts.Of("Bu bir e-posta adresi değil.", "This is not an e-mail address."));
        else if (password.Text.Length < ShortestPassword)
            password.Refuse(Texts.Of("Şifreniz minimum 6 haneli olmalıdır.", "Your password must contain at least 6 characters"));
        else if (password.Text != again.Text)
            again.Refuse(Texts.Of("Şifreniz ve şifre onayınız uyuşmuyor.", "Password confirmation is not the same as your password."));
        else
            Begin(
                RegisterNewUser(
                    new User
                    {
                        name = first.Text.Trim(),
                        surname = last.Text.Trim(),
                        email = mail.Text.Trim(),
                        password = password.Text,
                    }
                )
            );
    }

    public void Login() => Begin(LoginToQVSSystem(AccountName.OfAny(mail.Text.Trim()), password.Text));

    /// <summary>A second press while one is on its way does nothing.</summary>
    void Begin(IEnumerator steps)
    {
        // The steps dropped here have sent nothing, although the caller has already created them:
        // an iterator's body starts only when it is first advanced.
        if (!go.Busy)
            entering = Errands.Follow(Run(Busy(steps)));
    }

    IEnumerator Busy(IEnumerator steps)
    {
        go.Busy = true;
        yield return steps;
        // After a successful sign-in the dialog and its button are gone; after a refusal the
        // button has to work again for another try.
        if (panel.Exists())
            go.Busy = false;
    }

    /// <summary>
    /// A server that was not reached gets its own message in place of the given words. TrimEnd
    /// removes the line break left by an empty refusal text: "An error has occurred\n" becomes "An
    /// error has occurred".
    /// </summary>
    void Refuse(HttpRequest request, string turkish, string english)
    {
        if (panel.Exists())
            notice.Say(request.NotReached() ? SignInForm.NoServer : Texts.Of(turkish, english).TrimEnd(), error: true);
    }

    IEnumerator RegisterNewUser(User user)
    {
        // Created outside the try, so that the finally block can hand this same request on, even
        // while it is still under way.
        var request = QVSConnectionPool.Register(user);
        try
        {
            yield return request;
            if (request.Failed)
                Refuse(
                    request,
                    $"Kayıt işleminde hata oluştu...\n{request.RefusalText()}",
                    $"An error has occurred\n{request.RefusalText()}"
                );
            else
                yield return LoginToQVSSystem(user.email!, user.password!);
        }
        finally
        {
            // The account may be made although he has closed the panel, or could not be signed in.
            if (QVSConnectionPool.AccessToken.Length == 0)
                Errands.Do(TellMade(request));
        }
    }

    /// <summary>
    /// Waits for the registration already sent instead of sending another, and says nothing if it
    /// failed. It needs no dialog, so it can finish after the panel is closed.
    /// </summary>
    static IEnumerator TellMade(HttpRequest registering)
    {
        yield return registering;
        if (!registering.Failed)
            World.Current.Interface.Toast(Texts.Of("Kayıt işlemi başarılı lütfen giriş yapın...", "Registration complete please login..."));
    }

    /// <summary>
    /// Takes two requests: the first yields a token, the second uses that token to read the user.
    /// The second has a client of its own because the shared token is not set yet. A failure in
    /// either leaves before the account is stored, so a token without a known user is dropped.
    /// </summary>
    IEnumerator LoginToQVSSystem(string username, string secret)
    {
        PreferenceStore.SetString("Status", "login");
        var request = QVSConnectionPool.Client.SignIn(username, secret);
        yield return request;
        // A missing token and an empty one both count as a failed sign-in.
        if (request.AccessToken() is not { Length: > 0 } token)
        {
            if (panel.Exists())
                notice.Say(
                    SignInForm.IsWrong(request)
                        ? Texts.Of("Kullanıcı adı ya da şifre hatalı.", "The user name or the password is wrong.")
                        : SignInForm.Trouble(request),
                    error: true
                );
            yield break;
        }
        // Nobody is signed in before it is known who he is: prices are for those who sell.
        var account = new BackendClient(() => QVS_URL.baseURL, () => token).Get(QVS_URL.CURRENT_USER);
        yield return account;
        if (account.Result<CurrentUser>() is not { } known)
        {
            Refuse(account, "Hesap bilgileri alınamadı. Yeniden deneyin.", "Your account could not be read. Try again.");
            yield break;
        }
        // The catalogue has the same user from now on, or none.
        if (!username.Equals(LoginConfiguration.Email, StringComparison.OrdinalIgnoreCase))
            LoginConfiguration.ResetLogin();
        SalesAccount.StoreSignIn(username, secret, token);
        // RegisterNewUser looks at this token in its finally block and, finding one, leaves out
        // the toast that asks for a login.
        QVSConnectionPool.AccessToken = token;
        SalesAccount.Take(known);
        Repository.Current.SkipScene = false;
        // Close stops the very routine that runs these lines. They still finish because no yield
        // follows; a step that waits would have to come before this call. The stored action comes
        // last and finds token and user in place.
        Close();
        Object.World!.Interface.Toast(Texts.Of("Giriş Yapıldı.", "Logged in."));
        goOn();
    }
}
