/*
 * Compares the Arabic list with the texts found in the program's sources and with the English
 * names that Named collects from the demo's data. It does so in both directions: first everything
 * said must have a line, then every line must be said somewhere. Lines with # count as patterns
 * for texts with changing parts. All is read from the source tree, so that must be there when the
 * test runs.
 */
using System.Runtime.CompilerServices;
using System.Text.RegularExpressions;
using Newtonsoft.Json.Linq;
using Venmora.Designer;

namespace Venmora.Tests.Shell;

/// <summary>The list of Arabic texts has all that the program says and the demo names, in its present wording, and nothing else.</summary>
public sealed partial class ArabicListTests
{
    /// <summary>
    /// The order counts: static fields are set from top to bottom, and content needs sources.
    /// </summary>
    static readonly string sources = Sources(),
        content = Path.Combine(sources, "LocalServer", "content");

    /// <summary>The tests may run elsewhere than where they were built.</summary>
    static string Sources([CallerFilePath] string file = "") =>
        Path.GetFullPath(Path.Combine(Path.GetDirectoryName(file)!, "..", "..", "..", "src"));

    [Fact]
    public void The_list_has_what_the_program_says()
    {
        var written = WrittenTexts.In(Path.Combine(sources, "Venmora")).ToArray();
        // If the search for texts broke and found next to nothing, the check for missing ones
        // would pass without having checked much.
        Assert.True(written.Length > 900, $"Only {written.Length} texts were found.");
        // Kept as an array because the iterator would read all its files again at each use.
        var named = Named().ToArray();
        // A written \n becomes a real line break before the line is split into English and Arabic
        // at the bar.
        var lines = File.ReadAllLines(Path.Combine(sources, "Venmora", "Shell", "Languages", "Arabic.txt"))
            .Select(line => line.Replace("\\n", "\n").Split('|'))
            .ToArray();
        // An empty line or a second bar fails here, as does a translation that loses or adds a #.
        Assert.All(lines, line =>
            Assert.True(
                line.Length == 2 && line[0].Count(letter => letter == '#') == line[1].Count(letter => letter == '#'),
                string.Join('|', line)
            )
        );

        var whole = lines.Select(line => line[0]).ToHashSet();
        // Each # stands for at least one character. "# of # rooms" matches "3 of 12 rooms" but not
        // " of 12 rooms". Singleline lets the changing part contain line breaks, and Escape keeps
        // dots and brackets of the text literal.
        var patterns = lines
            .Where(line => line[0].Contains('#'))
            .Select(line =>
                (
                    Line: line[0],
                    Pattern: new Regex("^" + string.Join(".+", line[0].Split('#').Select(Regex.Escape)) + "$", RegexOptions.Singleline)
                )
            )
            .ToArray();
        // Texts without a letter, such as "12 %", need no line. Program texts may be met by a
        // pattern, while names of the demo must stand in the list word for word.
        var missing = written
            .Where(text =>
                Word().IsMatch(text.Text) && !whole.Contains(text.Text) && !patterns.Any(line => line.Pattern.IsMatch(text.Text))
            )
            .Select(text => $"{text.Text} ({text.File})")
            .Concat(named.Where(name => !whole.Contains(name)).Select(name => $"{name} (demo)"))
            .Distinct()
            .ToArray();
        Assert.True(missing.Length == 0, $"Without Arabic:\n{string.Join('\n', missing)}");

        // Packages say what a part does.
        var said = written.Select(text => text.Text).Concat(named).Concat(["Open: Door", "Close: Door"]).ToHashSet();
        // A line with # is in use as soon as its own pattern fits one text that is said. It does
        // not help that another line's pattern fits.
        var unused = lines
            .Select(line => line[0])
            .Where(line => !said.Contains(line) && !patterns.Any(pattern => pattern.Line == line && said.Any(pattern.Pattern.IsMatch)))
            .ToArray();
        Assert.True(unused.Length == 0, $"Nobody says any more:\n{string.Join('\n', unused)}");
    }

    /// <summary>
    /// What the demo's categories, properties, their values, what is told of its textures, by what its products are sold, the kinds of
    /// customers and tasks, the states of tasks, what of its products opens and countries are called in English. Products and materials
    /// keep their names.
    /// </summary>
    static IEnumerable<string> Named()
    {
        JToken Read(params string[] path) => JToken.Parse(File.ReadAllText(Path.Combine([content, "server", "files", .. path])));
        // Name_EN goes first; ID_EN steps in where that is missing or empty.
        foreach (var library in (string[])["nesneler.txt", "dokular.txt", "diger.txt"])
        foreach (var record in Read("Bundles", "Android", library))
            if ((string?)record["Type"] is "category" or "subcategory")
                yield return (string?)record["Name_EN"] is { Length: > 0 } name ? name : (string)record["ID_EN"]!;
        var english = Read("sales", "choices.EN.json");
        // The children of the JSON object are its properties, and First is the value of each, here
        // a list. The name found there is the key to its English wording.
        foreach (var property in Read("sales", "properties.json").SelectMany(product => product.First!))
            yield return (string)english[(string)property["Name"]!]!;
        // Values with an id that begins with VN- and plain sizes such as "60 cm" are not asked
        // for.
        foreach (var value in Read("sales", "values.json").SelectMany(property => property.First!))
            if ((string)value["SelectionText"]! is var text && !((string)value["SelectionId"]!).StartsWith("VN-") && !Size().IsMatch(text))
                yield return (string)english[text]!;
        foreach (var words in Read("cards", "standartpaketler", "temel.json").SelectMany(texture => texture["tellsInEnglish"]!))
            yield return (string)words.First!;
        // Only units of three or more letters and nothing else count: "box" does, "m2" does not.
        foreach (var product in Read("sales", "products.EN.json"))
            if ((string?)product["SalesType"] is { } unit && Unit().IsMatch(unit))
                yield return unit;
        // These choices are read from C# source by a regular expression. Written in another form
        // than the one Choice knows, they would drop out here, and their lines could then be
        // reported as unused.
        foreach (var calls in (string[])["Sales/TaskCalls.cs", "Common/CommonCalls.cs"])
        foreach (Match choice in Choice().Matches(File.ReadAllText(Path.Combine(sources, "LocalServer", calls))))
            yield return choice.Groups[1].Value;
        // The two steps up lead from server/files back to the content folder itself.
        foreach (var part in Read("..", "..", "products.json").SelectTokens("$..motion[*].name.en"))
            yield return (string)part!;
        // The language packs have the countries that the backend names in Turkish.
        var packs = File.ReadAllLines(Path.Combine(content, "server", "sources", "words.txt"));
        // Only countries without a "country" line in words.txt are asked of the Arabic list.
        foreach (var country in JToken.Parse(File.ReadAllText(Path.Combine(sources, "LocalServer", "Common", "places.json")))["Countries"]!)
            if ((string)country["Name"]! is var name && !packs.Any(line => line.StartsWith($"country {name} |")))
                yield return name;
    }

    [GeneratedRegex(@"\p{L}")]
    private static partial Regex Word();

    // Those of lengths and areas stay.
    [GeneratedRegex(@"^\p{L}{3,}$")]
    private static partial Regex Unit();

    [GeneratedRegex(@"^\d+ cm$")]
    private static partial Regex Size();

    /// <summary>
    /// Takes the second quoted text: new(3, "Ev", "House") gives House.
    /// </summary>
    [GeneratedRegex("""new\(\d+, "[^"]+", "([^"]+)"\)""")]
    private static partial Regex Choice();
}
