using System.Collections;
using Engine;
using Venmora.Backend;
using Venmora.Products;

namespace Venmora.Catalog;

/// <remarks>What was chosen for products that come back with a stored design.</remarks>
public sealed partial class CatalogHandler
{
    /// <summary>Gives a product of a stored design the doors, widths and materials that were chosen for it and for its parts.</summary>
    public static IEnumerator ApplyChoices(SceneObject product)
    {
        if (CatalogSelection.HolderOf(product) is not { } holder)
            yield break;
        var items = ProductPrice.PartsOf(product).ToArray();
        foreach (var item in items)
        {
            if (holder.ChoiceOf(item, ProductShape.Doors)?.SelectionValue is { Length: > 0 } doors)
                ProductShape.ShowDoors(item, doors);
            if (ProductShape.DoorOf(item) is { } door)
            {
                door.Shown = item.Need<ObjectProperties>().isDoorOpen;
                if (holder.ChoiceOf(item, ProductShape.DoorSide)?.SelectionValue is { } side)
                    ProductShape.SetSide(door, side);
            }
            // What stands by itself may have been given another width since, and has that from its record.
            if (item != product && holder.ChoiceOf(item, ProductShape.BodyType)?.SelectionValue is { } width)
                ProductShape.SetWidth(item, width);
        }
        var choices = items.SelectMany(item => holder.ChoicesOf(item).Select(choice => (item, choice))).ToArray();
        yield return ChosenMaterials.Put(choices.Select(pair => new ChosenMaterials.Wish(pair.item, pair.choice, _ => false)));
    }

    readonly OfferedChoices asked = new();

    /// <summary>
    /// Brings together what is chosen for products and what they wear. Either may have arrived only after the state was taken that a step back,
    /// or one done again, has given them.
    /// </summary>
    public void Complete(IReadOnlyList<SceneObject> products)
    {
        var parts = products.SelectMany(ProductPrice.PartsOf).Where(part => part.Need<ObjectProperties>().ActivateCatalogBus).ToArray();
        if (parts.Length > 0)
            Run(CompleteParts(parts));
    }

    IEnumerator CompleteParts(SceneObject[] parts)
    {
        // The step may have more to give back.
        yield return null;
        // What costs nothing says how wide a new fitting is.
        var added = parts.Where(part => part.Exists() && part.Need<ObjectProperties>().IsAdded).ToArray();
        yield return WornChoices.Take(added, asked);
        foreach (var fitting in added)
            TakeWidth(fitting);
        yield return WornChoices.Take(parts.Where(part => part.Exists()), asked, onlyPaid: true);
        yield return ChoicePrices.BringUpToDate(parts.Where(part => part.Exists()).Select(ChoicesOf), asked);
        // Another step may have given other choices meanwhile.
        yield return ChosenMaterials.Put(
            parts
                .Where(part => part.Exists())
                .SelectMany(part => ChoicesOf(part).Select(choice => new ChosenMaterials.Wish(part, choice, _ => false)))
        );
        bench.History.TellCompleted();

        static IReadOnlyList<CustomerRoomProductSelection> ChoicesOf(SceneObject part) =>
            CatalogSelection.HolderOf(part)?.ChoicesOf(part) ?? [];
    }
}
