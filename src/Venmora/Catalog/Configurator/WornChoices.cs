using System.Collections;
using Engine;
using Venmora.Backend;
using Venmora.Backend.Sales;
using Venmora.Products;

namespace Venmora.Catalog;

/// <summary>What a part wears counts as the choice for its property, whoever put it there and when: price and offer name what is seen.</summary>
static class WornChoices
{
    /// <summary>Notes the materials that nobody has chosen for products that can be configured: what their parts wear, else the default. Equal questions are asked once.</summary>
    public static IEnumerator Take(IEnumerable<SceneObject> products, OfferedChoices offered)
    {
        ObjectProperties[] records = [.. products.Select(item => item.Get<ObjectProperties>()).OfType<ObjectProperties>().Where(record => record is { ActivateCatalogBus: true, ProductId: > 0 })];
        foreach (var record in records) offered.Properties(record.ProductId);
        var open = new List<(ObjectProperties Record, CatalogPropertyList About, HttpRequest Values)>();
        foreach (var record in records)
        {
            var reply = offered.Properties(record.ProductId);
            while (!reply.Done) yield return null;
            if (!record.Exists()) continue;
            foreach (var about in reply.Result<List<CatalogPropertyList>>() ?? [])
                if (about.ChangePhysical == 1 && CatalogSelection.HolderOf(record.Object)?.ChoiceOf(record.Object, about.Id) is null) open.Add((record, about, offered.Values(record.ProductId, about.Id, 0, null)));
        }
        foreach (var (record, about, values) in open)
        {
            while (!values.Done) yield return null;
            if (OfferedChoices.ValuesIn(values) is { } offers && record.Exists()) Note(record, about, offers);
        }
    }

    static void Note(ObjectProperties record, CatalogPropertyList about, List<GetProductPropertySelectionList> offers)
    {
        var (item, worn) = (record.Object, WornOn(record, about.Id));
        var offer = worn is null ? offers.Find(value => value.SelectionValue == about.DefaultValue)
            : offers.Find(value => ChosenMaterials.TextureOf(value.SelectionId)?.ObjectURL is { } code && VenmoraTreeNode.IsSame(code, worn));
        // What is not offered for the part has a name all the same, and no price.
        var chosen = offer?.SelectionValue ?? (worn is null ? about.DefaultValue : Repository.CurrentOrNone?.VenmoraTextureLibraryTree.findTextureNodeURL(worn)?.ID);
        if (string.IsNullOrEmpty(chosen)) return;
        var holder = CatalogSelection.HolderOf(item) ?? item.Add(new CatalogSelection());
        holder.CreateSelection(record.ProductId, about.Id, about.Name, chosen, item);
        if (holder.ChoiceOf(item, about.Id) is { price: null } choice) choice.price = (decimal?)offers.Find(value => value.SelectionValue == choice.SelectionValue)?.PriceCalcualtionValue ?? 0;
    }

    static string? WornOn(ObjectProperties record, int property) => record.Object.All<MaterialChanged>(hiddenToo: true)
        .FirstOrDefault(part => part is { Changed: true, materialURL.Length: > 0 } && part.Get<CatologProperties>()?.CatalogProp == property && part.Object.Nearest<ObjectProperties>() == record)?.materialURL;
}
