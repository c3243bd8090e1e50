using System.Globalization;

namespace LocalServer.Catalogue;

static class Prices
{
    static readonly CultureInfo turkish = CultureInfo.GetCultureInfo("tr-TR");

    /// <summary>Amounts look the same in every language.</summary>
    public static string Shown(decimal amount) => amount.ToString("N2", turkish);

    public static string Plain(decimal amount) => amount.ToString("0.##", CultureInfo.InvariantCulture);
}
