using System.Numerics;

namespace Venmora.RoomPlan;

public enum PlanFault
{
    None,
    Crossing,
    Flat,
}

/// <summary>Tells whether a room can stand on a closed outline.</summary>
public static class PlanCheck
{
    /// <summary>Square centimetres below which an outline encloses nothing.</summary>
    const float LeastArea = 100;

    public static PlanFault Of(IReadOnlyList<Vector2> corners)
    {
        if (corners.Count < 3)
            return PlanFault.Flat;
        for (var i = 0; i < corners.Count; i++)
        for (var n = i + 1; n < corners.Count; n++)
            if (Meet(corners, i, n))
                return PlanFault.Crossing;
        return Math.Abs(BuildInsideApp.Area(corners)) < LeastArea ? PlanFault.Flat : PlanFault.None;
    }

    static bool Meet(IReadOnlyList<Vector2> corners, int one, int other)
    {
        var count = corners.Count;
        var (a, b) = (corners[one], corners[(one + 1) % count]);
        var (c, d) = (corners[other], corners[(other + 1) % count]);
        // Neighbours share a corner; they cover each other only when the plan turns back on itself.
        if (other == one + 1)
            return FoldsBack(a, b, d);
        if ((other + 1) % count == one)
            return FoldsBack(c, d, b);
        return Boxes(a, b, c, d) && Side(a, b, c) * Side(a, b, d) <= 0 && Side(c, d, a) * Side(c, d, b) <= 0;
    }

    static bool FoldsBack(Vector2 from, Vector2 corner, Vector2 to) =>
        Side(from, corner, to) == 0 && Vector2.Dot(corner - from, to - corner) < 0;

    static int Side(Vector2 from, Vector2 to, Vector2 point)
    {
        var (along, way) = (to - from, point - from);
        var cross = along.X * way.Y - along.Y * way.X;
        // Within a hundredth of a centimetre a point lies on the line.
        return Math.Abs(cross) <= along.Length() * 0.01f ? 0 : Math.Sign(cross);
    }

    static bool Boxes(Vector2 a, Vector2 b, Vector2 c, Vector2 d)
    {
        var (least, most) = (Vector2.Max(Vector2.Min(a, b), Vector2.Min(c, d)), Vector2.Min(Vector2.Max(a, b), Vector2.Max(c, d)));
        return least.X <= most.X && least.Y <= most.Y;
    }
}
