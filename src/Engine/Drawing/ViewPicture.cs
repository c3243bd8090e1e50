using System.Numerics;
using Silk.NET.OpenGL;

namespace Engine;

/// <summary>
/// The pictures on the way from one camera's light to the screen. Smaller ones are drawn into a corner of the large ones.
/// </summary>
sealed class ViewPicture : IDisposable
{
    readonly GL gl;
    readonly uint[] textures = new uint[9];
    readonly uint[] frames = new uint[9];
    readonly uint[] layers = new uint[2];

    public int Width { get; private set; }
    public int Height { get; private set; }
    public int Samples { get; private set; }

    /// <summary>The size of the last picture: a smaller one fills only the lower left corner.</summary>
    public int DrawnWidth { get; private set; }
    public int DrawnHeight { get; private set; }
    public Vector2 Part => new(DrawnWidth / (float)Width, DrawnHeight / (float)Height);

    /// <summary>How many pictures of the same view have been laid over each other.</summary>
    public int Layers;

    /// <summary>Made of a single picture without multisampling, so that its edges have steps.</summary>
    public bool IsRough;

    /// <summary>Made while something moves: shown from <see cref="QuickSmooth"/> instead of <see cref="Finished"/>.</summary>
    public bool IsQuick;

    /// <summary>Made while something moves and with a glow of its own, which the next such picture can share.</summary>
    public bool GlowsAnew;

    /// <summary>What the last picture shows, the same without the camera's place, and when something in it last changed.</summary>
    public ulong Stamp;
    public ulong SceneStamp;
    public double ChangedAt = double.NegativeInfinity;

    /// <summary>What the last whole picture shows of each thing.</summary>
    public ShownThings Things { get; } = new();

    /// <summary>There while things move before a camera that stands still, and until a new picture is finished.</summary>
    public KeptPicture? Kept;

    /// <summary>Where it has changed since it was last shown, in pixels from its upper left.</summary>
    public Box Changed;

    /// <summary>Differs when the last picture had another light or was taken from elsewhere.</summary>
    public ulong Surroundings;

    public ViewPicture(GL gl) => this.gl = gl;

    public uint Light => textures[0];
    public uint Depth => textures[1];
    public uint RawCorners => textures[2];
    public uint Corners => textures[3];
    public uint Finished => textures[4];
    public uint Glow => textures[5];
    public uint GlowAcross => textures[6];
    public uint Quick => textures[7];
    public uint QuickSmooth => textures[8];

    /// <summary>Where the scene is drawn: the same as the light's frame without multisampling.</summary>
    public uint SceneFrame => Samples > 0 ? frames[6] : frames[0];
    public uint LightFrame => frames[0];
    public uint RawCornersFrame => frames[1];
    public uint CornersFrame => frames[2];
    public uint FinishedFrame => frames[3];
    public uint GlowFrame => frames[4];
    public uint GlowAcrossFrame => frames[5];
    public uint QuickFrame => frames[7];
    public uint QuickSmoothFrame => frames[8];

    public int GlowWidth => (Width + 7) / 8;
    public int GlowHeight => (Height + 7) / 8;

    public void DrawAt(float scale) => (DrawnWidth, DrawnHeight) = (Math.Max(1, (int)(Width * scale)), Math.Max(1, (int)(Height * scale)));

    public void ShowFinished()
    {
        Kept?.Dispose();
        Kept = null;
    }

    /// <summary>Has the next pictures laid over each other in another place than the finished one.</summary>
    public void ExchangeFinished(ref uint texture, ref uint frame)
    {
        (texture, textures[4]) = (textures[4], texture);
        (frame, frames[3]) = (frames[3], frame);
    }

    public void Resize(int width, int height, int samples)
    {
        if (width == Width && height == Height && samples == Samples)
            return;
        Free();
        Things.Forget();
        (Width, Height, Samples) = (width, height, samples);
        (Layers, Stamp, SceneStamp, GlowsAnew) = (0, 0, 0, false);
        DrawAt(1);
        var (halfWidth, halfHeight) = ((width + 1) / 2, (height + 1) / 2);
        textures[0] = Texture(width, height, InternalFormat.Rgba16f, PixelFormat.Rgba, smooth: true);
        textures[1] = Texture(width, height, InternalFormat.DepthComponent24, PixelFormat.DepthComponent, smooth: false);
        textures[2] = Texture(halfWidth, halfHeight, InternalFormat.RG16f, PixelFormat.RG, smooth: false);
        textures[3] = Texture(halfWidth, halfHeight, InternalFormat.RG16f, PixelFormat.RG, smooth: true);
        textures[4] = Texture(width, height, InternalFormat.Rgba16f, PixelFormat.Rgba, smooth: true);
        textures[5] = Texture(GlowWidth, GlowHeight, InternalFormat.Rgba16f, PixelFormat.Rgba, smooth: true);
        frames[0] = Frame(textures[0], textures[1]);
        frames[1] = Frame(textures[2]);
        frames[2] = Frame(textures[3]);
        frames[3] = Frame(textures[4]);
        textures[6] = Texture(GlowWidth, GlowHeight, InternalFormat.Rgba16f, PixelFormat.Rgba, smooth: true);
        frames[4] = Frame(textures[5]);
        frames[5] = Frame(textures[6]);
        if (samples == 0)
        {
            for (var i = 7; i < 9; i++)
                frames[i] = Frame(textures[i] = Texture(width, height, InternalFormat.Rgba8, PixelFormat.Rgba, smooth: true));
            return;
        }

        frames[6] = gl.GenFramebuffer();
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, frames[6]);
        layers[0] = Layer(InternalFormat.Rgba16f, FramebufferAttachment.ColorAttachment0);
        layers[1] = Layer(InternalFormat.DepthComponent24, FramebufferAttachment.DepthAttachment);
    }

    uint Layer(InternalFormat format, FramebufferAttachment place)
    {
        var layer = gl.GenRenderbuffer();
        gl.BindRenderbuffer(RenderbufferTarget.Renderbuffer, layer);
        gl.RenderbufferStorageMultisample(RenderbufferTarget.Renderbuffer, (uint)Samples, format, (uint)Width, (uint)Height);
        gl.FramebufferRenderbuffer(FramebufferTarget.Framebuffer, place, RenderbufferTarget.Renderbuffer, layer);
        return layer;
    }

    public unsafe uint Texture(int width, int height, InternalFormat format, PixelFormat pixels, bool smooth)
    {
        var texture = gl.GenTexture();
        gl.ActiveTexture(TextureUnit.Texture0);
        gl.BindTexture(TextureTarget.Texture2D, texture);
        gl.TexImage2D(TextureTarget.Texture2D, 0, (int)format, (uint)width, (uint)height, 0, pixels, PixelType.Float, null);
        var filter = smooth ? (int)TextureMinFilter.Linear : (int)TextureMinFilter.Nearest;
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMinFilter, filter);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMagFilter, filter);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureWrapS, (int)TextureWrapMode.ClampToEdge);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureWrapT, (int)TextureWrapMode.ClampToEdge);
        return texture;
    }

    public uint Frame(uint colour, uint depth = 0)
    {
        var frame = gl.GenFramebuffer();
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, frame);
        if (colour != 0)
            gl.FramebufferTexture2D(
                FramebufferTarget.Framebuffer,
                FramebufferAttachment.ColorAttachment0,
                TextureTarget.Texture2D,
                colour,
                0
            );
        else
        {
            gl.DrawBuffer(DrawBufferMode.None);
            gl.ReadBuffer(ReadBufferMode.None);
        }
        if (depth != 0)
            gl.FramebufferTexture2D(
                FramebufferTarget.Framebuffer,
                FramebufferAttachment.DepthAttachment,
                TextureTarget.Texture2D,
                depth,
                0
            );
        return frame;
    }

    void Free()
    {
        ShowFinished();
        foreach (var texture in textures)
            if (texture != 0)
                gl.DeleteTexture(texture);
        foreach (var frame in frames)
            if (frame != 0)
                gl.DeleteFramebuffer(frame);
        foreach (var layer in layers)
            if (layer != 0)
                gl.DeleteRenderbuffer(layer);
        Array.Clear(textures);
        Array.Clear(frames);
        Array.Clear(layers);
    }

    public void Dispose() => Free();
}
