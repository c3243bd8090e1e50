using System.Collections;
using Engine;
using Venmora.Backend;
using Venmora.Products;

namespace Venmora.Catalog;

/// <remarks>The configurator by the names under which other tools know what it does.</remarks>
public sealed partial class CatalogHandler
{
    public void ActivateCatalogCanvas() => Open(touch.selectedObject);

    // Both ways out keep what was chosen.
    public void DeActivateCatalogCanvas() => Close();
    public void quitCatalogSelection() => Close();

    public void ShowHideConfigurationPrice() => price.ShowHide();
    public void CollapseGroupedObjItems(bool on) => parts.Collapses = on;
    public void SearchTexture(string searchCriteria) => values.SearchTexture(searchCriteria);
    public void DisplayWarningPanel(string Message) => Warn(Message);

    // What was chosen is put on the product once more.
    public void SetGovdeTipiAccordingSelections() => Replay(ProductShape.BodyType);
    public void SetDolapKapisiAccordingSelections() => Replay(ProductShape.Doors);
    public void SetKapakYonuAccordingSelections() => Replay(ProductShape.DoorSide);
    public void SetDerinlikAccordingSelections() => Replay(ProductShape.Depth);
    public void SetInnerObjectAccordingSelections() => Replay(ProductShape.Compartment);

    void Replay(int property)
    {
        if (targetObject is not { } product) return;
        foreach (var item in ProductPrice.PartsOf(product).ToArray())
            if (holder?.ChoiceOf(item, property)?.SelectionValue is { Length: > 0 } value && Shape(item, property, value) is { } problem) Warn(problem);
    }

    /// <summary>Gives a product of a stored design the doors, widths and materials that were chosen for it and for its parts.</summary>
    public static IEnumerator ApplyChoices(SceneObject product)
    {
        if (CatalogSelection.HolderOf(product) is not { } holder) yield break;
        var items = ProductPrice.PartsOf(product).ToArray();
        foreach (var item in items)
        {
            if (holder.ChoiceOf(item, ProductShape.Doors)?.SelectionValue is { Length: > 0 } doors) ProductShape.ShowDoors(item, doors);
            if (ProductShape.DoorOf(item) is { } door)
            {
                door.Shown = item.Need<ObjectProperties>().isDoorOpen;
                if (holder.ChoiceOf(item, ProductShape.DoorSide)?.SelectionValue is { } side) ProductShape.SetSide(door, side);
            }
            // What stands by itself may have been given another width since, and has that from its record.
            if (item != product && holder.ChoiceOf(item, ProductShape.BodyType)?.SelectionValue is { } width) ProductShape.SetWidth(item, width);
        }
        var choices = items.SelectMany(item => holder.ChoicesOf(item).Select(choice => (item, choice))).ToArray();
        instance?.Run(AskMissingPrices([.. choices.Select(pair => pair.choice)]));
        yield return ChosenMaterials.Put(choices.Select(pair => new ChosenMaterials.Wish(pair.item, pair.choice, _ => false)));
    }

    /// <summary>Designs of earlier versions hold no prices of choices, and a backend may be late.</summary>
    static IEnumerator AskMissingPrices(CustomerRoomProductSelection[] choices)
    {
        var offered = new OfferedChoices();
        var asked = choices.Where(choice => choice.price is null).Select(choice => (choice, Reply: offered.Values(choice.CustomerRoomProductId, choice.CatalogPropertyId, 0, null))).ToArray();
        foreach (var (choice, reply) in asked) yield return ChoicePrices.Take(choice, reply);
    }
}
