using System.Numerics;
using Engine;

namespace Venmora.Products;

/// <summary>A picture that stands in the room turns with the camera, once its place is final.</summary>
sealed class FacesCamera : Component, IUpdate
{
    void IUpdate.Update()
    {
        if (Get<ObjectProperties>() is not { positioned: true } || Camera.Main is not { } camera)
            return;
        var (own, its) = (Object.Rotation, camera.Object.Rotation);
        var turned = Quaternion.Normalize(new Quaternion(own.X, its.Y, own.Z, its.W));
        if (MathF.Abs(Quaternion.Dot(own, turned)) < 0.999999f)
            Object.Rotation = turned;
    }
}
