/*
 * Turns a view's light and depth into the picture that is shown, through a chain of passes that
 * each fill their target with one triangle. Develop comes first: it darkens corners, adds glow if
 * the camera wants it, and writes or averages the result into the view's frames. Show then brings
 * that result to a target frame. The two share no picture of their own: what passes between them
 * lies in the ViewPicture, whose IsQuick and IsRough, set by Develop, decide which texture and
 * program Show takes.
 */
using System.Numerics;
using Silk.NET.OpenGL;

namespace Engine;

/// <summary>Develops the light that a camera caught into the picture on the screen.</summary>
sealed class Darkroom : IDisposable
{
    readonly GL gl;
    /// <summary>
    /// Holds no attributes, but a core OpenGL context refuses to draw without a vertex array bound.
    /// </summary>
    readonly uint noVertices;
    readonly ShaderProgram corners, quickCorners, smooth, bright, blur, show, showRough;
    /// <summary>
    /// One slot for each combination of Developer's four switches, filled on first use.
    /// </summary>
    readonly ShaderProgram?[] developers = new ShaderProgram?[16];
    ShaderProgram? photoCorners, quickPhotoCorners, showSharp, showRoughSharp;

    public Darkroom(GL gl)
    {
        this.gl = gl;
        noVertices = gl.GenVertexArray();
        corners = new ShaderProgram(gl, "corners", PictureShaders.Vertex, PictureShaders.Corners, "depth");
        quickCorners = new ShaderProgram(gl, "quick corners", PictureShaders.Vertex, "#define QUICK\n" + PictureShaders.Corners, "depth");
        smooth = new ShaderProgram(gl, "smooth corners", PictureShaders.Vertex, PictureShaders.Smooth, "corners");
        bright = new ShaderProgram(gl, "bright", PictureShaders.Vertex, PictureShaders.Bright, "light");
        blur = new ShaderProgram(gl, "blur", PictureShaders.Vertex, PictureShaders.Blur, "glow");
        // Compiles the plainest variant now; the others are compiled when a picture first needs
        // them.
        Developer(false, false, false, false);
        show = MakeShow("");
        showRough = MakeShow("#define ROUGH\n");
    }

    ShaderProgram MakeShow(string choice) => new(gl, "show", PictureShaders.Vertex, choice + PictureShaders.Show, "picture");

    /// <summary>
    /// The switches count 1, 2, 4 and 8, so moving and graded gives slot 1 + 4 = 5. A fifth switch
    /// would need 32 slots. The texture names stand in the order of the units that Develop binds, 0
    /// to 3.
    /// </summary>
    ShaderProgram Developer(bool moving, bool photo, bool graded, bool edges) =>
        developers[(moving ? 1 : 0) + (photo ? 2 : 0) + (graded ? 4 : 0) + (edges ? 8 : 0)] ??= new(gl, "develop", PictureShaders.Vertex,
            (moving ? "#define MOVING\n" : "") + (photo ? "#define PHOTO\n" : "") + (graded ? "#define GRADED\n" : "") + (edges ? "#define EDGES\n" : "") + PictureShaders.Develop,
            "light", "depth", "corners", "glow");

    ShaderProgram MakePhotoCorners(string choice) =>
        new(gl, "corners beside a photo", PictureShaders.Vertex, "#define PHOTO\n" + choice + PictureShaders.Corners, "depth", "light");

    // Up to here a moving picture is enlarged enough to soften the steps along its edges.
    const float Enlarged = 0.75f;

    /// <summary>Lays the light that was drawn last over the finished picture, as one layer among equals.</summary>
    /// <param name="moving">The picture is on its own and soon replaced: one with few colours is shown much faster.</param>
    /// <param name="photo">A photo is seen on some surfaces.</param>
    public void Develop(Camera camera, ViewPicture view, in Viewpoint from, bool moving = false, bool photo = false, Vector3? white = null)
    {
        gl.Disable(EnableCap.DepthTest);
        // Must be set before anything below, since CellOf, the programs, the target and later Show
        // all read it.
        view.IsQuick = moving && view.Samples == 0;
        // A quick picture at 0.75 or less of the width skips the smoothing pass and goes straight
        // to QuickSmoothFrame.
        var smooths = view.IsQuick && view.Part.X > Enlarged;
        DrawCorners(view, from, (view.IsQuick, photo) switch
        {
            (false, false) => corners,
            (true, false) => quickCorners,
            (false, true) => photoCorners ??= MakePhotoCorners(""),
            _ => quickPhotoCorners ??= MakePhotoCorners("#define QUICK\n")
        });
        if (camera.Bloom) DrawGlow(view);

        gl.BindFramebuffer(FramebufferTarget.Framebuffer, !view.IsQuick ? view.FinishedFrame : smooths ? view.QuickFrame : view.QuickSmoothFrame);
        // The corner and glow passes left smaller viewports behind.
        gl.Viewport(0, 0, (uint)view.DrawnWidth, (uint)view.DrawnHeight);
        Bind(0, view.Light);
        Bind(1, view.Depth);
        Bind(2, view.Corners);
        Bind(3, view.Glow);
        var develop = Developer(view.IsQuick, photo, camera.Grading.Blend > 0, camera.EdgeView);
        develop.Use();
        SetLens(develop, from);
        develop.Set("part", view.Part);
        // The size in corner cells, with fractions: 1001 pixels in cells of 2 give 500.5, although
        // the corner pass rounds its viewport up to 501.
        develop.Set("cells", new Vector2(view.DrawnWidth, view.DrawnHeight) / CellOf(view));
        develop.Set("grading", new Vector4(camera.Grading.Blend, camera.Grading.Exposure, 0, 0));
        // Dividing by the white makes that colour come out as one; without a white the factors are
        // 1 and the knee is the usual one. A component of zero would give infinity.
        develop.Set("white", new Vector4(Vector3.One / (white ?? Vector3.One), white is null ? Tones.Knee : 0.85f));
        // Without bloom DrawGlow is skipped and the glow texture may hold an older picture, so its
        // share is zero.
        develop.Set("glowing", camera.Bloom ? 0.12f : 0f);
        develop.Set("ground", Math.Min(camera.BackgroundAbove.A, camera.BackgroundBelow.A));
        // Keeps a running mean: with 3 layers there, the new one counts 1/4 and the old mean 3/4,
        // so all four weigh the same. The first layer simply overwrites.
        if (view.Layers > 0)
        {
            gl.Enable(EnableCap.Blend);
            gl.BlendEquation(BlendEquationModeEXT.FuncAdd);
            gl.BlendColor(0, 0, 0, 1f / (view.Layers + 1));
            gl.BlendFunc(BlendingFactor.ConstantAlpha, BlendingFactor.OneMinusConstantAlpha);
        }
        DrawAll();
        // Blending has to end before the smoothing pass, which must replace its target.
        gl.Disable(EnableCap.Blend);
        if (smooths)
        {
            gl.BindFramebuffer(FramebufferTarget.Framebuffer, view.QuickSmoothFrame);
            Show(view, view.Quick, rough: true, sharpness: 0);
        }
        gl.Enable(EnableCap.DepthTest);
        // Counted only after the blend weight and the corners' turn have used the old number.
        view.Layers++;
        view.IsRough = view.Layers == 1 && view.Samples == 0;
    }

    /// <summary>How many pixels of the picture share one of its dark corners' in each direction.</summary>
    static int CellOf(ViewPicture view) => view.IsQuick ? 4 : 2;

    void DrawCorners(ViewPicture view, in Viewpoint from, ShaderProgram corners)
    {
        var cell = CellOf(view);
        // Rounds up so that the last pixels get a cell too: 1001 pixels in cells of 4 give 251.
        var (width, height) = ((view.DrawnWidth + cell - 1) / cell, (view.DrawnHeight + cell - 1) / cell);
        gl.Viewport(0, 0, (uint)width, (uint)height);
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, view.RawCornersFrame);
        Bind(1, view.Light);
        Bind(0, view.Depth);
        corners.Use();
        SetLens(corners, from);
        corners.Set("part", view.Part);
        corners.Set("pixel", new Vector2(2f / view.DrawnWidth, 2f / view.DrawnHeight));
        // Differs from layer to layer, so averaged layers need not repeat the same corner pattern.
        corners.Set("turn", (float)view.Layers);
        DrawAll();
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, view.CornersFrame);
        Bind(0, view.RawCorners);
        smooth.Use();
        // The highest valid cell indices, as the viewport may cover only part of the texture.
        smooth.Set("last", width - 1, height - 1);
        DrawAll();
    }

    /// <summary>
    /// Bright parts go to Glow, are blurred across into GlowAcross, then upwards back into Glow.
    /// The second texture is needed because a pass must not read the texture it writes.
    /// </summary>
    void DrawGlow(ViewPicture view)
    {
        gl.Viewport(0, 0, (uint)view.GlowWidth, (uint)view.GlowHeight);
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, view.GlowFrame);
        Bind(0, view.Light);
        bright.Use();
        bright.Set("part", view.Part);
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
        gl.Disable(EnableCap.DepthTest);
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, target);
        gl.Viewport((int)rect.X, (int)rect.Y, (uint)rect.Z, (uint)rect.W);
        if (view.IsQuick && sharpness == 0)
        {
            // Replaces only the read binding; the target stays bound for drawing. A blit ignores
            // the viewport, so the rectangle is given again as corners.
            gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, view.QuickSmoothFrame);
            gl.BlitFramebuffer(0, 0, view.DrawnWidth, view.DrawnHeight, (int)rect.X, (int)rect.Y, (int)(rect.X + rect.Z), (int)(rect.Y + rect.W),
                ClearBufferMask.ColorBufferBit, BlitFramebufferFilter.Linear);
        }
        else if (view.IsQuick) Show(view, view.QuickSmooth, rough: false, sharpness);
        else Show(view, view.Finished, view.IsRough, sharpness);
        gl.Enable(EnableCap.DepthTest);
    }

    /// <summary>
    /// Draws into whatever framebuffer and viewport the caller has set.
    /// </summary>
    void Show(ViewPicture view, uint picture, bool rough, float sharpness)
    {
        var program = (rough, sharpness > 0) switch
        {
            (false, false) => show,
            (true, false) => showRough,
            (false, true) => showSharp ??= MakeShow("#define SHARP\n"),
            _ => showRoughSharp ??= MakeShow("#define ROUGH\n#define SHARP\n")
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
        gl.BindVertexArray(noVertices);
        // The three corners come from the vertex shader alone, as no buffer is bound.
        gl.DrawArrays(PrimitiveType.Triangles, 0, 3);
    }

    void Bind(int unit, uint texture)
    {
        gl.ActiveTexture(TextureUnit.Texture0 + unit);
        gl.BindTexture(TextureTarget.Texture2D, texture);
    }

    public void Dispose()
    {
        foreach (var program in (ReadOnlySpan<ShaderProgram>)[corners, quickCorners, smooth, bright, blur, show, showRough]) program.Dispose();
        // Variants that were never needed are still null.
        foreach (var program in (ReadOnlySpan<ShaderProgram?>)[.. developers, photoCorners, quickPhotoCorners, showSharp, showRoughSharp]) program?.Dispose();
        gl.DeleteVertexArray(noVertices);
    }
}
