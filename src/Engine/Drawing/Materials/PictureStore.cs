using System.Diagnostics;
using System.Runtime.CompilerServices;
using Silk.NET.OpenGL;

namespace Engine;

/// <summary>
/// The textures in the graphics memory. Each is unpacked on another thread and goes when nobody holds its texture any more.
/// </summary>
sealed class PictureStore : IDisposable
{
    // Graphics that live in the processor's memory get large pictures up to here, then smaller ones.
    const long Plenty = 72L << 20;

    // Pictures that are not in use are kept for when they come back, as long as all together take no more than this.
    const long MostFrugal = 180L << 20,
        Most = 1L << 30;

    /// <summary>
    /// From the colours of a picture to amounts of light. The shaders do it after looking a picture up: in software, that is much faster
    /// than pictures that are converted while they are looked up.
    /// </summary>
    public const string Glsl = """
        // From sRGB: Chilliant's approximation, 2012.
        vec4 amounts(vec4 shown)
        {
            vec3 c = shown.rgb;
            return vec4(c * (c * (c * 0.305306011 + 0.682171111) + 0.012522878), shown.a);
        }

        """;

    readonly GL gl;
    readonly uint standIn;
    readonly uint flat;
    readonly bool frugal;
    readonly ConditionalWeakTable<Texture, Entry> entries = [];
    readonly List<(WeakReference<Texture> Key, GpuPicture Picture)> held = [];
    readonly List<GpuPicture> coming = [];
    long bytes;
    long promised;
    int time;

    /// <summary>What was made from a texture: the picture itself and its pairs with other textures.</summary>
    sealed class Entry
    {
        public GpuPicture? Colours;
        public readonly List<(Texture? Finish, bool Gloss, GpuPicture Picture)> Surfaces = [];
    }

    public PictureStore(GL gl, bool frugal)
    {
        this.gl = gl;
        this.frugal = frugal;
        standIn = OnePixel(0xFFDCDEE0);
        White = OnePixel(uint.MaxValue);
        flat = OnePixel(0xFFFF8080);
    }

    public uint White { get; }

    /// <summary>A surface picture without relief that leaves roughness and metal as they are.</summary>
    public uint Flat => flat;

    /// <summary>While the view moves, the processors draw: pictures that are there already grow afterwards.</summary>
    public bool IsMoving { get; set; }

    public bool IsLoading => coming.Count > 0;

    /// <summary>How many pictures something else still stands in for.</summary>
    public int Missing
    {
        get
        {
            var missing = 0;
            foreach (var picture in coming)
                if (!picture.Arrived)
                    missing++;
            return missing;
        }
    }

    public int Count => held.Count;
    public long Bytes => bytes;

    /// <summary>Counts arrivals.</summary>
    public int Version { get; private set; }

    unsafe uint OnePixel(uint colour)
    {
        var name = gl.GenTexture();
        gl.ActiveTexture(TextureUnit.Texture0);
        gl.BindTexture(TextureTarget.Texture2D, name);
        gl.TexImage2D(TextureTarget.Texture2D, 0, (int)InternalFormat.Rgba8, 1, 1, 0, PixelFormat.Rgba, PixelType.UnsignedByte, &colour);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMinFilter, (int)TextureMinFilter.Nearest);
        return name;
    }

    /// <param name="wanted">How many pixels its longer side takes up where it is seen largest.</param>
    public GpuPicture Colours(Texture texture, float wanted = float.PositiveInfinity) =>
        Colours(
            texture,
            wanted,
            !frugal ? 2048
                : bytes + promised < Plenty ? 1024
                : 512
        );

    /// <summary>A picture that fills the view is needed as large as it is seen.</summary>
    public GpuPicture Photo(Texture texture, float wanted)
    {
        var picture = Colours(texture, wanted, 4096);
        picture.UsedAt = time;
        return picture;
    }

    /// <summary>Keeps a picture from being forgotten.</summary>
    public void Use(Texture texture)
    {
        if (entries.TryGetValue(texture, out var entry) && entry.Colours is { } picture)
            picture.UsedAt = time;
    }

    GpuPicture Colours(Texture texture, float wanted, int most)
    {
        var entry = entries.GetOrCreateValue(texture);
        var picture = entry.Colours ??= Hold(texture, standIn);
        if (Needs(picture, texture.Version, texture, wanted, most) is var longest and > 0)
            Start(picture, texture, longest, () => PreparedPicture.Of(texture, longest));
        return picture;
    }

    /// <summary>The size in which a picture has to be unpacked anew; 0 when it is good as it is.</summary>
    int Needs(GpuPicture picture, int version, Texture texture, float wanted, int most)
    {
        var whole = Math.Min(most, Math.Max(texture.Width, texture.Height));
        var size = 64;
        while (size < wanted && size < whole)
            size *= 2;
        size = Math.Min(size, whole);
        if (picture.Version == version && (size <= picture.Longest || picture.Coming is not null || IsMoving))
            return 0;
        // One that has changed keeps its size: it is seen as before.
        picture.Longest = picture.Version < 0 ? size : Math.Max(size, Math.Min(picture.Longest, whole));
        picture.Version = version;
        return picture.Longest;
    }

    public GpuPicture Surface(Texture? normals, Texture? finish, bool gloss, float wanted)
    {
        var key = normals ?? finish!;
        var other = normals is null ? null : finish;
        var entry = entries.GetOrCreateValue(key);
        GpuPicture? picture = null;
        foreach (var known in entry.Surfaces)
            if (known.Finish == other && known.Gloss == gloss)
                picture = known.Picture;
        if (picture is null)
        {
            entry.Surfaces.Add((other, gloss, picture = Hold(key, flat)));
            picture.IsSimple = frugal;
        }

        var version = key.Version + (other?.Version ?? 0);
        if (
            Needs(
                picture,
                version,
                key,
                wanted,
                !frugal ? 1024
                    : bytes + promised < Plenty ? 512
                    : 256
            )
            is var longest
                and > 0
        )
            Start(picture, key, longest, () => PreparedPicture.OfSurface(normals, finish, gloss, longest));
        return picture;
    }

    /// <summary>Whether a look can be drawn without anything standing in for its pictures. Asking has them unpacked.</summary>
    public bool Has(Look look)
    {
        static bool IsThere(GpuPicture? picture) => picture is not { Coming: not null };
        var there = IsThere(look.ColoursIn(this)) & IsThere(look.SurfaceIn(this)) & IsThere(look.GlossIn(this));
        look.UseAt(time);
        return there;
    }

    static readonly Action<Task> askForDrawing = _ => World.RequestDrawOfCurrent();

    GpuPicture Hold(Texture texture, uint meanwhile)
    {
        var picture = new GpuPicture(gl, meanwhile) { UsedAt = time };
        held.Add((new WeakReference<Texture>(texture), picture));
        return picture;
    }

    void Start(GpuPicture picture, Texture texture, int longest, Func<PreparedPicture> prepare)
    {
        picture.Promised = PreparedPicture.BytesOf(texture.Width, texture.Height, longest);
        promised += picture.Promised;
        var name = texture.Name;
        var earlier = picture.Coming;
        picture.Coming = Task.Run(async () =>
        {
            // A picture that changes all the time, like a painted one, arrives in order.
            if (earlier is not null)
                (await earlier)?.Dispose();
            try
            {
                return prepare();
            }
            catch (Exception error)
            {
                Log.Error($"picture {name}", error);
                return null;
            }
        });
        picture.Coming.ContinueWith(askForDrawing, TaskContinuationOptions.ExecuteSynchronously);
        if (earlier is null)
            coming.Add(picture);
    }

    /// <summary>Hands over pictures that are ready, for as long as a frame can spare.</summary>
    /// <returns>Whether more are ready.</returns>
    public bool TakeArrivals(bool all = false)
    {
        var start = Stopwatch.GetTimestamp();
        for (var i = coming.Count - 1; i >= 0; i--)
        {
            var picture = coming[i];
            var task = picture.Coming!;
            if (!all && !task.IsCompleted)
                continue;
            using (var prepared = task.GetAwaiter().GetResult())
            {
                if (prepared is not null)
                {
                    bytes -= picture.Bytes;
                    picture.Take(prepared);
                    bytes += picture.Bytes;
                }
            }
            picture.Coming = null;
            coming.RemoveAt(i);
            promised = coming.Sum(other => other.Promised);
            Version++;
            if (!all && Stopwatch.GetElapsedTime(start).TotalMilliseconds > 12)
                return true;
        }
        return false;
    }

    /// <summary>Notes that what follows is in use now, and makes room when there is too much that is not.</summary>
    public int NextTime()
    {
        time++;
        if (bytes > (frugal ? MostFrugal : Most))
            Forget(usedBefore: time - 3);
        return time;
    }

    /// <summary>Pictures that are wanted again come in the size in which they are seen then.</summary>
    public void Forget(int usedBefore = int.MaxValue)
    {
        foreach (var (_, picture) in held)
        {
            if (!picture.Arrived || picture.Coming is not null || picture.UsedAt >= usedBefore)
                continue;
            bytes -= picture.Bytes;
            picture.Forget();
        }
    }

    /// <summary>Frees what belongs to textures that are gone.</summary>
    public void Sweep()
    {
        for (var i = held.Count - 1; i >= 0; i--)
        {
            if (held[i].Key.TryGetTarget(out _) || held[i].Picture.Coming is not null)
                continue;
            bytes -= held[i].Picture.Bytes;
            held[i].Picture.Dispose();
            held.RemoveAt(i);
        }
    }

    public void Dispose()
    {
        TakeArrivals(all: true);
        foreach (var (_, picture) in held)
            picture.Dispose();
        held.Clear();
        gl.DeleteTexture(standIn);
        gl.DeleteTexture(White);
        gl.DeleteTexture(flat);
    }
}
