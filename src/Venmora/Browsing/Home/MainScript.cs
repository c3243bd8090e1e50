using Engine;
using Venmora.Backend;
using Venmora.Shell;

namespace Venmora.Browsing;

/// <summary>Lets visitors into the catalogue and shows its home. Its canvas is made once and outlives its scene.</summary>
public sealed partial class MainScript : Component, IUpdate
{
    static MainScript? instance;

    bool hasArrived;

    public static MainScript? mainScriptInstance => instance.OrNone();

    /// <summary>Raised when the user or the catalogue is another one.</summary>
    public static event Action? UserChanged;

    internal static void TellChange() => UserChanged?.Invoke();

    /// <summary>Lies over the sign-in screen, from signing in or entering as a guest until signing out.</summary>
    public required SceneObject HomePanel { get; init; }

    /// <summary>The first of its pages.</summary>
    public required SceneObject Home { get; init; }
    public required SignInScreen SignInPanel { get; init; }
    public required LoadingAndError Overlay { get; init; }

    Interface Ui => Object.World!.Interface;

    protected override void OnCreated()
    {
        instance = this;
        Object.World!.KeepAcrossScenes(Object);
        Directory.CreateDirectory(ProjectConfiguration.localPreviewURL);
    }

    /// <summary>The catalogue's scene has been opened: the visitor goes on where he is known.</summary>
    internal void Arrive()
    {
        var first = !hasArrived;
        hasArrived = true;
        if (LoginConfiguration.LoggedIn)
            OpenHomePanel();
        else if (QVSConnectionPool.AccessToken.Length > 0)
        {
            OpenHomePanel();
            // The home rests while he looks at products.
            Manager.Run(TakeOverWorkspace());
        }
        else if (HomePanel.Shown)
            return;
        else if (first && PreferenceStore.GetBool("RememberMe") && RememberedLogin.Read() is { } kept)
        {
            SignInPanel.SignIn.UserName.Text = AccountName.Shown(kept.User) ?? "";
            Run(SignIn(kept.User, kept.Password, remember: true));
        }
        // Whoever has been to the languages goes on with the same form.
        else if (!SignInPanel.Object.Shown)
            OpenLoginPanel();
    }

    public void OpenHomePanel()
    {
        SignInPanel.Object.Shown = false;
        HomePanel.Shown = true;
        TellChange();
    }

    void OpenLoginPanel()
    {
        HomePanel.Shown = false;
        SignInPanel.Object.Shown = true;
        SignInPanel.OpenSignIn();
    }

    void IUpdate.Update()
    {
        if (Object.World!.Input.Pressed(Key.Escape))
            ExitQuestion.Ask(Ui);
    }
}
