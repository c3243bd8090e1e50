using System.Reflection;
using Engine;
using Venmora.Backend;
using Venmora.Designer.Measure;
using Venmora.RoomPlan;
using Venmora.Shell;

namespace Venmora.Designer;

/// <summary>
/// The designer's main controller: it begins the work, ends one thing after the other with Escape, and hands on what others ask of the
/// designer. Each capability has a file of its own.
/// </summary>
public sealed partial class GUIScript : Component, IUpdate
{
    public required Workbench Bench { get; init; }
    public required RoomViews Views { get; init; }
    public required Leaving Leaving { get; init; }

    public TBOrbit orbitScript => Bench.Orbit;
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
        if (ModuleConfiguration.KIOSK_Mod) BuildKioskRoom();
    }

    /// <summary>The terminal in a shop begins with a room of its own, whose walls nobody needs to see.</summary>
    void BuildKioskRoom()
    {
        Room.wallSet = [new(7, 0, 5), new(2, 0, 5), new(2, 0, 2), new(7, 0, 2)];
        if (Repository.CurrentOrNone is not { isPro: false }) Bench.Plan.UpdateWallsOn3DScene();
        else Bench.Plan.UpdateWallsOn3DScene_Basic();
        HideWalls();
        Views.ShowUsual();
    }

    void IUpdate.Update()
    {
        if (Object.World!.Input.Pressed(Key.Escape) && !Bench.Endings.EndOne()) Leaving.Ask(always: true);
    }
}
