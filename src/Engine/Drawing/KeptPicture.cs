using Silk.NET.OpenGL;

namespace Engine;

/// <summary>
/// A finished picture, kept with its depth while things move in it. Where they do, a single new picture tells how they change it: what looks
/// the same in that picture with and without them stays as it is.
/// </summary>
sealed class KeptPicture : IDisposable
{
    readonly GL gl;
    readonly ViewPicture view;
    readonly uint[] textures = new uint[4], frames = new uint[4];

    /// <param name="finished">Taken over.</param>
    public KeptPicture(GL gl, ViewPicture view, uint finished, uint finishedFrame)
    {
        (this.gl, this.view, IsRough) = (gl, view, view.IsRough);
        (textures[0], frames[0]) = (finished, finishedFrame);
        frames[1] = view.Frame(textures[1] = view.Texture(view.Width, view.Height, InternalFormat.Rgba16f, PixelFormat.Rgba, smooth: false));
        textures[2] = view.Texture(view.Width, view.Height, InternalFormat.DepthComponent24, PixelFormat.DepthComponent, smooth: false);
        frames[2] = view.Frame(textures[3] = view.Texture(view.Width, view.Height, InternalFormat.Rgba16f, PixelFormat.Rgba, smooth: false), textures[2]);
        frames[3] = view.Frame(view.Light);
    }

    /// <summary>All that stands, as it is shown.</summary>
    public uint Picture => textures[0];

    /// <summary>The same as a single picture shows it, for comparing, and its depth. Its light is kept as well.</summary>
    public uint Single => textures[1];
    public uint SingleFrame => frames[1];
    public uint Depth => textures[2];

    /// <summary>Where the changed parts come to lie: in the view, whose light has done its work by then.</summary>
    public uint PartsFrame => frames[3];

    /// <summary>It was made of a single picture, so that its edges have steps.</summary>
    public bool IsRough { get; }

    /// <summary>The picture among those at rest that the new ones are made like.</summary>
    public int Layer;

    /// <summary>The parts that are newer, in pixels from the upper left.</summary>
    public List<Box> Parts { get; } = [];

    const ClearBufferMask Both = ClearBufferMask.ColorBufferBit | ClearBufferMask.DepthBufferBit;

    /// <summary>Notes the light and the depth of the view's last picture.</summary>
    public void TakeLight() => Copy(view.LightFrame, frames[2], new Box(0, 0, view.Width, view.Height), Both);

    /// <summary>Notes the light of a part, before it is developed.</summary>
    public void TakeLight(Box part) => Copy(view.LightFrame, frames[2], part, ClearBufferMask.ColorBufferBit);

    /// <summary>Takes what moves out of the view again.</summary>
    public void Clear()
    {
        foreach (var part in Parts) Copy(frames[2], view.LightFrame, part, Both);
        Parts.Clear();
    }

    public void TakeParts()
    {
        foreach (var part in Parts) Copy(frames[3], frames[0], part, ClearBufferMask.ColorBufferBit);
        Parts.Clear();
    }

    /// <summary>From now on the newer part belongs to what stands.</summary>
    public void Take(Box part)
    {
        Copy(frames[3], frames[0], part, ClearBufferMask.ColorBufferBit);
        Copy(view.FinishedFrame, frames[1], part, ClearBufferMask.ColorBufferBit);
        Copy(view.LightFrame, frames[2], part, ClearBufferMask.DepthBufferBit);
    }

    void Copy(uint from, uint to, Box part, ClearBufferMask what)
    {
        var (left, right, bottom, top) = ((int)part.Left, (int)part.Right, view.Height - (int)part.Bottom, view.Height - (int)part.Top);
        gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, from);
        gl.BindFramebuffer(FramebufferTarget.DrawFramebuffer, to);
        gl.BlitFramebuffer(left, bottom, right, top, left, bottom, right, top, what, BlitFramebufferFilter.Nearest);
    }

    public void Dispose()
    {
        gl.DeleteTextures(textures);
        gl.DeleteFramebuffers(frames);
    }
}
