using Venmora.Backend.Catalogue;
using Venmora.Shell;

namespace Venmora.Browsing;

public static partial class ProductManagement
{
    /// <summary>The whole collection, also where no category stands for it.</summary>
    public static ProductCategory Collection =>
        ProductCategories.FirstOrDefault(IsCollection)
        ?? new ProductCategory { Id = WholeCollection, Title = Texts.Of("Tüm koleksiyon", "The whole collection") };

    public static bool IsCollection(ProductCategory category) => category.Id == WholeCollection;

    /// <summary>The series directly in a category; in the whole collection those of the first level.</summary>
    public static IReadOnlyList<ProductCategory> SeriesIn(ProductCategory category) =>
        IsCollection(category) ? [.. ProductCategories.Where(other => !IsCollection(other))] : category.ProductCategories ?? [];

    /// <summary>What a category shows, with all below it.</summary>
    public static List<Product> ProductsIn(ProductCategory category) =>
        IsCollection(category) ? GetAllProducts() : GetMainCategoryProducts(category);

    public static ProductCategory? FindCategory(int id) =>
        id == WholeCollection ? Collection : WholeTree.FirstOrDefault(category => category.Id == id);

    /// <summary>The category around one; absent for the whole collection.</summary>
    public static ProductCategory? Around(ProductCategory category) =>
        IsCollection(category)
            ? null
            : WholeTree.FirstOrDefault(other => other.ProductCategories?.Contains(category) ?? false) ?? Collection;

    /// <summary>One new product is enough.</summary>
    public static bool IsNew(ProductCategory series) => ProductsIn(series).Exists(IsNew);

    public static bool IsNew(Product product) => product.SubClass == "1";
}
