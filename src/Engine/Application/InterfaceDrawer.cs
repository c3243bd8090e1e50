using System.Numerics;
using Silk.NET.OpenGL;
using SkiaSharp;

namespace Engine;

/// <summary>Draws the interface over whatever the framebuffer holds, on the same OpenGL context as the 3D view.</summary>
public sealed class InterfaceDrawer : IDisposable
{
    const uint FramebufferFormat = 0x8058; // RGBA with 8 bits each

    readonly GL gl;
    readonly GRGlInterface functions;
    readonly GRContext context;
    GRBackendRenderTarget? target;
    SKSurface? surface;
    (Vector2 Size, uint Framebuffer) madeFor;

    public InterfaceDrawer(GL gl, Func<string, nint> findFunction)
    {
        this.gl = gl;
        // Asked for names that begin with "egl", some drivers hand out addresses that crash.
        functions = GRGlInterface.Create(name => name.StartsWith("egl", StringComparison.Ordinal) ? 0 : findFunction(name))
            ?? throw new StartFailed("The interface cannot be drawn with this OpenGL driver.");
        context = GRContext.CreateGl(functions) ?? throw new StartFailed("The interface cannot be drawn with this OpenGL driver.");
        context.SetResourceCacheLimit(192 * 1024 * 1024);
    }

    public void Draw(Interface ui, Vector2 size, uint framebuffer = 0)
    {
        context.ResetContext();
        if (surface is null || madeFor != (size, framebuffer)) MakeSurface(size, framebuffer);
        ui.Draw(surface!.Canvas);
        surface.Canvas.Flush();
        context.Flush();
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, framebuffer);
    }

    void MakeSurface(Vector2 size, uint framebuffer)
    {
        surface?.Dispose();
        target?.Dispose();
        target = new GRBackendRenderTarget((int)size.X, (int)size.Y, 0, 8, new GRGlFramebufferInfo(framebuffer, FramebufferFormat));
        surface = SKSurface.Create(context, target, GRSurfaceOrigin.BottomLeft, SKColorType.Rgba8888)
            ?? throw new InvalidOperationException($"No surface of {size.X} × {size.Y} can be made for the interface.");
        madeFor = (size, framebuffer);
    }

    public void Dispose()
    {
        surface?.Dispose();
        target?.Dispose();
        context.Dispose();
        functions.Dispose();
    }
}
