using System.Collections.Concurrent;
using System.Text.RegularExpressions;

namespace Venmora.Shell;

/// <summary>The program's own texts in Arabic, by the English ones. In their list "#" stands for what differs each time, as a number or a name.</summary>
static partial class ArabicTexts
{
    const int MostRemembered = 2000;

    static readonly Lazy<(Dictionary<string, string> Whole, (Regex English, string Arabic)[] Patterns)> texts = new(Read);
    static readonly ConcurrentDictionary<string, string> remembered = [];

    /// <summary>The English text where the list has none.</summary>
    public static string Of(string english)
    {
        if (remembered.TryGetValue(english, out var known)) return known;
        // Those with numbers that run would grow without end.
        if (remembered.Count >= MostRemembered) remembered.Clear();
        var words = english.Trim();
        return remembered[english] = words.Length == 0 ? english : english.Replace(words, Find(words));
    }

    static string Find(string english)
    {
        var (whole, patterns) = texts.Value;
        if (whole.TryGetValue(english, out var arabic)) return arabic;
        foreach (var (pattern, wording) in patterns)
        {
            if (pattern.Match(english) is not { Success: true } match) continue;
            var part = 0;
            return Mark().Replace(wording, _ => whole.GetValueOrDefault(match.Groups[++part].Value, match.Groups[part].Value));
        }
        return english;
    }

    static (Dictionary<string, string>, (Regex, string)[]) Read()
    {
        using var reader = new StreamReader(typeof(ArabicTexts).Assembly.GetManifestResourceStream("Arabic.txt")!);
        var lines = reader.ReadToEnd().Split('\n', StringSplitOptions.RemoveEmptyEntries).Select(line => line.Replace("\\n", "\n").Split('|')).ToLookup(line => line[0].Contains('#'));
        return (lines[false].ToDictionary(line => line[0], line => line[1]),
            // The one that says most is meant.
            [.. lines[true].OrderByDescending(line => line[0].Length).Select(line => (PatternOf(line[0]), line[1]))]);
    }

    static Regex PatternOf(string english) => new($"^{string.Join("(.+?)", english.Split('#').Select(Regex.Escape))}$", RegexOptions.Singleline | RegexOptions.CultureInvariant);

    [GeneratedRegex("#")]
    private static partial Regex Mark();
}
