using Engine;
using Venmora.Backend;
using Venmora.Catalog;

namespace Venmora;

/// <summary>What library panels copy to show a category and an item.</summary>
public readonly record struct LibraryCards(SceneObject? Category, SceneObject? Item);

/// <summary>A library as a tree. Items whose category is missing are left out; their cards are remembered.</summary>
public sealed record LibraryTree(VenmoraTreeNode Root, List<SceneObject?> Orphans)
{
    public static LibraryTree Empty => new(new VenmoraTreeNode(""), []);
}

/// <summary>One of the designer's three libraries: its file on the content server and on this device, and how its records become a tree.</summary>
sealed record Library(string File, string KeptAs, string KeptFlag, Func<string, LibraryCards, LibraryTree?> Build)
{
    public static readonly Library Textures = new("dokular.txt", "dokular.txt", "TextureCatalogDownloaded", (text, cards) =>
        Make(RecordJson.Read<List<Node>>(text), cards, "textureItem", node => (node.Type, node.parent), (node, card) => new VenmoraTreeNode(node.ID, card, node),
            items => items.OrderBy(node => node.Name, StringComparer.CurrentCulture)));

    public static readonly Library Objects = new("nesneler.txt", "nesneler.txt", "ObjectCatalogDownloaded", (text, cards) =>
        MakeObjects(text, cards, items => items.OrderByDescending(node => node.Order).ThenBy(node => node.Name, StringComparer.CurrentCulture)));

    public static readonly Library OtherObjects = new("diger.txt", "digernesneler.txt", "OtherObjectCatalogDownloaded", (text, cards) =>
        MakeObjects(text, cards, items => items.OrderBy(node => node.ID, StringComparer.CurrentCulture)));

    static LibraryTree? MakeObjects(string text, LibraryCards cards, Func<IEnumerable<NodeObject>, IEnumerable<NodeObject>> sort) =>
        Make(RecordJson.Read<List<NodeObject>>(text), cards, "item", node => (node.Type, node.parent), (node, card) => new VenmoraTreeNode(node.ID, card, node), sort);

    /// <summary>Categories stand in the order of the file, and a sub-category after its parent; items follow in the order of their library.</summary>
    static LibraryTree? Make<T>(
        List<T>? records, LibraryCards cards, string itemType, Func<T, (string? Type, string? Parent)> place,
        Func<T, SceneObject?, VenmoraTreeNode> node, Func<IEnumerable<T>, IEnumerable<T>> sort)
    {
        if (records is null) return null;
        var tree = LibraryTree.Empty;
        var isCategory = records.ToLookup(record => place(record).Type is "category" or "subcategory");
        foreach (var record in isCategory[true].Concat(sort(isCategory[false])))
        {
            var (type, parentId) = place(record);
            var isItem = type == itemType;
            if (!isItem && type is not ("category" or "subcategory")) continue;
            var parent = type == "category" ? tree.Root : parentId is null ? null : tree.Root.findNode(parentId);
            var card = isItem ? cards.Item : cards.Category;
            if (parent is not null) parent.Add(node(record, card));
            else
            {
                if (isItem) tree.Orphans.Add(card);
                Log.Info($"The library has no category \"{parentId}\".");
            }
        }
        return tree;
    }
}
