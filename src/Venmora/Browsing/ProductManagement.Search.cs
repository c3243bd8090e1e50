using Venmora.Backend.Catalogue;
using Venmora.Shell;

namespace Venmora.Browsing;

public static partial class ProductManagement
{
    public static List<Product> SearchProducts(int id) => OncePerCode(WholeTree.SelectMany(category => category.Products ?? []).Where(product => product.Id == id));

    public static List<Product> SearchProducts(string text) => SearchInProductList(text, WholeTree.SelectMany(category => category.Products ?? []));

    public static List<Product> SearchInAllProducts(string text) => SearchInProductList(text, ProductList);

    public static List<Product> SearchInProductList(string text, IEnumerable<Product> products)
    {
        var search = new ProductSearch(text);
        return OncePerCode(products.Where(search.Finds));
    }

    /// <summary>Among the products that stand in the category itself.</summary>
    public static List<Product> SearchSelectedCategory(string text, int categoryId) =>
        SearchInProductList(text, WholeTree.Where(category => category.Id == categoryId).SelectMany(category => category.Products ?? []));

    public static bool ContainsCaseInsensitive(string? source, string? toFind, StringComparison comparison) =>
        source is not null && toFind is not null && source.Contains(toFind, comparison);
}
