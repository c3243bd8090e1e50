/*
 * Completes a product on its first frame from values set earlier: a missing unit price, the
 * texture lists of a set's parts, locked rotation and pictures that face the camera.
 */
using Engine;

namespace Venmora.Products;

public partial class ObjectProperties
{
    protected override void OnFirstFrame()
    {
        if (birimFiyat == 0)
            birimFiyat = fiyat1;
        // "A,B" becomes A and B; a missing text gives one empty entry.
        if (Object.Tag == "SceneObject" && GroupedObject)
            foreach (var part in Object.Children)
                if (part.Get<ObjectProperties>() is { objeyeAitKumaslarYeniSistemAktif: true } member)
                    member.objeyeAitKumaslar = [.. (member.objeyeAitKumaslarVirgul ?? "").Split(',')];
        if (Get<Body>() is { } body)
            body.Freeze |= Freeze.Rotation;
        if (Layer == "resim" && Get<FacesCamera>() is null)
            Object.Add(new FacesCamera());
    }
}
