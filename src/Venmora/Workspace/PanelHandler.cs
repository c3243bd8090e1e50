using Engine;
using Venmora.Shell;

namespace Venmora.Workspace;

/// <summary>Opens and closes the workspace's panels and leads to the other scenes.</summary>
public sealed partial class PanelHandler : Component, IUpdate
{
    /// <summary>Absent outside the workspace's scene.</summary>
    public static PanelHandler? Current => World.Current.Find<PanelHandler>("LoginPanel");

    /// <summary>The frame around the pages: the side bar, shown from signing in to signing out.</summary>
    public SceneObject TopMask { get; set; } = null!;
    public SceneObject LoginScreen { get; set; } = null!;

    LoginScript Login => Need<LoginScript>();
    LoadingAndError Overlay => Login.LoadingAndError;
    Interface Ui => Object.World!.Interface;

    public void Update()
    {
        if (Object.World!.Input.Pressed(Key.Escape))
            GoBack();
        KeepButtonsInStep();
    }

    public void OpenLoginScreenPanel()
    {
        Login.Screen.OpenSignIn();
        LoginScreen.Shown = true;
    }

    public void CloseLoginScreenPanel() => LoginScreen.Shown = false;

    /// <summary>From a page to the home, and from there out of the program.</summary>
    void GoBack()
    {
        if (TopMask.Shown && !VNHomePanel.Shown)
            OpenVNHomePanel();
        else
            OpenApplicationExitPanel();
    }

    public void OpenApplicationExitPanel() => ExitQuestion.Ask(Ui);

    public SceneObject QRCodeCanvas { get; set; } = null!;

    public void OpenQrCodePanel()
    {
        if (Reachability.IsReachable)
            QRCodeCanvas.Shown = true;
        else
            NoInternetConnection();
    }

    public void CloseQrCodePanel() => QRCodeCanvas.Shown = false;

    /// <summary>Says that there is no connection, and leaves everything as it is.</summary>
    public void NoInternetConnection() =>
        Ui.Toast(
            Texts.Of("Bağlantı yok. İnternete bağlanıp yeniden deneyin.", "No connection. Connect to the internet and try again."),
            "cloud-off",
            error: true
        );
}
