using System.Numerics;
using Silk.NET.OpenGL;

namespace Engine;

/// <summary>
/// Draws what the cameras of a world see. While something moves, weak graphics get a smaller picture; as soon as nothing does,
/// pictures of the same view are laid over each other until edges, shadows and corners are smooth.
/// </summary>
public sealed partial class SceneDrawer : IDisposable
{
    readonly GL gl;
    readonly bool frugal;
    readonly int mostSamples;
    readonly PictureStore pictures;
    readonly MeshStore meshes;
    readonly SurfacePass surfaces;
    readonly SunShadow shadow;
    readonly ShaderProgram background, corners, smooth, develop, show;
    readonly uint frameBlock;
    readonly uint noVertices;
    readonly LightField field;
    readonly uint oneCube;
    readonly Dictionary<Camera, ViewPicture> views = [];
    readonly List<Camera> cameras = [];
    World? world;
    FrameData frame;

    ulong shapesStamp, lightStamp;
    ulong shadowStamp;

    public SceneDrawer(GL gl)
    {
        this.gl = gl;
        var renderer = gl.GetStringS(StringName.Renderer) ?? "";
        frugal = renderer.Contains("llvmpipe") || renderer.Contains("softpipe") || renderer.Contains("SwiftShader");
        mostSamples = gl.GetInteger(GLEnum.MaxSamples);
        Prepare();
        pictures = new PictureStore(gl, frugal);
        meshes = new MeshStore(gl);
        surfaces = new SurfacePass(gl, pictures);
        shadow = new SunShadow(gl);
        field = new LightField(gl);
        background = new ShaderProgram(gl, "background", PictureShaders.Vertex, PictureShaders.Background, "picture");
        corners = new ShaderProgram(gl, "corners", PictureShaders.Vertex, PictureShaders.Corners, "depth");
        smooth = new ShaderProgram(gl, "smooth corners", PictureShaders.Vertex, PictureShaders.Smooth, "corners");
        develop = new ShaderProgram(gl, "develop", PictureShaders.Vertex, PictureShaders.Develop, "light", "depth", "corners", "glow");
        show = new ShaderProgram(gl, "show", PictureShaders.Vertex, PictureShaders.Show, "picture");
        frameBlock = gl.GenBuffer();
        noVertices = gl.GenVertexArray();
        oneCube = MakeCube();
    }

    /// <summary>Draws all cameras into a framebuffer, 0 for the window. True when it wants to go on refining the picture.</summary>
    /// <param name="now">The time in seconds.</param>
    public bool Draw(World world, int width, int height, uint target, double now)
    {
        this.world = world;
        world.Drawer = this;
        Prepare();
        var contents = world.Contents;
        Follow(contents);
        var light = new Stamp(shapesStamp);
        light.Add(lightStamp);
        field.Follow(contents, light.Value, now);

        cameras.Clear();
        cameras.AddRange(contents.Cameras);
        cameras.Sort(byOrder);
        var more = false;
        foreach (var camera in cameras)
        {
            if (!views.TryGetValue(camera, out var view)) views[camera] = view = new ViewPicture(gl);
            var rect = camera.PixelRectIn(new Vector2(width, height));
            view.Resize((int)rect.Z, (int)rect.W, Math.Min(world.Quality.Multisampling, mostSamples));
            more |= Refine(camera, view);
            Show(camera, view, rect, target);
        }
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, target);
        gl.Viewport(0, 0, (uint)width, (uint)height);
        return more || pictures.IsLoading || field.IsComing;
    }

    static readonly Comparison<Camera> byOrder = (a, b) => a.DrawOrder.CompareTo(b.DrawOrder);

    /// <summary>Others draw on the same context: nothing of the state is taken for granted.</summary>
    void Prepare()
    {
        gl.Disable(EnableCap.Blend);
        gl.Disable(EnableCap.ScissorTest);
        gl.Disable(EnableCap.StencilTest);
        gl.Disable(EnableCap.FramebufferSrgb);
        gl.Disable(EnableCap.PolygonOffsetFill);
        gl.Disable(EnableCap.SampleAlphaToCoverage);
        gl.Disable(EnableCap.PrimitiveRestart);
        gl.Enable(EnableCap.Multisample);
        gl.Enable(EnableCap.TextureCubeMapSeamless);
        gl.Enable(EnableCap.DepthTest);
        gl.DepthFunc(DepthFunction.Lequal);
        gl.DepthMask(true);
        gl.DepthRange(0, 1);
        gl.ClearDepth(1);
        gl.ColorMask(true, true, true, true);
        gl.Enable(EnableCap.CullFace);
        gl.CullFace(TriangleFace.Back);
        gl.FrontFace(FrontFaceDirection.CW);
        gl.PolygonMode(TriangleFace.FrontAndBack, PolygonMode.Fill);
        gl.BindBuffer(BufferTargetARB.PixelUnpackBuffer, 0);
        gl.BindBuffer(BufferTargetARB.PixelPackBuffer, 0);
        for (var unit = 0u; unit < 10; unit++) gl.BindSampler(unit, 0);
    }

    /// <summary>Brings the graphics memory in line with the scene and finds out what has changed.</summary>
    void Follow(SceneContents contents)
    {
        pictures.TakeArrivals();
        var shapes = new Stamp(contents.Version);
        var lights = new Stamp(0);
        foreach (var renderer in contents.Meshes)
        {
            if (renderer.Mesh is not { } mesh)
            {
                renderer.Drawn = null;
                continue;
            }
            (renderer.Drawn ??= new DrawnMesh()).Follow(renderer, meshes.Of(mesh));
            shapes.Add(renderer.Object.PoseVersion);
            shapes.Add(renderer.Version);
            shapes.Add(mesh.Version);
            foreach (var material in renderer.SharedMaterials) lights.Add(material.Version);
        }
        foreach (var sun in contents.Suns) lights.Add(sun.Version, sun.Object.PoseVersion);
        foreach (var lamp in contents.Lamps) lights.Add(lamp.Version, lamp.Object.PoseVersion);
        foreach (var sky in contents.Skies) lights.Add(sky.Version, sky.Object.PoseVersion);
        shapesStamp = shapes.Value;
        lightStamp = lights.Value;
    }

    bool Refine(Camera camera, ViewPicture view)
    {
        var contents = world!.Contents;
        var sun = contents.Suns.Count > 0 ? contents.Suns[0] : null;
        if (sun is { Shadows: true })
        {
            var stamp = new Stamp(shapesStamp);
            stamp.Add(sun.Object.PoseVersion);
            if (stamp.Value != shadowStamp) shadow.Draw(contents, -sun.Object.Forward, Vector2.Zero);
            shadowStamp = stamp.Value;
        }
        DrawLight(camera, view, contents, sun);
        DrawCorners(camera, view);
        Develop(camera, view);
        return false;
    }

    unsafe void DrawLight(Camera camera, ViewPicture view, SceneContents contents, Sun? sun)
    {
        var (width, height) = (view.Width, view.Height);
        var item = camera.Object;
        var toClip = camera.WorldToView() * camera.ViewToClip(width / (float)height);
        frame.ToClip = toClip;
        frame.Eye = new Vector4(item.Position, camera.Parallel ? 1 : 0);
        frame.View = new Vector4(item.Forward, Math.Min(contents.Lamps.Count, FrameData.MostLamps));
        frame.ToShadow = shadow.ToShadow;
        frame.SunWay = new Vector4(sun is null ? Vector3.UnitY : -sun.Object.Forward, shadow.Texel);
        frame.SunLight = new Vector4(sun is null ? Vector3.Zero : Look.Linear(sun.Colour) * sun.Intensity * 4, shadow.SoftEdge);
        frame.FieldCorner = new Vector4(field.Corner, 0.45f);
        frame.FieldSize = new Vector4(Vector3.One / field.Size, 0);
        frame.Fill = new Vector4(1, 1, 1, 1);
        frame.RoomEye = new Vector4(0, 0, 0, 0);
        frame.RoomMin = new Vector4(-100, -100, -100, 1);
        frame.RoomMax = new Vector4(100, 100, 100, 0);
        frame.Pixel = new Vector4(1f / width, 1f / height, 0, 0);
        gl.BindBuffer(BufferTargetARB.UniformBuffer, frameBlock);
        fixed (FrameData* data = &frame) gl.BufferData(BufferTargetARB.UniformBuffer, (nuint)sizeof(FrameData), data, BufferUsageARB.StreamDraw);
        gl.BindBufferBase(BufferTargetARB.UniformBuffer, 0, frameBlock);

        gl.BindFramebuffer(FramebufferTarget.Framebuffer, view.SceneFrame);
        gl.Viewport(0, 0, (uint)width, (uint)height);
        gl.Clear(ClearBufferMask.DepthBufferBit);
        Bind(3, TextureTarget.Texture2D, shadow.Picture);
        field.Bind(4);
        Bind(7, TextureTarget.TextureCubeMap, oneCube);
        surfaces.Gather(contents, toClip, item.Position, item.Forward, camera.Layers);
        surfaces.DrawSolids();
        DrawBackground(camera, width / (float)height);
        surfaces.DrawSeeThrough();
        if (view.Samples == 0) return;
        gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, view.SceneFrame);
        gl.BindFramebuffer(FramebufferTarget.DrawFramebuffer, view.LightFrame);
        gl.BlitFramebuffer(0, 0, width, height, 0, 0, width, height, ClearBufferMask.ColorBufferBit | ClearBufferMask.DepthBufferBit, BlitFramebufferFilter.Nearest);
    }

    void DrawBackground(Camera camera, float aspect)
    {
        var toView = camera.ViewToClip(aspect);
        background.Use();
        var kind = camera.BackgroundPicture is not null ? 1 : camera.ShowsOutside ? 2 : 0;
        background.Set("kind", kind);
        background.Set("above", new Vector4(Tones.LightFor(camera.BackgroundAbove), 1.9f));
        background.Set("below", new Vector4(Tones.LightFor(camera.BackgroundBelow), 1));
        background.Set("right", camera.Object.Right / toView.M11);
        background.Set("top", camera.Object.Up / toView.M22);
        background.Set("ahead", camera.Object.Forward);
        if (camera.BackgroundPicture is { } photo)
        {
            Bind(0, TextureTarget.Texture2D, pictures.Colours(photo).Name);
            // The photo fills the view and keeps its proportions.
            var shape = aspect * photo.Height / photo.Width;
            background.Set("photo", new Vector4(Math.Min(1, shape), Math.Min(1, 1 / shape), 0, 0));
        }
        gl.DepthMask(false);
        gl.DepthRange(1, 1);
        DrawAll();
        gl.DepthRange(0, 1);
        gl.DepthMask(true);
    }

    void DrawCorners(Camera camera, ViewPicture view)
    {
        var (width, height) = ((view.Width + 1) / 2, (view.Height + 1) / 2);
        gl.Disable(EnableCap.DepthTest);
        gl.Viewport(0, 0, (uint)width, (uint)height);
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, view.RawCornersFrame);
        Bind(0, TextureTarget.Texture2D, view.Depth);
        corners.Use();
        SetLens(corners, camera, view);
        corners.Set("part", Vector2.One);
        corners.Set("pixel", new Vector2(1f / width, 1f / height));
        corners.Set("turn", (float)view.Layers);
        DrawAll();
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, view.CornersFrame);
        Bind(0, TextureTarget.Texture2D, view.RawCorners);
        smooth.Use();
        smooth.Set("pixel", new Vector2(1f / width, 1f / height));
        DrawAll();
        gl.Enable(EnableCap.DepthTest);
    }

    static void SetLens(ShaderProgram program, Camera camera, ViewPicture view)
    {
        var toClip = camera.ViewToClip(view.Width / (float)view.Height);
        program.Set("lens", new Vector4(1 / toClip.M11, 1 / toClip.M22, toClip.M33, toClip.M43));
        program.Set("parallel", camera.Parallel ? 1f : 0f);
    }

    void Develop(Camera camera, ViewPicture view)
    {
        gl.Disable(EnableCap.DepthTest);
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, view.FinishedFrame);
        gl.Viewport(0, 0, (uint)view.Width, (uint)view.Height);
        Bind(0, TextureTarget.Texture2D, view.Light);
        Bind(1, TextureTarget.Texture2D, view.Depth);
        Bind(2, TextureTarget.Texture2D, view.Corners);
        Bind(3, TextureTarget.Texture2D, view.Glow);
        develop.Use();
        SetLens(develop, camera, view);
        develop.Set("part", Vector2.One);
        develop.Set("size", new Vector2(view.Width, view.Height));
        develop.Set("grading", new Vector4(camera.Grading.Blend, camera.Grading.Exposure, 0, 0));
        develop.Set("glowing", 0f);
        develop.Set("ground", camera.BackgroundAbove.A);
        DrawAll();
        gl.Enable(EnableCap.DepthTest);
    }

    void Show(Camera camera, ViewPicture view, Vector4 rect, uint target)
    {
        gl.Disable(EnableCap.DepthTest);
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, target);
        gl.Viewport((int)rect.X, (int)rect.Y, (uint)rect.Z, (uint)rect.W);
        Bind(0, TextureTarget.Texture2D, view.Finished);
        show.Use();
        show.Set("part", new Vector2(view.Scale));
        show.Set("pixel", new Vector2(1f / view.Width, 1f / view.Height));
        show.Set("sharpness", camera.Grading.Sharpness);
        DrawAll();
        gl.Enable(EnableCap.DepthTest);
    }

    void DrawAll()
    {
        gl.BindVertexArray(noVertices);
        gl.DrawArrays(PrimitiveType.Triangles, 0, 3);
    }

    void Bind(int unit, TextureTarget kind, uint texture)
    {
        gl.ActiveTexture(TextureUnit.Texture0 + unit);
        gl.BindTexture(kind, texture);
    }

    unsafe uint MakeCube()
    {
        var cube = gl.GenTexture();
        Bind(0, TextureTarget.TextureCubeMap, cube);
        var grey = 0xFFC0C4C8;
        for (var side = 0; side < 6; side++)
            gl.TexImage2D(TextureTarget.TextureCubeMapPositiveX + side, 0, (int)InternalFormat.Rgba8, 1, 1, 0, PixelFormat.Rgba, PixelType.UnsignedByte, &grey);
        gl.TexParameter(TextureTarget.TextureCubeMap, TextureParameterName.TextureMinFilter, (int)TextureMinFilter.Linear);
        return cube;
    }

    /// <summary>Draws with the greatest care into a picture.</summary>
    internal Texture DrawToPicture(Camera camera, int width, int height) => throw new NotImplementedException();

    public void Dispose()
    {
        foreach (var view in views.Values) view.Dispose();
        surfaces.Dispose();
        shadow.Dispose();
        field.Dispose();
        meshes.Dispose();
        pictures.Dispose();
        background.Dispose();
        corners.Dispose();
        smooth.Dispose();
        develop.Dispose();
        show.Dispose();
        gl.DeleteBuffer(frameBlock);
        gl.DeleteVertexArray(noVertices);
        gl.DeleteTexture(oneCube);
        if (world?.Drawer == this) world.Drawer = null;
    }
}
