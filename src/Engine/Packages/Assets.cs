namespace Engine;

/// <summary>Meshes, materials, textures and packages in memory.</summary>
public static class Assets
{
    // Callers ask after every list they clear and every product they place; collecting each time would cost more than it gives.
    const int Pause = 3000;

    static readonly Timer timer = new(_ => Collect());
    static long lastTime = Environment.TickCount64 - Pause;
    static int asked;

    /// <summary>
    /// Gives back the memory of what nobody uses any more. That happens beside the main loop, soon but not at once: whoever waits for
    /// the result goes on in the next frame.
    /// </summary>
    public static IWait ReleaseUnused()
    {
        if (Interlocked.Exchange(ref asked, 1) == 0)
            timer.Change(Math.Max(0, Volatile.Read(ref lastTime) + Pause - Environment.TickCount64), Timeout.Infinite);
        return Asked.Once;
    }

    static void Collect()
    {
        Volatile.Write(ref lastTime, Environment.TickCount64);
        Volatile.Write(ref asked, 0);
        GC.Collect(2, GCCollectionMode.Forced, blocking: false);
        SharedPictures.ForgetUnused();
        PackageLoader.ForgetUnusedOfCurrent();
    }

    sealed class Asked : IWait
    {
        public static readonly Asked Once = new();
        public bool Done => true;
    }
}
