using System.Numerics;

namespace Engine;

/// <summary>
/// Works out how sky and sun light a room through its openings, and how the light goes on from surface to surface. The result is exposed
/// as a photographer would: an average room comes out equally bright, however small its windows are.
/// </summary>
static class LightSpread
{
    const int Rays = 160;
    const int FewRays = 40;
    const int Bounces = 3;

    public readonly record struct Lighting(Vector3 Sky, Vector3 TowardsSun, Vector3 Sun, Vector3 Fill);

    /// <summary>Three lists, one for each colour: the mean light in x, the direction it comes from in y, z and w.</summary>
    public sealed record Result(Vector3 Corner, Vector3 Size, int Width, int Height, int Depth, Vector4[] Red, Vector4[] Green, Vector4[] Blue, Vector3 Middle);

    struct Point
    {
        public Vector4 Red, Green, Blue;
        public bool Blind;
    }

    public static Result Find(LitSpace space, Lighting lighting, CancellationToken stop)
    {
        // One point for two cubes along each axis.
        var (width, height, depth) = ((space.Width + 1) / 2, (space.Height + 1) / 2, (space.Depth + 1) / 2);
        var cell = space.Cube * 2;
        var points = new Point[width * height * depth];
        var options = new ParallelOptions { MaxDegreeOfParallelism = Math.Max(1, Environment.ProcessorCount - 1), CancellationToken = stop };

        var direct = new Vector3[space.Count];
        Parallel.For(1, space.Count, options, surface => direct[surface] = SunOn(space, surface, lighting));
        for (var i = 1; i < space.Count; i++) space.Light[i] = direct[i] * space.ColourOf(i);

        for (var bounce = 1; bounce <= Bounces; bounce++)
        {
            var rays = Directions(bounce == Bounces ? Rays : FewRays);
            Parallel.For(0, depth, options, z =>
            {
                for (var y = 0; y < height; y++)
                    for (var x = 0; x < width; x++)
                    {
                        var place = space.Corner + (new Vector3(x, y, z) + new Vector3(0.5f)) * cell;
                        points[(z * height + y) * width + x] = Gather(space, place, rays, lighting, x * 73 + y * 179 + z * 283);
                    }
            });
            Fill(points, width, height, depth);
            Soften(points, width, height, depth);
            if (bounce == Bounces) break;
            for (var i = 1; i < space.Count; i++)
            {
                var normal = space.NormalOf(i);
                var around = Around(points, width, height, depth, (space.PlaceOf(i) + normal * cell * 0.75f - space.Corner) / cell, normal);
                space.Light[i] = (direct[i] + around) * space.ColourOf(i);
            }
        }

        var exposure = Exposure(points);
        var (red, green, blue) = (new Vector4[points.Length], new Vector4[points.Length], new Vector4[points.Length]);
        for (var i = 0; i < points.Length; i++)
        {
            red[i] = points[i].Red * exposure.X;
            green[i] = points[i].Green * exposure.Y;
            blue[i] = points[i].Blue * exposure.Z;
        }
        var size = new Vector3(width, height, depth) * cell;
        return new Result(space.Corner, size, width, height, depth, red, green, blue, MostOpen(space, size));
    }

    static Vector3 SunOn(LitSpace space, int surface, in Lighting lighting)
    {
        var normal = space.NormalOf(surface);
        // A thin board has no side of its own: whatever the sun meets is lit.
        var thin = normal.Length() < 0.3f;
        var facing = thin ? 0.5f : Vector3.Dot(normal, lighting.TowardsSun);
        if (facing <= 0) return Vector3.Zero;
        var start = space.PlaceOf(surface) + (thin ? lighting.TowardsSun : Vector3.Normalize(normal)) * space.Cube * 1.75f;
        return space.Meet(start, lighting.TowardsSun, out _) == 0 ? lighting.Sun * facing : Vector3.Zero;
    }

    static Point Gather(LitSpace space, Vector3 place, Vector3[] rays, in Lighting lighting, int seed)
    {
        // Turned differently at each point: what is left of the pattern is noise, which the neighbours even out.
        var turn = Quaternion.CreateFromYawPitchRoll(seed * 2.399f, seed * 1.618f, seed * 0.731f);
        var (light, red, green, blue) = (Vector3.Zero, Vector3.Zero, Vector3.Zero, Vector3.Zero);
        var behind = 0;
        foreach (var ray in rays)
        {
            var way = Vector3.Transform(ray, turn);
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
            light += arrives;
            red += way * arrives.X;
            green += way * arrives.Y;
            blue += way * arrives.Z;
        }
        light /= rays.Length;
        var share = 1.7f / rays.Length;
        return new Point
        {
            Red = new Vector4(light.X, red.X * share, red.Y * share, red.Z * share),
            Green = new Vector4(light.Y, green.X * share, green.Y * share, green.Z * share),
            Blue = new Vector4(light.Z, blue.X * share, blue.Y * share, blue.Z * share),
            // Inside a wall or a cupboard there is nothing to learn about the room.
            Blind = behind > rays.Length / 4 || space.IsFilled(place) || space.IsOutside(place)
        };
    }

    /// <summary>Points that see nothing take over what their neighbours see.</summary>
    static void Fill(Point[] points, int width, int height, int depth)
    {
        for (var round = 0; round < 4; round++)
        {
            var before = (Point[])points.Clone();
            var blind = false;
            for (var z = 0; z < depth; z++)
                for (var y = 0; y < height; y++)
                    for (var x = 0; x < width; x++)
                    {
                        var i = (z * height + y) * width + x;
                        if (!before[i].Blind) continue;
                        blind = true;
                        Point sum = default;
                        var count = 0;
                        for (var n = 0; n < 27; n++)
                        {
                            var (nx, ny, nz) = (x + n % 3 - 1, y + n / 3 % 3 - 1, z + n / 9 - 1);
                            if ((uint)nx >= (uint)width || (uint)ny >= (uint)height || (uint)nz >= (uint)depth) continue;
                            ref readonly var other = ref before[(nz * height + ny) * width + nx];
                            if (other.Blind) continue;
                            sum.Red += other.Red;
                            sum.Green += other.Green;
                            sum.Blue += other.Blue;
                            count++;
                        }
                        if (count == 0) continue;
                        points[i] = new Point { Red = sum.Red / count, Green = sum.Green / count, Blue = sum.Blue / count };
                    }
            if (!blind) return;
        }
    }

    /// <summary>Averages along each axis in turn, which takes the noise out.</summary>
    static void Soften(Point[] points, int width, int height, int depth)
    {
        Span<int> steps = [1, width, width * height];
        Span<int> sizes = [width, height, depth];
        var before = new Point[points.Length];
        for (var axis = 0; axis < 3; axis++)
        {
            points.CopyTo(before, 0);
            var (step, size) = (steps[axis], sizes[axis]);
            for (var i = 0; i < points.Length; i++)
            {
                var at = i / step % size;
                ref readonly var low = ref before[at > 0 ? i - step : i];
                ref readonly var high = ref before[at < size - 1 ? i + step : i];
                points[i].Red = before[i].Red * 0.5f + (low.Red + high.Red) * 0.25f;
                points[i].Green = before[i].Green * 0.5f + (low.Green + high.Green) * 0.25f;
                points[i].Blue = before[i].Blue * 0.5f + (low.Blue + high.Blue) * 0.25f;
            }
        }
    }

    static Vector3 Around(Point[] points, int width, int height, int depth, Vector3 at, Vector3 normal)
    {
        var (x, y, z) = (Math.Clamp((int)at.X, 0, width - 1), Math.Clamp((int)at.Y, 0, height - 1), Math.Clamp((int)at.Z, 0, depth - 1));
        ref readonly var point = ref points[(z * height + y) * width + x];
        var n = new Vector4(1, normal.X, normal.Y, normal.Z);
        return Vector3.Max(new Vector3(Vector4.Dot(point.Red, n), Vector4.Dot(point.Green, n), Vector4.Dot(point.Blue, n)), Vector3.Zero);
    }

    /// <summary>What each colour is multiplied with. The tint that all of the room's light has in common is mostly taken out, as the eye does it.</summary>
    static Vector3 Exposure(Point[] points)
    {
        var (sum, mean) = (0.0, Vector3.Zero);
        foreach (ref readonly var point in points.AsSpan())
        {
            var light = new Vector3(point.Red.X, point.Green.X, point.Blue.X);
            sum += Math.Log(0.01 + Brightness(light));
            mean += light;
        }
        var level = (float)Math.Exp(sum / points.Length);
        var tint = mean / Math.Max(Brightness(mean), 1e-6f);
        return Vector3.Lerp(Vector3.One, new Vector3(1.02f, 1, 0.95f) / Vector3.Max(tint, new Vector3(0.3f)), 0.75f) / level;
    }

    static float Brightness(Vector3 light) => Vector3.Dot(light, new Vector3(0.2126f, 0.7152f, 0.0722f));

    /// <summary>The best place to look around from: near the middle at eye level, and free.</summary>
    static Vector3 MostOpen(LitSpace space, Vector3 size)
    {
        var middle = space.Corner + size * new Vector3(0.5f, 0.55f, 0.5f);
        for (var ring = 0; ring < 6; ring++)
            for (var turn = 0; turn < 8; turn++)
            {
                var place = middle + new Vector3(MathF.Cos(turn * 0.785f), 0, MathF.Sin(turn * 0.785f)) * ring * space.Cube * 3;
                if (!space.IsFilled(place)) return place;
            }
        return middle;
    }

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
