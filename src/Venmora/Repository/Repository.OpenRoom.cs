using System.Collections;
using Engine;
using Venmora.Backend;
using Venmora.Designer;
using Venmora.Designer.Measure;
using Venmora.RoomPlan;
using Venmora.Shell;

namespace Venmora;

public sealed partial class Repository : IUpdate
{
    AppBuilder? plan;
    SceneObject? roomCreatePanel;

    /// <summary>The open designer's floor plan, once the session has handed the designer its room; those of closed designers do not count.</summary>
    public AppBuilder? AppBuilder { get => plan.OrNone(); set => plan = value; }

    public Appartment? Apartment => AppBuilder?.Apartment;

    /// <summary>Where a new room is made.</summary>
    public SceneObject? RoomCreatePanel { get => roomCreatePanel.OrNone(); set => roomCreatePanel = value; }

    void IUpdate.Update()
    {
        if (AppBuilder is not null || Object.World!.Find<AppBuilder>("SketchAppartment") is not { } found) return;
        AppBuilder = found;
        RoomCreatePanel = Object.World.Find("InGameUI")?.Child("RoomCreatePanel");
        if (Object.World.Find<GUIScript>("SCRIPTS") is { } designer) designer.RoomNameText.Content = SelectedRoom?.Description ?? "";
        if (SelectedRoom is { CustomerRoomWalls.Count: > 0 }) Run(LoadProject());
        else if (isPro && found.Apartment.walls.Count == 0 && RoomCreatePanel is { } panel) panel.Shown = true;
    }

    /// <summary>Puts up the chosen design in the designer that has just been opened.</summary>
    public IEnumerator LoadProject()
    {
        var world = Object.World!;
        var designer = world.Find<GUIScript>("SCRIPTS")!;
        var kitchen = designer.Need<KitchenController>();
        (IsLoadProject, kitchen.isSnapActive, isPro) = (true, false, true);
        try
        {
            Need<RoomRepository>().LoadRoom();
            designer.UploadPanel.Shown = true;
            designer.UploadMessage.Content = Texts.Of("Proje Yükleniyor..", "Project Loading..");
            yield return null;
            if (Numbers.TryRead(SelectedDesign?.ObjectText, out float area) && area > 0) kitchen.ShowArea(area);
        }
        finally
        {
            (IsLoadProject, kitchen.isSnapActive) = (false, true);
            if (designer.Exists()) designer.UploadPanel.Shown = false;
        }
    }
}
