using System.Collections;
using Engine;
using Venmora.Backend;

namespace Venmora.Catalog;

/// <summary>Finds out what a choice costs.</summary>
static class ChoicePrices
{
    /// <summary>
    /// A stored design says what its choices cost when it was saved, or whatever its writer liked. What is no longer offered keeps that
    /// price.
    /// </summary>
    public static IEnumerator BringUpToDate(IEnumerable<CustomerRoomProductSelection> choices, OfferedChoices offered)
    {
        var asked = choices
            .Where(choice => !string.IsNullOrEmpty(choice.SelectionValue))
            .Select(choice => (choice, Reply: offered.Values(choice.CustomerRoomProductId, choice.CatalogPropertyId, 0, null)))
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
        var found = offers.Find(offer => offer.SelectionValue == choice.SelectionValue);
        choice.price = (found is null ? choice.price : (decimal?)found.PriceCalcualtionValue) ?? 0;
    }
}
