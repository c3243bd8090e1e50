using System.Numerics;
using Engine;
using Venmora.RoomPlan;
using Venmora.Shell;

namespace Venmora.Showroom;

/// <summary>Lets the visitor walk with the camera that a showroom brings, and keeps him out of walls and furniture.</summary>
public sealed class RoomWalk
{
    /// <summary>
    /// Half the width of a person, and the heights at which he can bump into something: he steps over rugs, and lamps hang above him.
    /// </summary>
    const float Reach = 0.2f * RoomSpace.Metre,
        Apart = 0.32f * RoomSpace.Metre;

    static readonly float[] heights = [0.5f, 0.82f, 1.14f, 1.46f];

    readonly BoxCollider[] solid;
    readonly float floor;

    public RoomWalk(World world, SceneObject camera)
    {
        // Only what is seen stands in the way.
        solid = [.. world.All<BoxCollider>().Where(collider => collider.Object.Get<MeshRenderer>() is not null)];
        floor = solid.Select(collider => collider.Bounds.Min.Y).DefaultIfEmpty(0).Min();
        Walker = camera.Get<FlyCamera>() ?? camera.Add(new FlyCamera());
        Walker.MayStand = MayGo;
        // Two would pull at the same eyes.
        Walker.Enabled = camera.Get<CameraMove>() is not { Enabled: true };
        if (camera.Get<DragRecogniser>() is null)
            camera.Add(new DragRecogniser());
    }

    public FlyCamera Walker { get; }

    /// <summary>
    /// Short steps, as a slow picture must not take anybody through a wall. Who has come too close to something can still go away from it.
    /// </summary>
    bool MayGo(Vector3 place)
    {
        var from = Walker.Object.Position;
        var steps = (int)MathF.Ceiling(Vector3.Distance(from, place) / (Reach / 2));
        for (var step = 1; step <= steps; step++)
        {
            var (last, next) = (Vector3.Lerp(from, place, (step - 1f) / steps), Vector3.Lerp(from, place, (float)step / steps));
            foreach (var collider in solid)
                if (
                    collider.Exists()
                    && Distance(collider, next) is var distance
                    && distance < Reach
                    && distance < Distance(collider, last)
                )
                    return false;
        }
        return true;
    }

    /// <summary>From the person's middle to the box, seen from above; only what lies at his height counts.</summary>
    float Distance(BoxCollider collider, Vector3 place)
    {
        var least = float.MaxValue;
        foreach (var height in heights)
        {
            var at = place with { Y = floor + height * RoomSpace.Metre };
            var nearest = collider.ClosestPoint(at);
            if (Math.Abs(nearest.Y - at.Y) <= Apart / 2)
                least = Math.Min(least, at.FlatDistanceTo(nearest));
        }
        return least;
    }
}
