using Engine;
using Venmora.Shell;

namespace Venmora.SignInKit;

/// <summary>Signs in and registers with what stands in the window's forms, and remembers whether the user wants to be remembered.</summary>
public sealed class MyLoginSystem(KVLoginGUI window) : Component
{
    const string Remembers = "Remember Me2";

    public bool attempt_auto_login
    {
        get => window.attempt_auto_login;
        private set => window.attempt_auto_login = value;
    }
    public ServerDataCapture ifLoginKAdi => window.login_challenge.Entries[0];
    public ServerDataCapture ifLoginPwd => window.login_challenge.Entries[1];
    public ServerDataCapture ifRegisterKAdi => window.registration_challenge.Entries[0];
    public ServerDataCapture ifRegisterPwd => window.registration_challenge.Entries[1];
    public ServerDataCapture ifRegisterRePwd => window.registration_challenge.Entries[2];
    public ServerDataCapture ifRegisterMail => window.registration_challenge.Entries[3];

    protected override void OnCreated() => attempt_auto_login = DataFolder.Current.Values.GetInt(Remembers) > 0;

    public void Login()
    {
        if (!WPServer.IsContacting)
            window.AttemptToLogin(window.login_challenge.ChallengeToCMLData());
    }

    public void RememberMe() => DataFolder.Current.Values.Set(Remembers, attempt_auto_login ? 1 : 0);

    public void Register()
    {
        KVCookie.ClearCookie();
        if (WPServer.IsContacting)
            return;
        if (ifRegisterPwd.value != ifRegisterRePwd.value)
            StatusMessage.Warn(Texts.Of("Parolalar eşleşmiyor.", "The passwords do not match."));
        else
            window.RegisterAccount(window.registration_challenge.ChallengeToCMLData());
    }
}
