using System.Globalization;

namespace Venmora.Shell;

/// <summary>Finds typed words whatever their case, by the letters of the language in use: "i" belongs to "İ" in Turkish and to "I" in English.</summary>
public static class TextSearch
{
    static readonly CompareInfo turkish = CultureInfo.GetCultureInfo("tr-TR").CompareInfo, english = CultureInfo.GetCultureInfo("en-US").CompareInfo;

    public static bool Finds(this string wanted, string? text) =>
        text is not null && (Texts.InTurkish ? turkish : english).IndexOf(text, wanted, CompareOptions.IgnoreCase) >= 0;
}
