using System.Numerics;
using Engine;

namespace Venmora.RoomPlan;

/// <summary>
/// The face of a wall towards the room, and the faces inside its openings, which from outside would hang in the air. Length and height are
/// 1, as the wall's object stretches them; texture coordinates are in metres.
/// </summary>
static class WallMesh
{
    // Frames have rounded edges, beside which one would see the daylight in the opening.
    const float Lap = 0.003f;

    public static Mesh Make(float length, float height, float thickness, IEnumerable<WallOpening> filled)
    {
        if (length <= 0 || height <= 0)
            return new Mesh();
        var openings = filled.Select(Lapped).ToArray();
        // The edges of all openings divide the wall into cells, each of them whole or open.
        var across = Edges(length, openings.SelectMany(opening => (float[])[opening.Left, opening.Right]));
        var upwards = Edges(height, openings.SelectMany(opening => (float[])[opening.Bottom, opening.Top]));
        bool IsOpen(int column, int row)
        {
            if (column < 0 || row < 0 || column + 1 >= across.Count || row + 1 >= upwards.Count)
                return false;
            var (x, y) = ((across[column] + across[column + 1]) / 2, (upwards[row] + upwards[row + 1]) / 2);
            return openings.Any(opening => x > opening.Left && x < opening.Right && y > opening.Bottom && y < opening.Top);
        }

        var shape = new Shape(length, height);
        for (var column = 0; column + 1 < across.Count; column++)
        for (var row = 0; row + 1 < upwards.Count; row++)
        {
            var (left, right, bottom, top) = (across[column], across[column + 1], upwards[row], upwards[row + 1]);
            if (!IsOpen(column, row))
            {
                shape.Add(new(left, bottom, 0), new(0, top - bottom, 0), new(right - left, 0, 0), new(left, bottom), shape.Face);
                continue;
            }
            var (up, aside, outwards) = (new Vector3(0, top - bottom, 0), new Vector3(right - left, 0, 0), new Vector3(0, 0, thickness));
            if (!IsOpen(column - 1, row))
                shape.Add(new(left, bottom, 0), up, outwards, new(left, bottom), shape.Inside);
            if (!IsOpen(column + 1, row))
                shape.Add(new(right, bottom, thickness), up, -outwards, new(right, bottom), shape.Inside);
            // At the floor lies a threshold.
            if (bottom > 0 && !IsOpen(column, row - 1))
                shape.Add(new(left, bottom, 0), outwards, aside, new(left, bottom), shape.Inside);
            if (!IsOpen(column, row + 1))
                shape.Add(new(left, top, thickness), -outwards, aside, new(left, top), shape.Inside);
        }
        return shape.ToMesh();
    }

    /// <summary>Places are not stored exactly: a hair's breadth above the floor does not count.</summary>
    static bool IsDoor(WallOpening opening) => opening.Bottom <= 1e-3f;

    static WallOpening Lapped(WallOpening opening)
    {
        var bottom = IsDoor(opening) ? 0 : opening.Bottom + Lap;
        return opening with
        {
            Left = opening.Left + Lap,
            Bottom = bottom,
            Width = opening.Width - 2 * Lap,
            Height = opening.Top - Lap - bottom,
        };
    }

    /// <summary>What lies behind openings.</summary>
    public static Mesh Behind(float length, float height, float depth, IEnumerable<WallOpening> openings) =>
        Faces(length, height, openings, opening =>
            (new(opening.Left, opening.Bottom, depth), new(0, opening.Top - opening.Bottom, 0), new(opening.Right - opening.Left, 0, 0))
        );

    /// <summary>The floor in the doors.</summary>
    public static Mesh Thresholds(float length, float height, float thickness, IEnumerable<WallOpening> openings) =>
        Faces(length, height, openings.Where(IsDoor), opening =>
            (new(opening.Left, 0, 0), new(0, 0, thickness), new(opening.Right - opening.Left, 0, 0))
        );

    static Mesh Faces(
        float length,
        float height,
        IEnumerable<WallOpening> openings,
        Func<WallOpening, (Vector3 Corner, Vector3 Up, Vector3 Aside)> face
    )
    {
        var shape = new Shape(length, height);
        if (length > 0 && height > 0)
            foreach (var (corner, up, aside) in openings.Select(face))
                shape.Add(corner, up, aside, default, shape.Face);
        return shape.ToMesh();
    }

    static List<float> Edges(float end, IEnumerable<float> inner)
    {
        var edges = new List<float> { 0 };
        foreach (var edge in inner.Order())
            if (edge > edges[^1] + 1e-4f && edge < end - 1e-4f)
                edges.Add(edge);
        edges.Add(end);
        return edges;
    }

    sealed class Shape(float length, float height)
    {
        readonly List<Vector3> positions = [],
            normals = [];
        readonly List<Vector2> uvs = [];

        public readonly List<int> Face = [],
            Inside = [];

        /// <summary>A rectangle from a corner in metres, with the two sides that lie clockwise after each other to the eye.</summary>
        public void Add(Vector3 corner, Vector3 up, Vector3 aside, Vector2 uv, List<int> part)
        {
            var first = positions.Count;
            var normal = Vector3.Normalize(Vector3.Cross(up, aside));
            foreach (var (u, v) in ((int, int)[])[(0, 0), (0, 1), (1, 1), (1, 0)])
            {
                var at = corner + up * v + aside * u;
                positions.Add(new Vector3(at.X / length - 0.5f, at.Y / height - 0.5f, at.Z));
                normals.Add(normal);
                uvs.Add(uv + new Vector2(aside.Length() * u, up.Length() * v));
            }
            part.AddRange([first, first + 1, first + 2, first, first + 2, first + 3]);
        }

        public Mesh ToMesh() =>
            new()
            {
                Positions = [.. positions],
                Normals = [.. normals],
                Uvs = [.. uvs],
                Parts =
                    Inside.Count > 0
                        ?
                        [
                            [.. Face],
                            [.. Inside],
                        ]
                        :
                        [
                            [.. Face],
                        ],
                FirstBehind = 1,
            };
    }
}
