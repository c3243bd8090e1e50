/*
 * Steps a world through thousands of frames and prints their time, allocated bytes and drawn
 * pictures, first without the account's window, then with it open in three states. Run sets a
 * state and Measure counts; Step advances the one static world, draws it if needed and adds to the
 * static counter of pictures. The baseline has to come before Show, since nothing here closes the
 * window again.
 */
using System.Diagnostics;
using System.Numerics;
using Engine;
using Venmora.SignInKit;

/// <summary>
/// The website account's window is described anew in each frame. At rest that may cost next to nothing: no memory, no picture.
/// </summary>
static class AccountBench
{
    const int Frames = 2000;

    static readonly World world = new() { WindowSize = new Vector2(1440, 900) };
    static int pictures;

    public static void Run()
    {
        var data = Directory.CreateTempSubdirectory("venmora-bench").FullName;
        try
        {
            // Disposed when the try block ends, thus before the finally block deletes the folder
            // beneath it.
            using var values = new DataFolder(data).Values;
            Measure("baseline: no window");
            KVLoginGUI.Show();
            foreach (var state in (KVLStates[])[KVLStates.LoginMenu, KVLStates.RegisterAccount, KVLStates.AccountInfo])
            {
                for (var i = 0; i < 60; i++)
                    Step();
                KVLoginGUI.Instance.LoginState = state;
                Step();
                // The caret of a field blinks.
                world.Interface.Focus = null;
                Measure($"open, {state}");
            }
        }
        finally
        {
            Directory.Delete(data, recursive: true);
        }
    }

    static void Measure(string what)
    {
        // These frames are not counted: they absorb the cost of the change and of first calls, so
        // that the second loop sees a window at rest.
        for (var i = 0; i < Frames; i++)
            Step();
        var (drawn, allocated, start) = (pictures, GC.GetAllocatedBytesForCurrentThread(), Stopwatch.GetTimestamp());
        for (var i = 0; i < Frames; i++)
            Step();
        var time = Stopwatch.GetElapsedTime(start).TotalMicroseconds / Frames;
        Console.WriteLine(
            $"{what, -28}{time, 8:0.0} µs a frame, {GC.GetAllocatedBytesForCurrentThread() - allocated} bytes and {pictures - drawn} pictures in {Frames:N0} frames"
        );
    }

    static void Step()
    {
        world.Frame(1 / 60.0);
        if (!world.NeedsDrawing)
            return;
        world.BeginDrawing();
        world.Interface.Draw();
        pictures++;
    }
}
