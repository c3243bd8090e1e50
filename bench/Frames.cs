using Engine;

/// <summary>Frames of a world that has no window.</summary>
static class Frames
{
    /// <summary>One frame, with some time for what works beside it.</summary>
    public static void Frame(World world)
    {
        world.Frame(World.StepLength);
        Thread.Sleep(1);
    }

    public static void Until(World world, Func<bool> done)
    {
        while (!done())
            Frame(world);
    }

    /// <summary>One frame with its interface.</summary>
    public static void DrawnFrame(World world)
    {
        world.Frame(World.StepLength);
        if (!world.NeedsDrawing)
            return;
        world.BeginDrawing();
        world.Interface.Draw();
    }
}
