using System.Numerics;
using Engine;
using Venmora.Products;

namespace Venmora.Designer;

/// <summary>
/// Turns the selected product, or its group as one thing, to any angle by hand. It catches where the product is in line with the nearest
/// wall, or half-way between, and steps aside where there is no room to turn.
/// </summary>
public sealed class FreeTurning(Workbench bench, TouchControl touch, ProductGroup group) : Component
{
    const float Catch = 4,
        Marks = 45;

    SceneObject? held;
    Vector3 middle;
    Pose from;
    float yaw,
        wanted,
        wall;

    /// <summary>Somebody is turning it.</summary>
    public bool On => held is not null;

    /// <summary>Degrees by which it is turned from the nearest wall.</summary>
    public float Degrees =>
        touch.selectedObject.OrNone() is { } product ? MathF.Round(((product.WorldAngles.Y - wall) % 360 + 360) % 360) % 360 : 0;

    public void Begin()
    {
        if (touch.selectedObject.OrNone() is not { } product || group.TakeHold() is not { } thing)
            return;
        (held, from, yaw) = (thing, Pose.Of(thing), product.WorldAngles.Y);
        middle = (thing.Get<BoxCollider>()?.Middle ?? thing.Position) with { Y = thing.Position.Y };
        wanted = yaw;
        wall = bench.Room.NearestWall(middle)?.Wall.Object.WorldAngles.Y ?? 0;
    }

    /// <summary>So that the product's front looks to a place.</summary>
    public void Towards(Vector3 place) => To(float.RadiansToDegrees(MathF.Atan2(place.X - middle.X, place.Z - middle.Z)));

    public void By(float degrees) => To(wanted + degrees);

    void To(float degrees)
    {
        if (held is not { } thing)
            return;
        wanted = degrees;
        var (last, mark) = (Pose.Of(thing), wall + MathF.Round((wanted - wall) / Marks) * Marks);
        from.Give(thing);
        thing.TurnAround(middle, Vector3.UnitY, (Math.Abs(wanted - mark) < Catch ? mark : MathF.Round(wanted)) - yaw);
        if (!group.Fits(thing))
            last.Give(thing);
        group.Follow();
    }

    public void End()
    {
        if (held is null)
            return;
        held = null;
        group.LetGo();
    }

    /// <summary>It goes back to where it was. False when nobody is turning it.</summary>
    public bool GiveUp()
    {
        if (held is not { } thing)
            return false;
        from.Give(thing);
        End();
        return true;
    }
}
