using System.Text.RegularExpressions;
using LocalServer.Http;

namespace LocalServer;

/// <summary>
/// People read article numbers. The files of the content folder have names that say what they show; nothing but their numbers leaves the
/// server.
/// </summary>
sealed partial class Articles
{
    readonly string contentFolder;
    readonly Dictionary<string, string> numbers,
        files;

    public Articles(string contentFolder)
    {
        this.contentFolder = contentFolder;
        numbers = new(
            Json.Read<Dictionary<string, string>>(File.ReadAllText(Path.Combine(contentFolder, "server", "files", "articles.json"))),
            StringComparer.OrdinalIgnoreCase
        );
        files = numbers.ToDictionary(article => article.Value, article => article.Key, StringComparer.OrdinalIgnoreCase);
    }

    /// <summary>The name of an article's files.</summary>
    public string FileOf(string number) => files.GetValueOrDefault(number, number);

    public string NumberOf(string file) => numbers.GetValueOrDefault(file, file);

    /// <summary>The plans of the furnished rooms.</summary>
    public string Rooms => InNumbers(File.ReadAllText(Path.Combine(contentFolder, "rooms", "rooms.json")));

    /// <summary>A list of the content folder with numbers in place of file names.</summary>
    public string InNumbers(string json) =>
        Texts()
            .Replace(json, text =>
                text.Groups["part"].Success || text.Value.AsSpan().ContainsAny(" /")
                    ? text.Value
                    : Names().Replace(text.Value, name => NumberOf(name.Value))
            );

    /// <summary>A record from the time when products and materials were called like their files.</summary>
    public string Renumber(string record) => Codes().Replace(record, code => NumberOf(code.Value));

    // Also within texts that hold JSON themselves.
    [GeneratedRegex("""(?<=(ProductCode|ProductUrl|TextureCode|MaterialAddress|SelectionValue|\\"Code)\\?":\\?"(Designer_)?)[a-z0-9_]+""")]
    private static partial Regex Codes();

    // Parts of products may be called like a material.
    [GeneratedRegex("""(?<part>"node":\s*"[^"]*")|"(?:[^"\\]|\\.)*"(?<part>\s*:\s*\d)?""")]
    private static partial Regex Texts();

    [GeneratedRegex("[a-z0-9_]+")]
    private static partial Regex Names();
}
