using System.Globalization;

namespace LocalServer;

static class Words
{
    static readonly CompareInfo turkishRules = CultureInfo.GetCultureInfo("tr-TR").CompareInfo;
    static readonly CompareInfo englishRules = CultureInfo.GetCultureInfo("en-US").CompareInfo;

    /// <summary>Finds "kose" in "Köşe" and "istanbul" in "İstanbul".</summary>
    public static bool Contain(string text, string part, bool turkish = true) =>
        (turkish ? turkishRules : englishRules).IndexOf(text, part, CompareOptions.IgnoreCase | CompareOptions.IgnoreNonSpace) >= 0;
}
