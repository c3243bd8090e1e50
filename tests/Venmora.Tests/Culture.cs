using System.Globalization;

namespace Venmora.Tests;

/// <summary>Lets a test run on a device with another language.</summary>
sealed class Culture : IDisposable
{
    readonly CultureInfo before = CultureInfo.CurrentCulture;

    public Culture(string name) => CultureInfo.CurrentCulture = CultureInfo.GetCultureInfo(name);

    public void Dispose() => CultureInfo.CurrentCulture = before;
}
