using System.Collections;
using System.Text;
using Engine;

namespace Venmora.SignInKit;

/// <summary>
/// A text document of typed nodes, as the site writes them: "&lt;TYPE&gt;" begins a node, "[name]value" is one of its fields, any other
/// line belongs to it as it is. "//" begins a comment unless it follows a colon. Nothing can be escaped.
/// </summary>
public sealed partial class CML : IEnumerable<cmlData>
{
    public const float CMLVersion = 2;

    const string Header = "CML Header",
        Version = "Version";

    /// <param name="resource">A text that is part of the program; empty for an empty document.</param>
    public CML(string resource = "")
    {
        if (resource.Length > 0)
            LoadFile(resource);
    }

    public List<cmlData> Elements { get; private set; } = [];

    /// <summary>The current node.</summary>
    public cmlData? Node { get; private set; }

    public void Initialize()
    {
        Node = null;
        Elements.Clear();
        Elements = [];
    }

    public void Clear()
    {
        foreach (var node in Elements)
            node.Clear();
        Elements.Clear();
        Node = null;
    }

    /// <summary>False only for an empty text, which changes nothing.</summary>
    public bool ParseFile(string text)
    {
        if (text.Length == 0)
            return false;
        Initialize();
        foreach (var whole in text.Split('\n'))
        {
            var comment = CommentIn(whole);
            var line = (comment < 0 ? whole : whole[..comment]).Trim();
            if (line.Length == 0)
                continue;
            if (line[0] == '[' && line.IndexOf(']') is >= 2 and var end)
                Last?.Set(line[1..end].Trim(), line[(end + 1)..].Trim());
            else if (line[0] == '<' && line.IndexOf('>') is >= 2 and var close)
                AddNode(line[1..close].Trim(), line[(close + 1)..]);
            else
                Last?.AddToData(line);
        }
        Node = First;
        return true;
    }

    /// <summary>The slashes of an address such as "https://…" begin no comment.</summary>
    static int CommentIn(string line)
    {
        var from = 0;
        var at = line.IndexOf("//", StringComparison.Ordinal);
        while (at > from && line[at - 1] == ':')
        {
            from = at + 1;
            at = line.IndexOf("//", from, StringComparison.Ordinal);
        }
        return at;
    }

    public bool OpenFile(string path) => ParseFile(string.Concat(File.ReadLines(path).Select(line => line + "\n")));

    public bool LoadFile(string resource)
    {
        using var stream = typeof(CML).Assembly.GetManifestResourceStream(resource);
        if (stream is null)
            return false;
        using var reader = new StreamReader(stream);
        return ParseFile(reader.ReadToEnd());
    }

    /// <summary>Reads what <see cref="Save"/> has kept on this device.</summary>
    public bool Load(string key) => DataFolder.Current.Values.GetText(key) is { Length: > 0 } text && ParseFile(text);

    public bool Save(string key, bool include_id = false)
    {
        DataFolder.Current.Values.Set(key, ToString(include_id));
        return true;
    }

    public bool SaveFile(string path, bool include_id = false)
    {
        ImbedCMLData();
        Files.WriteText(path, string.Concat(Elements.Select(node => TextOf(node, include_id) + "\n\n")));
        return true;
    }

    /// <summary>0 for a document that does not say.</summary>
    public float DocumentCMLVersion()
    {
        if (GetFirstNodeOfType(Header) is not { } header)
            return 0;
        return (Node = header).Float(Version);
    }

    /// <summary>Lets the document say its version.</summary>
    public void ImbedCMLData()
    {
        var version = FormattableString.Invariant($"{CMLVersion}");
        if (GetFirstNodeOfType(Header) is { } header)
            (Node = header).Set(Version, version);
        else
            AddNode(Header, $"{Version}={version}");
    }

    public override string ToString() => ToString(include_id: false);

    /// <summary>Adds the version to the document if it has none.</summary>
    public string ToString(bool include_id)
    {
        ImbedCMLData();
        var text = new StringBuilder();
        foreach (var node in Elements)
            text.Append(TextOf(node, include_id)).Append('\n');
        return text.ToString();
    }

    static string TextOf(cmlData node, bool include_id) => node.ToString(include_id && node.data_type != Header);

    public IEnumerator<cmlData> GetEnumerator() => new cmlI(Elements);

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
