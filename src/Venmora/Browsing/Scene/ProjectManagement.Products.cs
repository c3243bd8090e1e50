using Engine;
using Venmora.Shell;

namespace Venmora.Browsing;

/// <summary>What the scene of the products finds when it is opened.</summary>
public sealed partial class ProjectManagement
{
    /// <summary>Absent in all other scenes.</summary>
    public ProductScene? productSceneScript
    {
        get => field.OrNone();
        private set;
    }

    /// <summary>Where the next visit begins.</summary>
    internal PlaceInCollection NextPlace { get; set; } = PlaceInCollection.Start;

    /// <summary>From where the visitor takes a product to the showrooms.</summary>
    internal PlaceInCollection PlaceOfProduct { get; set; } = PlaceInCollection.Start;

    /// <summary>Back to where the visitor found what he has tried in the showrooms.</summary>
    internal void ReturnToProduct()
    {
        NextPlace = PlaceOfProduct;
        Object.World!.OpenScene(SceneNames.Products);
    }

    internal static bool ShowsFavourites => projectInstance?.productSceneScript?.Page.ShowsFavourites ?? false;

    void PrepareProducts(string scene)
    {
        if (scene != SceneNames.Products)
            return;
        productSceneScript = Object.World!.Find<ProductScene>("Canvas");
        productSceneScript?.Arrive(NextPlace);
        NextPlace = PlaceInCollection.Start;
    }
}
