/*
 * Builds the program's meshes from those of a glTF file, with one part and one material for each
 * primitive that has triangles. Make asks GltfMaterials for the material first, because its
 * Unwrapping decides which coordinates Read fetches. Read gives the corners, TrianglesOf the order
 * in which they are used, and Placed shifts that order to where the corners start in the joined
 * mesh. Mirroring x and swapping two corners of each triangle belong together: either one alone
 * would turn the surfaces inside out.
 */
using System.Numerics;
using System.Text.Json;

namespace Engine;

/// <summary>
/// The shapes of a file, turned into the program's left-handed space: x is negated and the triangles run the other way round.
/// </summary>
sealed class GltfMeshes(GltfFile file, GltfMaterials materials)
{
    const int Triangles = 4,
        Strip = 5,
        Fan = 6;
    const string Compressed = "KHR_draco_mesh_compression";

    readonly JsonElement[] meshes = file.Root.Get("meshes").Items();
    /// <summary>
    /// A mesh without triangles is remembered as null, so it is not gone through again, nor its
    /// warnings repeated.
    /// </summary>
    readonly Dictionary<int, (Mesh Mesh, Material[] Materials)?> made = [];

    /// <summary>Nothing where the mesh has no triangles.</summary>
    public (Mesh Mesh, Material[] Materials)? Get(int index)
    {
        if (made.TryGetValue(index, out var found))
            return found;
        return made[index] = Make(GltfFile.At(meshes, index, "mesh"));
    }

    (Mesh, Material[])? Make(JsonElement source)
    {
        // Weights that are all 0 leave the shape as it is, so only others are refused.
        if (source.Get("weights").Floats()?.Any(weight => weight != 0) == true)
            throw new PackageException("The package needs morph targets, which this program does not have.");
        // Primitives with the same accessors and the same Unwrapping share their corners. The
        // Unwrapping is part of the key because its turn is worked into the coordinates.
        var shared = new Dictionary<(int, int, int, int, Unwrapping), MeshCorners>();
        var (corners, parts, used) = (new List<MeshCorners>(), new List<int[]>(), new List<Material>());
        foreach (var primitive in source.Get("primitives").Items())
        {
            file.Budget.Spend(1000);
            var mode = primitive.Whole("mode", Triangles);
            var attributes = primitive.Get("attributes");
            if (mode is not (Triangles or Strip or Fan) || !attributes.Has("POSITION"))
            {
                Log.Warning($"Shape \"{source.Text("name")}\": points and lines are left out.");
                continue;
            }
            var index = primitive.Index("material");
            var (material, unwrapping) = materials.Get(index);
            var (positions, normals) = (attributes.Index("POSITION"), attributes.Index("NORMAL"));
            // Files may bring both forms; the plain one is enough.
            if (primitive.Get("extensions").Has(Compressed) && !file.HasData(positions))
                throw GltfFile.Lacking(Compressed);
            // Attributes that are missing have a negative index here, which Read takes as "none".
            var key = (positions, normals, attributes.Index($"TEXCOORD_{unwrapping.Set}"), attributes.Index("COLOR_0"), unwrapping);
            if (!shared.TryGetValue(key, out var own))
            {
                shared[key] = own = Read(positions, normals, key.Item3, key.Item4, unwrapping.Turn);
                // Corners without normals are not placed yet: they only serve as the source for
                // the separate copies made below.
                if (normals >= 0)
                    Put(own);
            }
            // Must run before Apart, as the file's corner numbers refer to the corners as they
            // were read.
            var part = TrianglesOf(primitive, (int)mode, own.Count);
            if (normals < 0)
            {
                file.Budget.Spend(part.Length * 64L);
                // Gives each triangle corners of its own. They then stand in the order of use, so
                // the new part simply counts from 0. Only the local variable changes; the shared
                // entry keeps the corners as read for the next primitive.
                Put(own = own.Apart(part));
                part = Counted(part.Length);
            }
            // Two-sided materials get a second set of corners for the back, placed after the
            // first.
            parts.Add(Placed(part, own, materials.IsTwoSided(index) ? Put(own.Behind()) : null));
            used.Add(material);
        }
        return parts.Count == 0 ? null : (MeshCorners.Join(source.Text("name"), corners, parts), [.. used]);

        // Appends corners and notes where they start in the joined mesh, which Placed relies on:
        // after a first group of 100, the next one starts at 100.
        MeshCorners Put(MeshCorners more)
        {
            file.Budget.Spend(more.Count * 64L);
            more.Start = corners.Count == 0 ? 0 : corners[^1].Start + corners[^1].Count;
            corners.Add(more);
            return more;
        }
    }

    MeshCorners Read(int positions, int normals, int uvs, int colours, Matrix3x2 turn)
    {
        var places = Mirrored(positions);
        var corners = new MeshCorners
        {
            Positions = places,
            Normals = normals < 0 ? [] : Mirrored(normals),
            Uvs = uvs < 0 ? null : Uvs(uvs, turn),
            Colours = colours < 0 ? null : Colours(colours),
        };
        // Corners are looked up by one number in all arrays, so each array that is present must be
        // as long as the positions.
        if (
            normals >= 0 && corners.Normals.Length != places.Length
            || corners.Uvs is { } u && u.Length != places.Length
            || corners.Colours is { } c && c.Length != places.Length
        )
            throw new PackageException("The package is damaged: a shape has corners without all their values.");
        return corners;
    }

    Vector3[] Mirrored(int accessor)
    {
        // Rows makes a new array on each call, so changing it in place does not touch the file's
        // data.
        var values = file.Rows<Vector3>(accessor);
        foreach (ref var value in values.AsSpan())
            value.X = -value.X;
        return values;
    }

    // Files count v downwards, the program upwards.
    Vector2[] Uvs(int accessor, Matrix3x2 turn)
    {
        var values = file.Rows<Vector2>(accessor);
        // The turn is meant for the file's direction of v, so it comes before the sign changes;
        // afterwards it would turn the other way.
        if (!turn.IsIdentity)
            foreach (ref var value in values.AsSpan())
                value = Vector2.Transform(value, turn);
        foreach (ref var value in values.AsSpan())
            value.Y = -value.Y;
        return values;
    }

    /// <summary>
    /// Rows of 4 bring their opacity, others get 1. A width that is neither 4 nor 3 is refused by
    /// Rows.
    /// </summary>
    Colour[] Colours(int accessor) =>
        file.Width(accessor) == 4
            ? Array.ConvertAll(file.Rows<Vector4>(accessor), light => Shown(light.AsVector3(), light.W))
            : Array.ConvertAll(file.Rows<Vector3>(accessor), light => Shown(light, 1));

    static Colour Shown(Vector3 light, float opacity) =>
        new(GltfMaterials.Shown(light.X), GltfMaterials.Shown(light.Y), GltfMaterials.Shown(light.Z), opacity);

    /// <summary>Three corners for each triangle, clockwise as seen from outside.</summary>
    int[] TrianglesOf(JsonElement primitive, int mode, int corners)
    {
        var order = primitive.Has("indices") ? file.Indices(primitive.Index("indices")) : Counted(corners);
        // Later steps use these numbers as positions in the corner arrays unchecked. The cast to
        // uint catches negative ones as well.
        foreach (var corner in order)
            if ((uint)corner >= (uint)corners)
                throw new PackageException("The package is damaged: a triangle has a corner that does not exist.");
        // One or two corners left over at the end of a triangle list are dropped. Strips and fans
        // give a triangle for each corner after the second, and none if there are fewer than 3.
        var count = mode == Triangles ? order.Length / 3 : Math.Max(0, order.Length - 2);
        file.Budget.Spend(count * 12L);
        var triangles = new int[count * 3];
        for (var i = 0; i < count; i++)
        {
            // In a strip each odd triangle has two corners exchanged to keep the same direction: i
            // = 0 gives (0, 1, 2) and i = 1 gives (1, 3, 2). The assignment below then swaps the
            // last two of each, which leaves 0, 2, 1 and 1, 2, 3. A fan's triangles all share
            // corner 0.
            var (a, b, c) = mode switch
            {
                Triangles => (i * 3, i * 3 + 1, i * 3 + 2),
                Strip => (i, i + 1 + i % 2, i + 2 - i % 2),
                _ => (i + 1, i + 2, 0),
            };
            (triangles[i * 3], triangles[i * 3 + 1], triangles[i * 3 + 2]) = (order[a], order[c], order[b]);
        }
        return triangles;
    }

    /// <summary>
    /// The order 0, 1, 2 and so on, for primitives without indices and for corners that were set
    /// apart.
    /// </summary>
    int[] Counted(int count)
    {
        file.Budget.Spend(count * 4L);
        var order = new int[count];
        for (var i = 0; i < count; i++)
            order[i] = i;
        return order;
    }

    /// <summary>
    /// Returns part itself when nothing has to be shifted or added, so the result may be the same
    /// array.
    /// </summary>
    int[] Placed(int[] part, MeshCorners corners, MeshCorners? behind)
    {
        if (behind is null && corners.Start == 0)
            return part;
        file.Budget.Spend(part.Length * 8L);
        var placed = new int[behind is null ? part.Length : part.Length * 2];
        for (var i = 0; i < part.Length; i++)
            placed[i] = part[i] + corners.Start;
        if (behind is not null)
            for (var i = 0; i < part.Length; i++)
                placed[^(i + 1)] = part[i] + behind.Start;
        return placed;
    }
}
