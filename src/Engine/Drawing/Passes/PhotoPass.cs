/*
 * Shows a camera's background photo on chosen surfaces and lays its masked parts over the finished
 * picture. For surfaces, Begin chooses the photo, then Use binds it and SetEdges gives each
 * surface's outline; DrawFront works by itself and asks for the photo again. Both cut the photo by
 * SeenPart, so the two line up on screen. Take copies a mask into a texture when its version has
 * changed, sending only the changed rectangle after the first time. Sweep deletes the textures of
 * masks that have been collected, and must be called for that to happen before Dispose.
 */
using System.Numerics;
using Silk.NET.OpenGL;

namespace Engine;

/// <summary>
/// Joins a scene and a photo: surfaces on which the photo is seen instead of their materials, so that others can stand before them and
/// throw shadows on them, and the parts of the photo that lie in front of everything.
/// </summary>
sealed class PhotoPass : IDisposable
{
    /// <summary>
    /// The first three vectors of place move the position to the world, the next three turn the
    /// normal. The value in before is the place in the light volume, 0 to 1 from corner to corner,
    /// taken a little off the surface along its normal.
    /// </summary>
    const string Vertex =
        FrameData.Glsl
        + """
            layout(location = 0) in vec3 position;
            layout(location = 3) in vec2 uv;
            uniform vec4 place[8];
            layout(location = 1) in vec4 normal;
            out vec2 spot;
            out vec2 own;
            out vec3 before;
            void main()
            {
                vec4 p = vec4(position, 1.0);
                spot = uv;
                own = position.xy;
                vec3 at = vec3(dot(place[0], p), dot(place[1], p), dot(place[2], p));
                vec3 up = normalize(vec3(dot(place[3].xyz, normal.xyz), dot(place[4].xyz, normal.xyz), dot(place[5].xyz, normal.xyz)));
                before = (at + up * volumeCorner.w - volumeCorner.xyz) * volumeSize.xyz;
                gl_Position = toClip * vec4(at, 1.0);
            }
            """;

    /// <summary>The opacity marks the photo: it is no surface of its own that could darken another corner of it.</summary>
    const string Fragment =
        FrameData.Glsl
        + PictureStore.Glsl
        + PictureShaders.LightFor
        + """
            in vec2 spot;
            in vec2 own;
            in vec3 before;
            uniform sampler2D picture;
            uniform sampler3D shade;
            uniform vec4 photo;
            uniform vec4 edges;
            uniform float lines;
            out vec4 result;
            void main()
            {
                vec2 p = gl_FragCoord.xy * pixel.xy - 0.5;
                vec3 shown = texture(picture, 0.5 + p * vec2(photo.x, -photo.y)).rgb;
                if (lines > 0.0)
                {
                    vec2 fine = fwidth(spot);
                    vec2 away = abs(fract(spot / lines + 0.5) - 0.5) * lines / fine;
                    // Far away they would run together.
                    vec2 clear = clamp(lines / (6.0 * fine) - 0.5, 0.0, 1.0);
                    vec2 line = clamp(1.1 - away, 0.0, 1.0) * clear, shade = clamp(2.1 - away, 0.0, 1.0) * clear;
                    shown = mix(shown, vec3(0.0), 0.22 * max(shade.x, shade.y));
                    shown = mix(shown, vec3(1.0), 0.7 * max(line.x, line.y));
                    vec2 rim = min(own - edges.xy, edges.zw - own) / fwidth(own);
                    float nearest = min(rim.x, rim.y);
                    shown = mix(shown, vec3(1.0), clamp(3.2 - nearest, 0.0, 1.0));
                    shown = mix(shown, vec3(0.17, 0.54, 0.39), clamp(2.0 - nearest, 0.0, 1.0));
                }
                result = vec4(lightFor(amounts(vec4(shown, 1.0)).rgb * texture(shade, before).rgb), 2.0);
            }
            """;

    /// <summary>
    /// The minus turns the picture over, since the photo's first row is its top while the screen
    /// counts from below. With a seen part of 0.5 across, the screen's 0 to 1 reads 0.25 to 0.75 of
    /// the photo.
    /// </summary>
    const string Overlay = """
        in vec2 spot;
        uniform sampler2D picture;
        uniform sampler2D mask;
        uniform vec4 photo;
        out vec4 result;
        void main()
        {
            vec2 p = 0.5 + (spot - 0.5) * vec2(photo.x, -photo.y);
            float shown = texture(mask, p).r;
            if (shown == 0.0) discard;
            result = vec4(texture(picture, p).rgb, shown);
        }
        """;

    /// <summary>
    /// Holds no reference to its mask: the list in held would then keep the mask alive and Sweep
    /// would never free it. The size is kept so that Free can work after the mask is gone.
    /// </summary>
    sealed class GpuMask
    {
        public uint Name;
        public int Width,
            Height,
            Version;
    }

    readonly GL gl;
    readonly PictureStore pictures;
    readonly Darkroom darkroom;
    readonly ShaderProgram surface,
        overlay;
    /// <summary>
    /// Finds the texture of a mask without keeping the mask alive.
    /// </summary>
    readonly System.Runtime.CompilerServices.ConditionalWeakTable<PictureMask, GpuMask> known = [];
    /// <summary>
    /// The same textures again, in a list that owns them: when a mask is collected its entry in the
    /// table is lost, and this is where its texture's name can still be found.
    /// </summary>
    readonly List<(WeakReference<PictureMask> Key, GpuMask Mask)> held = [];

    public PhotoPass(GL gl, PictureStore pictures, Darkroom darkroom)
    {
        (this.gl, this.pictures, this.darkroom) = (gl, pictures, darkroom);
        surface = new ShaderProgram(gl, "photo on surfaces", Vertex, Fragment, "picture", "shade");
        // Take and DrawFront bind the picture to unit 0 and the mask to unit 1, in the order of
        // these names.
        overlay = new ShaderProgram(gl, "photo in front", PictureShaders.Vertex, Overlay, "picture", "mask");
    }

    /// <summary>The photo that is seen on surfaces now; absent while they show their materials.</summary>
    public GpuPicture? Shown { get; private set; }

    /// <summary>Draws surfaces that show the photo; begun with <see cref="Use"/>.</summary>
    public ShaderProgram Surface => surface;

    /// <summary>
    /// Set by Begin together with Shown and passed to the shader by Use; x and y are the seen part
    /// of the photo.
    /// </summary>
    Vector4 cut;
    float lines;

    /// <summary>How a photo fills a view of this shape: the parts of its width and height that are seen.</summary>
    public static Vector2 SeenPart(Texture photo, float aspect)
    {
        // The view's shape over the photo's. A view twice as wide as high with a square photo
        // gives 2, so the full width and the middle half of the height are seen; a shape of 0.5
        // gives half the width and the full height.
        var shape = aspect * photo.Height / photo.Width;
        return new Vector2(Math.Min(1, shape), Math.Min(1, 1 / shape));
    }

    /// <summary>Makes ready what a camera has behind everything. Until its photo has been unpacked there is none.</summary>
    public void Begin(Camera? camera, float aspect, int height)
    {
        // Reset first, so that each early return leaves no photo from another camera behind.
        Shown = null;
        if (camera is not { BackgroundPicture: { } photo })
            return;
        var part = SeenPart(photo, aspect);
        // The longer side that the whole photo needs for its seen part to fill the view pixel for
        // pixel: a height of 600, an aspect of 2 and a part of 1 by 0.5 ask for 1200.
        var wanted = Math.Max(height / part.Y, height * aspect / part.X);
        var picture = pictures.Photo(photo, wanted);
        if (!picture.Arrived)
            return;
        (Shown, cut, lines) = (picture, new Vector4(part, 0, 0), camera.BackgroundLines);
    }

    /// <summary>
    /// Only to be called while Shown is not null.
    /// </summary>
    public void Use()
    {
        surface.Use();
        Bind(0, Shown!.Name);
        surface.Set("photo", cut);
        surface.Set("lines", lines);
    }

    /// <summary>
    /// In the mesh's own coordinates, since the shader compares them with the untransformed
    /// position. They matter only while lines is above 0, where the rim is drawn.
    /// </summary>
    public void SetEdges(in Bounds bounds) => surface.Set("edges", new Vector4(bounds.Min.X, bounds.Min.Y, bounds.Max.X, bounds.Max.Y));

    /// <summary>Lays the painted parts of the photo over the finished picture.</summary>
    public void DrawFront(Camera camera, Vector4 rect, uint target)
    {
        if (camera is not { BackgroundPicture: { } photo, ForegroundMask: { } mask })
            return;
        var aspect = rect.Z / rect.W;
        var part = SeenPart(photo, aspect);
        var picture = pictures.Photo(photo, Math.Max(rect.W / part.Y, rect.Z / part.X));
        if (!picture.Arrived)
            return;
        // Comes after the check above, so that changes to the mask are not marked as taken by a
        // frame that does not show them.
        Take(mask, out var own);
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, target);
        gl.Viewport((int)rect.X, (int)rect.Y, (uint)rect.Z, (uint)rect.W);
        gl.Disable(EnableCap.DepthTest);
        gl.Enable(EnableCap.Blend);
        gl.BlendEquation(BlendEquationModeEXT.FuncAdd);
        gl.BlendFuncSeparate(BlendingFactor.SrcAlpha, BlendingFactor.OneMinusSrcAlpha, BlendingFactor.One, BlendingFactor.OneMinusSrcAlpha);
        // Unit 0 is bound last and so stays the active one.
        Bind(1, own.Name);
        Bind(0, picture.Name);
        overlay.Use();
        overlay.Set("photo", new Vector4(part, 0, 0));
        darkroom.DrawAll();
        gl.Disable(EnableCap.Blend);
        gl.Enable(EnableCap.DepthTest);
    }

    /// <summary>
    /// The part of the window, in whole pixels from its upper left, where a mask has been painted since it was last shown.
    /// </summary>
    public Box Painted(Camera camera, Vector4 rect, float windowHeight)
    {
        // A fresh rectangle whose right end is 0 counts as empty, and the result is then an empty
        // box.
        if (camera is not { BackgroundPicture: { } photo, ForegroundMask: { Fresh: { Right: > 0 } fresh } mask })
            return default;
        var part = SeenPart(photo, rect.Z / rect.W);
        // The reverse of the shader's mapping: with a mask 1000 wide and a seen part of 0.5, mask
        // pixel 250 gives (0.25 - 0.5) / 0.5 + 0.5 = 0, the view's left edge.
        float X(float at) => rect.X + ((at / mask.Width - 0.5f) / part.X + 0.5f) * rect.Z;
        // The view counts from below and the result from above: in a window 800 high, a view at
        // 100 with height 600 has its upper edge at 100.
        float Y(float at) => windowHeight - rect.Y - rect.W + ((at / mask.Height - 0.5f) / part.Y + 0.5f) * rect.W;
        var all = new Box(rect.X, windowHeight - rect.Y - rect.W, rect.X + rect.Z, windowHeight - rect.Y);
        // Rounded outwards and widened by two pixels, since linear filtering spreads a changed
        // mask pixel over its neighbours.
        return new Box(
            MathF.Floor(X(fresh.Left)) - 2,
            MathF.Floor(Y(fresh.Top)) - 2,
            MathF.Ceiling(X(fresh.Right)) + 2,
            MathF.Ceiling(Y(fresh.Bottom)) + 2
        ).Within(all);
    }

    unsafe void Take(PictureMask mask, out GpuMask own)
    {
        if (!known.TryGetValue(mask, out own!))
        {
            known.Add(
                mask,
                own = new GpuMask
                {
                    Name = gl.GenTexture(),
                    Width = mask.Width,
                    Height = mask.Height,
                    Version = -1,
                }
            );
            held.Add((new WeakReference<PictureMask>(mask), own));
            // One byte a pixel, as in the R8 texture. The collector cannot see this memory, and
            // learns here that dropping a mask is worth more than its small object. A size of 0
            // would throw.
            GC.AddMemoryPressure(own.Width * own.Height);
        }
        if (own.Version == mask.Version)
            return;
        Bind(1, own.Name);
        // Rows lie one after another without padding; by default GL would take each to start at a
        // multiple of 4 bytes, and read a row of 5 as 8.
        gl.PixelStore(PixelStoreParameter.UnpackAlignment, 1);
        fixed (byte* from = mask.Opacity)
        {
            // The first time the whole mask is sent, whatever Fresh says, as the texture has no
            // storage yet.
            if (own.Version < 0)
            {
                gl.TexImage2D(
                    TextureTarget.Texture2D,
                    0,
                    (int)InternalFormat.R8,
                    (uint)mask.Width,
                    (uint)mask.Height,
                    0,
                    PixelFormat.Red,
                    PixelType.UnsignedByte,
                    from
                );
                foreach (var name in (TextureParameterName[])[TextureParameterName.TextureMinFilter, TextureParameterName.TextureMagFilter])
                    gl.TexParameter(TextureTarget.Texture2D, name, (int)TextureMinFilter.Linear);
                foreach (var name in (TextureParameterName[])[TextureParameterName.TextureWrapS, TextureParameterName.TextureWrapT])
                    gl.TexParameter(TextureTarget.Texture2D, name, (int)TextureWrapMode.ClampToEdge);
            }
            else
            {
                var (left, top, right, bottom) = mask.Fresh;
                // Tells GL how far apart the rows are in memory, as only a part of each is read.
                // In a mask 100 wide, left 10 and top 2 start at byte 210.
                gl.PixelStore(PixelStoreParameter.UnpackRowLength, mask.Width);
                gl.TexSubImage2D(
                    TextureTarget.Texture2D,
                    0,
                    left,
                    top,
                    (uint)(right - left),
                    (uint)(bottom - top),
                    PixelFormat.Red,
                    PixelType.UnsignedByte,
                    from + (long)top * mask.Width + left
                );
                // These settings belong to the whole context, so later uploads elsewhere would be
                // read wrongly if they stayed.
                gl.PixelStore(PixelStoreParameter.UnpackRowLength, 0);
            }
        }
        gl.PixelStore(PixelStoreParameter.UnpackAlignment, 4);
        own.Version = mask.Version;
        mask.Taken();
    }

    /// <summary>Frees what belongs to masks that are gone.</summary>
    public void Sweep()
    {
        // Backwards, so that removing an entry does not move those still to be looked at.
        for (var i = held.Count - 1; i >= 0; i--)
        {
            if (held[i].Key.TryGetTarget(out _))
                continue;
            Free(held[i].Mask);
            held.RemoveAt(i);
        }
    }

    void Free(GpuMask mask)
    {
        gl.DeleteTexture(mask.Name);
        // Has to be the amount that Take added, or the collector's count would drift.
        GC.RemoveMemoryPressure(mask.Width * mask.Height);
    }

    void Bind(int unit, uint texture)
    {
        gl.ActiveTexture(TextureUnit.Texture0 + unit);
        gl.BindTexture(TextureTarget.Texture2D, texture);
    }

    public void Dispose()
    {
        // Deletes the textures of living masks too, so the pass cannot draw afterwards.
        foreach (var (_, mask) in held)
            Free(mask);
        surface.Dispose();
        overlay.Dispose();
    }
}
