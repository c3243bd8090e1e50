using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// Mesh simplification: leaves out triangles of a shape that is seen small. What remains still stands on the shape's own corners, so that
/// materials, normals and texture coordinates fit.
/// </summary>
sealed class MeshThinner
{
    // Edges of a surface and seams between textures are to stay where they are.
    const float EdgeWeight = 10;
    const int MostRounds = 24;

    /// <summary>
    /// Tells how far, on average, a place is away from the planes that were added: the quadric error metric of Garland and Heckbert, 1997.
    /// </summary>
    struct Planes
    {
        Vector3 squares,
            products,
            offsets;
        float distance,
            weight;

        public void Add(Vector3 normal, Vector3 place, float weight)
        {
            var away = -Vector3.Dot(normal, place);
            squares += normal * normal * weight;
            products += new Vector3(normal.X * normal.Y, normal.Y * normal.Z, normal.Z * normal.X) * weight;
            offsets += normal * (away * weight);
            distance += away * away * weight;
            this.weight += weight;
        }

        public void Add(in Planes other)
        {
            squares += other.squares;
            products += other.products;
            offsets += other.offsets;
            distance += other.distance;
            weight += other.weight;
        }

        public readonly float SquareTo(Vector3 place)
        {
            var mixed = new Vector3(place.X * place.Y, place.Y * place.Z, place.Z * place.X);
            var sum = Vector3.Dot(squares, place * place) + 2 * Vector3.Dot(products, mixed) + 2 * Vector3.Dot(offsets, place) + distance;
            return weight > 0 ? MathF.Abs(sum) / weight : 0;
        }
    }

    // How different a surface may look where a corner was: light would run from a rounded edge far into the face beside it.
    const float Alike = 0.12f;

    // A picture on the surface may slip by so many times the distance that the surface itself may go.
    const float Slip = 4;

    // Kept from one shape to the next: a furnished room would leave a hundred megabytes behind.
    Vector3[] places = [],
        normals = [];

    // Where each corner lies on its picture, as lengths on the surface, and its own colour.
    Vector2[] spreads = [];
    Vector4[] colours = [];

    // Corners at one place are one corner of the shape, however many there are for its sides.
    int[] spots = [];
    readonly Dictionary<Vector3, int> firstThere = [];
    readonly List<int> corners = [],
        parts = [];
    readonly Dictionary<(int, int), (int From, int To, int Part, int Count)> edges = [];
    Planes[] planes = [];
    int[] firstAt = [],
        trianglesAt = [];
    bool[] settled = [],
        gone = [];

    // What each corner's surroundings differ already.
    float[] differs = [];
    readonly List<(float Cost, int From, int To)> steps = [];
    readonly List<(int From, int To, float Difference)> moves = [];
    int count;
    float mostSlip;

    public int Triangles => parts.Count;

    /// <summary>The corners that are left of a part.</summary>
    public ReadOnlySpan<int> Left(int part)
    {
        // Triangles stay in the order of their parts.
        var triangles = CollectionsMarshal.AsSpan(parts);
        var (start, end) = (triangles.IndexOf(part), triangles.LastIndexOf(part) + 1);
        return end == 0 ? [] : CollectionsMarshal.AsSpan(corners)[(3 * start)..(3 * end)];
    }

    public void Begin(Mesh mesh)
    {
        count = mesh.Positions.Length;
        Clear(ref places, count);
        Clear(ref spreads, count);
        Clear(ref colours, count);
        Clear(ref spots, count);
        Clear(ref planes, count);
        Clear(ref settled, count);
        Clear(ref gone, count);
        Clear(ref differs, count);
        Clear(ref firstAt, count + 1);
        firstThere.Clear();
        corners.Clear();
        parts.Clear();

        // Taken from the middle, where numbers are exact enough.
        var middle = mesh.Bounds.Centre;
        for (var i = 0; i < count; i++)
            places[i] = mesh.Positions[i] - middle;
        normals = mesh.Normals.Length == count ? mesh.Normals : MeshMaths.Normals(mesh);
        for (var i = 0; i < Math.Min(count, mesh.Colours.Length); i++)
            colours[i] = mesh.Colours[i] is var colour ? new Vector4(colour.R, colour.G, colour.B, colour.A) : default;
        if (mesh.Uvs.Length == count)
            foreach (var part in mesh.Parts)
            {
                var spread = MeshMaths.Spread(mesh, part);
                foreach (var corner in part)
                    if ((uint)corner < (uint)count)
                        spreads[corner] = mesh.Uvs[corner] * spread;
            }
        for (var i = 0; i < count; i++)
            spots[i] = firstThere.TryGetValue(places[i], out var same) ? same : firstThere[places[i]] = i;
        for (var part = 0; part < mesh.Parts.Length; part++)
        {
            var all = mesh.Parts[part];
            for (var i = 0; i + 2 < all.Length; i += 3)
            {
                if (!MeshMaths.Fits(all[i], all[i + 1], all[i + 2], count) || IsFlat(all[i], all[i + 1], all[i + 2]))
                    continue;
                corners.AddRange(all.AsSpan(i, 3));
                parts.Add(part);
            }
        }
        Clear(ref trianglesAt, corners.Count);
        AddPlanes();
    }

    static void Clear<T>(ref T[] list, int count)
    {
        if (list.Length < count)
            list = new T[count];
        else
            Array.Clear(list, 0, count);
    }

    /// <summary>Goes on leaving out triangles as long as the surface stays this near to where it was.</summary>
    public void Thin(float distance)
    {
        mostSlip = distance * Slip;
        for (var round = 0; round < MostRounds; round++)
        {
            var before = Triangles;
            FindTriangles();
            FindSteps(distance * distance);
            Take();
            if (Triangles > before * 0.98)
                break;
        }
    }

    bool IsFlat(int a, int b, int c) => spots[a] == spots[b] || spots[b] == spots[c] || spots[c] == spots[a];

    Vector3 Across(int a, int b, int c) => Vector3.Cross(places[b] - places[a], places[c] - places[a]);

    void AddPlanes()
    {
        edges.Clear();
        for (var i = 0; i < Triangles; i++)
        for (var side = 0; side < 3; side++)
        {
            var (a, b) = (corners[3 * i + side], corners[3 * i + (side + 1) % 3]);
            ref var edge = ref CollectionsMarshal.GetValueRefOrAddDefault(edges, Edge(a, b), out _);
            // An edge goes on smoothly where the triangle beside runs along the same corners the other way.
            edge = edge.Count == 1 && edge == (b, a, parts[i], 1) ? (a, b, parts[i], 2) : (a, b, parts[i], edge.Count == 0 ? 1 : 3);
        }
        for (var i = 0; i < Triangles; i++)
        {
            var (a, b, c) = (corners[3 * i], corners[3 * i + 1], corners[3 * i + 2]);
            var across = Across(a, b, c);
            var size = across.Length();
            if (!(size > 0))
                continue;
            var normal = across / size;
            foreach (var corner in (ReadOnlySpan<int>)[a, b, c])
                planes[spots[corner]].Add(normal, places[corner], size);
            for (var side = 0; side < 3; side++)
            {
                var (from, to) = (corners[3 * i + side], corners[3 * i + (side + 1) % 3]);
                if (edges[Edge(from, to)].Count == 2)
                    continue;
                var along = places[to] - places[from];
                var beside = Vector3.Normalize(Vector3.Cross(along, normal));
                planes[spots[from]].Add(beside, places[from], along.LengthSquared() * EdgeWeight);
                planes[spots[to]].Add(beside, places[from], along.LengthSquared() * EdgeWeight);
            }
        }
    }

    (int, int) Edge(int a, int b) => (Math.Min(spots[a], spots[b]), Math.Max(spots[a], spots[b]));

    /// <summary>Lists the triangles around each spot.</summary>
    void FindTriangles()
    {
        Array.Clear(firstAt, 0, count + 1);
        foreach (var corner in corners)
            firstAt[spots[corner] + 1]++;
        for (var i = 0; i < count; i++)
            firstAt[i + 1] += firstAt[i];
        for (var i = corners.Count - 1; i >= 0; i--)
            trianglesAt[--firstAt[spots[corners[i]] + 1]] = i / 3;
        // Each list now begins one place later than it should.
        Array.Copy(firstAt, 1, firstAt, 0, count);
        firstAt[count] = corners.Count;
    }

    ReadOnlySpan<int> At(int spot) => trianglesAt.AsSpan(firstAt[spot]..firstAt[spot + 1]);

    void FindSteps(float most)
    {
        steps.Clear();
        for (var i = 0; i < corners.Count; i++)
        {
            var (a, b) = (spots[corners[i]], spots[corners[i % 3 == 2 ? i - 2 : i + 1]]);
            var (there, back) = (planes[a].SquareTo(places[b]), planes[b].SquareTo(places[a]));
            if (MathF.Min(there, back) <= most)
                steps.Add(there <= back ? (there, a, b) : (back, b, a));
        }
        steps.Sort(static (a, b) => a.Cost.CompareTo(b.Cost));
    }

    void Take()
    {
        Array.Clear(settled, 0, count);
        foreach (var (_, from, to) in steps)
        {
            // What lies around a corner that has gone counts again in the next round.
            if (settled[from] || gone[to] || !CanGo(from, to))
                continue;
            gone[from] = true;
            foreach (var triangle in At(from))
                for (var side = 0; side < 3; side++)
                {
                    ref var corner = ref CollectionsMarshal.AsSpan(corners)[3 * triangle + side];
                    settled[spots[corner]] = true;
                    if (spots[corner] == from)
                        corner = TargetOf(corner);
                }
            foreach (var (_, next, difference) in moves)
                differs[next] = MathF.Max(differs[next], difference);
            planes[to].Add(planes[from]);
        }
        var left = 0;
        for (var i = 0; i < Triangles; i++)
        {
            var (a, b, c) = (corners[3 * i], corners[3 * i + 1], corners[3 * i + 2]);
            if (IsFlat(a, b, c))
                continue;
            (corners[3 * left], corners[3 * left + 1], corners[3 * left + 2], parts[left]) = (a, b, c, parts[i]);
            left++;
        }
        corners.RemoveRange(3 * left, corners.Count - 3 * left);
        parts.RemoveRange(left, parts.Count - left);
    }

    /// <summary>Whether every corner at one spot has one beside it that can stand for it, and no triangle turns over.</summary>
    bool CanGo(int from, int to)
    {
        moves.Clear();
        foreach (var triangle in At(from))
        {
            var (old, next) = (-1, -1);
            for (var side = 0; side < 3; side++)
            {
                var corner = corners[3 * triangle + side];
                if (spots[corner] == from)
                    old = corner;
                else if (spots[corner] == to)
                    next = corner;
            }
            if (next < 0 || TargetOf(old) >= 0)
                continue;
            var difference = differs[old] + Difference(from, to, old, next);
            if (!(difference <= Alike))
                return false;
            moves.Add((old, next, difference));
        }
        // The last triangle of a small piece stays.
        var stays = false;
        foreach (var triangle in At(from))
        {
            var (a, b, c) = (corners[3 * triangle], corners[3 * triangle + 1], corners[3 * triangle + 2]);
            var old =
                spots[a] == from ? a
                : spots[b] == from ? b
                : c;
            if (TargetOf(old) < 0)
                return false;
            if (spots[a] == to || spots[b] == to || spots[c] == to)
                continue;
            stays = true;
            var (before, after) = (Across(a, b, c), Across(old == a ? to : a, old == b ? to : b, old == c ? to : c));
            if (Vector3.Dot(before, after) <= 0.25f * before.Length() * after.Length())
                return false;
        }
        return stays;
    }

    /// <summary>
    /// How different the surface would look at a corner's place when another stands for it: its light, its colour and its picture.
    /// </summary>
    float Difference(int from, int to, int old, int next)
    {
        var (inside, difference) = (float.NegativeInfinity, 0f);
        foreach (var triangle in At(from))
        {
            var (a, b, c) = (corners[3 * triangle], corners[3 * triangle + 1], corners[3 * triangle + 2]);
            if (a != old && b != old && c != old || spots[a] == to || spots[b] == to || spots[c] == to)
                continue;
            (a, b, c) = (a == old ? next : a, b == old ? next : b, c == old ? next : c);
            var across = Across(a, b, c);
            var whole = across.LengthSquared();
            if (!(whole > 0))
                continue;
            // The shares of the three corners in what is seen there.
            var place = places[from];
            var first = Vector3.Dot(Vector3.Cross(places[b] - place, places[c] - place), across) / whole;
            var second = Vector3.Dot(Vector3.Cross(places[c] - place, places[a] - place), across) / whole;
            var least = MathF.Min(MathF.Min(first, second), 1 - first - second);
            if (least <= inside)
                continue;
            inside = least;
            (first, second) = (Math.Clamp(first, 0, 1), Math.Clamp(second, 0, 1));
            var third = MathF.Max(0, 1 - first - second);
            difference =
                Vector3.Distance(normals[old], Vector3.Normalize(normals[a] * first + normals[b] * second + normals[c] * third))
                + Vector4.Distance(colours[old], colours[a] * first + colours[b] * second + colours[c] * third)
                + Vector2.Distance(spreads[old], spreads[a] * first + spreads[b] * second + spreads[c] * third) / mostSlip * Alike;
        }
        return difference;
    }

    int TargetOf(int corner)
    {
        foreach (var (from, to, _) in moves)
            if (from == corner)
                return to;
        return -1;
    }
}
