using System.Collections;
using Engine;
using Venmora.Products;
using Venmora.Shell;

namespace Venmora.Catalog;

/// <summary>
/// Brings what stands in a room to the prices that the backend has now. A design that is opened and its offer ask here, so they come to the
/// same. Where nobody answers, the price with which a product was saved holds.
/// </summary>
static class CurrentPrices
{
    /// <param name="runner">Asks about all products side by side.</param>
    /// <param name="onlyPaid">What costs nothing and was chosen by nobody is left to whoever wants to name it.</param>
    public static IEnumerator Take(Component runner, IReadOnlyList<ObjectProperties> parts, OfferedChoices offered, bool onlyPaid = false)
    {
        foreach (var asked in parts.GroupBy(part => part.kodu).Select(alike => runner.Run(Take([.. alike], offered))).ToArray())
            yield return asked;
        yield return WornChoices.Take(parts.Where(part => part.Exists()).Select(part => part.Object), offered, onlyPaid);
    }

    /// <summary>Asks once for all parts of a product.</summary>
    static IEnumerator Take(ObjectProperties[] alike, OfferedChoices offered)
    {
        var first = alike[0];
        yield return first.AskDetails();
        // Copies that were made of them meanwhile are as old as they were.
        var copies = World
            .Current.Tagged(PlacedProducts.Tag, hiddenToo: true)
            .Select(item => item.Get<ObjectProperties>())
            .OfType<ObjectProperties>()
            .Where(record => record.kodu == first.kodu && record.Details is null);
        alike = [.. alike.Union(copies)];
        if (first.Answer == DetailsAnswer.Known)
            foreach (var part in alike.Where(part => part.Exists()))
            {
                if (part != first)
                    part.TakeDetailsOf(first);
                part.GuestUser = false;
            }
        yield return ChoicePrices.BringUpToDate(
            alike.Where(part => part.Exists()).SelectMany(part => CatalogSelection.HolderOf(part.Object)?.ChoicesOf(part.Object) ?? []),
            offered
        );
    }
}
