/*
 * Measures the drawing of 3D scenes in an offscreen window in three ways: against a fixed list of
 * OpenGL calls, by the processor's time and allocations, and by the memory of the process. Run
 * makes one window and one SceneDrawer, which all three share, and each measurement builds its own
 * world with Furnish. They first draw until the drawer neither draws nor waits any more, so that
 * loading does not enter the figures of a picture. Best gives the shortest of several runs.
 */
using System.Diagnostics;
using System.Numerics;
using Engine;
using Silk.NET.OpenGL;
using SkiaSharp;
using Texture = Engine.Texture;

/// <summary>The 3D picture: its price beside a bare loop of the same OpenGL calls, the processor's part in it, and memory.</summary>
static class DrawingBench
{
    const int Width = 480,
        Height = 300,
        Products = 200;

    public static void Run()
    {
        // The drawer works with the window's GL, and nested like this it is disposed before the
        // window.
        using (var window = new Window("Bench", Width, Height, offscreen: true))
        using (var drawer = new SceneDrawer(window.Gl))
        {
            BesideBareCalls(window, drawer);
            ProcessorTime(window, drawer);
            Memory(window, drawer);
        }
    }

    /// <summary>
    /// Products stand in rows of 20, three units apart: number 45 is the sixth of the third row, at
    /// x = 5 * 3 - 30 = -15 and z = 2 * 3 - 10 = -4. The material is asked for once per product, so
    /// the caller decides whether products share one. One frame has run before the world is
    /// returned.
    /// </summary>
    static World Furnish(int products, int triangles, Func<int, Material> material)
    {
        var world = new World { WindowSize = new Vector2(Width, Height) };
        world.Add(
            new SceneObject("Main Camera", new Camera { FieldOfView = 60 }) { LocalPosition = new(0, 8, -40), LocalAngles = new(10, 0, 0) }
        );
        world.Add(new SceneObject("Sun", new Sun()) { LocalAngles = new(50, 30, 0) });
        for (var i = 0; i < products; i++)
            world.Add(
                new SceneObject("product", new MeshRenderer { Mesh = Ball(triangles), SharedMaterials = [material(i)] })
                {
                    LocalPosition = new(i % 20 * 3 - 30, 0, i / 20 * 3 - 10),
                }
            );
        world.Frame(0.016);
        return world;
    }

    /// <summary>
    /// A grid of rings by rings squares, two triangles each, bent into a ball of radius 1. The
    /// number of rings is rounded down: 8 triangles give 2 rings and exactly 8, 500 give 15 rings
    /// and 450.
    /// </summary>
    static Mesh Ball(int triangles)
    {
        var rings = (int)Math.Sqrt(triangles / 2.0);
        var points = new List<Vector3>();
        var corners = new List<int>();
        for (var y = 0; y <= rings; y++)
        for (var x = 0; x <= rings; x++)
        {
            var (turn, rise) = (x * MathF.Tau / rings, y * MathF.PI / rings);
            points.Add(new(MathF.Sin(rise) * MathF.Cos(turn), -MathF.Cos(rise), MathF.Sin(rise) * MathF.Sin(turn)));
            // The last column repeats the places of the first to close the ball, and the last row
            // is the pole. They have points, but no square begins there.
            if (x == rings || y == rings)
                continue;
            var i = y * (rings + 1) + x;
            // A row has rings + 1 points, so i + rings + 1 lies one row further. With 2 rings the
            // first square is made of the triangles 0, 3, 1 and 1, 3, 4.
            corners.AddRange([i, i + rings + 1, i + 1, i + 1, i + rings + 1, i + rings + 2]);
        }
        return new Mesh
        {
            Positions = [.. points],
            Uvs = [.. points.Select(point => new Vector2(point.X, point.Y))],
            Parts =
            [
                [.. corners],
            ],
        };
    }

    static void BesideBareCalls(Window window, SceneDrawer drawer)
    {
        var world = Furnish(Products, 500, i => new Material("m") { Colour = Colour.Hex((uint)i * 12345) });
        var now = 0.0;
        // Draw stands on the left so that it runs, and the clock advances, in each turn. The loop
        // ends once a call draws nothing and nothing is awaited.
        while (drawer.Draw(world, Width, Height, 0, now += 0.01) || drawer.IsWaiting)
            Thread.Sleep(1);

        // One product moves, and the camera: the picture is drawn anew, and the shadows where they change.
        var (moving, eye) = (world.Find("product")!, world.Contents.Cameras[0].Object);
        // Made only after the loop above, because its constructor takes what the renderers hold
        // once they have been drawn.
        using var bare = new BareCalls(window.Gl, world);
        var (full, calls) = (double.MaxValue, double.MaxValue);
        // In turns, so that whatever else the machine does troubles both alike.
        for (var round = 0; round < 100; round++)
        {
            // Finish waits until OpenGL has carried out the calls, so the time holds the whole
            // picture and not just the handing over; the bare calls below end the same way. Both
            // sides keep their shortest of 100 runs.
            full = Math.Min(full, Best(1, () =>
                {
                    moving.LocalPosition += new Vector3(0.001f, 0, 0);
                    eye.LocalPosition += new Vector3(0.001f, 0, 0);
                    drawer.Draw(world, Width, Height, 0, now += 0.01);
                    window.Gl.Finish();
                }));
            calls = Math.Min(calls, Best(1, () =>
                {
                    bare.Draw();
                    window.Gl.Finish();
                }));
        }
        Console.WriteLine(
            $"{Products} products of 500 triangles with shadows: {full:0.00} ms, the bare OpenGL calls {calls:0.00} ms: {full / calls:0.00} times (at most 0.9)"
        );
    }

    /// <summary>Shadows, surfaces and the steps to the finished picture, as fixed lists of calls.</summary>
    sealed class BareCalls : IDisposable
    {
        readonly GL gl;
        readonly Camera camera;
        readonly ViewPicture view;
        readonly Darkroom darkroom;
        readonly PictureStore pictures;
        readonly SunShadow shadow;
        readonly ShaderProgram surface;
        readonly DrawnMesh[] meshes;
        readonly SurfaceShader.Finish[] looks;
        readonly World world;

        public BareCalls(GL gl, World world)
        {
            (this.gl, this.world) = (gl, world);
            camera = world.Contents.Cameras[0];
            view = new ViewPicture(gl);
            view.Resize(Width, Height, 0);
            (darkroom, pictures, shadow) = (new Darkroom(gl), new PictureStore(gl, frugal: true), new SunShadow(gl));
            surface = new ShaderProgram(gl, "bare", SurfaceShader.Vertex, SurfaceShader.Fragment, SurfaceShader.Pictures);
            // Drawn must not be null here: the world has to have been drawn by the SceneDrawer
            // before.
            meshes = [.. world.Contents.Meshes.Select(renderer => renderer.Drawn!)];
            // The numbers are copied once, so a later change to a material does not reach these
            // pictures. Index i means the same renderer here and in meshes.
            looks = [.. world.Contents.Meshes.Select(renderer => renderer.SharedMaterials[0].Look.Numbers)];
        }

        public unsafe void Draw()
        {
            // Forget comes before the drawing so that the shadows are made anew in each picture
            // and not taken over from the last.
            shadow.Forget();
            shadow.Draw(world.Contents, -world.Contents.Suns[0].Object.Forward, Vector2.Zero);
            gl.BindFramebuffer(FramebufferTarget.Framebuffer, view.SceneFrame);
            gl.Viewport(0, 0, Width, Height);
            gl.Clear(ClearBufferMask.DepthBufferBit | ClearBufferMask.ColorBufferBit);
            // Uniforms go to the program in use, so this has to precede the loop.
            surface.Use();
            gl.ActiveTexture(TextureUnit.Texture0);
            // One plain picture for each of the two units, bound once for all meshes, as the
            // materials of this comparison have no textures.
            gl.BindTexture(TextureTarget.Texture2D, pictures.White);
            gl.ActiveTexture(TextureUnit.Texture1);
            gl.BindTexture(TextureTarget.Texture2D, pictures.Flat);
            for (var i = 0; i < meshes.Length; i++)
            {
                meshes[i].Mesh!.Bind();
                // The struct goes to OpenGL as a run of four-float vectors, and fixed keeps it
                // from being moved while the pointer is in use.
                fixed (SurfaceShader.Place* place = &meshes[i].Place)
                    gl.Uniform4(surface.PlaceAt, SurfaceShader.Place.Vectors, (float*)place);
                fixed (SurfaceShader.Finish* look = &looks[i])
                    gl.Uniform4(surface.LookAt, SurfaceShader.Finish.Vectors, (float*)look);
                // Part 0 is enough: the meshes from Ball have a single part.
                meshes[i].Mesh!.DrawPart(0);
            }
            view.Layers = 0;
            darkroom.Develop(camera, view, Viewpoint.Of(camera, Width / (float)Height));
            darkroom.Show(view, 0, new Vector4(0, 0, Width, Height), 0);
        }

        public void Dispose()
        {
            // Disposes what the constructor created. The GL, the camera, the meshes and the world
            // belong to others and are left alone.
            foreach (var part in (ReadOnlySpan<IDisposable>)[surface, shadow, darkroom, pictures, view])
                part.Dispose();
        }
    }

    static void ProcessorTime(Window window, SceneDrawer drawer)
    {
        var world = Furnish(1000, 8, i => new Material("m") { Colour = Colour.Hex((uint)i * 999) });
        // The three measurements start their clocks at 0, 100 and 1000, well apart, because they
        // hand them to the same drawer.
        var now = 100.0;
        drawer.Draw(world, Width, Height, 0, now);
        var list = new SurfaceList();
        var camera = world.Contents.Cameras[0];
        // Times just the following of the world's changes and the gathering of the surfaces,
        // without a call to Draw. 1.6 is the picture's width by its height, 480 / 300.
        var own = Best(200, () =>
        {
            drawer.Follow(world.Contents, now);
            list.Gather(world.Contents, Viewpoint.Of(camera, 1.6f), findMirror: true);
        });
        Console.WriteLine($"1,000 renderers take {own:0.00} ms of processor time beside the driver's (at most 1.5)");

        while (drawer.Draw(world, Width, Height, 0, now += 0.01) || drawer.IsWaiting)
            Thread.Sleep(1);
        // Counts the bytes of this thread alone, and begins after the loop above so that loading
        // is not included. The camera moves before each of the 100 pictures, which gives the
        // drawer something new to draw.
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < 100; i++)
        {
            camera.Object.LocalPosition += new Vector3(0.001f, 0, 0);
            drawer.Draw(world, Width, Height, 0, now += 0.01);
        }
        Console.WriteLine(
            $"{(GC.GetAllocatedBytesForCurrentThread() - before) / 100.0:0.##} bytes allocated a picture while the camera moves (none)"
        );
    }

    static void Memory(Window window, SceneDrawer drawer)
    {
        // Three pictures for each of 60 materials, encoded once and reused in all rounds: material
        // 59 takes files 177, 178 and 179. The textures, materials and world are new in each
        // round, so whatever an old round fails to give back shows as growth.
        var files = Enumerable.Range(0, 180).Select(PictureFile).ToArray();
        var sizes = new List<long>();
        var now = 1000.0;
        for (var round = 0; round < 20; round++)
        {
            var materials = Enumerable
                .Range(0, 60)
                .Select(i =>
                {
                    var material = new Material($"{i}");
                    material.SetTexture("_MainTex", Texture.FromFile(files[i * 3]));
                    material.SetTexture("_NormalMap", Texture.FromFile(files[i * 3 + 1]));
                    material.SetTexture("_SurfaceMap", Texture.FromFile(files[i * 3 + 2]));
                    return material;
                })
                .ToArray();
            // 200 products share 60 materials: the first 20 materials are on four products, the
            // others on three.
            var world = Furnish(Products, 500, i => materials[i % 60]);
            while (drawer.Draw(world, Width, Height, 0, now += 0.01) || drawer.IsWaiting)
                Thread.Sleep(1);
            // What the last picture leaves behind is given back on another thread.
            Thread.Sleep(100);
            // Shifting by 20 bits turns bytes into MB. The first entry is the price of one scene,
            // the spread of the list shows whether leaving it frees the memory.
            sizes.Add(Process.GetCurrentProcess().WorkingSet64 >> 20);
        }
        Console.WriteLine(
            $"{Products} products with 60 materials take {sizes[0]} MB (at most 350); while it is entered and left 20 times, from {sizes.Min()} to {sizes.Max()} MB"
        );
    }

    /// <summary>
    /// The seed changes the noise, so the 180 files differ and cannot pass for one another.
    /// </summary>
    static byte[] PictureFile(int seed)
    {
        using var bitmap = new SKBitmap(1024, 1024);
        using var canvas = new SKCanvas(bitmap);
        using var noise = SKShader.CreatePerlinNoiseFractalNoise(0.01f, 0.03f, 3, seed);
        using var paint = new SKPaint { Shader = noise };
        canvas.DrawPaint(paint);
        using var data = bitmap.Encode(SKEncodedImageFormat.Jpeg, 85);
        return data.ToArray();
    }

    /// <summary>
    /// The shortest run is taken because disturbances by other programs only ever add time. Rounds
    /// must be at least 1, or double.MaxValue comes back.
    /// </summary>
    static double Best(int rounds, Action work)
    {
        var best = double.MaxValue;
        for (var i = 0; i < rounds; i++)
        {
            var start = Stopwatch.GetTimestamp();
            work();
            best = Math.Min(best, Stopwatch.GetElapsedTime(start).TotalMilliseconds);
        }
        return best;
    }
}
