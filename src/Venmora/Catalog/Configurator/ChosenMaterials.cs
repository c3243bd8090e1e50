using System.Collections;
using Engine;
using Venmora.Backend;
using Venmora.Designer;
using Venmora.Products;

namespace Venmora.Catalog;

/// <summary>Puts the materials that were chosen for a product on the parts that show them.</summary>
static class ChosenMaterials
{
    /// <summary>The library's texture that a value stands for; nothing for values that are no materials.</summary>
    public static Node? TextureOf(string? value) =>
        string.IsNullOrEmpty(value) ? null : Repository.CurrentOrNone?.VenmoraTextureLibraryTree.findTextureNode(value)?.Node;

    /// <summary>
    /// The parts of a product that show a property. Doors that are not on it do not count, those that are only hidden do.
    /// </summary>
    public static IEnumerable<SceneObject> PartsShowing(SceneObject product, int property) =>
        Below(product, product.Get<ObjectProperties>()?.doorName)
            .Where(part => part.Get<CatologProperties>()?.CatalogProp == property && part.Get<MeshRenderer>() is not null);

    static IEnumerable<SceneObject> Below(SceneObject item, string? doors)
    {
        foreach (var child in item.Children)
        {
            if (child.Tag == PlacedProducts.Tag || ProductShape.IsDoor(child) && !string.IsNullOrEmpty(doors) && child.Name != doors)
                continue;
            yield return child;
            foreach (var part in Below(child, null))
                yield return part;
        }
    }

    /// <summary>Whether a part that nobody has touched shows something else than what was chosen for it.</summary>
    public static bool Lacks(SceneObject product) =>
        ProductPrice
            .PartsOf(product)
            .SelectMany(part =>
                (CatalogSelection.HolderOf(part)?.ChoicesOf(part) ?? []).Select(choice => new Wish(part, choice, _ => false))
            )
            .Any(wish => TextureOf(wish.Choice.SelectionValue)?.ObjectURL is { Length: > 0 } code && Missing(wish, code).Any());

    /// <summary>What was chosen for a part, and how it is to be shown.</summary>
    /// <param name="Replaces">Which parts take it in place of what somebody has put there; those that nobody has touched take it
    /// anyway.</param>
    public sealed record Wish(SceneObject Product, CustomerRoomProductSelection Choice, Predicate<SceneObject> Replaces);

    /// <summary>
    /// Fetches all that is missing side by side. A choice that is another one by the time its material arrives is left alone.
    /// </summary>
    /// <param name="failed">Told when something could not be fetched.</param>
    public static IEnumerator Put(IEnumerable<Wish> wishes, Action? failed = null)
    {
        var requests = new Dictionary<string, SurfaceLookRequest>();
        var waiting = new List<(Wish Wish, string Value, bool Noted, SurfaceLookRequest Request)>();
        var worn = new Dictionary<SceneObject, Material?>();
        foreach (var wish in wishes)
        {
            if (TextureOf(wish.Choice.SelectionValue)?.ObjectURL is not { Length: > 0 } code || !Missing(wish, code).Any())
            {
                wish.Choice.IsAwaited = false;
                continue;
            }
            if (!requests.TryGetValue(code, out var request))
                requests[code] = request = new SurfaceLookRequest(code);
            waiting.Add((wish, wish.Choice.SelectionValue!, IsNoted(wish), request));
            foreach (var part in Missing(wish, code))
                worn[part] = WornBy(part);
        }
        var lost = false;
        try
        {
            foreach (var (wish, value, noted, request) in waiting)
            {
                while (!request.Done)
                    yield return null;
                yield return request.Unpacked();
                if (request.Look is not { } look)
                {
                    lost = true;
                    continue;
                }
                if (!wish.Product.Exists() || wish.Choice.SelectionValue != value)
                    continue;
                // Whoever took the visit to the configurator back has the former choices.
                if (noted && !IsNoted(wish))
                    continue;
                foreach (var part in Missing(wish, look.Code).ToArray())
                    // Somebody may have put something else on it since.
                    if (!worn.TryGetValue(part, out var before) || WornBy(part) == before)
                        Surfaces.ApplyTexture(part, look);
                wish.Choice.IsAwaited = false;
            }
        }
        finally
        {
            foreach (var request in requests.Values)
                request.Release();
        }
        if (lost)
            failed?.Invoke();
    }

    static Material? WornBy(SceneObject part) => part.Need<MeshRenderer>().SharedMaterials.FirstOrDefault();

    static bool IsNoted(Wish wish) => CatalogSelection.HolderOf(wish.Product)?.ChoicesOf(wish.Product).Contains(wish.Choice) == true;

    static IEnumerable<SceneObject> Missing(Wish wish, string code) =>
        PartsShowing(wish.Product, wish.Choice.CatalogPropertyId)
            .Where(part =>
                !Wears(part, code) && (wish.Choice.IsAwaited || wish.Replaces(part) || part.Get<MaterialChanged>() is not { Changed: true })
            );

    /// <summary>What comes with a package has materials that are called like their textures.</summary>
    static bool Wears(SceneObject part, string code) =>
        part.Get<MaterialChanged>() is { Changed: true } mark
            ? VenmoraTreeNode.IsSame(code, mark.materialURL) && mark.Paint is null
            : VenmoraTreeNode.IsSame(code, WornBy(part)?.Name.Replace(" (Instance)", ""));
}
