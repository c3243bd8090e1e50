/*
 * Builds the panel where a user enters the address for a password reset, and keeps hold of its
 * address field and notice. Make ties the send button to the recovery action of the SignInWays it
 * gets, and both the back link and Escape to the given callback; it sends nothing itself. The
 * panel starts hidden, and SignInScreen fills in address and message before it shows it.
 */
using Engine;

namespace Venmora.Shell;

/// <summary>"ForgetPasswordPanel": asks where to send a new password.</summary>
public sealed class NewPasswordForm : Component
{
    public required TextInput Address { get; init; }
    public required FormNotice Notice { get; init; }

    internal static SceneObject Make(SignInWays ways, Action back)
    {
        var mail = Ui.Input("EmailField", icon: "mail", height: Ui.Large).Keep(out TextInput address);
        var notice = FormNotice.Make(out var said);
        // The address is made mendable here, so a refusal beside it goes as soon as the user
        // types.
        return new SceneObject(
            "ForgetPasswordPanel",
            new NewPasswordForm { Address = address.Mendable(), Notice = said },
            new Column { Spacing = 16 },
            new TakesFocus(),
            new ClosesOnEscape { Close = back }
        )
        {
            Children =
            {
                Back.Make(back),
                Ui.Label("Headline", "", TextStyle.Headline).Says("Şifrenizi yenileyin", "Renew your password"),
                Ui.Label("Line", "", colour: Palette.Ink2, lines: 0)
                    .Says("E-posta adresinize yeni şifre için bir bağlantı göndeririz.", "We will mail you a link for a new password."),
                notice,
                Ui.Field("", mail).Says("E-posta", "E-mail"),
                Ui.Button("Send", "", ButtonKind.Primary, clicked: ways.RecoverPassword, height: Ui.Large)
                    .Says("Bağlantı gönder", "Send the link"),
            },
        }.Hidden();
    }
}
