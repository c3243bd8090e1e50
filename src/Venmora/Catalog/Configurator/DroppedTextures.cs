using System.Collections;
using System.Runtime.CompilerServices;
using Engine;
using Venmora.Backend;
using Venmora.Backend.Sales;
using Venmora.Designer;
using Venmora.Products;
using Venmora.Shell;

namespace Venmora.Catalog;

/// <summary>
/// A texture that somebody drops on a part counts as his choice for the part's property, where that offers it: price and offer name what is
/// seen.
/// </summary>
sealed class DroppedTextures(ApplicationHistoryStack history, Component runner)
{
    /// <summary>The drops on a product, in their order.</summary>
    readonly ConditionalWeakTable<SceneObject, List<ChoiceCommand>> drops = [];

    /// <summary>To be called in the same step of the history as the drop.</summary>
    public void Take(IReadOnlyList<SceneObject> surfaces, TextureProperties texture) => Take(surfaces, texture, history.Record);

    /// <summary>The same for a product that came with the texture: it has no step of its own.</summary>
    public void TakeAlong(IReadOnlyList<SceneObject> surfaces, TextureProperties texture) => Take(surfaces, texture, _ => { });

    void Take(IReadOnlyList<SceneObject> surfaces, TextureProperties texture, Action<Command> record)
    {
        var properties = surfaces
            .Select(surface => (surface.Nearest<ObjectProperties>(), surface.Get<CatologProperties>()?.CatalogProp))
            .Distinct();
        foreach (var (product, property) in properties)
        {
            if (product is not { ActivateCatalogBus: true } || property is not { } id)
                continue;
            var step = new ChoiceCommand(
                CatalogSelection.HolderOf(product.Object) ?? product.Object.Add(new CatalogSelection()),
                product.Object,
                id
            )
            {
                Drops = drops.GetOrCreateValue(product.Object),
                Uncovered = () => runner.Run(TakeUncovered(product.Object)),
            };
            step.Drops.Add(step);
            record(step);
            runner.Run(Choose(product, id, texture, step));
        }
    }

    /// <summary>What a product comes with may cost something too.</summary>
    IEnumerator TakeUncovered(SceneObject product)
    {
        yield return WornChoices.Take([product], new OfferedChoices(), onlyPaid: true);
        history.TellCompleted();
    }

    IEnumerator Choose(ObjectProperties product, int property, TextureProperties texture, ChoiceCommand step)
    {
        var (offered, holder) = (new OfferedChoices(), step.Holder);
        // The backend's number of a product comes some time after the product, and never while nobody is signed in.
        if (product is { ProductId: 0, kodu: { } code })
            yield return product.GetPriceCatalogProjectLoad(product.Object, code);
        if (!product.Exists())
            yield break;
        var reply = product.ProductId == 0 ? null : offered.Properties(product.ProductId);
        yield return reply;
        var properties = reply?.Result<List<CatalogPropertyList>>();
        var about = properties?.Find(known => known.Id == property);
        List<GetProductPropertySelectionList>? offers = null;
        if (about is not null)
        {
            var first = about.ConstraintProperty ?? 0;
            var values = offered.Values(
                product.ProductId,
                property,
                first,
                holder.ChoiceOf(product.Object, first)?.SelectionValue ?? properties!.Find(known => known.Id == first)?.DefaultValue
            );
            yield return values;
            offers = OfferedChoices.ValuesIn(values);
        }
        if (!product.Exists())
            yield break;
        var offer = offers?.Find(value =>
            ChosenMaterials.TextureOf(value.SelectionId)?.ObjectURL is { } code && VenmoraTreeNode.IsSame(code, texture.MaterialAddress)
        );
        var isKnown = offers is not null || properties is not null && about is null;
        if (offer is null && isKnown)
            product.Object.World?.Interface.Toast(
                Texts.Of(
                    $"{texture.dokuAdi} bu parça için sunulmuyor; fiyata dahil değil.",
                    $"{texture.dokuAdi} is not offered for this part; the price leaves it out."
                ),
                "info"
            );
        if (about is null && isKnown)
            yield break;
        // The offer names it all the same. While nobody answers, the choice is known and its price is not.
        var chosen = offer?.SelectionId
            ?? Repository.CurrentOrNone?.VenmoraTextureLibraryTree.findTextureNodeURL(texture.MaterialAddress)?.ID;
        step.Arrives(
            new CustomerRoomProductSelection
            {
                CustomerRoomProductId = product.ProductId,
                CatalogPropertyId = property,
                SelectionId = property,
                SelectionValue = chosen,
                SelectionText = about?.Name,
                GOName = product.Object.Name,
                price = isKnown ? (decimal?)offer?.PriceCalcualtionValue ?? 0 : null,
            }
        );
        // The design may have been saved without it.
        history.TellCompleted();
    }
}

/// <summary>Something else was chosen for a property. What exactly may be known only later.</summary>
sealed class ChoiceCommand(CatalogSelection holder, SceneObject part, int property) : Command
{
    CustomerRoomProductSelection? other = holder.ChoiceOf(part, property);
    readonly int property = property;
    bool undone,
        arrived;

    public CatalogSelection Holder => holder;

    /// <summary>All choices that were made for the part in this way, in their order.</summary>
    public required List<ChoiceCommand> Drops { get; init; }

    /// <summary>Told when a step back has left a property of which nobody knows what was chosen before.</summary>
    public required Action Uncovered { get; init; }

    public void Arrives(CustomerRoomProductSelection choice)
    {
        arrived = true;
        if (undone)
        {
            other = choice;
            return;
        }
        // The last drop is seen, however long the answer about an earlier one took. What stands there now may be this texture already:
        // somebody has asked meanwhile what the part wears.
        var later = Drops.SkipWhile(step => step != this).Skip(1).Where(step => step.property == property && !step.undone).ToArray();
        if (later is [var next, ..])
            next.other = choice;
        if (!later.Any(step => step.arrived))
            holder.Choose(part, property, choice);
    }

    public bool Undo() => Exchange(true);

    public bool Redo() => Exchange(false);

    bool Exchange(bool back)
    {
        undone = back;
        var now = holder.ChoiceOf(part, property);
        holder.Choose(part, property, other);
        if (back && other is null)
            Uncovered();
        other = now;
        return true;
    }
}
