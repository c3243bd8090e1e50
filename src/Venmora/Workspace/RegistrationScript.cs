/*
 * Checks the sign-up form, sends the new account to the backend and shows how that ended.
 * CreateNewUser stops at the first thing that is wrong; only a form that passes starts the
 * RegisterNewUser coroutine. That one waits through the login script's LoadingAndError and then
 * ends silently, in the forgotten password panel, in an error message, or back at sign-in with the
 * e-mail filled in.
 */
using System.Collections;
using Engine;
using Venmora.Backend;
using Venmora.Shell;

namespace Venmora.Workspace;

/// <summary>Makes an account on the sales backend. The new user then signs in like everybody else.</summary>
public sealed class RegistrationScript : Component
{
    const int ShortestPassword = 6;

    public required LoginScript Login { get; init; }
    public required TextInput FirstName { get; init; }
    public required TextInput LastName { get; init; }
    public required TextInput Email { get; init; }
    public required TextInput Password { get; init; }
    public required TextInput PasswordAgain { get; init; }
    public required PlaceList City { get; init; }

    /// <summary>What has to be changed before the form can be sent; it stays until the next attempt.</summary>
    public required Text ErrorMessages { get; init; }

    /// <summary>
    /// The order of the checks decides which message is seen: length, then equality, then city. A
    /// password of 5 characters with no city chosen gets only the length message; 6 characters are
    /// enough.
    /// </summary>
    public void CreateNewUser()
    {
        // Both marks from the last attempt go first, since at most one of the two is set again
        // below.
        foreach (var field in (TextInput[])[Password, PasswordAgain]) field.Wrong = false;
        if (Password.Text.Length < ShortestPassword)
        {
            Password.Wrong = true;
            ShowErrorMessage("Şifreniz minimum 6 haneli olmalıdır.", "Your password needs at least 6 characters.");
        }
        else if (Password.Text != PasswordAgain.Text)
        {
            PasswordAgain.Wrong = true;
            ShowErrorMessage("Şifreniz ve şifre onayınız uyuşmuyor.", "The two passwords differ.");
        }
        else if (City.Id == 0) ShowErrorMessage("Şehir seçmeniz gerekmektedir.", "Please choose a city.");
        else Run(RegisterNewUser(new User { name = FirstName.Text, surname = LastName.Text, email = Email.Text, password = Password.Text, CityId = City.Id }));
    }

    void ShowErrorMessage(string turkish, string english)
    {
        ErrorMessages.Content = Texts.Of(turkish, english);
        ErrorMessages.Object.Shown = true;
    }

    IEnumerator RegisterNewUser(User user)
    {
        // The message of an earlier attempt would otherwise stay up beside the new request.
        ErrorMessages.Object.Shown = false;
        var request = QVSConnectionPool.Register(user);
        yield return Login.LoadingAndError.WaitFor(request, "Lütfen Bekleyiniz.", "Please Wait.");
        // Done before GivenUp is tested, so that it also happens when the wait was abandoned.
        Login.LoadingAndError.DeActiveAll();
        if (Login.LoadingAndError.GivenUp) yield break;
        var panels = Login.Need<PanelHandler>();
        var detail = request.RefusalText();
        // Tested ahead of Failed, so that this status leads to the password panel with the typed
        // e-mail and not to the general message.
        if (request.Status == 406) panels.OpenForgetPasswordPanel(user.email ?? "", detail);
        else if (request.Failed)
            ShowErrorMessage($"Kayıt işleminde hata oluştu...\n{detail}".TrimEnd(), $"An error has occurred\n{detail}".TrimEnd());
        else
        {
            // Filled in so that the new user need not type the address again to sign in.
            Login.UserName.Text = user.email ?? "";
            panels.CloseRegisterPanel();
            Login.Notice("Kayıt işlemi başarılı lütfen giriş yapın...", "Registration complete please login...");
        }
    }
}
