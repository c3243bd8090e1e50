using System.Numerics;
using Silk.NET.OpenGL;

namespace Engine;

/// <summary>
/// A reflection probe: the surroundings as shiny things mirror them, a picture of the room in all six directions (cube map), with blurred
/// versions for rougher surfaces.
/// </summary>
sealed class RoomReflection : IDisposable
{
    public const int Size = 128;

    /// <summary>What stands closer to the eye would be mirrored as large as a wall.</summary>
    const float Nearest = 1.2f * LitSpace.UnitsPerMetre;

    static readonly (Vector3 Right, Vector3 Up, Vector3 Forward)[] sides =
    [
        (-Vector3.UnitZ, -Vector3.UnitY, Vector3.UnitX),
        (Vector3.UnitZ, -Vector3.UnitY, -Vector3.UnitX),
        (Vector3.UnitX, Vector3.UnitZ, Vector3.UnitY),
        (Vector3.UnitX, -Vector3.UnitZ, -Vector3.UnitY),
        (Vector3.UnitX, -Vector3.UnitY, Vector3.UnitZ),
        (-Vector3.UnitX, -Vector3.UnitY, -Vector3.UnitZ),
    ];

    readonly GL gl;
    readonly uint plain;
    readonly uint depth;
    readonly uint frame;
    uint cube;
    uint next;

    public RoomReflection(GL gl)
    {
        this.gl = gl;
        plain = Make(1);
        depth = gl.GenRenderbuffer();
        gl.BindRenderbuffer(RenderbufferTarget.Renderbuffer, depth);
        gl.RenderbufferStorage(RenderbufferTarget.Renderbuffer, InternalFormat.DepthComponent24, Size, Size);
        frame = gl.GenFramebuffer();
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, frame);
        gl.FramebufferRenderbuffer(
            FramebufferTarget.Framebuffer,
            FramebufferAttachment.DepthAttachment,
            RenderbufferTarget.Renderbuffer,
            depth
        );
    }

    /// <summary>A soft even light until the room has been pictured.</summary>
    public uint Cube => cube != 0 ? cube : plain;
    public bool IsPictured => cube != 0;
    public Vector3 Eye { get; private set; }

    /// <summary>The light from all sides together.</summary>
    public Vector4 Mean { get; private set; }

    /// <param name="room">Its size.</param>
    /// <param name="draw">Draws the world as it is seen from a viewpoint into the framebuffer that is bound.</param>
    public unsafe void Take(Vector3 eye, Vector3 room, Action<Viewpoint> draw)
    {
        var nearest = MathF.Min(Nearest, MathF.Min(room.X, MathF.Min(room.Y, room.Z)) * 0.3f);
        if (next == 0)
            next = Make(Size);
        Eye = eye;
        for (var side = 0; side < 6; side++)
        {
            gl.BindFramebuffer(FramebufferTarget.Framebuffer, frame);
            gl.FramebufferTexture2D(
                FramebufferTarget.Framebuffer,
                FramebufferAttachment.ColorAttachment0,
                TextureTarget.TextureCubeMapPositiveX + side,
                next,
                0
            );
            gl.Viewport(0, 0, Size, Size);
            var (right, up, forward) = sides[side];
            draw(new Viewpoint(eye, right, up, forward, Vector2.One, nearest, 300, false, -1) { Mirrored = true });
        }
        gl.ActiveTexture(TextureUnit.Texture0);
        gl.BindTexture(TextureTarget.TextureCubeMap, next);
        gl.GenerateMipmap(TextureTarget.TextureCubeMap);
        Mean = Vector4.Zero;
        for (var side = 0; side < 6; side++)
        {
            Vector4 mean;
            gl.GetTexImage(TextureTarget.TextureCubeMapPositiveX + side, (int)Math.Log2(Size), PixelFormat.Rgba, PixelType.Float, &mean);
            Mean += mean / 6;
        }
        // While the next one is drawn, surfaces still mirror the last.
        (cube, next) = (next, cube);
    }

    unsafe uint Make(int size)
    {
        var texture = gl.GenTexture();
        gl.ActiveTexture(TextureUnit.Texture0);
        gl.BindTexture(TextureTarget.TextureCubeMap, texture);
        var grey = new Vector4(0.62f, 0.6f, 0.57f, 1);
        for (var side = 0; side < 6; side++)
            gl.TexImage2D(
                TextureTarget.TextureCubeMapPositiveX + side,
                0,
                (int)InternalFormat.Rgba16f,
                (uint)size,
                (uint)size,
                0,
                PixelFormat.Rgba,
                PixelType.Float,
                size == 1 ? &grey : null
            );
        gl.TexParameter(
            TextureTarget.TextureCubeMap,
            TextureParameterName.TextureMinFilter,
            (int)(size == 1 ? TextureMinFilter.Linear : TextureMinFilter.LinearMipmapLinear)
        );
        gl.TexParameter(TextureTarget.TextureCubeMap, TextureParameterName.TextureMagFilter, (int)TextureMagFilter.Linear);
        return texture;
    }

    public void Dispose()
    {
        gl.DeleteTexture(plain);
        if (cube != 0)
            gl.DeleteTexture(cube);
        if (next != 0)
            gl.DeleteTexture(next);
        gl.DeleteRenderbuffer(depth);
        gl.DeleteFramebuffer(frame);
    }
}
