using System.Numerics;
using SharpGLTF.Schema2;

namespace LocalServer.Packing;

/// <summary>Finds out what is seen in a furnished room from the places where a visitor stands.</summary>
sealed class Sight
{
    const int Samples = 60;

    /// <summary>How far a mark floats before its surface, in metres.</summary>
    const float Gap = .02f;

    /// <summary>
    /// How much of the surface is wanted around it; where it is one large piece, there is to be no lamp's foot close by either.
    /// </summary>
    const float Around = .1f,
        FarAround = .35f;

    /// <summary>Marks that a visitor sees closer together than this would cover each other, as the sine of an angle.</summary>
    const float Apart = .14f;

    readonly List<Shape> shapes;
    readonly List<Vector3> marks = [];

    sealed record Shape(Node Node, Vector3 Low, Vector3 High, Vector3[] Corners);

    /// <param name="Eye">Where the visitor stands.</param>
    /// <param name="Ahead">Where he looks at first, as a unit.</param>
    public readonly record struct View(Vector3 Eye, Vector3 Ahead);

    public Sight(Node root)
    {
        shapes =
        [
            .. Node.Flatten(root)
                .Where(n => n.Mesh is not null)
                .Select(node =>
                {
                    var corners = node.Mesh.Primitives.SelectMany(Triangles).Select(p => Vector3.Transform(p, node.WorldMatrix)).ToArray();
                    return new Shape(node, corners.Aggregate(Vector3.Min), corners.Aggregate(Vector3.Max), corners);
                }),
        ];

        static IEnumerable<Vector3> Triangles(MeshPrimitive primitive)
        {
            var points = primitive.GetVertexAccessor("POSITION").AsVector3Array();
            return primitive.GetTriangleIndices().SelectMany(t => new[] { points[t.Item1], points[t.Item2], points[t.Item3] });
        }
    }

    public float Area(IReadOnlyCollection<Node> nodes) => Of(nodes).Sum(s => s.Corners.Chunk(3).Sum(t => Normal(t).Length()));

    /// <summary>
    /// The place for a mark on some shapes that the views show best, and the first view that shows it; null when none does.
    /// </summary>
    public (Vector3 Place, Vector3 Eye)? Mark(IReadOnlyCollection<Node> nodes, IReadOnlyList<View> views)
    {
        (float Worth, Vector3 Place, Vector3 Eye)? best = null;
        foreach (var (place, normal) in Spread(Of(nodes)))
        {
            var (worth, eye) = (0f, default(Vector3?));
            foreach (var view in views)
            {
                var way = place - view.Eye;
                if (Vector3.Dot(way, normal) >= 0 || !Shows(view.Eye, way, .995f))
                    continue;
                var right = Vector3.Normalize(Vector3.Cross(way, Vector3.UnitY));
                var up = Vector3.Normalize(Vector3.Cross(right, way));
                int Clear(float far) => new[] { right, -right, up, -up }.Count(aside => Shows(view.Eye, way + aside * far, .9f));
                var room = 1 + Clear(Around);
                if (room == 5 && nodes.Count == 1)
                    room += Clear(FarAround);
                way = Vector3.Normalize(way);
                var clear = marks.Select(mark => Vector3.Cross(Vector3.Normalize(mark - view.Eye), way).Length() / Apart).Append(1).Min();
                // What lies ahead counts most; elsewhere the visitor has to turn.
                worth += room * clear * (Vector3.Dot(way, view.Ahead) > .87f ? 3 : 1);
                eye ??= view.Eye;
            }
            if (eye is { } from && (best is null || worth > best.Value.Worth))
                best = (worth, place + normal * Gap, from);
        }
        if (best is not { } found)
            return null;
        marks.Add(found.Place);
        return (found.Place, found.Eye);

        // Another part of the same surface may stand before the place.
        bool Shows(Vector3 from, Vector3 way, float least) => First(from, way) is var (seen, at) && at >= least && nodes.Contains(seen);
    }

    /// <summary>What one sees first in a direction, and where, in lengths of the way.</summary>
    public (Node Node, float At)? First(Vector3 from, Vector3 way)
    {
        var (nearest, seen) = (float.MaxValue, default(Node));
        foreach (var shape in shapes)
        {
            if (!Crosses(shape.Low, shape.High, from, way, nearest))
                continue;
            for (var i = 0; i < shape.Corners.Length; i += 3)
                if (Cut(shape.Corners[i], shape.Corners[i + 1], shape.Corners[i + 2], from, way) is var at && at < nearest)
                    (nearest, seen) = (at, shape.Node);
        }
        return seen is null ? null : (seen, nearest);
    }

    Shape[] Of(IReadOnlyCollection<Node> nodes) => [.. shapes.Where(s => nodes.Contains(s.Node))];

    /// <summary>Places spread evenly over the shapes' area, each with its normal.</summary>
    static IEnumerable<(Vector3 Place, Vector3 Normal)> Spread(Shape[] shapes)
    {
        var triangles = shapes.SelectMany(s => s.Corners.Chunk(3)).Select(t => (Corners: t, Normal: Normal(t))).ToList();
        var step = triangles.Sum(t => t.Normal.Length()) / Samples;
        var (passed, taken) = (0f, 0);
        foreach (var (corners, normal) in triangles)
        {
            passed += normal.Length();
            for (; (taken + .5f) * step < passed; taken++)
            {
                // The multiples of these two numbers never bunch.
                var (u, v) = (taken * .754877f % 1, taken * .569840f % 1);
                if (u + v > 1)
                    (u, v) = (1 - u, 1 - v);
                yield return (corners[0] + (corners[1] - corners[0]) * u + (corners[2] - corners[0]) * v, Vector3.Normalize(normal));
            }
        }
    }

    static Vector3 Normal(Vector3[] corners) => Vector3.Cross(corners[1] - corners[0], corners[2] - corners[0]);

    static bool Crosses(Vector3 low, Vector3 high, Vector3 from, Vector3 way, float until)
    {
        var (a, b) = ((low - from) / way, (high - from) / way);
        var (near, far) = (Vector3.Min(a, b), Vector3.Max(a, b));
        return MathF.Max(MathF.Max(near.X, near.Y), MathF.Max(near.Z, 0)) <= MathF.Min(MathF.Min(far.X, far.Y), MathF.Min(far.Z, until));
    }

    /// <summary>Where a ray meets a triangle, in lengths of the way; never is as far as can be.</summary>
    static float Cut(Vector3 a, Vector3 b, Vector3 c, Vector3 from, Vector3 way)
    {
        var (ab, ac) = (b - a, c - a);
        var across = Vector3.Cross(way, ac);
        var size = Vector3.Dot(ab, across);
        if (MathF.Abs(size) < 1e-9f)
            return float.MaxValue;
        var start = from - a;
        var u = Vector3.Dot(start, across) / size;
        var over = Vector3.Cross(start, ab);
        var v = Vector3.Dot(way, over) / size;
        var at = Vector3.Dot(ac, over) / size;
        return u >= 0 && v >= 0 && u + v <= 1 && at > 0 ? at : float.MaxValue;
    }
}
