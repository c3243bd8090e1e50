/*
 * Collects the cards that catalogue packages bring and merges them into the trees of the library.
 * Add sorts each card by its components and its tag into textures, objects, other objects or mere
 * descriptions, and turns all but the descriptions into nodes. AddTo then builds a separate tree
 * from the nodes of one library, fills gaps from what the library already knows, and appends the
 * new categories to the given tree. All packages therefore have to be added before AddTo is called
 * for a tree that should have them.
 */
using Engine;
using Venmora.Backend;
using Venmora.Designer;
using Venmora.Products;

namespace Venmora.Catalog;

/// <summary>
/// The cards that the packages of a catalogue bring. In the library they are nodes like all others, so lists, search and placing know them.
/// </summary>
sealed class CatalogueCards
{
    /// <summary>
    /// Tags are compared by their ending. "OtherItemObject" also ends with "ItemObject", so Add has
    /// to test for Other before Object, or the other objects would land among the objects.
    /// </summary>
    const string Texture = "ItemTexture",
        Object = "ItemObject",
        Other = "OtherItemObject";

    /// <summary>
    /// Holds categories and subcategories as well as the textures themselves; Type tells them
    /// apart.
    /// </summary>
    readonly List<Node> textures = [];

    /// <summary>Cards that add nothing to the library and only describe what it has, by the texture's package.</summary>
    readonly Dictionary<string, TextureProperties> descriptions = new(StringComparer.OrdinalIgnoreCase);

    /// <summary>
    /// Like the textures, both lists mix categories with items.
    /// </summary>
    readonly List<NodeObject> objects = [],
        others = [];

    /// <summary>Takes the cards of a package, which tell by their tags where they belong.</summary>
    public void Add(IEnumerable<SceneObject> cards)
    {
        // A card goes to the first branch that fits. One that fits none, such as a texture without
        // a code, is passed over.
        foreach (var card in cards)
        {
            // Tested before the tags: a texture card with an address but no category to lie in is
            // a description, whatever its tag. A later description for the same address replaces
            // the earlier one.
            if (card.Get<TextureProperties>() is { enAltKategorisi: null or "", MaterialAddress: { Length: > 0 } package } description)
                descriptions[package] = description;
            else if (card.Tag.EndsWith(Texture, StringComparison.Ordinal) && TextureOf(card) is { } texture)
                textures.Add(texture);
            else if (card.Tag.EndsWith(Other, StringComparison.Ordinal) && ObjectOf(card) is { } other)
                others.Add(other);
            else if (card.Tag.EndsWith(Object, StringComparison.Ordinal) && ObjectOf(card) is { } item)
                objects.Add(item);
        }
    }

    /// <summary>
    /// The pattern fails when CategoryOf gives null, so the card is then read as a texture. Without
    /// a code it gives null, since the code becomes the ID by which Completed finds the library's
    /// node.
    /// </summary>
    static Node? TextureOf(SceneObject card) =>
        CategoryOf(card) is var (name, english, parent, picture)
            ? new Node
            {
                ID = name,
                ID_EN = english,
                Type = parent is null ? "category" : "subcategory",
                parent = parent,
                PreviewURL = picture,
            }
        : card.Get<TextureProperties>() is not { kodu: { Length: > 0 } code } own ? null
        : new Node
        {
            ID = code,
            Type = "textureItem",
            parent = own.enAltKategorisi,
            Name = own.dokuAdi,
            Name_EN = card.Get<TexturePropertiesEN>()?.dokuAdi,
            ObjectURL = own.MaterialAddress,
            PreviewURL = own.PreviewURL,
            Version = own.Version,
            Category = own.Kategori,
            Textures = own.Dokular,
            ChardCode = own.KartelaKodu,
            Card = TextureLines.Of(own).Any() ? own : null,
        };

    /// <summary>
    /// Works as TextureOf does, with the product's components: category first, then a product with
    /// a code, else null.
    /// </summary>
    static NodeObject? ObjectOf(SceneObject card) =>
        CategoryOf(card) is var (name, english, parent, picture)
            ? new NodeObject
            {
                ID = name,
                ID_EN = english,
                Type = parent is null ? "category" : "subcategory",
                parent = parent,
                PreviewURL = picture,
            }
        : card.Get<ObjectProperties>() is not { kodu: { Length: > 0 } code } own ? null
        : new NodeObject
        {
            ID = code,
            Type = "item",
            parent = own.enAltKategorisi,
            Name = own.objeninIsmi,
            Name_EN = card.Get<ObjectPropertiesEN>()?.objeninIsmi,
            ObjectURL = own.urunSayfaURL,
            PreviewURL = own.PreviewURL,
            Version = own.Version,
        };

    /// <summary>A category, or one inside another, which has a parent; nothing for other cards.</summary>
    static (string? Name, string? English, string? Parent, string? Picture)? CategoryOf(SceneObject card)
    {
        // The null in third place is what makes TextureOf and ObjectOf call the node a category.
        if (card.Get<CategoryProperties>() is { } category)
            return (category.KategorininIsmi, category.KategorininIsmiEN, null, category.PreviewURL);
        // A missing parent becomes an empty text and not null, so the node still counts as a
        // subcategory.
        if (card.Get<SubCategoryProperties>() is { } inner)
            return (inner.AltKategorininIsmi, inner.AltKategorininIsmiEN, inner.hangiKategoriyeAit ?? "", inner.PreviewURL);
        return null;
    }

    /// <summary>Puts the cards of a library behind what its tree has.</summary>
    public void AddTo(Library library, VenmoraTreeNode tree)
    {
        // Descriptions go to the library's nodes first, so that Completed can hand them on to a
        // card that has none of its own.
        if (library == Library.Textures && descriptions.Count > 0)
            foreach (var item in tree.getAllItems())
                if (item.Node is { ObjectURL: { } package } known && descriptions.TryGetValue(package, out var card))
                    known.Card = card;
        // They lie in categories of their own, whatever others are called.
        var own = new VenmoraTreeNode("");
        // Records that name no type of item or category of their own go by Type, and each is
        // completed from the library before it is inserted. Any library other than Textures and
        // Objects gets the others.
        if (library == Library.Textures)
            foreach (var record in textures)
                Library.Insert(own, record.Type, record.parent, "textureItem", new VenmoraTreeNode(record.ID, Completed(record, tree)));
        else
            foreach (var record in library == Library.Objects ? objects : others)
                Library.Insert(own, record.Type, record.parent, "item", new VenmoraTreeNode(record.ID, Completed(record, tree)));
        // The new categories are listed before the first is moved, so that the loop does not
        // depend on a tree that may change meanwhile.
        foreach (var category in own.ToArray())
            tree.Add(category);
    }

    /// <summary>What the card leaves out is the library's.</summary>
    static Node Completed(Node card, VenmoraTreeNode tree)
    {
        // Categories and textures the library does not know stay as they are. Otherwise the card's
        // node itself is filled, and it keeps the values for later calls. If one of the two nodes
        // lacks a Card, it takes the other's.
        if (card.Type != "textureItem" || tree.findTextureNode(card.ID)?.Node is not { } known)
            return card;
        card.Name = Or(card.Name, known.Name);
        card.Name_EN = Or(card.Name_EN, known.Name_EN);
        card.ObjectURL = Or(card.ObjectURL, known.ObjectURL);
        card.PreviewURL = Or(card.PreviewURL, known.PreviewURL);
        card.ChardCode = Or(card.ChardCode, known.ChardCode);
        // 0 counts as not given: a card with version 0 takes the library's 3, while a card with
        // version 5 keeps it.
        if (card.Version == 0)
            card.Version = known.Version;
        if (card.Category == 0)
            card.Category = known.Category;
        (card.Card, known.Card) = (card.Card ?? known.Card, known.Card ?? card.Card);
        return card;
    }

    static NodeObject Completed(NodeObject card, VenmoraTreeNode tree)
    {
        // As for textures, categories and unknown products go in unchanged.
        if (card.Type != "item" || tree.findNode(card.ID)?.NodeObject is not { } known)
            return card;
        // Starts from a copy of the library's node and not from the card, so that details for
        // which ObjectOf reads nothing are kept. The card in the list stays as it came.
        var own = known.Copy();
        // Taken from the card without a fallback: the product has to lie in the catalogue's
        // category, not in the library's.
        own.parent = card.parent;
        own.Name = Or(card.Name, known.Name);
        own.Name_EN = Or(card.Name_EN, known.Name_EN);
        own.ObjectURL = Or(card.ObjectURL, known.ObjectURL);
        own.PreviewURL = Or(card.PreviewURL, known.PreviewURL);
        if (card.Version != 0)
            own.Version = card.Version;
        return own;
    }

    /// <summary>
    /// An empty text counts as missing, like null. The result can still be null or empty when the
    /// other one is.
    /// </summary>
    static string? Or(string? own, string? other) => string.IsNullOrEmpty(own) ? other : own;
}
