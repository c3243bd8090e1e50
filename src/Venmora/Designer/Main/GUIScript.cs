using System.Reflection;
using Engine;
using Venmora.Backend;
using Venmora.Designer.Measure;
using Venmora.RoomPlan;
using Venmora.Shell;

namespace Venmora.Designer;

/// <summary>The designer's main controller: the state that its tools share. Each capability has a file of its own.</summary>
public sealed partial class GUIScript : Component, IUpdate
{
    public required TBOrbit orbitScript { get; init; }
    public required Appartment Room { get; init; }
    public required AppBuilder Plan { get; init; }
    public required SettingsPanel Settings { get; init; }

    /// <summary>A message over the whole designer, while something loads or is saved.</summary>
    public SceneObject UploadPanel { get; set; } = null!;
    public Text UploadMessage { get; set; } = null!;
    public SceneObject LoadingPanel { get; set; } = null!;
    public Text ProjectNameText { get; set; } = null!;
    public Text RoomNameText { get; set; } = null!;
    public SceneObject SaveOptionPanel { get; set; } = null!;
    public SceneObject areYouSurePanelGO { get; set; } = null!;
    public SceneObject roomCreatePanel { get; set; } = null!;

    /// <summary>Whatever restores stored settings uses what this one prepares.</summary>
    public override int Order => -10;

    protected override void OnCreated() => Device.Current.Screen.KeepAwake = true;

    protected override void OnFirstFrame()
    {
        UploadPanel.Shown = false;
        PreferenceStore.SetString("Status", "loggedIn");
        Object.World!.Find("PleaseWait")?.Destroy();
        PreferenceStore.SetInt("girisYaptimMi", 1);
        PreferenceStore.Flush();
        var guest = QVSConnectionPool.UserType == "User" || Repository.CurrentOrNone is { SkipScene: true };
        Settings.Version.Content = (guest ? "U " : "P ") + Assembly.GetExecutingAssembly().GetName().Version?.ToString(3);
        if (ModuleConfiguration.KIOSK_Mod) BuildKioskRoom();
    }

    /// <summary>The terminal in a shop begins with a room of its own, whose walls nobody needs to see.</summary>
    void BuildKioskRoom()
    {
        Room.wallSet = [new(7, 0, 5), new(2, 0, 5), new(2, 0, 2), new(7, 0, 2)];
        var free = Repository.CurrentOrNone is not { isPro: false };
        if (free) Plan.UpdateWallsOn3DScene();
        else Plan.UpdateWallsOn3DScene_Basic();
        HideWalls();
        ShowUsualView();
    }

    void IUpdate.Update()
    {
        var input = Object.World!.Input;
        if (input.Pressed(Key.Escape)) GoBack();
        if (input.Pressed(MouseButton.Left) && !Object.World.Interface.HasPointer) PickWall(input.Pointer);
        ZoomWhileHeld();
        Zoom();
    }
}
