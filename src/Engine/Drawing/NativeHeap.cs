using System.Runtime.InteropServices;

namespace Engine;

/// <summary>How the C library deals with the memory that pictures take in software drawing.</summary>
static partial class NativeHeap
{
    const int KeptAtEnd = -1,
        SmallestMapped = -3;

    /// <summary>
    /// Large blocks are given back to the system as soon as they are freed. Left to itself, the library keeps hundreds of megabytes after a
    /// room's pictures have been unpacked. But what the driver takes for each picture stays: fetching that from the system again and again
    /// takes longer than preparing the triangles.
    /// </summary>
    public static void ReturnLargeBlocks()
    {
        if (!OperatingSystem.IsLinux())
            return;
        try
        {
            _ = mallopt(SmallestMapped, 1 << 20);
            _ = mallopt(KeptAtEnd, 16 << 20);
        }
        catch (Exception error) when (error is EntryPointNotFoundException or DllNotFoundException)
        { /* Another C library, with ways of its own. */
        }
    }

    /// <summary>Gives back what lies unused, once no pictures follow.</summary>
    public static void ReturnUnused()
    {
        if (!OperatingSystem.IsLinux())
            return;
        try
        {
            _ = malloc_trim(0);
        }
        catch (Exception error) when (error is EntryPointNotFoundException or DllNotFoundException)
        { /* As above. */
        }
    }

    [LibraryImport("libc")]
    private static partial int mallopt(int parameter, int value);

    [LibraryImport("libc")]
    private static partial int malloc_trim(nuint kept);
}
