using Engine;
using Venmora.Shell;

namespace Venmora.Workspace;

/// <summary>The screen "LoginScreen": the form beside a room of the house.</summary>
static class SignInPanel
{
    public static SceneObject Make(WorkspaceParts parts)
    {
        var screen = parts.Panels.LoginScreen = Ui.Column("LoginScreen", 16,
            Ui.Label("Title", "", TextStyle.Headline).Says("Satış alanına giriş", "Sign in to the sales workspace"),
            Ui.Input("UserName", height: Ui.Large).Keep(out TextInput name), Ui.Input("Password", height: Ui.Large, password: true).Keep(out TextInput password),
            Ui.Label("Version", "").Keep(out Text version));
        (parts.Login.UserName, parts.Login.Password, parts.Login.VersionText) = (name, password, version);
        screen.Rect.Fill();
        return screen;
    }
}
