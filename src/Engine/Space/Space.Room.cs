using System.Numerics;

namespace Engine;

public sealed partial class Space
{
    /// <summary>
    /// Places that are looked at before a search is given up, and world units by which a nearer place must be better than the one that a
    /// thing has.
    /// </summary>
    const int MostPlaces = 80;
    const float Better = 0.5f;

    readonly List<(OrientedBox Own, OrientedBox Other)> taken = [];
    readonly PriorityQueue<Vector3, float> places = new();
    readonly List<Vector3> seenPlaces = [];

    /// <summary>
    /// Things on the first layer go under those on the second: wholly when they are lower, else up to their middle, and never into a foot.
    /// The two layers have to ignore each other.
    /// </summary>
    public (int Under, int Over)? Nests { get; set; }

    /// <summary>Whether two things stand in each other.</summary>
    public bool Collide(BoxCollider one, BoxCollider other)
    {
        taken.Clear();
        KeepApart(one, other);
        return taken.Exists(static pair => pair.Own.Overlaps(pair.Other, Flush));
    }

    /// <summary>Writes down what of two things may share no space; nothing when they pass through each other.</summary>
    void KeepApart(BoxCollider one, BoxCollider other)
    {
        var layers = (one.Object.Layer, other.Object.Layer);
        if (!Ignores(layers.Item1, layers.Item2))
            taken.Add((one.Box, other.Box));
        else if (layers == Nests)
            Nest(one, other, swap: false);
        else if ((layers.Item2, layers.Item1) == Nests)
            Nest(other, one, swap: true);
    }

    void Nest(BoxCollider under, BoxCollider over, bool swap)
    {
        var (top, low) = (over.Bounds.Max.Y, over.Bounds.Min.Y);
        if (under.Bounds.Max.Y > top)
            Add(under.Box.Inner(0.1f), over.Box);
        // Its own legs stand on both sides of a foot.
        var own = under.Box.Inner(0.6f);
        foreach (var part in over.Object.All<MeshRenderer>())
        {
            if (part.Mesh is not { } mesh)
                continue;
            foreach (var piece in mesh.Pieces)
                if (piece.Transformed(part.Object.ToWorld).Min.Y < (low + top) / 2)
                    Add(own, new OrientedBox(part.Object.ToWorld, piece.Centre, piece.Size));
        }
        void Add(in OrientedBox lower, in OrientedBox upper) => taken.Add(swap ? (upper, lower) : (lower, upper));
    }

    /// <summary>
    /// The free place nearest to a wished one, whatever lies on the way there. Both are told as ways from where the thing is, and both are
    /// level. Nothing when there is none nearby.
    /// </summary>
    /// <param name="had">The place that it had last, as a way too: it keeps its side of an obstacle until the other side is clearly
    /// nearer.</param>
    /// <param name="allowed">Whether it may go there at all.</param>
    public Vector3? FindRoom(SceneObject item, Vector3 wish, Vector3 had, Func<Vector3, bool> allowed)
    {
        CatchUp();
        taken.Clear();
        var parts = item.All<BoxCollider>().Where(own => own.Slot >= 0 && own.Blocks).ToArray();
        // What lies farther away is not known here, so nothing goes there. The smallest part goes as far as the largest one.
        var reach = parts.Length == 0 ? 0 : parts.Max(own => own.Bounds.Size.Length());
        var around = new Vector3(reach);
        foreach (var own in parts)
        {
            FindNear(new Bounds(own.Bounds.Min + wish - around, own.Bounds.Max + wish + around), inTheWay);
            foreach (var other in inTheWay)
                if (other.Blocks && other.Exists() && !other.Object.IsIn(item))
                    KeepApart(own, other);
        }

        places.Clear();
        seenPlaces.Clear();
        places.Enqueue(wish, 0);
        (Vector3 Way, float Cost)? found = null;
        for (var tries = 0; tries < MostPlaces && places.TryDequeue(out var way, out var cost); tries++)
        {
            if (found is { } best && cost > best.Cost + Better)
                break;
            var free = true;
            foreach (var (own, other) in taken)
            {
                var there = own.At(way);
                if (!there.Overlaps(other, Flush))
                    continue;
                free = false;
                for (var i = 0; i < 6; i++)
                {
                    var side = (i < 3 ? other.Axis(i) : own.Axis(i - 3)) with { Y = 0 };
                    if (side.LengthSquared() < 0.5f)
                        continue;
                    side = Vector3.Normalize(side);
                    Leave(there, other, way, side);
                    Leave(there, other, way, -side);
                }
                break;
            }
            if (
                free
                && allowed(way)
                && (found is null || Vector3.DistanceSquared(way, had) < Vector3.DistanceSquared(found.Value.Way, had))
            )
                found = (way, found?.Cost ?? cost);
        }
        return found?.Way;

        // Comes back from far away and stops where it touches.
        void Leave(in OrientedBox own, in OrientedBox other, Vector3 way, Vector3 side)
        {
            var far = side * 2 * (own.Half.Length() + other.Half.Length());
            if (!own.At(far).Sweep(other, -far, Flush, out _, out var touch, out _))
                return;
            var next = way + far * (1 - touch);
            if (Vector3.Distance(next, wish) > reach || seenPlaces.Exists(seen => Vector3.DistanceSquared(seen, next) < 1e-4f))
                return;
            seenPlaces.Add(next);
            places.Enqueue(next, Vector3.Distance(next, wish));
        }
    }
}
