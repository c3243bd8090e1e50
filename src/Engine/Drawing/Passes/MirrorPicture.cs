/*
 * Keeps a half-size colour picture with a depth buffer, which receives the scene as a mirror shows
 * it. Begin fits both to the view, binds them and limits drawing to the mirror's rectangle on
 * screen; what is drawn from then until End lands there. End turns off the scissor and the clip
 * plane but binds no other framebuffer, so the caller has to. The name in Picture can change
 * whenever Begin meets a new view size.
 */
using System.Numerics;
using Silk.NET.OpenGL;

namespace Engine;

/// <summary>A planar reflection: what a flat mirror shows, drawn as if the eye stood behind it.</summary>
sealed class MirrorPicture(GL gl) : IDisposable
{
    uint picture,
        depth,
        frame;
    int width,
        height;

    public uint Picture => picture;

    /// <summary>How much of the picture is in use.</summary>
    public float Part { get; private set; } = 1;

    /// <summary>Half as large as the view in each direction.</summary>
    public (int Width, int Height) Begin(ViewPicture view, in Viewpoint from, in Bounds mirror)
    {
        // Rounding up keeps a view one pixel wide from giving an empty texture: (1 + 1) / 2 is 1.
        Resize((view.Width + 1) / 2, (view.Height + 1) / 2);
        // The textures follow the full view size and only the viewport follows the drawn size, so
        // a change of the latter allocates nothing: with 1200 of 1600 pixels drawn, Part is 0.75
        // and 600 of 800 pixels are used.
        Part = view.DrawnWidth / (float)view.Width;
        var (drawnWidth, drawnHeight) = ((int)(width * Part), (int)(height * Part));
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, frame);
        gl.Viewport(0, 0, (uint)drawnWidth, (uint)drawnHeight);

        // Only where the mirror is seen.
        var (low, high) = (Vector2.One, -Vector2.One);
        var toClip = from.ToClip;
        for (var i = 0; i < 8; i++)
        {
            var corner = new Vector3(
                (i & 1) == 0 ? mirror.Min.X : mirror.Max.X,
                (i & 2) == 0 ? mirror.Min.Y : mirror.Max.Y,
                (i & 4) == 0 ? mirror.Min.Z : mirror.Max.Z
            );
            // A corner beside or behind the eye cannot be divided by W, so it counts as lying on
            // the picture's edge, on the side that its sign tells.
            var seen = Vector4.Transform(corner, toClip);
            var at =
                seen.W > 0.01f ? new Vector2(seen.X, seen.Y) / seen.W : new Vector2(MathF.CopySign(1, seen.X), MathF.CopySign(1, seen.Y));
            (low, high) = (Vector2.Min(low, at), Vector2.Max(high, at));
        }
        // From -1..1 to pixels, with three to spare on each side: at 600 pixels, a low of -0.5
        // becomes 150 - 3 = 147.
        low = (Vector2.Max(low, -Vector2.One) + Vector2.One) / 2 * new Vector2(drawnWidth, drawnHeight) - new Vector2(3);
        high = (Vector2.Min(high, Vector2.One) + Vector2.One) / 2 * new Vector2(drawnWidth, drawnHeight) + new Vector2(3);
        low = Vector2.Max(low, Vector2.Zero);
        gl.Enable(EnableCap.ScissorTest);
        gl.Scissor((int)low.X, (int)low.Y, (uint)Math.Max(0, high.X - low.X), (uint)Math.Max(0, high.Y - low.Y));
        gl.Enable(EnableCap.ClipDistance0);
        return (drawnWidth, drawnHeight);
    }

    public void End()
    {
        gl.Disable(EnableCap.ClipDistance0);
        gl.Disable(EnableCap.ScissorTest);
    }

    unsafe void Resize(int newWidth, int newHeight)
    {
        if (width == newWidth && height == newHeight)
            return;
        Dispose();
        (width, height) = (newWidth, newHeight);
        picture = gl.GenTexture();
        gl.ActiveTexture(TextureUnit.Texture0);
        gl.BindTexture(TextureTarget.Texture2D, picture);
        gl.TexImage2D(
            TextureTarget.Texture2D,
            0,
            (int)InternalFormat.Rgba16f,
            (uint)width,
            (uint)height,
            0,
            PixelFormat.Rgba,
            PixelType.Float,
            null
        );
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMinFilter, (int)TextureMinFilter.Linear);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureWrapS, (int)TextureWrapMode.ClampToEdge);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureWrapT, (int)TextureWrapMode.ClampToEdge);
        depth = gl.GenRenderbuffer();
        gl.BindRenderbuffer(RenderbufferTarget.Renderbuffer, depth);
        gl.RenderbufferStorage(RenderbufferTarget.Renderbuffer, InternalFormat.DepthComponent24, (uint)width, (uint)height);
        frame = gl.GenFramebuffer();
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, frame);
        gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, FramebufferAttachment.ColorAttachment0, TextureTarget.Texture2D, picture, 0);
        gl.FramebufferRenderbuffer(
            FramebufferTarget.Framebuffer,
            FramebufferAttachment.DepthAttachment,
            RenderbufferTarget.Renderbuffer,
            depth
        );
    }

    /// <summary>
    /// Resize calls this too before it makes new targets; a picture of 0 means that there is
    /// nothing to delete.
    /// </summary>
    public void Dispose()
    {
        if (picture == 0)
            return;
        gl.DeleteTexture(picture);
        gl.DeleteRenderbuffer(depth);
        gl.DeleteFramebuffer(frame);
        picture = 0;
    }
}
