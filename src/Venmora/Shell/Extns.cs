/*
 * Measures over the floor alone: the height Y is dropped before distances are taken.
 */
using System.Numerics;

namespace Venmora.Shell;

/// <summary>Places as seen from above.</summary>
public static class Extns
{
    public static Vector2 xz(this Vector3 v) => new(v.X, v.Z);

    public static float FlatDistanceTo(this Vector3 from, Vector3 unto) => Vector2.Distance(from.xz(), unto.xz());
}
