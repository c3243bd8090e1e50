using System.Numerics;

namespace Venmora.RoomPlan;

public sealed partial class Appartment
{
    // The corners may be changed in place, so what the last room was built from is kept apart.
    Vector3[] builtFrom = [];
    Vector3 builtAround;

    bool reshaping;

    /// <summary>
    /// The last building has moved walls. A room without any of the old corners is another one, unless they were moved one after the other.
    /// </summary>
    public bool IsSameRoom { get; private set; }

    /// <summary>Builds the room anew with the same walls, of which any may stand elsewhere.</summary>
    public void Reshape(List<Vector3> corners)
    {
        reshaping = true;
        wallSet = corners;
        reshaping = false;
    }

    /// <summary>No corner has moved since the walls were built.</summary>
    public bool IsAsBuilt => Corners.SequenceEqual(builtFrom);

    /// <summary>How far the last building moved the walls that nobody had touched, in metres.</summary>
    public Vector3 Recentred { get; private set; }

    /// <summary>Raised with the same way, for whoever remembers places in the room.</summary>
    public event Action<Vector3>? Recentring;

    /// <summary>
    /// The middle of the corners stands at the room's origin. When it moves, walls that nobody has touched move too, and everything that
    /// stands before them has to come along.
    /// </summary>
    void TakeProductsAlong(Vector3 centre)
    {
        var by = builtAround - centre;
        IsSameRoom = GridMode || reshaping || Corners.Any(corner => Array.Exists(builtFrom, old => Vector3.Distance(old, corner) < 1e-3f));
        // Drawn elsewhere on the paper, it stands where it did.
        var moved =
            builtFrom.Length != Corners.Count
            || !Corners.Zip(builtFrom).All(pair => Vector3.Distance(pair.First - pair.Second, -by) < 1e-3f);
        (builtFrom, builtAround) = ([.. Corners], centre);
        Recentred = Vector3.Zero;
        if (IsSameRoom && moved)
            MoveProducts(by);
    }

    /// <summary>Whoever puts back walls that stood before knows which way everything had come along.</summary>
    public void TakeProductsBack(Vector3 way) => MoveProducts(-way - Recentred);

    void MoveProducts(Vector3 by)
    {
        if (by.Length() < 1e-5f || Object.Parent is not { } stage)
            return;
        Recentred += by;
        foreach (var item in stage.Children)
            if (item != Object)
                item.LocalPosition += by;
        Recentring?.Invoke(by);
    }
}
