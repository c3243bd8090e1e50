/*
 * Turns strings into other spellings: case styles, plurals, path segments and codes for Turkish
 * letters. The methods keep no state and build on each other: ToCamelCase uses ToPascalCase, and
 * MakeVirtualPath chains the three removals. Everything about Turkish letters runs over the one
 * table Letters, so a new pair there reaches removing, encoding and decoding alike.
 */
using System.Globalization;
using System.Text;
using System.Text.RegularExpressions;

namespace Venmora.Shell;

/// <summary>Case styles, plurals, and texts without Turkish letters, tags or punctuation.</summary>
public static partial class TurkishText
{
    static readonly (char Turkish, char Latin)[] Letters =
    [
        ('ş', 's'),
        ('ğ', 'g'),
        ('ü', 'u'),
        ('ö', 'o'),
        ('ç', 'c'),
        ('ı', 'i'),
        ('İ', 'I'),
        ('Ş', 'S'),
        ('Ç', 'C'),
        ('Ö', 'O'),
        ('Ğ', 'G'),
        ('Ü', 'U'),
    ];

    const string IllegalChars = "'\"[]{}()%$.,!@#^&*\u201D\u201C\u2018\u2019;:~\r\n><\u2026`/?+=\u20AC";

    public static string ToTitleCase(string? s) => string.IsNullOrEmpty(s) ? "" : CultureInfo.CurrentCulture.TextInfo.ToTitleCase(s);

    /// <summary>
    /// Lowers the whole text first, then raises what SentenceStart matches: "HELLO. WORLD" becomes
    /// "Hello. World". A match after a full stop includes the stop and the spaces, which upper case
    /// leaves as they are.
    /// </summary>
    public static string ToSentenceCase(string? s) =>
        string.IsNullOrEmpty(s)
            ? ""
            : SentenceStart().Replace(s.ToLower(CultureInfo.CurrentCulture), start => start.Value.ToUpper(CultureInfo.CurrentCulture));

    /// <summary>
    /// Each match is a small letter and the capital after it, and a space goes between them:
    /// "KitchenSink" becomes "Kitchen Sink".
    /// </summary>
    public static string PascalCaseToTitleCase(string? s) =>
        string.IsNullOrEmpty(s) ? "" : WordStart().Replace(s, pair => $"{pair.Value[0]} {char.ToUpperInvariant(pair.Value[1])}");

    public static string PascalCaseToSentenceCase(string? s) =>
        string.IsNullOrEmpty(s) ? "" : WordStart().Replace(s, pair => $"{pair.Value[0]} {char.ToLowerInvariant(pair.Value[1])}");

    /// <summary>A single word keeps the case of all but its first letter.</summary>
    public static string ToPascalCase(string? s)
    {
        if (string.IsNullOrEmpty(s))
            return "";
        var words = s.Split(' ');
        // Two spaces in a row give an empty word, which has to go before word[0] is read. "living
        // ROOM" becomes "LivingRoom".
        return words.Length == 1
            ? char.ToUpperInvariant(ToTitleCase(s)[0]) + s[1..]
            : string.Concat(words.Where(word => word != "").Select(word => char.ToUpperInvariant(word[0]) + word[1..].ToLowerInvariant()));
    }

    public static string? ToCamelCase(string? s) =>
        string.IsNullOrEmpty(s) ? s : char.ToLowerInvariant(s[0]) + string.Concat(ToPascalCase(s).Skip(1));

    /// <summary>
    /// Without a dot LastIndexOf gives -1, so the range starts at 0 and the whole name comes back.
    /// </summary>
    public static string StripNamespace(string s) => s[(s.LastIndexOf('.') + 1)..];

    /// <summary>
    /// Max turns the -1 of a name without a dot into 0, which gives an empty string instead of a
    /// range that throws.
    /// </summary>
    public static string GetNamespace(string s) => s[..Math.Max(0, s.LastIndexOf('.'))];

    public static string Pluralize(string s)
    {
        // A vowel before the y keeps it: "day" becomes "days", but "city" becomes "cities".
        if (Ends(s, "y") && !(Ends(s, "ay") || Ends(s, "ey") || Ends(s, "uy") || Ends(s, "iy") || Ends(s, "oy")))
            return s[..^1] + "ies";
        return Ends(s, "s") || Ends(s, "h") ? s + "es" : s + "s";
    }

    public static string? Singularize(string? s)
    {
        if (s is null || s.Length < 2)
            return s;
        return Ends(s, "ies") ? s[..^3] + "y" : s[..^1];
    }

    /// <summary>A lower-case path segment.</summary>
    public static string MakeVirtualPath(string source) =>
        RemoveTurkishChars(RemoveIllegalChars(RemoveHtmlTags(source.Trim()))).Trim().Replace(' ', '-').ToLowerInvariant();

    public static string RemoveHtmlTags(string source)
    {
        var text = new StringBuilder(source.Length);
        var insideTag = false;
        foreach (var c in source)
        {
            // The brackets themselves are never copied. After a "<" that is not closed, the rest
            // of the text is dropped.
            if (c is '<' or '>')
                insideTag = c == '<';
            else if (!insideTag)
                text.Append(c);
        }
        return text.ToString();
    }

    /// <summary>
    /// Takes "&lt;" and "&gt;" away too, so tags have to be removed before this, or their names
    /// would stay in the text. Spaces and hyphens are kept.
    /// </summary>
    public static string RemoveIllegalChars(string source) => string.Concat(source.Where(c => !IllegalChars.Contains(c)));

    public static string RemoveTurkishChars(string source) =>
        Letters.Aggregate(source, (text, letter) => text.Replace(letter.Turkish, letter.Latin));

    public static string EncodeTurkishChars(string source, bool shortCode) =>
        Letters.Aggregate(source, (text, letter) => text.Replace(letter.Turkish.ToString(), Code(letter, shortCode)));

    /// <summary>
    /// Undoes EncodeTurkishChars only when shortCode is the same as it was there.
    /// </summary>
    public static string DecodeTurkishChars(string source, bool shortCode) =>
        Letters.Aggregate(source, (text, letter) => text.Replace(Code(letter, shortCode), letter.Turkish.ToString()));

    public static string StringArrayToString(string[] items) => string.Join(' ', items).Trim();

    /// <summary>
    /// For 'ş' this is "~s" or "&amp;#351;". No two letters of the table share a Latin one, case
    /// included, so each short code leads back to one letter.
    /// </summary>
    static string Code((char Turkish, char Latin) letter, bool shortCode) => shortCode ? "~" + letter.Latin : $"&#{(int)letter.Turkish};";

    static bool Ends(string s, string end) => s.EndsWith(end, ignoreCase: false, CultureInfo.CurrentCulture);

    [GeneratedRegex(@"(^[a-z])|\.\s+(.)", RegexOptions.ExplicitCapture)]
    private static partial Regex SentenceStart();

    [GeneratedRegex("[a-z][A-Z]")]
    private static partial Regex WordStart();
}
