namespace Engine;

/// <summary>
/// A small file can ask for any amount of memory and time by naming the same data again and again: this is where it ends. Several packages
/// are read at once, but only one of those that need much.
/// </summary>
sealed class MemoryBudget : IDisposable
{
    const long Most = 384L << 20,
        Much = 48L << 20;

    static readonly SemaphoreSlim turn = new(1);

    long spent;
    bool hasTurn;

    public void Spend(long amount)
    {
        if (amount < 0 || amount > Most - spent)
            throw new PackageException("The package needs too much memory.");
        spent += amount;
        if (hasTurn || spent <= Much)
            return;
        turn.Wait();
        hasTurn = true;
    }

    public void Dispose()
    {
        if (!hasTurn)
            return;
        // Else what the last one has left behind is still there while the next one is read.
        GC.Collect(2, GCCollectionMode.Forced, blocking: true);
        turn.Release();
    }
}
