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

    static readonly string[] plurals = ["lar", "ler", "s"];

    /// <summary>Whether a word of the text begins with the typed one, when its plural or one slip of the hand is forgiven. Both are plain.</summary>
    public static bool Resembles(string typed, ReadOnlySpan<char> text)
    {
        // Short words have too many neighbours.
        const int shortest = 3, surest = 6;
        var ending = Array.Find(plurals, ending => typed.Length >= shortest + ending.Length && typed.EndsWith(ending, StringComparison.Ordinal));
        var one = typed.AsSpan(0, typed.Length - (ending?.Length ?? 0));
        for (var i = 0; i < text.Length; i++)
        {
            if (!char.IsLetterOrDigit(text[i]) || i > 0 && char.IsLetterOrDigit(text[i - 1])) continue;
            var word = text[i..];
            if (ending is not null && word.StartsWith(one) || one.Length >= surest && HasOneSlip(one, word)) return true;
        }
        return false;
    }

    /// <summary>A letter too many, one missing, a wrong one, or two that have changed places. The first is right.</summary>
    static bool HasOneSlip(ReadOnlySpan<char> typed, ReadOnlySpan<char> word)
    {
        var same = typed.CommonPrefixLength(word);
        if (same == 0 || same == typed.Length) return same > 0;
        var wrong = typed[same..];
        var right = word[same..];
        return right.StartsWith(wrong[1..]) || right.Length > 0 && (right[1..].StartsWith(wrong) || right[1..].StartsWith(wrong[1..]))
            || wrong.Length > 1 && right.Length > 1 && wrong[0] == right[1] && wrong[1] == right[0] && right[2..].StartsWith(wrong[2..]);
    }
}
