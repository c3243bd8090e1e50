using System.Globalization;

namespace LocalServer;

static class Words
{
    static readonly CompareInfo Turkish = CultureInfo.GetCultureInfo("tr-TR").CompareInfo;
    static readonly CompareInfo English = CultureInfo.GetCultureInfo("en-US").CompareInfo;

    /// <summary>Finds "kose" in "Köşe" and "istanbul" in "İstanbul".</summary>
    public static bool Contain(string text, string part, bool turkish = true) =>
        (turkish ? Turkish : English).IndexOf(text, part, CompareOptions.IgnoreCase | CompareOptions.IgnoreNonSpace) >= 0;
}
