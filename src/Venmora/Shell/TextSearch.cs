using System.Globalization;

namespace Venmora.Shell;

/// <summary>Finds typed words whatever their case, by the letters of the language in use: "i" belongs to "İ" in Turkish and to "I" in English.</summary>
public static class TextSearch
{
    static readonly CultureInfo turkish = CultureInfo.GetCultureInfo("tr-TR"), english = CultureInfo.GetCultureInfo("en-US");

    static CultureInfo InUse => Texts.InTurkish ? turkish : english;

    public static bool Finds(this string wanted, string? text) =>
        text is not null && InUse.CompareInfo.IndexOf(text, wanted, CompareOptions.IgnoreCase) >= 0;

    /// <summary>In small letters, for lists so long that they are searched letter by letter.</summary>
    public static string Fold(string text) => InUse.TextInfo.ToLower(text).Replace('İ', 'i');
}
