namespace Venmora.Browsing;

/// <summary>Its filters: chips above the page, which <see cref="ProductFinder"/> keeps to what is found.</summary>
public sealed partial class ProductScene
{
    /// <summary>Offers the filters of what is open.</summary>
    public void CreateAllFiltrations() => CreateFiltrations(Page.Category.Id);

    public void CreateFiltrations(int category)
    {
        Page.Narrow(category);
        Page.Refresh();
    }
}
