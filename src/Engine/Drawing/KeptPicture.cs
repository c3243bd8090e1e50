using Silk.NET.OpenGL;

namespace Engine;

/// <summary>
/// What is noted of a view's finished picture while things move in it: the light and the depth of all that stands. A single picture tells
/// how the moving things change it: what looks the same there with and without them stays as it is.
/// </summary>
sealed class KeptPicture : IDisposable
{
    const ClearBufferMask Colours = ClearBufferMask.ColorBufferBit,
        Both = Colours | ClearBufferMask.DepthBufferBit;

    readonly GL gl;
    readonly ViewPicture view;
    readonly uint depth,
        frame,
        partsFrame;

    // Holds the light, and later the new picture.
    uint other,
        otherFrame;

    public KeptPicture(GL gl, ViewPicture view)
    {
        (this.gl, this.view, IsRough) = (gl, view, view.IsRough);
        other = view.Texture(view.Width, view.Height, InternalFormat.Rgba16f, PixelFormat.Rgba, smooth: true);
        depth = view.Texture(view.Width, view.Height, InternalFormat.DepthComponent24, PixelFormat.DepthComponent, smooth: false);
        (frame, otherFrame, partsFrame) = (view.Frame(other, depth), view.Frame(other), view.Frame(view.Light));
    }

    public uint Depth => depth;

    /// <summary>All that stands, as it is shown.</summary>
    public uint Shown => IsBeingReplaced ? other : view.Finished;

    /// <summary>It was made of a single picture, so that its edges have steps.</summary>
    public bool IsRough { get; }

    /// <summary>The picture among those at rest that the new ones are made like.</summary>
    public int Layer { get; private set; }

    /// <summary>Nothing moves any more: a new picture is made while this one is still shown.</summary>
    public bool IsBeingReplaced { get; private set; }

    /// <summary>
    /// The parts that are newer, in pixels from the upper left. They lie in the view's light, which has done its work by then.
    /// </summary>
    public List<Box> Parts { get; } = [];
    public uint PartsFrame => partsFrame;

    /// <summary>Goes on from the last picture of the view at rest.</summary>
    public void Begin()
    {
        if (IsBeingReplaced)
            view.ExchangeFinished(ref other, ref otherFrame);
        (IsBeingReplaced, Layer) = (false, view.Layers - 1);
        Copy(view.LightFrame, frame, new Box(0, 0, view.Width, view.Height), Both);
    }

    /// <summary>Leaves room for a new picture.</summary>
    public void End()
    {
        if (IsBeingReplaced)
            return;
        foreach (var part in Parts)
            Copy(partsFrame, view.FinishedFrame, part, Colours);
        Parts.Clear();
        view.ExchangeFinished(ref other, ref otherFrame);
        IsBeingReplaced = true;
    }

    /// <summary>Takes what moves out of the view's light again.</summary>
    public void Clear()
    {
        foreach (var part in Parts)
            Copy(frame, view.LightFrame, part, Both);
        Parts.Clear();
    }

    /// <summary>From now on the light of this part belongs to what stands.</summary>
    public void TakeLight(Box part) => Copy(view.LightFrame, frame, part, Colours);

    /// <summary>The same for its depth and its colours.</summary>
    public void Take(Box part)
    {
        Copy(partsFrame, view.FinishedFrame, part, Colours);
        Copy(view.QuickSmoothFrame, view.QuickFrame, part, Colours);
        Copy(view.LightFrame, frame, part, ClearBufferMask.DepthBufferBit);
        // What moves is drawn over it.
        Copy(frame, view.LightFrame, part, Colours);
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
        gl.DeleteTextures([depth, other]);
        gl.DeleteFramebuffers([frame, partsFrame, otherFrame]);
    }
}
