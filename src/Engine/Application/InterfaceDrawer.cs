/*
 * Copies the interface's picture into a texture and draws it over the framebuffer in squares of 64
 * pixels, sorted by whether they are empty, partly filled or opaque. Update comes first: it
 * fetches the picture, sorts the changed squares anew, rebuilds the triangles and uploads the
 * changed pixels. Then either Draw lays everything over a fresh picture, or DrawChanges repairs
 * only the changed boxes of a window that has kept its last one. Both rely on the texture, the
 * corners and the list of changes that the last Update left. All of it needs the OpenGL context to
 * be current.
 */
using System.Numerics;
using Silk.NET.OpenGL;
using SkiaSharp;

namespace Engine;

/// <summary>
/// Lays the interface over whatever the framebuffer holds. The interface is drawn by the processor, and only where it has changed: that
/// looks the same with every graphics driver, and is several times as fast as OpenGL where there is no graphics card.
/// </summary>
public sealed unsafe class InterfaceDrawer : IDisposable
{
    const string Corners = """
        #version 330 core
        layout(location = 0) in vec2 place;
        void main() { gl_Position = vec4(place, 0.0, 1.0); }
        """;
    /// <summary>
    /// Takes exactly one texel for each pixel, without filtering. The picture's first row is the
    /// top one while OpenGL counts from the bottom: at a height of 600, the lowest pixel reads row
    /// 599.
    /// </summary>
    const string Pixels = """
        #version 330 core
        uniform sampler2D picture;
        out vec4 colour;
        void main() { colour = texelFetch(picture, ivec2(gl_FragCoord.x, textureSize(picture, 0).y - 1 - int(gl_FragCoord.y)), 0); }
        """;

    /// <summary>
    /// Most of the picture is empty while a room is shown: such squares are left out. Nothing can be seen below those that are full.
    /// </summary>
    const int Square = 64;

    /// <summary>
    /// None means that all pixels are zero, Full that all have an alpha of 255, and Some is
    /// everything else. Squares with None get no triangles.
    /// </summary>
    enum Filling : byte
    {
        None,
        Some,
        Full,
    }

    readonly GL gl;
    readonly uint program,
        vertices,
        buffer;
    /// <summary>
    /// Corners of the full squares first, then of the partly filled ones; fullCorners is where the
    /// second group starts. The buffer holds the same list.
    /// </summary>
    readonly List<Vector2> corners = [];
    int fullCorners;
    Filling[] filled = [];
    /// <summary>
    /// The order in which Skia lays out its pixels on this platform, so that they can be uploaded
    /// as they are.
    /// </summary>
    readonly PixelFormat order = SKImageInfo.PlatformColorType == SKColorType.Bgra8888 ? PixelFormat.Bgra : PixelFormat.Rgba;
    uint texture;
    (int Width, int Height) madeFor;
    /// <summary>
    /// From the last Update, kept for DrawChanges.
    /// </summary>
    IReadOnlyList<Box> changes = [];

    public InterfaceDrawer(GL gl)
    {
        this.gl = gl;
        vertices = gl.GenVertexArray();
        buffer = gl.GenBuffer();
        gl.BindVertexArray(vertices);
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, buffer);
        // Two floats a corner, closely packed. The call records the buffer bound at that moment,
        // so the binding has to come before it.
        gl.VertexAttribPointer(0, 2, VertexAttribPointerType.Float, false, 0, (void*)0);
        gl.EnableVertexAttribArray(0);
        gl.BindVertexArray(0);
        program = gl.CreateProgram();
        Add(ShaderType.VertexShader, Corners);
        Add(ShaderType.FragmentShader, Pixels);
        gl.LinkProgram(program);
        // A shader that did not compile makes linking fail as well, so this one check covers both.
        if (gl.GetProgram(program, ProgramPropertyARB.LinkStatus) == 0)
            throw new StartFailed(
                $"Arayüz bu OpenGL sürücüsüyle çizilemiyor: {gl.GetProgramInfoLog(program)}",
                $"The interface cannot be drawn with this OpenGL driver: {gl.GetProgramInfoLog(program)}"
            );
    }

    void Add(ShaderType kind, string text)
    {
        var shader = gl.CreateShader(kind);
        gl.ShaderSource(shader, text);
        gl.CompileShader(shader);
        gl.AttachShader(program, shader);
        // Only marks the shader: it lives on while it is attached and goes with the program.
        gl.DeleteShader(shader);
    }

    /// <summary>Brings the interface up to date; false when it looks as it did before.</summary>
    public bool Update(Interface ui)
    {
        var picture = ui.Draw();
        changes = picture.Changes;
        // Without a texture nothing has been uploaded yet, so the first call goes on even if no
        // change is reported.
        if (changes.Count == 0 && texture != 0)
            return false;
        gl.ActiveTexture(TextureUnit.Texture0);
        // Has to run before Take, which overwrites the texture and madeFor that tell here whether
        // the whole picture must be read.
        FindFilled(
            picture,
            texture == 0 || madeFor != (picture.Width, picture.Height) ? [new Box(0, 0, picture.Width, picture.Height)] : changes
        );
        Take(picture);
        return true;
    }

    void FindFilled(InterfacePicture picture, IReadOnlyList<Box> changes)
    {
        // Rounded up, so that a remainder gets a square too: a width of 800 gives 13 columns, the
        // last with 32 pixels.
        var (across, down) = ((picture.Width + Square - 1) / Square, (picture.Height + Square - 1) / Square);
        if (filled.Length != across * down)
            filled = new Filling[across * down];
        // Each square that a box touches is read again as a whole. Right and Bottom are exclusive:
        // a box from 60 to 70 touches columns 0 and 1, one from 0 to 64 only column 0.
        foreach (var box in changes)
            for (var y = (int)box.Top / Square; y < down && y * Square < box.Bottom; y++)
            for (var x = (int)box.Left / Square; x < across && x * Square < box.Right; x++)
                filled[y * across + x] = FillingOf(picture, x * Square, y * Square);

        // Built anew from all squares, since one changed square can split or join a run of its
        // neighbours.
        corners.Clear();
        AddCorners(picture, across, down, Filling.Full);
        fullCorners = corners.Count;
        AddCorners(picture, across, down, Filling.Some);
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, buffer);
        gl.BufferData<Vector2>(
            BufferTargetARB.ArrayBuffer,
            System.Runtime.InteropServices.CollectionsMarshal.AsSpan(corners),
            BufferUsageARB.DynamicDraw
        );
    }

    /// <summary>
    /// Joins neighbours of the same kind in a row into one rectangle: columns 2 to 4 become one
    /// from 128 to 320, with 6 corners instead of 18.
    /// </summary>
    void AddCorners(InterfacePicture picture, int across, int down, Filling wanted)
    {
        for (var y = 0; y < down; y++)
        for (var x = 0; x < across; x++)
        {
            if (filled[y * across + x] != wanted)
                continue;
            var start = x;
            while (x + 1 < across && filled[y * across + x + 1] == wanted)
                x++;
            // The last column or row may reach beyond the picture, such as 832 of 800 pixels; that
            // lies outside the clip space and OpenGL cuts it off.
            AddCorners(new Vector2(start, y) * Square, new Vector2(x + 1, y + 1) * Square, new Vector2(picture.Width, picture.Height));
        }
    }

    /// <summary>
    /// Stops at the first row that proves a mixture. While full holds, all rows so far were opaque;
    /// after an empty first row it is false, and any pixel that is not zero then means Some.
    /// </summary>
    static Filling FillingOf(InterfacePicture picture, int left, int top)
    {
        var width = Math.Min(Square, picture.Width - left);
        var full = true;
        for (var y = top; y < Math.Min(top + Square, picture.Height); y++)
        {
            var row = new ReadOnlySpan<uint>((void*)(picture.Pixels + y * picture.RowBytes + left * 4), width);
            if (full && IsFull(row))
                continue;
            // The rows above were full.
            if (full && y > top || row.ContainsAnyExcept(0u))
                return Filling.Some;
            full = false;
        }
        return full ? Filling.Full : Filling.None;
    }

    static bool IsFull(ReadOnlySpan<uint> row)
    {
        // The alpha is the highest byte of a pixel in both RGBA and BGRA order, read as a
        // little-endian number.
        const uint opaque = 0xFF000000;
        var least = new Vector<uint>(opaque);
        var i = 0;
        // The AND keeps an alpha bit only if all pixels have it, so a single alpha of 0xFE shows
        // in the result. The colours drop out, as the start value has no bits there.
        for (; i <= row.Length - Vector<uint>.Count; i += Vector<uint>.Count)
            least &= new Vector<uint>(row[i..]);
        if (least != new Vector<uint>(opaque))
            return false;
        // The rest that does not fill a vector. A pixel is below this value exactly when its alpha
        // is under 255.
        for (; i < row.Length; i++)
            if (row[i] < opaque)
                return false;
        return true;
    }

    void AddCorners(Vector2 first, Vector2 last, Vector2 size)
    {
        // From pixels to the clip space of -1 to 1: at a width of 800, x = 64 becomes -0.84.
        var (a, b) = (first / size * 2 - Vector2.One, last / size * 2 - Vector2.One);
        // OpenGL counts upwards.
        corners.AddRange([new(a.X, -a.Y), new(b.X, -a.Y), new(a.X, -b.Y), new(a.X, -b.Y), new(b.X, -a.Y), new(b.X, -b.Y)]);
    }

    /// <summary>Lays the interface over the window's picture.</summary>
    public void Draw(Vector2 size)
    {
        Prepare(size);
        // A scissor left on from elsewhere would cut the interface off; Prepare does not touch it.
        gl.Disable(EnableCap.ScissorTest);
        DrawSquares();
        Leave();
    }

    /// <summary>Draws only where the interface has changed, over a window that still shows the last picture.</summary>
    /// <param name="below">Draws what lies below, as far as the window lets it.</param>
    /// <param name="more">Where only that has changed.</param>
    internal void DrawChanges(Vector2 size, Action? below, Box more = default)
    {
        foreach (var box in more.IsEmpty ? changes : [.. changes, more])
        {
            // The scene may have been at work on a picture of its own.
            gl.BindFramebuffer(FramebufferTarget.Framebuffer, 0);
            gl.Enable(EnableCap.ScissorTest);
            // OpenGL measures from the lower edge: at a height of 600, a box from 100 to 150
            // starts at 450.
            gl.Scissor((int)box.Left, (int)(size.Y - box.Bottom), (uint)(box.Right - box.Left), (uint)(box.Bottom - box.Top));
            // Partly filled squares are blended, so the old pixels must go first or they would
            // shine through. Full squares overwrite them anyway, which saves drawing the scene
            // there.
            if (!IsCovered(box))
            {
                gl.ColorMask(true, true, true, true);
                gl.ClearColor(Palette.Ground.R, Palette.Ground.G, Palette.Ground.B, 1);
                gl.Clear(ClearBufferMask.ColorBufferBit);
                below?.Invoke();
            }
            // Inside the loop because what is drawn below may change the OpenGL state.
            Prepare(size);
            DrawSquares();
            Leave();
        }
        gl.Disable(EnableCap.ScissorTest);
    }

    /// <summary>Whether nothing can be seen below the interface there.</summary>
    bool IsCovered(Box box)
    {
        // The same number of columns as in FindFilled, or the index would hit other squares. The
        // box must lie within the picture, since nothing here limits it.
        var across = (madeFor.Width + Square - 1) / Square;
        for (var y = (int)box.Top / Square; y * Square < box.Bottom; y++)
        for (var x = (int)box.Left / Square; x * Square < box.Right; x++)
            if (filled[y * across + x] != Filling.Full)
                return false;
        return true;
    }

    /// <summary>
    /// Full squares need no blending and are cheaper without it. The squares do not overlap, so the
    /// order of the two groups does not show.
    /// </summary>
    void DrawSquares()
    {
        gl.Disable(EnableCap.Blend);
        if (fullCorners > 0)
            gl.DrawArrays(PrimitiveType.Triangles, 0, (uint)fullCorners);
        gl.Enable(EnableCap.Blend);
        if (corners.Count > fullCorners)
            gl.DrawArrays(PrimitiveType.Triangles, fullCorners, (uint)(corners.Count - fullCorners));
    }

    /// <summary>
    /// Sets all the state the squares need except the scissor, which belongs to the callers,
    /// because the scene draws with the same context.
    /// </summary>
    void Prepare(Vector2 size)
    {
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, 0);
        gl.Viewport(0, 0, (uint)size.X, (uint)size.Y);
        gl.Disable(EnableCap.DepthTest);
        gl.Disable(EnableCap.StencilTest);
        gl.Disable(EnableCap.CullFace);
        gl.Disable(EnableCap.FramebufferSrgb);
        gl.ColorMask(true, true, true, true);
        gl.Enable(EnableCap.Blend);
        gl.BlendEquation(BlendEquationModeEXT.FuncAdd);
        // For colours already multiplied by their alpha: the source is added as it is, and what
        // lies below is weakened by the rest.
        gl.BlendFunc(BlendingFactor.One, BlendingFactor.OneMinusSrcAlpha);
        gl.UseProgram(program);
        gl.BindVertexArray(vertices);
        gl.ActiveTexture(TextureUnit.Texture0);
        // A sampler object bound here would override the texture's own filters.
        gl.BindSampler(0, 0);
        gl.BindTexture(TextureTarget.Texture2D, texture);
    }

    void Leave()
    {
        gl.BindVertexArray(0);
        gl.BindTexture(TextureTarget.Texture2D, 0);
        gl.Disable(EnableCap.Blend);
    }

    void Take(InterfacePicture picture)
    {
        // With a buffer bound here, OpenGL would take the pixel pointers below for offsets into
        // it.
        gl.BindBuffer(BufferTargetARB.PixelUnpackBuffer, 0);
        gl.PixelStore(PixelStoreParameter.UnpackAlignment, 4);
        if (texture == 0 || madeFor != (picture.Width, picture.Height))
        {
            if (texture != 0)
                gl.DeleteTexture(texture);
            madeFor = (picture.Width, picture.Height);
            texture = gl.GenTexture();
            gl.BindTexture(TextureTarget.Texture2D, texture);
            gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMinFilter, (int)TextureMinFilter.Nearest);
            gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMagFilter, (int)TextureMagFilter.Nearest);
            gl.TexImage2D(
                TextureTarget.Texture2D,
                0,
                (int)InternalFormat.Rgba8,
                (uint)picture.Width,
                (uint)picture.Height,
                0,
                order,
                PixelType.UnsignedByte,
                (void*)picture.Pixels
            );
            return;
        }
        gl.BindTexture(TextureTarget.Texture2D, texture);
        // Makes OpenGL step by whole rows of the picture, although only a box's width is copied
        // from each. Set back below, since it would garble later uploads by others.
        gl.PixelStore(PixelStoreParameter.UnpackRowLength, picture.RowBytes / 4);
        foreach (var box in picture.Changes)
        {
            int x = (int)box.Left,
                y = (int)box.Top;
            gl.TexSubImage2D(
                TextureTarget.Texture2D,
                0,
                x,
                y,
                (uint)(box.Right - x),
                (uint)(box.Bottom - y),
                order,
                PixelType.UnsignedByte,
                (void*)(picture.Pixels + y * picture.RowBytes + x * 4)
            );
        }
        gl.PixelStore(PixelStoreParameter.UnpackRowLength, 0);
    }

    public void Dispose()
    {
        if (texture != 0)
            gl.DeleteTexture(texture);
        gl.DeleteBuffer(buffer);
        gl.DeleteVertexArray(vertices);
        gl.DeleteProgram(program);
    }
}
