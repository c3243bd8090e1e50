using System.Drawing;
using Engine;
using Venmora.Shell;

namespace Venmora.SignInKit;

/// <summary>What the window shows in each state.</summary>
public sealed partial class KVLoginGUI
{
    /// <summary>An account that can be tried, while the program's own local server has the accounts.</summary>
    public static (string User, string Password)? DemoAccount { get; set; }

    void DrawWindow()
    {
        if (watermark is not null)
            WidgetPass.Current.Picture("Watermark", watermark_area, watermark);
        var isMenu = LoginState is KVLStates.LoginMenu or KVLStates.AccountMenu;
        WidgetPass.Current.Label("Title", new RectangleF(isMenu ? 50 : AccountPages.Side, 14, 290, 24), Title, TextStyle.Heading);
        if (WidgetPass.Current.IconButton("close", new RectangleF(AccountPages.Width - 44, 8, 36, 36), Texts.Of("Kapat", "Close")))
            Close();
        loginState.PerformAction();
    }

    string Title =>
        LoginState switch
        {
            KVLStates.LoginChallenge => Texts.Of("Giriş yapın", "Sign in"),
            KVLStates.RegisterAccount => Texts.Of("Hesap oluşturun", "Create an account"),
            KVLStates.PasswordReset => Texts.Of("Şifrenizi yenileyin", "Renew your password"),
            KVLStates.PasswordChange => Texts.Of("Şifre değiştirin", "Change your password"),
            KVLStates.AccountInfo => Texts.Of("Bilgileriniz", "Your details"),
            KVLStates.AccountMenu when display_name.Length > 0 => display_name,
            _ => Texts.Of("Web sitesi hesabınız", "Your website account"),
        };

    /// <summary>While the site is asked nothing else can be chosen.</summary>
    static bool Pressed(string label, float y, float height, ButtonKind kind = ButtonKind.Secondary) =>
        WidgetPass.Current.Button(label, new RectangleF(50, y, 300, height), Labels.Shown(label), kind) && !WPServer.IsContacting;

    public void ShowLoginMenu()
    {
        if (Pressed("Giriş Yap", 70, 90, ButtonKind.Primary))
            LoginState = KVLStates.LoginChallenge;
        if (Pressed("Kayıt Ol", 170, 90))
            LoginState = KVLStates.RegisterAccount;
    }

    public void ShowLoginChallenge()
    {
        login_challenge.Draw();
        var pass = WidgetPass.Current;
        var remembers = pass.Toggle("RememberMe", remember_me_area, Labels.Shown(" Beni Hatırla"), attempt_auto_login);
        if (remembers != attempt_auto_login)
            Remember(remembers);
        var below = new RectangleF(AccountPages.Side, login_challenge.buttons_area.Bottom + 8, AccountPages.Inside, 32);
        if (pass.Button("Forgotten", below, Texts.Of("Şifremi unuttum", "Forgot password?"), ButtonKind.Quiet) && !WPServer.IsContacting)
            LoginState = KVLStates.PasswordReset;
        if (DemoAccount is not { } account)
            return;
        below.Y += 40;
        if (!pass.Button("Demo", below, Texts.Of("Hazır hesapla dene", "Try a demo account"), ButtonKind.Soft) || WPServer.IsContacting)
            return;
        (login_challenge.Entries[0].value, login_challenge.Entries[1].value) = account;
        FocusFirstField();
    }

    void ShowPasswordReset()
    {
        WidgetPass.Current.Label(
            "Line",
            new RectangleF(AccountPages.Side, AccountPages.Top - 6, AccountPages.Inside, 20),
            Texts.Of("Kullanıcı adınız ya da e-posta adresiniz yeter.", "Your user name or your e-mail address is enough."),
            TextStyle.Body
        );
        pass_reset_challenge.Draw();
    }

    public void ShowAccountMenu()
    {
        if (Pressed("Resume...", 50, 40))
            Close();
        // The form opens with the details: an empty one would empty the account.
        if (Pressed("My Account", 100, 40))
            FetchPersonalInfo();
        if (Pressed("Change password", 150, 40))
            LoginState = KVLStates.PasswordChange;
        if (Pressed("Log out", 200, 40))
            LogMeOut();
    }
}
