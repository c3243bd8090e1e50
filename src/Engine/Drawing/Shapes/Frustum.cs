/*
 * Tells whether a box may be in view by testing it against six planes taken from the view's
 * matrix.
 */
using System.Numerics;

namespace Engine;

/// <summary>The six planes that bound what a view can see.</summary>
readonly struct Frustum
{
    readonly Vector4 left,
        right,
        bottom,
        top,
        near,
        far;

    public Frustum(in Matrix4x4 toClip)
    {
        // Points are row vectors, so columns yield clip coordinates; -w <= x becomes w + x >= 0,
        // and z has the same range.
        var (x, y, z, w) = (Column(toClip, 0), Column(toClip, 1), Column(toClip, 2), Column(toClip, 3));
        (left, right, bottom, top, near, far) = (w + x, w - x, w + y, w - y, w + z, w - z);
    }

    static Vector4 Column(in Matrix4x4 m, int i) => new(m[0, i], m[1, i], m[2, i], m[3, i]);

    /// <summary>
    /// Bounds.None has a NaN centre, so it fails every comparison and is not seen.
    /// </summary>
    public bool Sees(in Bounds bounds)
    {
        var (centre, half) = (bounds.Centre, bounds.Size / 2);
        return Inside(left, centre, half)
            && Inside(right, centre, half)
            && Inside(bottom, centre, half)
            && Inside(top, centre, half)
            && Inside(near, centre, half)
            && Inside(far, centre, half);
    }

    static bool Inside(Vector4 plane, Vector3 centre, Vector3 half)
    {
        var normal = new Vector3(plane.X, plane.Y, plane.Z);
        // The corner furthest along the normal decides; only the sign counts, so planes need no
        // normalizing.
        return Vector3.Dot(normal, centre) + plane.W + Vector3.Dot(Vector3.Abs(normal), half) >= 0;
    }
}
