using System.Numerics;
using Engine;
using Venmora.Products;
using Venmora.RoomPlan;
using Venmora.Shell;

namespace Venmora.Designer;

/// <summary>How products stand in the room: clear of the walls and of each other.</summary>
static class Standing
{
    /// <summary>World units left between a product and what it stands against.</summary>
    public const float Gap = 0.005f;

    static readonly Layers walls = Layers.Of(RoomObjects.WallLayer);

    /// <summary>Pushes a product off all walls that it reaches into. Where there is no room between them it stays where it was.</summary>
    /// <param name="turn">It stands with its back to the first of them: the one that it is closest to.</param>
    public static bool KeepOffWalls(SceneObject product, bool turn = false)
    {
        if (product.Get<BoxCollider>() is not { Enabled: true } box)
            return true;
        var before = Pose.Of(product);
        // In a corner one wall pushes towards the other; between two that are too close it never ends.
        for (var tries = 0; tries < 6; tries++)
        {
            if (NearestWall(box) is not { } wall)
                return true;
            var inwards = -wall.Forward;
            if (turn)
                product.WorldAngles = new Vector3(0, float.RadiansToDegrees(MathF.Atan2(inwards.X, inwards.Z)), 0);
            // What is as wide as the room touches both walls.
            var off = box.Reach(inwards) + (tries < 3 ? Gap : 0) - Vector3.Dot(box.Middle - wall.Position, inwards);
            // Furniture stands flush against its wall, a vase stays where it was put.
            if (!turn || product.Layer != ContactRules.Loose || off > 0)
                product.Position += inwards * off;
            turn = false;
        }
        before.Give(product);
        return false;
    }

    /// <summary>To the nearest free place, if that is no farther than the product is wide.</summary>
    /// <param name="from">Past all of this one, however wide it is.</param>
    public static bool StepAside(SceneObject product, Appartment room, SceneObject? from = null)
    {
        if (product.Get<BoxCollider>() is not { } box)
            return false;
        var farthest = box.Reach(Vector3.UnitX) + box.Reach(Vector3.UnitZ) + (from?.Get<BoxCollider>()?.Bounds.Size.Length() ?? 0);
        return StepAside(product, [product], room, farthest);
    }

    /// <summary>The same for things that move together, as parts of a whole.</summary>
    public static bool StepAside(SceneObject whole, IReadOnlyList<SceneObject> parts, Appartment room, float farthest)
    {
        var (before, middles) = (Pose.Of(whole), MiddlesOf(parts, room));
        // Kitchen units stay in their run.
        Vector3? front =
            parts is [var single] && single.Get<ObjectProperties>() is { ActivateKitchenSystem: true } ? Beside.FrontOf(single) : null;
        if (whole.World!.Space.FindRoom(whole, Vector3.Zero, Vector3.Zero, Allowed) is not { } aside || aside.Length() > farthest)
            return false;
        whole.Position += aside;
        if (parts.All(part => IsFree(part, room, with: whole)))
            return true;
        before.Give(whole);
        return false;

        bool Allowed(Vector3 way) =>
            Array.TrueForAll(middles, middle => room.Contains(middle + way))
            && (front is not { } ahead || Math.Abs(Vector3.Dot(way, ahead)) < 0.01f);
    }

    /// <summary>The points, half as high as the room, that have to lie in its outline.</summary>
    public static Vector3[] MiddlesOf(IEnumerable<SceneObject> things, Appartment room) =>
        [
            .. things.Select(thing =>
                (thing.Get<BoxCollider>()?.Middle ?? thing.Position) with
                {
                    Y = room.Object.Position.Y + room.height / 2 * RoomSpace.Metre,
                }
            ),
        ];

    /// <summary>Whether it can stay where it stands: in the room, and in nothing else.</summary>
    /// <param name="with">What moves together with it does not count.</param>
    public static bool IsFree(SceneObject product, Appartment room, SceneObject? with = null) =>
        IsInside(product, room) && Met(product, with) is null && !MeetsCabinet(product);

    /// <summary>It was turned or resized: it goes off the walls, and aside from others. False when there is no room for it.</summary>
    public static bool Settle(SceneObject product, Appartment room) =>
        KeepOffWalls(product) && (IsFree(product, room) || StepAside(product, room));

    static SceneObject? NearestWall(BoxCollider box)
    {
        var middle = box.Middle;
        return box
            .Object.World!.Space.Overlapping(box, walls)
            .Where(other => other.Object.Tag == "Wall")
            .MinBy(other => Vector3.DistanceSquared(other.ClosestPoint(middle), middle))
            ?.Object;
    }

    /// <summary>Whether it stands within the room's outline and reaches into no wall.</summary>
    public static bool IsInside(SceneObject product, Appartment room) =>
        !OutsidedObjectDetector.Detects(product, room)
        && (product.Get<BoxCollider>() is not { Enabled: true } box || NearestWall(box) is null);

    /// <summary>
    /// A step was taken back and the product is where it was. Only when a new plan has put the walls elsewhere it goes to the nearest place
    /// that there is; false when there is none.
    /// </summary>
    public static bool Returns(SceneObject product, Appartment room)
    {
        var stands = product.Get<OnWall>() is { } item
            ? room.PlaceOf(item) is not null || item.HangAgain()
            : !OutsidedObjectDetector.Detects(product, room) || NearestPlace.Take(product, room);
        if (stands)
            return true;
        if (product.Get<OnWall>() is not null)
            OnWall.SayNoRoom(room.Object.World!);
        else
            room.Object.World!.Interface.Toast(
                Texts.Of("Ürünün eski yeri artık odada değil.", "The place where the product was is no longer in the room."),
                "warning",
                error: true
            );
        return false;
    }

    /// <summary>Below a table is the floor, and no further.</summary>
    public static void KeepAboveFloor(SceneObject product, Appartment room)
    {
        if (product.Get<OnWall>() is not null || product.Get<BoxCollider>() is not { } box)
            return;
        var missing = room.Object.PointToWorld(Vector3.Zero).Y - (box.Middle.Y - box.Reach(Vector3.UnitY));
        if (missing > Beside.Clearance)
            product.Position += Vector3.UnitY * missing;
    }

    /// <summary>Whether it has been lifted into the ceiling or through it. What is too high for the room may stand on the floor.</summary>
    public static bool MeetsCeiling(SceneObject product, Appartment room) =>
        product.Get<BoxCollider>() is { Bounds: var box }
        && box.Min.Y > room.Object.Position.Y + Foothold
        && box.Max.Y > room.Object.Position.Y + room.height * RoomSpace.Metre + 0.01f;

    /// <summary>Whether it hangs from a ceiling at this height in metres, as lamps do. A vase on a high wardrobe does not.</summary>
    public static bool HangsFromCeiling(SceneObject product, Appartment room, float height) =>
        product.Get<OnWall>() is null
        && product.Get<BoxCollider>() is { Bounds: var box }
        && box.Min.Y >= room.Object.Position.Y + Foothold
        && Math.Abs(box.Max.Y - room.Object.Position.Y - height * RoomSpace.Metre) <= 0.15f
        && !IsBorne(product);

    /// <summary>Whether something bears the product from below: the floor, a table top.</summary>
    public static bool IsBorne(SceneObject product)
    {
        if (product.Get<BoxCollider>() is not { } box)
            return true;
        var foot = box.Middle - Vector3.UnitY * box.Reach(Vector3.UnitY);
        return Sight.Meet(product.World!, new Ray(foot + Vector3.UnitY * Foothold, -Vector3.UnitY), except: product) is { } below
            && foot.Y - below.Point.Y < Foothold;
    }

    /// <summary>Whether it may stand on other products.</summary>
    public static bool IsSmall(SceneObject product) =>
        product.Get<ObjectProperties>() is { FloorHeight: 0 } record && (product.Layer == ContactRules.Loose || record.PlaceToPoint);

    /// <summary>Flat and large: it lies on the floor, whatever stands there.</summary>
    public static bool IsRug(SceneObject product) =>
        product.Get<BoxCollider>() is { } box
        && box.Reach(Vector3.UnitY) < 0.02f * RoomSpace.Metre
        && Math.Max(box.Reach(Vector3.UnitX), box.Reach(Vector3.UnitZ)) > 0.4f * RoomSpace.Metre;

    /// <summary>
    /// Small things that were put at or over another product stand on whatever is below them there: its top, the floor beside it.
    /// </summary>
    public static void PutOnto(SceneObject product, SceneObject other)
    {
        if (!IsSmall(product))
            return;
        if (product.Get<BoxCollider>() is not { } own || other.Get<BoxCollider>() is not { } its)
            return;
        // A rug lies below a table, not on it.
        if (own.Reach(Vector3.UnitX) > its.Reach(Vector3.UnitX) || own.Reach(Vector3.UnitZ) > its.Reach(Vector3.UnitZ))
            return;
        var from = own.Middle with { Y = its.Middle.Y + its.Reach(Vector3.UnitY) + Foothold };
        if (Sight.Meet(product.World!, new Ray(from, -Vector3.UnitY), except: product) is { } below)
            product.Position += Vector3.UnitY * (below.Point.Y - own.Middle.Y + own.Reach(Vector3.UnitY));
    }

    /// <summary>Onto whatever is below its middle.</summary>
    public static void Drop(SceneObject product)
    {
        if (
            product.Get<BoxCollider>() is { } box
            && Sight.Meet(product.World!, new Ray(box.Middle, -Vector3.UnitY), except: product) is { } below
        )
            product.Position += Vector3.UnitY * (below.Point.Y - box.Middle.Y + box.Reach(Vector3.UnitY));
    }

    /// <summary>It has left what bore it: furniture its rug, a small thing whatever it was.</summary>
    public static void StepDown(SceneObject product)
    {
        if (
            product.Get<BoxCollider>() is not { } box
            || Sight.Meet(product.World!, new Ray(box.Middle, -Vector3.UnitY), except: product) is not { } below
        )
            return;
        var missing = box.Middle.Y - box.Reach(Vector3.UnitY) - below.Point.Y;
        if (missing > 0 && (missing < Foothold || IsSmall(product)))
            product.Position -= Vector3.UnitY * missing;
    }

    /// <summary>World units by which something may stand above what bears it.</summary>
    const float Foothold = 0.1f;

    /// <summary>The product that another one reaches into. What hangs on a wall is not asked about.</summary>
    /// <param name="with">What moves together with it does not count.</param>
    public static SceneObject? Met(SceneObject product, SceneObject? with = null) =>
        Met(product, other => other.Get<OnWall>() is null && (with is null || !other.IsIn(with)));

    /// <summary>Whether a cabinet hangs where the product stands.</summary>
    public static bool MeetsCabinet(SceneObject product) =>
        product.Layer != ContactRules.Loose && Met(product, other => other.Get<OnWall>() is { IsInTheWay: true }) is not null;

    static SceneObject? Met(SceneObject product, Predicate<SceneObject> counts)
    {
        var space = product.World!.Space;
        foreach (var own in product.All<BoxCollider>())
        {
            if (own.Exact)
                continue;
            foreach (var other in space.Overlapping(own, TouchControl.Products))
            {
                if (other.Exact || !space.Collide(own, other) || other.Owner.Tag != PlacedProducts.Tag)
                    continue;
                if (counts(other.Owner))
                    return other.Owner;
            }
        }
        return null;
    }
}
