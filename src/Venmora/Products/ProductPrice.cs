using Engine;
using Venmora.Backend;

namespace Venmora.Products;

/// <summary>What a product costs as it was configured. Whoever shows, stores or offers a price asks here.</summary>
/// <param name="Amount">What is paid for it: the list price without what it is reduced by now.</param>
/// <param name="Complete">Whether all prices in it are known; one that could not be fetched counts as nothing.</param>
public readonly record struct ProductPrice(decimal Amount, bool Complete)
{
    /// <summary>The reduction belongs to the product and stays, whatever is chosen for it: an option for 540 costs 540.</summary>
    public decimal Reduction { get; init; }

    public decimal List => Amount + Reduction;

    /// <summary>
    /// What a product costs with what was chosen for it, whether it stands in a room or in a record. One piece costs whole cents, so that
    /// several come to the same wherever they are added up.
    /// </summary>
    /// <param name="price">Its own list price, or that of a dearer fabric that it wears; 0 where there is only a sales price.</param>
    /// <param name="own">Its list price as it came; 0 while nobody has told it.</param>
    /// <param name="sale">What it is sold for as it came; 0 where there is no such price.</param>
    /// <param name="options">What each choice costs, where that is known, and how many parts show it.</param>
    public static ProductPrice Of(decimal price, decimal own, decimal sale, IEnumerable<(decimal? Price, int Count)>? options = null)
    {
        var total = new ProductPrice(price > 0 ? price : sale, true);
        foreach (var (each, count) in options ?? [])
            total = each is { } known ? total with { Amount = total.Amount + known * count } : total with { Complete = false };
        // One that leaves nothing to pay is a mistake in the catalogue, and no gift.
        var reduction = own > 0 && sale > 0 && own - sale < total.Amount ? own - sale : 0;
        var (list, paid) = (Money.ToCent(total.Amount), Money.ToCent(total.Amount - reduction));
        return total with { Amount = paid, Reduction = list - paid };
    }

    /// <summary>A product with its members and fittings.</summary>
    public static ProductPrice Of(SceneObject product) => Sum(PartsOf(product));

    /// <summary>The same apart for each currency in which members are sold; empty where nobody has told it.</summary>
    public static IReadOnlyList<(string Currency, ProductPrice Price)> InCurrencies(SceneObject product) =>
        [.. PartsOf(product).GroupBy(part => part.Get<ObjectProperties>()?.currencyCode ?? "").Select(same => (same.Key, Sum(same)))];

    /// <summary>What stands in the room costs what was chosen for it; a card of the library names the catalogue's price.</summary>
    public static IReadOnlyList<(string Currency, ProductPrice Price)> InCurrencies(ObjectProperties product) =>
        product is { HasObject: true, Object.Tag: PlacedProducts.Tag }
            ? InCurrencies(product.Object)
            : [(product.currencyCode ?? "", product.PlainPrice)];

    static ProductPrice Sum(IEnumerable<SceneObject> parts)
    {
        var total = new ProductPrice(0, true);
        foreach (var part in parts)
        {
            var price = OfPart(part);
            total = new ProductPrice(total.Amount + price.Amount, total.Complete && price.Complete)
            {
                Reduction = total.Reduction + price.Reduction,
            };
        }
        return total;
    }

    /// <summary>A product alone, a member or a fitting, with its own choices. An offer lists these.</summary>
    public static ProductPrice OfPart(SceneObject part)
    {
        if (part.Get<ObjectProperties>() is not { } record || record.GroupedObject)
            return new ProductPrice(0, true);
        var chosen = (CatalogSelection.HolderOf(part)?.ChoicesOf(part) ?? []).Where(choice => !string.IsNullOrEmpty(choice.SelectionValue));
        var price = Of(
            record.birimFiyat,
            record.OwnPrice,
            record.fiyat1,
            chosen.Select(choice => (choice.price, CountOf(part, choice.CatalogPropertyId)))
        );
        return price with { Complete = price.Complete && (record.birimFiyat > 0 || record.ProductId > 0) };
    }

    /// <summary>What is sold: the members of a set, or a product and the fittings in it.</summary>
    public static IEnumerable<SceneObject> PartsOf(SceneObject product)
    {
        if (product.Get<ObjectProperties>() is not { } record)
            yield break;
        if (!record.GroupedObject)
            yield return product;
        foreach (var child in product.Children)
            if (child.Tag == PlacedProducts.Tag)
                foreach (var part in PartsOf(child))
                    yield return part;
    }

    /// <summary>A value is paid for each part that shows it: two fronts cost twice as much as one.</summary>
    public static int CountOf(SceneObject part, int property)
    {
        var count = 0;
        foreach (var child in part.Children)
            if (child.Shown && child.Get<CatologProperties>() is { } marker && marker.CatalogProp == property)
                count++;
        return Math.Max(1, count);
    }
}
