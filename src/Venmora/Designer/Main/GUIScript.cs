using System.Reflection;
using Engine;
using Venmora.Backend;
using Venmora.Browsing;
using Venmora.RoomPlan;
using Venmora.Shell;
using Venmora.Showcases;

namespace Venmora.Designer;

/// <summary>
/// Begins the work in the designer, ends one thing after the other with Escape, and hands on what others ask of the designer. Most panels
/// and tools stand here for tests and pictures only: the program's own parts know each other.
/// </summary>
public sealed partial class GUIScript : Component, IUpdate
{
    public required Workbench Bench { get; init; }
    public required RoomViews Views { get; init; }
    public required DesignSaving Saving { get; init; }
    public required Leaving Leaving { get; init; }

    // What is chosen for the room.
    public required ProductLibrary Library { get; init; }
    public required DesignerScene designerScene { get; init; }
    public required SceneChange Scenes { get; init; }

    // What is done with products.
    public required ProductPlacing Placing { get; init; }
    public required ProductHand Hand { get; init; }
    public required ProductSteps Steps { get; init; }
    public required ProductGroup Group { get; init; }
    public required ProductCopies Copies { get; init; }
    public required CopyPanel CopyPanel { get; init; }
    public required ProductLayers Layers { get; init; }
    public required SizeByWheel ByWheel { get; init; }
    public required ProductBar ProductBar { get; init; }
    public required ColidedObjectPanel Against { get; init; }
    public required TexturesOnMyObjectScript Textures { get; init; }

    // How the room is seen.
    public required Lens Lens { get; init; }
    public required Walking Walking { get; init; }
    public required HiddenWalls HiddenWalls { get; init; }
    public required WallMoving WallMoving { get; init; }
    public required PhotoBackground Photo { get; init; }
    public required Photos.Painter SketchPainter { get; init; }

    public Appartment Room => Bench.Room;

    /// <summary>Whatever restores stored settings uses what this one prepares.</summary>
    public override int Order => -10;

    protected override void OnCreated() => Device.Current.Screen.KeepAwake = true;

    protected override void OnFirstFrame()
    {
        PreferenceStore.SetString("Status", "loggedIn");
        PreferenceStore.SetInt("girisYaptimMi", 1);
        PreferenceStore.Flush();
        var guest = QVSConnectionPool.UserType == "User" || SalesAccount.IsGuest;
        Settings.Version.Content = (guest ? "U " : "P ") + Assembly.GetExecutingAssembly().GetName().Version?.ToString(3);
        // In place of a stored room the next save would write over that.
        if (ModuleConfiguration.KIOSK_Mod && !SessionRoom.HasChosen(Repository.CurrentOrNone))
            BuildKioskRoom();
    }

    /// <summary>The terminal in a shop begins with a room of its own, whose walls nobody needs to see.</summary>
    void BuildKioskRoom()
    {
        Room.wallSet = [new(7, 0, 5), new(2, 0, 5), new(2, 0, 2), new(7, 0, 2)];
        if (Repository.CurrentOrNone is not { isPro: false })
        {
            Bench.Plan.UpdateWallsOn3DScene();
            Library.Offer();
        }
        else
        {
            Bench.Plan.UpdateWallsOn3DScene_Basic();
            Templates.Basic.Shown = true;
        }
        HiddenWalls.Toggle();
        Views.ShowUsual();
    }

    void IUpdate.Update()
    {
        // Whoever is just turning the view does not want to leave.
        if (Object.World!.Input is var input && input.Pressed(Key.Escape) && !Bench.Endings.EndOne() && input.Touches.Count == 0)
            Leaving.Ask(always: true);
    }
}
