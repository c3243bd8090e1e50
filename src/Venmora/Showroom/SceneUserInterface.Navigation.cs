using System.Collections;
using Engine;
using Venmora.Shell;

namespace Venmora.Showroom;

/// <remarks>The ways out of the room and into the next one, and how it is shown.</remarks>
public sealed partial class SceneUserInterface
{
    readonly ViewSettings settings;
    readonly OtherRooms rooms;
    readonly SceneObject menuButton;
    SceneObject? webView;

    public bool GameMenuActive => Main.GameMenuActive;

    public void OpenGameMenu()
    {
        ClosePopups();
        Main.OpenGameMenu(menuButton, [new(Texts.Of("Odanın görünümü", "Look of the room"), OpenSettingsPanelLandscape) { Icon = "settings" }, .. Header.Ways()]);
    }

    public void CloseGameMenu() => Main.CloseGameMenu();

    public void BackToMainScene() => Main.ShowHome();
    public void OpenImgMapSceneList() => Main.OpenImgMapSceneList();
    public void BackToLanguage() => Main.BackToLanguage();
    public void LoginControl() => Main.LoginControl();
    public void OpenLogoutPanel() => Main.OpenLogoutPanel();
    public void CloseLogoutPanel() => Main.CloseLogoutPanel();
    public void BackToLogin() => Main.BackToLogin();
    public void OpenDesignerScene() => Main.OpenDesignerScene();
    public void OpenProductInfoScene() => Main.OpenProductInfoScene();
    public void ExitApplication() => Main.ExitApplication();

    public void OpenURL(string address)
    {
        CloseGameMenu();
        webView = WebView.Open(Object.World!, address);
    }

    public void CloseWebView() => webView?.Destroy();

    /// <summary>Shows the other rooms, so that nobody has to go back for them.</summary>
    public void OpenSceneList()
    {
        ClosePopups();
        rooms.Object.Shown = true;
    }

    public void CloseSceneList() => rooms.Object.Shown = false;
    public void CloseImgMapSceneList() => CloseSceneList();

    /// <summary>Fetches the rooms anew.</summary>
    public IEnumerator GetImgMapSceneList() => rooms.Load();
    public IEnumerator GetSceneList() => rooms.Load();
    public void CreateImgMapSceneMenu(List<SceneManagement.Scene> Scenes) => rooms.Show(Scenes);
    public void CreateSceneMenu(List<SceneManagement.Scene> Scenes) => rooms.Show(Scenes);

    public void OpenSettingsPanelLandscape()
    {
        ClosePopups();
        settings.Object.Shown = true;
    }

    public void CloseSettingsPanelLandscape() => settings.Object.Shown = false;
    public void OpenSettings() => OpenSettingsPanelLandscape();
    public void CloseSettings() => CloseSettingsPanelLandscape();
    public void SelectMode(Toggle toggle) => Main.SelectMode(toggle);
    public void ChangeExposure() => settings.Apply();
    public void ChangeBlend() => settings.Apply();

    /// <summary>One thing at a time lies over the room.</summary>
    void ClosePopups()
    {
        CloseSceneList();
        CloseSettingsPanelLandscape();
        Things.Close();
    }

    /// <summary>Escape has closed everything else: whoever presses it once too often stays.</summary>
    void AskToLeave(Action go) => Object.World!.Interface.Ask(Texts.Of("Showroom'dan çıkılsın mı?", "Leave the showroom?"), Texts.Of("Denediğiniz malzemeler bir dahaki sefere ilk hâline döner.", "The materials that you tried are not kept for the next time."),
        Texts.Of("Kal", "Stay"), Texts.Of("Çık", "Leave"), go);
}
