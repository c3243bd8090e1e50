using System.Numerics;
using SharpGLTF.Schema2;

namespace LocalServer.Packing;

/// <summary>Flat faces with pictures in their real size, for the few shapes that no file brings.</summary>
sealed class Faces
{
    readonly List<Vector3> points = [],
        normals = [];
    readonly List<Vector2> places = [];
    readonly List<ushort> order = [];

    /// <summary>Adds a convex face; its corners run counter-clockwise as seen from its visible side.</summary>
    public Faces Add(params ReadOnlySpan<Vector3> corners)
    {
        var normal = Vector3.Normalize(Vector3.Cross(corners[1] - corners[0], corners[^1] - corners[0]));
        // The picture stands upright on walls and lies with its top away from the viewer on floors.
        var up = MathF.Abs(normal.Y) > .9f ? -Vector3.UnitZ * MathF.Sign(normal.Y) : Vector3.UnitY;
        var right = Vector3.Cross(up, normal);
        var first = points.Count;
        foreach (var corner in corners)
        {
            points.Add(corner);
            normals.Add(normal);
            places.Add(new(Vector3.Dot(corner, right), -Vector3.Dot(corner, up)));
        }
        for (var i = 2; i < corners.Length; i++)
            order.AddRange((ushort)first, (ushort)(first + i - 1), (ushort)(first + i));
        return this;
    }

    public Mesh ToMesh(PackageWriter package, string name, string material) =>
        package.Shape(name, material, [.. points], [.. normals], [.. places], [.. order]);
}
