using System.Numerics;

namespace Engine;

public sealed partial class Space
{
    readonly List<BoxCollider> inTheWay = [];

    void MoveBodies()
    {
        for (var i = Bodies.Count - 1; i >= 0; i--)
        {
            var body = Bodies[i];
            if (body.Kinematic || body.Velocity == Vector3.Zero || !body.Exists())
                continue;
            Slide(body);
        }
    }

    /// <summary>
    /// Moves a body by its velocity. What it meets takes away the part of the motion that leads into it, the rest goes on alongside.
    /// </summary>
    void Slide(Body body)
    {
        var (free, velocity) = (FreeAxes(body), body.Velocity);
        velocity *= free;
        Push(body.Object, velocity * World.StepLength, free, ref velocity);
        body.Velocity = velocity;
    }

    /// <summary>
    /// Moves a thing as far as it can go: up to what is in its way and then alongside, and only along the axes that its own body leaves
    /// free.
    /// </summary>
    public void Push(SceneObject item, Vector3 way)
    {
        var (free, none) = (item.Get<Body>() is { } body ? FreeAxes(body) : Vector3.One, Vector3.Zero);
        Push(item, way * free, free, ref none);
    }

    static Vector3 FreeAxes(Body body) =>
        new(
            body.Freeze.HasFlag(Freeze.PositionX) ? 0 : 1,
            body.Freeze.HasFlag(Freeze.PositionY) ? 0 : 1,
            body.Freeze.HasFlag(Freeze.PositionZ) ? 0 : 1
        );

    void Push(SceneObject item, Vector3 left, Vector3 free, ref Vector3 velocity)
    {
        CatchUp();
        // Three faces can meet in a corner; a fourth try finds nothing new.
        for (var tries = 0; tries < 4 && left.LengthSquared() > 1e-12f; tries++)
        {
            var (share, normal) = FirstObstacle(item, left);
            item.Position += left * share;
            if (share >= 1)
                break;
            left = Along(left * (1 - share), normal) * free;
            velocity = Along(velocity, normal) * free;
            CatchUp();
        }
    }

    static Vector3 Along(Vector3 motion, Vector3 normal) => motion - normal * Math.Min(0, Vector3.Dot(motion, normal));

    (float Share, Vector3 Normal) FirstObstacle(SceneObject item, Vector3 way)
    {
        var (share, normal) = (1f, Vector3.Zero);
        foreach (var own in item.All<BoxCollider>())
        {
            if (own.Slot < 0 || !own.Blocks)
                continue;
            var box = own.Box;
            var bounds = own.Bounds;
            FindNear(bounds.With(new Bounds(bounds.Min + way, bounds.Max + way)), inTheWay);
            foreach (var other in inTheWay)
            {
                if (!other.Blocks || Ignores(own.Object.Layer, other.Object.Layer) || !other.Exists() || other.Object.IsIn(item))
                    continue;
                // What a thing stands in already does not hold it: it must be able to get out.
                if (!box.Sweep(other.Box, way, Flush, out var enter, out var touch, out var face) || enter <= 0 || touch >= share)
                    continue;
                (share, normal) = (Math.Max(0, touch), face);
            }
        }
        return (share, normal);
    }
}
