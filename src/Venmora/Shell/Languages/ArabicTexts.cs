using System.Collections.Concurrent;

namespace Venmora.Shell;

/// <summary>
/// The program's own texts in Arabic, by the English ones. In their list "#" stands for what differs each time, as a number or a name.
/// </summary>
static class ArabicTexts
{
    const int MostRemembered = 2000;

    /// <summary>Patterns are what stands around their marks.</summary>
    static readonly Lazy<(Dictionary<string, string> Whole, (string[] English, string[] Arabic)[] Patterns)> texts = new(Read);
    static readonly ConcurrentDictionary<string, string> remembered = [];

    /// <summary>The English text where the list has none.</summary>
    public static string Of(string english)
    {
        if (remembered.TryGetValue(english, out var known))
            return known;
        // Those with numbers that run would grow without end.
        if (remembered.Count >= MostRemembered)
            remembered.Clear();
        var words = english.Trim();
        return remembered[english] = words.Length == 0 ? english : english.Replace(words, Find(words));
    }

    /// <summary>Only what the list has word by word.</summary>
    public static string Known(string name) => texts.Value.Whole.GetValueOrDefault(name, name);

    static string Find(string english)
    {
        var (whole, patterns) = texts.Value;
        if (whole.TryGetValue(english, out var arabic))
            return arabic;
        foreach (var (pattern, wording) in patterns)
            if (Between(pattern, english) is { } parts)
                return string.Concat(
                    wording.Select(
                        (words, place) => place == 0 ? words : whole.GetValueOrDefault(parts[place - 1], parts[place - 1]) + words
                    )
                );
        return english;
    }

    /// <summary>
    /// What a text has at the marks of a pattern, each as short as can be; nothing where it is another text. Names in it can be long and
    /// from anywhere.
    /// </summary>
    static string[]? Between(string[] pattern, string text)
    {
        if (!text.StartsWith(pattern[0], StringComparison.Ordinal) || !text.EndsWith(pattern[^1], StringComparison.Ordinal))
            return null;
        var parts = new string[pattern.Length - 1];
        var (from, end) = (pattern[0].Length, text.Length - pattern[^1].Length);
        for (var i = 0; i < parts.Length; i++)
        {
            if (from >= end)
                return null;
            var to = i == parts.Length - 1 ? end : text.IndexOf(pattern[i + 1], from + 1, StringComparison.Ordinal);
            if (to < 0)
                return null;
            parts[i] = text[from..to];
            from = to + pattern[i + 1].Length;
        }
        return parts;
    }

    static (Dictionary<string, string>, (string[], string[])[]) Read()
    {
        using var reader = new StreamReader(typeof(ArabicTexts).Assembly.GetManifestResourceStream("Arabic.txt")!);
        var lines = reader
            .ReadToEnd()
            .ReplaceLineEndings("\n")
            .Split('\n', StringSplitOptions.RemoveEmptyEntries)
            .Select(line => line.Replace("\\n", "\n").Split('|'))
            .ToLookup(line => line[0].Contains('#'));
        return (
            lines[false].ToDictionary(line => line[0], line => line[1]),
            // The one that says most is meant.
            [.. lines[true].OrderByDescending(line => line[0].Length).Select(line => (line[0].Split('#'), line[1].Split('#')))]
        );
    }
}
