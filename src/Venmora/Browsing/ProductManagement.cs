using Venmora.Backend.Catalogue;

namespace Venmora.Browsing;

/// <summary>The catalogue that the user chose, in memory for all who show it.</summary>
public static partial class ProductManagement
{
    /// <summary>The roots of the category tree.</summary>
    public static IReadOnlyList<ProductCategory> ProductCategories { get; private set; } = [];

    /// <summary>The tree's products, each code once.</summary>
    public static IReadOnlyList<Product> ProductList { get; private set; } = [];

    /// <summary>Takes a catalogue in the place of the last one. Branches without any product are left out; false when nothing remains.</summary>
    public static bool Take(List<ProductCategory> categories)
    {
        foreach (var category in categories) CutEmptyBranches(category);
        var roots = categories.Where(category => category.ParentCategoryId is null && CheckForProducts(category)).ToList();
        if (roots.Count == 0) return false;
        ProductCategories = roots;
        ProductList = GetAllProducts();
        return true;
    }

    static void CutEmptyBranches(ProductCategory category)
    {
        category.ProductCategories?.RemoveAll(child => !CheckForProducts(child));
        foreach (var child in category.ProductCategories ?? []) CutEmptyBranches(child);
    }

    public static List<Product> GetAllProducts() => OncePerCode(ProductCategories.SelectMany(Walk));

    /// <summary>The products of a category and of all below it.</summary>
    public static List<Product> GetMainCategoryProducts(ProductCategory category) => OncePerCode(Walk(category));

    public static bool CheckForProducts(ProductCategory category) => Walk(category).Any(item => item.Products is { Count: > 0 });

    static List<Product> OncePerCode(IEnumerable<ProductCategory> categories) =>
        [.. categories.SelectMany(category => category.Products ?? []).DistinctBy(product => product.Code)];

    /// <summary>A category before what lies below it, its last child first. Where a product stands twice, this order decides.</summary>
    static IEnumerable<ProductCategory> Walk(ProductCategory root)
    {
        var open = new Stack<ProductCategory>([root]);
        while (open.TryPop(out var category))
        {
            yield return category;
            foreach (var child in category.ProductCategories ?? []) open.Push(child);
        }
    }
}
