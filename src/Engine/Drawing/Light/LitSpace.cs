using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// A coarse model of a scene in small cubes (voxels), for finding out how light spreads in it. Each cube that a surface runs through knows
/// the surface's mean colour and the direction it faces.
/// </summary>
sealed class LitSpace
{
    public const float UnitsPerMetre = 5;
    const float FinestCube = 0.075f * UnitsPerMetre;
    const int MostCubes = 128;
    const int Border = -1;

    /// <summary>Furnished rooms swallow more light than a coarse model shows: folds, gaps, things too small to see.</summary>
    public const float Thrift = 0.8f;

    public readonly record struct Shape(Vector3[] Positions, int[] Corners, Matrix4x4 ToWorld, Look Look, bool Mirrored);

    readonly bool hasCeiling,
        hasFloor;
    readonly Vector3 middle;
    public readonly Vector3 Corner;
    public readonly float Cube;
    public readonly int Width,
        Height,
        Depth;

    /// <summary>The surface in each cube, 0 for none.</summary>
    readonly int[] surfaces;
    Surface[] listed = new Surface[4096];

    /// <summary>What lies in one cube, all in one place: each point of a shape that is put in changes most of it.</summary>
    struct Surface
    {
        public Vector3 Normal,
            Colour,
            Place;

        /// <summary>How large the faces are that look each way, along each axis and against it.</summary>
        public Vector3 Forth,
            Back;

        /// <summary>What its faces cover together, seen along each axis and against it.</summary>
        public Vector3 CoversForth,
            CoversBack;
        public int Weight;
        public float Area,
            Largest;
    }

    /// <summary>The light that each surface sends back.</summary>
    public Vector3[] Light = [];
    public int Count { get; private set; } = 1;
    public bool IsRoom => hasCeiling && hasFloor;

    public LitSpace(Bounds bounds, IEnumerable<Shape> shapes)
    {
        var size = bounds.Size;
        Cube = MathF.Max(FinestCube, MathF.Max(size.X, MathF.Max(size.Y, size.Z)) / MostCubes);
        // Surfaces on the border, like walls, lie in the middle of their cubes. Around them are two more on each side, for the light before
        // their outer faces.
        Corner = bounds.Min - new Vector3(Cube * 2.5f);
        (Width, Height, Depth) = ((int)(size.X / Cube) + 6, (int)(size.Y / Cube) + 6, (int)(size.Z / Cube) + 6);
        surfaces = new int[Width * Height * Depth];
        foreach (var shape in shapes)
            Put(shape);
        for (var i = 1; i < Count; i++)
        {
            ref var surface = ref listed[i];
            surface.Place /= surface.Weight;
            surface.Colour *= Thrift / surface.Weight;
            surface.Normal = Sided(surface.Normal / surface.Area, surface.Forth, surface.Back);
        }
        // Leaves, handles and thin legs let the light through.
        for (var i = 0; i < surfaces.Length; i++)
            if (surfaces[i] != 0 && CoverOf(listed[surfaces[i]]) < Cube * Cube * (IsLoose(listed[surfaces[i]]) ? 2.6f : 0.4f))
                surfaces[i] = 0;
        MarkBorder();
        Light = new Vector3[Count];
        middle = Corner + new Vector3(Width, Height, Depth) * (Cube / 2);
        (hasCeiling, hasFloor) = ClosedIn();
    }

    /// <summary>How much a surface hides. Of a thin bar with faces all around that is much less than their sum.</summary>
    static float CoverOf(in Surface surface) => Vector3.Max(surface.CoversForth, surface.CoversBack).Length();

    /// <summary>Small pieces that look in all directions, like foliage: it hides much less than the sum of its leaves.</summary>
    bool IsLoose(in Surface surface) => surface.Largest < Cube * Cube * 0.5f && surface.Normal.Length() < 0.6f;

    /// <summary>
    /// A board whose two faces lie in one cube has no side of its own, even if more points of one of them were met there.
    /// </summary>
    static Vector3 Sided(Vector3 normal, Vector3 forth, Vector3 back)
    {
        for (var axis = 0; axis < 3; axis++)
            if (Math.Min(forth[axis], back[axis]) > 0.8f * Math.Max(forth[axis], back[axis]))
                normal[axis] = 0;
        return normal;
    }

    /// <summary>The mean direction that a surface faces; short where a thin board has two faces in one cube.</summary>
    public Vector3 NormalOf(int surface) => listed[surface].Normal;

    public Vector3 ColourOf(int surface) => listed[surface].Colour;

    public Vector3 PlaceOf(int surface) => listed[surface].Place;

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    void Put(in Shape shape)
    {
        var (positions, corners, colour) = (shape.Positions, shape.Corners, shape.Look.MeanColour);
        for (var i = 0; i + 2 < corners.Length; i += 3)
        {
            var (a, b, c) = ((uint)corners[i], (uint)corners[i + 1], (uint)corners[i + 2]);
            if (a >= positions.Length || b >= positions.Length || c >= positions.Length)
                continue;
            var p = Vector3.Transform(positions[a], shape.ToWorld);
            var u = Vector3.Transform(positions[b], shape.ToWorld) - p;
            var v = Vector3.Transform(positions[c], shape.ToWorld) - p;
            var normal = Vector3.Cross(u, v);
            var area = normal.Length();
            if (!(area > 0))
                continue;
            normal /= shape.Mirrored ? -area : area;

            // So close that no cube on the way through a wall gets too little of it to count.
            var step = Cube * 0.4f;
            var across = Math.Min(512, 1 + (int)(u.Length() / step));
            var along = Math.Min(512, 1 + (int)(v.Length() / step));
            var covered = normal * (area / 2 / (across * along));
            var (coveredForth, coveredBack) = (Vector3.Max(covered, Vector3.Zero), Vector3.Max(-covered, Vector3.Zero));
            for (var y = 0; y < along; y++)
            for (var x = 0; x < across; x++)
            {
                var (s, t) = ((x + 0.5f) / across, (y + 0.5f) / along);
                // The other half of the parallelogram is folded back into the triangle.
                if (s + t > 1)
                    (s, t) = (1 - s, 1 - t);
                Put(p + u * s + v * t, normal, area, coveredForth, coveredBack, colour);
            }
        }
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    void Put(Vector3 point, Vector3 normal, float area, Vector3 coveredForth, Vector3 coveredBack, Vector3 colour)
    {
        var cell = CellOf(point);
        if (cell < 0)
            return;
        var surface = surfaces[cell];
        if (surface == 0)
        {
            if (Count == listed.Length)
                Array.Resize(ref listed, Count * 2);
            surfaces[cell] = surface = Count++;
        }
        ref var known = ref listed[surface];
        known.Weight++;
        // A wall stays a wall where the back of a cupboard touches it: the larger face decides.
        known.Normal += normal * area;
        known.Forth = Vector3.Max(known.Forth, normal * area);
        known.Back = Vector3.Max(known.Back, normal * -area);
        known.Area += area;
        known.CoversForth += coveredForth;
        known.CoversBack += coveredBack;
        known.Largest = MathF.Max(known.Largest, area / 2);
        known.Colour += colour;
        known.Place += point;
    }

    void MarkBorder()
    {
        for (var z = 0; z < Depth; z++)
        for (var y = 0; y < Height; y++)
        for (var x = 0; x < Width; x++)
            if (x == 0 || y == 0 || z == 0 || x == Width - 1 || y == Height - 1 || z == Depth - 1)
                surfaces[(z * Height + y) * Width + x] = Border;
    }

    int CellOf(Vector3 point)
    {
        var p = (point - Corner) / Cube;
        var (x, y, z) = ((int)MathF.Floor(p.X), (int)MathF.Floor(p.Y), (int)MathF.Floor(p.Z));
        return (uint)x < (uint)Width && (uint)y < (uint)Height && (uint)z < (uint)Depth ? (z * Height + y) * Width + x : -1;
    }

    public bool IsFilled(Vector3 point) => CellOf(point) is var cell and >= 0 && surfaces[cell] != 0;

    /// <summary>
    /// Whether the point lies inside something or outside the room, where there is nothing to learn about the room's light.
    /// </summary>
    public bool IsHidden(Vector3 point)
    {
        if (IsFilled(point))
            return true;
        // Outside a room that has a ceiling there is none above. Its cubes stand out over the walls, hence the step outwards.
        var outwards = new Vector3(MathF.CopySign(0.8f, point.X - middle.X), 0, MathF.CopySign(0.8f, point.Z - middle.Z)) * Cube;
        if (hasCeiling && (Meet(point, Vector3.UnitY, out _) == 0 || Meet(point + outwards, Vector3.UnitY, out _) == 0))
            return true;
        // Under a window there is its sill instead, but no floor, whose cubes stand out as well.
        if (hasCeiling && hasFloor && (Meet(point, -Vector3.UnitY, out _) == 0 || Meet(point + outwards, -Vector3.UnitY, out _) == 0))
            return true;
        // The dark inside a lampshade would stain the wall behind it.
        if (IsShaded(point))
            return true;
        foreach (var way in axes)
            if (
                Meet(point, way, out var distance) is var surface and not 0
                && distance < Cube * 2.5f
                && Vector3.Dot(listed[surface].Normal, way) > 0.3f
            )
                return true;
        return false;
    }

    /// <summary>
    /// The way that the nearest upright surface in a room faces, and how near it is: 1 right before it, 0 half a metre away.
    /// </summary>
    public Vector3 WallBeside(Vector3 point, out float near)
    {
        const float reach = 0.5f * UnitsPerMetre;
        var (found, nearest) = (Vector3.Zero, reach);
        near = 0;
        if (!hasCeiling)
            return found;
        foreach (var way in axes)
            if (
                way.Y == 0
                && Meet(point, way, out var distance) is var surface and not 0
                && distance < nearest
                && listed[surface].Normal is var normal
                && Vector3.Dot(normal, way) < -0.6f
            )
                (found, nearest) = (Vector3.Normalize(normal), distance);
        near = 1 - nearest / reach;
        return found;
    }

    /// <summary>How much of a wall near a point before it is open to the world: 0 for none, 1 beside a wide window.</summary>
    public float WindowsIn(Vector3 point, Vector3 wall)
    {
        const int steps = 10;
        const float step = 0.3f * UnitsPerMetre,
            wide = 4;
        var (from, along) = (point with { Y = middle.Y }, new Vector3(wall.Z, 0, -wall.X));
        var open = 0f;
        for (var side = -1; side <= 1; side += 2)
        {
            // Beyond the next wall lies no window, but another room.
            Meet(from, along * side, out var end);
            for (var i = side < 0 ? 1 : 0; i <= steps && i * step < end; i++)
                if (Meet(from + along * (side * i * step), -wall, out _) == 0)
                    open += 1 - i / (steps + 1f);
        }
        return Math.Min(open / wide, 1);
    }

    /// <summary>Closed in on all sides, but open below.</summary>
    bool IsShaded(Vector3 point)
    {
        const float wide = 0.26f * UnitsPerMetre;
        foreach (var way in axes)
            if (way.Y == 0 && (Meet(point, way, out var distance) == 0 || distance > wide))
                return false;
        return Meet(point, -Vector3.UnitY, out var below) == 0 || below > 2 * wide;
    }

    static readonly Vector3[] axes = [Vector3.UnitX, -Vector3.UnitX, Vector3.UnitY, -Vector3.UnitY, Vector3.UnitZ, -Vector3.UnitZ];

    /// <summary>
    /// Whether most of the floor has a ceiling above it, and the other way round. A room that turns corners need not reach the middle.
    /// </summary>
    (bool Ceiling, bool Floor) ClosedIn()
    {
        const int steps = 4;
        var (above, below, both) = (0, 0, 0);
        for (var x = -steps; x <= steps; x++)
        for (var z = -steps; z <= steps; z++)
        {
            var place = middle + new Vector3(x * Width, 0, z * Depth) * (Cube * 0.45f / steps);
            var (up, down) = (Meet(place, Vector3.UnitY, out _) != 0, Meet(place, -Vector3.UnitY, out _) != 0);
            if (up)
                above++;
            if (down)
                below++;
            if (up && down)
                both++;
        }
        return (both * 2 > below, both * 2 > above);
    }

    /// <summary>The first surface on a way through the space, 0 when it leads out; and how far that is.</summary>
    // Runs on all threads at once: code that is still being measured for later optimisation would fight over its counters.
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public int Meet(Vector3 from, Vector3 way, out float distance)
    {
        distance = float.PositiveInfinity;
        var p = (from - Corner) / Cube;
        var (x, y, z) = ((int)MathF.Floor(p.X), (int)MathF.Floor(p.Y), (int)MathF.Floor(p.Z));
        if ((uint)x >= (uint)Width || (uint)y >= (uint)Height || (uint)z >= (uint)Depth)
            return 0;
        var (perX, perY, perZ) = (Cost(way.X), Cost(way.Y), Cost(way.Z));
        var nextX = (way.X > 0 ? x + 1 - p.X : p.X - x) * perX;
        var nextY = (way.Y > 0 ? y + 1 - p.Y : p.Y - y) * perY;
        var nextZ = (way.Z > 0 ? z + 1 - p.Z : p.Z - z) * perZ;
        var (stepX, stepY, stepZ) = (way.X > 0 ? 1 : -1, way.Y > 0 ? Width : -Width, way.Z > 0 ? Width * Height : -Width * Height);
        ref var cells = ref MemoryMarshal.GetArrayDataReference(surfaces);
        var cell = (nint)((z * Height + y) * Width + x);
        var gone = 0f;
        // The outermost cells are all marked, so no way leads out of the list.
        int surface;
        while ((surface = Unsafe.Add(ref cells, cell)) == 0)
        {
            if (nextX < nextY && nextX < nextZ)
            {
                gone = nextX;
                nextX += perX;
                cell += stepX;
            }
            else if (nextY < nextZ)
            {
                gone = nextY;
                nextY += perY;
                cell += stepY;
            }
            else
            {
                gone = nextZ;
                nextZ += perZ;
                cell += stepZ;
            }
        }
        if (surface == Border)
            return 0;
        distance = gone * Cube;
        return surface;
    }

    static float Cost(float part) => 1 / MathF.Max(MathF.Abs(part), 1e-9f);
}
