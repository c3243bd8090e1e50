using System.Numerics;
using Engine;
using Venmora.RoomPlan;

namespace Venmora.Designer;

/// <summary>What somebody sees who looks along a ray into the room: parts of products, walls, floor and ceiling.</summary>
public static class Sight
{
    static readonly Layers all = TouchControl.Parts.With(RoomObjects.WallLayer, RoomObjects.FloorLayer);

    /// <summary>Walls seen from behind are looked through, and so are their openings and what is hidden.</summary>
    /// <param name="except">A product that is just being put somewhere does not stand in its own way.</param>
    public static RayHit? Meet(World world, Ray ray, SceneObject? except = null)
    {
        var hits = world.Space.CastAll(ray, all);
        for (var i = hits.Count - 1; i >= 0; i--)
        {
            var item = hits[i].Object;
            if (except is not null && item.IsIn(except))
                continue;
            if (
                item.Get<MeshRenderer>() is { Enabled: false } or { Unseen: true }
                || item.Tag == "Wall" && Vector3.Dot(ray.Direction, item.Forward) < 0
            )
                continue;
            if (item.Get<BuiltWall>() is { } wall && wall.IsOpenAt(hits[i].Point))
                continue;
            return hits[i];
        }
        return null;
    }
}
