using System.Globalization;
using Venmora.Backend.Catalogue;
using Venmora.Shell;

namespace Venmora.Browsing;

/// <summary>The catalogue that the user chose, in memory for all who show it.</summary>
public static partial class ProductManagement
{
    /// <summary>
    /// The category with this id is the whole collection. It repeats what the others hold, so it is no product's own series.
    /// </summary>
    public const int WholeCollection = 1;

    static Dictionary<string, ProductCategory> ownSeries = [];
    static ILookup<string, string> namesOfCategories = Array.Empty<string>().ToLookup(name => name);

    /// <summary>The roots of the category tree.</summary>
    public static IReadOnlyList<ProductCategory> ProductCategories { get; private set; } = [];

    /// <summary>The tree's products, each code once.</summary>
    public static IReadOnlyList<Product> ProductList { get; private set; } = [];

    /// <summary>
    /// Takes a catalogue in the place of the last one. Branches without any product are left out; false when nothing remains.
    /// </summary>
    public static bool Take(List<ProductCategory> categories)
    {
        held = null;
        foreach (var category in categories.SelectMany(Walk))
            Complete(category);
        foreach (var category in categories)
            CutEmptyBranches(category);
        var roots = categories.Where(category => category.ParentCategoryId is null or 0 && CheckForProducts(category)).ToList();
        if (roots.Count == 0)
            return false;
        ProductCategories = roots;
        ProductList = GetAllProducts();
        ownSeries = [];
        foreach (var category in WholeTree.Where(category => category.Id != WholeCollection))
        foreach (var product in category.Products ?? [])
            ownSeries.TryAdd(KeyOf(product), category);
        namesOfCategories = WholeTree
            .Where(category => category.Id != WholeCollection)
            .SelectMany(category => GetMainCategoryProducts(category), (category, product) => (Key: KeyOf(product), category.Title))
            .ToLookup(item => item.Key, item => item.Title ?? "");
        return true;
    }

    /// <summary>Everything has a name to be asked for by.</summary>
    static void Complete(ProductCategory category)
    {
        category.Products?.RemoveAll(product => (product.Id, product.Code, product.Title) is (0, null or "", null or ""));
        foreach (var product in category.Products ?? [])
            if (string.IsNullOrWhiteSpace(product.Title))
                product.Title = product.Code is { Length: > 0 } code ? code : Texts.Of("Adsız ürün", "Unnamed product");
        if (string.IsNullOrWhiteSpace(category.Title))
            category.Title = Texts.Of("Diğer", "Other");
    }

    /// <summary>The names of all categories that hold a product: a kitchen's fronts stand in more than one.</summary>
    public static IEnumerable<string> CategoriesOf(Product product) => namesOfCategories[KeyOf(product)];

    static void CutEmptyBranches(ProductCategory category)
    {
        category.ProductCategories?.RemoveAll(child => !CheckForProducts(child));
        foreach (var child in category.ProductCategories ?? [])
            CutEmptyBranches(child);
    }

    public static List<Product> GetAllProducts() => OncePerCode(WholeTree);

    /// <summary>The products of a category and of all below it.</summary>
    public static List<Product> GetMainCategoryProducts(ProductCategory category) => OncePerCode(Walk(category));

    public static bool CheckForProducts(ProductCategory category) => Walk(category).Any(item => item.Products is { Count: > 0 });

    /// <summary>The same by the category's id as text; absent when there is no such category.</summary>
    public static List<Product>? GetProducts(string categoryId) =>
        WholeTree.FirstOrDefault(category => category.Id.ToString(CultureInfo.InvariantCulture) == categoryId) is { } found
            ? GetMainCategoryProducts(found)
        : categoryId == WholeCollection.ToString(CultureInfo.InvariantCulture) && ProductList.Count > 0 ? GetAllProducts()
        : null;

    /// <summary>The series that a product itself belongs to.</summary>
    public static ProductCategory? FindParentCategory(Product product) => ownSeries.GetValueOrDefault(KeyOf(product));

    /// <summary>By the place in the order of colours, those without one first.</summary>
    public static List<Product> OrderByColor(IEnumerable<Product> products) => [.. products.OrderBy(product => product.UFloat2)];

    /// <summary>By the code read as a number; a code that is none comes last.</summary>
    public static List<ProductCategory> OrderByCode(IEnumerable<ProductCategory> categories) =>
        [
            .. categories.OrderBy(category =>
                int.TryParse(category.Code, NumberStyles.Integer, CultureInfo.InvariantCulture, out var number) ? number : int.MaxValue
            ),
        ];

    static IEnumerable<ProductCategory> WholeTree => ProductCategories.SelectMany(Walk);

    static List<Product> OncePerCode(IEnumerable<ProductCategory> categories) =>
        OncePerCode(categories.SelectMany(category => category.Products ?? []));

    static List<Product> OncePerCode(IEnumerable<Product> products) => [.. products.DistinctBy(KeyOf)];

    /// <summary>Products without a code are still different ones.</summary>
    static string KeyOf(Product product) => product.Code is { Length: > 0 } code ? code : $"#{product.Id}";

    /// <summary>A category before what lies below it, its last child first. Where a product stands twice, this order decides.</summary>
    static IEnumerable<ProductCategory> Walk(ProductCategory root)
    {
        var open = new Stack<ProductCategory>([root]);
        while (open.TryPop(out var category))
        {
            yield return category;
            foreach (var child in category.ProductCategories ?? [])
                open.Push(child);
        }
    }
}
