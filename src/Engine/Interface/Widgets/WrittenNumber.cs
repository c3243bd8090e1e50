using System.Globalization;
using System.Text;

namespace Engine;

/// <summary>Numbers as keyboards and devices of many scripts write them.</summary>
public static class WrittenNumber
{
    /// <summary>
    /// The same text with the digits from 0 to 9 and a common minus. Marks of the Arabic script become a decimal comma, or go where they
    /// group thousands.
    /// </summary>
    public static string Plain(string text)
    {
        if (Ascii.IsValid(text))
            return text;
        var plain = new StringBuilder(text.Length);
        foreach (var letter in text)
        {
            if (char.IsDigit(letter))
                plain.Append((char)('0' + CharUnicodeInfo.GetDecimalDigitValue(letter)));
            else if (letter is '\u066b' or '\u060c')
                plain.Append(',');
            else if (letter == '\u2212')
                plain.Append('-');
            // Devices also write marks that turn the direction of the text.
            else if (letter != '\u066c' && char.GetUnicodeCategory(letter) != UnicodeCategory.Format)
                plain.Append(letter);
        }
        return plain.ToString();
    }
}
