using System.Collections;
using Venmora.Backend.Catalogue;
using Venmora.Shell;

namespace Venmora.Browsing;

/// <summary>The page with the showrooms. It takes the home's place.</summary>
public sealed partial class MainScript
{
    public required ShowroomsPage Showrooms { get; init; }

    public bool ShowsShowrooms => Showrooms.Page.Shown;

    /// <summary>Leads to the showrooms from any place of the catalogue.</summary>
    public void OpenImgMapSceneList() => OpenImgMapSceneList(null);

    /// <param name="product">The visitor brings it along: only showrooms that take it are shown.</param>
    public void OpenImgMapSceneList(Product? product)
    {
        ProjectManagement.projectInstance?.Show(product);
        Showrooms.Product = product;
        ShowPage(showrooms: true);
    }

    /// <summary>Steps into a room that is seen in a picture; where it is no showroom, the page with all of them opens.</summary>
    public void OpenShowroom(string room) => Run(Enter(room));

    IEnumerator Enter(string room)
    {
        yield return Showrooms.List.Fetch();
        if (!Home.ShownInTree)
            yield break;
        // What he has taken to the showrooms before is not meant any more.
        Manager.Show(Showrooms.Product = null);
        if (Showrooms.List.Find(room) is { } found)
            found.OpenSceneRoutine();
        else
            OpenImgMapSceneList();
    }

    /// <summary>Back from a showroom, to the page as it was.</summary>
    internal void ReturnToShowrooms() => ShowPage(showrooms: true);

    public void CloseSceneList(bool isActiveSceneList)
    {
        if (isActiveSceneList)
            ShowPage(showrooms: false);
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
        if (Object.World!.SceneName != SceneNames.Catalogue)
            Object.World.OpenScene(SceneNames.Catalogue);
    }
}
