/*
 * Works out normals, tangents, texture scale, area and facing from a mesh's triangle lists. The
 * methods keep no state and share one pattern: they walk a part three numbers at a time, drop an
 * incomplete triple at the end, and let Fits turn away triangles whose numbers lie outside the
 * corner list. Most sums rest on the cross product of two sides, whose length is twice the
 * triangle's area. Tangents needs finished normals, one for each corner, so Normals comes first
 * where the mesh has none.
 */
using System.Numerics;

namespace Engine;

/// <summary>What a mesh leaves out and its triangles tell.</summary>
public static class MeshMaths
{
    /// <summary>Normals that point to the side from which the triangles run clockwise, smooth where triangles share corners.</summary>
    public static Vector3[] Normals(Mesh mesh)
    {
        var positions = mesh.Positions;
        var normals = new Vector3[positions.Length];
        foreach (var part in mesh.Parts)
            for (var i = 0; i + 2 < part.Length; i += 3)
            {
                var (a, b, c) = (part[i], part[i + 1], part[i + 2]);
                if (!Fits(a, b, c, positions.Length))
                    continue;
                // Its length is twice the area, so large triangles count more.
                var normal = Vector3.Cross(positions[b] - positions[a], positions[c] - positions[a]);
                normals[a] += normal;
                normals[b] += normal;
                normals[c] += normal;
            }
        // A corner without triangles, or with only flat ones, has a zero sum that cannot be
        // normalised; it gets a normal straight up.
        for (var i = 0; i < normals.Length; i++)
            normals[i] = normals[i].LengthSquared() > 0 ? Vector3.Normalize(normals[i]) : Vector3.UnitY;
        return normals;
    }

    /// <summary>The direction in which u grows; w tells whether v grows to its left or right.</summary>
    public static Vector4[] Tangents(Mesh mesh, Vector3[] normals)
    {
        var positions = mesh.Positions;
        var uvs = mesh.Uvs;
        var along = new Vector3[positions.Length];
        var across = new Vector3[positions.Length];
        // Without texture coordinates for every corner both sums stay zero, and each tangent comes
        // from the fallback below.
        if (uvs.Length == positions.Length)
            foreach (var part in mesh.Parts)
                for (var i = 0; i + 2 < part.Length; i += 3)
                {
                    var (a, b, c) = (part[i], part[i + 1], part[i + 2]);
                    if (!Fits(a, b, c, positions.Length))
                        continue;
                    var (p, q) = (positions[b] - positions[a], positions[c] - positions[a]);
                    var (s, t) = (uvs[b] - uvs[a], uvs[c] - uvs[a]);
                    // Solving for the direction of u would divide by this determinant. Keeping
                    // only its sign avoids a division by zero and weighs each triangle by its area
                    // on the texture. With p = (1, 0, 0), q = (0, 1, 0), s = (−1, 0) and t = (0,
                    // 1) it is −1, and u becomes (−1, 0, 0), as it should on a mirrored picture.
                    var turn = MathF.CopySign(1, s.X * t.Y - t.X * s.Y);
                    var u = (p * t.Y - q * s.Y) * turn;
                    var v = (q * s.X - p * t.X) * turn;
                    along[a] += u;
                    along[b] += u;
                    along[c] += u;
                    across[a] += v;
                    across[b] += v;
                    across[c] += v;
                }
        var tangents = new Vector4[positions.Length];
        for (var i = 0; i < tangents.Length; i++)
        {
            var normal = normals[i];
            var tangent = along[i] - normal * Vector3.Dot(normal, along[i]);
            // Written as a negation so that NaN ends up here too. The axis is one the normal does
            // not run along, or the cross product would vanish.
            if (!(tangent.LengthSquared() > 1e-20f))
                tangent = Vector3.Cross(normal, MathF.Abs(normal.Y) < 0.9f ? Vector3.UnitY : Vector3.UnitX);
            tangent = Vector3.Normalize(tangent);
            tangents[i] = new Vector4(tangent, Vector3.Dot(Vector3.Cross(normal, tangent), across[i]) < 0 ? -1 : 1);
        }
        return tangents;
    }

    /// <summary>How long a unit of the texture coordinates is on a part's surface, on average; 0 where they say nothing.</summary>
    public static float Spread(Mesh mesh, int[] part)
    {
        var uvs = mesh.Uvs;
        if (uvs.Length != mesh.Positions.Length)
            return 0;
        var spread = 0.0;
        for (var i = 0; i + 2 < part.Length; i += 3)
        {
            var (a, b, c) = (part[i], part[i + 1], part[i + 2]);
            if (!Fits(a, b, c, uvs.Length))
                continue;
            var (s, t) = (uvs[b] - uvs[a], uvs[c] - uvs[a]);
            spread += Math.Abs(s.X * t.Y - s.Y * t.X);
        }
        // The sum holds twice the texture area, so the surface area is doubled as well, and the
        // root turns the ratio of areas into one of lengths. A square of 2 by 2 with coordinates
        // from 0 to 1 gives √(2 × 4 / 2) = 2.
        return spread > 0 ? (float)Math.Sqrt(2 * Area(mesh, part) / spread) : 0;
    }

    /// <summary>Whether the triangles of a flat mesh cover its bounds exactly once.</summary>
    public static bool IsRectangle(Mesh mesh, Vector3 size)
    {
        // For a flat box along the axes only one of the three products counts: a size of (2, 3, 0)
        // gives 6. Two triangles that fill it have a ratio of 1, a single one has 0.5 and fails. A
        // rectangle turned within its plane fails too, as its bounds are larger than itself.
        var (thin, whole) = (MathF.Min(size.X, MathF.Min(size.Y, size.Z)), size.X * size.Y + size.Y * size.Z + size.Z * size.X);
        return whole > 0 && thin <= 1e-4f * size.Length() && Math.Abs(Area(mesh, mesh.Parts[0]) / whole - 1) < 1e-3;
    }

    /// <summary>Where most of the surface faces; zero for bodies, whose sides face all ways.</summary>
    public static Vector3 Facing(Mesh mesh)
    {
        var positions = mesh.Positions;
        var (sum, area) = (Vector3.Zero, 0f);
        foreach (var part in mesh.Parts)
            for (var i = 0; i + 2 < part.Length; i += 3)
            {
                var (a, b, c) = (part[i], part[i + 1], part[i + 2]);
                if (!Fits(a, b, c, positions.Length))
                    continue;
                var normal = Vector3.Cross(positions[b] - positions[a], positions[c] - positions[a]);
                sum += normal;
                area += normal.Length();
            }
        // The normals of a closed body cancel out, while those of a flat sheet add up to the whole
        // area. Two equal sheets at a right angle reach 1.41 of 2 and so face between the two. An
        // empty mesh gives zero, as 0 is not more than 0.
        return sum.Length() > area * 0.5f ? Vector3.Normalize(sum) : Vector3.Zero;
    }

    internal static double Area(Mesh mesh, ReadOnlySpan<int> part)
    {
        var positions = mesh.Positions;
        var area = 0.0;
        for (var i = 0; i + 2 < part.Length; i += 3)
        {
            var (a, b, c) = (part[i], part[i + 1], part[i + 2]);
            if (Fits(a, b, c, positions.Length))
                area += Vector3.Cross(positions[b] - positions[a], positions[c] - positions[a]).Length();
        }
        return area / 2;
    }

    /// <summary>
    /// As unsigned numbers negative ones become huge, −1 being 4294967295, so one comparison checks
    /// both ends.
    /// </summary>
    internal static bool Fits(int a, int b, int c, int count) => (uint)a < (uint)count && (uint)b < (uint)count && (uint)c < (uint)count;
}
