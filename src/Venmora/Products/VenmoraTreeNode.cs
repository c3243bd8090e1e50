using System.Collections;
using System.Globalization;
using Venmora.Backend;
using Venmora.Shell;

namespace Venmora.Products;

/// <summary>
/// A category, a sub-category or an item of the designer's library. Trees are built once and then only read; a new load makes new ones.
/// </summary>
/// <param name="id">Empty for the root of a tree.</param>
public sealed class VenmoraTreeNode(string? id) : IReadOnlyCollection<VenmoraTreeNode>
{
    /// <summary>Stands before the names of packages that the company's own catalogue brings into the designer.</summary>
    public const string DesignerPrefix = "Designer_";

    readonly OrderedDictionary<string, VenmoraTreeNode> children = [];

    public VenmoraTreeNode(string? id, Node node)
        : this(id) => Node = node;

    public VenmoraTreeNode(string? id, NodeObject node)
        : this(id) => NodeObject = node;

    public string? ID { get; } = id;

    /// <summary>The record of a node in the library of textures.</summary>
    public Node? Node { get; }

    /// <summary>The record of a node in the libraries of objects.</summary>
    public NodeObject? NodeObject { get; }

    public VenmoraTreeNode? Parent { get; private set; }

    public string? PreviewURL => Node is { } texture ? texture.PreviewURL : NodeObject?.PreviewURL;

    /// <summary>What the user reads: an item's name, or the label of a category, which has no name of its own.</summary>
    public string NameIn(string? language)
    {
        var name = Node is { } texture ? texture.DisplayName(language) : NodeObject?.DisplayName(language);
        if (string.IsNullOrEmpty(name))
            name = LibraryText.DisplayName(ID, Node is { } record ? record.ID_EN : NodeObject?.ID_EN, language) ?? "";
        return language == "AR" && !IsItem ? ArabicTexts.Known(name) : name;
    }

    /// <summary>A product or a texture, and no category.</summary>
    public bool IsItem => (Node is { } texture ? texture.Type : NodeObject?.Type) is "item" or "textureItem";

    /// <summary>Whether it holds products or textures, and not further categories.</summary>
    public bool HoldsItems => children.Count > 0 && children.GetAt(0).Value.Count == 0;

    /// <summary>By their key among the siblings, in the order in which the library shows them.</summary>
    public IReadOnlyDictionary<string, VenmoraTreeNode> Children => children;
    public int Count => children.Count;

    /// <summary>An object whose id a sibling has already is told apart by its second id; what is still the same is left out.</summary>
    public void Add(VenmoraTreeNode item)
    {
        if (item is { Parent: { } before, ID: { } known })
            before.children.Remove(known);
        item.Parent = this;
        if (item.ID is { } key && children.TryAdd(key, item))
            return;
        if (item.NodeObject is { } record)
            children.TryAdd(item.ID + record.SecondID, item);
    }

    /// <summary>The first node with this id: this one, or one below it, a node before its children.</summary>
    /// <param name="name">Of several, the one that is called so is meant.</param>
    public VenmoraTreeNode? findNode(string? id, string? name = null) => First(node => node.ID == id, name) ?? WithFormerCode(id);

    /// <summary>The same in the library of textures.</summary>
    public VenmoraTreeNode? findTextureNode(string? id) => findNode(id);

    /// <summary>The first object whose package has this address.</summary>
    /// <param name="name">Of several, the one that is called so is meant.</param>
    public VenmoraTreeNode? findNodeURL(string? address, string? name = null) =>
        First(node => node.NodeObject is { } record && IsSame(record.ObjectURL, address), name) ?? WithFormerCode(address);

    /// <summary>How many objects share the package with this address.</summary>
    public int CountWithURL(string address) => Items(node => IsSame(node.NodeObject?.ObjectURL, address)).Count;

    /// <summary>The first texture whose package has this address.</summary>
    public VenmoraTreeNode? findTextureNodeURL(string? address) =>
        First(node => node.Node is { } record && IsSame(record.ObjectURL, address)) ?? WithFormerCode(address);

    /// <summary>
    /// Products and textures may have got new codes since a design was saved; their second one is still the one from then.
    /// </summary>
    VenmoraTreeNode? WithFormerCode(string? code) =>
        string.IsNullOrEmpty(code)
            ? null
            : First(node => node.IsItem && IsSame(node.Node is { } texture ? texture.ID_EN : node.NodeObject?.ID_EN, code));

    /// <summary>
    /// What comes from the company's own catalogue is stored in small letters, with a prefix that the libraries do not have.
    /// </summary>
    public static bool IsSame(string? own, string? address) =>
        string.Equals(own, address, StringComparison.OrdinalIgnoreCase)
        || address is not null
            && own is not null
            && address.Length == own.Length + DesignerPrefix.Length
            && address.StartsWith(DesignerPrefix, StringComparison.Ordinal)
            && address.EndsWith(own, StringComparison.OrdinalIgnoreCase);

    VenmoraTreeNode? First(Func<VenmoraTreeNode, bool> passes, string? name) =>
        (
            string.IsNullOrEmpty(name)
                ? null
                : First(node => passes(node) && (node.NodeObject?.Name == name || node.NodeObject?.Name_EN == name))
        ) ?? First(passes);

    VenmoraTreeNode? First(Func<VenmoraTreeNode, bool> passes)
    {
        if (passes(this))
            return this;
        foreach (var child in children.Values)
            if (child.First(passes) is { } found)
                return found;
        return null;
    }

    /// <summary>The textures whose code or name, in either language, contains the text.</summary>
    public List<VenmoraTreeNode> searchTextureNode(string? text) => Search(text);

    List<VenmoraTreeNode> Search(string? text)
    {
        if (text is null)
            return [];
        var (culture, small) = (CultureInfo.CurrentCulture, text.ToLower(CultureInfo.CurrentCulture));
        return Items(node => node.SmallIn(culture).Contains(small, StringComparison.Ordinal));
    }

    /// <summary>Its texts in small letters, which are searched again with every letter that somebody types.</summary>
    string SmallIn(CultureInfo culture)
    {
        if (smallIn != culture)
            (smallIn, small) = (culture, string.Join('\n', Texts).ToLower(culture));
        return small;
    }

    CultureInfo? smallIn;
    string small = "";

    /// <summary>
    /// What somebody finds who types: what <see cref="searchTextureNode"/> finds, and what has each of the words in its names or begins a
    /// word of its categories' names, whether or not the marks on the letters are typed. Those come first in whose names words begin that
    /// way. When no name does, similar words are found too.
    /// </summary>
    public List<VenmoraTreeNode> Find(string typed)
    {
        var found = Search(typed);
        var words = TextSearch.Words(typed);
        if (words.Length == 0)
            return found;
        var known = found.ToHashSet();
        found.AddRange(Items(node => node.IsItem && !known.Contains(node) && words.All(node.Answers)));
        // Who types "oven" is not looking for a woven basket, and who types "bed" rather for a bed than for a bedside table.
        if (found.Any(node => words.All(node.HasWord)))
            return [.. found.OrderBy(node => words.Max(node.WordNearness))];
        known.UnionWith(found);
        found.AddRange(
            Items(node =>
                node.IsItem && !known.Contains(node) && words.All(word => node.IsLike(word) || node.Parent?.Resembles(word) == true)
            )
        );
        return [.. found.OrderBy(node => !words.All(node.IsLike))];
    }

    bool Answers(string[] forms) => forms.Any(form => Plain.Contains(form, StringComparison.Ordinal)) || Parent?.BeginsWord(forms) == true;

    bool BeginsWord(string[] forms) => HasWord(forms) || Parent?.BeginsWord(forms) == true;

    bool IsLike(string[] forms) => forms.Any(form => Plain.Contains(form, StringComparison.Ordinal)) || TextSearch.Resembles(forms, Plain);

    bool Resembles(string[] forms) => HasWord(forms) || TextSearch.Resembles(forms, Plain) || Parent?.Resembles(forms) == true;

    bool HasWord(string[] forms) => WordNearness(forms) < 2;

    /// <summary>0 where one of the forms is a word of its names, 1 where a word begins with it, else 2.</summary>
    int WordNearness(string[] forms)
    {
        var nearest = 2;
        foreach (var form in forms)
            for (var at = Plain.IndexOf(form, StringComparison.Ordinal); at > 0; at = Plain.IndexOf(form, at + 1, StringComparison.Ordinal))
                if (Plain[at - 1] == ' ')
                {
                    if (Plain[at + form.Length] is ' ' or ',')
                        return 0;
                    nearest = 1;
                }
        return nearest;
    }

    /// <summary>Categories have Arabic names too, which no record brings.</summary>
    string Plain => field ??= $" {TextSearch.Plain(string.Join(' ', IsItem ? Texts : [.. Texts, NameIn("AR")]))} ";

    /// <summary>Everything without children; each node's last child comes first.</summary>
    public List<VenmoraTreeNode> getAllItems() => Items(_ => true);

    List<VenmoraTreeNode> Items(Func<VenmoraTreeNode, bool> passes)
    {
        var found = new List<VenmoraTreeNode>();
        var open = new Stack<VenmoraTreeNode>([this]);
        while (open.TryPop(out var node))
        {
            if (node.Count > 0)
                foreach (var child in node.children.Values)
                    open.Push(child);
            else if (passes(node))
                found.Add(node);
        }
        return found;
    }

    string?[] Texts =>
        Node is { } texture ? [ID, texture.Name, texture.ID_EN, texture.Name_EN]
        : NodeObject is { } item ? [ID, item.Name, item.ID_EN, item.Name_EN]
        : [ID];

    public IEnumerator<VenmoraTreeNode> GetEnumerator() => children.Values.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
