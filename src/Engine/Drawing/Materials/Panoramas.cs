/*
 * Draws a panorama onto the six sides of a cube map. Of hands out a texture's cube and has Make
 * draw it anew once the texture's version has moved on and the picture store has the pixels ready;
 * until then callers get the earlier cube, or 0. Sweep frees cubes whose textures were garbage
 * collected, and Dispose frees the rest.
 */
using System.Runtime.CompilerServices;
using Silk.NET.OpenGL;

namespace Engine;

/// <summary>
/// Turns panoramas into surroundings that shiny things can mirror (environment maps). Each is kept for as long as its texture.
/// </summary>
sealed class Panoramas(GL gl, PictureStore pictures, Darkroom darkroom) : IDisposable
{
    /// <summary>
    /// At 8 bytes a pixel, six sides of 256 × 256 take 3 MiB, or about 4 MiB with their smaller
    /// levels.
    /// </summary>
    public const int Size = 256;

    /// <summary>
    /// Sides 0 to 5 are +X, -X, +Y, -Y, +Z and -Z, in OpenGL's order. The middle of side 4 looks
    /// along (0, 0, 1) and reads the panorama at (0.5, 0.5); that of side 0 reads (0.75, 0.5).
    /// Asking for level 0 outright avoids a seam where atan jumps between the panorama's left and
    /// right edges.
    /// </summary>
    const string Fragment =
        PictureStore.Glsl
        + """
            in vec2 spot;
            uniform sampler2D panorama;
            uniform int side;
            out vec4 result;
            void main()
            {
                vec2 p = spot * 2.0 - 1.0;
                vec3 way = side == 0 ? vec3(1.0, -p.y, -p.x) : side == 1 ? vec3(-1.0, -p.y, p.x) : side == 2 ? vec3(p.x, 1.0, p.y) :
                    side == 3 ? vec3(p.x, -1.0, -p.y) : side == 4 ? vec3(p.x, -p.y, 1.0) : vec3(-p.x, -p.y, -1.0);
                way = normalize(way);
                result = vec4(amounts(textureLod(panorama, vec2(atan(way.x, way.z) / 6.2831853 + 0.5, 0.5 - asin(way.y) / 3.1415927), 0.0)).rgb * 1.3, 1.0);
            }
            """;

    sealed class Slot
    {
        public uint Cube;
        /// <summary>
        /// Texture versions start at 0, so -1 makes the first request miss.
        /// </summary>
        public int Version = -1;
    }

    readonly ConditionalWeakTable<Texture, Slot> slots = [];
    /// <summary>
    /// Holds textures weakly so as not to keep them alive, but slots strongly: a cube's name must
    /// outlast its texture to be deleted.
    /// </summary>
    readonly List<(WeakReference<Texture> Key, Slot Slot)> held = [];
    ShaderProgram? program;
    uint frame;

    /// <summary>0 while the panorama is still on its way.</summary>
    public uint Of(Texture panorama)
    {
        if (!slots.TryGetValue(panorama, out var slot))
        {
            slots.Add(panorama, slot = new Slot());
            held.Add((new WeakReference<Texture>(panorama), slot));
        }
        if (slot.Version == panorama.Version)
            return slot.Cube;
        var picture = pictures.Colours(panorama);
        // The version is not noted yet, so the next call asks again.
        if (!picture.Arrived || picture.Coming is not null)
            return slot.Cube;
        slot.Version = panorama.Version;
        Make(slot, picture.Name);
        return slot.Cube;
    }

    unsafe void Make(Slot slot, uint picture)
    {
        program ??= new ShaderProgram(gl, "panorama", PictureShaders.Vertex, Fragment, "panorama");
        if (frame == 0)
            frame = gl.GenFramebuffer();
        gl.ActiveTexture(TextureUnit.Texture0);
        if (slot.Cube == 0)
        {
            slot.Cube = gl.GenTexture();
            gl.BindTexture(TextureTarget.TextureCubeMap, slot.Cube);
            // Half floats, because the shader's factor of 1.3 lifts white above 1, where 8-bit
            // colours would be cut off.
            for (var side = 0; side < 6; side++)
                gl.TexImage2D(
                    TextureTarget.TextureCubeMapPositiveX + side,
                    0,
                    (int)InternalFormat.Rgba16f,
                    Size,
                    Size,
                    0,
                    PixelFormat.Rgba,
                    PixelType.Float,
                    null
                );
            gl.TexParameter(TextureTarget.TextureCubeMap, TextureParameterName.TextureMinFilter, (int)TextureMinFilter.LinearMipmapLinear);
        }
        gl.BindTexture(TextureTarget.Texture2D, picture);
        gl.Disable(EnableCap.DepthTest);
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, frame);
        gl.Viewport(0, 0, Size, Size);
        program.Use();
        for (var side = 0; side < 6; side++)
        {
            gl.FramebufferTexture2D(
                FramebufferTarget.Framebuffer,
                FramebufferAttachment.ColorAttachment0,
                TextureTarget.TextureCubeMapPositiveX + side,
                slot.Cube,
                0
            );
            program.Set("side", side);
            darkroom.DrawAll();
        }
        // The smaller levels are computed from level 0, so all six sides must be drawn before
        // this.
        gl.BindTexture(TextureTarget.TextureCubeMap, slot.Cube);
        gl.GenerateMipmap(TextureTarget.TextureCubeMap);
        // Framebuffer, viewport and program stay as set above; whoever draws next has to set their
        // own.
        gl.Enable(EnableCap.DepthTest);
    }

    public void Sweep()
    {
        // Backwards, since RemoveAt moves later entries down.
        for (var i = held.Count - 1; i >= 0; i--)
        {
            if (held[i].Key.TryGetTarget(out _))
                continue;
            if (held[i].Slot.Cube != 0)
                gl.DeleteTexture(held[i].Slot.Cube);
            held.RemoveAt(i);
        }
    }

    public void Dispose()
    {
        foreach (var (_, slot) in held)
            if (slot.Cube != 0)
                gl.DeleteTexture(slot.Cube);
        held.Clear();
        program?.Dispose();
        if (frame != 0)
            gl.DeleteFramebuffer(frame);
    }
}
