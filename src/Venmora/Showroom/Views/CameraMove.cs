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

    /// <summary>The mouse belongs to the camera. End gives it back, and takes it again.</summary>
    public bool Locked { get; private set; } = true;

    void IUpdate.Update()
    {
        var (input, time) = (Object.World!.Input, Object.World.Clock.Delta);
        if (Locked)
        {
            var look = MouseAxes.Of(input) * cameraSensitivity * time;
            (rotationX, rotationY) = (rotationX + look.X, Math.Clamp(rotationY + look.Y, -90, 90));
            Object.LocalRotation = MouseAxes.Rotation(rotationX, rotationY);
        }
        var speed = normalMoveSpeed * (input.Shift ? fastMoveFactor : input.Held(Key.LeftControl) || input.Held(Key.RightControl) ? slowMoveFactor : 1);
        Object.Position += (Object.Forward * input.Vertical + Object.Right * input.Horizontal) * speed * time;
        if (input.Typing) return;
        if (input.Held(Key.Q)) Object.Position += Object.Up * climbSpeed * time;
        if (input.Held(Key.E)) Object.Position -= Object.Up * climbSpeed * time;
        if (input.Pressed(Key.End)) Locked = !Locked;
    }
}
