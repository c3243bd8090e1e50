/*
 * Answers what a ray meets among the colliders of the space, in stages that go from cheap to
 * exact. The public casts share one private search, which compares the ray with clusters of eight
 * boxes, then with the boxes in each cluster met, and only then with single colliders. That last
 * test runs in the collider's own axes and, for colliders that ask for it, goes on to the
 * triangles of the mesh. Distances stay in world units throughout, so one reach serves all stages.
 */
using System.Numerics;

namespace Engine;

public sealed partial class Space
{
    /// <summary>A ray that starts this close to a collider starts on it.</summary>
    const float On = 1e-4f;

    /// <summary>The first thing that a ray meets. Triggers are met too; a collider that the ray starts in or on is not.</summary>
    public bool Cast(Ray ray, out RayHit hit, Layers? layers = null, float reach = float.PositiveInfinity) =>
        Cast(ray, layers ?? Layers.Usual, reach, null, out hit);

    /// <summary>Everything along a ray, the farthest first: whoever lets the last one win gets the nearest.</summary>
    public List<RayHit> CastAll(Ray ray, Layers? layers = null, float reach = float.PositiveInfinity)
    {
        var hits = new List<RayHit>();
        Cast(ray, layers ?? Layers.Usual, reach, hits, out _);
        hits.Sort((a, b) => b.Distance.CompareTo(a.Distance));
        return hits;
    }

    /// <summary>Looks at one collider alone, whatever its layer.</summary>
    public bool Cast(Ray ray, BoxCollider collider, out RayHit hit, float reach = float.PositiveInfinity)
    {
        CatchUp();
        hit = default;
        // A negative slot means the collider is in no list, so it cannot be met.
        return collider.Slot >= 0 && Meets(ray, collider, reach, out hit);
    }

    bool Cast(Ray ray, Layers layers, float reach, List<RayHit>? all, out RayHit nearest)
    {
        CatchUp();
        nearest = default;
        var found = false;
        var lanes = new RayLanes(ray);
        // Each turn clears the lowest set bit, so the loops visit just the boxes that were met.
        for (var first = 0; first < clusters.Count; first += Lanes)
        for (var some = clusters.Meeting(lanes, first, reach); some != 0; some &= some - 1)
        {
            // Cluster i covers colliders 8i to 8i + 7: first 8 with bit 3 gives cluster 11, which
            // starts at 88.
            var start = (first + BitOperations.TrailingZeroCount(some)) * Lanes;
            for (var bits = boxes.Meeting(lanes, start, reach); bits != 0; bits &= bits - 1)
            {
                var collider = colliders[start + BitOperations.TrailingZeroCount(bits)];
                if (!layers.Has(collider.Object.Layer) || !Meets(ray, collider, reach, out var hit))
                    continue;
                found = true;
                // Shrinking the reach makes later boxes and colliders compete with the nearest hit
                // so far; a full list needs the reach unchanged.
                if (all is null)
                    (nearest, reach) = (hit, hit.Distance);
                else
                    all.Add(hit);
            }
        }
        return found;
    }

    static bool Meets(Ray ray, BoxCollider collider, float reach, out RayHit hit)
    {
        hit = default;
        ref readonly var toLocal = ref collider.ToLocal;
        if (toLocal.M44 == 0)
            return false;
        var origin = Vector3.Transform(ray.Origin, toLocal);
        // Not normalised on purpose: in an object scaled by 2 the direction has length 0.5, so one
        // local unit counts as 2 world units.
        var direction = Vector3.TransformNormal(ray.Direction, toLocal);
        var per = Vector3.One / new Vector3(NotZero(direction.X), NotZero(direction.Y), NotZero(direction.Z));
        var middle = (collider.Centre - origin) * per;
        // The absolute value keeps entry before exit for negative directions too. From -5 along
        // +x, a box of size 2 around 0 gives 5 - 1 = 4 and 5 + 1 = 6.
        var half = Vector3.Abs(collider.Size * per) / 2;
        var (enters, leaves) = (middle - half, middle + half);
        var enter = Math.Max(Math.Max(enters.X, enters.Y), enters.Z);
        if (enter > Math.Min(Math.Min(leaves.X, leaves.Y), leaves.Z) || enter <= On || enter > reach || !collider.Exists())
            return false;
        if (collider.Facing is { } facing && Vector3.Dot(ray.Direction, collider.Object.DirectionToWorld(facing)) >= 0)
            return false;

        // The side entered last is the face that was met; on a tie x goes before y, and y before
        // z.
        var face =
            enter == enters.X ? 0
            : enter == enters.Y ? 1
            : 2;
        var normal = Vector3.Zero;
        normal[face] = -Math.Sign(direction[face]);
        // Without a mesh the hit on the box stands; with one, the triangle replaces both distance
        // and normal.
        if (
            collider.MeetsMesh
            && collider.Object.Get<MeshRenderer>()?.Mesh is { } mesh
            && !Meets(mesh, origin, direction, reach, out enter, out normal)
        )
            return false;
        // Normals need the transposed inverse to stay upright on their faces under uneven scaling,
        // and toLocal is already the inverse.
        hit = new RayHit(collider, ray.At(enter), Vector3.Normalize(Vector3.TransformNormal(normal, Matrix4x4.Transpose(toLocal))), enter);
        return true;
    }

    static float NotZero(float part) => Math.Abs(part) < 1e-12f ? 1e-12f : part;

    /// <summary>The nearest triangle that a ray meets, from either side. The normal looks against the ray.</summary>
    static bool Meets(Mesh mesh, Vector3 origin, Vector3 direction, float reach, out float nearest, out Vector3 normal)
    {
        (nearest, normal) = (reach, Vector3.Zero);
        var positions = mesh.Positions;
        foreach (var part in mesh.Parts)
            for (var i = 0; i + 2 < part.Length; i += 3)
            {
                var corner = positions[part[i]];
                var (one, two, from) = (positions[part[i + 1]] - corner, positions[part[i + 2]] - corner, origin - corner);
                var across = Vector3.Cross(direction, two);
                var volume = Vector3.Dot(one, across);
                // The ray runs along the triangle's plane, or the triangle has no area; dividing
                // would fail.
                if (volume == 0)
                    continue;
                // u and v are shares along the two edges from the corner; inside, neither is
                // negative and their sum is at most 1.
                var u = Vector3.Dot(from, across) / volume;
                if (u is < 0 or > 1)
                    continue;
                var sideways = Vector3.Cross(from, one);
                var v = Vector3.Dot(direction, sideways) / volume;
                if (v < 0 || u + v > 1)
                    continue;
                var distance = Vector3.Dot(two, sideways) / volume;
                if (distance <= On || distance > nearest)
                    continue;
                nearest = distance;
                normal = Vector3.Cross(one, two);
                if (Vector3.Dot(normal, direction) > 0)
                    normal = -normal;
            }
        // The normal is still zero only if no triangle was accepted.
        return normal != Vector3.Zero;
    }
}
