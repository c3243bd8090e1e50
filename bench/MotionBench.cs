/*
 * Compares the cost of moving pictures of a furnished room with that of one plain textured pass of
 * the same size. Run starts the app offscreen, waits until the room is finished and the process
 * quiet, then alternates the bare pass, a turning camera and a dragged chair. Each has a Cost that
 * adds up its figures over all rounds; Settle brings the app to rest after every movement, so the
 * next one starts from a still picture. Dividing by the bare pass expresses the results in passes,
 * which depend less on the machine than milliseconds do.
 */
using System.Diagnostics;
using System.Numerics;
using Engine;
using Silk.NET.OpenGL;
using Venmora;
using Venmora.Showroom;

/// <summary>How fast a furnished room follows the hand.</summary>
static class MotionBench
{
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
                    Room = "mutfak_adacayi",
                },
                new Venmora.Settings()
            );
            // The pattern also fails on null, so stepping goes on while there is no room yet as
            // well as while it is unfinished.
            while (app.World.All<ShownRoom>().FirstOrDefault() is not { Finished: true })
                Step(app);
            Settle(app);
            AwaitQuiet();
            Settle(app);
            var gl = app.Window.Gl;
            // Declared after the app and therefore disposed before it, while the app's GL is still
            // there to free the pass's resources.
            using var bare = new BarePass(gl, 1440, 900);
            bare.Draw();

            var eye = Camera.Main!.Object;
            var chair = app.World.Find("ObjectItem1014")!;
            var (turn, drag, pass) = (new Cost(), new Cost(), new Cost());
            // In turns, so that whatever else the machine does troubles all alike.
            for (var round = 0; round < 4; round++)
            {
                pass.Measure(40, _ => bare.Draw());
                turn.Measure(40, _ =>
                {
                    // Forty steps of 0.5 one way in even rounds and back in odd ones, so after
                    // every second round the camera is where it began.
                    eye.TurnAround(Vector3.Zero, Vector3.UnitY, round % 2 == 0 ? 0.5f : -0.5f);
                    Step(app);
                });
                turn.Finish(() => Settle(app));
                drag.Measure(40, i =>
                {
                    // Twenty steps of 0.06 out and twenty back, while the other axis swings by
                    // 0.02 either way: -0.02 for even i, 0.02 for odd. Over 40 steps both add up
                    // to zero, so each round drags the chair from the same place.
                    chair.Position += new Vector3(i < 20 ? 0.06f : -0.06f, 0, 0.02f * (i % 2 * 2 - 1));
                    Step(app);
                });
                drag.Finish(() => Settle(app));
            }
            Console.WriteLine($"one textured pass over 1440×900: {pass}");
            Console.WriteLine(
                $"a furnished room that turns: {turn}, {turn.Processor / pass.Processor:0.0} passes (at most 7.8), the first after {turn.First:0} ms (at most 60), finished {turn.Later:0} ms later"
            );
            Console.WriteLine(
                $"a chair dragged in it: {drag}, {drag.Processor / pass.Processor:0.0} passes (at most 5), {turn.Processor / drag.Processor:0.0} times as fast, finished {drag.Later:0} ms later"
            );
        }
        finally
        {
            Directory.Delete(folder, recursive: true);
        }
    }

    /// <summary>
    /// Sums over several calls of Measure; the properties divide by the pictures drawn or by the
    /// rests taken. First and Later need at least one Finish, or they divide by zero. The bare pass
    /// has none, and only its Rate and Processor are read.
    /// </summary>
    sealed class Cost
    {
        int pictures,
            ends;
        double time,
            processor,
            first,
            later;

        public double Rate => pictures / time;

        /// <summary>Milliseconds that all processors together work on one picture.</summary>
        public double Processor => processor / pictures;

        /// <summary>How many milliseconds the first picture takes after a rest.</summary>
        public double First => first / ends;
        public double Later => later / ends;

        public void Measure(int count, Action<int> draw)
        {
            var (watch, before) = (Stopwatch.StartNew(), Process.GetCurrentProcess().TotalProcessorTime);
            for (var i = 0; i < count; i++)
            {
                draw(i);
                // Only the first picture after a rest goes into this sum; it also stays part of
                // the total time.
                if (i == 0)
                    first += watch.Elapsed.TotalMilliseconds;
            }
            pictures += count;
            time += watch.Elapsed.TotalSeconds;
            processor += (Process.GetCurrentProcess().TotalProcessorTime - before).TotalMilliseconds;
        }

        /// <summary>
        /// Call it once after each Measure: it times how long the app takes to come to rest, and
        /// its count of ends is the divisor for First too.
        /// </summary>
        public void Finish(Action settle)
        {
            var watch = Stopwatch.StartNew();
            settle();
            later += watch.Elapsed.TotalMilliseconds;
            ends++;
        }

        public override string ToString() => $"{Rate:0} a second, {Processor:0.0} ms of processor time each";
    }

    /// <summary>Fills as many pixels as the window has with a picture.</summary>
    sealed class BarePass : IDisposable
    {
        readonly GL gl;
        readonly ShaderProgram program;
        readonly Darkroom darkroom;
        readonly ViewPicture view;

        public BarePass(GL gl, int width, int height)
        {
            this.gl = gl;
            (darkroom, view) = (new Darkroom(gl), new ViewPicture(gl));
            view.Resize(width, height, 0);
            program = new ShaderProgram(
                gl,
                "bare",
                PictureShaders.Vertex,
                "in vec2 spot; uniform sampler2D picture; out vec4 result; void main() { result = texture(picture, spot); }",
                "picture"
            );
        }

        public void Draw()
        {
            gl.BindFramebuffer(FramebufferTarget.Framebuffer, view.QuickFrame);
            gl.Viewport(0, 0, (uint)view.Width, (uint)view.Height);
            // The app draws through the same GL, and blending, depth or scissor tests left on by
            // it would change how many pixels are written and at what cost.
            gl.Disable(EnableCap.Blend);
            gl.Disable(EnableCap.DepthTest);
            gl.Disable(EnableCap.ScissorTest);
            gl.ActiveTexture(TextureUnit.Texture0);
            gl.BindTexture(TextureTarget.Texture2D, view.QuickSmooth);
            program.Use();
            darkroom.DrawAll();
            // GL calls may return before their work is done. Waiting here puts the whole pass
            // inside the time that Cost takes.
            gl.Finish();
        }

        public void Dispose()
        {
            foreach (var part in (ReadOnlySpan<IDisposable>)[program, darkroom, view])
                part.Dispose();
        }
    }

    /// <summary>In a new data folder the local server first packs its content, on all processors.</summary>
    static void AwaitQuiet()
    {
        TimeSpan before;
        do
        {
            before = Process.GetCurrentProcess().TotalProcessorTime;
            // Quiet means at most 50 ms of processor time within half a second, a tenth of one
            // processor, summed over all threads.
            Thread.Sleep(500);
        } while (Process.GetCurrentProcess().TotalProcessorTime - before > TimeSpan.FromMilliseconds(50));
    }

    static void Settle(App app)
    {
        for (var still = 0; still < 5; )
        {
            var before = app.Loop.Pictures;
            Step(app);
            // Five steps in a row must bring no new picture and leave no better one awaited; a
            // single step that does starts the count again at 0.
            still = app.Loop.Pictures == before && !app.World.AwaitsBetterPicture ? still + 1 : 0;
        }
    }

    static void Step(App app) => app.Loop.Step(1 / 60.0);
}
