using Venmora.Backend.Catalogue;

namespace Venmora.Browsing;

/// <summary>A group of filters over a list of products. Few values occur in it, so each is compared with the options only once.</summary>
public sealed class FilterGroup
{
    readonly int[] valueOf;
    readonly List<bool[]> matches = [];
    readonly List<FilterProperties> chosen = [];
    bool[] passing = [],
        seen = [];

    internal FilterGroup(FiltrationCategory definition, IReadOnlyList<Product> products)
    {
        Definition = definition;
        Options =
        [
            .. (definition.FilterList ?? [])
                .Where(option => !string.IsNullOrEmpty(option.FilterKey))
                .Select(option => new FilterProperties(this, option)),
        ];
        valueOf = new int[products.Count];
        var member = definition.FilterVariable ?? "";
        var known = new Dictionary<(string?, bool?), int>();
        for (var i = 0; i < valueOf.Length; i++)
        {
            var value = (products[i].Text(member), products[i].Flag(member));
            if (!known.TryGetValue(value, out valueOf[i]))
            {
                known[value] = valueOf[i] = matches.Count;
                matches.Add([.. Options.Select(option => products[i].Matches(member, option.Key))]);
            }
        }
        Refresh();
    }

    public FiltrationCategory Definition { get; }
    public IReadOnlyList<FilterProperties> Options { get; }

    /// <summary>In the order in which they were chosen.</summary>
    public IReadOnlyList<FilterProperties> CurrentFilterList => chosen;

    /// <summary>Choosing here would make a difference: some of the products have what an option looks for, and others do not.</summary>
    public bool Narrows { get; private set; }

    internal void Set(FilterProperties option, bool wanted)
    {
        if (option.Filtered == wanted)
            return;
        if (wanted && Definition.SingleChoice)
            Clear();
        option.Filtered = wanted;
        if (wanted)
            chosen.Add(option);
        else
            chosen.Remove(option);
        Refresh();
    }

    internal void Clear()
    {
        foreach (var option in chosen)
            option.Filtered = false;
        chosen.Clear();
        Refresh();
    }

    void Refresh() =>
        passing = [.. matches.Select(options => chosen.Count == 0 || Options.Where((option, i) => option.Filtered && options[i]).Any())];

    internal bool Passes(int product) => passing[valueOf[product]];

    internal void BeginOffer() => seen = new bool[matches.Count];

    /// <summary>The product would be found if only this group let it pass.</summary>
    internal void See(int product) => seen[valueOf[product]] = true;

    internal void EndOffer()
    {
        Narrows = false;
        for (var i = 0; i < Options.Count; i++)
        {
            bool some = false,
                others = false;
            for (var value = 0; value < seen.Length; value++)
            {
                some |= seen[value] && matches[value][i];
                others |= seen[value] && !matches[value][i];
            }
            Options[i].Offered = some || Options[i].Filtered;
            Narrows |= some && others;
        }
    }
}
