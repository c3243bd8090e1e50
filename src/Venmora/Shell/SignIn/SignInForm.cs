/*
 * Builds the sign-in form and words the reasons why a sign-in failed. Make lays out name,
 * password, the ways in without an account and the link to registration, with texts and actions
 * from SignInWays; the request itself is made by those actions. Refuse then sorts the answer:
 * wrong credentials go beside a field, everything else into the notice. SignInAgain uses IsWrong
 * and Trouble as well, so a change to either also alters its dialog.
 */
using Engine;
using Venmora.Backend;

namespace Venmora.Shell;

/// <summary>"SignInForm": asks who the user is.</summary>
public sealed class SignInForm : Component
{
    public required TextInput UserName { get; init; }
    public required TextInput Password { get; init; }
    public required FormNotice Notice { get; init; }

    /// <summary>Absent where nobody is asked.</summary>
    public Toggle? RememberMe { get; init; }

    /// <summary>
    /// Worked out at each reading, so the text follows the language of that moment.
    /// </summary>
    internal static string NoServer =>
        Texts.Of(
            "Sunucuya ulaşılamadı. Bağlantınızı kontrol edip yeniden deneyin.",
            "The server cannot be reached. Check your connection and try again."
        );

    /// <summary>Says why somebody was not let in.</summary>
    /// <param name="wrong">What is said of a wrong name or password.</param>
    public void Refuse(HttpRequest request, string wrong)
    {
        // With an empty name the complaint stands at the name, otherwise at the password. The rest
        // goes through Trouble, whose last case is a request that did not fail and yet brought
        // nothing usable.
        if (IsWrong(request))
            (UserName.Text.Length == 0 ? UserName : Password).Refuse(wrong);
        else
            Notice.Say(Trouble(request), error: true);
    }

    /// <summary>
    /// Only these two statuses count as wrong credentials; a 403 or 500, for instance, ends up in
    /// Trouble.
    /// </summary>
    internal static bool IsWrong(HttpRequest request) => request.Status is 400 or 401;

    /// <summary>Why nobody was let in, although his name and password may be right.</summary>
    internal static string Trouble(HttpRequest request) =>
        request.NotReached() ? NoServer
        : request.IsFull() ? request.RefusalText()
        : request.Failed ? FailedRequest.Advice(reached: true)
        : Texts.Of(
            "Sunucudan anlaşılmayan bir yanıt geldi. Biraz sonra yeniden deneyin.",
            "The server's answer cannot be read. Try again in a while."
        );

    internal static SceneObject Make(SignInWays ways, Action register, Action forgotten)
    {
        var name = Ui.Input("UserName", icon: "user", height: Ui.Large).Keep(out TextInput user);
        var password = PasswordField.Make("Password").Keep(out TextInput secret);
        // Made in any case, but put into the form and into RememberMe only where the ways
        // remember. It starts ticked except in kiosk mode.
        var remember = Ui.Toggle("RememberMe", ToggleKind.Checkbox, " ", on: !ModuleConfiguration.KIOSK_Mod);
        var notice = FormNotice.Make(out var said);
        var form = new SignInForm
        {
            UserName = user.Mendable(),
            Password = secret.Mendable(),
            Notice = said,
            RememberMe = ways.Remembers ? remember.Child("RememberMe")!.Need<Toggle>() : null,
        };
        // The complaint about the password is about the name, too.
        user.Changed += _ => secret.Accept();
        // Has to be the same object that is added to the column below, since the name's Enter
        // handler calls it.
        var navigator = new InputNavigator();
        user.Submitted += () =>
        {
            // Enter after the name moves on to the next field while the password is empty; with a
            // password already there it signs in directly.
            if (secret.Text.Length == 0)
                navigator.ChangeInputField();
            else
                ways.SignIn();
        };

        var column = new SceneObject("SignInForm", form, new Column { Spacing = 16 }, new TakesFocus(), navigator, new InputForm())
        {
            Children =
            {
                Ui.Column(
                    "Title",
                    4,
                    Ui.Label("Headline", "", TextStyle.Headline with { Size = 30, Line = 40 }, lines: 0)
                        .Says(ways.Headline.Turkish, ways.Headline.English),
                    Ui.Label("Line", "", TextStyle.Large, Palette.Ink2, lines: 0).Says(ways.Line.Turkish, ways.Line.English)
                ),
                notice,
                Ui.Field("", name).Says(ways.Name.Turkish, ways.Name.English),
                Ui.Field("", password).Says("Şifre", "Password").With(Forgotten(forgotten)),
            },
        };
        // Added after the initial children because it is optional. The order of these additions is
        // the order in the column: checkbox, button, other ways, offline ways, demo accounts,
        // question.
        if (ways.Remembers)
            column.Children.Add(remember.Says("Bu bilgisayarda oturumu açık tut", "Stay signed in on this computer"));
        column.Children.Add(
            Ui.Button("SignIn", "", ButtonKind.Primary, clicked: ways.SignIn, height: Ui.Large).Says("Giriş yap", "Sign in")
        );
        var (accounts, question) = (DemoSignIns.Make(form), Question(register));
        column.With(ways.Others).With(ways.OthersOffline).With(accounts, question);
        // Everything fits into a low window.
        column.Add(new AdjustScreen { Arrange = shape => column.Child("Title/Line")!.Shown = shape != WindowShape.Small });
        // Shown is read once, here. Accounts that are hidden now stay out of the Online list, so
        // the change of connection does not deal with them.
        column.Add(new FollowsConnection { Online = accounts.Shown ? [accounts, question] : [question], Offline = ways.OthersOffline });
        return column;
    }

    /// <summary>Beside the password's label, but behind the password for the keyboard.</summary>
    static SceneObject Forgotten(Action clicked)
    {
        var link = Link.Make("Forgotten", "Şifremi unuttum", "Forgot password?", clicked);
        link.Rect.Free = true;
        link.Rect.Pin(1, 1);
        return link;
    }

    /// <summary>
    /// Returned as one object because Make needs it twice: in the column and in the Online list.
    /// </summary>
    static SceneObject Question(Action register) =>
        new("RegPanel", new Row { Spacing = 6, Justify = Align.Centre })
        {
            Children =
            {
                Ui.Label("Question", "", colour: Palette.Ink2).Says("Hesabınız yok mu?", "No account yet?"),
                Link.Make("Register", "Kayıt olun", "Register", register),
            },
        };
}
