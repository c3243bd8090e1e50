using System.Collections;
using Engine;
using Venmora.Backend;
using Venmora.Backend.Sales;

namespace Venmora.Catalog;

/// <summary>Finds out what a choice costs.</summary>
static class ChoicePrices
{
    /// <summary>
    /// A stored design says what its choices cost when it was saved, or whatever its writer liked. What is no longer offered keeps that
    /// price.
    /// </summary>
    /// <param name="parts">What was chosen for each product or part of one.</param>
    /// <param name="onlyMissing">Prices that are known stay as they are.</param>
    public static IEnumerator BringUpToDate(
        IEnumerable<IReadOnlyList<CustomerRoomProductSelection>> parts,
        OfferedChoices offered,
        bool onlyMissing = false
    )
    {
        var wanted = parts
            .SelectMany(choices => choices.Select(choice => (choice, choices)))
            .Where(one => !string.IsNullOrEmpty(one.choice.SelectionValue) && !(onlyMissing && one.choice.price is not null))
            .Select(one => (one.choice, one.choices, Properties: offered.Properties(one.choice.CustomerRoomProductId)))
            .ToArray();
        foreach (var (_, _, properties) in wanted)
            while (!properties.Done)
                yield return null;
        var asked = wanted
            .Select(one =>
                (
                    one.choice,
                    offered.Values(one.choice.CustomerRoomProductId, one.choice.CatalogPropertyId, one.Properties, first =>
                        one.choices.FirstOrDefault(other => other.CatalogPropertyId == first)?.SelectionValue
                    )
                )
            )
            .ToArray();
        foreach (var (choice, reply) in asked)
        {
            while (!reply.Done)
                yield return null;
            TakeAnswer(choice, reply);
        }
    }

    /// <summary>A choice that is another one by the time the reply arrives is left alone, and so is one for which nobody answers.</summary>
    /// <param name="reply">Lists what the choice's property can be.</param>
    public static IEnumerator Take(CustomerRoomProductSelection choice, HttpRequest reply)
    {
        if (choice.SelectionValue is not { Length: > 0 } value)
            yield break;
        while (!reply.Done)
            yield return null;
        if (choice.SelectionValue == value)
            TakeAnswer(choice, reply);
    }

    /// <summary>As long as there is none, the price stays as it is known.</summary>
    public static void TakeAnswer(CustomerRoomProductSelection choice, HttpRequest reply)
    {
        if (!reply.Done)
            return;
        if (OfferedChoices.ValuesIn(reply) is not { } offers)
            return;
        var found = offers.Meant(choice.SelectionValue, choice.price);
        choice.price = (found is null ? choice.price : (decimal?)found.PriceCalcualtionValue) ?? 0;
    }
}
