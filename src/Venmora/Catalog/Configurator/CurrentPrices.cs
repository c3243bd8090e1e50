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
    /// <summary>
    /// So many articles are asked about side by side: all of a usual kitchen. A slow backend would refuse hundreds, and the user wants
    /// something of it too.
    /// </summary>
    public const int AtOnce = 20;

    /// <param name="runner">Asks about several products side by side.</param>
    /// <param name="onlyPaid">What costs nothing and was chosen by nobody is left to whoever wants to name it.</param>
    public static IEnumerator Take(Component runner, IReadOnlyList<ObjectProperties> parts, OfferedChoices offered, bool onlyPaid = false)
    {
        var articles = new Queue<ObjectProperties[]>(parts.GroupBy(part => part.kodu).Select(alike => alike.ToArray()));
        IEnumerator TakeRest()
        {
            while (articles.TryDequeue(out var alike))
                yield return Take(alike, offered, onlyPaid);
        }
        foreach (var asking in Enumerable.Range(0, AtOnce).Select(_ => runner.Run(TakeRest())).ToArray())
            yield return asking;
    }

    /// <summary>Asks once for all parts of a product.</summary>
    static IEnumerator Take(ObjectProperties[] alike, OfferedChoices offered, bool onlyPaid)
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
            alike.Where(part => part.Exists()).Select(part => CatalogSelection.HolderOf(part.Object)?.ChoicesOf(part.Object) ?? []),
            offered
        );
        yield return WornChoices.Take(alike.Where(part => part.Exists()).Select(part => part.Object), offered, onlyPaid);
    }
}
