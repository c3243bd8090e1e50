using System.Collections;
using Engine;
using Venmora.Backend;
using Venmora.Backend.Sales;
using Venmora.Products;
using Venmora.Shell;

namespace Venmora.Catalog;

public sealed partial class CatalogHandler
{
    /// <summary>Colours and small parts are tried out one after the other; other values close their list.</summary>
    static readonly int[] staysOpen = [14, 22, 23, 37, 38, 40, 53];

    readonly OfferedChoices offered = new();

    /// <summary>The properties of each product on the stage.</summary>
    readonly Dictionary<SceneObject, List<PartProperty>> known = [];

    /// <summary>The offers that were chosen, as far as the backend has told them.</summary>
    readonly Dictionary<(SceneObject, int), GetProductPropertySelectionList> taken = [];

    /// <summary>Why the properties of a product are not known.</summary>
    string unknown = "";

    SceneObject? part;
    PartProperty? open;
    Routine? fetching;
    bool learning;

    bool HasParts => targetObject is { } product && ProductPrice.PartsOf(product).Skip(1).Any();

    List<PartProperty> PropertiesOf(SceneObject item) => known.GetValueOrDefault(item, []);

    CustomerRoomProductSelection? ChoiceOf(PartProperty property) => holder?.ChoiceOf(property.Part, property.Id);

    string? SeenOf(PartProperty property) => ProductShape.Seen(property.Part, property.Id, ChoiceOf(property)?.SelectionValue);

    /// <summary>Asks what the product costs and what can be chosen for it. What is known already stays when nobody answers.</summary>
    IEnumerator Learn()
    {
        if (targetObject is not { } product)
            yield break;
        learning = true;
        try
        {
            yield return Learn(product);
        }
        finally
        {
            learning = false;
        }
        setPriceText();
    }

    IEnumerator Learn(SceneObject product)
    {
        parts.Busy = part is null && !product.Need<ObjectProperties>().GroupedObject;
        yield return product.Need<ObjectProperties>().GetPriceForGruopObjectProjectLoad(product, this);
        if (targetObject != product)
            yield break;
        setPriceText();

        var items = ProductPrice.PartsOf(product).ToArray();
        if (!string.IsNullOrEmpty(QVSConnectionPool.AccessToken))
        {
            foreach (var item in items)
                offered.Properties(item.Need<ObjectProperties>().ProductId);
            yield return WornChoices.Take(items, offered);
            foreach (var item in items)
                yield return LearnProperties(item);
        }
        if (targetObject != product)
            yield break;
        parts.Busy = false;
        // Whoever has opened some values meanwhile goes on with them.
        if (part is not null || !product.Need<ObjectProperties>().GroupedObject)
            ShowPropertiesOf(part ?? product);
        var all = known.Values.SelectMany(properties => properties).ToArray();
        foreach (var property in all)
            AskAbout(property);
        foreach (var property in all)
            yield return LearnPrice(property);
        if (targetObject != product)
            yield break;
        // A material that could not be fetched when it was chosen, or that came with a stored design.
        yield return ChosenMaterials.Put(Wishes(items, _ => false));
    }

    /// <summary>The properties of one product; what was never chosen gets its default.</summary>
    IEnumerator LearnProperties(SceneObject item)
    {
        var id = item.Need<ObjectProperties>().ProductId;
        var reply = offered.Properties(id);
        while (!reply.Done)
            yield return null;
        if (holder is null || !item.Exists() || !item.IsIn(targetObject!))
            yield break;
        if (reply.Result<List<CatalogPropertyList>>() is not { } properties)
        {
            unknown = reply.Reason();
            yield break;
        }
        known[item] = [.. properties.Select(about => new PartProperty(item, id, about))];
        foreach (var property in known[item])
        {
            // Members of a set stand in all compartments, and not in the first one.
            var usual =
                property.Id == ProductShape.Compartment ? Compartments.SideOf(item.Need<ObjectProperties>()) : property.About.DefaultValue;
            holder.CreateSelection(id, property.Id, property.Name, usual, item);
        }
        if (item.Need<ObjectProperties>().IsAdded)
            TakeWidth(item);
    }

    /// <summary>What is offered beside the choice for the property that this one depends on.</summary>
    HttpRequest AskAbout(PartProperty property) =>
        offered.Values(
            property.ProductId,
            property.Id,
            property.DependsOn,
            holder?.ChoiceOf(property.Part, property.DependsOn)?.SelectionValue
        );

    /// <summary>Which of these was chosen, as it is seen.</summary>
    GetProductPropertySelectionList? SeenIn(List<GetProductPropertySelectionList> offers, PartProperty property) =>
        offers.Meant(ProductShape.Seen(property.Part, property.Id, offers.Meant(ChoiceOf(property)?.SelectionValue)?.SelectionId));

    /// <summary>What was chosen is called and priced as the backend does now.</summary>
    IEnumerator LearnPrice(PartProperty property)
    {
        if (ChoiceOf(property) is not { SelectionValue: { Length: > 0 } value } choice)
            yield break;
        var reply = AskAbout(property);
        yield return ChoicePrices.Take(choice, reply);
        if (OfferedChoices.ValuesIn(reply) is { } offers && SeenIn(offers, property) is { } offer)
            taken[(property.Part, property.Id)] = offer;
        ShowRows();
        setPriceText();
    }

    /// <summary>Opens a part's properties, and marks the part on the stage.</summary>
    public void ShowPart(SceneObject item)
    {
        CloseCatalogPropertiesPanel();
        ShowPropertiesOf(item);
    }

    void ShowPropertiesOf(SceneObject item)
    {
        if (targetObject is not { } product)
            return;
        part = item;
        if (known.TryGetValue(item, out var properties))
        {
            parts.ShowProperties(item, properties, !HasParts);
            ShowRows();
        }
        else if (SalesAccount.MustSignIn)
            parts.SaySignedOut(() => SigningIn?.Invoke(() => Run(Learn())));
        else if (!parts.Busy)
            parts.SayFailed(unknown, () => Run(Learn()));
        opening = true;
        if (item != product)
            touch.SelectObjectCatalog(item);
        else
            touch.DeselectObject();
        opening = false;
    }

    /// <summary>The list of all parts.</summary>
    public void BackToGroupObjects()
    {
        CloseCatalogPropertiesPanel();
        ShowParts();
    }

    void ShowParts()
    {
        if (targetObject is not { } product)
            return;
        part = null;
        parts.ShowParts([.. ProductPrice.PartsOf(product)], touch.selectedObject.OrNone());
    }

    void ShowRows()
    {
        foreach (var row in parts.Rows)
        {
            var property = row.Property;
            var value = SeenOf(property) ?? "";
            var offer = value.Length > 0 ? taken.GetValueOrDefault((property.Part, property.Id)) : null;
            var texture = ChosenMaterials.TextureOf(value) ?? ChosenMaterials.TextureOf(offer?.SelectionId);
            var text =
                CompartmentOf(property) is { } place ? Compartments.NameOf(place)
                : value.Length == 0 ? ""
                : texture?.DisplayName(Texts.Language) ?? Texts.Known(offer?.SelectionText ?? value);
            row.Show(text, texture?.PreviewURL, MissingFor(property), IsFixed(property), property == open);
        }
    }

    /// <summary>Who makes a wardrobe deeper does so for all of it, and some properties can only be read.</summary>
    bool IsFixed(PartProperty property) =>
        property.About.ConstraintProperty is null || property.Id == ProductShape.Depth && property.Part != targetObject;

    /// <summary>What has to be chosen first.</summary>
    string? MissingFor(PartProperty property)
    {
        if (property.DependsOn == 0 || !string.IsNullOrEmpty(holder?.ChoiceOf(property.Part, property.DependsOn)?.SelectionValue))
            return null;
        var first = PropertiesOf(property.Part).Find(other => other.Id == property.DependsOn)?.Name ?? "";
        return Texts.Of($"Önce seçin: {first}", $"Choose first: {first}");
    }

    /// <summary>Lists what a property can be.</summary>
    void OpenValues(PartProperty property)
    {
        open = property;
        canvas.ShowsValues = true;
        values.Begin(Texts.Known(property.Name));
        ShowRows();
        fetching?.Stop();
        fetching = Run(FetchValues(property));
    }

    IEnumerator FetchValues(PartProperty property)
    {
        var request = AskAbout(property);
        values.Busy = !request.Done;
        try
        {
            yield return values.Notice.WaitFor(request, () => OpenValues(property));
        }
        finally
        {
            values.Busy = false;
        }
        if (open != property)
            yield break;
        if (OfferedChoices.ValuesIn(request) is { } offers)
            ShowValues(
                property,
                property.Id == ProductShape.Compartment ? Compartments.Offered(offers, Compartments.BodyOf(targetObject!)) : offers
            );
        else
            values.Notice.SayFailed("Seçenekler alınamadı", "The choices could not be fetched", request.Reason(), () =>
                OpenValues(property)
            );
    }

    void ShowValues(PartProperty property, List<GetProductPropertySelectionList> offers) =>
        values.Show(
            offers,
            Alike(property.Part).Sum(item => ProductPrice.CountOf(item, property.Id)),
            CompartmentOf(property) ?? SeenIn(offers, property)?.SelectionId,
            property.Part.Get<ObjectProperties>()?.currencyCode ?? "TRY",
            value => Run(Choose(property, value, () => ShowValues(property, offers)))
        );

    string? CompartmentOf(PartProperty property) =>
        property.Id == ProductShape.Compartment && targetObject is { } product
            ? Compartments.ValueOf(property.Part, Compartments.BodyOf(product))
            : null;

    /// <summary>The user wants this value: the product takes it at once, and the price counts along.</summary>
    IEnumerator Choose(PartProperty property, GetProductPropertySelectionList value, Action shown)
    {
        // The visit may end before all answers are there.
        if (holder is not { } held || targetObject is null)
            yield break;
        touch.DeselectObject();
        changed = true;
        var (code, wishes) = (ProductShape.Seen(property.Part, property.Id, value.SelectionId) ?? "", new List<ChosenMaterials.Wish>());
        var place = code;
        if (property.Id == ProductShape.Compartment)
            code = value.SelectionValue ?? code;
        var dependent = PropertiesOf(property.Part).Where(other => other.DependsOn == property.Id).ToArray();
        foreach (var item in Alike(property.Part))
        {
            if (Shape(item, property.Id, place) is { } problem)
            {
                Warn(problem);
                // What stands on the left is not offered as standing on the right.
                if (property.Id == ProductShape.Compartment)
                    continue;
            }
            holder.CreateSelection(property.ProductId, property.Id, property.Name, code, item);
            holder.UpdateSelection(property.ProductId, property.Id, code, (decimal?)value.PriceCalcualtionValue ?? 0, item);
            taken[(item, property.Id)] = value;
            if (property.ChangesMaterial && holder.ChoiceOf(item, property.Id) is { } choice)
            {
                choice.IsAwaited = true;
                wishes.Add(new ChosenMaterials.Wish(item, choice, _ => true));
            }
        }
        if (property.ChangesMaterial && ChosenMaterials.TextureOf(code)?.ObjectURL is not { Length: > 0 })
            Warn(
                Texts.Of(
                    "Taraması olmadığı için ürün üzerinde gösterilememektedir.",
                    "It has no scan yet and cannot be shown on the product."
                )
            );
        if (!property.ChangesMaterial && !staysOpen.Contains(property.Id))
            CloseCatalogPropertiesPanel();
        else if (open == property)
            shown();
        ShowRows();
        setPriceText();
        var door = property.Id == ProductShape.Doors ? currentDoor : null;
        foreach (var other in dependent)
            yield return Follow(other, code, held);
        // Doors that were just put on wear what was chosen for the ones before.
        if (door.Exists())
            wishes.AddRange(Wishes([property.Part], item => item.IsIn(door), held));
        yield return ChosenMaterials.Put(wishes, SayLost);
        // The design may have been saved before all of it had arrived.
        bench.History.TellCompleted();
    }

    void SayLost() =>
        Warn(Texts.Of("Doku indirilemedi. Seçiminiz kaydedildi.", "The texture could not be downloaded. Your choice is kept."));

    List<ChosenMaterials.Wish> Wishes(IEnumerable<SceneObject> items, Predicate<SceneObject> replaces, CatalogSelection? held = null) =>
        [
            .. items.SelectMany(item =>
                ((held ?? holder)?.ChoicesOf(item) ?? []).Select(choice => new ChosenMaterials.Wish(item, choice, replaces))
            ),
        ];

    /// <summary>All equal parts while they count as one.</summary>
    IEnumerable<SceneObject> Alike(SceneObject item)
    {
        var code = item.Get<ObjectProperties>()?.kodu;
        return !parts.Collapses || item == targetObject
            ? [item]
            : [.. Products.ProductPrice.PartsOf(targetObject!).Where(other => other.Get<ObjectProperties>()?.kodu == code)];
    }

    /// <summary>Returns why the product cannot show it.</summary>
    string? Shape(SceneObject item, int property, string code)
    {
        switch (property)
        {
            case ProductShape.DoorSide when ProductShape.DoorOf(item) is { } door:
                ProductShape.SetSide(door, code);
                return null;
            case ProductShape.Doors:
                return ShowDoors(item, code);
            case ProductShape.Depth when Numbers.TryRead(code, out float millimetres):
                ProductShape.SetDepth(item, millimetres / 10);
                stage.FitAgain();
                return null;
            case ProductShape.BodyType:
                ProductShape.SetWidth(item, code);
                return null;
            case ProductShape.Compartment when item != targetObject:
                return Compartments.Put(item, Compartments.BodyOf(targetObject!), code);
            default:
                return null;
        }
    }

    string? ShowDoors(SceneObject item, string model)
    {
        var found = ProductShape.ShowDoors(item, model);
        if (!found)
        {
            if (ProductShape.DoorOf(item) is { } former)
                former.Shown = false;
            item.Need<ObjectProperties>().doorName = "";
        }
        madeWay = false;
        doors.Object.Shown = currentDoor is not null;
        doors.SetQuietly(false);
        return found
            ? null
            : Texts.Of(
                "3d si olmadığı için ürün üzerinde gösterilememektedir.",
                "It has no 3D model yet and cannot be shown on the product."
            );
    }

    /// <summary>Another property has a new value: what does not go with it is taken back, and the row asks again.</summary>
    IEnumerator Follow(PartProperty property, string first, CatalogSelection held)
    {
        if (held.ChoiceOf(property.Part, property.Id) is not { SelectionValue: { Length: > 0 } value } choice)
            yield break;
        var reply = offered.Values(property.ProductId, property.Id, property.DependsOn, first);
        while (!reply.Done)
            yield return null;
        if (
            choice.SelectionValue != value
            || held.ChoiceOf(property.Part, property.DependsOn)?.SelectionValue != first
            || OfferedChoices.ValuesIn(reply) is not { } offers
        )
            yield break;
        var offer = offers.Meant(value, choice.price);
        (choice.SelectionValue, choice.price) = offer is null ? ("", 0) : (value, (decimal?)offer.PriceCalcualtionValue ?? 0);
        ShowRows();
        setPriceText();
    }

    public void CloseCatalogPropertiesPanel()
    {
        fetching?.Stop();
        (fetching, open) = (null, null);
        canvas.ShowsValues = false;
        ShowRows();
    }

    /// <summary>What the product costs with all that belongs to it.</summary>
    public void setPriceText()
    {
        if (targetObject is not { } product)
            return;
        var prices = ProductPrice.InCurrencies(product);
        // What is on its way is not missing.
        price.Show(prices, learning || prices.All(one => one.Price.Complete));
    }
}
