using System.Numerics;

namespace Engine;

/// <summary>A shape of triangles. Those that run clockwise to the eye are the visible side. One part for each material.</summary>
public sealed class Mesh
{
    Vector3[] positions = [];
    Bounds? bounds;
    Bounds[]? pieces;

    public string Name { get; set; } = "";

    public Vector3[] Positions
    {
        get => positions;
        set
        {
            positions = value;
            Changed();
        }
    }

    /// <summary>Empty: worked out from the triangles when the mesh is first drawn.</summary>
    public Vector3[] Normals { get; set; } = [];

    /// <summary>In metres on the surface, u to the right and v up.</summary>
    public Vector2[] Uvs { get; set; } = [];
    public Colour[] Colours { get; set; } = [];

    /// <summary>Corner numbers, three for each triangle, one list for each material.</summary>
    public int[][] Parts { get; set; } = [];

    /// <summary>The first of the parts that lie behind the plane z = 0 and are seen only from before it, as through an opening.</summary>
    public int FirstBehind { get; set; } = int.MaxValue;

    /// <summary>Counts changes, so that what was made from the mesh is made anew.</summary>
    public int Version { get; private set; }

    public Bounds Bounds
    {
        get
        {
            if (bounds is { } known)
                return known;
            var found = Bounds.None;
            foreach (var position in positions)
                found = found.With(position);
            bounds = found;
            return found;
        }
    }

    /// <summary>For another thread: stays the same when this mesh gets other lists.</summary>
    internal Mesh AsItIs() => (Mesh)MemberwiseClone();

    /// <summary>The bounds of what hangs together: each leg of a table is a piece, and its top is one.</summary>
    internal Bounds[] Pieces => pieces ??= FindPieces();

    Bounds[] FindPieces()
    {
        // Corners at one place are one corner, however many there are for its sides.
        var (first, joined) = (new Dictionary<Vector3, int>(), new int[positions.Length]);
        for (var i = 0; i < positions.Length; i++)
            joined[i] = first.TryGetValue(positions[i], out var same) ? same : first[positions[i]] = i;
        int Find(int corner)
        {
            while (joined[corner] != corner)
                corner = joined[corner] = joined[joined[corner]];
            return corner;
        }
        foreach (var part in Parts)
            for (var i = 0; i + 2 < part.Length; i += 3)
                joined[Find(part[i + 1])] = joined[Find(part[i + 2])] = Find(part[i]);
        var found = new Dictionary<int, Bounds>();
        for (var i = 0; i < positions.Length; i++)
            found[Find(i)] = found.GetValueOrDefault(Find(i), Bounds.None).With(positions[i]);
        return [.. found.Values];
    }

    /// <summary>To be called after changing a list in place.</summary>
    public void Changed()
    {
        Version++;
        bounds = null;
        pieces = null;
        World.RequestDrawOfCurrent();
    }
}
