using Venmora.Backend.Catalogue;
using Venmora.Showroom;

namespace Venmora.Browsing;

public static partial class ProductManagement
{
    /// <summary>
    /// What a surface of a showroom takes, in the order of its lists; what two of them name stands there twice. Without a code a product
    /// has no material.
    /// </summary>
    public static List<Product> SearchSceneProducts(IEnumerable<MaterialChangerScript.MaterialList> lists)
    {
        var found = new List<Product>();
        foreach (var list in lists)
        {
            if (list.CategoryID.Length == 0)
            {
                found.AddRange(list.IncludedMaterials.Select(WithCode).OfType<Product>());
                continue;
            }
            found.AddRange(
                (GetProducts(list.CategoryID) ?? [])
                    .Where(product => !string.IsNullOrEmpty(product.Code))
                    .OrderBy(product => product.Code, StringComparer.CurrentCulture)
            );
            foreach (var excluded in list.ExcludedMaterials)
                found.Remove(WithCode(excluded)!);
        }
        return found;
    }

    /// <summary>
    /// The same product as the catalogue in memory knows it, which may have come in another language since; absent where it isn't sold.
    /// </summary>
    public static Product? Current(Product? product) =>
        product?.Code is not { Length: > 0 } code || ProductList.Count == 0 ? product : WithCode(code);

    /// <summary>Letter case doesn't count: some of what is stored has codes in small letters.</summary>
    public static Product? WithCode(string? code) =>
        string.IsNullOrEmpty(code)
            ? null
            : ProductList.FirstOrDefault(product => string.Equals(product.Code, code, StringComparison.OrdinalIgnoreCase));
}
