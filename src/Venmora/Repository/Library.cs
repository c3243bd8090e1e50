using Engine;
using Venmora.Backend;
using Venmora.Products;

namespace Venmora;

/// <summary>
/// One of the designer's three libraries: its file on the content server and on this device, and how its records become a tree.
/// </summary>
sealed record Library(string File, string KeptAs, string KeptFlag, Func<string, VenmoraTreeNode?> Build)
{
    public static readonly Library Textures = new("dokular.txt", "dokular.txt", "TextureCatalogDownloaded", text =>
        Make(
            RecordJson.ReadAnswer<List<Node>>(text),
            "textureItem",
            node => (node.Type, node.parent),
            node => new VenmoraTreeNode(node.ID, node),
            items => items.OrderBy(node => node.Name, StringComparer.CurrentCulture)
        )
    );

    public static readonly Library Objects = new("nesneler.txt", "nesneler.txt", "ObjectCatalogDownloaded", text =>
        MakeObjects(text, items => items.OrderByDescending(node => node.Order).ThenBy(node => node.Name, StringComparer.CurrentCulture))
    );

    public static readonly Library OtherObjects = new("diger.txt", "digernesneler.txt", "OtherObjectCatalogDownloaded", text =>
        MakeObjects(text, items => items.OrderBy(node => node.ID, StringComparer.CurrentCulture))
    );

    static VenmoraTreeNode? MakeObjects(string text, Func<IEnumerable<NodeObject>, IEnumerable<NodeObject>> sort) =>
        Make(
            RecordJson.ReadAnswer<List<NodeObject>>(text),
            "item",
            node => (node.Type, node.parent),
            node => new VenmoraTreeNode(node.ID, node),
            sort
        );

    /// <summary>
    /// Categories stand in the order of the file, and a sub-category after its parent; items follow in the order of their library. What has
    /// no parent there is left out.
    /// </summary>
    static VenmoraTreeNode? Make<T>(
        List<T>? records,
        string itemType,
        Func<T, (string? Type, string? Parent)> place,
        Func<T, VenmoraTreeNode> node,
        Func<IEnumerable<T>, IEnumerable<T>> sort
    )
    {
        if (records is null)
            return null;
        var root = new VenmoraTreeNode("");
        var isCategory = records.ToLookup(record => place(record).Type is "category" or "subcategory");
        foreach (var record in isCategory[true].Concat(sort(isCategory[false])))
        {
            var (type, parentId) = place(record);
            Insert(root, type, parentId, itemType, node(record));
        }
        return root;
    }

    /// <summary>Puts one record's node into a tree.</summary>
    public static void Insert(VenmoraTreeNode root, string? type, string? parentId, string itemType, VenmoraTreeNode node)
    {
        if (type != itemType && type is not ("category" or "subcategory"))
            return;
        var parent =
            type == "category" ? root
            : parentId is null ? null
            : root.findNode(parentId);
        if (parent is not null)
            parent.Add(node);
        else
            Log.Info($"The library has no category \"{parentId}\".");
    }
}
