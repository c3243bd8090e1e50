using System.Collections;
using Engine;
using Venmora.Catalog;

namespace Venmora.Offers;

public sealed partial class OfferSystem
{
    /// <summary>Writes into the rows what was chosen for their products. Equal questions are asked once.</summary>
    /// <param name="offered">What has just been asked for their prices.</param>
    IEnumerator DescribeChoices(OfferedChoices? offered = null)
    {
        offered ??= new OfferedChoices();
        var asked = AllLines
            .SelectMany(line =>
                line.Selections.Select(choice =>
                    (
                        Line: line,
                        Choice: choice,
                        Properties: offered.Properties(line.ProductId),
                        Values: offered.Values(line.ProductId, choice.CatalogPropertyId, 0, null)
                    )
                )
            )
            .ToArray();
        foreach (var (_, _, properties, values) in asked)
            while (!properties.Done || !values.Done)
                yield return null;
        foreach (var same in asked.GroupBy(one => one.Line).Where(same => same.Key.Exists()))
            same.Key.Describe(
                same.Select(one => OfferedChoices.Say(one.Choice.CatalogPropertyId, one.Choice.SelectionValue, one.Properties, one.Values))
            );
    }
}
