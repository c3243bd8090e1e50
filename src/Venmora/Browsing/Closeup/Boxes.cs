using System.Numerics;
using Engine;

namespace Venmora.Browsing;

/// <summary>A shape of boxes in metres, on which pictures have their real size.</summary>
sealed class Boxes
{
    static readonly Vector3[] outwards = [-Vector3.UnitZ, Vector3.UnitZ, -Vector3.UnitX, Vector3.UnitX, Vector3.UnitY, -Vector3.UnitY];

    readonly List<Vector3> positions = [],
        normals = [];
    readonly List<Vector2> places = [];
    readonly List<int> triangles = [];

    /// <param name="origin">Where the picture begins, so that it runs on from one box to the next. Left out: at each face's lower left
    /// corner.</param>
    /// <param name="across">The picture lies on its side.</param>
    public Boxes Add(Vector3 low, Vector3 high, Vector3? origin = null, bool across = false)
    {
        foreach (var normal in outwards)
        {
            var up = normal.Y == 0 ? Vector3.UnitY : Vector3.UnitZ;
            var right = Vector3.Cross(up, -normal);
            var (middle, half) = ((low + high) / 2, (high - low) / 2);
            var face = middle + normal * half;
            var (sideways, upwards) = (right * half, up * half);
            var from = origin ?? face - sideways - upwards;
            var first = positions.Count;
            foreach (
                var corner in (ReadOnlySpan<Vector3>)
                    [face - sideways - upwards, face - sideways + upwards, face + sideways + upwards, face + sideways - upwards]
            )
            {
                var place = new Vector2(Vector3.Dot(corner - from, right), Vector3.Dot(corner - from, up));
                positions.Add(corner);
                normals.Add(normal);
                places.Add(across ? new Vector2(place.Y, -place.X) : place);
            }
            triangles.AddRange([first, first + 1, first + 2, first, first + 2, first + 3]);
        }
        return this;
    }

    public Mesh ToMesh() =>
        new()
        {
            Positions = [.. positions],
            Normals = [.. normals],
            Uvs = [.. places],
            Parts =
            [
                [.. triangles],
            ],
        };
}
