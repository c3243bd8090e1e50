/*
 * Turns its object by the mouse while touch is allowed and the left button is not pressed. Each
 * frame adds the scaled movement to a running angle per axis, and Average turns that into the mean
 * of the latest angles, held within the limits. The result is set on top of the rotation the
 * object had in its first frame, so both axes are measured from that pose and not from the frame
 * before.
 */
using System.Numerics;
using Engine;

namespace Venmora.Showroom;

/// <summary>Turns with the mouse, evened out over the last frames.</summary>
public sealed class SmoothMouseLook : Component, IUpdate
{
    public enum RotationAxes
    {
        MouseXAndY,
        MouseX,
        MouseY,
    }

    readonly Queue<float> rotArrayX = new(),
        rotArrayY = new();
    Quaternion originalRotation;

    public RotationAxes axes { get; set; }
    public float sensitivityX { get; set; } = 15;
    public float sensitivityY { get; set; } = 15;
    public float minimumX { get; set; } = -360;
    public float maximumX { get; set; } = 360;
    public float minimumY { get; set; } = -60;
    public float maximumY { get; set; } = 60;
    public float frameCounter { get; set; } = 20;
    public bool canTouch { get; set; }

    public float rotationX { get; private set; }
    public float rotationY { get; private set; }
    public float rotAverageX { get; private set; }
    public float rotAverageY { get; private set; }

    public void SetTouch(bool state) => canTouch = state;

    protected override void OnFirstFrame()
    {
        // With a Body, physics could turn the object as well, so its rotation is frozen.
        if (Get<Body>() is { } body)
            body.Freeze |= Freeze.Rotation;
        originalRotation = Object.LocalRotation;
    }

    void IUpdate.Update()
    {
        var input = Object.World!.Input;
        if (!canTouch || input.Pressed(MouseButton.Left))
            return;
        var mouse = MouseAxes.Of(input);
        if (axes != RotationAxes.MouseY)
            rotAverageX = Average(rotArrayX, rotationX += mouse.X * sensitivityX, minimumX, maximumX);
        if (axes != RotationAxes.MouseX)
            rotAverageY = Average(rotArrayY, rotationY += mouse.Y * sensitivityY, minimumY, maximumY);
        // An axis that is switched off counts as 0 and keeps its starting direction.
        Object.LocalRotation =
            originalRotation
            * MouseAxes.Rotation(axes == RotationAxes.MouseY ? 0 : rotAverageX, axes == RotationAxes.MouseX ? 0 : rotAverageY);
    }

    float Average(Queue<float> recent, float angle, float least, float most)
    {
        // With frameCounter at 20 the queue settles at 19 angles. At 1 or less it is emptied again
        // at once, and the new angle is used unsmoothed.
        recent.Enqueue(angle);
        if (recent.Count >= frameCounter)
            recent.Dequeue();
        return ClampAngle(recent.Count > 0 ? recent.Average() : angle, least, most);
    }

    /// <summary>Limits that a package has the wrong way round hold the view still.</summary>
    public static float ClampAngle(float angle, float min, float max) => MathF.Max(min, MathF.Min(angle % 360, max));
}
