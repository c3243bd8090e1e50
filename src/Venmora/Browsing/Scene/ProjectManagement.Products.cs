using Engine;
using Venmora.Browsing;

namespace Venmora.Shell;

/// <summary>What the scene of the products finds when it is opened.</summary>
public sealed partial class ProjectManagement
{
    /// <summary>Absent in all other scenes.</summary>
    public ProductScene? productSceneScript { get => field.OrNone(); private set; }

    /// <summary>Where the next visit begins.</summary>
    internal PlaceInCollection NextPlace { get; set; } = PlaceInCollection.Start;

    /// <summary>Back to the product for which the visitor has been to the showrooms.</summary>
    internal void ReturnToProduct()
    {
        NextPlace = new PlaceInCollection { Series = ParentCategoryID, Product = ProductToShow };
        Object.World!.OpenScene(SceneNames.Products);
    }

    internal static bool ShowsFavourites => projectInstance?.productSceneScript?.Page.ShowsFavourites ?? false;

    void PrepareProducts(string scene)
    {
        if (scene != SceneNames.Products) return;
        productSceneScript = Object.World!.Find<ProductScene>("Canvas");
        productSceneScript?.Arrive(NextPlace);
        NextPlace = PlaceInCollection.Start;
    }
}
