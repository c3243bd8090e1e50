using System.Collections;
using Engine;
using Venmora.Backend;
using Venmora.Backend.Sales;
using Venmora.Catalog;
using Venmora.Offers;
using Venmora.Shell;

namespace Venmora.Products;

/// <remarks>What the backend says of a product that can be configured, and of the products that it consists of.</remarks>
public partial class ObjectProperties
{
    /// <summary>
    /// Asks once for all parts that have the code. What is known and cannot be configured keeps its price: its texture may have set it.
    /// </summary>
    public IEnumerator GetPriceCatalogProjectLoad(SceneObject instGO, string id)
    {
        var alike = ProductPrice
            .PartsOf(instGO)
            .Select(part => part.Need<ObjectProperties>())
            .Where(part => part.kodu == id && (part.ProductId == 0 || part.ActivateCatalogBus))
            .ToArray();
        if (alike is not [var first, ..])
            yield break;
        yield return first.AskDetails();
        if (first.Answer != DetailsAnswer.Known)
            yield break;
        foreach (var part in alike.Where(part => part.Exists()))
            part.Take(first.Details!);
    }

    /// <summary>The same for all parts side by side: a set costs what its members do.</summary>
    public IEnumerator GetPriceForGruopObjectProjectLoad(SceneObject instGO2)
    {
        var codes = ProductPrice.PartsOf(instGO2).Select(part => part.Need<ObjectProperties>().kodu).OfType<string>().Distinct();
        var asked = codes.Select(code => Run(GetPriceCatalogProjectLoad(instGO2, code))).ToArray();
        foreach (var routine in asked)
            yield return routine;
    }

    /// <summary>Back from the configurator to its place in the room.</summary>
    public void ReInstantiatePoint() => Get<AwayFromRoom>()?.Return();

    /// <summary>Writes into a row of the offer what was chosen for a property.</summary>
    public static IEnumerator PostCatogory_ConfOffer(
        int productID,
        int propertyID,
        int ConstraintPropertyId,
        string? filter,
        SceneObject offerItemGO,
        string selectionTitle
    )
    {
        var reply = new OfferedChoices().Values(productID, propertyID, ConstraintPropertyId, filter);
        yield return reply;
        if (
            OfferedChoices.ValuesIn(reply)?.FindAll(value => value.PropertyId == propertyID).Meant(filter)
            is not { SelectionText: { } text }
        )
            yield break;
        if (offerItemGO.Exists() && offerItemGO.Get<OfferSceneItem>() is { } line && !line.Choices.Contains(selectionTitle))
            line.Describe([line.Choices, $"{selectionTitle}: {text}"]);
    }

    /// <summary>Shows a material on a part as long as nothing is chosen for it, if it is offered there.</summary>
    public static IEnumerator PostCatogoryForDefaultSelection(
        int productID,
        int propertyID,
        int ConstraintPropertyId,
        string? filter,
        string selection,
        SceneObject GO
    )
    {
        var reply = new OfferedChoices().Values(productID, propertyID, ConstraintPropertyId, filter);
        yield return reply;
        if (OfferedChoices.ValuesIn(reply)?.Exists(offer => offer.SelectionId == selection) != true)
            yield break;
        yield return ChosenMaterials.Put([
            new(GO, new CustomerRoomProductSelection { CatalogPropertyId = propertyID, SelectionValue = selection }, _ => true),
        ]);
    }
}
