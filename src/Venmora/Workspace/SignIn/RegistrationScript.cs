/*
 * Checks the registration form, sends the new account to the sales backend and turns the answer
 * into what the user sees next. CreateNewUser validates and, when nothing is wrong, starts the
 * routine RegisterNewUser, which waits behind the loading overlay and then branches on the reply.
 * A reply leads to password recovery, to a notice in the form, or to the sign-in form already
 * filled in. Login must have its Screen by then, since two of these ways go through it.
 */
using System.Collections;
using Engine;
using Venmora.Backend;
using Venmora.Shell;

namespace Venmora.Workspace;

/// <summary>Makes an account on the sales backend. The new user then finds the form filled in.</summary>
public sealed class RegistrationScript : Component
{
    public required LoginScript Login { get; init; }
    public required PlaceList City { get; init; }

    RegisterForm Form => Need<RegisterForm>();

    /// <summary>
    /// The complaint about a missing city goes as soon as one is chosen, without waiting for the
    /// next press.
    /// </summary>
    protected override void OnCreated() => City.Chosen += () => CityField.Error = "";

    /// <summary>
    /// Looked up through the list's parent, so the list has to stay directly inside its field.
    /// </summary>
    Field CityField => City.Object.Parent!.Need<Field>();

    public void CreateNewUser()
    {
        Form.Notice.Close();
        var isMail = Contacts.IsMail(Form.Email.Text.Trim());
        if (!isMail)
            Form.Email.Refuse(Texts.Of("Bu bir e-posta adresi değil.", "This is not an e-mail address."));
        // Asked before any branch, so one press shows a bad address and differing passwords
        // together; inside the condition below, a bad address would hide the second complaint.
        var passwordFits = Form.PasswordFits(Texts.Of("Şifreniz ve şifre onayınız uyuşmuyor.", "The two passwords differ."));
        // Id 0 means that no city is chosen, which is refused unless the list has HasNone set;
        // then 0 is sent as the CityId.
        if (City is { Id: 0, HasNone: false })
            CityField.Error = Texts.Of("Şehir seçmeniz gerekmektedir.", "Please choose a city.");
        else if (isMail && passwordFits)
            Errands.Follow(
                Run(
                    RegisterNewUser(
                        new User
                        {
                            name = Form.FirstName.Text,
                            surname = Form.LastName.Text,
                            email = Form.Email.Text.Trim(),
                            password = Form.Password.Text,
                            CityId = City.Id,
                        }
                    )
                )
            );
    }

    IEnumerator RegisterNewUser(User user)
    {
        var request = QVSConnectionPool.Register(user);
        yield return Login.LoadingAndError.WaitFor(request, "Lütfen Bekleyiniz.", "Please Wait.");
        Login.LoadingAndError.DeActiveAll();
        // Whoever gave up waiting gets no message, and the form keeps what was typed, since only
        // success clears it.
        if (Login.LoadingAndError.GivenUp)
            yield break;
        var detail = request.RefusalText();
        // Status 406 opens password recovery with the same address and the server's words. It and
        // the unreached server are asked about before the general Failed, which has only a general
        // text.
        if (request.Refuses(406))
            Login.Screen.OpenPasswordRecoveryPanel(user.email ?? "", detail);
        else if (request.NotReached())
            Form.Notice.Say(SignInForm.NoServer, error: true);
        else if (request.Failed)
            Form.Notice.Say(
                Texts.Of($"Kayıt işleminde hata oluştu...\n{detail}", $"An error has occurred\n{detail}").TrimEnd(),
                error: true
            );
        else
        {
            // The form can be emptied first because the address and password below come from the
            // user object, not from the inputs.
            Form.Clear();
            // One press is all that is left to do.
            (Login.Screen.SignIn.UserName.Text, Login.Screen.SignIn.Password.Text) = (user.email ?? "", user.password ?? "");
            Login.Screen.OpenSignIn();
            Login.Screen.SignIn.Notice.Say(
                Texts.Of("Kayıt işlemi başarılı lütfen giriş yapın...", "Registration complete please login...")
            );
        }
    }
}
