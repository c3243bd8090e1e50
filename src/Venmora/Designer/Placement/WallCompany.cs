using System.Numerics;
using Engine;
using Venmora.Designer.Measure;
using Venmora.Products;
using Venmora.RoomPlan;

namespace Venmora.Designer;

/// <summary>What goes with a wall that is moved across itself: what hangs on it or has its back to it, and the kitchen that goes on round its corners.</summary>
sealed class WallCompany
{
    /// <summary>World units between a wall's face and what hangs on it, and between kitchen units that touch each other.</summary>
    const float Close = 0.1f, Touching = 0.02f;

    readonly List<(SceneObject Product, Pose Stood, bool Crowded)> members;
    readonly int own;

    /// <param name="from">The corners between which the wall's face runs, in the world.</param>
    /// <param name="wholeKitchen">Also the units that have their backs to other walls.</param>
    public WallCompany(IEnumerable<SceneObject> furniture, Vector3 from, Vector3 to, bool wholeKitchen = true)
    {
        var found = furniture.Where(product => product.Get<OnWall>() is null ? NearestPlace.IsAt(product, from, to) : Hangs(product, from, to)).ToList();
        own = found.Count;
        for (var i = 0; wholeKitchen && i < found.Count; i++)
            found.AddRange(KitchenController.RunOf(found[i]).Where(unit => !found.Contains(unit) && Touch(found[i], unit)).ToArray());
        members = found.ConvertAll(product => (product, Pose.Of(product), Standing.Met(product) is not null));
    }

    public IEnumerable<(SceneObject Product, Pose Stood)> Members => members.Select(member => (member.Product, member.Stood));

    static bool Hangs(SceneObject item, Vector3 from, Vector3 to)
    {
        var (way, at) = (Vector3.Normalize(to - from), item.Position - from);
        return Math.Abs(Vector3.Dot(way, item.Forward)) < 0.01f && Math.Abs(Vector3.Dot(at, item.Forward)) < Close
            && Vector3.Dot(at, way) is var along && along > 0 && along < Vector3.Distance(from, to);
    }

    static bool Touch(SceneObject one, SceneObject other)
    {
        if (one.Get<BoxCollider>() is not { Bounds: var its } || other.Get<BoxCollider>() is not { Bounds: var others }) return false;
        var apart = Vector3.Max(its.Min - others.Max, others.Min - its.Max);
        return Math.Max(apart.X, Math.Max(apart.Y, apart.Z)) < Touching;
    }

    /// <summary>So far from where all of it stood.</summary>
    public void Go(Vector3 by)
    {
        foreach (var (product, stood, _) in members)
        {
            stood.Give(product);
            product.Position += by;
        }
    }

    public void PutBack()
    {
        foreach (var (product, stood, _) in members) stood.Give(product);
    }

    /// <summary>Those that have no room where they are now.</summary>
    public IEnumerable<SceneObject> Crowded(Appartment room)
    {
        for (var i = 0; i < members.Count; i++)
        {
            var (product, _, crowded) = members[i];
            var free = product.Get<OnWall>() is { } item ? room.StillHangs(item) && (i < own || room.PlaceOf(item) is { } place && item.Fits(place))
                : crowded ? Standing.IsInside(product, room) : NearestPlace.IsFree(product, room);
            if (!free) yield return product;
        }
    }
}
