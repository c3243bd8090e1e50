using System.Numerics;
using Engine;

namespace Venmora.Designer;

public static class ComponentSetter
{
    /// <summary>Puts an element of the interface into another one.</summary>
    /// <param name="anchors">The lower left and the upper right one, as shares of the parent.</param>
    /// <param name="place">Position and size. What the anchors stretch is added to the size.</param>
    public static void RectTransform(SceneObject item, SceneObject parent, Vector4 anchors, Vector4 place, Vector2 pivot)
    {
        parent.Children.Add(item);
        var rect = item.Rect;
        rect.AnchorMin = new(anchors.X, anchors.Y);
        rect.AnchorMax = new(anchors.Z, anchors.W);
        rect.Pivot = pivot;
        rect.Position = new(place.X, place.Y);
        rect.RelativeSize = new(place.Z, place.W);
        item.LocalRotation = Quaternion.Identity;
        item.LocalScale = Vector3.One;
    }
}

public static class TransformUtil
{
    /// <summary>Destroys all children at once.</summary>
    public static void Clear(SceneObject parent)
    {
        foreach (var child in parent.Children.ToArray())
            child.DestroyNow();
    }
}
