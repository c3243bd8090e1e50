using System.Collections;
using System.Text;

namespace Engine;

/// <summary>Fields in the order they were added, sent as "application/x-www-form-urlencoded".</summary>
public sealed class Form : IEnumerable<KeyValuePair<string, string>>
{
    readonly List<KeyValuePair<string, string>> fields = [];

    /// <summary>A new table at each reading, so that callers may add their own headers to it.</summary>
    public Dictionary<string, string> Headers =>
        new(StringComparer.OrdinalIgnoreCase) { ["Content-Type"] = "application/x-www-form-urlencoded" };

    /// <summary>The fields as they stand in a body or behind the "?" of an address.</summary>
    public string Encoded => string.Join('&', fields.Select(item => $"{Encode(item.Key)}={Encode(item.Value)}"));

    public byte[] Body => Encoding.ASCII.GetBytes(Encoded);

    public void Add(string name, string? value) => fields.Add(new(name, value ?? ""));

    static string Encode(string text) => Uri.EscapeDataString(text).Replace("%20", "+");

    public IEnumerator<KeyValuePair<string, string>> GetEnumerator() => fields.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
