namespace Engine;

/// <summary>A small file can ask for any amount of memory by naming the same data again and again: this is where it ends.</summary>
sealed class MemoryBudget(long bytes = 512L << 20)
{
    public void Spend(long amount)
    {
        if (amount < 0 || amount > bytes) throw new PackageException("The package needs too much memory.");
        bytes -= amount;
    }
}
