/*
 * Holds the corners of mesh parts as arrays that run side by side, where the same index means the
 * same corner, and joins several such sets into one Mesh. Behind and Apart give new sets whose
 * Start is 0 again. Before several sets are joined, each needs its Start set so that they follow
 * one another in the order of the list.
 */
using System.Numerics;

namespace Engine;

/// <summary>The corners of one or more parts of a mesh.</summary>
sealed class MeshCorners
{
    public required Vector3[] Positions { get; init; }
    public required Vector3[] Normals { get; init; }
    public Vector2[]? Uvs { get; init; }
    public Colour[]? Colours { get; init; }

    /// <summary>The place of the first one among all corners of the mesh.</summary>
    public int Start { get; set; }

    public int Count => Positions.Length;

    /// <summary>The same surface seen from behind.</summary>
    public MeshCorners Behind() =>
        new()
        {
            Positions = Positions,
            Normals = Array.ConvertAll(Normals, normal => -normal),
            Uvs = Uvs,
            Colours = Colours,
        };

    /// <summary>A corner of its own for each corner of each triangle, so that every triangle is even.</summary>
    public MeshCorners Apart(int[] triangles)
    {
        // Shared corners are repeated: two triangles with a common edge have four corners before
        // and six after. The new corners stand in triangle order, so the old indices no longer fit
        // them.
        var positions = Array.ConvertAll(triangles, corner => Positions[corner]);
        var normals = new Vector3[positions.Length];
        for (var i = 0; i + 2 < normals.Length; i += 3)
        {
            var across = Vector3.Cross(positions[i + 1] - positions[i], positions[i + 2] - positions[i]);
            // The order of the corners decides which way the normal points. A triangle without
            // area has no direction, and normalising zero would give NaN, so it gets the upward
            // one.
            normals[i] = normals[i + 1] = normals[i + 2] = across.LengthSquared() > 0 ? Vector3.Normalize(across) : Vector3.UnitY;
        }
        return new MeshCorners
        {
            Positions = positions,
            Normals = normals,
            Uvs = Uvs is null ? null : Array.ConvertAll(triangles, corner => Uvs[corner]),
            Colours = Colours is null ? null : Array.ConvertAll(triangles, corner => Colours[corner]),
        };
    }

    /// <summary>
    /// Uvs and colours stay empty unless at least one set has them; sets without them are then
    /// filled with zero or white. The numbers in parts go in as they are, with no Start added.
    /// </summary>
    public static Mesh Join(string name, List<MeshCorners> all, List<int[]> parts) =>
        new()
        {
            Name = name,
            Positions = Join(all, corners => corners.Positions, default),
            Normals = Join(all, corners => corners.Normals, default),
            Uvs = all.Exists(corners => corners.Uvs is not null) ? Join(all, corners => corners.Uvs, default) : [],
            Colours = all.Exists(corners => corners.Colours is not null) ? Join(all, corners => corners.Colours, Colour.White) : [],
            Parts = [.. parts],
        };

    static T[] Join<T>(List<MeshCorners> all, Func<MeshCorners, T[]?> take, T absent)
    {
        // A single set hands over its own array uncopied, so the mesh shares it, and Start plays
        // no role. Null cannot get here, as the caller asks for optional arrays only when some set
        // has them.
        if (all.Count == 1)
            return take(all[0])!;
        // The last set fixes the length, so it must have the highest Start: sets of 4 and 6
        // corners at 0 and 4 give 10. The list must not be empty.
        var joined = new T[all[^1].Start + all[^1].Count];
        foreach (var corners in all)
            if (take(corners) is { } values)
                values.CopyTo(joined, corners.Start);
            else
                Array.Fill(joined, absent, corners.Start, corners.Count);
        return joined;
    }
}
