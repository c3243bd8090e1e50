using Engine;

namespace Venmora.Designer;

/// <remarks>The photo behind the room, by the names under which other tools know it.</remarks>
public sealed partial class GUIScript
{
    public required PhotoBackground Photo { get; init; }
    public required PhotoBar PhotoBar { get; init; }
    public required Photos.Painter SketchPainter { get; init; }

    public required SceneObject CameraPreview { get; init; }

    public bool BackgroundMode => Photo.On;
    public bool Locked => Photo.Locked;

    public void ActivateBackground() => Photo.Begin();
    public void ChangePosition() => Photo.BeginHere();
    public void LockUnlockImage() => Photo.LockOrUnlock();
    public void DeactivateBackground() => Photo.End();

    /// <summary>The plan takes the photo's place, and gives it back.</summary>
    public void Convert3Dto2DBackgroundMode() => PhotoBar.Object.Shown = false;
    public void Convert2Dto3DBackgroundMode() => Photo.Reopen();

    /// <summary>Saved viewpoints are of no use from above.</summary>
    public void activateLoadPositionButton() => PhotoBar.Saved.Shown = !BackgroundMode && orbitScript is { SavedPositions: not null, isTopView: false };
    public void deactivateLoadPositionButton() => PhotoBar.Saved.Shown &= BackgroundMode || orbitScript is not { SavedPositions: not null, isTopView: true };

    public void Visible3DWallMovement() => WallMoving.Tool.Shown = true;
    public void UnVisible3DWallMovement() => WallMoving.Tool.Shown = false;

    public void TakePhotoFromDeviceCamera() => CameraPreview.Shown = true;
}
