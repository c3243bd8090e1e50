using Venmora.Backend.Catalogue;

namespace Venmora.Browsing;

public static partial class ProductManagement
{
    static HashSet<int> favourites = [];

    /// <summary>Raised when other products are favourites, or nobody's are known any more.</summary>
    public static event Action? FavoritesChanged;

    /// <summary>The favourites of the user who is signed in; absent until they have arrived. It is replaced whole.</summary>
    public static List<ProductShortDetails>? FavoriteList
    {
        get;
        set
        {
            field = value;
            favourites = [.. (value ?? []).Select(row => row.Id)];
            FavoritesChanged?.Invoke();
        }
    }

    public static bool IsFavorite(Product product) => favourites.Contains(product.Id);

    /// <summary>In the order in which they were added, as far as the catalogue has them.</summary>
    public static List<Product> FavoriteProducts()
    {
        var known = ProductList.ToLookup(product => product.Id);
        return [.. (FavoriteList ?? []).SelectMany(row => known[row.Id]).Distinct()];
    }
}
