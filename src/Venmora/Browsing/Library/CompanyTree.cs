/*
 * Offers the catalogue's own products as a tree of series and product tiles within the designer's
 * library. Contents and CountOf start loading on demand; Fetch waits for the catalogue, Make
 * builds the nodes, and TellChange announces the new state. Contents then sets the shared Finder
 * to the opened series and the search words, and turns what it finds into tiles. The nodes serve
 * as keys into the series dictionary, so a rebuilt tree makes earlier nodes unknown.
 */
using System.Collections;
using System.Globalization;
using Engine;
using Venmora.Backend;
using Venmora.Backend.Catalogue;
using Venmora.Designer;
using Venmora.Products;
using Venmora.Shell;

namespace Venmora.Browsing;

/// <summary>
/// What the company itself sells, as a tab of the designer's library: its series, and in them tiles that letters and filters narrow.
/// </summary>
public sealed class CompanyTree : LibraryTree
{
    const float ChipHeight = 28;

    readonly ProductTree models;
    readonly TextureTree materials;
    readonly FilterBar groups;
    /// <summary>
    /// The root is in here too, with null as its category, which stands for the whole collection.
    /// </summary>
    readonly Dictionary<VenmoraTreeNode, ProductCategory?> series = [];
    /// <summary>
    /// By product code; search results are turned back into nodes through this.
    /// </summary>
    readonly Dictionary<string, (Product Product, VenmoraTreeNode Tile)> tiles = [];
    IReadOnlyList<Product> collection = [];
    /// <summary>
    /// The search texts of the collection, built by the first count. Null means they must be built
    /// again.
    /// </summary>
    string[]? searchable;
    VenmoraTreeNode root;
    /// <summary>
    /// The node the Finder was last opened for. Null makes the next Contents open it afresh.
    /// </summary>
    VenmoraTreeNode? narrowed;
    Routine? loading;
    /// <summary>
    /// The language that loading was last started for; null before the first start and after
    /// TryAgain.
    /// </summary>
    string? askedFor;
    bool asking,
        waiting,
        showsFilters;

    /// <param name="models">Products that are models are placed as this library's own are.</param>
    /// <param name="materials">Materials are put on surfaces as these are.</param>
    public CompanyTree(ProductTree models, TextureTree materials)
    {
        (this.models, this.materials) = (models, materials);
        Favourites = new FavouriteFilter(Finder);
        groups = new FilterBar(
            Finder,
            ChipHeight,
            group => new FiltrationPropertiesDesigner { Finder = Finder, Group = group },
            Favourites.Make(ChipHeight)
        );
        Filters = groups.Make("FiltrationPanel");
        // Contents changes the Finder itself while asking is set. Passing those changes on would
        // announce a change in the middle of answering.
        Finder.Changed += () =>
        {
            if (!asking)
                TellChange();
        };
        root = Begin();
    }

    public ProductFinder Finder { get; } = new();
    public FavouriteFilter Favourites { get; }
    public override VenmoraTreeNode Root => root;
    public override SceneObject Filters { get; }
    public override bool ShowsFilters => showsFilters;

    /// <summary>
    /// The order matters: a running load comes first, then filters that hide everything in a filled
    /// tree, and only an empty tree is explained by the catalogue's answer.
    /// </summary>
    public override LibraryNotice? Missing
    {
        get
        {
            if (waiting)
                return new("download", Texts.Of("Ürünler yükleniyor", "The products are loading"));
            if (root.Count > 0)
                return !Finder.FiltersHideAll
                    ? null
                    : new(
                        "sliders",
                        Texts.Of("Bu filtrelerle ürün yok", "No products with these filters"),
                        Texts.Of("Filtreleri kaldırın ya da başka bir sözcük deneyin.", "Remove the filters or try another word."),
                        Ui.Button("ClearFilters", Texts.Of("Filtreleri kaldır", "Remove the filters"), clicked: Finder.ResetFilters)
                    );
            var again = Ui.Button("Again", Texts.Of("Yeniden dene", "Try again"), icon: "refresh", clicked: TryAgain);
            return ProductManagement.Answer == CatalogueAnswer.NoProducts
                ? new("swatches", Texts.Of("Şu anda gösterilecek ürün yok", "There are no products to show now"), "", again)
                : new(
                    "cloud-off",
                    Texts.Of("Ürünler yüklenemedi", "The products could not be loaded"),
                    FailedRequest.Advice(ProductManagement.Answer == CatalogueAnswer.ServerTrouble),
                    again
                );
        }
    }

    public override IReadOnlyCollection<VenmoraTreeNode> Contents(VenmoraTreeNode open, string search)
    {
        Load();
        // A node from before a rebuild, or from elsewhere, is treated as the root.
        if (!series.ContainsKey(open))
            open = root;
        asking = true;
        try
        {
            // The Finder is opened again only for another node, so typing further words in the
            // same series does not reopen it.
            if (narrowed != open)
                Narrow(open);
            Finder.Words = search;
        }
        finally
        {
            asking = false;
        }
        // The series themselves are listed only at the root with no words and no favourites
        // filter. Otherwise the result is a flat list of product tiles, also when the search
        // starts at the root.
        var allSeries = open == root && search.Length == 0 && !Finder.OnlyFavourites;
        // A group with a filter set keeps the bar visible even if it no longer narrows anything,
        // so that the filter can be taken off.
        groups.ShowsGroups = !allSeries && Finder.Groups.Any(group => group.Narrows || group.CurrentFilterList.Count > 0);
        showsFilters = groups.ShowsGroups || Favourites.IsOffered;
        return allSeries ? root : [.. Finder.Found.Select(product => tiles[product.Code ?? ""].Tile)];
    }

    /// <summary>The catalogue comes when it is first searched or opened, and is counted from then on.</summary>
    public override int CountOf(string search)
    {
        Load();
        var wanted = new ProductSearch(search);
        // Counts run over the whole collection, whatever series is open and whatever filters are
        // set. An empty search counts as 0, not as everything.
        searchable ??= [.. collection.Select(ProductSearch.TextOf)];
        return wanted.IsEmpty ? 0 : wanted.Among(searchable).Count(found => found);
    }

    public override LibraryCard CardOf(VenmoraTreeNode item, string name)
    {
        var product = tiles[item.ID ?? ""].Product;
        if (item.PreviewURL is { } preview)
            Previews.Of(World.Current).Follow(item.ID ?? "", product.UInt2 ?? 0, preview);
        // Layer 4 products become objects through the product tree; the others get a material
        // card.
        var card = product.Layer == 4 ? models.CardOf(item, name, () => TileRecords.ObjectOf(product)) : MaterialCard(item, name, product);
        card.Marked = picture =>
        {
            var heart = Heart.Make(product, 28);
            heart.Rect.Pin(0, 1, 6, -6);
            picture.Children.Add(heart);
        };
        return card;
    }

    /// <summary>
    /// The card gets UStr1 as a further text only where products of several series may stand
    /// together; inside a single series it stays empty.
    /// </summary>
    LibraryCard MaterialCard(VenmoraTreeNode item, string name, Product product)
    {
        // Within a series the name says enough, and may need both lines.
        var mixed = narrowed is null || series[narrowed] is null or { Id: ProductManagement.WholeCollection };
        return materials.CardOf(item, name, mixed ? product.UStr1 ?? "" : "", () =>
        {
            var texture = TextureProperties.Of(TileRecords.TextureOf(product));
            texture.SurfaceType = product.UStr3;
            return texture;
        });
    }

    void Load()
    {
        // Before a language is chosen there is none.
        var language = PreferenceStore.GetString("Language") ?? "";
        // With no language stored, the first call still loads, because null differs from "".
        // Without a session askedFor stays untouched, so a later call tries again.
        if (askedFor == language || Repository.CurrentOrNone is not { } session)
            return;
        askedFor = language;
        // A change of language while loading ends the old routine, so that its result cannot
        // replace the newer one.
        loading?.Stop();
        loading = session.Run(Fetch());
    }

    /// <summary>
    /// Does not load by itself: forgetting the language lets the next Contents or CountOf start a
    /// load, and TellChange prompts listeners to ask.
    /// </summary>
    void TryAgain()
    {
        askedFor = null;
        TellChange();
    }

    IEnumerator Fetch()
    {
        waiting = true;
        // Who works here has favourites too, if the catalogue knows him.
        if (!LoginConfiguration.LoggedIn && QVSConnectionPool.AccessToken.Length > 0)
            yield return MainScript.TakeOverWorkspace();
        yield return ProductManagement.Load();
        waiting = false;
        // With any other answer the tree built before stays, and Missing reports the failure only
        // if that tree is empty.
        if (ProductManagement.Answer == CatalogueAnswer.Found)
            Make();
        yield return null;
        TellChange();
        // Filter definitions are asked for once the products are announced, and only while there
        // are none.
        if (FiltrationManagement.Instance is not { Filtration: null } definitions)
            yield break;
        yield return definitions.Ask();
        // The Finder was opened without these definitions; forgetting the node makes the next
        // Contents open it with the new groups.
        narrowed = null;
        TellChange();
    }

    /// <summary>
    /// Clears narrowed along with the dictionaries, because MaterialCard looks it up in series and
    /// an old node would no longer be found there.
    /// </summary>
    VenmoraTreeNode Begin()
    {
        narrowed = null;
        series.Clear();
        tiles.Clear();
        var made = new VenmoraTreeNode("");
        series[made] = null;
        return made;
    }

    /// <summary>Makes a node for each series and for each product in it.</summary>
    void Make()
    {
        root = Begin();
        (collection, searchable) = (ProductManagement.ProductList, null);
        foreach (var category in ProductManagement.OrderByCode(ProductManagement.ProductCategories))
        {
            var id = category.Id.ToString(CultureInfo.InvariantCulture);
            // Of several previews joined by '|' the first is used: "a|b" gives "a".
            var node = NodeOf(id, "category", category.Title, category.PreviewUrl?.Split('|')[0]);
            series[node] = category;
            root.Add(node);
            foreach (var product in ProductManagement.GetMainCategoryProducts(category))
            {
                var tile = NodeOf(product.Code, "item", product.Title, ProductManagement.PreviewOf(product));
                // A product in two series gets a node in each, but the first one made is the tile
                // that Contents returns for it.
                tiles.TryAdd(product.Code ?? "", (product, tile));
                node.Add(tile);
            }
        }
    }

    // The catalogue is written in the language in use.
    static VenmoraTreeNode NodeOf(string? id, string type, string? name, string? preview) =>
        new(
            id,
            new NodeObject
            {
                ID = id,
                ID_EN = id,
                Type = type,
                Name = name,
                Name_EN = name,
                PreviewURL = preview,
            }
        );

    /// <summary>
    /// Products are put in order of code before OrderByColor receives them. The root has no
    /// category, so it gets the whole collection and the filter groups of WholeCollection.
    /// </summary>
    void Narrow(VenmoraTreeNode open)
    {
        narrowed = open;
        var category = series[open];
        var products = (category is null ? collection : ProductManagement.GetMainCategoryProducts(category)).OrderBy(
            product => product.Code,
            StringComparer.CurrentCulture
        );
        Finder.Open(
            ProductManagement.OrderByColor(products),
            FiltrationManagement.GroupsOf(category?.Id ?? ProductManagement.WholeCollection)
        );
    }
}
