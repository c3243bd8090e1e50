/*
 * Lists in a side panel the products that the touched surface takes or, while Surface is null, the
 * visitor's favourites. CreateMaterialList and ShowFavourites fill products; ShowSeries then
 * rebuilds the chips, Narrow hands the finder what it may search, List rebuilds the tiles from
 * what was found, and Follow brings the marks, the "now" line and the finishes up to date.
 * Choosing a series enters this chain at Narrow, a change in the finder at List. A press on a
 * surface's tile goes to SurfaceDressing, whose wish and result Follow reads back.
 */
using System.Collections;
using Engine;
using Venmora.Backend.Catalogue;
using Venmora.Browsing;
using Venmora.Designer;
using Venmora.Shell;

namespace Venmora.Showroom;

/// <summary>"MaterialLeftPanel": what the touched surface takes. A press puts it on.</summary>
public sealed class SurfacePanel : Component
{
    public const float Width = 360,
        Margin = 16,
        Corner = 18;
    const int LoadingText = 108;

    readonly SceneUserInterface showroom;
    readonly SurfaceSearch search = new();
    readonly Text title,
        now,
        count;
    readonly ScrollView view = new() { RoomAtEnd = 16 };
    readonly ContentCreator content;
    readonly Notice notice;
    readonly SceneObject favourites,
        tools,
        chips = new("MaterialCategories", new Flow { Spacing = 8, Padding = (20, 0) }),
        finishes,
        finishRow;
    /// <summary>
    /// The marks by product code, so that Follow can switch them without building the tiles again.
    /// Tile fills it only for a surface; with favourites it stays empty.
    /// </summary>
    readonly Dictionary<string, ChosenMark> tiles = [];
    /// <summary>
    /// All that may be listed, one product per code, before the series and the finder narrow it.
    /// </summary>
    IReadOnlyList<Product> products = [];
    /// <summary>
    /// Null means that all series are listed.
    /// </summary>
    ProductCategory? series;
    /// <summary>
    /// True while the panel itself changes the search. The finder's Changed is then ignored, so
    /// that List does not run on half-changed state.
    /// </summary>
    bool asking;

    /// <summary>
    /// Builds the whole tree once and leaves it hidden. The root is not kept in a field, as the
    /// component reaches it through Object.
    /// </summary>
    public SurfacePanel(SceneUserInterface showroom)
    {
        this.showroom = showroom;
        content = new ContentCreator(view)
        {
            CellSize = new(140, CardLook.Page.WordsHeight),
            CellSpace = new(12, 8),
            TitleStyle = TextStyle.Body.Strong,
        };
        var list = new SceneObject("MaterialScrollView", view)
        {
            Rect = { Grow = 1 },
            Children = { new SceneObject("MaterialContent", content, new Column { Spacing = 20, Padding = (20, 4) }) },
        };
        var head = new SceneObject("Head", new Row { Padding = new Insets(20, 16, 12, 0) })
        {
            Children =
            {
                Ui.Column(
                        "Words",
                        2,
                        Ui.Label("Title", "", TextStyle.Title).Keep(out title),
                        Ui.Label("Now", "", TextStyle.Compact, Palette.Ink2).Keep(out now)
                    )
                    .Sized(grow: 1),
                Ui.IconButton("Close", "close", "", showroom.ClosePanel, Ui.Large).Says("Kapat", "Close"),
            },
        };
        // Stays in the row for good: ShowSeries spares it when it destroys the other chips.
        chips.Children.Add(favourites = search.Favourites.Make(Ui.Small));
        tools = FavouriteTools.Make(showroom.OpenCreateUserPanel, Ui.Small).Hidden();
        tools.Need<Flow>().Padding = (20, 0);
        var counted = new SceneObject("Found", new Row { Padding = (20, 0) })
        {
            Children = { Ui.Label("foundProductsCountText", "", TextStyle.Small, Palette.Ink3).Keep(out count) },
        };
        finishes = new SceneObject("NormalMapContent", new Row());
        finishRow = new SceneObject("NormalMapPanel", new Row { Padding = (20, 12), Spacing = 12 })
        {
            Children = { Ui.Label("Text", "", TextStyle.Body.Medium).Says("Yüzey", "Finish").Sized(grow: 1), finishes },
        }.Hidden();
        new SceneObject(
            "MaterialLeftPanel",
            this,
            new Image
            {
                Colour = Palette.Surface,
                Radius = Corner,
                Elevation = 3,
                Catches = true,
                Clips = true,
            },
            new Column { Spacing = 12 },
            new ClosesOnEscape { Close = showroom.ClosePanel }
        )
        {
            Children =
            {
                head,
                search.Row,
                tools,
                chips,
                search.Filters,
                counted,
                list,
                Notice.Make("Nothing", list, out notice),
                finishRow,
            },
        }.Hidden();
        search.Favourites.Sending += showroom.OpenCreateUserPanel;
        // Only List is needed here, as the finder has narrowed its products already. Narrow would
        // open it anew with the full set.
        search.Finder.Changed += () =>
        {
            if (!asking)
                List();
        };
    }

    /// <summary>
    /// Null while favourites are listed and after Forget. Most methods choose their form by it, so
    /// it has to be set before ShowSeries and Narrow run.
    /// </summary>
    public MaterialChangerScript? Surface { get; private set; }

    /// <summary>What the list shows.</summary>
    public IReadOnlyList<Product> Found => search.Finder.Found;

    internal SurfaceSearch Search => search;

    protected override void OnEnabled()
    {
        Translation.Changed += Refresh;
        SurfaceTypes.Arrived += Follow;
        ProductManagement.FavoritesChanged += FollowHearts;
    }

    /// <summary>
    /// Takes off exactly what OnEnabled put on. The events are static, so a handler left behind
    /// would hold on to the panel and be added a second time when it is enabled again.
    /// </summary>
    protected override void OnDisabled()
    {
        Translation.Changed -= Refresh;
        SurfaceTypes.Arrived -= Follow;
        ProductManagement.FavoritesChanged -= FollowHearts;
    }

    /// <summary>The room is left, and nothing here holds on to it.</summary>
    public void Forget()
    {
        (Surface, series, products) = (null, null, []);
        // Marks and cards go together, since each mark sits on a card of the content.
        tiles.Clear();
        content.ClearMaterialContent();
    }

    /// <summary>Lists the favourites, whatever takes them.</summary>
    public void ShowFavourites()
    {
        // Surface and products still belong to the former list here, so a Changed raised by the
        // reset must not list them.
        asking = true;
        search.Reset();
        asking = false;
        (Surface, series, products) = (null, null, [.. ProductManagement.FavoriteProducts().DistinctBy(product => product.Code)]);
        (title.Content, now.Object.Shown, finishRow.Shown) = (Texts.Of("Favoriler", "Favourites"), false, false);
        ShowSeries();
        Narrow();
    }

    /// <summary>Whose heart is taken away stays in sight, so that it can be given back, until none is left.</summary>
    void FollowHearts()
    {
        if (Surface is null && ProductManagement.FavoriteProducts().Count == 0)
            ShowFavourites();
    }

    /// <summary>Lists what the surface takes, from what it wears on.</summary>
    public void CreateMaterialList(MaterialChangerScript surface)
    {
        // Touching the same surface again keeps the search words and the open series; another
        // surface starts without either.
        if (surface != Surface)
        {
            asking = true;
            search.Reset();
            asking = false;
            (Surface, series) = (surface, null);
        }
        Refresh();
        // The list is shown at once, without waiting for the filter definitions. They are asked
        // for only while there are none.
        if (FiltrationManagement.Instance is { Filtration: null } definitions)
            Run(Await(definitions));
    }

    IEnumerator Await(FiltrationManagement definitions)
    {
        yield return definitions.Ask();
        // Works on the surface and series that are current by now, which need not be those from
        // when the asking began.
        Narrow();
    }

    /// <summary>
    /// Products without a parent category are dropped by OfType, so they get no chip. Narrow adds
    /// them again at the end of its list.
    /// </summary>
    List<ProductCategory> AllSeries() =>
        ProductManagement.OrderByCode(products.Select(ProductManagement.FindParentCategory).OfType<ProductCategory>().Distinct());

    void Refresh()
    {
        if (!Surface.Exists())
            return;
        (title.Content, now.Object.Shown) = (Surface.ShownName, true);
        // The first product of each code is kept: codes A, B, A give A, B. The marks are keyed by
        // code and rely on this.
        products = [.. ProductManagement.SearchSceneProducts(Surface.Materials).DistinctBy(product => product.Code)];
        ShowSeries();
        Narrow();
    }

    void ShowSeries()
    {
        foreach (var old in chips.Children.ToArray())
            if (old != favourites)
                old.Destroy();
        // If the open series no longer occurs among the products, Find gives null and all are
        // listed.
        var all = AllSeries();
        // The catalogue may have been fetched anew.
        series = all.Find(one => one.Id == series?.Id);
        favourites.Shown = search.Favourites.IsOffered;
        tools.Shown = Surface is null;
        // With one series and no favourites button there is nothing to choose, so the row is
        // hidden. With the button offered it shows that alone, as a single series gets no chip.
        chips.Shown = !tools.Shown && (all.Count > 1 || favourites.Shown);
        var group = new ToggleGroup { MayBeEmpty = true };
        foreach (var one in all.Count > 1 ? all : [])
        {
            var chip = Ui.Toggle(
                "Category",
                ToggleKind.Chip,
                StoredText.Of(one.Title),
                on =>
                {
                    // Switching off counts only for the series still open. When B replaces A, A's
                    // late "off" finds series == B and does nothing; if it comes first, all are
                    // opened and B's "on" then narrows them.
                    if (on)
                        Open(one);
                    else if (series == one)
                        Open(null);
                },
                one == series
            );
            chip.Need<Toggle>().Group = group;
            chip.Add(new CategoryInfo { CategoryId = $"{one.Id}" });
            var card = new ProductCategoryProperties_Scene();
            // Has to come before the card is added: its OnCreated looks up the products of the
            // category assigned here.
            ProductManagement.AssignProperties(card, one);
            chip.Add(card);
            chips.Children.Add(chip);
        }
    }

    /// <summary>Shows one series of what the surface takes; absent: all.</summary>
    public void Open(ProductCategory? wanted)
    {
        series = wanted;
        // The favourites button has no CategoryInfo and is passed over. With wanted null the
        // compared text is empty, so the series chips go off.
        foreach (var chip in chips.Children)
            if (chip.Get<CategoryInfo>() is { } info)
                chip.Need<Toggle>().SetQuietly(info.CategoryId == $"{wanted?.Id}");
        Narrow();
    }

    /// <summary>Gives the finder what it searches: the series one after the other, each by its colours.</summary>
    void Narrow()
    {
        asking = true;
        search.OfSeries = series is not null;
        // A lookup accepts null as a key, so products without a series can be fetched by
        // sorted[null]; a key it lacks gives an empty sequence.
        var sorted = products.ToLookup(ProductManagement.FindParentCategory);
        if (series is null)
            search.Finder.Open(
                [.. AllSeries().Append(null).SelectMany(one => ProductManagement.OrderByColor(sorted[one]))],
                FiltrationManagement.GroupsInScene()
            );
        else
        {
            // A series may hold others.
            var inside = ProductManagement.ProductsIn(series).Select(product => product.Code).ToHashSet();
            // Filters products, not the series, so that nothing gets in which the surface does not
            // take.
            search.Finder.Open(
                [.. ProductManagement.OrderByColor(products.Where(product => inside.Contains(product.Code)))],
                FiltrationManagement.GroupsOf(series.Id)
            );
        }
        asking = false;
        List();
        // Scrolling and focus make sense only in a visible panel, and only after List, which has
        // replaced the cards.
        if (!Object.ShownInTree)
            return;
        var ui = Object.World!.Interface;
        var card = Found.FirstOrDefault(IsShown) is { } worn ? CardOf(worn) : null;
        if (card is not null)
            ui.BringIntoView(card);
        // Rebuilding may have removed the focused card. Focus then goes to the worn product's
        // card, or else to the first card.
        if (ui.ShowsFocus && ui.Focus is not { ShownInTree: true })
            ui.Focus = card ?? content.Grids.FirstOrDefault()?.CardAt(0);
    }

    /// <summary>
    /// Expects a product out of Found. In the single grid the cards stand in Found's order, so its
    /// index is the card's place; class grids are sorted by size and find the place themselves.
    /// </summary>
    SceneObject? CardOf(Product product)
    {
        var classes = content.Object.All<MaterialDetailProperties_Scene>().ToList();
        return classes.Count == 0
            ? content.Grids.First().CardAt(Found.ToList().IndexOf(product))
            : classes.Select(list => list.CardOf(product)).FirstOrDefault(card => card is not null);
    }

    /// <summary>
    /// An open or sole series gives one grid per class, with sizes below the names. Once words are
    /// typed, all goes into one grid without a title.
    /// </summary>
    void List()
    {
        tiles.Clear();
        notice.Close();
        content.ClearMaterialContent();
        // A series is shown class by class, unless somebody looks for a name.
        if ((series ?? (AllSeries() is [var only] ? only : null)) is { } open && search.Words.Trim().Length == 0)
            foreach (var sort in Found.GroupBy(product => product.Class ?? ""))
                new MaterialDetailProperties_Scene { ProductClass = sort.Key, productList = [.. sort] }.Show(content, Tile);
        else
            content.Add("", Found, ProductTile.Share, product => Tile(product, product.UStr1 ?? ""));
        // Back to the top first; Narrow may afterwards scroll to the worn product.
        view.Offset = 0;
        count.Content = Surface is null
            ? Texts.Of($"{Found.Count} ürün", Found.Count == 1 ? "1 product" : $"{Found.Count} products")
            : Texts.Of(
                $"Seçtiğiniz yere uygun {Found.Count} ürün bulundu.",
                Found.Count == 1 ? "1 product found for selected section" : $"{Found.Count} products found for selected section"
            );
        count.Object.Parent!.Shown = Found.Count > 0;
        // An empty products also leaves Found empty, so its two cases are asked first. Only the
        // last one means that the search or the series excludes everything.
        if (Surface is not null && products.Count == 0)
            notice.Say(
                "swatches",
                Texts.Of("Burası için malzeme yok", "No materials for this place"),
                Texts.Of("Katalogda buraya uygun bir ürün yok.", "The catalogue has no product that fits here.")
            );
        else if (products.Count == 0)
            notice.Say("heart", Texts.Of("Henüz favoriniz yok", "No favourites yet"), Texts.Of(SceneUserInterface.NoFavourites));
        else if (Found.Count == 0)
            search.SayNothing(notice, series is null ? null : () => Open(null));
        Follow();
    }

    /// <summary>A favourite is only looked at. Its button leads to what takes it in this room.</summary>
    SceneObject Favourite(Product product, string line)
    {
        var place = showroom.PlaceFor(product);
        var tile = ProductTile.Make(product, place is null ? Texts.Of("Bu odada yeri yok", "No place in this room") : line, null);
        if (place is null)
            return tile;
        tile.Need<LibraryCard>().Marked += picture =>
        {
            var way = Ui.Button(
                "TryHere",
                Texts.Of("Burada dene", "Try it here"),
                clicked: () => showroom.OpenFavouritesFor(place),
                height: Ui.Small
            );
            way.Rect.Pin(0.5f, 0, 0, 8);
            picture.Children.Add(way);
        };
        return tile;
    }

    SceneObject Tile(Product product, string line)
    {
        if (Surface is null)
            return Favourite(product, line);
        // The press acts on the showroom's active surface, not on this panel's Surface, and also
        // logs that the product was looked at.
        var tile = ProductTile.Make(product, line, _ => MaterialPropertiesScene.Of<MaterialProperties_Scene>(product).ApplyMaterial());
        var mark = tiles[product.Code ?? ""] = new ChosenMark { On = IsShown(product) };
        var card = tile.Need<LibraryCard>();
        card.Marked += picture => picture.Children.Add(new SceneObject("Chosen", mark).Filling());
        return tile;
    }

    /// <summary>
    /// A product on its way outranks the worn one: with A worn and B loading, only B is marked. If
    /// B fails, its wish is gone and A counts again.
    /// </summary>
    bool IsShown(Product product) =>
        Surface is { } surface && (showroom.Dressing.Coming(surface)?.Product ?? surface.activeProduct)?.Code == product.Code;

    /// <summary>Shows what the surface wears, or what is on its way to it.</summary>
    public void Follow()
    {
        if (!Surface.Exists())
            return;
        var coming = showroom.Dressing.Coming(Surface);
        // The share runs from 0 to 1 and is shown in whole percent: 0.42 gives 42%.
        now.Content =
            coming is { } load ? $"{Texts.Of(LoadingText)}{load.Progress * 100:0}%"
            : Surface.activeProduct is { } worn ? Texts.Of($"Şu an: {worn.Title}", $"Now: {worn.Title}")
            : "";
        foreach (var (code, tile) in tiles)
            tile.On = (coming?.Product ?? Surface.activeProduct)?.Code == code;
        // The finishes stay as they are until the load has ended, as they are offered for the worn
        // product.
        if (coming is not null)
            return;
        if (Surface.activeProduct is { } shown)
            OfferFinishes(shown);
        else
            finishRow.Shown = false;
    }

    /// <summary>Lets the visitor choose among the finishes of a product.</summary>
    public void OfferFinishes(Product product)
    {
        foreach (var old in finishes.Children.ToArray())
            old.Destroy();
        // "X|Y" gives two finishes and shows the row; one or none hides it. With two or more,
        // Surface must be set.
        var own = SurfaceDressing.FinishesOf(product);
        // Models come as they are.
        finishRow.Shown = own.Length > 1 && Surface!.doorParentTransform is null;
        if (!finishRow.Shown)
            return;
        // The number of a segment is its index in own. None is selected (-1) if another product is
        // worn or its finish is not in the list.
        var choices = Ui.Segments(
            "Finishes",
            number => showroom.Put(Surface!, product, own[number]),
            Surface!.activeProduct == product ? Array.IndexOf(own, Surface.Finish) : -1,
            [.. own.Select(SurfaceTypes.TitleOf)]
        );
        foreach (var (choice, finish) in choices.Children.Zip(own))
        {
            var preview = PreviewPicture.Make("Preview", finish).Sized(width: 22, height: 22);
            preview.Need<Image>().Radius = 4;
            choice.Children.Add(preview);
            // Moves the preview, just added at the end, to the front of its segment.
            preview.Index = 0;
        }
        finishes.Children.Add(choices);
    }
}
