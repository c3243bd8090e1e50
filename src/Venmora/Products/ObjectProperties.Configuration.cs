using System.Collections;
using Engine;
using Venmora.Catalog;
using Venmora.Designer;
using Venmora.Shell;

namespace Venmora.Products;

/// <remarks>What the backend says of a product that can be configured, and of the products that it consists of.</remarks>
public partial class ObjectProperties
{
    /// <summary>Asks once for all parts that have the code. What is known and cannot be configured keeps its price: its texture may have set it.</summary>
    public IEnumerator GetPriceCatalogProjectLoad(SceneObject instGO, string id)
    {
        var alike = ProductPrice.PartsOf(instGO).Select(part => part.Need<ObjectProperties>()).Where(part => part.kodu == id && (part.ProductId == 0 || part.ActivateCatalogBus)).ToArray();
        if (alike is not [var first, ..]) yield break;
        yield return first.AskDetails(Texts.Language);
        if (first.Answer != DetailsAnswer.Known) yield break;
        foreach (var part in alike)
        {
            if (!part.Exists()) continue;
            part.Take(first.Details!);
            ProductSize.Measure(part.Object);
        }
    }

    /// <summary>The same for all parts side by side: a set costs what its members do.</summary>
    public IEnumerator GetPriceForGruopObjectProjectLoad(SceneObject instGO2)
    {
        var codes = ProductPrice.PartsOf(instGO2).Select(part => part.Need<ObjectProperties>().kodu).OfType<string>().Distinct();
        var asked = codes.Select(code => Run(GetPriceCatalogProjectLoad(instGO2, code))).ToArray();
        foreach (var routine in asked) yield return routine;
    }

    /// <summary>Back from the configurator to its place in the room.</summary>
    public void ReInstantiatePoint() => Get<AwayFromRoom>()?.Return();

    // What can be chosen for a product, by the backend's ids. The replies are read with Result.
    public static HttpRequest cataloggetproperties(int ID) => new OfferedChoices().Properties(ID);
    public static HttpRequest PostCatogory(int productID, int propertyID, int ConstraintPropertyId, string? filter) => new OfferedChoices().Values(productID, propertyID, ConstraintPropertyId, filter);
}
