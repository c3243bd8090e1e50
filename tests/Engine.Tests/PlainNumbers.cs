using System.Globalization;
using System.Runtime.CompilerServices;

namespace Engine.Tests;

/// <summary>Tests write numbers into files and expectations, with a point on every machine.</summary>
static class PlainNumbers
{
    [ModuleInitializer]
    internal static void Begin() => CultureInfo.DefaultThreadCurrentCulture = CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
}
