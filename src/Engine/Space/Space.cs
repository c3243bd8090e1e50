using System.Numerics;

namespace Engine;

/// <summary>
/// Answers questions about where things are, moves bodies and reports overlaps. Every answer takes in what was changed just before.
/// </summary>
public sealed partial class Space
{
    const int Lanes = BoundsList.Lanes;

    readonly List<BoxCollider> colliders = [];
    readonly List<BoxCollider> moved = [];
    readonly uint[] ignored = new uint[32];
    internal readonly List<Body> Bodies = [];

    // The colliders' world bounds, and those of each eight in a row: neighbours in the list mostly belong to one product.
    readonly BoundsList boxes = new(),
        clusters = new();

    internal Space(World world)
    {
        world.Stepping += Step;
        for (var layer = 0; layer < 32; layer++)
            Ignore(Layers.Helpers, layer, true);
    }

    /// <summary>Whether things on two layers pass through each other without a word.</summary>
    public bool Ignores(int layer, int other) => (ignored[layer] >> other & 1) != 0;

    public void Ignore(int layer, int other, bool ignore)
    {
        ignored[layer] = ignore ? ignored[layer] | 1u << other : ignored[layer] & ~(1u << other);
        ignored[other] = ignore ? ignored[other] | 1u << layer : ignored[other] & ~(1u << layer);
    }

    void Step()
    {
        MoveBodies();
        ReportOverlaps();
    }

    internal void Add(BoxCollider collider)
    {
        collider.Slot = colliders.Count;
        colliders.Add(collider);
        boxes.Resize(colliders.Count);
        clusters.Resize((colliders.Count + Lanes - 1) / Lanes);
        FollowReports(collider);
        collider.Stale = true;
        moved.Add(collider);
    }

    internal void Remove(BoxCollider collider)
    {
        var slot = collider.Slot;
        if (slot < 0)
            return;
        // The last one takes the free place.
        var last = colliders.Count - 1;
        colliders[slot] = colliders[last];
        colliders[slot].Slot = slot;
        SetBounds(slot, boxes[last]);
        colliders.RemoveAt(last);
        boxes.Resize(last);
        clusters.Resize((last + Lanes - 1) / Lanes);
        collider.Slot = -1;
        collider.Stale = false;
        FollowReports(collider);
    }

    internal void Moved(BoxCollider collider) => moved.Add(collider);

    /// <summary>Brings the lists in line with everything that was moved, turned or resized.</summary>
    void CatchUp()
    {
        for (var i = 0; i < moved.Count; i++)
        {
            var collider = moved[i];
            // It may have left since, or left and come back.
            if (!collider.Stale)
                continue;
            collider.Stale = false;
            var toWorld = collider.Object.ToWorld;
            // What was scaled to nothing cannot be met.
            if (!Matrix4x4.Invert(toWorld, out collider.ToLocal))
                collider.ToLocal = default;
            SetBounds(collider.Slot, Bounds.Around(collider.Centre, Vector3.Abs(collider.Size)).Transformed(toWorld));
        }
        moved.Clear();
    }

    void SetBounds(int slot, in Bounds bounds)
    {
        boxes[slot] = bounds;
        var cluster = slot / Lanes;
        var whole = Bounds.None;
        for (var i = cluster * Lanes; i < Math.Min(colliders.Count, (cluster + 1) * Lanes); i++)
            whole = whole.With(boxes[i]);
        clusters[cluster] = whole;
    }

    /// <summary>The colliders whose world bounds meet these.</summary>
    void FindNear(in Bounds bounds, List<BoxCollider> into)
    {
        into.Clear();
        for (var first = 0; first < clusters.Count; first += Lanes)
        for (var some = clusters.Meeting(bounds, first); some != 0; some &= some - 1)
        {
            var start = (first + BitOperations.TrailingZeroCount(some)) * Lanes;
            for (var bits = boxes.Meeting(bounds, start); bits != 0; bits &= bits - 1)
                into.Add(colliders[start + BitOperations.TrailingZeroCount(bits)]);
        }
    }
}
