using System.Numerics;

namespace Venmora.Designer;

/// <remarks>The ways of looking at the room, by the names under which other tools know them.</remarks>
public sealed partial class GUIScript
{
    public required ZoomBar Zooming { get; init; }
    public required Lens Lens { get; init; }
    public required Walking Walking { get; init; }
    public required HiddenWalls HiddenWalls { get; init; }
    public required WallMoving WallMoving { get; init; }

    public int zoomIn => Zooming.Direction;
    public bool isZooming => Zooming.Active;
    public void ZoomIn() => Zooming.Direction = 1;
    public void ZoomOut() => Zooming.Direction = 2;
    public void ZoomOK() => Zooming.Active = true;
    public void ZoomNotOK() => Zooming.Active = false;
    public void Zoom() => Lens.Follow();

    /// <summary>Walls and ceiling are hidden.</summary>
    public bool hideWalls => HiddenWalls.On;
    public void HideWalls() => HiddenWalls.Toggle();

    /// <summary>Walls are being moved by hand.</summary>
    public bool GridMode => WallMoving.On;
    public Vector3 TotalPositionChange => WallMoving.TotalPositionChange;
    public void Activate3DWallMovement() => WallMoving.Toggle();

    public void Deactivate3DWallMovement()
    {
        if (GridMode) WallMoving.Toggle();
    }

    /// <summary>The room is built from its plan once more, around its own middle.</summary>
    public void PositioningRoom() => Bench.Plan.UpdateWallsOn3DScene();

    /// <summary>The user walks through the room.</summary>
    public bool FreeCameraModActive => Walking.On;
    public void FreeCameraModeActivate() => Walking.Toggle();

    public void FreeCameraModeDisable()
    {
        if (FreeCameraModActive) Walking.Toggle();
    }
}
