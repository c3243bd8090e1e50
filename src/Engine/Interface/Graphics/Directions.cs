using System.Text.RegularExpressions;

namespace Engine;

/// <summary>
/// Lines with letters of both directions, as an Arabic sentence with a Latin name, a size or a price. Each stretch of the other direction
/// is set apart, so that a number keeps its unit behind it and what stands around keeps its place. Only what is drawn has these marks,
/// never the text itself.
/// </summary>
static partial class Directions
{
    const string Leftwards = @"\u0590-\u08FF\uFB1D-\uFDFF\uFE70-\uFEFC",
        Bracket = $@"\([^{Leftwards}<>·()\n]*\)";

    public static bool Mixed(string text) => AnyLeftwards().IsMatch(text) && AnyRightwards().IsMatch(text);

    public static string Isolated(string text, bool mirrored) =>
        mirrored ? RightwardStretch().Replace(text, "\u2066$0\u2069") : LeftwardStretch().Replace(text, "\u2067$0\u2069");

    [GeneratedRegex($"[{Leftwards}]")]
    private static partial Regex AnyLeftwards();

    // After an Arabic word, the groups of a number such as "2026-0017" and its "%" or "°" would change places.
    [GeneratedRegex($@"[\p{{L}}-[{Leftwards}]]|\d[- ]\d|\d[%°]")]
    private static partial Regex AnyRightwards();

    // Marks of "<b>" stay outside; "·" parts what belongs together. Paths and telephone numbers begin with a mark of their own.
    [GeneratedRegex(
        $@"[/+]?[\p{{L}}\p{{N}}-[{Leftwards}]](?:(?:[^{Leftwards}<>·()\n]|{Bracket})*(?:[\p{{L}}\p{{N}}%°-[{Leftwards}]]|{Bracket}))?(?![^<>]*>)"
    )]
    private static partial Regex RightwardStretch();

    [GeneratedRegex($@"(?=\p{{L}})[{Leftwards}](?:[^\p{{L}}\p{{N}}<>·\n]*[{Leftwards}]+)*")]
    private static partial Regex LeftwardStretch();
}
