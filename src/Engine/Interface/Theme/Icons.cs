using Newtonsoft.Json;
using SkiaSharp;

namespace Engine;

/// <summary>The line icons by name, drawn on a grid of 24.</summary>
public static class Icons
{
    static readonly Dictionary<string, string> data = Read();
    static readonly Dictionary<string, SKPath> paths = [];

    /// <summary>They point along the lines of a text, and the other way where the language is read from right to left.</summary>
    static readonly HashSet<string> directed = ["back", "forward", "chevron-left", "chevron-right", "logout"];

    public static IReadOnlyCollection<string> Names => data.Keys;

    internal static bool FollowsReading(string name) => directed.Contains(name);

    internal static SKPath Get(string name)
    {
        if (paths.TryGetValue(name, out var known))
            return known;
        if (!data.TryGetValue(name, out var text))
            throw new ArgumentException($"There is no icon named \"{name}\".");
        return paths[name] = SKPath.ParseSvgPathData(text) ?? throw new InvalidDataException($"The icon \"{name}\" cannot be read.");
    }

    static Dictionary<string, string> Read()
    {
        using var stream = typeof(Icons).Assembly.GetManifestResourceStream("icons.json")!;
        using var reader = new StreamReader(stream);
        return JsonConvert.DeserializeObject<Dictionary<string, string>>(reader.ReadToEnd())!;
    }
}
