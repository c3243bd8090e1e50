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

    public void TakePhotoFromDeviceCamera() => CameraPreview.Shown = true;
}
