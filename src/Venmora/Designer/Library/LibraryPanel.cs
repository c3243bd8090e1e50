using Engine;
using Venmora.Products;
using Venmora.Shell;

namespace Venmora.Designer;

/// <summary>
/// What a room can be made of: a tab for each tree, to go through by category or to search, and the details of a product.
/// </summary>
public sealed class LibraryPanel : Component
{
    /// <summary>Where the user is in one of the trees.</summary>
    sealed class Place(LibraryTree tree, Action<Place> changed)
    {
        public readonly LibraryTree Tree = tree;
        public readonly Dictionary<(string Category, string Search), float> Offsets = [];
        public VenmoraTreeNode Node = new("");
        public string Search = "";

        public (string, string) List => (Node.ID ?? "", Search);

        public void TellChange() => changed(this);
    }

    readonly LibraryList list = new();
    readonly LibraryPath path;
    readonly ProductDetails details;
    readonly SceneObject browsing,
        searchRow,
        filters;
    readonly SceneObject elsewhere = new SceneObject("Elsewhere", new Flow { Spacing = 6, Padding = new Insets(16, 0, 16, 8) }).Hidden();
    readonly SceneObject tabs = new("Tabs", new ToggleGroup(), new Row { Padding = (2, 0) });
    readonly TextInput search;
    readonly List<Place> places = [];
    Repository? session;
    Place open;

    public LibraryPanel(params LibraryTree[] trees)
    {
        path = new LibraryPath(GoBack);
        details = new ProductDetails(CloseDetails, product => Wanted?.Invoke(product));
        var field = Ui.Input("Search", icon: "search").Keep(out search);
        search.Changed += Find;
        searchRow = new SceneObject("SearchRow", new Column { Padding = new Insets(16, 12, 16, 8) }) { Children = { field } };
        filters = new SceneObject("Filters", new Column { Padding = new Insets(16, 0, 16, 8) });
        foreach (var tree in trees)
            Add(tree);
        open = places[0];
        browsing = Ui.Column("Browsing", 0, tabs, Ui.Line(), searchRow, path.Object, elsewhere, filters, list.Object).Filling();
        _ = new SceneObject("Library", this) { Children = { browsing, details.Object.Filling().Hidden() } }.Filling();
    }

    /// <summary>Gives a tree the next tab.</summary>
    public void Add(LibraryTree tree)
    {
        var tab = Ui.Toggle(
                tree.Name,
                ToggleKind.LibraryTab,
                "",
                on =>
                {
                    if (on)
                        Press(tree);
                },
                places.Count == 0,
                tree.Icon
            )
            .Says(tree.Turkish, tree.English);
        tab.Need<Toggle>().Group = tabs.Need<ToggleGroup>();
        tabs.Children.Add(tab);
        places.Add(new Place(tree, Refresh));
        if (tree.Filters is { } narrowing)
            filters.Children.Add(narrowing);
    }

    /// <summary>The narrowest that a card may be; as many as fit stand side by side.</summary>
    public float SmallestCard
    {
        get => list.SmallestCard;
        set => list.SmallestCard = value;
    }

    /// <summary>The code of the product that is being placed; its card is outlined.</summary>
    public string? Marked
    {
        get;
        set
        {
            field = value;
            ShowMarks();
        }
    }

    /// <summary>Of what has come to this device since its card was made, the card says so.</summary>
    public void ShowMarks()
    {
        foreach (var card in list.Cards)
            ShowMark(card);
    }

    /// <summary>Raised when the user wants the product whose details he reads in the room.</summary>
    public event Action<ObjectProperties>? Wanted;

    /// <summary>The tree whose tab is open.</summary>
    public LibraryTree Tree => open.Tree;

    /// <summary>The category whose contents are shown; at the beginning the tree's root.</summary>
    public VenmoraTreeNode Node => open.Node;

    protected override void OnEnabled()
    {
        session = Repository.Current;
        session.LibraryChanged += FollowTrees;
        foreach (var place in places)
            place.Tree.Changed += place.TellChange;
        Translation.Changed += Refresh;
        FollowTrees();
    }

    protected override void OnDisabled()
    {
        Leave();
        if (session is not null)
            session.LibraryChanged -= FollowTrees;
        foreach (var place in places)
            place.Tree.Changed -= place.TellChange;
        Translation.Changed -= Refresh;
    }

    /// <summary>Shows the tab of a tree, where it was left.</summary>
    public void Open(LibraryTree tree)
    {
        CloseDetails();
        if (tree == open.Tree)
            return;
        Leave();
        open = places.First(place => place.Tree == tree);
        MarkTab();
        search.SetQuietly(open.Search);
        Refresh();
    }

    /// <summary>The tab that is open already leads back to where its tree begins.</summary>
    void Press(LibraryTree tree)
    {
        if (tree == open.Tree && browsing.Shown)
        {
            EndSearch();
            open.Node = tree.Root;
            open.Offsets.Clear();
            Refresh();
        }
        else
            Open(tree);
    }

    /// <summary>Lets the tabs show which of them is open.</summary>
    public void MarkTab() => tabs.Children[places.IndexOf(open)].Need<Toggle>().SetQuietly(true);

    /// <summary>Shows what a category holds.</summary>
    public void Open(VenmoraTreeNode category)
    {
        Leave();
        EndSearch();
        open.Node = category;
        Refresh();
        FocusCard(0);
    }

    /// <summary>From what was found to where the search began, and from a category to the one around it.</summary>
    public void GoBack()
    {
        var from = open.Node;
        if (open.Search.Length > 0)
            EndSearch();
        else if (from.Parent is { } above)
            open.Node = above;
        else
            return;
        Refresh();
        FocusCard(Math.Max(0, open.Node.ToList().IndexOf(from)));
    }

    /// <summary>Lists what has the text in its name or its code. Without a text the tree begins with its categories again.</summary>
    public void Find(string text)
    {
        if (open.Search.Length == 0)
            Leave();
        if (search.Text != text)
            search.SetQuietly(text);
        open.Search = text.Trim();
        if (open.Search.Length > 0)
            open.Offsets.Remove(open.List);
        if (open.Search.Length == 0 && !open.Tree.KeepsPlace)
            open.Node = open.Tree.Root;
        Refresh();
    }

    public void ShowDetails(ObjectProperties product)
    {
        ShowDetails(details.Object);
        details.Show(product);
    }

    /// <summary>Shows a page about something of the library in place of the list.</summary>
    public void ShowDetails(SceneObject page)
    {
        if (page.Parent != Object)
            Object.Children.Add(page.Filling());
        foreach (var part in Object.Children)
            part.Shown = part == page;
    }

    public void CloseDetails() => ShowDetails(browsing);

    void Leave() => open.Offsets[open.List] = list.Offset;

    void EndSearch()
    {
        open.Search = "";
        search.SetQuietly("");
    }

    void FollowTrees()
    {
        foreach (var place in places)
            Follow(place);
        Refresh();
    }

    /// <summary>Trees are replaced whole: the open category is looked up in the new one.</summary>
    static void Follow(Place place)
    {
        var root = place.Tree.Root;
        if (RootOf(place.Node) != root)
            place.Node = SameIn(root, place.Node);
    }

    static VenmoraTreeNode RootOf(VenmoraTreeNode node) => node.Parent is { } above ? RootOf(above) : node;

    static VenmoraTreeNode SameIn(VenmoraTreeNode root, VenmoraTreeNode old)
    {
        if (old.Parent is null)
            return root;
        var above = SameIn(root, old.Parent);
        return above.FirstOrDefault(node => node.ID == old.ID) ?? above;
    }

    /// <summary>What arrives for another tab leaves the cards alone: the user may have one in his hand.</summary>
    void Refresh(Place changed)
    {
        if (changed == open || list.Cards.Count == 0)
            Refresh();
        else if (open.Tree.Page is null)
            ShowElsewhere(open.Tree.Contents(open.Node, open.Search).Count);
    }

    void Refresh()
    {
        Follow(open);
        var page = open.Tree.Page;
        if (page is not null && page.Parent != browsing)
            browsing.Children.Add(page.Sized(grow: 1));
        foreach (var place in places)
            if (place.Tree.Page is { } other)
                other.Shown = other == page;
        searchRow.Shown = list.Object.Shown = page is null;
        if (page is not null)
        {
            path.Object.Shown = filters.Shown = elsewhere.Shown = false;
            return;
        }
        var language = Texts.Language;
        var start = open.Tree.SearchesBelow ? open.Node : open.Tree.Root;
        search.Placeholder = start.Parent is null
            ? Texts.Of("Kitaplıkta ara", "Search the library")
            : Texts.Of($"{start.NameIn(language)} içinde ara", $"Search in {start.NameIn(language)}");
        var contents = open.Tree.Contents(open.Node, open.Search);
        foreach (var part in filters.Children)
            part.Shown = part == open.Tree.Filters;
        filters.Shown = open.Tree.ShowsFilters;
        if (open.Search.Length > 0)
            path.ShowSearch(open.Search, contents.Count);
        else
            path.Show(open.Node, contents.Count, language);
        ShowElsewhere(contents.Count);
        list.Show(contents.Count, contents.Select(node => CardOf(node, node.NameIn(language))));
        list.Offset = open.Offsets.GetValueOrDefault(open.List);
        if (contents.Count == 0)
            list.Say(
                open.Tree.Missing
                    ?? (open.Search.Length > 0 ? NotFound(start) : new("cabinet", Texts.Of("Burada ürün yok", "No products here")))
            );
    }

    LibraryNotice NotFound(VenmoraTreeNode start)
    {
        var isFurther = start.Parent is not null && open.Tree.CountOf(open.Search) > 0;
        if (!isFurther && elsewhere.Shown)
            return new(
                "search",
                Texts.Of($"“{open.Search}” burada yok", $"There is no “{open.Search}” here"),
                Texts.Of("Yukarıdaki düğmeler bulunduğu yere götürür.", "The buttons above lead to where it is.")
            );
        var title = Texts.Of($"“{open.Search}” bulunamadı", $"“{open.Search}” was not found");
        return !isFurther
            ? new("search", title, Texts.Of("Daha kısa bir ad ya da başka bir sözcük deneyin.", "Try a shorter name or another word."))
            : new(
                "search",
                title,
                Texts.Of("Yalnızca bu kategoride arandı.", "Only this category was searched."),
                Ui.Button("SearchAll", Texts.Of("Tüm kitaplıkta ara", "Search the whole library"), icon: "search", clicked: SearchAll)
            );
    }

    /// <summary>Leads to what the typed text finds outside the category and the tab that are open.</summary>
    void ShowElsewhere(int here)
    {
        foreach (var old in elsewhere.Children.ToArray())
            old.Destroy();
        if (open.Search.Length > 0)
        {
            if (
                open.Tree.SearchesBelow
                && open.Node.Parent is not null
                && here > 0
                && open.Tree.CountOf(open.Search) is var all
                && all > here
            )
                Add(Texts.Of("Tüm kitaplık", "Whole library"), all, SearchAll);
            foreach (var place in places)
                if (place != open && place.Tree.CountOf(open.Search) is > 0 and var there)
                    Add(Texts.Of(place.Tree.Turkish, place.Tree.English), there, () => Search(place, open.Search));
        }
        elsewhere.Shown = elsewhere.Children.Count > 0;

        void Add(string name, int count, Action lead) =>
            elsewhere.Children.Add(Ui.Button("Elsewhere", $"{name} · {count}", ButtonKind.Soft, clicked: lead));
    }

    void Search(Place place, string text)
    {
        (place.Search, place.Node) = (text, place.Tree.Root);
        Open(place.Tree);
    }

    void SearchAll()
    {
        open.Node = open.Tree.Root;
        Refresh();
    }

    SceneObject CardOf(VenmoraTreeNode node, string name) =>
        node.IsItem
            ? ShowMark(open.Tree.CardOf(node, name).Make("ObjectItem"))
            : new LibraryCard
            {
                Title = name,
                Line = LibraryPath.CountText(node),
                Preview = node.PreviewURL,
                Chosen = () => Open(node),
            }.Make("Category");

    SceneObject ShowMark(SceneObject card)
    {
        card.Need<Card>().Selected = Marked is not null && card.Need<LibraryCard>().Code == Marked;
        card.Get<LibraryCard>()?.ShowWhereItIs();
        return card;
    }

    /// <summary>Whoever goes through the library by keyboard goes on in the new list.</summary>
    void FocusCard(int number)
    {
        var ui = Object.World!.Interface;
        if (!ui.ShowsFocus || ui.Focus is { ShownInTree: true } || list.CardAt(number) is not { } card)
            return;
        ui.Focus = card;
        ui.BringIntoView(card);
    }
}
