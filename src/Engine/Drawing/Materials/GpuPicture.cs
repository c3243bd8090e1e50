using System.Numerics;
using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace Engine;

/// <summary>A picture in the graphics memory. Until it has been unpacked, a small grey one stands in for it.</summary>
sealed class GpuPicture(GL gl, uint standIn) : IDisposable
{
    uint own;
    long bytes;

    /// <summary>The versions of the textures it was made from.</summary>
    public int Version = -1;
    public Task<PreparedPicture?>? Coming;
    public uint Name => own != 0 ? own : standIn;
    public bool Arrived => own != 0;
    public long Bytes => bytes;

    /// <summary>About how much it will take once it has arrived.</summary>
    public long Promised;
    public int UsedAt;

    /// <summary>Nobody sees which of its smaller versions is used, so there is no need to blend two of them.</summary>
    public bool IsSimple;

    /// <summary>The size of its longer side, at most, in which it was asked for.</summary>
    public int Longest;

    /// <summary>A little too small is hardly seen, and saves unpacking it again with every step towards it.</summary>
    public bool IsTooSmallFor(float wanted) => Longest * 1.4f < wanted;

    public unsafe void Take(PreparedPicture prepared)
    {
        Free();
        own = gl.GenTexture();
        gl.ActiveTexture(TextureUnit.Texture0);
        gl.BindTexture(TextureTarget.Texture2D, own);
        gl.PixelStore(PixelStoreParameter.UnpackAlignment, 4);
        gl.PixelStore(PixelStoreParameter.UnpackRowLength, 0);
        for (var level = 0; level < prepared.Levels; level++)
        {
            var (width, height, pixels) = prepared.Level(level);
            gl.TexImage2D(
                TextureTarget.Texture2D,
                level,
                (int)InternalFormat.Rgba8,
                (uint)width,
                (uint)height,
                0,
                PixelFormat.Rgba,
                PixelType.UnsignedByte,
                (void*)pixels
            );
        }
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMaxLevel, prepared.Levels - 1);
        gl.TexParameter(
            TextureTarget.Texture2D,
            TextureParameterName.TextureMinFilter,
            (int)(IsSimple ? TextureMinFilter.LinearMipmapNearest : TextureMinFilter.LinearMipmapLinear)
        );
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMagFilter, (int)TextureMagFilter.Linear);
        (Mean, IsCoarse) = (prepared.Whole, prepared.Unevenness > 0.018f);
        bytes = prepared.Bytes;
        GC.AddMemoryPressure(bytes);
    }

    /// <summary>What all its pixels have in common, from 0 to 1; of one that is still on its way, what a surface has without it.</summary>
    public Vector4 Mean { get; private set; } = new(0.5f, 0.5f, 1, 1);

    /// <summary>A relief that can be seen from across a room, like slats.</summary>
    public bool IsCoarse { get; private set; }

    /// <summary>Makes room for others; when it is used again, it is unpacked again.</summary>
    public void Forget()
    {
        Free();
        Version = -1;
    }

    void Free()
    {
        if (own == 0)
            return;
        gl.DeleteTexture(own);
        own = 0;
        GC.RemoveMemoryPressure(bytes);
        bytes = 0;
    }

    public void Dispose() => Free();
}

/// <summary>
/// A picture with all its smaller versions, made on another thread. It lies outside the collected memory, so it is gone as soon as it has
/// been handed over.
/// </summary>
sealed unsafe class PreparedPicture : IDisposable
{
    readonly int width,
        height;
    readonly byte* pixels;

    public int Levels { get; }
    public long Bytes { get; }

    PreparedPicture(int width, int height)
    {
        (this.width, this.height) = (width, height);
        Levels = 1 + (int)Math.Log2(Math.Max(width, height));
        for (var level = 0; level < Levels; level++)
            Bytes += SizeOf(level);
        pixels = (byte*)NativeMemory.Alloc((nuint)Bytes);
    }

    public static PreparedPicture Of(Texture texture, int longest)
    {
        var (width, height) = Fit(texture.Width, texture.Height, longest);
        var prepared = new PreparedPicture(width, height);
        try
        {
            texture.WriteScaled(width, height, (nint)prepared.pixels);
            prepared.MakeSmallerOnes();
            return prepared;
        }
        catch
        {
            prepared.Dispose();
            throw;
        }
    }

    /// <summary>Puts what two pictures say about a surface into one: its normal's x and y, its roughness, its metal.</summary>
    public static PreparedPicture OfSurface(Texture? normals, Texture? finish, bool finishIsGloss, int longest)
    {
        var shape = normals ?? finish!;
        var (width, height) = Fit(Math.Max(shape.Width, finish?.Width ?? 0), Math.Max(shape.Height, finish?.Height ?? 0), longest);
        var prepared = new PreparedPicture(width, height);
        var size = width * height * 4;
        var second = (byte*)NativeMemory.Alloc((nuint)size);
        try
        {
            var first = prepared.pixels;
            if (normals is not null)
                normals.WriteScaled(width, height, (nint)first);
            else
                new Span<byte>(first, size).Fill(128);
            if (finish is not null)
                finish.WriteScaled(width, height, (nint)second);
            else
                new Span<byte>(second, size).Fill(255);
            for (var i = 0; i < size; i += 4)
            {
                // Without a finish picture the material's own numbers hold unchanged: both factors are 1.
                first[i + 2] =
                    finishIsGloss && finish is not null ? (byte)((second[i] + second[i + 1] + second[i + 2]) / 3) : second[i + 1];
                first[i + 3] = finishIsGloss ? byte.MaxValue : second[i + 2];
            }
            prepared.MakeSmallerOnes();
            return prepared;
        }
        catch
        {
            prepared.Dispose();
            throw;
        }
        finally
        {
            NativeMemory.Free(second);
        }
    }

    public static long BytesOf(int width, int height, int longest) => Fit(width, height, longest) is var (w, h) ? w * h * 16L / 3 : 0;

    static (int, int) Fit(int width, int height, int longest)
    {
        var share = Math.Min(1, longest / (double)Math.Max(width, height));
        return (Math.Max(1, (int)(width * share)), Math.Max(1, (int)(height * share)));
    }

    int WidthOf(int level) => Math.Max(1, width >> level);

    int HeightOf(int level) => Math.Max(1, height >> level);

    long SizeOf(int level) => 4L * WidthOf(level) * HeightOf(level);

    public (int Width, int Height, nint Pixels) Level(int level)
    {
        var start = pixels;
        for (var i = 0; i < level; i++)
            start += SizeOf(i);
        return (WidthOf(level), HeightOf(level), (nint)start);
    }

    public Vector4 Whole =>
        Level(Levels - 1).Pixels is var last
            ? new Vector4(((byte*)last)[0], ((byte*)last)[1], ((byte*)last)[2], ((byte*)last)[3]) / 255
            : default;

    /// <summary>How far the pixels of a small version stray from the mean in red and green, which hold a relief.</summary>
    public float Unevenness
    {
        get
        {
            var (width, height, from) = Level(Math.Max(0, Levels - 7));
            var pixels = (byte*)from;
            var (mean, sum) = (Whole * 255, 0f);
            for (var i = 0; i < width * height * 4; i += 4)
                sum += MathF.Abs(pixels[i] - mean.X) + MathF.Abs(pixels[i + 1] - mean.Y);
            return sum / (width * height * 255);
        }
    }

    void MakeSmallerOnes()
    {
        for (var level = 1; level < Levels; level++)
        {
            var (fromWidth, fromHeight, fromPixels) = Level(level - 1);
            var (toWidth, toHeight, toPixels) = Level(level);
            var from = (uint*)fromPixels;
            var to = (uint*)toPixels;
            for (var y = 0; y < toHeight; y++)
            {
                var upper = from + (long)Math.Min(y * 2, fromHeight - 1) * fromWidth;
                var lower = from + (long)Math.Min(y * 2 + 1, fromHeight - 1) * fromWidth;
                for (var x = 0; x < toWidth; x++)
                {
                    var (left, right) = (Math.Min(x * 2, fromWidth - 1), Math.Min(x * 2 + 1, fromWidth - 1));
                    to[(long)y * toWidth + x] = Mean(Mean(upper[left], lower[right]), Mean(upper[right], lower[left]));
                }
            }
        }
    }

    // The mean of all four bytes at once.
    static uint Mean(uint a, uint b) => (a | b) - (((a ^ b) & 0xFEFEFEFE) >> 1);

    public void Dispose() => NativeMemory.Free(pixels);
}
