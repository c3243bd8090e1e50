using System.Globalization;
using System.Runtime.CompilerServices;
using Venmora.Shell;

namespace Venmora.Tests;

/// <summary>The tests' device knows no region, whatever this machine does: numbers follow the program's language.</summary>
static class PlainDevice
{
    static readonly string folder = Directory.CreateTempSubdirectory("venmora-").FullName;

    /// <summary>Nobody has chosen anything here, whatever the last test did.</summary>
    internal static void Reset() => _ = new Engine.DataFolder(folder);

    [ModuleInitializer]
    internal static void Begin()
    {
        Reset();
        Region.IsKnown = false;
        CultureInfo.DefaultThreadCurrentCulture = CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
    }
}
