/*
 * Times the frames of a world that holds only a root, then of the same world with 1,000 parts
 * under it; the difference is the cost of their updates. A plain loop over the same components
 * shows how much of that the calls themselves take. At last the bytes allocated per frame are
 * counted in the full world.
 */
using System.Diagnostics;
using Engine;

/// <summary>
/// 1,000 components with updates, beside a bare loop of the same calls: at most 0.2 ms a frame. At rest nothing is allocated.
/// </summary>
static class SceneBench
{
    const int Components = 1000,
        Frames = 2000;

    /// <summary>
    /// Its update does next to nothing, so the time measured is that of reaching it.
    /// </summary>
    sealed class Counting : Component, IUpdate
    {
        public long Count;

        public void Update() => Count++;
    }

    public static void Run()
    {
        var world = new World();
        var parts = Enumerable.Range(0, Components).Select(_ => new Counting()).ToArray();
        var root = world.Add(new SceneObject("Root"));
        var empty = FrameTime(world);
        foreach (var part in parts)
            root.Children.Add(new SceneObject("Part", part));
        var full = FrameTime(world);
        Console.WriteLine(
            $"{Components} updates in {full - empty:0.000} ms a frame (at most 0.2); the calls alone take {CallsAlone(parts):0.000} ms"
        );

        // Counts this thread only. The full world has run 4,000 frames by now, so allocations of
        // the first frames are not included.
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < Frames; i++)
            world.Frame(World.StepLength);
        Console.WriteLine(
            $"{(GC.GetAllocatedBytesForCurrentThread() - before) / (double)Frames:0.##} bytes allocated a frame at rest (none)"
        );
    }

    /// <summary>
    /// The first 2,000 frames are not timed; they let compilation and first use pass.
    /// </summary>
    static double FrameTime(World world)
    {
        for (var i = 0; i < Frames; i++)
            world.Frame(World.StepLength);
        var start = Stopwatch.GetTimestamp();
        for (var i = 0; i < Frames; i++)
            world.Frame(World.StepLength);
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds / Frames;
    }

    /// <summary>
    /// Taking the parts as IUpdate makes these calls go through the interface. The warm-up is as
    /// long as in FrameTime.
    /// </summary>
    static double CallsAlone(IUpdate[] parts)
    {
        for (var i = 0; i < Frames; i++)
            foreach (var part in parts)
                part.Update();
        var start = Stopwatch.GetTimestamp();
        for (var i = 0; i < Frames; i++)
            foreach (var part in parts)
                part.Update();
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds / Frames;
    }
}
