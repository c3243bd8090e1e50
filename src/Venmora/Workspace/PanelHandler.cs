using Engine;

namespace Venmora.Workspace;

/// <summary>Opens and closes the workspace's panels and leads to the other scenes.</summary>
public sealed partial class PanelHandler : Component
{
    /// <summary>Absent outside the workspace's scene.</summary>
    public static PanelHandler? Current => World.Current.Find<PanelHandler>("LoginPanel");

    public SceneObject RepoCanvas { get; set; } = null!;

    /// <summary>The frame around the pages: the side bar, shown from signing in to signing out.</summary>
    public SceneObject TopMask { get; set; } = null!;
    public SceneObject LoginScreen { get; set; } = null!;
    public SceneObject VNHomePanel { get; set; } = null!;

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
    public SceneObject ProjectPanelWarning { get; set; } = null!;
    public SceneObject RoomPanelWarning { get; set; } = null!;
    public SceneObject DesignPanelWarning { get; set; } = null!;

    /// <summary>The result line of both project searches.</summary>
    public Text SearchMessages { get; set; } = null!;
}
