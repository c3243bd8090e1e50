using System.Collections;
using Venmora.Backend.Catalogue;
using Venmora.Shell;

namespace Venmora.Browsing;

/// <summary>Its filters: chips above the page, which <see cref="ProductFinder"/> keeps to what is found.</summary>
public sealed partial class ProductScene
{
    IEnumerable<FiltrationProperties> Groups => Page.Object.All<FiltrationProperties>();

    /// <summary>Offers the filters of what is open.</summary>
    public void CreateAllFiltrations() => CreateFiltrations(Page.Category.Id);

    public void CreateFiltrations(int category)
    {
        Page.Narrow(category);
        Page.Refresh();
    }

    /// <summary>Opens the options of the first filter.</summary>
    public void OpenFiltrationPanel() => Groups.FirstOrDefault()?.OpenCloseScrollView();
    public void OpenAllFiltrationPanel() => OpenFiltrationPanel();

    /// <summary>Offers what finds something now.</summary>
    public IEnumerator CheckFilters()
    {
        CreateAllFiltrations();
        yield break;
    }

    public IEnumerator CheckfiltersDelayed()
    {
        yield return null;
        yield return CheckFilters();
    }

    /// <summary>Closes the options of all other groups.</summary>
    public void ResetFilters(FiltrationProperties current)
    {
        foreach (var group in Groups)
            if (group != current) group.Close();
    }

    /// <summary>Back to the whole collection, without words and filters.</summary>
    public void ResetFilters()
    {
        Page.Finder.Clear();
        ClearSearch();
        Page.Open(ProductManagement.Collection);
    }

    public void CloseAllFiltrations()
    {
        foreach (var group in Groups) group.Close();
    }

    /// <summary>Closes the filters and takes them off.</summary>
    public void CloseButtonPortraitFiltrationPanel()
    {
        CloseAllFiltrations();
        Page.Finder.Clear();
    }

    /// <summary>Closes the filters and keeps them.</summary>
    public void FilterButtonPortraitFiltrationPanel() => CloseAllFiltrations();

    public void SetCategoryText(string title) => Page.Title = title;
    public void SetCategoryTextTranslation(int title) => Page.Title = Texts.Of(title);
}
