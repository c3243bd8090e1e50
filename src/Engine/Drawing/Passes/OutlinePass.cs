/*
 * Finds the outline of marked renderers by measuring, for each pixel near them, how far the
 * nearest marked pixel is. Draw collects the renderers and works out which part of the view they
 * touch, then runs three steps: Mark paints flat colours into the first texture, the second step
 * writes distances along each row into the second texture, and the last joins the rows and blends
 * the line onto the target. Splitting the search into rows and columns costs two short loops a
 * pixel instead of one over a whole square. Both textures are as large as the view and are made
 * anew when its size changes.
 */
using System.Numerics;
using Silk.NET.OpenGL;

namespace Engine;

/// <summary>
/// Draws a line round marked things, over the finished picture: so pictures that the program keeps are without it. What lies before a thing
/// does not hide its outline.
/// </summary>
sealed class OutlinePass : IDisposable
{
    /// <summary>Pixels at 100 %: the coloured line, and the white edge that sets it off from its surroundings.</summary>
    const float Line = 2.5f,
        Edge = 1,
        Dash = 11;

    /// <summary>
    /// The first three vectors of place are the rows of the matrix from the mesh to the world, so
    /// each dot product gives one world coordinate.
    /// </summary>
    const string MaskVertex = """
        layout(location = 0) in vec3 position;
        layout(location = 3) in vec2 uv;
        uniform mat4 view;
        uniform vec4 place[8];
        out vec2 spot;
        void main()
        {
            vec4 p = vec4(position, 1.0);
            spot = uv;
            gl_Position = view * vec4(dot(place[0], p), dot(place[1], p), dot(place[2], p), 1.0);
        }
        """;

    /// <summary>
    /// An alpha of 1 means marked, against the 0 that the texture is cleared to. With open above 0,
    /// texels less opaque than that are left out, so that the line follows the holes of a cut-out
    /// and not its mesh.
    /// </summary>
    const string MaskFragment = """
        in vec2 spot;
        uniform sampler2D picture;
        uniform vec4 lies;
        uniform float open;
        uniform vec4 colour;
        out vec4 result;
        void main()
        {
            if (open > 0.0)
            {
                vec2 p = spot * lies.xy + lies.zw;
                if (texture(picture, vec2(p.x, -p.y)).a < open) discard;
            }
            result = vec4(colour.rgb, 1.0);
        }
        """;

    // How far the nearest marked pixel is: first along the row, then among the rows around.
    const string Across = """
        in vec2 spot;
        uniform sampler2D mask;
        uniform int reach;
        out vec4 result;
        void main()
        {
            ivec2 at = ivec2(gl_FragCoord.xy), last = textureSize(mask, 0) - 1;
            result = vec4(0.0);
            for (int i = 0; i <= reach; i++)
            {
                vec4 left = texelFetch(mask, ivec2(max(at.x - i, 0), at.y), 0), right = texelFetch(mask, ivec2(min(at.x + i, last.x), at.y), 0);
                vec4 nearer = left.a > 0.5 ? left : right;
                if (nearer.a < 0.5) continue;
                result = vec4(nearer.rgb, 1.0 - float(i) / 32.0);
                break;
            }
        }
        """;

    /// <summary>
    /// Joins the rows by Pythagoras: alpha holds the distance along the row in steps of 1/32, so a
    /// row 4 away whose alpha says 3 gives 9 + 16 = 25, a distance of 5. An alpha of 0 means that
    /// the row found nothing. Pixels of the thing itself have distance 0 and are discarded. At 100
    /// %, a distance of 2 is fully coloured, 3 is white, and from 4 on nothing shows.
    /// </summary>
    const string Upwards = """
        in vec2 spot;
        uniform sampler2D mask;
        uniform int reach;
        uniform vec2 corner;
        uniform vec2 width;
        uniform float dash;
        out vec4 result;
        void main()
        {
            ivec2 at = ivec2(gl_FragCoord.xy - corner), last = textureSize(mask, 0) - 1;
            float nearest = 1e9;
            vec3 colour = vec3(0.0);
            for (int i = -reach; i <= reach; i++)
            {
                vec4 row = texelFetch(mask, ivec2(at.x, clamp(at.y + i, 0, last.y)), 0);
                if (row.a == 0.0) continue;
                float aside = round((1.0 - row.a) * 32.0), away = aside * aside + float(i * i);
                if (away < nearest) { nearest = away; colour = row.rgb; }
            }
            float away = sqrt(nearest);
            if (away < 0.5) discard;
            float shown = clamp(width.y + 0.5 - away, 0.0, 1.0);
            // Stripes across the picture cut the line, whichever way it goes.
            bool gap = dash > 0.0 && mod(gl_FragCoord.x + 0.6 * gl_FragCoord.y, dash) > 0.6 * dash;
            result = vec4(gap ? vec3(1.0) : mix(vec3(1.0), colour, clamp(width.x + 0.5 - away, 0.0, 1.0)), shown);
        }
        """;

    readonly GL gl;
    readonly PictureStore pictures;
    readonly Darkroom darkroom;
    readonly ShaderProgram mask,
        across,
        upwards;
    /// <summary>
    /// Index 0 holds the flat colours of the marked things, index 1 the distances along the rows.
    /// </summary>
    readonly uint[] textures = new uint[2],
        frames = new uint[2];
    /// <summary>
    /// Filled anew by each Draw, and read by Around and Mark during it; kept as a field so that the
    /// list's memory is used again.
    /// </summary>
    readonly List<MeshRenderer> marked = [];
    int width,
        height;

    public OutlinePass(GL gl, PictureStore pictures, Darkroom darkroom)
    {
        (this.gl, this.pictures, this.darkroom) = (gl, pictures, darkroom);
        mask = new ShaderProgram(gl, "marked things", MaskVertex, MaskFragment, "picture");
        across = new ShaderProgram(gl, "outline across", PictureShaders.Vertex, Across, "mask");
        upwards = new ShaderProgram(gl, "outline", PictureShaders.Vertex, Upwards, "mask");
    }

    /// <summary>
    /// The rectangle is the view's place in the target, counted from the lower left. Until Resize
    /// the method only reads GL state, so the early returns leave it as it was.
    /// </summary>
    public void Draw(SceneContents contents, Camera camera, Vector4 rect, float scale, uint target)
    {
        marked.Clear();
        foreach (var renderer in contents.Meshes)
            if (renderer.Outline.A > 0 && renderer.Drawn?.Mesh is not null && (camera.Layers >> renderer.Object.Layer & 1) != 0)
                marked.Add(renderer);
        if (marked.Count == 0)
            return;

        var toClip = Viewpoint.Of(camera, rect.Z / rect.W).ToClip;
        // The half pixel is for the soft rim: at 100 % this is 3.5 + 0.5, so 4 pixels.
        var reach = (int)MathF.Ceiling((Line + Edge) * scale + 0.5f);
        if (Around(toClip, rect, reach) is not { Width: > 0, Height: > 0 } around)
            return;
        // Only a part of the window may be drawn anew.
        var clipped = gl.IsEnabled(EnableCap.ScissorTest);
        // Left, bottom, width and height, as GL gives a scissor box. Without one, the box runs
        // from the window's corner to the view's far corner, which cuts nothing off the view.
        Span<int> outer = [0, 0, (int)(rect.X + rect.Z), (int)(rect.Y + rect.W)];
        if (clipped)
            gl.GetInteger(GetPName.ScissorBox, outer);
        // Around counts from the view's corner and the scissor box from the target's, so the
        // view's place is added before the two are intersected.
        var (left, bottom) = (Math.Max((int)rect.X + around.Left, outer[0]), Math.Max((int)rect.Y + around.Bottom, outer[1]));
        var right = Math.Min((int)rect.X + around.Left + around.Width, outer[0] + outer[2]);
        var top = Math.Min((int)rect.Y + around.Bottom + around.Height, outer[1] + outer[3]);
        if (right <= left || top <= bottom)
            return;
        // The steps look past each other's edges, where older things must be gone.
        var wide = Around(toClip, rect, 2 * reach + 2);
        // Sized to the view alone, without its place in the window: the first two steps work from
        // 0, 0, and the last subtracts the corner to find its texel.
        Resize((int)rect.Z, (int)rect.W);

        gl.Enable(EnableCap.ScissorTest);
        // Without the depth test, marked things are painted whole even where something stands
        // before them.
        gl.Disable(EnableCap.DepthTest);
        gl.Disable(EnableCap.CullFace);
        gl.Viewport(0, 0, (uint)width, (uint)height);
        gl.Scissor(wide.Left, wide.Bottom, (uint)wide.Width, (uint)wide.Height);
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, frames[0]);
        gl.ClearColor(0, 0, 0, 0);
        // Clears only the scissored part; the rest may hold colours of earlier frames, so no step
        // may read beyond it.
        gl.Clear(ClearBufferMask.ColorBufferBit);
        mask.Use();
        mask.Set("view", toClip);
        foreach (var renderer in marked)
            Mark(renderer);

        gl.BindFramebuffer(FramebufferTarget.Framebuffer, frames[1]);
        Bind(textures[0]);
        across.Use();
        across.Set("reach", reach);
        darkroom.DrawAll();

        gl.BindFramebuffer(FramebufferTarget.Framebuffer, target);
        gl.Viewport((int)rect.X, (int)rect.Y, (uint)rect.Z, (uint)rect.W);
        gl.Scissor(left, bottom, (uint)(right - left), (uint)(top - bottom));
        gl.Enable(EnableCap.Blend);
        gl.BlendEquation(BlendEquationModeEXT.FuncAdd);
        // The separate factors for alpha keep an opaque target opaque: with 0.5 drawn onto 1,
        // alpha becomes 0.5 + 1 * 0.5 = 1.
        gl.BlendFuncSeparate(BlendingFactor.SrcAlpha, BlendingFactor.OneMinusSrcAlpha, BlendingFactor.One, BlendingFactor.OneMinusSrcAlpha);
        Bind(textures[1]);
        upwards.Use();
        upwards.Set("reach", reach);
        upwards.Set("corner", new Vector2((int)rect.X, (int)rect.Y));
        upwards.Set("width", new Vector2(Line, Line + Edge) * scale);
        // One dashed thing makes the lines of all marked things dashed, as they are drawn
        // together.
        upwards.Set("dash", marked.Exists(renderer => renderer.Dashed) ? Dash * scale : 0f);
        darkroom.DrawAll();
        gl.Disable(EnableCap.Blend);
        if (clipped)
            gl.Scissor(outer[0], outer[1], (uint)outer[2], (uint)outer[3]);
        else
            gl.Disable(EnableCap.ScissorTest);
        // Culling and the depth test are turned on whatever they were before, so callers must
        // expect both on. The target and its viewport stay bound.
        gl.Enable(EnableCap.CullFace);
        gl.Enable(EnableCap.DepthTest);
    }

    /// <summary>
    /// Needs the mask program in use, since the uniforms go to it, and a renderer whose mesh is
    /// present, which the filter in Draw sees to.
    /// </summary>
    unsafe void Mark(MeshRenderer renderer)
    {
        var drawn = renderer.Drawn!;
        drawn.Mesh!.Bind();
        fixed (SurfaceShader.Place* place = &drawn.Place)
            gl.Uniform4(mask.PlaceAt, SurfaceShader.Place.Vectors, (float*)place);
        mask.Set("colour", new Vector4(renderer.Outline.R, renderer.Outline.G, renderer.Outline.B, 1));
        var materials = renderer.SharedMaterials;
        for (var part = 0; part < drawn.Mesh.Parts.Length && materials.Length > 0; part++)
        {
            // Parts beyond the last material share it: with two materials, parts 1 and 2 both take
            // the second. With no materials nothing is painted, so there is no outline.
            var look = materials[Math.Min(part, materials.Length - 1)].Look;
            var cut = look.Coat == Coat.Cutout;
            // Set for each part, since a uniform keeps its value and a solid part would otherwise
            // inherit the threshold of a cut-out before it.
            mask.Set("open", cut ? look.Numbers.Glow.W : 0f);
            if (cut)
            {
                mask.Set("lies", look.Numbers.PicturePlace);
                Bind(look.ColoursIn(pictures)?.Name ?? pictures.White);
            }
            drawn.Mesh.DrawPart(part);
        }
    }

    void Bind(uint texture)
    {
        gl.ActiveTexture(TextureUnit.Texture0);
        gl.BindTexture(TextureTarget.Texture2D, texture);
    }

    /// <summary>The part of the view that the marked things and their outlines take up, in its pixels.</summary>
    (int Left, int Bottom, int Width, int Height) Around(in Matrix4x4 toClip, Vector4 rect, int reach)
    {
        // Starts inside out, so that the first corner sets both ends if it lies in view.
        var (low, high) = (Vector2.One, -Vector2.One);
        foreach (var renderer in marked)
        {
            var bounds = renderer.Drawn!.Bounds;
            for (var i = 0; i < 8; i++)
            {
                var seen = Vector4.Transform(
                    new Vector3(
                        (i & 1) == 0 ? bounds.Min.X : bounds.Max.X,
                        (i & 2) == 0 ? bounds.Min.Y : bounds.Max.Y,
                        (i & 4) == 0 ? bounds.Min.Z : bounds.Max.Z
                    ),
                    toClip
                );
                // What reaches behind the eye may be seen anywhere.
                if (seen.W < 0.01f)
                    return (0, 0, (int)rect.Z, (int)rect.W);
                var at = new Vector2(seen.X, seen.Y) / seen.W;
                (low, high) = (Vector2.Min(low, at), Vector2.Max(high, at));
            }
        }
        var size = new Vector2(rect.Z, rect.W);
        // One pixel more is added at the upper end because the casts below cut off fractions. In a
        // view 800 wide with reach 4, corners from -0.5 to 0.5 give 200 - 5 = 195 and 600 + 6 =
        // 606, a width of 411.
        var from = Vector2.Max((low + Vector2.One) / 2 * size - new Vector2(reach + 1), Vector2.Zero);
        var to = Vector2.Min((high + Vector2.One) / 2 * size + new Vector2(reach + 2), size);
        return ((int)from.X, (int)from.Y, (int)to.X - (int)from.X, (int)to.Y - (int)from.Y);
    }

    unsafe void Resize(int newWidth, int newHeight)
    {
        if (width == newWidth && height == newHeight)
            return;
        Free();
        (width, height) = (newWidth, newHeight);
        for (var i = 0; i < 2; i++)
        {
            textures[i] = gl.GenTexture();
            Bind(textures[i]);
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
            // The default filter expects smaller levels, which are never made, and the texture
            // would count as incomplete.
            gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMinFilter, (int)TextureMinFilter.Nearest);
            gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMagFilter, (int)TextureMagFilter.Nearest);
            frames[i] = gl.GenFramebuffer();
            gl.BindFramebuffer(FramebufferTarget.Framebuffer, frames[i]);
            gl.FramebufferTexture2D(
                FramebufferTarget.Framebuffer,
                FramebufferAttachment.ColorAttachment0,
                TextureTarget.Texture2D,
                textures[i],
                0
            );
        }
    }

    void Free()
    {
        // A width of 0 means that nothing is allocated, so this does no harm before the first Draw
        // or when called twice.
        if (width == 0)
            return;
        foreach (var texture in textures)
            gl.DeleteTexture(texture);
        foreach (var frame in frames)
            gl.DeleteFramebuffer(frame);
        (width, height) = (0, 0);
    }

    public void Dispose()
    {
        Free();
        foreach (var program in (ReadOnlySpan<ShaderProgram>)[mask, across, upwards])
            program.Dispose();
    }
}
