using Venmora.Backend.Catalogue;

namespace Venmora.Browsing;

/// <summary>
/// Decides what a list of products shows: those of the open series that have all typed words and, of each group in which something is
/// chosen, one of the chosen options. The same rule tells which options are offered, so that none leads to an empty list.
/// </summary>
public sealed class ProductFinder
{
    IReadOnlyList<Product> products = [];
    string[]? searchable;
    bool[] named = [];

    /// <summary>Raised when other products or other options are shown.</summary>
    public event Action? Changed;

    public IReadOnlyList<FilterGroup> Groups { get; private set; } = [];

    /// <summary>In the order in which the products were given.</summary>
    public IReadOnlyList<Product> Found { get; private set; } = [];

    /// <summary>Without the filters something would be found.</summary>
    public bool FiltersHideAll { get; private set; }

    /// <summary>The typed words.</summary>
    public string Words
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            FindWords();
            Find();
        }
    } = "";

    /// <summary>Shows nothing but the favourites.</summary>
    public bool OnlyFavourites
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            Find();
        }
    }

    public IEnumerable<FilterProperties> Chosen => Groups.SelectMany(group => group.CurrentFilterList);

    /// <summary>
    /// Takes the products and the filters of a series. Typed words stay, and so does what was chosen, where the series offers it too.
    /// </summary>
    public void Open(IReadOnlyList<Product> series, IEnumerable<FiltrationCategory> filters)
    {
        var before = Choices;
        (products, searchable) = (series, null);
        Groups = [.. filters.Select(filter => new FilterGroup(filter, series))];
        Set(before);
        FindWords();
        Find();
    }

    /// <summary>What is chosen, in a form that other lists of products understand.</summary>
    public IReadOnlyCollection<(string? Variable, string? Key)> Choices =>
        [.. Chosen.Select(option => (option.Group.Definition.FilterVariable, option.Key))];

    /// <summary>Chooses the same as before, as far as it is offered.</summary>
    public void Choose(IReadOnlyCollection<(string? Variable, string? Key)> choices)
    {
        if (choices.Count == 0)
            return;
        Set(choices);
        Find();
    }

    void Set(IReadOnlyCollection<(string? Variable, string? Key)> choices)
    {
        foreach (var group in Groups)
        foreach (var option in group.Options)
            if (choices.Contains((group.Definition.FilterVariable, option.Key)))
                group.Set(option, true);
    }

    /// <summary>Chooses an option, or takes it off again.</summary>
    public void Toggle(FilterProperties option)
    {
        option.Group.Set(option, !option.Filtered);
        Find();
    }

    /// <summary>Takes the options of a group off.</summary>
    public void Clear(FilterGroup group)
    {
        group.Clear();
        Find();
    }

    /// <summary>Takes all options off.</summary>
    public void ResetFilters()
    {
        foreach (var group in Groups)
            group.Clear();
        if (OnlyFavourites)
            OnlyFavourites = false;
        else
            Find();
    }

    /// <summary>Looks again, after the favourites have changed.</summary>
    public void Refresh() => Find();

    void FindWords()
    {
        var search = new ProductSearch(Words);
        if (search.IsEmpty)
        {
            named = [];
            return;
        }
        searchable ??= [.. products.Select(ProductSearch.TextOf)];
        named = search.Among(searchable);
    }

    void Find()
    {
        foreach (var group in Groups)
            group.BeginOffer();
        var found = new List<Product>();
        FiltersHideAll = false;
        for (var i = 0; i < products.Count; i++)
        {
            if (named.Length > 0 && !named[i])
                continue;
            FiltersHideAll = true;
            if (OnlyFavourites && !ProductManagement.IsFavorite(products[i]))
                continue;
            FilterGroup? refusing = null;
            var refusals = 0;
            for (var g = 0; g < Groups.Count && refusals < 2; g++)
            {
                if (Groups[g].Passes(i))
                    continue;
                refusing = Groups[g];
                refusals++;
            }
            if (refusals == 0)
            {
                found.Add(products[i]);
                foreach (var group in Groups)
                    group.See(i);
            }
            else if (refusals == 1)
                refusing!.See(i);
        }
        foreach (var group in Groups)
            group.EndOffer();
        Found = found;
        FiltersHideAll &= found.Count == 0;
        Changed?.Invoke();
    }
}
