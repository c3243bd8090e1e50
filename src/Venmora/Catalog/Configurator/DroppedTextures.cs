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
    public void Take(IReadOnlyList<SceneObject> surfaces, TextureProperties texture)
    {
        foreach (var (product, property) in PropertiesOf(surfaces))
        {
            var step = new ChoiceCommand(HolderOf(product), product.Object, property) { Drops = drops.GetOrCreateValue(product.Object) };
            step.Drops.Add(step);
            history.Record(step);
            runner.Run(Choose(product, property, texture, step.Arrives));
        }
    }

    /// <summary>The same for a product that came with the texture: as long as it wears that and nobody has chosen anything.</summary>
    public void TakeAlong(IReadOnlyList<SceneObject> surfaces, TextureProperties texture)
    {
        foreach (var (product, property) in PropertiesOf(surfaces))
            runner.Run(Choose(product, property, texture, choice =>
                {
                    var wears = surfaces.Any(surface =>
                        VenmoraTreeNode.IsSame(texture.MaterialAddress, surface.Get<MaterialChanged>()?.materialURL)
                    );
                    if (wears && HolderOf(product).ChoiceOf(product.Object, property) is null)
                        HolderOf(product).Choose(product.Object, property, choice);
                }));
    }

    static IEnumerable<(ObjectProperties Product, int Property)> PropertiesOf(IReadOnlyList<SceneObject> surfaces)
    {
        var all = surfaces.Select(surface => (surface.Nearest<ObjectProperties>(), surface.Get<CatologProperties>()?.CatalogProp));
        foreach (var (product, property) in all.Distinct())
            if (product is { ActivateCatalogBus: true } && property is { } id)
                yield return (product, id);
    }

    static CatalogSelection HolderOf(ObjectProperties product) =>
        CatalogSelection.HolderOf(product.Object) ?? product.Object.Add(new CatalogSelection());

    IEnumerator Choose(ObjectProperties product, int property, TextureProperties texture, Action<CustomerRoomProductSelection> arrives)
    {
        var offered = new OfferedChoices();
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
                CatalogSelection.HolderOf(product.Object)?.ChoiceOf(product.Object, first)?.SelectionValue
                    ?? properties!.Find(known => known.Id == first)?.DefaultValue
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
        arrives(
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

/// <summary>
/// Something else was chosen for a property. What exactly may be known only later: until then nothing is chosen for it, so that whoever asks
/// takes what the part wears.
/// </summary>
sealed class ChoiceCommand : Command
{
    readonly CatalogSelection holder;
    readonly SceneObject part;
    readonly int property;
    CustomerRoomProductSelection? other;
    bool undone;

    public ChoiceCommand(CatalogSelection holder, SceneObject part, int property)
    {
        (this.holder, this.part, this.property) = (holder, part, property);
        other = holder.ChoiceOf(part, property);
        holder.Choose(part, property, null);
    }

    /// <summary>All choices that were made for the part in this way, in their order.</summary>
    public required List<ChoiceCommand> Drops { get; init; }

    /// <summary>What somebody has chosen since, or noted as worn, stays.</summary>
    public void Arrives(CustomerRoomProductSelection choice)
    {
        var next = Drops.SkipWhile(step => step != this).Skip(1).FirstOrDefault(step => step.property == property && !step.undone);
        if (undone)
            other ??= choice;
        else if (next is not null)
            next.other ??= choice;
        else if (holder.ChoiceOf(part, property) is null)
            holder.Choose(part, property, choice);
    }

    public bool Undo()
    {
        Exchange();
        return undone = true;
    }

    public bool Redo()
    {
        Exchange();
        undone = false;
        return true;
    }

    void Exchange()
    {
        var now = holder.ChoiceOf(part, property);
        holder.Choose(part, property, other);
        other = now;
    }
}
