using System.Globalization;
using System.Runtime.CompilerServices;
using Engine;
using Venmora.Shell;

namespace Venmora.Tests;

/// <summary>The tests' device knows no region, whatever this machine does: numbers follow the program's language.</summary>
static class PlainDevice
{
    static DataFolder? data;

    /// <summary>Nobody has chosen anything here, whatever the last test did.</summary>
    internal static void Reset()
    {
        Remove();
        data = new DataFolder(Directory.CreateTempSubdirectory("venmora-").FullName);
    }

    static void Remove()
    {
        if (data is null)
            return;
        data.Values.Dispose();
        Directory.Delete(data.Path, recursive: true);
        data = null;
    }

    [ModuleInitializer]
    internal static void Begin()
    {
        Reset();
        AppDomain.CurrentDomain.ProcessExit += (_, _) => Remove();
        Region.IsKnown = false;
        CultureInfo.DefaultThreadCurrentCulture = CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
    }
}
