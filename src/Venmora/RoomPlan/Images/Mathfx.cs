using System.Numerics;

namespace Venmora.RoomPlan;

/// <summary>The geometry of strokes.</summary>
public static class Mathfx
{
    public static Vector2 Normalize(Vector2 p) => p / p.Length();

    /// <summary>The point between two others, them included, that is nearest to a third one.</summary>
    public static Vector2 NearestPointStrict(Vector2 lineStart, Vector2 lineEnd, Vector2 point)
    {
        if (lineStart == lineEnd)
            return lineStart;
        var way = Normalize(lineEnd - lineStart);
        return lineStart + way * Math.Clamp(Vector2.Dot(point - lineStart, way), 0, Vector2.Distance(lineStart, lineEnd));
    }

    /// <summary>Nearly 1 in the middle, and nearly 0 at the radius.</summary>
    public static float GaussFalloff(float distance, float inRadius) =>
        Math.Clamp(MathF.Pow(360, -MathF.Pow(distance / inRadius, 2.5f) - 0.01f), 0, 1);
}
