using System.Collections;
using Venmora.Backend;
using Venmora.Backend.Sales;

namespace Venmora.Offers;

public sealed partial class OfferSystem
{
    /// <summary>Writes into the rows what was chosen for their products. Equal questions are asked once.</summary>
    IEnumerator DescribeChoices()
    {
        var wanted = Lines.SelectMany(line => line.Selections.Select(choice => (line.ProductId, choice.CatalogPropertyId))).Distinct().ToArray();
        var asked = wanted.ToDictionary(which => which, which => QVSConnectionPool.Client.PostJson(QVS_URL.GET_CATEGORY_DETAILS,
            RecordJson.WritePlain(new GetProductPropertySelection { Id = which.ProductId, PropertyId = which.CatalogPropertyId })));
        foreach (var request in asked.Values) yield return request;
        var values = asked.ToDictionary(one => one.Key, one => one.Value.Result<List<GetProductPropertySelectionList>>() ?? []);
        foreach (var line in Lines.Where(line => line.Selections.Count > 0))
        {
            line.Describe(line.Selections.Select(choice =>
                values.GetValueOrDefault((line.ProductId, choice.CatalogPropertyId))?.Find(value => value.SelectionValue == choice.SelectionValue)?.SelectionText).OfType<string>());
        }
    }
}
