using System.Globalization;

namespace LocalServer.Catalogue;

static class Prices
{
    static readonly CultureInfo Turkish = CultureInfo.GetCultureInfo("tr-TR");

    /// <summary>Amounts look the same in every language.</summary>
    public static string Shown(decimal amount) => amount.ToString("N2", Turkish);

    public static string Plain(decimal amount) => amount.ToString("0.##", CultureInfo.InvariantCulture);
}
