/*
 * Gives each test a fresh world and camera while sharing one window and one drawer. Act hands the
 * test to a drawing thread through a queue, waits for it and throws its failure again in the
 * caller. Inside the test, Add fills the world, and Draw or DrawOnce paints it with a clock that
 * runs on from test to test. The TextureReading methods then look up and compare colours in the
 * result.
 */
using System.Collections.Concurrent;
using System.Numerics;
using System.Runtime.ExceptionServices;

namespace Engine.Tests.Drawing;

/// <summary>
/// A small world in front of a camera, and the picture that is drawn of it. All drawing happens on one thread, as OpenGL wants it.
/// </summary>
sealed class Stage
{
    public const int Size = 96;

    /// <summary>
    /// StartThread must not wait for its thread: that thread's first use of the static fields waits
    /// until the type is initialised, so both would stand still.
    /// </summary>
    static readonly BlockingCollection<Action> work = StartThread();
    static Window window = null!;
    static SceneDrawer drawer = null!;

    /// <summary>
    /// Shared like the drawer, so time never runs backwards for it when a new Stage begins.
    /// </summary>
    static double now;

    Stage()
    {
        World.WindowSize = new Vector2(Size);
        Camera = new Camera
        {
            Parallel = true,
            ParallelSize = 1,
            Background = Colour.Hex(0x204060),
        };
        // Looking along z from -5, the camera sees smaller z as nearer. It shows -1 to 1 in 96
        // pixels, which is 48 pixels a unit.
        World.Add(new SceneObject("Main Camera", Camera) { LocalPosition = new Vector3(0, 0, -5) });
    }

    public World World { get; } = new();
    public Camera Camera { get; }
    public SceneDrawer Drawer => drawer;
    public Window Window => window;

    static BlockingCollection<Action> StartThread()
    {
        var actions = new BlockingCollection<Action>();
        new Thread(() =>
        {
            window = new Window("Test", Size, Size, offscreen: true);
            drawer = new SceneDrawer(window.Gl);
            foreach (var action in actions.GetConsumingEnumerable())
                action();
        })
        {
            // The loop over the queue never ends, so only a background thread lets the process
            // exit.
            IsBackground = true,
        }.Start();
        return actions;
    }

    /// <summary>Runs a test on the drawing thread.</summary>
    public static void Act(Action<Stage> test)
    {
        // Tests run one after another. Calling Act inside a test would block for ever, because the
        // only drawing thread would wait for itself.
        Exception? failure = null;
        using var done = new ManualResetEventSlim();
        work.Add(() =>
        {
            try
            {
                test(new Stage());
            }
            catch (Exception error)
            {
                failure = error;
            }
            done.Set();
        });
        done.Wait();
        // Throwing it this way keeps the stack trace of the place where the test failed.
        if (failure is not null)
            ExceptionDispatchInfo.Capture(failure).Throw();
    }

    public bool DrawOnce(double elapsed = 1, int size = Size) => drawer.Draw(World, size, size, 0, now += elapsed);

    /// <summary>The finished picture.</summary>
    public Texture Draw()
    {
        var end = Environment.TickCount64 + 60_000;
        // Goes on while a step still drew something or the drawer waits for work. Each round moves
        // the clock on by a second, and after a real minute the test fails.
        while (DrawOnce() || drawer.IsWaiting)
        {
            Assert.True(Environment.TickCount64 < end, "The picture is never finished.");
            Thread.Sleep(1);
        }
        return drawer.Read(0, Size, Size);
    }

    /// <summary>A square of two metres in front of the camera, facing it.</summary>
    public static Mesh Square(float half = 1) =>
        new()
        {
            Positions = [new(-half, -half, 0), new(-half, half, 0), new(half, half, 0), new(half, -half, 0)],
            Uvs = [new(0, 0), new(0, 1), new(1, 1), new(1, 0)],
            Parts =
            [
                [0, 1, 2, 0, 2, 3],
            ],
        };

    public static Material Plain(uint colour) => new("plain", "Unlit") { Colour = Colour.Hex(colour) };

    public SceneObject Add(Mesh mesh, Material material, Vector3 position = default) =>
        World.Add(new SceneObject("thing", new MeshRenderer { Mesh = mesh, SharedMaterials = [material] }) { LocalPosition = position });
}

static class TextureReading
{
    /// <summary>The colour at a place, both from 0 to 1 and counted from the lower left.</summary>
    public static (int R, int G, int B, int A) At(this Texture picture, float x, float y)
    {
        // Rows are stored from the top, so y is turned round, and adding 0.5 rounds to the nearest
        // pixel. With 96 rows, y 0.75 gives 0.25 * 95 + 0.5 = 24.25, row 24.
        var i = ((int)((1 - y) * (picture.Height - 1) + 0.5f) * picture.Width + (int)(x * (picture.Width - 1) + 0.5f)) * 4;
        return (picture.Pixels[i], picture.Pixels[i + 1], picture.Pixels[i + 2], picture.Pixels[i + 3]);
    }

    public static int Light(this Texture picture, float x, float y) => picture.At(x, y) is var (r, g, b, _) ? r + g + b : 0;

    public static void IsAt(this Texture picture, uint colour, float x, float y)
    {
        var (r, g, b, _) = picture.At(x, y);
        var (red, green, blue) = ((int)(colour >> 16 & 255), (int)(colour >> 8 & 255), (int)(colour & 255));
        // Two steps of 255 are allowed for rounding in each colour. Opacity is not compared.
        Assert.True(
            Math.Abs(r - red) <= 2 && Math.Abs(g - green) <= 2 && Math.Abs(b - blue) <= 2,
            $"At {x}, {y} there is {r:X2}{g:X2}{b:X2} instead of {colour:X6}."
        );
    }
}
