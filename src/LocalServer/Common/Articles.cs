using System.Text.Json;
using System.Text.RegularExpressions;

namespace LocalServer;

/// <summary>
/// People read article numbers. The files of the content folder have names that say what they show; nothing but their numbers leaves the server.
/// </summary>
sealed partial class Articles
{
    readonly Dictionary<string, string> numbers = new(StringComparer.OrdinalIgnoreCase), files = new(StringComparer.OrdinalIgnoreCase);

    public Articles(string contentFolder)
    {
        Add("products.json", 1001);
        Add("materials.json", 2001);

        void Add(string list, int first)
        {
            using var read = JsonDocument.Parse(File.ReadAllText(Path.Combine(contentFolder, list)));
            foreach (var (index, item) in read.RootElement.EnumerateArray().Index())
            {
                var name = item.GetProperty("code").GetString()!;
                // The program knows a door by "kapi" in its code.
                var number = (name.Contains("kapi") ? "VN-KAPI-" : "VN-") + (first + index);
                (numbers[name], files[number]) = (number, name);
            }
        }
    }

    /// <summary>The name of an article's files.</summary>
    public string FileOf(string number) => files.GetValueOrDefault(number, number);

    public string NumberOf(string file) => numbers.GetValueOrDefault(file, file);

    /// <summary>A list of the content folder with numbers in place of file names.</summary>
    public string Read(string json) => Texts().Replace(json, text => text.Value.AsSpan().ContainsAny(" /") || text.Groups["part"].Success ? text.Value : Names().Replace(text.Value, name => NumberOf(name.Value)));

    // Parts of products may be called like a material.
    [GeneratedRegex("""(?<part>"node":\s*"[^"]*")|"(?:[^"\\]|\\.)*"(?<part>\s*:\s*\d)?""")]
    private static partial Regex Texts();

    [GeneratedRegex("[a-z0-9_]+")]
    private static partial Regex Names();
}
