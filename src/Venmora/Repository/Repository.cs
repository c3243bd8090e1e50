using Engine;
using Venmora.Backend;
using Venmora.Backend.Showcases;

namespace Venmora.Repositories;

/// <summary>
/// The sales session: what was chosen, and how the designer was asked for. Its object outlives scenes and goes when the user signs out. Rooms
/// and designs on the backend have components of their own beside it, which read and write the session here.
/// </summary>
public sealed partial class Repository : Component
{
    public const string ObjectName = "Repository";

    /// <summary>Absent while nobody has entered the workspace.</summary>
    public static Repository? Current => World.Current.Find<Repository>(ObjectName);

    /// <summary>Begins a session, when none is under way.</summary>
    public static Repository Begin(World world)
    {
        if (world.Find<Repository>(ObjectName) is { } known) return known;
        var made = new SceneObject(ObjectName, new Repository(), new RoomRepository(), new RoomDesignRepository());
        world.Add(made);
        world.KeepAcrossScenes(made);
        return made.Need<Repository>();
    }

    /// <summary>The user's own projects, as the workspace lists them.</summary>
    public List<ProjectDTO>? Projects { get; set; }

    public ProjectVM? SelectedProject { get; set; }
    public CustomerRoomDTO? SelectedRoom { get; set; }
    public RoomDesignDTO? SelectedDesign { get; set; }

    /// <summary>The showcase that is being opened.</summary>
    public Scene? SelectedScene { get; set; }

    /// <summary>Of the saved offer that is being opened or was saved last.</summary>
    public int ProposalID { get; set; }

    /// <summary>The designer works inside a stored project.</summary>
    public bool Project { get; set; } = true;

    /// <summary>A customer has signed in, not one of the staff.</summary>
    public bool User { get; set; }

    /// <summary>A saved offer is being opened.</summary>
    public bool Proposal { get; set; }

    /// <summary>The designer opens a showcase.</summary>
    public bool ShowCase { get; set; }

    /// <summary>The designer draws free floor plans; otherwise it starts with a rectangular room.</summary>
    public bool isPro { get; set; }

    /// <summary>The room has walls already, so that the designer does not offer to make some.</summary>
    public bool isBasicProProjLoad { get; set; }

    public bool ARMode { get; set; }

    /// <summary>The user furnishes without a project.</summary>
    public bool SkipScene { get; set; }

    /// <summary>The room was made from the rectangular or from the L-shaped template.</summary>
    public bool Rectengular { get; set; }
    public bool LRoom { get; set; }

    /// <summary>The open project comes from this device.</summary>
    public bool localProject { get; set; }

    /// <summary>A saved design is being put up.</summary>
    public bool IsLoadProject { get; set; }

    /// <summary>What the last save did with the walls and with the design.</summary>
    public bool SavingWalls { get; set; }
    public bool SavingDesign { get; set; }

    /// <summary>The object that all this hangs on, for those who end the session.</summary>
    public SceneObject RepositoryObject => Object;
}
