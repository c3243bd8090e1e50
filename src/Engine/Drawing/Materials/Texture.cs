using SkiaSharp;

namespace Engine;

/// <summary>A picture on surfaces or in the interface. Its name is stored data. Pixels are RGBA, the top row first.</summary>
public sealed class Texture
{
    const long Large = 4 << 20;

    static readonly Lock oneLarge = new();

    byte[]? pixels;
    Colour? average;

    public Texture(int width, int height, byte[] pixels, string name = "")
    {
        if (width <= 0 || height <= 0 || pixels.Length != (long)width * height * 4)
            throw new ArgumentException($"{pixels.Length} bytes are no picture of {width} × {height}.");
        (Width, Height, this.pixels, Name) = (width, height, pixels, name);
    }

    Texture(SKImageInfo info, byte[] file, string name) => (Width, Height, FileBytes, Name) = (info.Width, info.Height, file, name);

    /// <summary>
    /// A picture that stays packed, as its file is, until its pixels are asked for. Throws <see cref="InvalidDataException"/> when it is
    /// none, or one that would take too much memory.
    /// </summary>
    public static Texture FromFile(byte[] file, string name = "")
    {
        using var data = SKData.CreateCopy(file);
        using var codec = SKCodec.Create(data);
        if (codec is null || codec.Info.Width <= 0 || codec.Info.Height <= 0)
            throw new InvalidDataException($"\"{name}\" is no picture that can be read.");
        if ((long)codec.Info.Width * codec.Info.Height > Pictures.MostPixels)
            throw new InvalidDataException($"The picture \"{name}\" is too large: {codec.Info.Width} × {codec.Info.Height}.");
        return new Texture(codec.Info, file, name);
    }

    public string Name { get; set; }
    public int Width { get; }
    public int Height { get; }

    /// <summary>To be read and written in place; call <see cref="Changed"/> after writing.</summary>
    public byte[] Pixels => pixels ??= Unpack();

    /// <summary>The file the picture came from, as it was; kept only where it was asked for.</summary>
    public byte[]? FileBytes { get; set; }

    /// <summary>Whether the file turned out to be damaged when it was unpacked; what cannot be read of it is clear.</summary>
    public bool Damaged { get; private set; }

    /// <summary>Counts changes of the pixels.</summary>
    public int Version { get; private set; }

    public void Changed()
    {
        Version++;
        average = null;
        World.RequestDrawOfCurrent();
    }

    /// <summary>The mean colour of the picture; grey where it cannot be read.</summary>
    internal Colour Average
    {
        get
        {
            if (average is { } known)
                return known;
            var small = new byte[16 * 16 * 4];
            unsafe
            {
                fixed (byte* to = small)
                    WriteScaled(16, 16, (nint)to);
            }
            var found = Damaged ? new Colour(0.5f, 0.5f, 0.5f, 0) : MeanOf(small);
            average = found;
            return found;
        }
    }

    /// <summary>Writes the picture in another size, without keeping the pixels of a packed one. May be called from any thread.</summary>
    internal unsafe void WriteScaled(int width, int height, nint to)
    {
        if (pixels is not { } own)
        {
            Unpack(width, height, to);
            return;
        }
        fixed (byte* from = own)
        {
            using var map = new SKPixmap(Info(Width, Height), (nint)from);
            Scale(map, width, height, to);
        }
    }

    unsafe byte[] Unpack()
    {
        var unpacked = new byte[(long)Width * Height * 4];
        fixed (byte* to = unpacked)
            Unpack(Width, Height, (nint)to);
        return unpacked;
    }

    /// <summary>Many pictures are unpacked side by side; of the large ones, one at a time is enough for the memory.</summary>
    internal static Lock.Scope TurnFor(int width, int height) => (long)width * height > Large ? oneLarge.EnterScope() : default;

    void Unpack(int width, int height, nint to)
    {
        using var data = SKData.CreateCopy(FileBytes ?? throw new InvalidOperationException($"The file of \"{Name}\" was taken away."));
        using var codec = SKCodec.Create(data) ?? throw new InvalidDataException($"\"{Name}\" cannot be read.");
        if (width == Width && height == Height)
        {
            Read(codec, Info(width, height), to);
            return;
        }
        using var turn = TurnFor(Width, Height);
        var size = SmallestThatHolds(codec, width, height);
        using var bitmap = new SKBitmap(Info(size.Width, size.Height));
        Read(codec, bitmap.Info, bitmap.GetPixels());
        using var map = bitmap.PeekPixels();
        Scale(map, width, height, to);
    }

    /// <summary>Many files can be read in half or a quarter of their size, which saves most of the work.</summary>
    static SKSizeI SmallestThatHolds(SKCodec codec, int width, int height)
    {
        for (var eighths = 1; eighths < 8; eighths++)
            if (codec.GetScaledDimensions(eighths / 8f) is var size && size.Width >= width && size.Height >= height)
                return size;
        return codec.Info.Size;
    }

    unsafe void Read(SKCodec codec, SKImageInfo info, nint to)
    {
        // A file that ends too early still shows what arrived.
        if (!Damaged && codec.GetPixels(info, to) is SKCodecResult.Success or SKCodecResult.IncompleteInput)
            return;
        // No error: whoever draws it would try again in every frame.
        if (!Damaged)
            Log.Warning($"The picture \"{Name}\" is damaged.");
        Damaged = true;
        new Span<byte>((void*)to, info.BytesSize).Clear();
    }

    static void Scale(SKPixmap from, int width, int height, nint to)
    {
        using var map = new SKPixmap(Info(width, height), to);
        if (!from.ScalePixels(map, new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear)))
            throw new InvalidDataException("The picture cannot be scaled.");
    }

    static SKImageInfo Info(int width, int height) => new(width, height, SKColorType.Rgba8888, SKAlphaType.Unpremul);

    static Colour MeanOf(byte[] pixels)
    {
        Span<long> sums = stackalloc long[4];
        for (var i = 0; i < pixels.Length; i++)
            sums[i & 3] += pixels[i];
        var all = pixels.Length / 4 * 255f;
        return new Colour(sums[0] / all, sums[1] / all, sums[2] / all, sums[3] / all);
    }
}
