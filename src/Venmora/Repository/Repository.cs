using Engine;
using Venmora.Backend;
using Venmora.Backend.Showcases;

namespace Venmora;

/// <summary>
/// What the sales session holds while the user goes from scene to scene. It lies on the object "Repository", from the first entry into
/// the workspace until signing out.
/// </summary>
public sealed partial class Repository : Component
{
    /// <summary>Absent where the sales flow has not begun.</summary>
    public static Repository? CurrentOrNone => World.Current.Find<Repository>("Repository");

    public static Repository Current => CurrentOrNone ?? throw new InvalidOperationException("The sales session has not begun.");

    /// <summary>Begins the session unless it has begun.</summary>
    public static Repository Begin(World world) =>
        CurrentOrNone
        ?? world
            .Add(
                new SceneObject(
                    "Repository",
                    new Repository(),
                    new RoomRepository(),
                    new RoomDesignRepository(),
                    new WallRepository(),
                    new VenmoraObjectRepository(),
                    new PreProcessor()
                )
            )
            .Need<Repository>();

    /// <summary>The user's own projects; absent while they are asked for.</summary>
    public List<ProjectDTO>? Projects { get; set; }

    public ProjectVM? SelectedProject { get; set; }
    public CustomerRoomDTO? SelectedRoom { get; set; }
    public RoomDesignDTO? SelectedDesign { get; set; }

    /// <summary>The saved proposal that is being opened or was saved last.</summary>
    public int ProposalID { get; set; }

    /// <summary>The designer works inside a stored project.</summary>
    public bool Project { get; set; } = true;

    /// <summary>The account is a customer's, not one of the staff.</summary>
    public bool User { get; set; }

    public bool Proposal { get; set; }
    public bool ShowCase { get; set; }

    /// <summary>The designer draws free floor plans; otherwise it offers rectangular rooms.</summary>
    public bool isPro { get; set; }

    /// <summary>A saved design is being opened, so nobody is asked for a new room.</summary>
    public bool isBasicProProjLoad { get; set; }

    /// <summary>The user decorates quickly, without a project.</summary>
    public bool SkipScene { get; set; }

    public bool localProject { get; set; }

    /// <summary>The workspace opens with the page of the chosen project.</summary>
    public bool BackToProject { get; set; }

    /// <summary>The way out of the designer leads back to the project; where it has none on the server, to the home.</summary>
    public bool LeavesToProject => this is { Project: true, localProject: false, SelectedProject.Id: > 0 };

    /// <summary>A saved design is being put together.</summary>
    public bool IsLoadProject { get; set; }

    /// <summary>Its own object, for signing out.</summary>
    public SceneObject RepositoryObject => Object;
}
