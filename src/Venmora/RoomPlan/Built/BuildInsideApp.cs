using System.Numerics;
using Engine;
using Venmora.Shell;

namespace Venmora.RoomPlan;

/// <summary>
/// Turns a closed outline into a flat mesh by cutting off one ear after the other. The mesh lies in its own x-y plane and is seen from
/// negative z.
/// </summary>
public static class BuildInsideApp
{
    /// <summary>Corners flatter than this are no ears.</summary>
    public static float EPSILON { get; } = 1e-10f;

    /// <summary>The floor of a room by its corners, in metres.</summary>
    public static Mesh GenFronXZ(IEnumerable<Vector3> corners) =>
        GenerateMesh([.. corners.Select(Extns.xz)], useNormals: true, useUVs: true, Vector2.One);

    public static Mesh GenerateMesh(IReadOnlyList<Vector2> points, bool useNormals, bool useUVs, Vector2 textureScale)
    {
        var mesh = new Mesh();
        if (points.Count == 0)
            return mesh;
        var triangles = new List<int>();
        // Of an outline that crosses itself at least a part is shown.
        Process(points, triangles, out _);
        mesh.Positions = [.. points.Select(point => new Vector3(point, 0))];
        if (useUVs)
            mesh.Uvs = [.. points.Select(point => point * textureScale)];
        if (useNormals)
            mesh.Normals = [.. points.Select(_ => -Vector3.UnitZ)];
        mesh.Parts =
        [
            [.. triangles],
        ];
        return mesh;
    }

    /// <summary>Cuts the outline into triangles that run clockwise. False when it could not be cut to the end.</summary>
    public static bool Process(IReadOnlyList<Vector2> outline, List<int> triangles, out bool counterClockwise)
    {
        counterClockwise = false;
        var left = outline.Count;
        if (left < 3)
            return false;
        counterClockwise = Area(outline) > 0;
        var order = Enumerable.Range(0, left).ToList();
        if (!counterClockwise)
            order.Reverse();

        var attempts = 2 * left;
        for (var v = left - 1; left > 2; )
        {
            if (attempts-- <= 0)
                return false;
            var u = v < left ? v : 0;
            v = u + 1 < left ? u + 1 : 0;
            var w = v + 1 < left ? v + 1 : 0;
            if (!Snip(outline, u, v, w, left, order))
                continue;
            triangles.AddRange([order[w], order[v], order[u]]);
            order.RemoveAt(v);
            left--;
            attempts = 2 * left;
        }
        return true;
    }

    /// <summary>Positive for an outline that runs counterclockwise.</summary>
    public static float Area(IReadOnlyList<Vector2> outline)
    {
        var sum = 0f;
        for (int p = outline.Count - 1, q = 0; q < outline.Count; p = q++)
            sum += Cross(outline[p], outline[q]);
        return sum / 2;
    }

    /// <summary>Whether the corner v between u and w can be cut off: it points outwards and no other corner lies in it.</summary>
    public static bool Snip(IReadOnlyList<Vector2> outline, int u, int v, int w, int n, IReadOnlyList<int> order)
    {
        var (a, b, c) = (outline[order[u]], outline[order[v]], outline[order[w]]);
        if (Cross(b - a, c - a) < EPSILON)
            return false;
        for (var p = 0; p < n; p++)
            if (p != u && p != v && p != w && InsideTriangle(a, b, c, outline[order[p]]))
                return false;
        return true;
    }

    /// <summary>Points on the edges count as inside.</summary>
    public static bool InsideTriangle(Vector2 a, Vector2 b, Vector2 c, Vector2 p) =>
        Cross(c - b, p - b) >= 0 && Cross(a - c, p - c) >= 0 && Cross(b - a, p - a) >= 0;

    static float Cross(Vector2 a, Vector2 b) => a.X * b.Y - a.Y * b.X;
}
