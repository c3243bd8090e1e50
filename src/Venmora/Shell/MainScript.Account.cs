/*
 * Handles registration, password recovery and signing out for the catalogue's main script, using
 * the forms of SignInPanel. Register and RecoverPassword check the input and mark the field at
 * fault; only input that passes starts a routine that sends the request. Those routines wait
 * behind Overlay, take it down on failure, and then put the answer on a field or in the form's
 * notice. Signing out goes through a question to BackToLogin, while Forget resets the panel and
 * tells the listeners of UserChanged.
 */
using System.Collections;
using Engine;
using Venmora.Backend;
using Venmora.Backend.Catalogue;
using Venmora.Browsing;
using Venmora.Workspace;

namespace Venmora.Shell;

/// <summary>New accounts, new passwords, and the way out.</summary>
public sealed partial class MainScript
{
    /// <summary>
    /// Numbers that Message turns into text, so they must agree with what it looks up.
    /// </summary>
    const int SendingPassword = 91, PasswordNotSent = 92, PasswordSent = 93, AddressUnknown = 94, AskTheStore = 95;
    const int NeitherMailNorPhone = 97, NoMailAddress = 98, PasswordsDiffer = 99, NoPhoneNumber = 100, Registered = 101, MailTaken = 102, PhoneTaken = 103, NotRegistered = 104;

    public void OpenRegisterPanel() => SignInPanel.OpenRegister();
    public void CloseRegisterPanel() => SignInPanel.OpenSignIn();
    public void OpenPasswordRecoveryPanel() => SignInPanel.OpenNewPassword(SignInPanel.SignIn.UserName.Text);
    public void ClosePasswordRecoveryPanel() => SignInPanel.OpenSignIn();

    public void Register()
    {
        // An old notice is closed first, so that it does not stand beside the result of this
        // attempt.
        var form = SignInPanel.Registration;
        form.Notice.Close();
        // Both are cleaned before the checks, so an address of blanks only counts as empty.
        var (mail, phone) = (form.Email.Text.Trim(), AccountName.Phone(form.Phone!.Text));
        // The first failing check reports and ends the chain, and the passwords are compared last.
        // One of mail and phone is enough. With a phone alone, Email carries the name
        // AccountName.Of makes from it, which PostRequest later recognises; with both, the mail
        // address is the account's name.
        if (mail.Length + phone.Length == 0) form.Email.Refuse(Message(NeitherMailNorPhone));
        else if (mail.Length > 0 && !ProjectOperations.IsMail(mail)) form.Email.Refuse(Message(NoMailAddress));
        else if (phone.Length > 0 && !AccountName.IsPhone(phone)) form.Phone.Refuse(Message(NoPhoneNumber));
        else if (form.PasswordFits(Message(PasswordsDiffer)))
            Run(PostRequest(new LoginCreateUserViewModel
            {
                Email = mail.Length > 0 ? mail : AccountName.Of(phone), PhoneNumber = phone.Length > 0 ? phone : ProjectOperations.NoPhone,
                Lang = PreferenceStore.GetString("Language"), FirstName = form.FirstName.Text.Trim(), LastName = form.LastName.Text.Trim(), Password = form.Password.Text
            }));
    }

    /// <summary>Makes the account and signs in to it.</summary>
    public IEnumerator PostRequest(LoginCreateUserViewModel user)
    {
        var form = SignInPanel.Registration;
        var request = LoginConfiguration.Register(user);
        yield return Overlay.WaitFor(request, "Hesabınız açılıyor…", "Creating your account…");
        if (!request.Failed)
        {
            Ui.Toast(Message(Registered));
            // Signs in with the same Email that was registered, which may be the name made from a
            // phone number.
            yield return SignIn(user.Email!, user.Password!, SignInPanel.SignIn.RememberMe!.On);
            yield break;
        }
        // The overlay goes down before the test for giving up, so it is gone in both cases.
        // Whoever gave up gets no error.
        Overlay.DeActiveAll();
        if (Overlay.GivenUp) yield break;
        // Status 406 is shown as a name already taken, on the field the name came from: an account
        // by phone marks the phone, any other the mail address. Other failures go to the notice,
        // where an unreached server comes first, then the server's own words if there are any,
        // then a general text.
        if (request.Status == 406 && AccountName.IsByPhone(user.Email!)) form.Phone!.Refuse(Message(PhoneTaken));
        else if (request.Status == 406) form.Email.Refuse(Message(MailTaken));
        else form.Notice.Say(request.NotReached() ? SignInForm.NoServer : request.RefusalText() is { Length: > 0 } why ? why : Message(NotRegistered), error: true);
    }

    public void RecoverPassword()
    {
        var address = SignInPanel.NewPassword.Address;
        var name = AccountName.Of(address.Text);
        // The order matters: a phone number gets its own advice before the mail check could refuse
        // it as a bad address. An empty field and a malformed address get the same message.
        if (address.Text.Trim().Length == 0) address.Refuse(Message(NoMailAddress));
        else if (AccountName.IsByPhone(name)) address.Refuse(Message(AskTheStore));
        else if (!ProjectOperations.IsMail(name)) address.Refuse(Message(NoMailAddress));
        else Run(ForgetPassword(name));
    }

    public IEnumerator ForgetPassword(string email)
    {
        var form = SignInPanel.NewPassword;
        form.Notice.Close();
        var request = CustomerAccounts.ForgetPassword(email);
        yield return Overlay.WaitFor(request, Message(SendingPassword), Message(SendingPassword));
        Overlay.DeActiveAll();
        if (Overlay.GivenUp) yield break;
        // Failure is tested first, so the result is read only from a request that succeeded.
        // Success alone is not enough: any text other than "True" marks the address as unknown.
        if (request.Failed) form.Notice.Say(request.NotReached() ? SignInForm.NoServer : Message(PasswordNotSent), error: true);
        else if (request.Result<string>() != "True") form.Address.Refuse(Message(AddressUnknown));
        else
        {
            // The user is led back to sign in, so the good news is said on that form and not on
            // the one being left.
            SignInPanel.OpenSignIn();
            SignInPanel.SignIn.Notice.Say(Message(PasswordSent));
        }
    }

    /// <summary>Signs out, or leads guests to the sign-in screen.</summary>
    public void LoginControl()
    {
        if (LoginConfiguration.LoggedIn) OpenLogoutPanel();
        else GoToLoginPanel();
    }

    public void OpenLogoutPanel() => Ui.Ask(Texts.Of("Oturum kapatılsın mı?", "Sign out?"), Texts.Of("Yeniden girmek için şifreniz gerekir.", "You will need your password to come back."),
        Texts.Of("Vazgeç", "Cancel"), Texts.Of("Oturumu kapat", "Sign out"), BackToLogin);

    public void BackToLogin()
    {
        // Signing out comes first, so the catalogue is opened with nobody signed in. If it is
        // already the current scene, it is not loaded again.
        SignOut.Everywhere(Object.World!);
        // From wherever it was asked for.
        if (Object.World!.SceneName != SceneNames.Catalogue) Object.World.OpenScene(SceneNames.Catalogue);
    }

    /// <summary>Nobody is signed in any more.</summary>
    internal void Forget()
    {
        // Listeners are told last, when the forms are already cleared and the login panel has been
        // opened.
        SignInPanel.Clear();
        OpenLoginPanel();
        UserChanged?.Invoke();
    }
}
