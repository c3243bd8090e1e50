using Engine;

namespace Venmora.Workspace;

/// <summary>The pages with lists of projects, rooms and designs.</summary>
public sealed partial class PanelHandler
{
    /// <summary>What makes up the lists of projects, rooms and designs; each list is shown and hidden as one.</summary>
    public List<SceneObject> ProjectRelatedObjects { get; } = [];
    public List<SceneObject> RoomRelatedObjects { get; } = [];
    public List<SceneObject> RoomDesignObjects { get; } = [];

    /// <summary>The card lists; the cards lie in the child "Content".</summary>
    public SceneObject ProjectListPanel { get; set; } = null!;
    public SceneObject RoomListPanel { get; set; } = null!;
    public SceneObject DesignListPanel { get; set; } = null!;

    public SceneObject ProjectsPanel { get; set; } = null!;
    public SceneObject AllProjectsPanel { get; set; } = null!;
    public SceneObject CreateProjectPanel { get; set; } = null!;
    public SceneObject AddNewRoomPanel { get; set; } = null!;
    public SceneObject AddNewDesignPanel { get; set; } = null!;

    /// <summary>Say that a list has nothing to show.</summary>
    public SceneObject RoomPanelWarning { get; set; } = null!;
    public SceneObject DesignPanelWarning { get; set; } = null!;

    /// <summary>The result line of both project searches.</summary>
    public Text SearchMessages { get; set; } = null!;

    public void CloseCreateProjectPanel() => CreateProjectPanel.Shown = false;

    public void CloseAllProjectsPanel() => AllProjectsPanel.Shown = false;

    public void closeAddRoomPanel() => AddNewRoomPanel.Shown = false;

    public void OpenDesignCreatePanel() => AddNewDesignPanel.Shown = true;

    public void CloseDesignCreatePanel() => AddNewDesignPanel.Shown = false;

    public void CloseProjectPanel() => Show(ProjectRelatedObjects, false);

    public void OpenRoomsPanel() => Show(RoomRelatedObjects, true);

    public void CloseRoomsPanel() => Show(RoomRelatedObjects, false);

    public void OpenRoomDesignPanel()
    {
        Show(RoomDesignObjects, true);
        ClearRoomDesigns();
    }

    public void CloseRoomDesignPanel() => Show(RoomDesignObjects, false);

    public void ClearProjectsPanel() => Clear(ProjectListPanel.Child("Content"));

    public void ClearRoomDesigns() => DesignCards.Clear();

    public void ClearProjectDetailsPanel() => Clear(AllProjectsPanel.Child("ProjectsPanel/ProjectDetailListContent"));

    /// <summary>Makes room for another page beside the side bar.</summary>
    public void ClosePages()
    {
        CloseVNHomePanel();
        CloseSceneShowCasePanel();
        CloseCreateProjectPanel();
        CloseQrCodePanel();
        CloseProjectPanel();
        CloseAllProjectsPanel();
        CloseRoomsPanel();
        CloseRoomDesignPanel();
        Need<TaskOperations>().CloseTaskPanel();
    }

    static void Show(List<SceneObject> parts, bool shown)
    {
        foreach (var part in parts)
            part.Shown = shown;
    }

    static void Clear(SceneObject? content)
    {
        foreach (var card in content?.Children.ToArray() ?? [])
            card.Destroy();
    }
}
