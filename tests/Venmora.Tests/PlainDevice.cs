using System.Globalization;
using System.Runtime.CompilerServices;
using Venmora.Shell;

namespace Venmora.Tests;

/// <summary>The tests' device knows no region, whatever this machine does: numbers follow the program's language.</summary>
static class PlainDevice
{
    [ModuleInitializer]
    internal static void Begin()
    {
        Region.IsKnown = false;
        CultureInfo.DefaultThreadCurrentCulture = CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
    }
}
