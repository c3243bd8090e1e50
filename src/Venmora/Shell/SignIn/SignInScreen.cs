/*
 * Joins the forms for signing in, registering and a new password into one screen, of which one
 * form is shown at a time. Make builds the forms with callbacks that lead back to this component,
 * then sets a head above and a foot below them. The whole starts hidden, with the sign-in form as
 * the one that will appear first. The Open methods all end in Show, and Clear and Accept reset
 * what the forms hold and say.
 */
using Engine;

namespace Venmora.Shell;

/// <summary>
/// "LoginScreen": signing in, with the ways to an account and to a new password. The workspace and the catalogue have one each.
/// </summary>
public sealed class SignInScreen : Component
{
    public required SignInForm SignIn { get; init; }
    public required RegisterForm Registration { get; init; }
    public required NewPasswordForm NewPassword { get; init; }

    internal static SceneObject Make(SignInWays ways, out SignInScreen screen)
    {
        // The callbacks below need the screen before it exists, and a lambda cannot capture an out
        // parameter. They capture this local instead, which is set before anybody can click.
        SignInScreen? made = null;
        // The name is read at the click, so whatever stands in the field by then is carried over
        // as the address.
        var signIn = SignInForm.Make(ways, () => made!.OpenRegister(), () => made!.OpenPasswordRecoveryPanel(made.SignIn.UserName.Text));
        var registration = RegisterForm.Make(ways, () => made!.OpenSignIn());
        var newPassword = NewPasswordForm.Make(ways, () => made!.OpenSignIn());
        screen = made = new SignInScreen
        {
            SignIn = signIn.Need<SignInForm>(),
            Registration = registration.Need<RegisterForm>(),
            NewPassword = newPassword.Need<NewPasswordForm>(),
        };
        var all = PictureBeside.Make("LoginScreen", Ui.Column("Forms", 0, signIn, registration, newPassword), made).Hidden();
        var column = all.Child("FormColumn")!;
        var head = new SceneObject("Head", new Row { Padding = new Insets(40, 24, 32, 0), Spacing = 12 })
        {
            Children = { new SceneObject("Mark", new Mark()), Ui.Label("Name", "Venmora", TextStyle.Title).Sized(grow: 1), ways.Language },
        };
        column.Children.Add(head);
        // The forms are in the column already, so the head is added at the end and then moved to
        // the front. The foot comes after this and stays last.
        head.Index = 0;
        column.Children.Add(
            new SceneObject("Foot", new Row { Padding = new Insets(40, 0, 40, 24), Spacing = 8 })
            {
                Children =
                {
                    Ui.Label("Version", $"V {typeof(SignInScreen).Assembly.GetName().Version?.ToString(3)}", TextStyle.Small, Palette.Ink3)
                        .Sized(grow: 1),
                    OnlineMark.Make(ways.AskServer, made.SignIn.Notice, made.Registration.Notice, made.NewPassword.Notice),
                },
            }
        );
        all.Rect.Fill();
        return all;
    }

    public void OpenSignIn() => Show(SignIn);

    public void OpenRegister() => Show(Registration);

    /// <param name="message">Why the user has come here.</param>
    public void OpenPasswordRecoveryPanel(string address, string message = "")
    {
        // Overwrites what was typed there before, even with an empty address.
        NewPassword.Address.Text = address;
        NewPassword.Notice.Say(message);
        Show(NewPassword);
    }

    /// <summary>Nothing of the last user stays but his name.</summary>
    public void Clear()
    {
        // The user name is left alone on purpose; the registration empties its own fields.
        SignIn.Password.Text = "";
        Registration.Clear();
        Accept();
    }

    /// <summary>Nothing is said any more of what was typed.</summary>
    public void Accept()
    {
        foreach (var input in (TextInput[])[SignIn.UserName, SignIn.Password, NewPassword.Address])
            input.Accept();
        SignIn.Notice.Close();
        // The registration form knows its own inputs, including whether there is a phone field, so
        // they are not listed here.
        Registration.Accept();
    }

    void Show(Component form)
    {
        // Compares by reference and sets all three, so showing one hides the others. A component
        // that is none of them would leave the screen without a form.
        foreach (var each in (Component[])[SignIn, Registration, NewPassword])
            each.Object.Shown = each == form;
    }
}
