/*
 * Checks the address typed for a new password, then refuses it at its field or starts the request
 * and hands it to Errands.
 */
using Venmora.Shell;

namespace Venmora.Workspace;

/// <summary>What the sign-in screen does for those who cannot sign in.</summary>
public sealed partial class LoginScript
{
    public void ForgetPassword()
    {
        var address = Screen.NewPassword.Address;
        // Trimmed first, so blanks alone count as empty.
        var email = address.Text.Trim();
        if (email.Length == 0)
            address.Refuse(Texts.Of("Lütfen e-mail adresinizi giriniz", "Please enter your e-mail address"));
        else if (!Contacts.IsMail(email))
            address.Refuse(Texts.Of("Bu bir e-posta adresi değil.", "This is not an e-mail address."));
        else
            Errands.Follow(Run(ProjectOperations.ForgetPassword(email)));
    }
}
