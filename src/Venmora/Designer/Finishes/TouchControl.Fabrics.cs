using Engine;
using Venmora.Products;

namespace Venmora.Designer;

// Some products may only be covered with their own fabrics: while one of them was selected last, the library offers no others.
public sealed partial class TouchControl
{
    TextureTree? Fabrics => Object.World?.Find<GUIScript>("SCRIPTS")?.Library.Textures;

    void OfferMaterials(SceneObject product)
    {
        if (product.Get<ObjectProperties>() is { objeyeAitKumaslarFiltresi: true })
            FilterTextures();
        Object.World!.Find<GUIScript>("SCRIPTS")?.Picker.ClearPickMaterial();
    }

    public void FilterTextures()
    {
        if (selectedObject.OrNone()?.Get<ObjectProperties>() is { } product)
            Fabrics?.FilterTextures(product.objeyeAitKumaslar);
    }
}
