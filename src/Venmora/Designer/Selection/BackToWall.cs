using System.Numerics;
using Engine;
using Venmora.Products;
using Venmora.RoomPlan;

namespace Venmora.Designer;

/// <summary>Furniture that stood with its back to a wall turns its back to the wall that it is dragged to, as new furniture does.</summary>
sealed class BackToWall
{
    /// <summary>
    /// Metres from the wall behind it at which furniture still belongs to that wall, at which it is drawn to one, and by which another wall
    /// must be nearer to the hand.
    /// </summary>
    const float Belongs = 0.2f,
        Near = 0.06f,
        Nearer = 0.15f;

    readonly Appartment room;
    readonly SceneObject product;

    /// <summary>From the product's origin to its middle and from there to its back, in world units, when it is not turned.</summary>
    readonly Vector3 middle;
    readonly float back;
    BuiltWall wall;

    BackToWall(SceneObject product, BoxCollider box, Appartment room, BuiltWall wall)
    {
        (this.product, this.room, this.wall) = (product, room, wall);
        middle = Vector3.Transform(box.Middle - product.Position, Quaternion.Inverse(product.Rotation));
        back = box.Reach(Beside.FrontOf(product));
    }

    /// <summary>Nothing when the product stands elsewhere, or turns by rules of its own.</summary>
    public static BackToWall? Of(SceneObject product, Appartment room)
    {
        if (
            product.Get<ObjectProperties>() is not { ActivateKitchenSystem: false }
            || product.Layer == ContactRules.Loose
            || product.Get<BoxCollider>() is not { } box
        )
            return null;
        var front = Beside.FrontOf(product);
        var reach = box.Reach(front);
        return
            room.NearestWall(box.Middle - front * reach) is { } place
            && Vector3.Dot(place.Wall.Object.Forward, -front) > 0.999f
            && Math.Abs(Away(place.Wall, box.Middle) - reach) < Belongs * RoomSpace.Metre
            ? new BackToWall(product, box, room, place.Wall)
            : null;
    }

    static float Away(BuiltWall wall, Vector3 point) => Vector3.Dot(wall.Object.Position - point, wall.Object.Forward);

    /// <summary>Turns the product to the wall that the hand is nearest to, if its back would be at that wall there.</summary>
    /// <param name="hand">The point that was grabbed, as it is carried now.</param>
    /// <param name="held">From there to the product's origin, as it was when it was grabbed.</param>
    /// <param name="grabbed">How the product was turned then.</param>
    /// <returns>Where its origin goes.</returns>
    public Vector3 Follow(Vector3 hand, Vector3 held, Quaternion grabbed)
    {
        var nearest = room.NearestWall(hand)?.Wall ?? wall;
        if (nearest != wall && Distance(nearest, hand) < Distance(wall, hand) - Nearer * RoomSpace.Metre && IsAt(nearest, out var turned))
        {
            wall = nearest;
            product.Rotation = turned;
        }
        var at = Origin(product.Rotation);
        var off = Away(wall, at + Vector3.Transform(middle, product.Rotation)) - back;
        // Flush, as long as it is there.
        return Math.Abs(off) < Near * RoomSpace.Metre && Vector3.Dot(wall.Object.Forward, -Beside.FrontOf(product)) > 0.999f
            ? at + wall.Object.Forward * (off - Standing.Gap)
            : at;

        Vector3 Origin(Quaternion rotation) => hand + Vector3.Transform(held, rotation * Quaternion.Inverse(grabbed));

        bool IsAt(BuiltWall other, out Quaternion rotation)
        {
            var inwards = -other.Object.Forward;
            rotation = Angles.Rotation(new Vector3(0, float.RadiansToDegrees(MathF.Atan2(inwards.X, inwards.Z)), 0));
            return Away(other, Origin(rotation) + Vector3.Transform(middle, rotation)) - back < Near * RoomSpace.Metre;
        }
    }

    static float Distance(BuiltWall wall, Vector3 point)
    {
        var place = WallPlace.Of(wall, point);
        return Vector3.Distance((place with { X = Math.Clamp(place.X, 0, wall.Length) }).Point with { Y = 0 }, point with { Y = 0 });
    }
}
