using System.Globalization;
using System.Text;

namespace LocalServer;

static class Words
{
    /// <summary>Whatever the case and the marks on the letters: finds "uclu" in "Üçlü" and "ISIK" in "ışık".</summary>
    public static bool Contain(string text, string part) => Plain(text).Contains(Plain(part), StringComparison.Ordinal);

    static string Plain(string text) =>
        string.Concat(
                text.Replace('ı', 'i')
                    .Normalize(NormalizationForm.FormD)
                    .Where(letter => CharUnicodeInfo.GetUnicodeCategory(letter) != UnicodeCategory.NonSpacingMark)
            )
            .ToLowerInvariant();
}
