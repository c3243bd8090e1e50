/*
 * Asks the backend to mail a link for a new password, and reports the outcome on the sign-in
 * screens. Failures are told on the new-password form, which stays open; success leads back to the
 * sign-in form with a notice there. The overlay covers the sending, and giving up ends it without
 * a message.
 */
using System.Collections;
using Engine;
using Venmora.Backend;
using Venmora.Shell;

namespace Venmora.Workspace;

public static partial class ProjectOperations
{
    /// <summary>Has a link for a new password mailed. A request that fails is sent once more.</summary>
    public static IEnumerator ForgetPassword(string email)
    {
        var login = PanelHandler.Current!.Need<LoginScript>();
        var (overlay, screen) = (login.LoadingAndError, login.Screen);
        screen.NewPassword.Notice.Close();
        HttpRequest request;
        var tries = 0;
        // A new request is built for each try. After the first failure tries becomes 1 and the
        // loop repeats; after the second it becomes 2 and the loop ends.
        do
        {
            request = QVSConnectionPool.GenerateJsonRequest(
                QVS_URL.baseURL + QVS_URL.FORGOTPASSWORD,
                new ForgotPasswordDTO { Email = email }.ToJSON()
            );
            yield return overlay.WaitFor(request, "Gönderiliyor…", "Sending…");
        } while (request.Failed && !overlay.GivenUp && ++tries < 2);
        overlay.DeActiveAll();
        if (overlay.GivenUp)
            yield break;
        // A server that was not reached gets the sign-in form's wording; another failure shows its
        // error text.
        if (request.Failed)
        {
            screen.NewPassword.Notice.Say(
                request.NotReached()
                    ? SignInForm.NoServer
                    : Texts.Of(
                        $"Bağlantı gönderilemedi. Biraz sonra yeniden deneyin. ({request.Error})",
                        $"The link was not sent. Try again in a while. ({request.Error})"
                    ),
                error: true
            );
            yield break;
        }
        screen.OpenSignIn();
        // The answer is the same for an address that nobody has registered.
        screen.SignIn.Notice.Say(
            Texts.Of(
                $"{email} adresiyle bir hesap varsa yeni şifre bağlantısı gönderildi.",
                $"If {email} has an account, a link for a new password has been sent there."
            )
        );
    }
}
