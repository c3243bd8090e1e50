using System.Numerics;
using Silk.NET.OpenGL;

namespace Engine;

/// <summary>
/// Draws what the cameras of a world see. While the camera moves, weak graphics get a smaller picture; while only things do, the picture
/// is kept and changed around them. As soon as nothing moves, pictures of the same view are laid over each other until edges, shadows and
/// corners are smooth (temporal accumulation).
/// </summary>
public sealed partial class SceneDrawer : IDisposable
{
    // What changed twice within this time is moving.
    const double Moving = 0.2;

    readonly GL gl;
    readonly bool frugal;
    readonly int mostSamples;
    readonly PictureStore pictures;
    readonly MeshStore meshes;
    readonly SurfacePass surfaces;
    readonly FlatPass flat;
    readonly SunShadow shadow;
    readonly IrradianceVolume irradiance;
    readonly RoomReflection reflection;
    readonly MirrorPicture mirror;
    readonly Darkroom darkroom;
    readonly OutlinePass outlines;
    readonly PhotoPass photo;
    readonly Panoramas panoramas;
    readonly Pace pace;
    readonly Dictionary<Camera, ViewPicture> views = [];
    readonly List<Camera> cameras = [];
    readonly List<(ViewPicture View, Camera Camera, float Sharpness, Vector4 Rect)> shown = [];
    long worthShowing;
    World? world;

    ulong shapesStamp,
        lightStamp,
        marksStamp;
    int sweptContents;
    bool arriving;

    public SceneDrawer(GL gl)
    {
        this.gl = gl;
        var renderer = gl.GetStringS(StringName.Renderer) ?? "";
        frugal = renderer.Contains("llvmpipe") || renderer.Contains("softpipe") || renderer.Contains("SwiftShader");
        if (frugal)
            NativeHeap.ReturnLargeBlocks();
        mostSamples = gl.GetInteger(GLEnum.MaxSamples);
        Prepare();
        pictures = new PictureStore(gl, frugal);
        meshes = new MeshStore(gl);
        darkroom = new Darkroom(gl);
        photo = new PhotoPass(gl, pictures, darkroom);
        surfaces = new SurfacePass(gl, pictures, photo);
        flat = new FlatPass(gl, pictures);
        shadow = new SunShadow(gl);
        irradiance = new IrradianceVolume(gl);
        reflection = new RoomReflection(gl);
        mirror = new MirrorPicture(gl);
        outlines = new OutlinePass(gl, pictures, darkroom);
        panoramas = new Panoramas(gl, pictures, darkroom);
        pace = new Pace(gl, frugal);
        background = new ShaderProgram(gl, "background", PictureShaders.Vertex, PictureShaders.Background, "picture");
        frameBlock = gl.GenBuffer();
        drawSurroundings = DrawSurroundings;
    }

    /// <summary>How many meshes and textures lie in the graphics memory, and how much the textures take up.</summary>
    internal (int Meshes, int Pictures, long Bytes) Held => (meshes.Count, pictures.Count, pictures.Bytes);

    /// <summary>What was seen so far has no part in the next picture.</summary>
    internal void ForgetPictures() => pictures.Forget();

    internal bool CanShow(Material material) => pictures.Has(material.Look);

    /// <summary>How many pictures of a view at rest make a finished one: on the screen, and where it is kept.</summary>
    int FinishedLayers => frugal ? 6 : 16;
    const int KeptLayers = 16;

    /// <summary>Draws all cameras into a framebuffer, 0 for the window. True when it wants to go on refining the picture.</summary>
    /// <param name="now">The time in seconds.</param>
    public bool Draw(World world, int width, int height, uint target, double now)
    {
        var more = Update(world, width, height, now, out _);
        Show(target);
        gl.Viewport(0, 0, (uint)width, (uint)height);
        return more;
    }

    /// <summary>Brings the pictures of all cameras up to date. True when more work would make them better.</summary>
    /// <param name="news">Whether <see cref="Show"/> will show anything else than the last time.</param>
    internal bool Update(World world, int width, int height, double now, out bool news)
    {
        this.world = world;
        world.Drawer = this;
        var contents = world.Contents;
        Prepare();
        Follow(contents, now);

        cameras.Clear();
        cameras.AddRange(contents.Cameras);
        cameras.Sort(byOrder);
        var before = worthShowing;
        var more = false;
        news = shown.Count != cameras.Count;
        for (var i = 0; i < cameras.Count; i++)
        {
            var camera = cameras[i];
            if (!views.TryGetValue(camera, out var view))
                views[camera] = view = new ViewPicture(gl);
            var rect = camera.PixelRectIn(new Vector2(width, height));
            view.Resize((int)rect.Z, (int)rect.W, Samples);
            view.Changed = default;
            more |= Refine(camera, view, now);
            var next = (view, camera, camera.Grading.Sharpness, rect);
            news |= i >= shown.Count || shown[i] != next;
            if (i < shown.Count)
                shown[i] = next;
            else
                shown.Add(next);
        }
        if (shown.Count > cameras.Count)
            shown.RemoveRange(cameras.Count, shown.Count - cameras.Count);
        news |= worthShowing != before;
        return more || arriving;
    }

    /// <summary>
    /// Whether pictures are being unpacked or the light is still spreading. Both happen on other threads, which ask for a new drawing when
    /// they are done.
    /// </summary>
    public bool IsWaiting => pictures.IsLoading || cameras.Count > 0 && irradiance.IsComing;

    /// <summary>For how much of what was drawn last something else stood in.</summary>
    internal int Missing => pictures.Missing + (irradiance.IsMissing ? 1 : 0);

    /// <summary>Where the window has to be shown anew although <see cref="Update"/> had no news.</summary>
    internal Box Painted(float windowHeight)
    {
        var all = new Box();
        foreach (var (view, camera, _, rect) in shown)
            all = all.With(photo.Painted(camera, rect, windowHeight)).With(view.Changed.Moved(rect.X, windowHeight - rect.Y - rect.W));
        return all;
    }

    /// <summary>Whether one of the cameras takes up the whole window.</summary>
    internal bool Fills(Vector2 window)
    {
        foreach (var (_, _, _, rect) in shown)
            if (rect == new Vector4(Vector2.Zero, window.X, window.Y))
                return true;
        return false;
    }

    /// <summary>Shows the pictures of all cameras as they were last brought up to date.</summary>
    internal void Show(uint target)
    {
        foreach (var (view, camera, sharpness, rect) in shown)
        {
            darkroom.Show(view, sharpness, rect, target);
            photo.DrawFront(camera, rect, target);
            outlines.Draw(world!.Contents, camera, rect, world.Interface.Scale, target);
        }
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, target);
    }

    static readonly Comparison<Camera> byOrder = (a, b) => a.DrawOrder.CompareTo(b.DrawOrder);

    // Laying pictures over each other smooths edges as well, and in software several samples cost as much as several pictures.
    int Samples => frugal ? 0 : Math.Min(world!.Quality.Multisampling, mostSamples);

    /// <summary>Draws as much as is worth drawing now. True when more would make the picture better.</summary>
    bool Refine(Camera camera, ViewPicture view, double now)
    {
        if (world!.IsViewCovered)
        {
            AskForTextures(camera, view);
            if (IsWaiting)
                return false;
        }
        // The first picture of a room has the colours of all later ones.
        if (!reflection.IsPictured)
            PictureSurroundings();
        var scene = StampOf(camera);
        var stamp = new Stamp(scene);
        stamp.Add(camera.Object.PoseVersion);
        if (stamp.Value != view.Stamp)
        {
            var news = DrawChanges(camera, view, now);
            // A view that turns is answered at once: a first picture with all details would come as a jerk.
            var moves = news == News.Everything && (now - view.ChangedAt < Moving || scene == view.SceneStamp);
            if (news != News.Light)
                view.ChangedAt = now;
            (view.Stamp, view.SceneStamp, view.Layers) = (stamp.Value, scene, 0);
            if (news == News.Parts)
                return true;
            if (news == News.Everything)
                Forget(view);
            if (moves)
            {
                view.DrawAt(pace.Scale);
                pace.Begin();
                DrawLayer(camera, view, moving: true);
                worthShowing++;
                pace.End(now);
                // The next picture starts anew, in full size.
                view.Layers = 0;
                return true;
            }
        }
        // Nobody is to wait for a whole picture between two steps of the hand.
        if (view.Kept is not null && now - view.ChangedAt < Standing)
            return true;
        // What is still to come changes the whole picture: only then is it worth refining.
        if (
            view.Layers
            >= (
                !IsWaiting ? FinishedLayers
                : view.Kept is null ? 1
                : 0
            )
        )
            return false;
        view.Kept?.End();
        view.DrawAt(1);
        if (view.Layers == 0 && !irradiance.IsComing && !pictures.IsLoading)
            PictureSurroundings();
        DrawLayer(camera, view);
        if (view.Layers == 1 && frugal)
            view.Things.Remember(world.Contents);
        if (view.Kept is not null)
        {
            // The kept picture is better than any unfinished one.
            if (view.Layers < FinishedLayers)
                return true;
            view.ShowFinished();
        }
        // Each doubling can be seen; what lies between costs only the way to the screen.
        if (int.IsPow2(view.Layers) || view.Layers == FinishedLayers)
            worthShowing++;
        if (view.Layers < FinishedLayers)
            return true;
        if (frugal)
        {
            meshes.Thin();
            Task.Run(NativeHeap.ReturnUnused);
        }
        return false;
    }

    /// <summary>Differs when the camera would see something else without having moved.</summary>
    ulong StampOf(Camera camera)
    {
        var contents = world!.Contents;
        var stamp = new Stamp(shapesStamp);
        stamp.Add(lightStamp);
        stamp.Add(marksStamp);
        stamp.Add(irradiance.Version, pictures.Version);
        stamp.Add(camera.Version);
        stamp.Add(world.Quality.Multisampling);
        Add(ref stamp, contents.Projectors);
        Add(ref stamp, contents.Texts);
        foreach (var projector in contents.Projectors)
            if (projector.Material is { } material)
                stamp.Add(material.Version);
        return stamp.Value;
    }

    static void Add<T>(ref Stamp stamp, List<T> components)
        where T : DrawnComponent
    {
        foreach (var component in components)
            stamp.Add(component.Version, component.Object.PoseVersion);
    }

    /// <summary>Brings the graphics memory in line with the scene and finds out what has changed.</summary>
    internal void Follow(SceneContents contents, double now)
    {
        arriving = pictures.TakeArrivals();
        meshes.TakeThinned();
        var time = pictures.NextTime();
        var shapes = new Stamp(contents.Version);
        var lights = new Stamp(0);
        var marks = new Stamp(0);
        foreach (var renderer in contents.Meshes)
        {
            if (renderer.Mesh is not { } mesh)
            {
                renderer.Drawn = null;
                // Once it has a shape, it is not to appear grey first.
                foreach (var material in renderer.SharedMaterials)
                    pictures.Has(material.Look);
                continue;
            }
            (renderer.Drawn ??= new DrawnMesh()).Follow(renderer, meshes.Of(mesh, time));
            shapes.Add(renderer.Object.PoseVersion, renderer.Version);
            shapes.Add(mesh.Version);
            marks.Add(renderer.Marks, renderer.Object.Layer);
            foreach (var material in renderer.SharedMaterials)
            {
                var look = material.Look;
                look.UseAt(time);
                lights.Add((int)look.Id, look.PicturesVersion);
                if (look.Surroundings is { } panorama)
                    look.SurroundingsCube = panoramas.Of(panorama);
            }
        }
        foreach (var camera in contents.Cameras)
            if (camera.BackgroundPicture is { } behind)
                pictures.Use(behind);
        Add(ref lights, contents.Suns);
        Add(ref lights, contents.Lamps);
        Add(ref lights, contents.Skies);
        (shapesStamp, lightStamp, marksStamp) = (shapes.Value, lights.Value, marks.Value);
        lights.Add(shapesStamp);
        irradiance.Follow(contents, lights.Value, now, world!.SceneName, world.IsViewCovered);
        if (contents.Version == sweptContents)
            return;
        sweptContents = contents.Version;
        Sweep(contents, time);
    }

    /// <summary>Frees what belongs to things that are gone.</summary>
    void Sweep(SceneContents contents, int time)
    {
        meshes.Sweep(time);
        pictures.Sweep();
        panoramas.Sweep();
        photo.Sweep();
        foreach (var (camera, view) in views)
        {
            if (contents.Cameras.Contains(camera))
                continue;
            view.Dispose();
            views.Remove(camera);
        }
    }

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
        gl.Disable(EnableCap.ClipDistance0);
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
        for (var unit = 0u; unit < 10; unit++)
            gl.BindSampler(unit, 0);
    }

    public void Dispose()
    {
        foreach (var view in views.Values)
            view.Dispose();
        foreach (
            var part in (ReadOnlySpan<IDisposable>)
                [surfaces, photo, flat, shadow, irradiance, reflection, mirror, panoramas, outlines, darkroom, background, meshes, pictures]
        )
            part.Dispose();
        gl.DeleteBuffer(frameBlock);
        if (world?.Drawer == this)
            world.Drawer = null;
    }
}
