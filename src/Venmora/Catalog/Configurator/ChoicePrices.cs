using System.Collections;
using Engine;
using Venmora.Backend;

namespace Venmora.Catalog;

/// <summary>Finds out what a choice costs.</summary>
static class ChoicePrices
{
    /// <summary>A choice that is another one by the time the reply arrives is left alone, and so is one for which nobody answers.</summary>
    /// <param name="reply">Lists what the choice's property can be.</param>
    public static IEnumerator Take(CustomerRoomProductSelection choice, HttpRequest reply)
    {
        if (choice.SelectionValue is not { Length: > 0 } value) yield break;
        while (!reply.Done) yield return null;
        if (choice.SelectionValue == value && OfferedChoices.ValuesIn(reply) is { } offers) choice.price = (decimal?)offers.Find(offer => offer.SelectionValue == value)?.PriceCalcualtionValue ?? 0;
    }
}
