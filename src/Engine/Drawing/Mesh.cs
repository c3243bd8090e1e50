using System.Numerics;

namespace Engine;

/// <summary>A shape of triangles. Those that run clockwise to the eye are the visible side. One part for each material.</summary>
public sealed class Mesh
{
    Vector3[] positions = [];
    Bounds? bounds;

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
            if (bounds is { } known) return known;
            var found = Bounds.None;
            foreach (var position in positions) found = found.With(position);
            bounds = found;
            return found;
        }
    }

    /// <summary>To be called after changing a list in place.</summary>
    public void Changed()
    {
        Version++;
        bounds = null;
        World.RequestDrawOfCurrent();
    }
}
