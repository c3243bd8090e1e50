using System.Diagnostics;
using System.Numerics;
using Silk.NET.OpenGL;

namespace Engine;

/// <summary>
/// Runs a world in a window: frame after frame at the display's rate, with a new picture only when something has changed.
/// </summary>
public sealed class Loop : IDisposable
{
    const double DoubleClick = 0.6;

    readonly World world;
    readonly Window window;
    readonly InterfaceDrawer interfaceDrawer;
    readonly Action showScene;
    SceneDrawer? sceneDrawer;
    readonly Stopwatch clock = Stopwatch.StartNew();
    Vector2 shownSize;
    volatile bool ending;
    bool drawn;

    /// <summary>When the user has asked for the window's end and seen what followed.</summary>
    double asked = double.MinValue;
    bool asks;

    public Loop(World world, Window window)
    {
        (this.world, this.window) = (world, window);
        interfaceDrawer = new InterfaceDrawer(window.Gl);
        showScene = () => sceneDrawer?.Show(0);
        TextInput.Clipboard = new SystemClipboard();
        world.Drawing += Draw;
        world.Ending += End;
        window.Closing += () =>
        {
            // The second click of a double one is no answer to the question that the first has raised.
            if (asks || clock.Elapsed.TotalSeconds - asked < DoubleClick)
                return;
            asks = true;
            world.Close();
        };
        window.Exposed += () =>
        {
            shownSize = default;
            world.RequestDraw();
        };
    }

    /// <summary>Takes the place of the display's own scale.</summary>
    public float? Scale { get; init; }

    /// <summary>The first picture is on the screen.</summary>
    public event Action? FirstPicture;

    public long Pictures { get; private set; }

    /// <summary>Ends the program after this frame.</summary>
    public void End() => ending = true;

    public void Run()
    {
        var last = clock.Elapsed.TotalSeconds;
        while (!ending)
        {
            var start = clock.Elapsed.TotalSeconds;
            Frame(start - last);
            last = start;
            // Whoever opens the first room would wait for its shaders to be compiled.
            if (sceneDrawer is null && !drawn && start > 1)
                sceneDrawer = new SceneDrawer(window.Gl);
            // The rest of the frame is slept through, but input ends the sleep. A picture usually has waited for the display already.
            var rest = 1 / window.Rate - (clock.Elapsed.TotalSeconds - start);
            if (!ending && rest > (drawn ? 0.004 : 0.001))
                window.TakeEvents(world.Input, (int)(rest * 1000));
        }
    }

    /// <summary>One frame, as <see cref="Run"/> does them, for whoever runs the program step by step.</summary>
    /// <exception cref="OperationCanceledException">The program has been ended, perhaps from outside.</exception>
    public void Step(double elapsed)
    {
        if (ending)
            throw new OperationCanceledException("The program has been ended.");
        Frame(elapsed);
    }

    void Frame(double elapsed)
    {
        drawn = false;
        window.TakeEvents(world.Input);
        world.WindowSize = window.Size;
        world.Interface.Scale = Scale ?? window.Scale;
        world.Frame(elapsed);
        window.Follow(world.Interface, world.Input);
        if (asks)
            (asks, asked) = (false, clock.Elapsed.TotalSeconds);
    }

    void Draw()
    {
        // Some systems let nobody go on who draws for a hidden window.
        if (!world.NeedsDrawing || ending)
            return;
        var size = window.Size;
        if (size.X < 1 || size.Y < 1)
            return;
        world.BeginDrawing();
        var changed = interfaceDrawer.Update(world.Interface);
        // The program's first screens need none.
        if (sceneDrawer is null && world.Contents.Cameras.Count > 0)
            sceneDrawer = new SceneDrawer(window.Gl);
        var news = false;
        if (sceneDrawer?.Update(world, (int)size.X, (int)size.Y, world.Clock.RealNow, out news) == true)
            world.RequestDraw();
        window.FetchEvents();
        var painted = sceneDrawer?.Painted(size.Y) ?? default;
        if (size == shownSize && !news && !changed && painted.IsEmpty)
            return;
        if (window.KeepsPicture && size == shownSize && !news)
        {
            interfaceDrawer.DrawChanges(size, showScene, painted);
        }
        else
        {
            if (sceneDrawer?.Fills(size) != true)
                Clear(size);
            showScene();
            interfaceDrawer.Draw(size);
            shownSize = size;
        }
        window.Swap();
        drawn = true;
        if (Pictures++ == 0)
            FirstPicture?.Invoke();
    }

    void Clear(Vector2 size)
    {
        var gl = window.Gl;
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, 0);
        gl.Viewport(0, 0, (uint)size.X, (uint)size.Y);
        gl.Disable(EnableCap.ScissorTest);
        gl.ColorMask(true, true, true, true);
        gl.ClearColor(Palette.Ground.R, Palette.Ground.G, Palette.Ground.B, 1);
        gl.Clear(ClearBufferMask.ColorBufferBit | ClearBufferMask.StencilBufferBit);
    }

    /// <summary>The picture in the window, the top row first.</summary>
    public unsafe Texture ReadScreen()
    {
        var size = window.Size;
        int width = (int)size.X,
            height = (int)size.Y;
        var upsideDown = new byte[width * height * 4];
        window.Gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, 0);
        window.Gl.PixelStore(PixelStoreParameter.PackAlignment, 1);
        fixed (byte* target = upsideDown)
            window.Gl.ReadPixels(0, 0, (uint)width, (uint)height, PixelFormat.Rgba, PixelType.UnsignedByte, target);
        var pixels = new byte[upsideDown.Length];
        for (var y = 0; y < height; y++)
            System.Buffer.BlockCopy(upsideDown, (height - 1 - y) * width * 4, pixels, y * width * 4, width * 4);
        for (var i = 3; i < pixels.Length; i += 4)
            pixels[i] = 255;
        return new Texture(width, height, pixels, "Screen");
    }

    public void Dispose()
    {
        world.Drawing -= Draw;
        world.Ending -= End;
        sceneDrawer?.Dispose();
        interfaceDrawer.Dispose();
    }
}
