using System.Collections;
using Engine;
using Venmora.Backend;
using Venmora.Shell;

namespace Venmora.Workspace;

/// <summary>What the sign-in screen does for those who cannot sign in.</summary>
public sealed partial class LoginScript
{
    public TextInput RecoveryMail { get; set; } = null!;
    public Text RecoveryMessage { get; set; } = null!;

    /// <summary>Good news above the form, until the next sign-in.</summary>
    public Text NoticeText { get; set; } = null!;

    public void Notice(string turkish, string english)
    {
        NoticeText.Content = Texts.Of(turkish, english);
        NoticeText.Object.Parent!.Shown = true;
    }

    public void ForgetPassword()
    {
        var email = RecoveryMail.Text.Trim();
        if (email.Length == 0) SayInRecovery(Texts.Of("Lütfen e-mail adresinizi giriniz", "Please enter your e-mail address"));
        else Run(SendPassword(email));
    }

    public void SayInRecovery(string text)
    {
        RecoveryMessage.Content = text;
        RecoveryMessage.Object.Shown = text.Length > 0;
    }

    IEnumerator SendPassword(string email)
    {
        SayInRecovery("");
        var request = ProjectOperations.ForgetPassword(email);
        yield return LoadingAndError.WaitFor(request, "Gönderiliyor…", "Sending…");
        // A request that fails is sent once more.
        if (request.Failed && !LoadingAndError.GivenUp) yield return LoadingAndError.WaitFor(request = ProjectOperations.ForgetPassword(email), "Gönderiliyor…", "Sending…");
        LoadingAndError.DeActiveAll();
        if (LoadingAndError.GivenUp) yield break;
        if (request.Failed)
        {
            SayInRecovery(Texts.Of($"Bağlantı gönderilemedi. Biraz sonra yeniden deneyin. ({request.Error})", $"The link was not sent. Try again in a while. ({request.Error})"));
            yield break;
        }
        Panels.CloseForgetPasswordPanel();
        Notice($"Yeni şifre için bağlantı {email} adresine gönderildi.", $"A link for a new password was sent to {email}.");
    }
}
