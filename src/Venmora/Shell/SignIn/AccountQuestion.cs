/*
 * Opens a dialog that offers to cancel, register or sign in. Each button closes the dialog, and
 * the last two then run the action the caller gave for them.
 */
using Engine;

namespace Venmora.Shell;

/// <summary>Stands in front of what a guest needs an account for.</summary>
static class AccountQuestion
{
    public static SceneObject Ask(Interface ui, string name, string title, string text, Action register, Action signIn)
    {
        // Declared before the dialog exists because the handlers passed to it capture this
        // variable; it is filled in by the return statement.
        SceneObject? question = null;
        void Close() => question.OrNone()?.Destroy();
        Action Closing(Action act) =>
            () =>
            {
                // Closes first, so that whatever act opens does not share the screen with the
                // question.
                Close();
                act();
            };
        return question = ui.Dialog(
            name,
            480,
            Close,
            Ui.Label("Title", title, new TextStyle(18, 26, 600), lines: 0),
            Ui.Label("Text", text, colour: Palette.Ink2, lines: 0),
            Ui.Gap(8),
            FormPanel.Buttons(
                Ui.Button("Cancel", Texts.Of("Vazgeç", "Cancel"), ButtonKind.Quiet, clicked: Close),
                Ui.Button("Register", Texts.Of("Kayıt ol", "Register"), clicked: Closing(register)),
                Ui.Button("SignIn", Texts.Of("Giriş yap", "Sign in"), ButtonKind.Primary, clicked: Closing(signIn))
            )
        );
    }
}
