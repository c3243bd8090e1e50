/*
 * Drives the whole app offscreen to measure painting on a room photo and the memory that replaced
 * photos leave. Run waits for the designer scene, lays out a rectangular room, opens a photo and
 * starts the sketch painter. Stroke sends the same pointer path with and without the button
 * pressed, and the difference is the price of the brush or the eraser. Afterwards photos are
 * opened one after another between two readings of Held. Rest separates the steps, so that late
 * work of one does not count in the next.
 */
using System.Diagnostics;
using System.Numerics;
using Engine;
using SkiaSharp;
using Venmora;
using Venmora.Designer;
using Venmora.Designer.Photos;
using Venmora.RoomPlan;
using Venmora.Shell;

/// <summary>
/// A room before a photo of 12 megapixels, in a window of 1440 × 900: a brush stroke costs at most 2 ms of processor time a frame, and
/// photos that were replaced leave nothing behind.
/// </summary>
static class PhotoBench
{
    const int Frames = 120,
        Photos = 20;

    public static void Run()
    {
        var folder = Directory.CreateTempSubdirectory("venmora-bench").FullName;
        try
        {
            using var app = new App(
                new StartOptions
                {
                    DataFolder = folder,
                    Offscreen = true,
                    Size = (1440, 900),
                    Designer = true,
                },
                new Settings()
            );
            while (app.World.SceneName != SceneNames.Designer)
                Step(app);
            for (var i = 0; i < 10; i++)
                Step(app);
            var gui = FurnishingBench.Gui(app.World);
            gui.Room.SetCorners([new(0, 0, 0), new(5, 0, 0), new(5, 0, 4), new(0, 0, 4)]);
            gui.Bench.Plan.UpdateWallsOn3DScene();
            gui.Bench.Plan.EnterRoom();
            Open(app, gui, 1);
            gui.Photo.LockOrUnlock();
            app.World.Interface.Click(gui.SketchPainter.Button);
            Rest(app);

            // The first stroke is for the compiler.
            Stroke(app, paints: true);
            // The elements are evaluated from left to right: first the pointer alone, then the
            // brush. Subtracting the first takes out what moving the pointer costs anyway.
            var (moving, painting) = (Stroke(app, paints: false), Stroke(app, paints: true));
            gui.SketchPainter.Tool = Tool.Eraser;
            Stroke(app, paints: true);
            var erasing = Stroke(app, paints: true);
            Console.WriteLine(
                $"a brush stroke costs {painting - moving:0.00} ms of processor time a frame (at most 2), the eraser {erasing - moving:0.00} ms, beside {moving:0.00} ms for the pointer alone"
            );

            gui.Bench.Modes.End();
            // Three photos fill whatever is kept for any photo at all, so the reading after them
            // shows growth only.
            for (var i = 0; i < 3; i++)
                Open(app, gui, i);
            var before = Held();
            for (var i = 0; i < Photos; i++)
                Open(app, gui, i);
            Console.WriteLine($"{Photos} photos one after the other leave {(Held() - before) / 1e6:0.0} MB (at most 10)");
        }
        finally
        {
            Directory.Delete(folder, recursive: true);
        }
    }

    static void Step(App app) => app.Loop.Step(1 / 60.0);

    static void Rest(App app)
    {
        // Twenty quiet steps in a row are needed, with a pause of 5 ms in each so that other
        // threads get on with their work. A new picture or an awaited better one starts the count
        // again.
        for (var still = 0; still < 20; )
        {
            var before = app.Loop.Pictures;
            Step(app);
            Thread.Sleep(5);
            still = app.Loop.Pictures == before && !app.World.AwaitsBetterPicture ? still + 1 : 0;
        }
    }

    /// <summary>
    /// The shade sets the red part, ten per step: 19 gives 190, and above 25 the byte would wrap.
    /// Uncompressed, 4000 × 3000 pixels of four bytes take 48 MB, so even one photo left behind
    /// would far exceed the 10 MB limit.
    /// </summary>
    static void Open(App app, GUIScript gui, int shade)
    {
        using var bitmap = new SKBitmap(4000, 3000);
        bitmap.Erase(new SKColor((byte)(shade * 10), 128, 200));
        using var data = bitmap.Encode(SKEncodedImageFormat.Jpeg, 75);
        // A managed copy, which outlives the bitmap and the encoded data that are disposed at the
        // end of the method.
        var file = data.ToArray();
        gui.Photo.Photo = new RoomPhoto(Texture.FromFile(file), file);
        gui.Photo.Begin();
        gui.Photo.Photo.Front.Change(0, 0, 1, 1);
        Rest(app);
    }

    /// <summary>Milliseconds of all processors for each frame of a stroke through the whole view.</summary>
    static double Stroke(App app, bool paints)
    {
        void Do(InputKind kind, float x, float y)
        {
            app.World.Input.Add(new InputEvent(kind) { Position = new Vector2(x, y) });
            Step(app);
        }
        Do(InputKind.Move, 200, 450);
        if (paints)
            Do(InputKind.Press, 200, 450);
        // Press and release lie outside the reading, so only the 120 moves count. They run from
        // 200 to 1152 across and swing 100 up and down around 450.
        var start = Process.GetCurrentProcess().TotalProcessorTime;
        for (var i = 0; i < Frames; i++)
            Do(InputKind.Move, 200 + i * 8, 450 + 100 * MathF.Sin(i / 8f));
        var spent = (Process.GetCurrentProcess().TotalProcessorTime - start).TotalMilliseconds / Frames;
        if (paints)
            Do(InputKind.Release, 1100, 450);
        Rest(app);
        return spent;
    }

    static long Held()
    {
        // The first collection finds objects with finalizers, the wait lets those run, and the
        // second frees what they held on to. The working set also covers native memory, which the
        // collector's own figures leave out.
        GC.Collect();
        GC.WaitForPendingFinalizers();
        GC.Collect();
        return Process.GetCurrentProcess().WorkingSet64;
    }
}
