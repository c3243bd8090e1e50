/*
 * Asks the backend to mail a link for a new password, and reports a failure within the recovery
 * panel or a success as a notice after closing it.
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
        var panels = PanelHandler.Current!;
        var login = panels.Need<LoginScript>();
        var overlay = login.LoadingAndError;
        login.SayInRecovery("");
        HttpRequest request;
        var tries = 0;
        do
        {
            // Each pass builds a new request. The first failure raises tries to 1 and repeats; the
            // second raises it to 2 and ends the loop. Giving up ends it before tries is counted.
            request = QVSConnectionPool.GenerateJsonRequest(QVS_URL.baseURL + QVS_URL.FORGOTPASSWORD, new ForgotPasswordDTO { Email = email }.ToJSON());
            yield return overlay.WaitFor(request, "Gönderiliyor…", "Sending…");
        } while (request.Failed && !overlay.GivenUp && ++tries < 2);
        overlay.DeActiveAll();
        // Giving up is no failure: the panel stays open and no message is written.
        if (overlay.GivenUp) yield break;
        if (request.Failed)
        {
            login.SayInRecovery(Texts.Of($"Bağlantı gönderilemedi. Biraz sonra yeniden deneyin. ({request.Error})", $"The link was not sent. Try again in a while. ({request.Error})"));
            yield break;
        }
        panels.CloseForgetPasswordPanel();
        login.Notice($"Yeni şifre için bağlantı {email} adresine gönderildi.", $"A link for a new password was sent to {email}.");
    }
}
