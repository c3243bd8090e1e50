using Venmora.Backend.Catalogue;

namespace Venmora.Browsing;

public static partial class ProductManagement
{
    /// <summary>The favourites of the user who is signed in; absent until they have arrived.</summary>
    public static List<ProductShortDetails>? FavoriteList { get; set; }
}
