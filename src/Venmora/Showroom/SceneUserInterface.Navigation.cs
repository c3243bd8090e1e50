using System.Collections;
using Engine;
using Venmora.Shell;

namespace Venmora.Showroom;

/// <remarks>The ways out of the room and into the next one, and how it is shown.</remarks>
public sealed partial class SceneUserInterface
{
    readonly ViewSettings settings;
    readonly SceneObject rooms, roomsButton, menuButton;
    readonly ShowroomCards roomCards;
    SceneObject? webView;

    static ProjectManagement Manager => ProjectManagement.projectInstance!;

    SceneObject MakeRooms(out ShowroomCards cards)
    {
        // Made with the program, before anybody has been to the catalogue.
        cards = new ShowroomCards(() => Main.Showrooms.List, room => room.SceneURL == Manager.SceneToLoad ? null : new ScenePropertiesScene(room.Scene) { NeedsAccount = room.NeedsAccount });
        var list = new SceneObject("ImgMapSceneContent", new ScrollView()) { Rect = { Grow = 1 }, Children = { cards.Make(200) } };
        return new SceneObject("ImgMapSceneListPanel", new Image { Colour = Palette.Surface, Radius = 18, Elevation = 3, Catches = true }, new Column { Padding = new Insets(20, 12, 20, 8), Spacing = 8 }, new ClosesOnEscape { Close = CloseSceneList })
        {
            Children =
            {
                new SceneObject("Head", new Row())
                {
                    Children = { Ui.Label("Title", "", TextStyle.Title).Says("Diğer odalar", "Other rooms").Sized(grow: 1), Ui.IconButton("Close", "close", "", CloseSceneList, Ui.Large).Says("Kapat", "Close") }
                },
                list
            }
        }.Hidden();
    }

    /// <summary>Says in which room the visitor is. Who has come by a code has seen no list yet.</summary>
    IEnumerator NameRoom()
    {
        Texts.Place(roomsButton, Texts.Of("Odalar", "Rooms"));
        if (MainScript.mainScriptInstance?.Showrooms.List is not { } list) yield break;
        if (list.Find(Manager.SceneToLoad) is null) yield return list.Fetch();
        if (list.Find(Manager.SceneToLoad) is { } room) Texts.Place(roomsButton, room.Name);
    }

    public bool GameMenuActive => Main.GameMenuActive;

    public void OpenGameMenu()
    {
        ClosePopups();
        Main.OpenGameMenu(menuButton, [new(Texts.Of("Görünüm ayarları", "View settings"), OpenSettingsPanelLandscape) { Icon = "settings" }, .. Header.Ways()]);
    }

    public void CloseGameMenu() => Main.CloseGameMenu();

    public void BackToMainScene() => Main.ShowHome();
    public void OpenImgMapSceneList() => Main.OpenImgMapSceneList();
    public void BackToLanguage() => Main.BackToLanguage();
    public void LoginControl() => Main.LoginControl();
    public void OpenLogoutPanel() => Main.OpenLogoutPanel();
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
        rooms.Shown = true;
    }

    public void CloseSceneList() => rooms.Shown = false;
    public void CloseImgMapSceneList() => CloseSceneList();

    /// <summary>Fetches the rooms anew.</summary>
    public IEnumerator GetImgMapSceneList() => roomCards.Load();
    public IEnumerator GetSceneList() => roomCards.Load();

    public void OpenSettingsPanelLandscape()
    {
        ClosePopups();
        settings.Object.Shown = true;
    }

    public void CloseSettingsPanelLandscape() => settings.Object.Shown = false;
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
    void AskToLeave() => Object.World!.Interface.Ask(Texts.Of("Showroom'dan çıkılsın mı?", "Leave the showroom?"), Texts.Of("Denediğiniz malzemeler bir dahaki sefere ilk hâline döner.", "The materials that you tried are as they were the next time."),
        Texts.Of("Kal", "Stay"), Texts.Of("Çık", "Leave"), Go);
}
