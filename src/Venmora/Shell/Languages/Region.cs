using System.Globalization;

namespace Venmora.Shell;

/// <summary>
/// How numbers and dates are written: as the device has it, or as the program's language does where the device knows no region.
/// </summary>
static class Region
{
    /// <summary>Whether the device knows its region.</summary>
    internal static bool IsKnown { get; set; } =
        CultureInfo.InstalledUICulture.Name.Length > 0 || CultureInfo.CurrentCulture.Name.Length > 0;

    public static void Follow(string language)
    {
        if (IsKnown)
            return;
        CultureInfo.DefaultThreadCurrentCulture = CultureInfo.CurrentCulture = CultureInfo.GetCultureInfo(
            language is "TR" or "" ? "tr-TR" : "en-GB"
        );
    }
}
