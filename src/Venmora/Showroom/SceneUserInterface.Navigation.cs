using Engine;
using Venmora.Browsing;
using Venmora.Shell;

namespace Venmora.Showroom;

/// <remarks>The ways out of the room and into the next one, and how it is shown.</remarks>
public sealed partial class SceneUserInterface
{
    readonly ViewSettings settings;
    readonly OtherRooms rooms;
    readonly SceneObject menuButton;

    public void OpenGameMenu()
    {
        ClosePopups();
        List<MenuItem> own = [new(Texts.Of("Odanın görünümü", "Look of the room"), OpenSettingsPanelLandscape) { Icon = "settings" }];
        if (Dressing.HasChosen(Manager.SceneToLoad) || Object.World!.All<Thing>().Any(thing => thing.IsChosen))
            own.Add(new(Texts.Of("Odayı ilk hâline döndür", "Put the room back as it was"), BeginAnew) { Icon = "undo" });
        Main.OpenGameMenu(menuButton, [.. own, .. Header.Ways()]);
    }

    static ProjectManagement Manager => ProjectManagement.projectInstance!;

    void BeginAnew()
    {
        Dressing.Forget(Manager.SceneToLoad);
        foreach (var thing in Object.World!.All<Thing>())
            Thing.Forget(thing.ObjectID);
        Manager.OpenLoadingScene(Manager.SceneToLoad, Manager.Version);
    }

    /// <summary>For the next visitor all rooms are as built.</summary>
    internal void ForgetVisitor()
    {
        Dressing.Forget();
        Thing.Forget();
    }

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
        if (!HasRoomForBoth)
            ClosePanel();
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
}
