using System.Globalization;
using System.Text;

namespace Venmora.Shell;

/// <summary>
/// Finds typed words whatever their case and their marks: "yesil" finds "Yeşil", and "ISIK" finds "ışık". Many keyboards lack these
/// letters. A plural finds what its singular finds.
/// </summary>
public static class TextSearch
{
    const int LeastSingular = 3;

    static readonly (string Plural, string Singular)[] turkish = [("lar", ""), ("ler", "")],
        english = [("s", ""), ("ves", "f"), ("ies", "y"), ("xes", "x"), ("sses", "ss"), ("ches", "ch"), ("shes", "sh")];

    public static bool Finds(this string wanted, string? text) =>
        text is not null && Plain(text).Contains(Plain(wanted), StringComparison.Ordinal);

    /// <summary>The typed words, ready for many searches: each as it is, then the singulars that it may belong to.</summary>
    public static string[][] Words(string typed) =>
        [.. Plain(typed).Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries).Select(Forms)];

    // Each language by itself: "ofis" is no plural, and neither is "roller".
    static string[] Forms(string word) =>
        [
            word,
            .. word[0] is >= 'ء' and <= 'ي' ? WithArticle(word) : [],
            .. (Texts.InTurkish ? turkish : english)
                .Where(ending => word.EndsWith(ending.Plural, StringComparison.Ordinal))
                .Select(ending => word[..^ending.Plural.Length] + ending.Singular)
                .Where(singular => singular.Length >= LeastSingular),
        ];

    /// <summary>Arabic names have "the" and "and the" at their words, and sofas where somebody types a sofa.</summary>
    static string[] WithArticle(string word)
    {
        const string the = "ال";
        var bare = word.StartsWith(the, StringComparison.Ordinal) ? word[the.Length..] : word;
        bare = bare.TrimEnd('ة');
        return bare.Length < LeastSingular ? [] : [bare, the + bare, "و" + the + bare];
    }

    /// <summary>Small letters without marks, ready for many searches.</summary>
    public static string Plain(string text)
    {
        var folded = new StringBuilder(text.Length);
        foreach (var letter in text)
            if (letter == 'ı')
                folded.Append('i');
            else if (char.IsAscii(letter) || char.IsSurrogate(letter))
                folded.Append(char.ToLowerInvariant(letter));
            else
                foreach (var part in letter.ToString().Normalize(NormalizationForm.FormD))
                    if (CharUnicodeInfo.GetUnicodeCategory(part) != UnicodeCategory.NonSpacingMark)
                        folded.Append(char.ToLowerInvariant(part));
        return folded.ToString();
    }

    /// <summary>
    /// Whether a word of the text begins with a form of the typed one when a slip of the hand is forgiven. All are plain.
    /// </summary>
    public static bool Resembles(string[] forms, ReadOnlySpan<char> text)
    {
        // Short words have too many neighbours.
        const int shortest = 6;
        foreach (var form in forms)
            for (var i = 0; i < text.Length && form.Length >= shortest; i++)
                if (char.IsLetterOrDigit(text[i]) && (i == 0 || !char.IsLetterOrDigit(text[i - 1])) && HasOneSlip(form, text[i..]))
                    return true;
        return false;
    }

    /// <summary>A letter too many, one missing, a wrong one, or two that have changed places. The first is right.</summary>
    static bool HasOneSlip(ReadOnlySpan<char> typed, ReadOnlySpan<char> word)
    {
        var same = typed.CommonPrefixLength(word);
        if (same == 0 || same == typed.Length)
            return same > 0;
        var wrong = typed[same..];
        var right = word[same..];
        return right.StartsWith(wrong[1..])
            || right.Length > 0 && (right[1..].StartsWith(wrong) || right[1..].StartsWith(wrong[1..]))
            || wrong.Length > 1 && right.Length > 1 && wrong[0] == right[1] && wrong[1] == right[0] && right[2..].StartsWith(wrong[2..]);
    }
}
