using System.Numerics;
using Engine;
using Venmora.Products;
using Venmora.RoomPlan;

namespace Venmora.Designer;

/// <summary>Lets the sun in through the room's largest window, slanting away from the usual view.</summary>
public sealed class RoomSun(Appartment room) : Component, IUpdate
{
    /// <summary>Over the right shoulder of somebody who looks at the room from its usual side.</summary>
    public static readonly Vector3 Usual = new(50, -30, 0);
    (OnWall? Window, float Yaw) known;

    void IUpdate.Update()
    {
        OnWall? largest = null;
        foreach (var item in room.onWalls)
            if (
                item.Exists()
                && item.needHole
                && item.Object.LocalPosition.Y > item.size.Y / 2 + 0.1f
                && (largest is null || item.size.X * item.size.Y > largest.size.X * largest.size.Y)
            )
                largest = item;
        var now = (largest, largest is null ? 0 : largest.Object.WorldAngles.Y);
        if (now == known)
            return;
        known = now;
        var way = now.Item2 + 180;
        Object.WorldAngles = largest is null ? Usual : new Vector3(36, way + MathF.CopySign(24, Angles.Difference(way, 0)), 0);
    }
}
