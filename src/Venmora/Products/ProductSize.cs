using System.Numerics;
using Engine;
using Venmora.Designer;

namespace Venmora.Products;

/// <summary>
/// The one way to change a product's size. It starts from the product's own size, so it is right however the product is turned; record,
/// textures and the opening in the wall follow.
/// </summary>
public static class ProductSize
{
    /// <summary>Width, height and depth in centimetres, in the product's own directions.</summary>
    public static Vector3 Of(SceneObject product) => Own(product) * Vector3.Abs(product.LocalScale) * 100;

    /// <summary>Metres at scale 1.</summary>
    static Vector3 Own(SceneObject product) =>
        product.Get<OnWall>() is { originalSize: var size } && size != Vector3.Zero
            ? size
            : product.Get<BoxCollider>()?.Size ?? Vector3.Zero;

    /// <summary>In centimetres; 0 leaves a side as it is. A mirrored product stays mirrored. Its origin stays where it is.</summary>
    public static void Set(SceneObject product, float width, float height, float depth)
    {
        var (own, scale) = (Own(product) * 100, product.LocalScale);
        static float Side(float wanted, float own, float now) => wanted <= 0 || own <= 0 ? now : wanted / own * (now < 0 ? -1 : 1);
        Scale(product, new Vector3(Side(width, own.X, scale.X), Side(height, own.Y, scale.Y), Side(depth, own.Z, scale.Z)));
    }

    public static void Scale(SceneObject product, Vector3 to)
    {
        if (product.LocalScale == to)
            return;
        var by = to / product.LocalScale;
        product.LocalScale = to;
        if (by.X < 0)
            KeepUnmirrored(product);
        by = Vector3.Abs(by);
        if (by != Vector3.One)
            KeepPictures(product, by);
        Measure(product);
    }

    /// <summary>Left and right change sides. What belongs to the selection or to the kitchen's snapping does not.</summary>
    public static void MirrorGivenObject(SceneObject product) => Scale(product, product.LocalScale * new Vector3(-1, 1, 1));

    static void KeepUnmirrored(SceneObject product)
    {
        var kitchen = product.Get<ObjectProperties>() is { ActivateKitchenSystem: true };
        foreach (var part in product.Children)
            if (part.Name == "SelectedCanvas" || kitchen && part.Name.Contains("Axis") && part.Name != "AxisParentObject_SnapColliders")
                part.LocalScale *= new Vector3(-1, 1, 1);
    }

    /// <summary>Writes down the size that the product has now.</summary>
    public static void Measure(SceneObject product)
    {
        if (product.Get<ObjectProperties>() is not { } record || Of(product) is not { X: > 0 } size)
            return;
        record.Dimensions = new(MathF.Round(size.X, 1), MathF.Round(size.Y, 1), MathF.Round(size.Z, 1));
        if (record is OnWall { originalSize.X: > 0 } item)
            item.size = new Vector3(MathF.Round(size.X, 2), MathF.Round(size.Y, 2), MathF.Round(size.Z, 2)) / 100;
    }

    /// <summary>
    /// Records cut scales off after the thousandths, which loses millimetres of a long product. Its size in centimetres says which scale
    /// was meant.
    /// </summary>
    public static void Refine(SceneObject product, Vector3 size)
    {
        const float lost = 0.00099f;
        var (own, scale) = (Own(product) * 100, product.LocalScale);
        static float Side(float size, float own, float scale)
        {
            var now = Math.Abs(scale);
            if (own <= 0 || MathF.Round(own * now, 1) == size || size < own * now || size > own * (now + lost) + 0.05f)
                return scale;
            return MathF.CopySign(Math.Min(size / own, now + lost), scale);
        }
        var meant = new Vector3(Side(size.X, own.X, scale.X), Side(size.Y, own.Y, scale.Y), Side(size.Z, own.Z, scale.Z));
        product.LocalScale = meant;
        Measure(product);
    }

    /// <summary>
    /// The user's own pictures keep their proportions. On a wall, textures that were put on the product keep their true size.
    /// </summary>
    static void KeepPictures(SceneObject product, Vector3 by)
    {
        var hangs = product.Get<OnWall>() is not null;
        foreach (var part in product.All<MeshRenderer>(hiddenToo: true))
        {
            if (part.Get<MaterialChanged>() is not { Changed: true } mark)
                continue;
            if (mark.materialURL == SurfacePicture.Code)
                SurfacePicture.Fit(part.Object);
            else if (hangs)
                KeepTexture(part, by);
        }
    }

    /// <summary>Its texture keeps its true size on a part that is so many times as large.</summary>
    internal static void KeepTexture(MeshRenderer part, Vector3 by)
    {
        foreach (var material in part.Materials)
        foreach (var (name, slot) in material.Textures.ToArray())
            material.Set(name, slot with { Scale = slot.Scale * new Vector2(by.X, by.Y) });
    }
}
