using System.Numerics;
using Engine;
using Venmora.Shell;

namespace Venmora.RoomPlan;

/// <summary>
/// Shows how thick the walls are: a flat band above them, and their ends beside a wall that the eye passes from behind. From below, the
/// band would look like a brim, so it is seen from above only. The mesh has the tops first, then the ends.
/// </summary>
public sealed class WallCut : Component, ILateUpdate
{
    /// <summary>
    /// How far one must look down to see the whole band, as a sine. Before that, a wall that one looks through has none: it would be a bar
    /// across the room.
    /// </summary>
    const float Steep = 0.8f;

    Vector2[] outline = [];
    float height;
    (ulong Faces, ulong Bands) shown;

    /// <summary>Takes the walls' inner faces in metres, x to the right and z ahead. This object lies at their upper edge.</summary>
    public void Follow(Vector2[] outline, float height)
    {
        (this.outline, this.height) = (outline, height);
        shown = InSight();
        Build();
    }

    void ILateUpdate.LateUpdate()
    {
        if (InSight() is var now && now == shown)
            return;
        shown = now;
        Build();
    }

    /// <summary>A bit for each wall: whether its inner face is turned to the camera, and whether its band is seen.</summary>
    (ulong Faces, ulong Bands) InSight()
    {
        if (outline.Length < 3 || Camera.Main is not { Parallel: false } camera)
            return (0, ulong.MaxValue);
        var at = Object.PointToLocal(camera.Object.Position);
        var faces = 0ul;
        for (var wall = 0; wall < Math.Min(outline.Length, 64); wall++)
            if (Vector2.Dot(at.xz() - outline[wall], Outwards(wall)) < 0)
                faces |= 1ul << wall;
        return (faces, Vector3.Transform(Vector3.UnitZ, camera.Object.Rotation).Y < -Steep ? ulong.MaxValue : faces);
    }

    int Before(int wall) => (wall + outline.Length - 1) % outline.Length;

    int After(int wall) => (wall + 1) % outline.Length;

    Vector2 Way(int wall)
    {
        var way = outline[After(wall)] - outline[wall];
        return way == Vector2.Zero ? way : Vector2.Normalize(way);
    }

    Vector2 Outwards(int wall)
    {
        // To the right of a wall's direction in outlines that run counterclockwise.
        var way = Way(wall);
        return new Vector2(way.Y, -way.X) * (BuildInsideApp.Area(outline) > 0 ? 1 : -1);
    }

    void Build()
    {
        static bool Has(ulong walls, int wall) => (walls >> wall & 1) == 1;
        var shape = new Shape();
        for (var wall = 0; wall < outline.Length; wall++)
        {
            var (before, after) = (Before(wall), After(wall));
            if (!Has(shown.Bands, wall))
            {
                // A wall that one looks through is cut off at the floor, so that the room stands on something.
                var (start, stop) = (outline[wall], outline[after]);
                if (Has(shown.Bands, before))
                    start += End(before, -Way(wall));
                if (Has(shown.Bands, after))
                    stop += End(after, Way(wall));
                shape.Add(
                    At(start, -height),
                    At(outline[wall] + Corner(before, wall), -height),
                    At(outline[after] + Corner(wall, after), -height),
                    At(stop, -height),
                    Vector3.UnitY
                );
                continue;
            }
            var from = Has(shown.Bands, before) ? Corner(before, wall) : End(wall, Way(before));
            var to = Has(shown.Bands, after) ? Corner(wall, after) : End(wall, -Way(after));
            shape.Add(At(outline[wall]), At(outline[wall] + from), At(outline[after] + to), At(outline[after]), Vector3.UnitY);
            if (!Has(shown.Faces, wall))
                continue;
            if (!Has(shown.Faces, before))
                AddEnd(outline[wall], End(wall, Way(before)), Outwards(before));
            if (!Has(shown.Faces, after))
                AddEnd(outline[after], End(wall, -Way(after)), Outwards(after));
        }
        Need<MeshRenderer>().Mesh = shape.ToMesh();

        static Vector3 At(Vector2 point, float level = 0) => new(point.X, level, point.Y);

        void AddEnd(Vector2 at, Vector2 aside, Vector2 towards)
        {
            if (aside != Vector2.Zero)
                shape.Add(At(at, -height), At(at), At(at + aside), At(at + aside, -height), At(towards));
        }
    }

    /// <summary>From the inner to the outer edge where two walls meet.</summary>
    Vector2 Corner(int one, int other)
    {
        var (before, after) = (Outwards(one), Outwards(other));
        // Sharp corners would reach far out.
        return (before + after) / Math.Max(1 + Vector2.Dot(before, after), 0.4f) * BuiltWall.Thickness;
    }

    /// <summary>
    /// The same where a wall is cut off along the line of the next one. There is nothing to cut where the room turns around the corner.
    /// </summary>
    Vector2 End(int wall, Vector2 along) =>
        Vector2.Dot(along, Outwards(wall)) is > 0.4f and var sine ? along * BuiltWall.Thickness / sine : default;

    sealed class Shape
    {
        readonly List<Vector3> positions = [],
            normals = [];
        readonly List<int> tops = [],
            ends = [];

        /// <summary>A face with four corners, to be seen from where its normal points.</summary>
        public void Add(Vector3 a, Vector3 b, Vector3 c, Vector3 d, Vector3 normal)
        {
            var first = positions.Count;
            positions.AddRange([a, b, c, d]);
            normals.AddRange([normal, normal, normal, normal]);
            var clockwise = Vector3.Dot(Vector3.Cross(b - a, c - a) + Vector3.Cross(c - a, d - a), normal) > 0;
            (normal == Vector3.UnitY ? tops : ends).AddRange(
                clockwise
                    ? [first, first + 1, first + 2, first, first + 2, first + 3]
                    : [first, first + 2, first + 1, first, first + 3, first + 2]
            );
        }

        public Mesh ToMesh() =>
            new()
            {
                Positions = [.. positions],
                Normals = [.. normals],
                Uvs = [.. positions.Select(Extns.xz)],
                Parts =
                [
                    [.. tops],
                    [.. ends],
                ],
            };
    }
}
