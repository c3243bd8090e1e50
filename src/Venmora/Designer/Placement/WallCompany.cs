using System.Numerics;
using Engine;
using Venmora.Products;
using Venmora.RoomPlan;

namespace Venmora.Designer;

/// <summary>
/// What goes with a wall that is moved across itself: what hangs on it or has its back to it, and the kitchen that goes on round its
/// corners.
/// </summary>
sealed class WallCompany
{
    /// <summary>World units between a wall's face and what hangs on it, and between kitchen units that touch each other.</summary>
    const float Close = 0.1f,
        Touching = 0.02f;

    readonly List<(SceneObject Product, Pose Stood, bool Crowded)> members;
    readonly int own;
    Borne[] load = [];

    /// <param name="from">The corners between which the wall's face runs, in the world.</param>
    /// <param name="wholeKitchen">Also the units that have their backs to other walls.</param>
    public WallCompany(IEnumerable<SceneObject> furniture, Vector3 from, Vector3 to, bool wholeKitchen = true)
    {
        var all = furniture.ToArray();
        var found = all.Where(product => Hangs(product, from, to) || NearestPlace.IsAt(product, from, to)).ToList();
        own = found.Count;
        if (wholeKitchen)
            for (var i = 0; i < found.Count; i++)
                if (IsUnit(found[i]))
                    found.AddRange(all.Except(found).Where(other => IsUnit(other) && AreOne(found[i], other)).ToArray());
        members = found.ConvertAll(product => (product, Pose.Of(product), Standing.Met(product) is not null));
    }

    public IEnumerable<(SceneObject Product, Pose Stood)> Members => members.Select(member => (member.Product, member.Stood));

    static bool Hangs(SceneObject item, Vector3 from, Vector3 to)
    {
        if (item.Get<OnWall>() is null)
            return false;
        var (way, at) = (Vector3.Normalize(to - from), item.Position - from);
        return Math.Abs(Vector3.Dot(way, item.Forward)) < 0.01f
            && Math.Abs(Vector3.Dot(at, item.Forward)) < Close
            && Vector3.Dot(at, way) is var along
            && along > 0
            && along < Vector3.Distance(from, to);
    }

    public static bool IsUnit(SceneObject product) => product.Get<ObjectProperties>() is { ActivateKitchenSystem: true };

    /// <summary>Kitchen units side by side, and what hangs over one: a hood belongs to its stove.</summary>
    static bool AreOne(SceneObject one, SceneObject other)
    {
        if (one.Get<BoxCollider>() is not { Bounds: var its } || other.Get<BoxCollider>() is not { Bounds: var others })
            return false;
        var apart = Vector3.Max(its.Min - others.Max, others.Min - its.Max);
        if (Math.Max(apart.X, Math.Max(apart.Y, apart.Z)) < Touching)
            return true;
        var (aside, less) = (Vector3.Abs(its.Min + its.Max - others.Min - others.Max), Vector3.Min(its.Size, others.Size));
        return one.Get<OnWall>() is null != other.Get<OnWall>() is null && aside.X < less.X && aside.Z < less.Z;
    }

    /// <summary>What stands on the furniture goes along too. Where a step is made of it, the history sees to that by itself.</summary>
    public WallCompany WithLoad()
    {
        load = [.. Members.Select(member => new Borne(member.Product, member.Stood))];
        return this;
    }

    /// <summary>So far from where all of it stood.</summary>
    public void Go(Vector3 by)
    {
        foreach (var (product, stood, _) in members)
        {
            stood.Give(product);
            product.Position += by;
        }
        foreach (var borne in load)
            borne.Follow();
    }

    public void PutBack()
    {
        foreach (var (product, stood, _) in members)
            stood.Give(product);
        foreach (var borne in load)
            borne.PutBack();
    }

    /// <summary>Those that have no room where they are now.</summary>
    public IEnumerable<SceneObject> Crowded(Appartment room)
    {
        for (var i = 0; i < members.Count; i++)
        {
            var (product, _, crowded) = members[i];
            // Beside what hangs on the same wall it has room as before.
            var free =
                product.Get<OnWall>() is { } item
                    ? room.StillHangs(item) && (i < own || room.PlaceOf(item) is { } place && item.Fits(place))
                : crowded ? Standing.IsInside(product, room)
                : NearestPlace.IsFree(product, room);
            if (!free)
                yield return product;
        }
    }
}
