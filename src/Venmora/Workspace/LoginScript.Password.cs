using Engine;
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
        else Run(ProjectOperations.ForgetPassword(email));
    }

    public void SayInRecovery(string text)
    {
        RecoveryMessage.Content = text;
        RecoveryMessage.Object.Shown = text.Length > 0;
    }
}
