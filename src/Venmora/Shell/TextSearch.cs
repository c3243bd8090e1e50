using System.Globalization;
using System.Text;

namespace Venmora.Shell;

/// <summary>Finds typed words whatever their case and their marks: "yesil" finds "Yeşil", and "ISIK" finds "ışık". Many keyboards lack these letters.</summary>
public static class TextSearch
{
    public static bool Finds(this string wanted, string? text) => text is not null && Plain(text).Contains(Plain(wanted), StringComparison.Ordinal);

    /// <summary>Small letters without marks, ready for many searches.</summary>
    public static string Plain(string text)
    {
        var folded = new StringBuilder(text.Length);
        foreach (var letter in text)
            if (letter == 'ı') folded.Append('i');
            else if (char.IsAscii(letter) || char.IsSurrogate(letter)) folded.Append(char.ToLowerInvariant(letter));
            else
                foreach (var part in letter.ToString().Normalize(NormalizationForm.FormD))
                    if (CharUnicodeInfo.GetUnicodeCategory(part) != UnicodeCategory.NonSpacingMark) folded.Append(char.ToLowerInvariant(part));
        return folded.ToString();
    }
}
