using Venmora.Backend.Catalogue;
using Venmora.Shell;

namespace Venmora.Browsing;

/// <summary>Typed words. A product is found when it has each of them, be it in different fields.</summary>
public sealed class ProductSearch(string text)
{
    readonly string[][] words = TextSearch.Words(text);

    public bool IsEmpty => words.Length == 0;

    /// <param name="searchable">What <see cref="TextOf"/> gave for the product.</param>
    public bool Finds(string searchable) => searchable.Length > 0 && words.All(forms => Has(searchable, forms));

    static bool Has(string searchable, string[] forms) =>
        forms.Any(form => ProductManagement.ContainsCaseInsensitive(searchable, form, StringComparison.Ordinal));

    /// <summary>Which of the products are found; when none has all words as they were typed, those that have similar ones.</summary>
    public bool[] Among(string[] searchable)
    {
        var found = Array.ConvertAll(searchable, Finds);
        return found.Contains(true)
            ? found
            : Array.ConvertAll(searchable, text => words.All(forms => Has(text, forms) || TextSearch.Resembles(forms, text)));
    }

    /// <summary>All that is searched of a product, ready for many searches.</summary>
    public static string TextOf(Product product) =>
        TextSearch.Plain(
            string.Join(
                '\n',
                new[] { product.Code, product.Title, product.UStr1, product.UStr3, product.UStr4 }
                    .Concat(ProductManagement.CategoriesOf(product))
                    .Where(part => !string.IsNullOrEmpty(part))
            )
        );
}
