using Engine;
using Venmora.Browsing;
using Venmora.Shell;

namespace Venmora.Showroom;

/// <summary>Narrows what a surface takes: by words, by filters, and to the favourites.</summary>
sealed class SurfaceSearch
{
    const int NothingFound = 83;

    readonly TextInput search;
    readonly Toggle opener;
    readonly SceneObject clear;

    public SurfaceSearch()
    {
        var field = Ui.Input("searchIF", icon: "search", height: Ui.Large)
            .Says("Malzeme ara", "Search materials")
            .Keep(out search)
            .Sized(width: 100, grow: 1);
        search.RoomAtEnd = 40;
        clear = Ui.IconButton("Clear", "close", " ", ClearWords).Says("Aramayı temizle", "Clear the search").Hidden();
        clear.Rect.Pin(1, 0.5f, -4);
        // Escape takes the words away before it closes the panel.
        clear.Add(new ClosesOnEscape { Close = ClearWords });
        field.Children.Add(clear);
        search.Changed += text =>
        {
            clear.Shown = text.Length > 0;
            Finder.Words = text;
        };
        Favourites = new FavouriteFilter(Finder) { ShowsAll = false };
        Filters = new FilterBar(Finder, Ui.Small, group =>
            OfSeries
                ? new FiltrationPropertiesScene { Finder = Finder, Group = group }
                : new FiltrationProperties_Scene { Finder = Finder, Group = group }
        )
            .Make("CategoryFiltrationPanel")
            .Hidden();
        Filters.Need<Flow>().Padding = (20, 0);
        var open = Ui.Toggle("FilterButton", ToggleKind.Tool, "", on => Filters.Shown = on, icon: "sliders")
            .Sized(width: Ui.Large, height: Ui.Large);
        open.Add(new Tooltip());
        opener = open.Says("Filtreler", "Filters").Need<Toggle>();
        Row = new SceneObject("Search", new Row { Padding = (20, 0), Spacing = 8 }) { Children = { field, open } };
    }

    public ProductFinder Finder { get; } = new();
    public FavouriteFilter Favourites { get; }
    public SceneObject Row { get; }
    public SceneObject Filters { get; }

    /// <summary>A series has filters of its own.</summary>
    public bool OfSeries { get; set; }

    public string Words
    {
        get => search.Text;
        set => search.Text = value;
    }

    public void ClearWords() => search.Text = "";

    /// <summary>Shows the filters, or puts them away; what was chosen holds all the same.</summary>
    public void Open(bool wanted) => opener.On = wanted;

    /// <summary>Another surface begins with all that it takes.</summary>
    public void Reset()
    {
        ClearWords();
        Finder.ResetFilters();
        Open(false);
    }

    /// <param name="everywhere">Searches all that the surface takes; absent where that was done.</param>
    public void SayNothing(Notice notice, Action? everywhere)
    {
        static SceneObject Way(string name, string turkish, string english, Action clicked) =>
            Ui.Button(name, Texts.Of(turkish, english), clicked: clicked, height: Ui.Large);
        var words = Words.Trim();
        if (Finder.FiltersHideAll)
            notice.Say(
                "sliders",
                Texts.Of("Bu filtrelerle ürün yok", "No products with these filters"),
                Texts.Of("Filtreleri kaldırın ya da başka birini seçin.", "Remove the filters or choose another one."),
                Way("ClearFilters", "Filtreleri kaldır", "Remove the filters", Finder.ResetFilters)
            );
        else if (everywhere is not null)
            notice.Say(
                "search",
                Texts.Of($"“{words}” burada yok", $"“{words}” is not here"),
                Texts.Of("Yalnızca bu seride arandı.", "Only this series was searched."),
                Way("SearchAll", "Tümünde ara", "Search all", everywhere)
            );
        else
            notice.Say(
                "search",
                Texts.Of($"“{words}” bulunamadı", $"“{words}” was not found"),
                Texts.Of(NothingFound),
                Way("ClearSearch", "Aramayı temizle", "Clear the search", ClearWords)
            );
    }
}

/// <summary>A filter group over all that a surface takes.</summary>
public sealed class FiltrationProperties_Scene : FiltrationProperties;

/// <summary>A filter group over one series of it.</summary>
public sealed class FiltrationPropertiesScene : FiltrationProperties;
