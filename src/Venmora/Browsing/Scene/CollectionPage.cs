/*
 * Builds the page of the collection and fills it from three things: the open category, the
 * finder's words and filters, and whether the favourites are open. Navigation goes through Turn,
 * which gives the finder its products, refreshes, and then restores the scroll position. Changes
 * of words or filters come back through Finder.Changed and show the page from its top. Refresh
 * clears everything and builds it again, so a new state needs only to be set before it is called.
 */
using Engine;
using Venmora.Backend.Catalogue;
using Venmora.Shell;

namespace Venmora.Browsing;

/// <summary>
/// "MaterialPanel": the collection by its series, what is in them, and what is found by words and filters. One rule decides what cards,
/// tiles, number and filters show; <see cref="FavouritesPage"/> takes the list's place while it is open.
/// </summary>
public sealed class CollectionPage : Component
{
    /// <summary>
    /// The number of the stored text that SayNothing shows below the title when a search of the
    /// whole collection finds nothing.
    /// </summary>
    const int NothingFound = 83;
    const float ChipHeight = 40;

    readonly ProductScene scene;
    readonly ScrollView view = new() { RoomAtEnd = 32 };
    readonly FavouritesPage favourites;
    readonly SceneObject back,
        filters,
        clearSearch,
        showrooms;
    readonly Notice notice;
    readonly Text title,
        count;
    readonly TextInput search;
    /// <summary>
    /// Scroll positions by category id: Leave writes them, Turn reads them, and Open drops the one
    /// of the category it opens.
    /// </summary>
    readonly Dictionary<int, float> offsets = [];
    /// <summary>
    /// True while Narrow hands the finder its new contents, so that a change reported meanwhile
    /// doesn't refresh the page.
    /// </summary>
    bool asking;

    public CollectionPage(ProductScene scene)
    {
        this.scene = scene;
        Content = new ContentCreator(view);
        favourites = new FavouritesPage(scene, this);
        var content = new SceneObject("MaterialContent", Content, new Column { Spacing = 32 });
        var list = new SceneObject("MaterialScrollView", view, new KeepsPlace(view, Content))
        {
            Rect = { Grow = 1 },
            Children = { content },
        };

        back = Ui.IconButton("Back", "back", " ", GoBack, Ui.Large).Says("Bir üst sayfa", "One page up");
        var field = Ui.Input("Search", icon: "search", height: Ui.Large)
            .Says("Ad, kod veya tür ara", "Name, code or kind")
            .Keep(out search);
        (search.RoomAtEnd, field.Rect.Width, field.Rect.Yields, field.Rect.MinWidth) = (40, 340, true, 200);
        // Only passes the words on; the page follows through the handler of Finder.Changed below.
        search.Changed += text => Finder.Words = text;
        clearSearch = Ui.IconButton("Clear", "close", " ", ClearSearch).Says("Aramayı temizle", "Clear the search").Hidden();
        clearSearch.Rect.Pin(1, 0.5f, -4);
        field.Children.Add(clearSearch);

        filters = new FilterBar(Finder, ChipHeight, Chip, scene.Tree.Opener(ChipHeight)).Make("FiltrationPanel").Sized(grow: 1);
        // The same action twice, with its name and as a bare icon: the arrangement below shows one
        // of them, depending on the window's shape.
        var named = Ui.Button("TrySeriesInShowroom", "", icon: "pin", clicked: scene.OpenImgMapSceneList_Serie, height: Ui.Large)
            .Says("Showroom'da dene", "Try it in a showroom");
        var small = Ui.IconButton("TrySeriesInShowroomSmall", "pin", " ", scene.OpenImgMapSceneList_Serie, Ui.Large)
            .Says("Showroom'da dene", "Try it in a showroom");
        showrooms = new SceneObject("Showrooms", new Row()) { Children = { named, small } }.Hidden();
        var head = Ui.Flow(
            "Head",
            12,
            back,
            Ui.Label("CategoryNameText", "", TextStyle.Headline).Keep(out title).Sized(height: Ui.Large, grow: 1),
            showrooms,
            field
        );
        // The number stands beside the first line of chips.
        var tools = new SceneObject("Tools", new Row { Spacing = 16, Align = Align.Start })
        {
            Children = { filters, favourites.Tools, Ui.Label("Count", "", colour: Palette.Ink2).Sized(height: ChipHeight).Keep(out count) },
        };
        var page = new SceneObject("MaterialPanel", this, new Column { Spacing = 16 })
        {
            Children = { head, tools, list, Notice.Make("Nothing", list, out notice) },
        };
        page.Add(
            new AdjustScreen
            {
                Arrange = shape =>
                {
                    var side = shape == WindowShape.Wide ? 32 : 24;
                    page.Need<Column>().Padding = new Insets(0, shape == WindowShape.Wide ? 24 : 16, 0, 0);
                    head.Need<Flow>().Padding = tools.Need<Row>().Padding = (side, 0);
                    content.Need<Column>().Padding = new Insets(side, 4, side, 0);
                    field.Rect.Width = shape switch
                    {
                        WindowShape.Wide => 340,
                        WindowShape.Tall => 280,
                        _ => 252,
                    };
                    // A long name of a series needs the room that is left.
                    (named.Shown, small.Shown) = (shape == WindowShape.Wide, shape != WindowShape.Wide);
                },
            }
        );
        // Escape goes back where the arrow does, after what was typed.
        back.Add(new ClosesOnEscape { Close = GoBack });
        clearSearch.Add(new ClosesOnEscape { Close = ClearSearch });
        // A refresh from inside Narrow would show a half-made turn and set the scroll position to
        // the top; Turn refreshes by itself afterwards.
        Finder.Changed += () =>
        {
            if (!asking)
                ShowFromTop();
        };
    }

    public ProductFinder Finder { get; } = new();
    public ContentCreator Content { get; }

    /// <summary>What the page shows a part of.</summary>
    public ProductCategory Category { get; private set; } = new() { Id = ProductManagement.WholeCollection };

    public bool ShowsFavourites => favourites.IsOpen;

    FiltrationProperties Chip(FilterGroup group) => new() { Finder = Finder, Group = group };

    protected override void OnEnabled()
    {
        // Texts are written into the cards and titles as they are built, so another language needs
        // a full refresh.
        Translation.Changed += Refresh;
        ProductManagement.FavoritesChanged += favourites.Follow;
    }

    protected override void OnDisabled()
    {
        Translation.Changed -= Refresh;
        ProductManagement.FavoritesChanged -= favourites.Follow;
    }

    /// <summary>Opens a category from its beginning. What was typed and chosen stays.</summary>
    public void Open(ProductCategory category)
    {
        // The order matters when the open category is opened again: Leave stores its position, and
        // only removing it afterwards makes the page start at the top.
        Leave();
        offsets.Remove(category.Id);
        Turn(category);
        Focus(card => true);
    }

    public void OpenFavourites()
    {
        // Category stays as it is under the favourites, which is how TryGoBack finds the way back.
        if (favourites.IsOpen)
            return;
        Leave();
        favourites.IsOpen = true;
        ShowFromTop();
        scene.Tree.Mark(null);
    }

    /// <summary>Leads one step up, to where the visitor was there. False: this is the first page.</summary>
    public bool TryGoBack()
    {
        // Kept because Turn replaces Category, and the card of the series just left is to get the
        // focus.
        var from = Category;
        if (!favourites.IsOpen && ProductManagement.Around(from) is null)
            return false;
        // Closing the favourites returns to the same category, otherwise the way leads to the one
        // around it. If the collection was left at offset 600 for a series, Leave stored 600 under
        // the collection's id, and Turn scrolls there again.
        Turn(favourites.IsOpen ? from : ProductManagement.Around(from)!);
        Focus(card => card.Get<ProductCategoryProperties>()?.prodCatProperties == from);
        return true;
    }

    /// <summary>Whoever goes through the pages by keyboard goes on in the new one.</summary>
    void Focus(Func<SceneObject, bool> wanted)
    {
        var ui = Object.World!.Interface;
        // Nothing happens without visible keyboard focus, or while the focused element is still on
        // show.
        if (!ui.ShowsFocus || ui.Focus is { ShownInTree: true })
            return;
        if (Content.Grids.SelectMany(grid => grid.Object.Children).FirstOrDefault(wanted) is { } card)
            ui.Focus = card;
    }

    void GoBack() => scene.CloseMaterialPanel();

    void Leave()
    {
        // The list's offset belongs to the favourites while they are open; storing it would
        // overwrite the category's own, which was saved when they opened.
        if (!favourites.IsOpen)
            offsets[Category.Id] = view.Offset;
    }

    void Turn(ProductCategory category)
    {
        (Category, favourites.IsOpen) = (category, false);
        // The finder comes first because Refresh reads what it found. The offset is set last, when
        // the new cards are there to scroll over; a category without a stored one starts at 0.
        Narrow();
        Refresh();
        view.Offset = offsets.GetValueOrDefault(category.Id);
        scene.Tree.Mark(category);
    }

    /// <summary>
    /// Gives the finder the products and filters of the open category. A series below it without filters of its own has those around it.
    /// </summary>
    /// <param name="filtersOf">Left out: its own.</param>
    public void Narrow(int? filtersOf = null)
    {
        // Shows nothing by itself: whoever calls this has to refresh afterwards, as Turn does.
        asking = true;
        // An unknown id falls back to the open category.
        var filtered = filtersOf is { } other ? ProductManagement.FindCategory(other) ?? Category : Category;
        // Climbs until a category has filters or nothing lies around it. Only the filters are
        // borrowed: a series without any may show those of the whole collection, yet the products
        // remain its own.
        while (!FiltrationManagement.GroupsOf(filtered.Id).Any() && ProductManagement.Around(filtered) is { } around)
            filtered = around;
        Finder.Open(
            ProductManagement.OrderByColor(
                ProductManagement.ProductsIn(Category).OrderBy(product => product.Code, StringComparer.CurrentCulture)
            ),
            FiltrationManagement.GroupsOf(filtered.Id)
        );
        asking = false;
    }

    public string Title
    {
        get => title.Content;
        set => title.Content = value;
    }

    public void ClearSearch() => search.Text = "";

    /// <summary>Looks for a text as if it had been typed.</summary>
    public void Find(string text) => search.Text = text;

    void ShowFromTop()
    {
        Refresh();
        view.Offset = 0;
    }

    /// <summary>Shows what holds now.</summary>
    public void Refresh()
    {
        // May be called before the page stands in a world, or after it has left it.
        if (!HasObject || Object.World is null)
            return;
        Content.ClearMaterialContent();
        notice.Close();
        var open = favourites.IsOpen;
        (filters.Shown, favourites.Tools.Shown, search.Object.Shown) = (!open, open, !open);
        back.Shown = open || !ProductManagement.IsCollection(Category);
        clearSearch.Shown = search.Text.Length > 0;
        title.Content = open ? Texts.Of("Favoriler", "Favourites") : StoredText.Of(Category.Title);
        // One of three bodies: the favourites, a flat list of all hits while words are typed, or
        // the category with its series. Words of nothing but spaces count as none.
        if (open)
            favourites.Show();
        else if (Finder.Words.Trim().Length > 0)
            scene.Run(Content.InstantiatePrefabs(Finder.Found, product => ProductTile.Make(product, product.UStr1 ?? "", scene.Chosen)));
        else
            ShowCategory();
        // While the favourites are open, number and notice are not set from the finder, whose
        // results belong to the category behind them.
        if (!open)
            ShowCount(Finder.Found.Count);
        if (!open && Finder.Found.Count == 0)
            SayNothing();
        OfferShowrooms();
    }

    /// <summary>The open series can be tried in a room, as far as the showrooms are known.</summary>
    public void OfferShowrooms() => showrooms.Shown = !favourites.IsOpen && scene.IsInShowrooms;

    /// <summary>
    /// Zero leaves the place empty, as a notice speaks then; English has its own form for 1.
    /// </summary>
    public void ShowCount(int products) =>
        count.Content = products == 0 ? "" : Texts.Of($"{products} ürün", products == 1 ? "1 product" : $"{products} products");

    public void Say(string icon, string title, string line, SceneObject? action = null) => notice.Say(icon, title, line, action);

    void ShowCategory()
    {
        // Codes in a set, because the products of each series below are checked against them.
        var found = Finder.Found.Select(product => product.Code).ToHashSet();
        // Counts the hits in each series: with 12 products of which 3 pass the filters its card
        // says 3, and with none it gets no card.
        var below = ProductManagement
            .SeriesIn(Category)
            .Select(series =>
                (Series: series, Products: ProductManagement.ProductsIn(series).Count(product => found.Contains(product.Code)))
            )
            .Where(item => item.Products > 0)
            .ToDictionary(item => item.Series, item => item.Products);
        if (below.Count > 0)
            scene.Run(Content.InstantiatePrefabs(below.Keys, series => SeriesCard.Make(series, below[series], scene)));
        // The first page ends with the cards of the series; single products are listed only inside
        // one.
        if (ProductManagement.IsCollection(Category))
            return;
        // The introduction gives way as soon as a filter is chosen. Words need no check, since
        // Refresh comes here only without them.
        if (!Finder.Chosen.Any() && SeriesIntroduction.Of(Category) is { } introduction)
            Content.Object.Children.Add(introduction);
        // Takes only products that hang directly on this category, as those of deeper series are
        // behind their cards. Each class becomes a section of its own, and products without a
        // class share the one with an empty name.
        foreach (
            var sort in (Category.Products ?? []).Where(product => found.Contains(product.Code)).GroupBy(product => product.Class ?? "")
        )
            new MaterialDetailProperties(scene) { productList = ProductManagement.OrderByColor(sort) }.Show(Content, sort.Key);
    }

    void SayNothing()
    {
        // The order of the cases decides what is named as the reason. An empty catalogue comes
        // first, since words or filters can't be the cause then; hiding filters come before the
        // words. Inside a series the offer is to open the whole collection, where the typed words
        // stay and are searched again.
        if (ProductManagement.ProductList.Count == 0)
            scene.SayMissing();
        else if (Finder.FiltersHideAll)
            Say(
                "sliders",
                Texts.Of("Bu filtrelerle ürün yok", "No products with these filters"),
                Texts.Of("Filtreleri kaldırın ya da başka birini seçin.", "Remove the filters or choose another one."),
                Ui.Button(
                    "ClearFilters",
                    Texts.Of("Filtreleri kaldır", "Remove the filters"),
                    clicked: Finder.ResetFilters,
                    height: Ui.Large
                )
            );
        else if (!ProductManagement.IsCollection(Category))
            Say(
                "search",
                Texts.Of($"“{Finder.Words.Trim()}” burada yok", $"“{Finder.Words.Trim()}” is not here"),
                Texts.Of("Yalnızca bu seride arandı.", "Only this series was searched."),
                Ui.Button(
                    "SearchAll",
                    Texts.Of("Tüm koleksiyonda ara", "Search the whole collection"),
                    icon: "search",
                    clicked: () => Open(ProductManagement.Collection),
                    height: Ui.Large
                )
            );
        else
            Say(
                "search",
                Texts.Of($"“{Finder.Words.Trim()}” bulunamadı", $"“{Finder.Words.Trim()}” was not found"),
                Texts.Of(NothingFound),
                Ui.Button("ClearSearch", Texts.Of("Aramayı temizle", "Clear the search"), clicked: ClearSearch, height: Ui.Large)
            );
    }
}
