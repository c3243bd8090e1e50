using System.Numerics;
using Silk.NET.OpenGL;

namespace Engine;

/// <summary>
/// An irradiance volume: the light that arrives at points all over a room from all around, its colour, and the direction it mostly comes
/// from. It is worked out on other threads once nothing moves any more; until then the last one holds.
/// </summary>
sealed class IrradianceVolume : IDisposable
{
    // Things that are being moved must not keep all processors busy.
    const double Patience = 0.12;
    const double FirstWait = 1;

    readonly GL gl;
    ulong known,
        wanted;
    double wantedSince;
    Task<LightSpread.Result?>? coming;
    CancellationTokenSource? stop;

    // Nobody draws while nothing moves, so somebody has to say when the patience is over.
    readonly Timer alarm = new(_ => World.RequestDrawOfCurrent());
    readonly uint[] textures = new uint[3];

    /// <summary>The light of the room alone, without all that stands before a photo, and what it depended on.</summary>
    (ulong Stamp, LightSpread.Result Light)? bare;

    /// <summary>The light of this place, and of the one before.</summary>
    LightSpread.Result? here,
        before;

    public Vector3 Corner { get; private set; }
    public Vector3 Size { get; private set; } = Vector3.One;

    public IrradianceVolume(GL gl)
    {
        this.gl = gl;
        for (var i = 0; i < textures.Length; i++)
        {
            textures[i] = gl.GenTexture();
            gl.ActiveTexture(TextureUnit.Texture0);
            gl.BindTexture(TextureTarget.Texture3D, textures[i]);
            gl.TexParameter(TextureTarget.Texture3D, TextureParameterName.TextureMinFilter, (int)TextureMinFilter.Linear);
            gl.TexParameter(TextureTarget.Texture3D, TextureParameterName.TextureMagFilter, (int)TextureMagFilter.Linear);
            gl.TexParameter(TextureTarget.Texture3D, TextureParameterName.TextureWrapS, (int)TextureWrapMode.ClampToEdge);
            gl.TexParameter(TextureTarget.Texture3D, TextureParameterName.TextureWrapT, (int)TextureWrapMode.ClampToEdge);
            gl.TexParameter(TextureTarget.Texture3D, TextureParameterName.TextureWrapR, (int)TextureWrapMode.ClampToEdge);
        }
        TakeEven();
    }

    /// <summary>Whether the light still has to catch up with the scene.</summary>
    public bool IsComing => coming is not null || wanted != known;

    /// <summary>Whether the same light everywhere, or that of another scene, stands in for one that is still being worked out.</summary>
    public bool IsMissing => (isEven || scene != litScene) && IsComing;
    bool isEven;

    /// <summary>The scene that is seen, and the one that has this light.</summary>
    string scene = "",
        litScene = "";

    /// <summary>Counts the times that the light has changed.</summary>
    public int Version { get; private set; }

    /// <summary>
    /// So far before a surface its light is read: nearer, the darkness or the things inside a cupboard would show on its doors. Large scenes
    /// have larger cells.
    /// </summary>
    public float StepOff => MathF.Max(0.7f, Size.X / spread.Width * 0.93f);

    /// <summary>Where the room can best be looked at from.</summary>
    public Vector3 Middle { get; private set; }

    /// <summary>What the sun's own light is multiplied with.</summary>
    public Vector3 Sun { get; private set; }

    /// <param name="stamp">Differs when anything changed that light depends on.</param>
    /// <param name="scene">To which these contents belong.</param>
    /// <param name="unseen">Nobody sees the picture that is drawn meanwhile.</param>
    public void Follow(SceneContents contents, ulong stamp, double now, string scene, bool unseen)
    {
        if (stamp != wanted)
        {
            (wanted, wantedSince) = (stamp, now);
            stop?.Cancel();
            TakeWhatCame();
            this.scene = scene;
            if (Version > 0)
                Move(BoundsOf(contents));
        }
        TakeWhatCame();
        if (coming is not null || wanted == known)
            return;
        if (now - wantedSince < Patience && (Version > 0 || unseen))
        {
            alarm.Change(TimeSpan.FromSeconds(Patience * 1.1), Timeout.InfiniteTimeSpan);
            return;
        }
        known = wanted;
        Start(contents);
        if (Version > 0 && !isEven || coming is null || unseen)
            return;
        // There is no earlier light to go on with: the first picture would have other colours than the next.
        Task.WaitAny([coming], TimeSpan.FromSeconds(FirstWait));
        TakeWhatCame();
    }

    static Bounds BoundsOf(SceneContents contents)
    {
        var bounds = Bounds.None;
        foreach (var renderer in contents.Meshes)
            if (SunShadow.Casts(renderer))
                bounds = bounds.With(renderer.Drawn!.Bounds);
        return bounds;
    }

    /// <summary>
    /// A room's light glares where it is stretched over a place of quite another size. Whoever comes back finds the light that he left.
    /// </summary>
    void Move(in Bounds place)
    {
        if (IsLike(place.Size, Size))
            return;
        if (!Fits(here, place))
            (here, before) = (before, here);
        if (Fits(here, place))
            Take(here!);
        else
            TakeEven();
    }

    static bool Fits(LightSpread.Result? light, in Bounds place) =>
        light is not null
        && IsLike(place.Size, light.Size)
        && Vector3.Distance(place.Centre, light.Corner + light.Size / 2) < place.Size.Length() / 10;

    static bool IsLike(Vector3 size, Vector3 other) => size.Length() / other.Length() is >= 0.5f and <= 2;

    /// <summary>The same light everywhere, for as long as none is known.</summary>
    void TakeEven()
    {
        Take(Vector3.Zero, Vector3.One, 1, 1, 1, [new(1, 0.98f, 0.95f, 1)], [new(0, 0.2f, 0, 0)]);
        TakeShade(null, 1, 1, 1);
        (Sun, isEven) = (new Vector3(0.8f), true);
    }

    void TakeWhatCame()
    {
        if (coming is not { IsCompleted: true })
            return;
        if (coming is { IsCompletedSuccessfully: true, Result: { } result })
        {
            Take(result);
            if (here is { } last && !IsLike(result.Size, last.Size))
                before = last;
            here = result;
        }
        else if (coming.Exception is { } error)
            Log.Error("light", error);
        coming = null;
    }

    void Take(LightSpread.Result light)
    {
        Take(light.Corner, light.Size, light.Width, light.Height, light.Depth, light.Colours, light.Ways);
        TakeShade(light.Shade, light.Width, light.Height, light.Depth);
        (Middle, Sun, bare, isEven, litScene) = (light.Middle, light.Sun, light.Bare ?? bare, false, scene);
        Version++;
    }

    public void Finish() => coming?.Wait();

    void Start(SceneContents contents)
    {
        var (shapes, bareShapes) = (new List<LitSpace.Shape>(), new List<LitSpace.Shape>());
        var bounds = Bounds.None;
        var stamp = new Stamp(0);
        foreach (var renderer in contents.Meshes)
        {
            if (!SunShadow.Casts(renderer))
                continue;
            var mesh = renderer.Mesh!;
            bounds = bounds.With(renderer.Drawn!.Bounds);
            var materials = renderer.SharedMaterials;
            for (var part = 0; part < mesh.Parts.Length; part++)
            {
                var look = materials[Math.Min(part, materials.Length - 1)].Look;
                if (look.Coat == Coat.SeeThrough || look.Unlit)
                    continue;
                shapes.Add(new LitSpace.Shape(mesh.Positions, mesh.Parts[part], renderer.Object.ToWorld, look, renderer.Drawn.Mirrored));
                if (!renderer.ShowsBackground)
                    continue;
                bareShapes.Add(shapes[^1]);
                stamp.Add((int)look.Id, look.PicturesVersion);
            }
            if (renderer.ShowsBackground)
                stamp.Add(renderer.Object.PoseVersion, renderer.Version);
        }
        if (shapes.Count == 0)
            return;
        var sun = contents.Suns.Count > 0 ? contents.Suns[0] : null;
        var lighting = new LightSpread.Lighting(
            new Vector3(1, 0.975f, 0.94f),
            sun is null ? Vector3.UnitY : -sun.Object.Forward,
            sun is null ? Vector3.Zero : Look.Linear(sun.Colour) * sun.Intensity * 0.5f,
            new Vector3(1, 0.95f, 0.9f) * 0.015f
        );
        if (contents.Skies.Count > 0)
            lighting = lighting with { Fill = lighting.Fill * contents.Skies[0].Fill };
        stop = new CancellationTokenSource();
        var token = stop.Token;
        stamp.Add(HashCode.Combine(bounds, lighting));
        var (wantedBare, knownBare) = (stamp.Value, bare);
        coming = Task.Run(() =>
        {
            try
            {
                var result = LightSpread.Find(new LitSpace(bounds, shapes), lighting, token);
                if (bareShapes.Count == 0 || bareShapes.Count == shapes.Count)
                    return result;
                var alone =
                    knownBare is { } known && known.Stamp == wantedBare
                        ? known.Light
                        : LightSpread.Find(new LitSpace(bounds, bareShapes), lighting, token);
                return result with { Shade = result.ShadeBeside(alone), Bare = (wantedBare, alone) };
            }
            catch (OperationCanceledException)
            {
                return null;
            }
        });
        coming.ContinueWith(_ => World.RequestDrawOfCurrent(), TaskContinuationOptions.ExecuteSynchronously);
    }

    public void Take(Vector3 corner, Vector3 size, int width, int height, int depth, Vector4[] colours, Vector4[] ways)
    {
        (Corner, Size) = (corner, size);
        spread = (width, height, depth, colours, ways);
        for (var i = 0; i < 2; i++)
        {
            gl.ActiveTexture(TextureUnit.Texture0);
            gl.BindTexture(TextureTarget.Texture3D, textures[i]);
            gl.TexImage3D<Vector4>(
                TextureTarget.Texture3D,
                0,
                (int)InternalFormat.Rgba32f,
                (uint)width,
                (uint)height,
                (uint)depth,
                0,
                PixelFormat.Rgba,
                PixelType.Float,
                i == 0 ? colours : ways
            );
        }
    }

    (int Width, int Height, int Depth, Vector4[] Colours, Vector4[] Ways) spread;

    /// <summary>
    /// Lets the light from beside into places that something has left: until the new light is known, it would stay dark there.
    /// </summary>
    public void Clear(List<Bounds> places)
    {
        var (width, height, depth, colours, ways) = spread;
        (colours, ways) = ([.. colours], [.. ways]);
        var count = new Vector3(width, height, depth);
        foreach (var place in places)
        {
            // The cells whose middles lie in it, and those that its sides reach into.
            var low = Vector3.Max((place.Min - Corner) / Size * count - new Vector3(1, 0.5f, 1), Vector3.Zero);
            var high = Vector3.Min((place.Max - Corner) / Size * count + new Vector3(0, -0.5f, 0), count - Vector3.One);
            var (left, right, near, far) = ((int)low.X, (int)MathF.Ceiling(high.X), (int)low.Z, (int)MathF.Ceiling(high.Z));
            for (var y = (int)MathF.Ceiling(low.Y); y <= high.Y; y++)
            for (var z = near; z <= far; z++)
            for (var x = left; x <= right; x++)
            {
                var (colour, way) = (Vector4.Zero, Vector4.Zero);
                void Add(int besideX, int besideZ, int distance)
                {
                    if (besideX < 0 || besideX >= width || besideZ < 0 || besideZ >= depth)
                        return;
                    var beside = (besideZ * height + y) * width + besideX;
                    colour += colours[beside] / distance;
                    way += ways[beside] / distance;
                }
                Add(left - 1, z, x - left + 1);
                Add(right + 1, z, right + 1 - x);
                Add(x, near - 1, z - near + 1);
                Add(x, far + 1, far + 1 - z);
                if (colour.W <= 0)
                    continue;
                var here = (z * height + y) * width + x;
                (colours[here], ways[here]) = (colour / colour.W, way / colour.W);
            }
        }
        Take(Corner, Size, width, height, depth, colours, ways);
    }

    /// <summary>The light from all around that a surface there gets, as the surfaces' shader finds it.</summary>
    public Vector3 At(Vector3 place, Vector3 normal)
    {
        var (width, height, depth, colours, ways) = spread;
        var limit = new Vector3(width - 1, height - 1, depth - 1);
        var at = Vector3.Clamp(
            (place + normal * StepOff - Corner) / Size * new Vector3(width, height, depth) - new Vector3(0.5f),
            Vector3.Zero,
            limit
        );
        var low = new Vector3(MathF.Floor(at.X), MathF.Floor(at.Y), MathF.Floor(at.Z));
        var (share, colour, way) = (at - low, Vector4.Zero, Vector4.Zero);
        for (var i = 0; i < 8; i++)
        {
            var step = new Vector3(i & 1, i >> 1 & 1, i >> 2);
            var cell = Vector3.Min(low + step, limit);
            var weights = step * share + (Vector3.One - step) * (Vector3.One - share);
            var index = ((int)cell.Z * height + (int)cell.Y) * width + (int)cell.X;
            colour += colours[index] * (weights.X * weights.Y * weights.Z);
            way += ways[index] * (weights.X * weights.Y * weights.Z);
        }
        var (light, from) = (new Vector3(colour.X, colour.Y, colour.Z) / colour.W, new Vector3(way.X, way.Y, way.Z) / colour.W);
        var sided = MathF.Min(from.Length(), 0.95f);
        var (even, power) = ((1 - sided) / (1 + sided), 1 + 2 * sided);
        return light
            * (
                even
                + (1 - even) * (power + 1) * MathF.Pow(MathF.Max(0.5f + 0.5f * Vector3.Dot(from, normal) / (sided + 1e-4f), 1e-4f), power)
            );
    }

    unsafe void TakeShade(byte[]? shade, int width, int height, int depth)
    {
        gl.ActiveTexture(TextureUnit.Texture0);
        gl.BindTexture(TextureTarget.Texture3D, textures[2]);
        if (shade is null)
            (shade, width, height, depth) = ([255, 255, 255, 255], 1, 1, 1);
        fixed (byte* from = shade)
            gl.TexImage3D(
                TextureTarget.Texture3D,
                0,
                (int)InternalFormat.Rgba8,
                (uint)width,
                (uint)height,
                (uint)depth,
                0,
                PixelFormat.Rgba,
                PixelType.UnsignedByte,
                from
            );
    }

    /// <summary>
    /// How much of a room's light is left beside the things that stand in it, for surfaces that show a photo of the room without them.
    /// </summary>
    public void BindShade(int unit)
    {
        gl.ActiveTexture(TextureUnit.Texture0 + unit);
        gl.BindTexture(TextureTarget.Texture3D, textures[2]);
    }

    public void Bind(int unit)
    {
        for (var i = 0; i < 2; i++)
        {
            gl.ActiveTexture(TextureUnit.Texture0 + unit + i);
            gl.BindTexture(TextureTarget.Texture3D, textures[i]);
        }
    }

    public void Dispose()
    {
        stop?.Cancel();
        alarm.Dispose();
        gl.DeleteTextures(textures);
    }
}
