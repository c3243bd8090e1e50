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

    public void OpenSettingsPanelLandscape()
    {
        ClosePopups();
        settings.Object.Shown = true;
    }

    public void CloseSettingsPanelLandscape() => settings.Object.Shown = false;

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
