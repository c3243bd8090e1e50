/*
 * Turns the camera by mouse while Locked holds, and moves it by keys in each update, Locked or
 * not. Hold is the one place that takes the pointer or gives it back: on the first frame, on
 * disabling, by End and by Escape. It takes the pointer only for the main camera.
 */
using System.Numerics;
using Engine;

namespace Venmora.Showroom;

/// <summary>Flies a camera with mouse and keyboard.</summary>
public sealed class CameraMove : Component, IUpdate
{
    public float cameraSensitivity { get; set; } = 90;
    public float climbSpeed { get; set; } = 4;
    public float normalMoveSpeed { get; set; } = 10;
    public float slowMoveFactor { get; set; } = 0.25f;
    public float fastMoveFactor { get; set; } = 3;

    public float rotationX { get; private set; }
    public float rotationY { get; private set; }

    /// <summary>
    /// The rotation set here last; null at first, so the first look takes up the camera's own
    /// angles.
    /// </summary>
    Quaternion? turned;
    ClosesOnEscape? escape;

    /// <summary>The mouse belongs to the camera. End gives it back, and takes it again; Escape gives it back too.</summary>
    public bool Locked { get; private set; } = true;

    protected override void OnFirstFrame() => Hold(Locked);

    protected override void OnDisabled() => Hold(false);

    /// <summary>Nobody loses his pointer to something that only stands in the picture.</summary>
    void Hold(bool locked)
    {
        Locked = locked;
        if (Object.World is not { } world)
            return;
        // An escape in place means that this component took the pointer, so it gives back only its
        // own.
        if (escape is not null)
            world.Input.HoldsPointer = false;
        escape?.Destroy();
        escape = null;
        if (!locked || Get<Camera>() is not { } camera || camera != Camera.Main)
            return;
        world.Input.HoldsPointer = true;
        escape = Object.Add(new ClosesOnEscape { Close = () => Hold(false) });
    }

    void IUpdate.Update()
    {
        var (input, time) = (Object.World!.Input, Object.World.Clock.Delta);
        if (Locked && MouseAxes.Of(input) * cameraSensitivity * time is var look && look != Vector2.Zero)
        {
            // Others turn the camera too: it goes on from where it looks.
            if (Object.LocalRotation != turned)
                (rotationX, rotationY) = (Object.LocalAngles.Y, -Angles.Difference(0, Object.LocalAngles.X));
            (rotationX, rotationY) = (rotationX + look.X, Math.Clamp(rotationY + look.Y, -90, 90));
            // With rotationY at 89, a look of 1.8 stops at 90 instead of tipping over.
            Object.LocalRotation = MouseAxes.Rotation(rotationX, rotationY);
            turned = Object.LocalRotation;
        }
        // Shift wins over Control: 10 becomes 30 with it and 2.5 with Control, by the values set
        // above.
        var speed =
            normalMoveSpeed
            * (
                input.Shift ? fastMoveFactor
                : input.Held(Key.LeftControl) || input.Held(Key.RightControl) ? slowMoveFactor
                : 1
            );
        Object.Position += (Object.Forward * input.Vertical + Object.Right * input.Horizontal) * speed * time;
        // Q, E and End may belong to the text being typed.
        if (input.Typing)
            return;
        if (input.Held(Key.Q))
            Object.Position += Object.Up * climbSpeed * time;
        if (input.Held(Key.E))
            Object.Position -= Object.Up * climbSpeed * time;
        if (input.Pressed(Key.End))
            Hold(!Locked);
    }
}
