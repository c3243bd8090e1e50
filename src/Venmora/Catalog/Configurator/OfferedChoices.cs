using Engine;
using Venmora.Backend;
using Venmora.Backend.Sales;
using Venmora.Shell;

namespace Venmora.Catalog;

/// <summary>
/// What the backend offers for products. Equal questions are asked once, as a kitchen has the same unit several times; those that failed
/// are asked again.
/// </summary>
sealed class OfferedChoices
{
    readonly Dictionary<object, HttpRequest> asked = [];

    /// <summary>Something was asked and is not answered yet.</summary>
    public bool IsWaiting => asked.Values.Any(request => !request.Done);

    /// <summary>Something was asked without getting an answer.</summary>
    public bool HasFailed => asked.Values.Any(request => request is { Done: true, Failed: true });

    /// <summary>The configurable properties of a product, by its id.</summary>
    public HttpRequest Properties(int product) => Ask(product, () => QVSConnectionPool.Client.Get(QVS_URL.GET_CATEGORIES, $"{product}"));

    /// <summary>The values of a property.</summary>
    /// <param name="constraint">The property that this one depends on, 0 for none, and the value chosen there.</param>
    public HttpRequest Values(int product, int property, int constraint, string? selection)
    {
        var wanted = new GetProductPropertySelection { Id = product, PropertyId = property };
        if (constraint != 0)
            (wanted.ConstraintPropertyId, wanted.Selection) = (constraint, selection);
        var text = RecordJson.WritePlain(wanted);
        return Ask(text, () => QVSConnectionPool.Client.PostJson(QVS_URL.GET_CATEGORY_DETAILS, text));
    }

    /// <summary>
    /// The same beside what was chosen for the product's other properties: the one that this one depends on may decide about its prices.
    /// </summary>
    /// <param name="properties">The product's, as the backend has told them.</param>
    public HttpRequest Values(int product, int property, HttpRequest properties, Func<int, string?> chosen)
    {
        var known = properties.Result<List<CatalogPropertyList>>() ?? [];
        var first = known.Find(about => about.Id == property)?.ConstraintProperty ?? 0;
        // What a product comes with costs nothing, and then no record says it.
        return Values(product, property, first, chosen(first) ?? known.Find(about => about.Id == first)?.DefaultValue);
    }

    HttpRequest Ask(object question, Func<HttpRequest> ask)
    {
        if (asked.TryGetValue(question, out var known) && !(known.Done && known.Failed))
            return known;
        return asked[question] = ask();
    }

    /// <summary>What somebody reads of a choice: what it is about, and what was chosen.</summary>
    public static string Say(int property, string? value, HttpRequest properties, HttpRequest values)
    {
        var offer = ValuesIn(values)?.Meant(value);
        var text = ChosenMaterials.TextureOf(offer?.SelectionId ?? value)?.DisplayName(Texts.Language);
        if (string.IsNullOrEmpty(text))
            text = offer?.SelectionText;
        if (string.IsNullOrEmpty(text))
            return "";
        return properties.Result<List<CatalogPropertyList>>()?.Find(known => known.Id == property)?.Name is { Length: > 0 } name
            ? $"{name}: {text}"
            : text;
    }

    /// <summary>Prices may be others the next time.</summary>
    public void Forget() => asked.Clear();

    public static List<GetProductPropertySelectionList>? ValuesIn(HttpRequest reply) =>
        reply.Result<List<GetProductPropertySelectionList>>()?.Distinct(new GetProductPropertySelectionListComparer()).ToList();
}
