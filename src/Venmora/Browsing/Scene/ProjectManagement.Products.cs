using Engine;
using Venmora.Browsing;

namespace Venmora.Shell;

/// <summary>What the scene of the products finds when it is opened.</summary>
public sealed partial class ProjectManagement
{
    public SceneObject? ProductSceneCanvas => productSceneScript?.Object;

    /// <summary>Absent in all other scenes.</summary>
    public ProductScene? productSceneScript { get => field.OrNone(); private set; }

    /// <summary>The next visit begins with the favourites.</summary>
    public bool OpensFavourites { get; set; }

    /// <summary>The next visit begins with the product that the visitor has brought along.</summary>
    bool opensProduct;

    /// <summary>Back to the product for which the visitor has been to the showrooms.</summary>
    internal void ReturnToProduct()
    {
        opensProduct = true;
        Object.World!.OpenScene(SceneNames.Products);
    }

    internal static bool ShowsFavourites => projectInstance?.productSceneScript?.Page.ShowsFavourites ?? false;

    void PrepareProducts(string scene)
    {
        if (scene != SceneNames.Products) return;
        productSceneScript = Object.World!.Find<ProductScene>("Canvas");
        productSceneScript?.Arrive(OpensFavourites, opensProduct ? ProductToShow : null);
        OpensFavourites = opensProduct = false;
    }

    /// <summary>Gives all lists their sizes anew.</summary>
    public void RefreshAdjustContent()
    {
        foreach (var list in Object.World!.All<AdjustContent>()) list.ChangeUI();
    }
}
