using System.Collections;
using System.Globalization;
using Engine;
using Venmora.Backend;
using Venmora.Backend.Sales;
using Venmora.Products;

namespace Venmora.Catalog;

/// <summary>
/// What a product shows counts as the choice for its property, whoever put it there and when: price and offer name what is seen.
/// </summary>
static class WornChoices
{
    /// <summary>
    /// Notes what nobody has chosen for products that can be configured: what their parts show, else the default. Equal questions are asked
    /// once.
    /// </summary>
    /// <param name="onlyPaid">What costs nothing is left to whoever wants to name it.</param>
    public static IEnumerator Take(IEnumerable<SceneObject> products, OfferedChoices offered, bool onlyPaid = false)
    {
        ObjectProperties[] records =
        [
            .. products
                .Select(item => item.Get<ObjectProperties>())
                .OfType<ObjectProperties>()
                .Where(record => record is { ActivateCatalogBus: true, ProductId: > 0 }),
        ];
        foreach (var record in records)
            offered.Properties(record.ProductId);
        var open = new List<(ObjectProperties Record, CatalogPropertyList About)>();
        foreach (var record in records)
        {
            var reply = offered.Properties(record.ProductId);
            while (!reply.Done)
                yield return null;
            if (!record.Exists())
                continue;
            foreach (var about in reply.Result<List<CatalogPropertyList>>() ?? [])
                if (CatalogSelection.HolderOf(record.Object)?.ChoiceOf(record.Object, about.Id) is null)
                    open.Add((record, about));
        }
        // Those that depend on others come when these are known.
        var worn = new Dictionary<(ObjectProperties, int), string?>();
        foreach (var alike in open.GroupBy(one => one.About.ConstraintProperty > 0).OrderBy(alike => alike.Key))
        {
            var asked = alike.Select(one => (one.Record, one.About, Values: Ask(one.Record, one.About))).ToArray();
            foreach (var (record, about, values) in asked)
            {
                while (!values.Done)
                    yield return null;
                if (OfferedChoices.ValuesIn(values) is { } offers && record.Exists())
                    worn[(record, about.Id)] = Note(record, about, offers, onlyPaid);
            }
        }

        HttpRequest Ask(ObjectProperties record, CatalogPropertyList about)
        {
            var first = about.ConstraintProperty ?? 0;
            var chosen = record.Exists() ? CatalogSelection.HolderOf(record.Object)?.ChoiceOf(record.Object, first) : null;
            return offered.Values(record.ProductId, about.Id, first, chosen?.SelectionValue ?? worn.GetValueOrDefault((record, first)));
        }
    }

    /// <summary>Whether somebody has put something on a part for whose property nothing is chosen.</summary>
    public static bool Lacks(SceneObject product) =>
        ProductPrice
            .PartsOf(product)
            .Where(item => item.Need<ObjectProperties>() is { ActivateCatalogBus: true, ProductId: > 0 })
            .Any(item =>
                item.All<MaterialChanged>(hiddenToo: true)
                    .Any(mark =>
                        mark is { Changed: true, materialURL.Length: > 0 }
                        && mark.Object.Nearest<ObjectProperties>()?.Object == item
                        && mark.Get<CatologProperties>() is { CatalogProp: var property }
                        && CatalogSelection.HolderOf(item)?.ChoiceOf(item, property) is null
                    )
            );

    /// <returns>What the product has, also where that is left out.</returns>
    static string? Note(ObjectProperties record, CatalogPropertyList about, List<GetProductPropertySelectionList> offers, bool onlyPaid)
    {
        var item = record.Object;
        var chosen = (about.ChangePhysical == 1 ? MaterialOn(item, about.Id, offers) : ShapeOf(record, about.Id, offers))
            ?? offers.Meant(about.DefaultValue)?.SelectionId
            ?? about.DefaultValue;
        var holder = CatalogSelection.HolderOf(item) ?? item.Add(new CatalogSelection());
        var isNew = holder.ChoiceOf(item, about.Id) is null;
        holder.CreateSelection(record.ProductId, about.Id, about.Name, chosen, item);
        if (holder.ChoiceOf(item, about.Id) is { price: null } choice)
            choice.price = (decimal?)offers.Meant(choice.SelectionValue)?.PriceCalcualtionValue ?? 0;
        if (onlyPaid && isNew && holder.ChoiceOf(item, about.Id) is { price: 0 })
            holder.Choose(item, about.Id, null);
        return chosen;
    }

    /// <summary>What is not offered for the part has a name all the same, and no price.</summary>
    static string? MaterialOn(SceneObject product, int property, List<GetProductPropertySelectionList> offers)
    {
        var worn = ChosenMaterials
            .PartsShowing(product, property)
            .Select(part => part.Get<MaterialChanged>())
            .FirstOrDefault(mark => mark is { Changed: true, materialURL.Length: > 0 })
            ?.materialURL;
        if (worn is null)
            return null;
        return offers
            .Find(value => ChosenMaterials.TextureOf(value.SelectionId)?.ObjectURL is { } code && VenmoraTreeNode.IsSame(code, worn))
            ?.SelectionId
            ?? Repository.CurrentOrNone?.VenmoraTextureLibraryTree.findTextureNodeURL(worn)?.ID;
    }

    /// <summary>Empty for a shape that is not offered: other tools than the configurator have made it.</summary>
    static string? ShapeOf(ObjectProperties record, int property, List<GetProductPropertySelectionList> offers)
    {
        var shape = property switch
        {
            ProductShape.Doors => record.doorName,
            ProductShape.Depth when Math.Abs(record.Object.LocalScale.Z - 1) > 1e-3f => MathF
                .Round(ProductSize.Of(record.Object).Z * 10)
                .ToString(CultureInfo.InvariantCulture),
            ProductShape.DoorSide when ProductShape.DoorOf(record.Object) is { } door => door.LocalScale.X < 0 ? "R" : "L",
            ProductShape.Compartment => Compartments.SideOf(record),
            _ => null,
        };
        return string.IsNullOrEmpty(shape) && property != ProductShape.Compartment ? null
            : offers.Meant(shape) is not null ? shape
            : "";
    }
}
