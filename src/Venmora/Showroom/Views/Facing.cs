using System.Numerics;
using Engine;

namespace Venmora.Showroom;

/// <summary>Turns its forward axis to the main camera.</summary>
public sealed class LookAtMe : Component, IUpdate
{
    void IUpdate.Update()
    {
        if (Camera.Main is { } camera)
            Facing.Turn(Object, camera.Object.Position);
    }
}

/// <summary>Turns its forward axis to something, the main camera at first.</summary>
public sealed class Billboard : Component, IUpdate
{
    public SceneObject? target { get; set; }

    protected override void OnFirstFrame() => target = Camera.Main?.Object;

    void IUpdate.Update()
    {
        if (target.Exists())
            Facing.Turn(Object, target.Position);
    }
}

/// <summary>Stays turned as it was made, whatever its parents do.</summary>
public sealed class FixRotation : Component, ILateUpdate
{
    Quaternion rotation;

    protected override void OnCreated() => rotation = Object.Rotation;

    void ILateUpdate.LateUpdate()
    {
        if (Object.Rotation != rotation)
            Object.Rotation = rotation;
    }
}

static class Facing
{
    public static void Turn(SceneObject item, Vector3 to)
    {
        var way = to - item.Position;
        if (way.Length() < 1e-5f)
            return;
        var angles = new Vector3(
            -float.RadiansToDegrees(MathF.Asin(Math.Clamp(way.Y / way.Length(), -1, 1))),
            float.RadiansToDegrees(MathF.Atan2(way.X, way.Z)),
            0
        );
        // What rests asks for no new picture.
        if (Vector3.Distance(item.Forward, way / way.Length()) > 1e-4f)
            item.WorldAngles = angles;
    }
}
