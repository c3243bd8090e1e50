/*
 * Asks the last user for his password when the session has ended, and hands the new token to the
 * caller. Ask is a coroutine: it ends at once when no name is stored, shows a mere toast when this
 * token was declined before, and otherwise opens a dialog and waits until that is gone. The button
 * and the Enter key start SignIn as a second coroutine on the owner. Both share the dialog,
 * password, notice and go fields; destroying the dialog, after success or Decline, is what lets
 * Ask finish.
 */
using System.Collections;
using Engine;
using Venmora.Backend;

namespace Venmora.Shell;

/// <summary>Tells the user that his session has ended, and lets him go on where he is with his password.</summary>
sealed class SignInAgain(Component owner)
{
    /// <summary>
    /// Ask replaces these four for each dialog it opens, and SignIn works on whatever they hold
    /// then.
    /// </summary>
    SceneObject? dialog;
    TextInput password = new();
    FormNotice notice = new();
    Button go = new();

    /// <summary>The token after which he did not want to sign in again.</summary>
    string declined = "";

    /// <param name="take">Gets the new token.</param>
    public IEnumerator Ask(Action<string> take)
    {
        var ui = owner.Object.World!.Interface;
        if (PreferenceStore.GetString("LastLoginUser") is not { Length: > 0 } user)
            yield break;
        // The refusal counts for one token only: once the token is another, the dialog opens
        // again.
        if (declined == QVSConnectionPool.AccessToken)
        {
            ui.Toast(
                Texts.Of("Oturumunuz sona erdi.", "Your session has ended."),
                "info",
                action: Texts.Of("Giriş yap", "Sign in"),
                act: () =>
                {
                    // Without this the new Ask would find the same token declined and show only
                    // another toast.
                    declined = "";
                    owner.Run(Ask(take));
                }
            );
            yield break;
        }
        void Begin() => owner.Run(SignIn(user, take));
        var field = PasswordField.Make("Password").Keep(out password);
        password.Mendable().Submitted += Begin;
        dialog = ui.Dialog(
            "SignInAgain",
            420,
            Decline,
            Ui.Label("Title", Texts.Of("Oturumunuz sona erdi", "Your session has ended"), TextStyle.Title, lines: 0),
            Ui.Label(
                "Text",
                Texts.Of(
                    $"{AccountName.Shown(user)} hesabının şifresiyle kaldığınız yerden devam edebilirsiniz.",
                    $"With the password of {AccountName.Shown(user)} you can go on where you are."
                ),
                colour: Palette.Ink2,
                lines: 0
            ),
            FormNotice.Make(out notice),
            Ui.Gap(4),
            Ui.Field(Texts.Of("Şifre", "Password"), field),
            Ui.Gap(8),
            new SceneObject("Buttons", new Row { Spacing = 8, Justify = Align.End }).With(
                Ui.Button("Cancel", Texts.Of("Sonra", "Later"), clicked: Decline),
                Ui.Button("Go", Texts.Of("Giriş yap", "Sign in"), ButtonKind.Primary, clicked: Begin).Keep(out go)
            )
        );
        dialog.Need<Dialog>().OutlivesScene = true;
        ui.Focus = password.Object;
        // Ask keeps running while the dialog stands, so whoever waits for it goes on only after
        // that.
        while (dialog.Exists())
            yield return null;
    }

    void Decline()
    {
        declined = QVSConnectionPool.AccessToken;
        dialog!.Destroy();
    }

    IEnumerator SignIn(string user, Action<string> take)
    {
        // Enter can be pressed again while a request is under way; the second run ends here.
        if (go.Busy)
            yield break;
        go.Busy = true;
        // The password is held in a local because the field can change during the wait, and what
        // is stored must be what was sent.
        var (typed, request) = (password.Text, QVSConnectionPool.Client.SignIn(user, password.Text));
        yield return request;
        // The user may have declined meanwhile. The answer is then dropped, and no token is stored
        // or handed on.
        if (!dialog.Exists())
            yield break;
        go.Busy = false;
        if (request.AccessToken() is { Length: > 0 } token)
        {
            // A token is stored only if one was stored before. Otherwise null goes in, and
            // somebody who chose not to stay signed in is still asked at the next start.
            SalesAccount.StoreSignIn(user, typed, PreferenceStore.HasKey("AccessToken") ? token : null);
            take(token);
            dialog.Destroy();
        }
        else if (SignInForm.IsWrong(request))
            password.Refuse(Texts.Of("Şifre hatalı.", "The password is wrong."));
        else
            notice.Say(SignInForm.Trouble(request), error: true);
    }
}
