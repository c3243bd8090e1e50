using System.Numerics;
using Silk.NET.OpenGL;

namespace Engine;

// Pictures that the program keeps instead of showing them.
public sealed partial class SceneDrawer
{
    /// <summary>Draws with the greatest care: waits for all textures and for the light to have spread.</summary>
    internal Texture DrawToPicture(Camera camera, int width, int height, Vector4? part)
    {
        ArgumentOutOfRangeException.ThrowIfNegativeOrZero(width);
        ArgumentOutOfRangeException.ThrowIfNegativeOrZero(height);
        world = camera.Object.World!;
        Prepare();
        using var view = new ViewPicture(gl);
        var place = part is { } cut ? PlaceIn(cut, camera.PixelRect, width / cut.Z) : new Vector4(0, 0, width, height);
        view.Resize((int)MathF.Round(place.Z), (int)MathF.Round(place.W), Samples);
        // The first pictures find out which textures are needed, and the light needs their colours.
        for (var round = 0; round < 4; round++)
        {
            Follow(world.Contents, double.PositiveInfinity);
            DrawLayer(camera, view);
            if (!pictures.IsLoading && !irradiance.IsComing)
                break;
            pictures.TakeArrivals(all: true);
            irradiance.Finish();
        }
        PictureSurroundings();
        view.Layers = 0;
        // Who wants a part has it in place of what the screen shows, and waits no longer for it than there.
        var layers = part is null ? KeptLayers : FinishedLayers;
        while (view.Layers < layers)
            DrawLayer(camera, view);
        return Develop(view, camera, width, height, place);
    }

    /// <summary>What a camera shows already: nothing is drawn for it. Absent when it shows nothing.</summary>
    internal Texture? CopyPicture(Camera camera, Vector4 part, int longestSide)
    {
        var (view, _, _, rect) = shown.Find(one => one.Camera == camera);
        if (view is not { Stamp: not 0 })
            return null;
        Prepare();
        var share = Math.Min(1, longestSide / Math.Max(part.Z, part.W));
        return Develop(view, camera, Math.Max(1, (int)(part.Z * share)), Math.Max(1, (int)(part.W * share)), PlaceIn(part, rect, share));
    }

    /// <summary>Where a whole view lies in a picture that shows a part of it.</summary>
    static Vector4 PlaceIn(Vector4 part, Vector4 view, float share) =>
        new Vector4(view.X - part.X, view.Y - part.Y, view.Z, view.W) * share;

    /// <param name="place">Where the whole view lies in the picture, which may hold a part of it.</param>
    unsafe Texture Develop(ViewPicture view, Camera camera, int width, int height, Vector4 place)
    {
        var texture = gl.GenTexture();
        Bind(0, TextureTarget.Texture2D, texture);
        gl.TexImage2D(
            TextureTarget.Texture2D,
            0,
            (int)InternalFormat.Rgba8,
            (uint)width,
            (uint)height,
            0,
            PixelFormat.Rgba,
            PixelType.UnsignedByte,
            null
        );
        var target = gl.GenFramebuffer();
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, target);
        gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, FramebufferAttachment.ColorAttachment0, TextureTarget.Texture2D, texture, 0);
        darkroom.Show(view, camera.Grading.Sharpness, place, target);
        photo.DrawFront(camera, place, target);
        var picture = Read(target, width, height);
        gl.DeleteFramebuffer(target);
        gl.DeleteTexture(texture);
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, 0);
        return picture;
    }

    /// <summary>What stands in a framebuffer, 0 for the window: to be called after everything has been drawn.</summary>
    public unsafe Texture Read(uint source, int width, int height)
    {
        var pixels = new byte[width * height * 4];
        gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, source);
        gl.BindBuffer(BufferTargetARB.PixelPackBuffer, 0);
        gl.PixelStore(PixelStoreParameter.PackAlignment, 4);
        gl.PixelStore(PixelStoreParameter.PackRowLength, 0);
        fixed (byte* to = pixels)
            gl.ReadPixels(0, 0, (uint)width, (uint)height, PixelFormat.Rgba, PixelType.UnsignedByte, to);
        // OpenGL counts rows from below.
        var row = new byte[width * 4];
        for (int low = 0, high = height - 1; low < high; low++, high--)
        {
            var lower = pixels.AsSpan(low * row.Length, row.Length);
            var upper = pixels.AsSpan(high * row.Length, row.Length);
            lower.CopyTo(row);
            upper.CopyTo(lower);
            row.CopyTo(upper);
        }
        return new Texture(width, height, pixels, "Picture");
    }
}
