/*
 * Handles registration, password recovery and signing out for the home's canvas. Register and
 * RecoverPassword check the form first and then run a coroutine that waits for the server under
 * the overlay. The outcome goes back to the form as a refusal at a field or as a notice, unless
 * the visitor has given up waiting. Forget brings the screens back to their first state once
 * nobody is signed in.
 */
using System.Collections;
using Engine;
using Venmora.Backend;
using Venmora.Backend.Catalogue;
using Venmora.Shell;

namespace Venmora.Browsing;

/// <summary>New accounts, new passwords, and the way out.</summary>
public sealed partial class MainScript
{
    /// <summary>
    /// These are numbers of texts for Texts.Of, not codes from the server.
    /// </summary>
    const int SendingPassword = 91,
        PasswordNotSent = 92,
        PasswordSent = 93,
        AddressUnknown = 94,
        AskTheStore = 95;
    const int NoMailAddress = 98,
        PasswordsDiffer = 99,
        Registered = 101,
        MailTaken = 102,
        PhoneTaken = 103,
        NotRegistered = 104;

    public void OpenRegisterPanel() => SignInPanel.OpenRegister();

    public void Register()
    {
        var form = SignInPanel.Registration;
        form.Notice.Close();
        // Read stands before the condition so that the contact fields are checked even when the
        // passwords don't fit. The phone field exists because the scene builds the form with
        // ByPhone.
        var reached = ContactFields.Read(form.Email, form.Phone!);
        if (!form.PasswordFits(Texts.Of(PasswordsDiffer)) || reached is not { } contact)
            return;
        Errands.Follow(
            Run(
                PostRequest(
                    new LoginCreateUserViewModel
                    {
                        Email = contact.Email,
                        PhoneNumber = contact.Phone ?? Contacts.NoPhone,
                        Lang = PreferenceStore.GetString("Language"),
                        FirstName = form.FirstName.Text.Trim(),
                        LastName = form.LastName.Text.Trim(),
                        Password = form.Password.Text,
                    }
                )
            )
        );
    }

    /// <summary>Makes the account and signs in to it.</summary>
    public IEnumerator PostRequest(LoginCreateUserViewModel user)
    {
        var form = SignInPanel.Registration;
        var request = LoginConfiguration.Register(user);
        yield return Overlay.WaitFor(request, "Hesabınız açılıyor…", "Creating your account…");
        // A 406 means that the mail address or phone number already has an account. It is tested
        // apart from Failed, so that it never passes as success.
        var isTaken = request.Refuses(406);
        if (!request.Failed && !isTaken)
        {
            Ui.Toast(Texts.Of(Registered));
            // Shows what the visitor typed, the phone number if the mail field is blank. SignIn
            // below gets user.Email instead, which may be a name made from a phone number.
            SignInPanel.SignIn.UserName.Text = (form.Email.Text.Trim() is { Length: > 0 } mail ? mail : form.Phone!.Text).Trim();
            yield return SignIn(user.Email!, user.Password!, SignInPanel.SignIn.RememberMe!.On);
            yield break;
        }
        Overlay.DeActiveAll();
        if (Overlay.GivenUp)
            yield break;
        // A taken name is refused at the field it came from. Otherwise the notice says that the
        // server was not reached, or gives the server's own reason, or a general text if that is
        // empty.
        if (isTaken && AccountName.IsByPhone(user.Email!))
            form.Phone!.Refuse(Texts.Of(PhoneTaken));
        else if (isTaken)
            form.Email.Refuse(Texts.Of(MailTaken));
        else
            form.Notice.Say(
                request.NotReached() ? SignInForm.NoServer
                    : request.RefusalText() is { Length: > 0 } why ? why
                    : Texts.Of(NotRegistered),
                error: true
            );
    }

    public void RecoverPassword()
    {
        var address = SignInPanel.NewPassword.Address;
        var name = AccountName.Of(address.Text);
        // Text that has no @ and is no phone number is refused at once. A phone number is sent to
        // the store, and only a well-formed mail address reaches ForgetPassword.
        if (!address.Text.Contains('@') && !AccountName.IsPhone(AccountName.Phone(address.Text)))
            address.Refuse(Texts.Of(NoMailAddress));
        else if (AccountName.IsByPhone(name))
            address.Refuse(Texts.Of(AskTheStore));
        else if (!Contacts.IsMail(name))
            address.Refuse(Texts.Of(NoMailAddress));
        else
            Errands.Follow(Run(ForgetPassword(name)));
    }

    public IEnumerator ForgetPassword(string email)
    {
        var form = SignInPanel.NewPassword;
        form.Notice.Close();
        var request = CustomerAccounts.ForgetPassword(email);
        // The wait takes a text for each language, but Texts.Of has already chosen one, so it is
        // given twice.
        yield return Overlay.WaitFor(request, Texts.Of(SendingPassword), Texts.Of(SendingPassword));
        Overlay.DeActiveAll();
        if (Overlay.GivenUp)
            yield break;
        // A request can succeed and still answer that nothing was sent: anything but exactly
        // "True" counts as an unknown address.
        if (request.Failed)
            form.Notice.Say(request.NotReached() ? SignInForm.NoServer : Texts.Of(PasswordNotSent), error: true);
        else if (request.Result<string>() != "True")
            form.Address.Refuse(Texts.Of(AddressUnknown));
        else
        {
            // The address is carried over, and the message goes to the sign-in form because that
            // is the one now open.
            SignInPanel.SignIn.UserName.Text = form.Address.Text.Trim();
            SignInPanel.OpenSignIn();
            SignInPanel.SignIn.Notice.Say(Texts.Of(PasswordSent));
        }
    }

    /// <summary>Signs out, or leads guests to the sign-in screen.</summary>
    public void LoginControl()
    {
        if (LoginConfiguration.LoggedIn)
            OpenLogoutPanel();
        else
            LeaveFor("Login");
    }

    public void OpenLogoutPanel() =>
        Ui.Ask(
            Texts.Of("Oturum kapatılsın mı?", "Sign out?"),
            Texts.Of("Yeniden girmek için şifreniz gerekir.", "You will need your password to come back."),
            Texts.Of("Vazgeç", "Cancel"),
            Texts.Of("Oturumu kapat", "Sign out"),
            BackToLogin
        );

    /// <summary>
    /// Changes scene only when SignOut calls back, and not if the catalogue is already open.
    /// </summary>
    public void BackToLogin() => SignOut.WhenKept(Object.World!, () =>
        {
            // From wherever it was asked for.
            if (Object.World!.SceneName != SceneNames.Catalogue)
                Object.World.OpenScene(SceneNames.Catalogue);
        });

    /// <summary>Nobody is signed in any more.</summary>
    internal void Forget()
    {
        // Clear comes first, or it would wipe the user name that is filled in next.
        SignInPanel.Clear();
        // He may have signed in elsewhere, and the form still names the one before.
        SignInPanel.SignIn.UserName.Text = AccountName.Shown(SalesAccount.User) ?? "";
        // The next visitor begins at the beginning.
        (Showrooms.Page.Shown, Home.Shown) = (false, true);
        Showrooms.Page.Need<ScrollView>().Offset = Home.Need<ScrollView>().Offset = 0;
        Manager.sceneUserInterfaceScript?.ForgetVisitor();
        OpenLoginPanel();
        // Told last, so that whoever listens finds the pages already reset.
        TellChange();
    }
}
