namespace Venmora.Designer;

/// <remarks>The ways of looking at the room, by the names under which other tools know them.</remarks>
public sealed partial class GUIScript
{
    public required ZoomBar Zooming { get; init; }
    public required Lens Lens { get; init; }
    public required Walking Walking { get; init; }
    public required HiddenWalls HiddenWalls { get; init; }
    public required WallMoving WallMoving { get; init; }

    /// <summary>Walls and ceiling are hidden.</summary>
    public bool hideWalls => HiddenWalls.On;
    public void HideWalls() => HiddenWalls.Toggle();

    /// <summary>Walls are being moved by hand.</summary>
    public bool GridMode => WallMoving.On;
    public void Activate3DWallMovement() => WallMoving.Toggle();

    /// <summary>The user walks through the room.</summary>
    public bool FreeCameraModActive => Walking.On;
    public void FreeCameraModeActivate() => Walking.Toggle();
}
