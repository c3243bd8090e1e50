/*
 * Builds "LoginScreen": the forms for signing in, registering and a forgotten password share one
 * column beside a picture, with a head above them and a foot below. While building, it hands
 * LoginScript and PanelHandler the parts they work with later, such as the inputs, the notice's
 * text, the version label and the screen itself. FollowsConnection then keeps the sign-in form in
 * step with the network, swapping the online offers for the projects on this device.
 */
using Engine;
using Venmora.Shell;

namespace Venmora.Workspace;

/// <summary>"LoginScreen": signing in, with the ways to an account and to a new password.</summary>
static class SignInPanel
{
    public static SceneObject Make(WorkspaceParts parts)
    {
        var forms = Ui.Column("Forms", 0, Form(parts), RegisterPanel.Make(parts), ForgetPasswordPanel.Make(parts));
        // Starts hidden and is handed to the panels, through which it can be reached later.
        var screen = parts.Panels.LoginScreen = PictureBeside.Make("LoginScreen", forms).Hidden();
        // PictureBeside has to supply a child of exactly this name; the head and foot are added to
        // it and would fail without it.
        var column = screen.Child("FormColumn")!;
        column.Children.Add(Foot(parts));
        var head = Head();
        column.Children.Add(head);
        // The column already holds the forms and the foot, so the head is added last and then
        // moved to the front. The order becomes head, forms, foot.
        head.Index = 0;
        screen.Rect.Fill();
        return screen;
    }

    static SceneObject Head() => new("Head", new Row { Padding = new Insets(40, 24, 32, 0), Spacing = 12 })
    {
        Children = { new SceneObject("Mark", new Mark()), Ui.Label("Name", "Venmora", TextStyle.Title).Sized(grow: 1), SalesLanguages.Menu() }
    };

    static SceneObject Foot(WorkspaceParts parts)
    {
        var foot = new SceneObject("Foot", new Row { Padding = new Insets(40, 0, 40, 24), Spacing = 8 })
        {
            Children = { Ui.Label("Version", "", TextStyle.Small, Palette.Ink3).Sized(grow: 1).Keep(out Text version), OnlineMark.Make() }
        };
        // The label is made empty, and its text is left to whoever writes to VersionText.
        parts.Login.VersionText = version;
        return foot;
    }

    static SceneObject Form(WorkspaceParts parts)
    {
        var (login, panels) = (parts.Login, parts.Panels);
        var name = Ui.Input("UserName", icon: "mail", height: Ui.Large).Keep(out TextInput user);
        var password = PasswordField.Make("Password").Keep(out TextInput secret);
        (login.UserName, login.Password) = (user, secret);
        // Typing takes back the mark of a wrong entry, for the field typed in only: each pass of
        // the loop has its own variable, so each handler keeps its own field.
        foreach (var field in (TextInput[])[user, secret]) field.Changed += _ => field.Wrong = false;
        var navigator = new InputNavigator();
        // Submitting the name moves on to the password while that is empty. If a password is
        // already there, the same key signs in at once.
        user.Submitted += () =>
        {
            if (secret.Text.Length == 0) navigator.ChangeInputField();
            else login.Login();
        };

        var accounts = DemoSignIns.Make(parts);
        var register = new SceneObject("RegPanel", new Row { Spacing = 6, Justify = Align.Centre })
        {
            Children =
            {
                Ui.Label("Question", "", colour: Palette.Ink2).Says("Hesabınız yok mu?", "No account yet?"),
                Link.Make("Register", "Kayıt olun", "Register", panels.OpenRegisterPanel)
            }
        };
        var projects = Ui.Button("LocalProjects", "", icon: "device", clicked: panels.OpenProjectPanel, height: Ui.Large).Says("Bu cihazdaki projeler", "Projects on this device");
        // FollowsConnection shows all its online parts whenever there is a connection. Demo
        // accounts that are hidden at this point must therefore stay off its list, or the first
        // update would bring them up.
        var connection = new FollowsConnection { Online = accounts.Shown ? [accounts, register] : [register], Offline = projects };

        // The form is also stored in the panels. Decorate is not given to FollowsConnection, so
        // the network does not change whether it is offered.
        return panels.SignInForm = new SceneObject("SignInForm", new Column { Spacing = 16 }, new TakesFocus(), navigator, new InputForm(), connection)
        {
            Children =
            {
                Ui.Column("Title", 4,
                    Ui.Label("Headline", "", TextStyle.Headline with { Size = 30, Line = 40 }).Says("Satış alanına giriş", "Sign in to sales"),
                    Ui.Label("Line", "", TextStyle.Large, Palette.Ink2, lines: 0).Says("Projeleriniz ve teklifleriniz sizi bekliyor.", "Your projects and offers are waiting for you.")),
                Ui.Gap(0), Notice(login),
                Ui.Field("", name).Says("E-posta", "E-mail"),
                Ui.Field("", password).Says("Şifre", "Password").With(Forgotten(panels)),
                Ui.Gap(4),
                Ui.Button("SignIn", "", ButtonKind.Primary, clicked: login.Login, height: Ui.Large).Says("Giriş yap", "Sign in"),
                accounts, Decorate(panels), projects, register
            }
        };
    }

    /// <summary>Beside the password's label, but behind the password for the keyboard.</summary>
    static SceneObject Forgotten(PanelHandler panels)
    {
        var link = Link.Make("Forgotten", "Şifremi unuttum", "Forgotten password", panels.OpenForgetPasswordPanel);
        // Taken out of the layout and pinned to the corner, so its place on screen does not depend
        // on its place among the children, which is what puts it behind the password for the
        // keyboard.
        link.Rect.Free = true;
        link.Rect.Pin(1, 1);
        return link;
    }

    static SceneObject Decorate(PanelHandler panels)
    {
        var decorate = Ui.Button("Decorate", "", icon: "sofa", clicked: panels.OpenARandNormalModePanel, height: Ui.Large);
        // Settled once while building: without the designer's scene in this world the button stays
        // hidden.
        decorate.Shown = World.Current.HasScene(PanelHandler.Designer);
        return decorate.Says("Giriş yapmadan dekore et", "Decorate without signing in");
    }

    /// <summary>Without a connection nobody can sign in, but what is kept on this device can still be worked on.</summary>
    sealed class FollowsConnection : Component, IUpdate
    {
        /// <summary>
        /// Everything in here is shown when the network returns, whatever hid it before, so a part
        /// with a reason of its own to be hidden does not belong here.
        /// </summary>
        public required SceneObject[] Online { get; init; }
        public required SceneObject Offline { get; init; }

        /// <summary>
        /// Brings the parts in line the moment the form appears, instead of leaving the former
        /// state up until the next frame's update.
        /// </summary>
        protected override void OnEnabled() => Update();

        public void Update()
        {
            // Runs each frame. The offline part is set first and the online parts take its
            // opposite, so the two sides are not shown together.
            Offline.Shown = !Reachability.IsReachable;
            foreach (var part in Online) part.Shown = !Offline.Shown;
        }
    }

    static SceneObject Notice(LoginScript login)
    {
        var notice = new SceneObject("Notice", new Image { Colour = Palette.AccentTint, Radius = 8 }, new Row { Padding = 12, Spacing = 10, Align = Align.Start })
        {
            Children = { Ui.Icon("check", 20, Palette.Accent), Ui.Label("Text", "", colour: Palette.Accent, lines: 0).Sized(grow: 1).Keep(out Text text) }
        };
        // Only the text goes to the login, while the box around it is returned hidden. Setting the
        // text alone shows nothing; the box has to be shown as well.
        login.NoticeText = text;
        return notice.Hidden();
    }
}
