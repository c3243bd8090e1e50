/*
 * Builds the hidden form that asks for an e-mail address and connects it to LoginScript. Send
 * calls ForgetPassword there, which reads the address from RecoveryMail and answers an empty one
 * through RecoveryMessage. Both must therefore be assigned before the button can be used. The back
 * button and Escape close it through the same method.
 */
using Engine;
using Venmora.Shell;

namespace Venmora.Workspace;

/// <summary>"ForgetPasswordPanel": asks where to send a new password.</summary>
static class ForgetPasswordPanel
{
    public static SceneObject Make(WorkspaceParts parts)
    {
        var (login, panels) = (parts.Login, parts.Panels);
        var mail = Ui.Input("EmailField", icon: "mail", height: Ui.Large).Keep(out TextInput address);
        // Stays hidden until SayInRecovery gives it text, and an empty text hides it again.
        var error = Ui.Label("ErrorPasswordRecovery", "", colour: Palette.Danger, lines: 0).Keep(out Text message).Hidden();
        (login.RecoveryMail, login.RecoveryMessage) = (address, message);
        return panels.ForgetPasswordPanel = new SceneObject("ForgetPasswordPanel", new Column { Spacing = 16 }, new TakesFocus(),
            new ClosesOnEscape { Close = panels.CloseForgetPasswordPanel })
        {
            Children =
            {
                Back.Make(panels.CloseForgetPasswordPanel),
                Ui.Label("Headline", "", TextStyle.Headline).Says("Şifrenizi yenileyin", "Renew your password"),
                Ui.Label("Line", "", colour: Palette.Ink2, lines: 0).Says("E-posta adresinize yeni şifre için bir bağlantı göndeririz.", "We will mail you a link for a new password."),
                Ui.Field("", mail).Says("E-posta", "E-mail"), error,
                Ui.Button("Send", "", ButtonKind.Primary, clicked: login.ForgetPassword, height: Ui.Large).Says("Bağlantı gönder", "Send the link")
            }
        }.Hidden();
    }
}
