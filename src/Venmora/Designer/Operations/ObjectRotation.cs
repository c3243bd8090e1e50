using System.Numerics;
using Engine;

namespace Venmora.Designer;

/// <summary>Turns its object with the arrow keys while the left mouse button is held.</summary>
public sealed class ObjectRotation : Component, IUpdate
{
    const float DegreesPerSecond = 600;

    void IUpdate.Update()
    {
        var input = Object.World!.Input;
        var axis = new Vector3(input.Horizontal, input.Vertical, 0);
        if (!input.Held(MouseButton.Left) || axis == Vector3.Zero)
            return;
        Object.LocalRotation *= Quaternion.CreateFromAxisAngle(
            Vector3.Normalize(axis),
            float.DegreesToRadians(DegreesPerSecond * Object.World.Clock.Delta)
        );
    }
}
