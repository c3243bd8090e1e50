using Engine;
using Venmora.Backend.Catalogue;
using Venmora.Browsing;

namespace Venmora.Showroom;

/// <summary>The tile of a product in a showroom. What it does, it does to the surface that was touched last.</summary>
public class MaterialPropertiesScene : Properties
{
    protected static SceneUserInterface Canvas => SceneUserInterface.Instance();
    protected static MaterialChangerScript? Surface => Canvas.activeMaterialChanger.OrNone()?.Get<MaterialChangerScript>();

    public static T Of<T>(Product product)
        where T : MaterialPropertiesScene, new()
    {
        var tile = new T();
        ProductManagement.AssignProperties(tile, product);
        return tile;
    }

    /// <summary>Puts the product on. Whoever compares gloss goes on comparing it.</summary>
    public virtual void ApplyMaterial()
    {
        if (Surface is not { } surface)
            return;
        var own = SurfaceDressing.FinishesOf(productProperties!);
        Canvas.Put(surface, productProperties!, own.Contains(surface.Finish) ? surface.Finish : own.FirstOrDefault() ?? "");
    }
}
