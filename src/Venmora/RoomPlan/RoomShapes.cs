using System.Numerics;

namespace Venmora.RoomPlan;

/// <summary>Outlines of rooms by their sizes in metres, with the middle of their surroundings at the origin.</summary>
public static class RoomShapes
{
    public static List<Vector3> Rectangle(float width, float depth) =>
        Corners((-width / 2, depth / 2), (width / 2, depth / 2), (width / 2, -depth / 2), (-width / 2, -depth / 2));

    /// <summary>A rectangle without one corner.</summary>
    /// <param name="arm">The width that is left beside the missing corner.</param>
    /// <param name="notch">The missing corner's depth.</param>
    /// <param name="mirror">Whether the corner at the other side is missing.</param>
    public static List<Vector3> L(float width, float depth, float arm, float notch, bool mirror)
    {
        var (x, z) = (width / 2, depth / 2);
        return mirror
            ? Corners((-x, z), (x, z), (x, -z + notch), (-x + arm, -z + notch), (-x + arm, -z), (-x, -z))
            : Corners((-x, z), (x, z), (x, -z), (x - arm, -z), (x - arm, -z + notch), (-x, -z + notch));
    }

    public static readonly IReadOnlyList<Vector3> Hall = Corners((7, 5), (2, 5), (2, 2), (7, 2));
    public static readonly IReadOnlyList<Vector3> T = Corners((1, 6), (7, 6), (7, 4), (5, 4), (5, 2), (3, 2), (3, 4), (1, 4));

    static List<Vector3> Corners(params ReadOnlySpan<(float X, float Z)> points)
    {
        var corners = new List<Vector3>(points.Length);
        foreach (var (x, z) in points)
            corners.Add(new Vector3(x, 0, z));
        return corners;
    }
}
