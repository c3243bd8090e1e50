/*
 * Turns the light and depth held by a ViewPicture into finished colours, in passes that each fill
 * a frame with one triangle. Develop draws the dark corners, then the glow, and Expose combines
 * both with the light; Show later puts the result on the screen. DevelopPart instead renews a
 * piece of a kept picture. The passes share their state through the ViewPicture: Develop sets
 * IsQuick first, because the cell size, the programs and the frames depend on it, and Show reads
 * what Develop left. The public passes switch the depth test off and leave it on.
 */
using System.Numerics;
using Silk.NET.OpenGL;

namespace Engine;

/// <summary>
/// Develops the light that a camera caught into the picture on the screen: ambient occlusion, bloom, tone mapping, antialiasing.
/// </summary>
sealed class Darkroom : IDisposable
{
    readonly GL gl;
    /// <summary>
    /// Has no attributes, as the shaders get no vertex data. The core profile of OpenGL still wants
    /// a vertex array bound for drawing.
    /// </summary>
    readonly uint noVertices;
    readonly ShaderProgram corners,
        quickCorners,
        smooth,
        bright,
        blur,
        show,
        showRough;
    /// <summary>
    /// One place for each mix of the four switches of Developer, filled when that mix is first
    /// needed.
    /// </summary>
    readonly ShaderProgram?[] developers = new ShaderProgram?[16];
    ShaderProgram? photoCorners,
        quickPhotoCorners,
        showSharp,
        showRoughSharp,
        changeSmooth,
        changeRough;

    public Darkroom(GL gl)
    {
        this.gl = gl;
        noVertices = gl.GenVertexArray();
        corners = new ShaderProgram(gl, "corners", PictureShaders.Vertex, PictureShaders.Corners, "depth");
        quickCorners = new ShaderProgram(gl, "quick corners", PictureShaders.Vertex, "#define QUICK\n" + PictureShaders.Corners, "depth");
        smooth = new ShaderProgram(gl, "smooth corners", PictureShaders.Vertex, PictureShaders.Smooth, "corners");
        bright = new ShaderProgram(gl, "bright", PictureShaders.Vertex, PictureShaders.Bright, "light");
        blur = new ShaderProgram(gl, "blur", PictureShaders.Vertex, PictureShaders.Blur, "glow");
        // Compiles the plain variant ahead, so that the first still picture need not wait for it.
        Developer(false, false, false, false);
        show = MakeShow("");
        showRough = MakeShow("#define ROUGH\n");
    }

    ShaderProgram MakeShow(string choice) => new(gl, "show", PictureShaders.Vertex, choice + PictureShaders.Show, "picture");

    /// <summary>
    /// The names stand in the order of the texture units that DevelopPart binds, 0 to 4. Change
    /// both together.
    /// </summary>
    ShaderProgram MakeChange(string choice) =>
        new(gl, "change", PictureShaders.Vertex, choice + PictureShaders.Change, "kept", "news", "before", "depth", "depthBefore");

    /// <summary>
    /// The switches are the bits of the index: moving and graded alone give 1 + 4 = 5. The names at
    /// the end follow the units 0 to 3 that Expose binds.
    /// </summary>
    ShaderProgram Developer(bool moving, bool photo, bool graded, bool edges) =>
        developers[(moving ? 1 : 0) + (photo ? 2 : 0) + (graded ? 4 : 0) + (edges ? 8 : 0)] ??= new(
            gl,
            "develop",
            PictureShaders.Vertex,
            (moving ? "#define MOVING\n" : "")
                + (photo ? "#define PHOTO\n" : "")
                + (graded ? "#define GRADED\n" : "")
                + (edges ? "#define EDGES\n" : "")
                + PictureShaders.Develop,
            "light",
            "depth",
            "corners",
            "glow"
        );

    ShaderProgram MakePhotoCorners(string choice) =>
        new(gl, "corners beside a photo", PictureShaders.Vertex, "#define PHOTO\n" + choice + PictureShaders.Corners, "depth", "light");

    // Up to here a moving picture is enlarged enough to soften the steps along its edges.
    const float Enlarged = 0.75f;

    /// <summary>Lays the light that was drawn last over the finished picture, as one layer among equals.</summary>
    /// <param name="moving">The picture is on its own and soon replaced: one with few colours is shown much faster.</param>
    /// <param name="photo">A photo is seen on some surfaces.</param>
    public void Develop(Camera camera, ViewPicture view, in Viewpoint from, bool moving = false, bool photo = false, Vector3? white = null)
    {
        // Comes before all else, since the passes cover the whole frame and have no depth of their
        // own to be tested.
        gl.Disable(EnableCap.DepthTest);
        view.IsQuick = moving && view.Samples == 0;
        var smooths = view.IsQuick && view.Part.X > Enlarged;
        DrawCorners(
            view,
            from,
            (view.IsQuick, photo) switch
            {
                (false, false) => corners,
                (true, false) => quickCorners,
                (false, true) => photoCorners ??= MakePhotoCorners(""),
                _ => quickPhotoCorners ??= MakePhotoCorners("#define QUICK\n"),
            }
        );
        // In motion, nobody sees that every other glow is one picture late.
        view.GlowsAnew = camera.Bloom && view.IsQuick && !view.GlowsAnew;
        // A still picture has just set GlowsAnew to false, so its glow is drawn by the second
        // condition, and the first quick picture after it starts with a fresh glow as well.
        if (camera.Bloom && (view.GlowsAnew || !view.IsQuick))
            DrawGlow(view);

        if (view.Layers > 0)
        {
            gl.Enable(EnableCap.Blend);
            gl.BlendEquation(BlendEquationModeEXT.FuncAdd);
            // Gives each layer the same weight. With three layers there already, the new one
            // counts 1/4 and the old ones keep 3/4, which is 1/4 each. The first layer is drawn
            // without this and replaces what was in the frame.
            gl.BlendColor(0, 0, 0, 1f / (view.Layers + 1));
            gl.BlendFunc(BlendingFactor.ConstantAlpha, BlendingFactor.OneMinusConstantAlpha);
        }
        // A quick picture ends up in QuickSmooth either way: at a part of 0.8 it goes to
        // QuickFrame first and is smoothed below, at 0.7 it goes there directly.
        Expose(
            camera,
            view,
            from,
            white,
            !view.IsQuick ? view.FinishedFrame
                : smooths ? view.QuickFrame
                : view.QuickSmoothFrame,
            photo
        );
        gl.Disable(EnableCap.Blend);
        if (smooths)
        {
            // The private Show sets no viewport, so this runs at the drawn size that Expose has
            // left. Blending is off by now, or the smoothed picture would mix with the one before.
            gl.BindFramebuffer(FramebufferTarget.Framebuffer, view.QuickSmoothFrame);
            Show(view, view.Quick, rough: true, sharpness: 0);
        }
        gl.Enable(EnableCap.DepthTest);
        // Counted only now, because the blend weight and the corners' "turn" above need the number
        // of earlier layers.
        view.Layers++;
        // Only a single layer without samples is shown with the ROUGH program; from the second
        // layer on, Show takes the plain one.
        view.IsRough = view.Layers == 1 && view.Samples == 0;
    }

    /// <summary>Turns the light that was drawn last into colours.</summary>
    void Expose(Camera camera, ViewPicture view, in Viewpoint from, Vector3? white, uint frame, bool photo = false)
    {
        // Relies on the corners, and with bloom on the glow, having been drawn for this light
        // before. Whether the result replaces or blends is up to the caller's blend state.
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, frame);
        gl.Viewport(0, 0, (uint)view.DrawnWidth, (uint)view.DrawnHeight);
        Bind(0, view.Light);
        Bind(1, view.Depth);
        Bind(2, view.Corners);
        Bind(3, view.Glow);
        var develop = Developer(view.IsQuick, photo, camera.Grading.Blend > 0, camera.EdgeView);
        develop.Use();
        SetLens(develop, from);
        develop.Set("part", view.Part);
        // The picture's size in corner cells, not rounded: 1001 pixels with cells of 2 give 500.5,
        // while DrawCorners draws 501.
        develop.Set("cells", new Vector2(view.DrawnWidth, view.DrawnHeight) / CellOf(view));
        develop.Set("grading", new Vector4(camera.Grading.Blend, camera.Grading.Exposure, 0, 0));
        // The reciprocal is sent, so no channel of a given white may be zero. Without one the
        // factor is 1 and the knee comes from Tones.
        develop.Set("white", new Vector4(Vector3.One / (white ?? Vector3.One), white is null ? Tones.Knee : 0.85f));
        // With bloom off, DrawGlow does not run and the bound glow texture may be from an earlier
        // picture; the zero tells the shader so.
        develop.Set("glowing", camera.Bloom ? 0.12f : 0f);
        // The lower opacity counts, so this is below 1 as soon as either background colour is.
        develop.Set("ground", Math.Min(camera.BackgroundAbove.A, camera.BackgroundBelow.A));
        DrawAll();
    }

    /// <summary>Makes the last picture anew, on its own, for comparing others with it.</summary>
    public void ExposeAgain(Camera camera, ViewPicture view, in Viewpoint from, Vector3? white)
    {
        // Goes to QuickFrame, so that the layers gathered in FinishedFrame stay as they are.
        // Corners and glow are taken as the last passes left them.
        gl.Disable(EnableCap.DepthTest);
        Expose(camera, view, from, white, view.QuickFrame);
        gl.Enable(EnableCap.DepthTest);
    }

    /// <summary>Changes the kept picture by what is new in a part of the light.</summary>
    public void DevelopPart(Camera camera, ViewPicture view, in Viewpoint from, Vector3? white, Box part)
    {
        // Kept must be set. The comparison below also needs the earlier exposure in Quick, which
        // ExposeAgain puts there.
        var kept = view.Kept!;
        gl.Disable(EnableCap.DepthTest);
        // The next steps look a little past its edge.
        Clip(gl, new Box(part.Left / 2, part.Top / 2, part.Right / 2, part.Bottom / 2), (view.Height + 1) / 2, margin: 6);
        // The corners are half as large as the picture, hence the halved box and the height
        // rounded up. A part from 100 to 300 across is clipped to 44 to 156, margin included.
        DrawCorners(view, from, corners);
        // Back to whole pixels and no margin, for the exposure and the change alike.
        Clip(gl, part, view.Height);
        Expose(camera, view, from, white, view.QuickSmoothFrame);
        // The program gets the kept picture, the new exposure and the earlier one, along with the
        // depth of now and then, so it can tell what is new from what was there.
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, kept.PartsFrame);
        Bind(0, kept.Shown);
        Bind(1, view.QuickSmooth);
        Bind(2, view.Quick);
        Bind(3, view.Depth);
        Bind(4, kept.Depth);
        var change = kept.IsRough ? changeRough ??= MakeChange("#define ROUGH\n") : changeSmooth ??= MakeChange("");
        change.Use();
        // At the edge of the picture there is nothing to pass into.
        static float Far(float edge, float end) => edge == end ? 1e6f : 0;
        // Turned to count from the bottom. In a picture 720 high, a part from 0 to 200 reaches
        // from 520 to 720, and its upper limit is moved out by a million since it touches the
        // edge.
        change.Set("low", new Vector2(part.Left - Far(part.Left, 0), view.Height - part.Bottom - Far(part.Bottom, view.Height)));
        change.Set("high", new Vector2(part.Right + Far(part.Right, view.Width), view.Height - part.Top + Far(part.Top, 0)));
        // Grows with the picture: 18 pixels at a height of 720.
        change.Set("seam", view.Height / 40f);
        change.Set("pixel", new Vector2(1f / view.Width, 1f / view.Height));
        DrawAll();
        // Left on, it would cut whatever is drawn next.
        gl.Disable(EnableCap.ScissorTest);
        gl.Enable(EnableCap.DepthTest);
    }

    /// <summary>Keeps drawing to a part of a picture, counted in its pixels from the upper left.</summary>
    public static void Clip(GL gl, Box part, int height, int margin = 0)
    {
        // Boxes count from the top, OpenGL from the bottom: 100 to 200 in a height of 720 becomes
        // 520, 100 high. Fractions are rounded outwards, so pixels covered in part are drawn too.
        // Sizes are held at zero because OpenGL refuses negative ones. The scissor test stays on
        // until the caller ends it.
        var (left, bottom) = (Math.Max(0, (int)part.Left - margin), Math.Max(0, height - (int)MathF.Ceiling(part.Bottom) - margin));
        gl.Enable(EnableCap.ScissorTest);
        gl.Scissor(
            left,
            bottom,
            (uint)Math.Max(0, (int)MathF.Ceiling(part.Right) + margin - left),
            (uint)Math.Max(0, height - (int)part.Top + margin - bottom)
        );
    }

    /// <summary>How many pixels of the picture share one of its dark corners' in each direction.</summary>
    static int CellOf(ViewPicture view) => view.IsQuick ? 4 : 2;

    /// <summary>
    /// Draws the corners raw, then smooths them into the frame whose texture Expose reads.
    /// </summary>
    void DrawCorners(ViewPicture view, in Viewpoint from, ShaderProgram corners)
    {
        var cell = CellOf(view);
        // Rounded up, so that a cell cut by the picture's edge is drawn too.
        var (width, height) = ((view.DrawnWidth + cell - 1) / cell, (view.DrawnHeight + cell - 1) / cell);
        gl.Viewport(0, 0, (uint)width, (uint)height);
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, view.RawCornersFrame);
        // Only the PHOTO variants name this second texture; the others do without it.
        Bind(1, view.Light);
        Bind(0, view.Depth);
        corners.Use();
        SetLens(corners, from);
        corners.Set("part", view.Part);
        corners.Set("pixel", new Vector2(2f / view.DrawnWidth, 2f / view.DrawnHeight));
        corners.Set("turn", (float)view.Layers);
        DrawAll();
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, view.CornersFrame);
        Bind(0, view.RawCorners);
        smooth.Use();
        // The last cell's numbers, one less than the count: a picture 960 wide with cells of 2 has
        // 480 cells, and the last is 479.
        smooth.Set("last", width - 1, height - 1);
        DrawAll();
    }

    /// <summary>
    /// Takes the bright light into Glow, blurs it across into GlowAcross and down again into Glow.
    /// The second texture is needed because a pass cannot read what it is drawing to, and two
    /// passes along one axis each cost far less than one over an area.
    /// </summary>
    void DrawGlow(ViewPicture view)
    {
        gl.Viewport(0, 0, (uint)view.GlowWidth, (uint)view.GlowHeight);
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, view.GlowFrame);
        Bind(0, view.Light);
        bright.Use();
        bright.Set("part", view.Part);
        bright.Set("across", view.Part.X > 0.6f ? 4 : 2);
        bright.Set("pixel", new Vector2(1f / view.Width, 1f / view.Height));
        DrawAll();
        blur.Use();
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, view.GlowAcrossFrame);
        Bind(0, view.Glow);
        blur.Set("way", new Vector2(1f / view.GlowWidth, 0));
        DrawAll();
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, view.GlowFrame);
        Bind(0, view.GlowAcross);
        blur.Set("way", new Vector2(0, 1f / view.GlowHeight));
        DrawAll();
    }

    static void SetLens(ShaderProgram program, in Viewpoint from)
    {
        program.Set("lens", new Vector4(from.HalfView, from.DepthTerms.X, from.DepthTerms.Y));
        program.Set("parallel", from.Parallel ? 1f : 0f);
    }

    /// <summary>Puts the finished picture in its place on the screen.</summary>
    public void Show(ViewPicture view, float sharpness, Vector4 rect, uint target)
    {
        // The rect holds left, bottom, width and height in the target's pixels. A kept picture
        // goes before whatever Develop made last.
        gl.Disable(EnableCap.DepthTest);
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, target);
        gl.Viewport((int)rect.X, (int)rect.Y, (uint)rect.Z, (uint)rect.W);
        if (view.Kept is { } kept)
            ShowKept(view, kept, rect);
        else if (view.IsQuick && sharpness == 0)
        {
            // Only the reading side is bound anew, so the target stays the one drawn to. Without
            // sharpening, a stretched copy does and no shader runs.
            gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, view.QuickSmoothFrame);
            gl.BlitFramebuffer(
                0,
                0,
                view.DrawnWidth,
                view.DrawnHeight,
                (int)rect.X,
                (int)rect.Y,
                (int)(rect.X + rect.Z),
                (int)(rect.Y + rect.W),
                ClearBufferMask.ColorBufferBit,
                BlitFramebufferFilter.Linear
            );
        }
        else if (view.IsQuick)
            Show(view, view.QuickSmooth, rough: false, sharpness);
        else
            Show(view, view.Finished, view.IsRough, sharpness);
        gl.Enable(EnableCap.DepthTest);
    }

    void ShowKept(ViewPicture view, KeptPicture kept, Vector4 rect)
    {
        Show(view, kept.Shown, kept.IsRough, sharpness: 0);
        if (kept.Parts.Count == 0)
            return;
        // Only a part of the window may be drawn anew.
        var clipped = gl.IsEnabled(EnableCap.ScissorTest);
        // Setting a scissor box replaces the old one instead of narrowing it, so each part is cut
        // by hand to this outer box: the caller's if one is on, otherwise the whole rect.
        Span<int> outer = [(int)rect.X, (int)rect.Y, (int)rect.Z, (int)rect.W];
        if (clipped)
            gl.GetInteger(GetPName.ScissorBox, outer);
        gl.Enable(EnableCap.ScissorTest);
        // Screen pixels for each picture pixel: 1000 shown 1500 wide give 1.5, so a part that
        // begins at 200 lies 300 from the rect's left.
        var share = new Vector2(rect.Z / view.Width, rect.W / view.Height);
        foreach (var part in kept.Parts)
        {
            var left = Math.Max(outer[0], (int)(rect.X + part.Left * share.X));
            var right = Math.Min(outer[0] + outer[2], (int)(rect.X + part.Right * share.X));
            var bottom = Math.Max(outer[1], (int)(rect.Y + (view.Height - part.Bottom) * share.Y));
            var top = Math.Min(outer[1] + outer[3], (int)(rect.Y + (view.Height - part.Top) * share.Y));
            // Nothing of the part lies inside. The differences below would turn into huge sizes as
            // unsigned numbers.
            if (right <= left || top <= bottom)
                continue;
            gl.Scissor(left, bottom, (uint)(right - left), (uint)(top - bottom));
            // Drawn over the full viewport and cut by the scissor, so the part keeps the scale and
            // place it has in the whole.
            Show(view, view.Light, rough: false, sharpness: 0);
        }
        // Puts back the caller's box, which the loop has overwritten.
        if (clipped)
            gl.Scissor(outer[0], outer[1], (uint)outer[2], (uint)outer[3]);
        else
            gl.Disable(EnableCap.ScissorTest);
    }

    /// <summary>
    /// Draws to whatever frame and viewport the caller has set. The sharpening variants are
    /// compiled when first asked for.
    /// </summary>
    void Show(ViewPicture view, uint picture, bool rough, float sharpness)
    {
        var program = (rough, sharpness > 0) switch
        {
            (false, false) => show,
            (true, false) => showRough,
            (false, true) => showSharp ??= MakeShow("#define SHARP\n"),
            _ => showRoughSharp ??= MakeShow("#define ROUGH\n#define SHARP\n"),
        };
        Bind(0, picture);
        program.Use();
        program.Set("part", view.Part);
        program.Set("pixel", new Vector2(1f / view.Width, 1f / view.Height));
        program.Set("sharpness", sharpness);
        DrawAll();
    }

    /// <summary>Fills the whole picture with what the current program says.</summary>
    public void DrawAll()
    {
        // Frame, viewport, program and textures must be set before. Three corners make one
        // triangle that reaches past the edges.
        gl.BindVertexArray(noVertices);
        gl.DrawArrays(PrimitiveType.Triangles, 0, 3);
    }

    void Bind(int unit, uint texture)
    {
        gl.ActiveTexture(TextureUnit.Texture0 + unit);
        gl.BindTexture(TextureTarget.Texture2D, texture);
    }

    public void Dispose()
    {
        foreach (var program in (ReadOnlySpan<ShaderProgram>)[corners, quickCorners, smooth, bright, blur, show, showRough])
            program.Dispose();
        // These are made on demand, so some may still be null.
        foreach (
            var program in (ReadOnlySpan<ShaderProgram?>)
                [.. developers, photoCorners, quickPhotoCorners, showSharp, showRoughSharp, changeSmooth, changeRough]
        )
            program?.Dispose();
        gl.DeleteVertexArray(noVertices);
    }
}
