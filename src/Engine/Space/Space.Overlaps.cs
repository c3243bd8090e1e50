/*
 * Finds which box colliders share space: on request in Overlapping, and in each step in
 * ReportOverlaps. Both bring the bounds up to date, gather candidates by world bounds with
 * FindNear and let ShareSpace decide. ReportOverlaps keeps the pairs of this step and the last in
 * two sets that trade places. It tells listeners about ended pairs first, then about present ones,
 * where a new pair gets OverlapStays just like an old one.
 */
namespace Engine;

public sealed partial class Space
{
    /// <summary>Things that stand flush share no space: less than 0.2 mm does not count.</summary>
    const float Flush = 1e-3f;

    readonly List<BoxCollider> reporting = [];
    readonly List<BoxCollider> near = [];
    HashSet<(BoxCollider A, BoxCollider B)> overlaps = [],
        lastOverlaps = [];
    readonly List<(BoxCollider A, BoxCollider B)> reports = [];

    /// <summary>What shares space with a collider now, whether triggers or not; its own body's colliders left out.</summary>
    public List<BoxCollider> Overlapping(BoxCollider collider, Layers? layers = null)
    {
        CatchUp();
        var found = new List<BoxCollider>();
        if (collider.Bounds is not { IsNone: false } bounds)
            return found;
        FindNear(bounds, found);
        // FindNear compares world bounds only, so a turned box can be listed without being
        // touched; ShareSpace sorts those out, and the collider itself.
        found.RemoveAll(other => !(layers ?? Layers.Usual).Has(other.Object.Layer) || !ShareSpace(collider, other));
        return found;
    }

    internal void FollowReports(BoxCollider collider)
    {
        // Remove sets Slot to -1 before it calls this, so a collider that leaves drops out even
        // while its Reports stays true.
        var reports = collider.Reports && collider.Slot >= 0;
        if (reports == collider.Reporting)
            return;
        collider.Reporting = reports;
        if (reports)
            reporting.Add(collider);
        else
            reporting.Remove(collider);
    }

    static bool ShareSpace(BoxCollider a, BoxCollider b) =>
        a != b && !a.Exact && !b.Exact && a.Exists() && b.Exists() && a.Owner != b.Owner && a.Box.Overlaps(b.Box, Flush);

    void ReportOverlaps()
    {
        CatchUp();
        (overlaps, lastOverlaps) = (lastOverlaps, overlaps);
        // After the swap this set holds the pairs of two steps ago; those of the last step wait in
        // lastOverlaps for the comparison below.
        overlaps.Clear();
        foreach (var trigger in reporting)
        {
            var layer = trigger.Object.Layer;
            // All 32 bits set: the layer ignores every layer, so the search is spared.
            if (ignored[layer] == uint.MaxValue)
                continue;
            FindNear(trigger.Bounds, near);
            foreach (var other in near)
            {
                if (Ignores(layer, other.Object.Layer) || !ShareSpace(trigger, other))
                    continue;
                // Walls and the like stand where they stand: only what has a body can get into something.
                if (trigger.Object.Nearest<Body>() is null && other.Object.Nearest<Body>() is null)
                    continue;
                // Two reporting colliders find each other twice; with the lower Sequence first
                // both finds give the same pair, and the set keeps one.
                overlaps.Add(trigger.Sequence < other.Sequence ? (trigger, other) : (other, trigger));
            }
        }

        // Whoever is told may move, hide and destroy things, so the lists are complete before the first report.
        reports.Clear();
        foreach (var pair in lastOverlaps)
            if (!overlaps.Contains(pair))
                reports.Add(pair);
        var ended = reports.Count;
        reports.AddRange(overlaps);
        for (var i = 0; i < reports.Count; i++)
        {
            var (a, b) = reports[i];
            // An ended pair is told even when one of the two is gone, so that the other learns of
            // it.
            if (i >= ended && !(a.Exists() && b.Exists()))
                continue;
            Tell(a, b, i < ended);
            Tell(b, a, i < ended);
        }
        reports.Clear();
    }

    static void Tell(BoxCollider collider, BoxCollider other, bool ended)
    {
        if (!collider.Exists())
            return;
        var owner = collider.Owner;
        Tell(collider.Object, other, ended);
        if (owner != collider.Object)
            Tell(owner, other, ended);
    }

    static void Tell(SceneObject item, BoxCollider other, bool ended)
    {
        foreach (var component in item.Components)
        {
            if (component is not IOverlapping listener)
                continue;
            // A listener that throws is logged, and the rest are still told.
            try
            {
                if (ended)
                    listener.OverlapEnds(other);
                else
                    listener.OverlapStays(other);
            }
            catch (Exception error)
            {
                Log.Error(component, error);
            }
        }
    }
}
