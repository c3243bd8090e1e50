using Venmora.Backend.Catalogue;
using Venmora.Browsing;

namespace Venmora.Showroom;

/// <remarks>Narrowing what the touched surface takes.</remarks>
public sealed partial class SceneUserInterface
{
    ProductFinder Finder => panel.Search.Finder;
    IEnumerable<FiltrationProperties> Groups => panel.Search.Filters.All<FiltrationProperties>();

    /// <summary>The series that is shown alone; −1 when all are.</summary>
    public string lastCategoryId => panel.Series is { } series ? $"{series.Id}" : "-1";

    /// <summary>What the list shows.</summary>
    public IReadOnlyList<Product> CurrentProductList => panel.Found;
    public int foundProductsCount => panel.Found.Count;

    /// <summary>Shows a series of what the surface takes, with filters of its own.</summary>
    public void SelectCategory(string categoryId)
    {
        if (int.TryParse(categoryId, out var id)) CreateFiltrations(id);
    }

    public void CreateFiltrations(int categoryId) => panel.Open(ProductManagement.FindCategory(categoryId));

    /// <summary>Shows all series, with the filters that they share.</summary>
    public void CreateAllFiltrations() => panel.Open(null);

    /// <summary>Back to all that the surface takes.</summary>
    public void ResetFilters(bool refreshContent)
    {
        panel.Search.Reset();
        panel.Open(null);
    }

    /// <summary>Leaves the products of one colour tone.</summary>
    public void FilterColorTone(string Filtration) => Choose(nameof(Product.UlStr5), Filtration);

    void Choose(string variable, string key)
    {
        if (Finder.Groups.FirstOrDefault(group => group.Definition.FilterVariable == variable) is not { } group) return;
        Finder.Clear(group);
        if (group.Options.FirstOrDefault(option => option.Key == key) is { } option) Finder.Toggle(option);
    }

    public void SearchMaterial(string SearchTerm) => panel.Search.Words = SearchTerm;
}
