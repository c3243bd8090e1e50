namespace Venmora.Shell;

/// <summary>The page with the showrooms. It takes the home's place.</summary>
public sealed partial class MainScript
{
    public required ShowroomsPage Showrooms { get; init; }

    public bool ShowsShowrooms => Showrooms.Page.Shown;

    /// <summary>Leads to the showrooms from any place of the catalogue.</summary>
    public void OpenImgMapSceneList() => ShowPage(showrooms: true);
    public void CloseImgMapSceneList() => CloseSceneList(true);

    /// <summary>The same page: it asks for an account where a showroom needs one.</summary>
    public void OpenSceneList() => OpenImgMapSceneList();

    public void CloseSceneList(bool isActiveSceneList)
    {
        if (isActiveSceneList) ShowPage(showrooms: false);
    }

    public void BackToMainScreen()
    {
        CloseSceneList(ShowsShowrooms);
        CloseGameMenu();
    }

    void ShowPage(bool showrooms)
    {
        CloseGameMenu();
        Showrooms.Page.Shown = showrooms;
        Home.Shown = !showrooms;
        if (Object.World!.SceneName != SceneNames.Catalogue) Object.World.OpenScene(SceneNames.Catalogue);
    }
}
