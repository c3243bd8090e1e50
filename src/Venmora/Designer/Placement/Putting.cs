using System.Numerics;
using Engine;
using Venmora.Products;
using Venmora.RoomPlan;

namespace Venmora.Designer;

/// <summary>Puts products where the user points.</summary>
static class Putting
{
    /// <summary>The ceiling for which the lists give the heights of lamps, in centimetres.</summary>
    const float UsualCeiling = 280;

    /// <summary>Metres that something on a wall has to be deep to bear things.</summary>
    const float Shelf = 0.1f;

    /// <summary>
    /// Stands the product there, or hangs it, clear of the walls and with its back to the one that it is put against. False when the ray
    /// meets nothing, or the walls leave no room there: then it is where it was.
    /// </summary>
    public static bool Put(SceneObject product, Ray ray, Appartment room)
    {
        var record = product.Need<ObjectProperties>();
        if (record is OnWall hanging)
        {
            // From above nobody can point at a height: it hangs where its kind does.
            product.Position = product.Position with { Y = hanging.UsualHeight };
            hanging.Move(ray);
            return room.PlaceOf(hanging) is not null;
        }
        if (Sight.Meet(product.World!, ray, except: product) is not { } seen)
            return false;
        var before = Pose.Of(product);
        product.Position = PlaceFor(product, record, ray, seen, room);
        if (Standing.KeepOffWalls(product, turn: true) && Standing.IsInside(product, room) && !Standing.MeetsCabinet(product))
        {
            // Whoever points at a product means a side of it, and is asked for it. Beside one it steps aside, and a chair does so from a
            // table.
            var asked = seen.Object.Nearest<ObjectProperties>() is { Object.Layer: not ContactRules.Loose };
            if (Standing.Met(product) is { } met)
            {
                if ((product.Layer, met.Layer) == (ContactRules.Seats, ContactRules.Tables))
                    Standing.StepAside(product, room, met);
                else if (!asked)
                    Standing.StepAside(product, room);
            }
            return true;
        }
        before.Give(product);
        return false;
    }

    static Vector3 PlaceFor(SceneObject product, ObjectProperties record, Ray ray, RayHit seen, Appartment room)
    {
        var floor = room.Object.Position.Y;
        if (record.FloorHeight > 0)
            return seen.Point with { Y = floor + Height(product, record, room) / 100 * RoomSpace.Metre };
        return product.Layer != ContactRules.Loose && !record.PlaceToPoint
            ? seen.Point with
            {
                Y = floor,
            }
            : OnSurface(product, ray, seen, room);
    }

    /// <summary>
    /// Where a small thing stands that is held at something: on its top, or on what lies before its front. A rug lies below a sofa, not on
    /// it.
    /// </summary>
    public static Vector3 OnSurface(SceneObject product, Ray ray, RayHit seen, Appartment room)
    {
        var floor = room.Object.Position.Y;
        if (Standing.IsRug(product) && ray.Direction.Y < 0)
            return ray.At((floor - ray.Origin.Y) / ray.Direction.Y);
        // From above, before the wall is meant.
        if (EdgeOn(seen) is { } wall)
            seen = seen with
            {
                Point = seen.Point + wall.Forward * Vector3.Dot(wall.Position - seen.Point, wall.Forward),
                Normal = -wall.Forward,
            };
        if (seen.Normal.Y > 0.5f)
            return seen.Point;
        // Walls keep it off by themselves.
        var before = seen.Point + seen.Normal * ((product.Get<BoxCollider>()?.Reach(seen.Normal) ?? 0) + 0.05f);
        return (seen.Object.Tag == "Wall" ? seen.Point : before) with { Y = Below(product, before)?.Point.Y ?? floor };
    }

    /// <summary>What bears a thing there.</summary>
    static RayHit? Below(SceneObject product, Vector3 from)
    {
        var below = Sight.Meet(product.World!, new Ray(from, -Vector3.UnitY), except: product);
        return below is { } edge && EdgeOn(edge) is not null ? Below(product, edge.Point - Vector3.UnitY * 0.01f) : below;
    }

    /// <summary>The wall, or what is flat on it, of whose upper edge a point is. Nothing stands there.</summary>
    static SceneObject? EdgeOn(RayHit seen) =>
        seen.Normal.Y < 0.5f ? null
        : seen.Object.Tag == "Wall" ? seen.Object
        : seen.Object.Nearest<OnWall>() is { } item
        && (item.needHole ? seen.Point.Y > item.Object.Position.Y : item.IsCurtain || item.size.Z < Shelf)
            ? item.Object
        : null;

    /// <summary>What reaches up to the ceiling hangs from it, however high it is.</summary>
    static float Height(SceneObject product, ObjectProperties record, Appartment room)
    {
        var top = record.FloorHeight + (product.Get<BoxCollider>()?.Size.Y ?? 0) * product.LocalScale.Y * 100;
        return record.FloorHeight + (Math.Abs(top - UsualCeiling) < 2 ? room.height * 100 - UsualCeiling : 0);
    }
}
