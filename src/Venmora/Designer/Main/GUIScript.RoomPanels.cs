using Engine;
using Venmora.RoomPlan;

namespace Venmora.Designer;

public sealed partial class GUIScript
{
    /// <summary>Rooms by their sizes: a rectangle, and one with a corner missing.</summary>
    public SceneObject RectengularPanel { get; set; } = null!;
    public SceneObject LPanel { get; set; } = null!;

    /// <summary>The plan's paper and tools, back once a panel above is closed.</summary>
    public SceneObject GridnWalls { get; set; } = null!;

    /// <summary>The first page of a new room.</summary>
    public SceneObject firstPanel { get; set; } = null!;

    public void OpenRectengularRoomPanel() => RectengularPanel.Shown = true;
    public void OpenLRoomPanel() => LPanel.Shown = true;

    public void CloseRectengularRoomPanel()
    {
        RectengularPanel.Shown = false;
        GridnWalls.Shown = true;
    }

    public void CloseLRoomPanel()
    {
        LPanel.Shown = false;
        GridnWalls.Shown = true;
    }

    public void CloseRoomPanels()
    {
        CloseRectengularRoomPanel();
        CloseLRoomPanel();
    }

    public void OpenRoomCreatePanel() => roomCreatePanel.Shown = true;

    /// <summary>Begins a new plan and asks how it is to be made.</summary>
    public void BackToRoomCreate()
    {
        Plan.StartNew();
        if (Repository.CurrentOrNone is { isPro: false }) return;
        roomCreatePanel.Shown = firstPanel.Shown = true;
    }
}
