using Engine;
using Venmora.Designer.Measure;
using Venmora.Products;

namespace Venmora.Designer;

/// <summary>A second product that looks like a placed one and is a product of its own.</summary>
static class ProductTwin
{
    /// <summary>It is not in the room yet, and has the pose of the other one.</summary>
    public static SceneObject Of(SceneObject product)
    {
        var twin = product.Copy();
        // The stored one stays the other one's.
        foreach (var part in twin.All<ObjectProperties>(hiddenToo: true))
        {
            if (part is OnWall && part.StoredId > 0)
                part.URL1 = null;
            part.StoredId = 0;
        }
        NewProduct.Number(twin, product.World!);
        // The other one may have come a moment ago. Nobody would ever call the twin settled, and it would be saved by no one.
        twin.Need<ObjectProperties>().positioned = true;
        twin.Get<ObjectSelected>()?.Destroy();
        twin.Get<MeasureLine_WorldCanvas>()?.Destroy();
        twin.Get<ObjectGrouped>()?.Destroy();
        ProductMark.Show(twin);
        if (twin.Get<TBDragToMove>() is { } drag)
            drag.Enabled = drag.selected = drag.grouped = false;
        if (twin.Get<TBTwistToRotate>() is { } twist)
            twist.Enabled = twist.Selected = false;
        if (twin.Get<OnWall>() is { } hanging)
            hanging.ObjectRepeatingMode = true;
        // What is painted on one of the two later does not show on the other.
        foreach (var part in twin.All<MeshRenderer>(hiddenToo: true))
            if (part.SharedMaterials.Any(material => material.Name.EndsWith(" (Instance)", StringComparison.Ordinal)))
                part.SharedMaterials = [.. part.SharedMaterials.Select(material => material.Copy())];
        foreach (var mark in twin.All<MaterialChanged>(hiddenToo: true))
            Surfaces.GoOnWaiting(mark.Object);
        return twin;
    }
}
