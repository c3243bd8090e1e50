using System.Numerics;

namespace Venmora.RoomPlan;

/// <summary>Outlines of rooms by their sizes in metres, with the middle of their surroundings at the origin.</summary>
public static class RoomShapes
{
    public static List<Vector3> Rectangle(float width, float depth)
    {
        var ((left, right), (front, back)) = (Ends(width), Ends(depth));
        return Corners((left, back), (right, back), (right, front), (left, front));
    }

    /// <summary>A rectangle without one corner.</summary>
    /// <param name="arm">The width that is left beside the missing corner.</param>
    /// <param name="notch">The missing corner's depth.</param>
    /// <param name="mirror">Whether the corner at the other side is missing.</param>
    public static List<Vector3> L(float width, float depth, float arm, float notch, bool mirror)
    {
        var ((left, right), (front, back)) = (Ends(width), Ends(depth));
        return mirror
            ? Corners((left, back), (right, back), (right, front + notch), (left + arm, front + notch), (left + arm, front), (left, front))
            : Corners(
                (left, back),
                (right, back),
                (right, front),
                (right - arm, front),
                (right - arm, front + notch),
                (left, front + notch)
            );
    }

    /// <summary>Rooms are stored in whole millimetres: neither end may lose half a one.</summary>
    static (float Low, float High) Ends(float length)
    {
        var low = -MathF.Round(length * 500) / 1000;
        return (low, low + length);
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
