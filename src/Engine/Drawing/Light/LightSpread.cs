using System.Numerics;
using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>
/// Global illumination: works out how sky and sun light a room through its openings, and how the light goes on from surface to surface. The
/// result is exposed as a photographer would: an average room comes out equally bright, however small its windows are.
/// </summary>
static class LightSpread
{
    // Each point looks in other directions than its neighbours. Softening mixes eight of them evenly, so together they see eight times as
    // many.
    const int Patterns = 8;
    const int Rays = 256;
    const int FewRays = 32;
    const int Bounces = 3;

    public readonly record struct Lighting(Vector3 Sky, Vector3 TowardsSun, Vector3 Sun, Vector3 Fill);

    /// <param name="Colours">The mean light at each point; w: how much the point counts, which both lists are multiplied with.</param>
    /// <param name="Ways">Where it comes from: the longer, the more of it from one side.</param>
    /// <param name="Middle">The best place to look around from.</param>
    /// <param name="Sun">What the sun's own light is multiplied with.</param>
    public sealed record Result(
        Vector3 Corner,
        Vector3 Size,
        int Width,
        int Height,
        int Depth,
        Vector4[] Colours,
        Vector4[] Ways,
        Vector3 Middle,
        Vector3 Sun
    )
    {
        public byte[]? Shade { get; init; }
        public (ulong Stamp, Result Light)? Bare { get; init; }

        /// <summary>The part of the light that is left of another one, at each point.</summary>
        public byte[] ShadeBeside(Result other)
        {
            var shade = new byte[Colours.Length * 4];
            for (var i = 0; i < Colours.Length; i++)
            {
                var (here, there) = (Colours[i] / Colours[i].W, other.Colours[i] / other.Colours[i].W);
                var left = Vector4.Clamp(here / Vector4.Max(there, new Vector4(1e-4f)), Vector4.Zero, Vector4.One) * 255;
                for (var part = 0; part < 4; part++)
                    shade[i * 4 + part] = (byte)(left[part] + 0.5f);
            }
            return shade;
        }
    }

    struct Point
    {
        public Vector3 Light;

        /// <summary>The directions that the light comes from, each as long as its light is bright.</summary>
        public Vector3 Way;
        public bool Blind;

        /// <summary>Has the light from its neighbours, being blind itself.</summary>
        public bool Told;

        /// <summary>Whether something stands between it and the next one along each axis.</summary>
        public (bool X, bool Y, bool Z) Shut;

        public readonly bool IsShut(int axis) =>
            axis == 0 ? Shut.X
            : axis == 1 ? Shut.Y
            : Shut.Z;
    }

    public static Result Find(LitSpace space, Lighting lighting, CancellationToken stop)
    {
        // One point for two cubes along each axis.
        var (width, height, depth) = ((space.Width + 1) / 2, (space.Height + 1) / 2, (space.Depth + 1) / 2);
        var cell = space.Cube * 2;
        var points = new Point[width * height * depth];
        var before = new Point[points.Length];
        var options = new ParallelOptions
        {
            MaxDegreeOfParallelism = Math.Max(1, Environment.ProcessorCount - 1),
            CancellationToken = stop,
        };

        var direct = new Vector3[space.Count];
        Parallel.For(1, space.Count, options, surface => direct[surface] = SunOn(space, surface, lighting));
        for (var i = 1; i < space.Count; i++)
            space.Light[i] = direct[i] * space.ColourOf(i);

        for (var bounce = 1; bounce <= Bounces; bounce++)
        {
            var rays = Directions((bounce == Bounces ? Rays : FewRays) * Patterns);
            Parallel.For(0, depth, options, z =>
            {
                for (var y = 0; y < height; y++)
                for (var x = 0; x < width; x++)
                {
                    var place = space.Corner + (new Vector3(x, y, z) + new Vector3(0.5f)) * cell;
                    var pattern = (x & 1) + (y & 1) * 2 + (z & 1) * 4;
                    points[(z * height + y) * width + x] = Gather(space, place, rays, pattern, lighting);
                }
            });
            Soften(points, before, width, height, depth);
            // What is seen on plain walls must not show the noise at all.
            if (bounce == Bounces)
                Soften(points, before, width, height, depth);
            Fill(points, before, width, height, depth);
            if (bounce == Bounces)
                break;
            for (var i = 1; i < space.Count; i++)
            {
                var normal = space.NormalOf(i);
                var around = Around(points, width, height, depth, (space.PlaceOf(i) + normal * cell * 0.75f - space.Corner) / cell, normal);
                space.Light[i] = (direct[i] + around) * space.ColourOf(i);
            }
        }

        // In a room the sun draws a few bright patches. Where it shines on everything, there is less need for other light.
        var sunny = 0f;
        if (Brightness(lighting.Sun) > 0)
            for (var i = 1; i < space.Count; i++)
                sunny += Brightness(direct[i]) / Brightness(lighting.Sun);
        var everywhere = Math.Max(0, sunny / space.Count - 0.05f);
        var dimmed = 1 / (1 + 2 * everywhere);
        // Its warmth is pleasant in patches. As the main light it would tint every colour.
        var whitened = Vector3.Lerp(
            Vector3.One,
            new Vector3(Brightness(lighting.Sun)) / Vector3.Max(lighting.Sun, new Vector3(1e-3f)),
            Math.Min(everywhere * 4, 0.75f)
        );
        var exposure = Exposure(space, points) * dimmed;
        var (colours, ways) = (new Vector4[points.Length], new Vector4[points.Length]);
        for (var i = 0; i < points.Length; i++)
        {
            // Those that were told count less: a board keeps its own light on either side.
            var weight = points[i].Blind || points[i].Told ? 0.04f : 1;
            colours[i] = new Vector4(Bearable(points[i].Light * exposure), 1) * weight;
            ways[i] = new Vector4(points[i].Way / Math.Max(Brightness(points[i].Light), 1e-6f), 0) * weight;
        }
        var size = new Vector3(width, height, depth) * cell;
        return new Result(space.Corner, size, width, height, depth, colours, ways, MostOpen(space, size), whitened * dimmed);
    }

    /// <summary>
    /// Beside a window it is many times as bright as in the room: eyes get used to that, and sills and frames keep their colours.
    /// </summary>
    static Vector3 Bearable(Vector3 light)
    {
        // Slower and slower from there on, and never more than so much above it.
        const float enough = 1,
            more = 0.8f;
        var bright = Brightness(light);
        return bright <= enough ? light : light * ((enough + more * (bright - enough) / (more + bright - enough)) / bright);
    }

    static Vector3 SunOn(LitSpace space, int surface, in Lighting lighting)
    {
        var normal = space.NormalOf(surface);
        // A thin board has no side of its own: whatever the sun meets is lit.
        var thin = normal.Length() < 0.3f;
        var facing = thin ? 0.5f : Vector3.Dot(normal, lighting.TowardsSun);
        if (facing <= 0)
            return Vector3.Zero;
        var start = space.PlaceOf(surface) + (thin ? lighting.TowardsSun : Vector3.Normalize(normal)) * space.Cube * 1.75f;
        // The step off the surface must not lead through the wall beside it.
        return space.Meet(start, lighting.TowardsSun, out _) == 0 && !space.IsHidden(start) ? lighting.Sun * facing : Vector3.Zero;
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    static Point Gather(LitSpace space, Vector3 place, Vector3[] rays, int pattern, in Lighting lighting)
    {
        var (light, from) = (Vector3.Zero, Vector3.Zero);
        var wall = space.WallBeside(place, out var near);
        // Whoever looks towards a window sees the wall around it against the light.
        var against = 1 - 0.45f * (near > 0 ? near * space.WindowsIn(place, wall) : 0);
        const float close = 0.6f * LitSpace.UnitsPerMetre;
        var (behind, returned) = (0, 0f);
        var count = rays.Length / Patterns;
        for (var i = pattern; i < rays.Length; i += Patterns)
        {
            var way = rays[i];
            var surface = space.Meet(place, way, out var distance);
            Vector3 arrives;
            if (surface == 0)
            {
                arrives = lighting.Sky * (way.Y > 0 ? 1 : 0.55f) + lighting.Fill;
            }
            else
            {
                if (Vector3.Dot(space.NormalOf(surface), way) > 0.25f)
                {
                    behind++;
                    continue;
                }
                var open = Math.Min(distance / (1.6f * LitSpace.UnitsPerMetre), 1);
                arrives = space.Light[surface] + lighting.Fill * (0.25f + 0.75f * open);
            }
            // What a wall gets from beside it, as from its own window, hardly lights it.
            var lights = arrives * (1 + near * (2 * MathF.Abs(Vector3.Dot(way, wall)) - 1));
            // Beside a surface half of the light comes from itself: its colour must not count twice.
            var own = Math.Max(0, 1 - distance / close);
            light += lights * (1 - own);
            returned += Brightness(lights) * own;
            from += way * Brightness(arrives);
        }
        light *= 1 + returned / Math.Max(Brightness(light), 1e-6f);
        return new Point
        {
            Light = light / count * against,
            Way = from / count * against,
            // Inside a wall or a cupboard there is nothing to learn about the room.
            Blind = behind > count / 4 || space.IsHidden(place),
            Shut = (
                space.IsFilled(place + Vector3.UnitX * space.Cube),
                space.IsFilled(place + Vector3.UnitY * space.Cube),
                space.IsFilled(place + Vector3.UnitZ * space.Cube)
            ),
        };
    }

    /// <summary>
    /// Points that see nothing take over what their neighbours see, above all those with the room's usual light: the front of a cupboard
    /// belongs to the room, not to the darkness in it, and a wall not to the bright window beside it.
    /// </summary>
    static void Fill(Point[] points, Point[] before, int width, int height, int depth)
    {
        var usual = MeanLevel(points);
        for (var round = 0; round < 4; round++)
        {
            points.CopyTo(before, 0);
            var blind = false;
            for (var z = 0; z < depth; z++)
            for (var y = 0; y < height; y++)
            for (var x = 0; x < width; x++)
            {
                var i = (z * height + y) * width + x;
                if (!before[i].Blind)
                    continue;
                blind = true;
                Point sum = default;
                var total = 0f;
                for (var n = 0; n < 27; n++)
                {
                    var (nx, ny, nz) = (x + n % 3 - 1, y + n / 3 % 3 - 1, z + n / 9 - 1);
                    if ((uint)nx >= (uint)width || (uint)ny >= (uint)height || (uint)nz >= (uint)depth)
                        continue;
                    ref readonly var other = ref before[(nz * height + ny) * width + nx];
                    if (other.Blind)
                        continue;
                    var steps = MathF.Log(Brightness(other.Light) / usual + 1e-3f);
                    var weight = MathF.Exp(-steps * steps);
                    sum.Light += other.Light * weight;
                    sum.Way += other.Way * weight;
                    total += weight;
                }
                if (total == 0)
                    continue;
                points[i] = new Point
                {
                    Light = sum.Light / total,
                    Way = sum.Way / total,
                    Told = true,
                };
            }
            if (!blind)
                return;
        }
    }

    /// <summary>
    /// Averages along each axis in turn, which takes the noise out. Where one neighbour sees nothing or stands behind a door, the other
    /// counts for both.
    /// </summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    static void Soften(Point[] points, Point[] before, int width, int height, int depth)
    {
        Span<int> steps = [1, width, width * height];
        Span<int> sizes = [width, height, depth];
        for (var axis = 0; axis < 3; axis++)
        {
            points.CopyTo(before, 0);
            var (step, size) = (steps[axis], sizes[axis]);
            for (var i = 0; i < points.Length; i++)
            {
                var at = i / step % size;
                var down = at > 0 && !before[i - step].Blind && !before[i - step].IsShut(axis);
                var up = at < size - 1 && !before[i + step].Blind && !before[i].IsShut(axis);
                if (before[i].Blind || !down && !up)
                    continue;
                ref readonly var low = ref before[down ? i - step : i + step];
                ref readonly var high = ref before[up ? i + step : i - step];
                points[i].Light = before[i].Light * 0.5f + (low.Light + high.Light) * 0.25f;
                points[i].Way = before[i].Way * 0.5f + (low.Way + high.Way) * 0.25f;
            }
        }
    }

    static Vector3 Around(Point[] points, int width, int height, int depth, Vector3 at, Vector3 normal)
    {
        var (x, y, z) = (Math.Clamp((int)at.X, 0, width - 1), Math.Clamp((int)at.Y, 0, height - 1), Math.Clamp((int)at.Z, 0, depth - 1));
        ref readonly var point = ref points[(z * height + y) * width + x];
        // Surfaces pass light on in all directions: the simple rule is good enough for them.
        return point.Light * Math.Max(0, 1 + 1.7f * Vector3.Dot(point.Way, normal) / Math.Max(Brightness(point.Light), 1e-6f));
    }

    /// <summary>
    /// What each colour is multiplied with. The tint that all of the room's light has in common is mostly taken out, as the eye does it.
    /// </summary>
    static Vector3 Exposure(LitSpace space, Point[] points)
    {
        var mean = Vector3.Zero;
        foreach (ref readonly var point in points.AsSpan())
            if (!point.Blind && !point.Told)
                mean += point.Light;
        var level = MeanLevel(points);
        var tint = mean / Math.Max(Brightness(mean), 1e-6f);
        // Dark walls make people open their eyes, though not as far as to make them light.
        var colours = 0f;
        for (var i = 1; i < space.Count; i++)
            colours += Brightness(space.ColourOf(i));
        colours /= space.Count * LitSpace.Thrift;
        var opening = Math.Clamp(MathF.Pow(0.59f / Math.Max(colours, 0.05f), 1.5f), 0.84f, 1.3f);
        // In an empty room nothing but its walls says what white is.
        opening += 0.28f * Math.Clamp((colours - 0.68f) / 0.06f, 0, 1);
        // Large windows make some walls much brighter than others: those must not burn out.
        if (space.IsRoom)
            opening *= Math.Clamp(MathF.Pow(0.045f / level, 0.35f), 0.85f, 1);
        return Vector3.Lerp(Vector3.One, Vector3.One / Vector3.Max(tint, new Vector3(0.3f)), 0.95f) * (1.27f * opening / level);
    }

    static float MeanLevel(Point[] points)
    {
        var (sum, count) = (0.0, 1);
        foreach (ref readonly var point in points.AsSpan())
        {
            if (point.Blind || point.Told)
                continue;
            sum += Math.Log(0.01 + Brightness(point.Light));
            count++;
        }
        return (float)Math.Exp(sum / count);
    }

    static float Brightness(Vector3 light) => Vector3.Dot(light, new Vector3(0.2126f, 0.7152f, 0.0722f));

    /// <summary>The best place to look around from: near the middle at eye level, free, and inside a room that turns corners.</summary>
    static Vector3 MostOpen(LitSpace space, Vector3 size)
    {
        var middle = space.Corner + size * new Vector3(0.5f, 0.55f, 0.5f);
        for (var ring = 0; ring < 10; ring++)
        for (var turn = 0; turn < 8; turn++)
        {
            var place = middle + new Vector3(MathF.Cos(turn * 0.785f), 0, MathF.Sin(turn * 0.785f)) * ring * space.Cube * 3;
            if (!space.IsHidden(place))
                return place;
        }
        return middle;
    }

    /// <summary>Evenly all around: a Fibonacci sphere, which turns by the golden angle from one to the next.</summary>
    static Vector3[] Directions(int count)
    {
        var directions = new Vector3[count];
        for (var i = 0; i < count; i++)
        {
            var y = 1 - (i + 0.5f) * 2 / count;
            var radius = MathF.Sqrt(1 - y * y);
            directions[i] = new Vector3(MathF.Cos(i * 2.3999632f) * radius, y, MathF.Sin(i * 2.3999632f) * radius);
        }
        return directions;
    }
}
