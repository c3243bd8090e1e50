using System.Numerics;
using Engine;
using Venmora.Backend;
using Venmora.Designer.Measure;
using Venmora.Products;
using Venmora.RoomPlan;

namespace Venmora.Designer;

/// <summary>
/// Finds the nearest free place for a product that has lost its own: at the wall that it stood at, at another one, anywhere in the room.
/// </summary>
static class NearestPlace
{
    /// <summary>Metres between the places that are tried, and from a wall at which furniture belongs to it.</summary>
    const float Step = 0.1f,
        AtWall = 0.2f;

    /// <param name="behind">The face of the wall that it had its back to, which may stand elsewhere now.</param>
    /// <returns>False when there is none: then it stays where it was. Kitchen units go nowhere but along their wall, and those for corners
    /// into one.</returns>
    public static bool Take(SceneObject product, Appartment room, Vector3? behind = null)
    {
        if (product.Get<OnWall>() is { } item)
            return Hang(item, room);
        if (product.Get<BoxCollider>() is not { } box)
            return false;
        var before = Pose.Of(product);
        var front = Beside.FrontOf(product);
        var kitchen = product.Get<ObjectProperties>() is { ActivateKitchenSystem: true };
        if (kitchen && IsForCorner(product))
        {
            foreach (var corner in KitchenRun.CornersFor(product, room).ToArray())
            {
                Stand(product, box, corner, 0);
                if (IsFree(product, room))
                    return true;
                before.Give(product);
            }
            return false;
        }
        if (behind is not null || kitchen)
        {
            var walls = room
                .Walls.Select(wall => (Wall: wall, Turn: 1 - Vector3.Dot(-wall.Object.Forward, front), Place: Nearest(wall, box.Middle)))
                .Where(near => near.Turn < 0.01f || !kitchen)
                .OrderBy(near => near.Turn > 0.01f)
                .ThenBy(near => Vector3.Distance(near.Place.Point, box.Middle));
            foreach (var near in walls)
            {
                if (StandAt(product, box, near.Place, room, kitchen ? 0 : Standing.Gap))
                    return true;
                before.Give(product);
                // The run goes on along its own wall.
                if (kitchen)
                    return false;
            }
        }
        if (kitchen)
            return false;
        if (StandAnywhere(product, box, room))
            return true;
        // A narrow room takes it the other way round.
        before.Give(product);
        product.Turn(new Vector3(0, 90, 0));
        if (StandAnywhere(product, box, room))
            return true;
        before.Give(product);
        return false;
    }

    /// <summary>Brings back into the room what stands in its walls or beyond them. What has no place stays.</summary>
    /// <returns>Whether anything was moved.</returns>
    public static bool TakeAllInside(Workbench bench)
    {
        var room = bench.Room;
        var outside = PlacedProducts
            .In(room)
            .Where(product => product.Get<OnWall>() is null && !Standing.IsSmall(product) && !Standing.IsInside(product, room))
            .ToArray();
        // Nobody is in the way of others while he has no place himself.
        foreach (var product in outside)
            product.Shown = false;
        var moved = false;
        foreach (var product in outside)
        {
            var stood = Pose.Of(product);
            product.Shown = true;
            if (!Take(product, room))
                continue;
            bench.Products.TellMoved(product, stood);
            moved = true;
        }
        return moved;
    }

    static bool Hang(OnWall item, Appartment room)
    {
        if (!item.ActivateKitchenSystem)
            return item.HangAgain();
        var own = room
            .Walls.Where(wall => Vector3.Dot(wall.Object.Forward, item.Object.Forward) > 0.99f)
            .Select(wall => Nearest(wall, item.Object.Position))
            .ToArray();
        if (IsForCorner(item.Object))
        {
            var ends = own.Select(place =>
                KitchenRun.InCorner(item.Object, place.Wall) with
                {
                    Y = WallPlace.Of(place.Wall, item.Object.Position).Y,
                }
            );
            return ends.OrderBy(end => Vector3.Distance(end.Point, item.Object.Position)).Any(end => item.HangExactly(end, clear: true));
        }
        return own.Length > 0
            && item.HangAt(
                room.FreePlace(
                    item,
                    own.MinBy(place => Vector3.Distance(place.Point, item.Object.Position)) with
                    {
                        Y = WallPlace.Of(own[0].Wall, item.Object.Position).Y,
                    },
                    clear: true
                )
            );
    }

    static bool IsForCorner(SceneObject product) => product.Get<ObjectProperties>()?.objectType == ObjectType.Corner;

    static WallPlace Nearest(BuiltWall wall, Vector3 point)
    {
        var place = WallPlace.Of(wall, point);
        return place with { X = Math.Clamp(place.X, 0, wall.Length) };
    }

    /// <summary>Whether the product stands with its back at this face of a wall, in metres from it.</summary>
    public static bool IsAt(SceneObject product, Vector3 from, Vector3 to)
    {
        if (product.Get<OnWall>() is not null || product.Get<BoxCollider>() is not { } box || product.Layer == ContactRules.Loose)
            return false;
        var (front, way) = (Beside.FrontOf(product), Vector3.Normalize(to - from));
        var back = box.Middle - front * box.Reach(front) - from;
        return Math.Abs(Vector3.Dot(way, front)) < 0.05f
            && Math.Abs(Vector3.Dot(back, front)) < AtWall * RoomSpace.Metre
            && Vector3.Dot(back, way) is var along
            && along > 0
            && along < Vector3.Distance(from, to);
    }

    static bool StandAt(SceneObject product, BoxCollider box, WallPlace near, Appartment room, float gap)
    {
        var inwards = -near.Wall.Object.Forward;
        Beside.Face(product, inwards);
        var half = box.Reach(near.Wall.Object.Right) / RoomSpace.Metre;
        var spare = near.Wall.Length / 2 - half;
        if (spare < -1e-3f)
            return false;
        // What is as wide as the wall touches both ends.
        var first = half + Math.Min(gap / RoomSpace.Metre, spare);
        var last = Math.Max(first, near.Wall.Length - first);
        var wished = Math.Clamp(near.X, first, last);
        for (var away = 0f; away <= near.Wall.Length; away += Step)
            foreach (var x in (ReadOnlySpan<float>)[wished - away, wished + away])
            {
                if (x < first || x > last)
                    continue;
                Stand(product, box, near with { X = x }, gap);
                if (IsFree(product, room))
                    return true;
            }
        return false;
    }

    /// <summary>
    /// Units of a run touch each other, and places are not stored exactly enough for that: a hair's breadth does not count.
    /// </summary>
    public static bool IsFree(SceneObject product, Appartment room)
    {
        var scale = product.LocalScale;
        if (product.Get<ObjectProperties>() is { ActivateKitchenSystem: true })
            product.LocalScale = scale * new Vector3(0.995f, 1, 0.995f);
        var free = Standing.IsFree(product, room);
        product.LocalScale = scale;
        return free;
    }

    /// <summary>With its back to the wall.</summary>
    static void Stand(SceneObject product, BoxCollider box, WallPlace place, float gap)
    {
        var inwards = -place.Wall.Object.Forward;
        Beside.Face(product, inwards);
        product.Position += (place.Point - box.Middle) with { Y = 0 } + inwards * (box.Reach(inwards) + gap);
    }

    static bool StandAnywhere(SceneObject product, BoxCollider box, Appartment room)
    {
        var (middle, height) = (box.Middle, room.Object.Position.Y + room.height / 2 * RoomSpace.Metre);
        var corners = room.Corners.Select(corner => room.wallsGO!.PointToWorld(corner)).ToArray();
        var (low, high) = (corners.Aggregate(Vector3.Min), corners.Aggregate(Vector3.Max));
        var places = new List<Vector3>();
        for (var x = low.X; x <= high.X; x += Step * RoomSpace.Metre)
        for (var z = low.Z; z <= high.Z; z += Step * RoomSpace.Metre)
            if (room.Contains(new Vector3(x, height, z)))
                places.Add(new Vector3(x, middle.Y, z));
        foreach (var place in places.OrderBy(place => Vector3.DistanceSquared(place, middle)))
        {
            product.Position += place - box.Middle;
            if (Standing.IsFree(product, room) || Standing.KeepOffWalls(product) && Standing.IsFree(product, room))
                return true;
        }
        return false;
    }
}
