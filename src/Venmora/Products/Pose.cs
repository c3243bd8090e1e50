using System.Numerics;
using Engine;

namespace Venmora.Products;

/// <summary>Where a product stands in its parent's space, how it is turned and how large it is shown.</summary>
public readonly record struct Pose(Vector3 Position, Quaternion Rotation, Vector3 Scale)
{
    public static Pose Of(SceneObject item) => new(item.LocalPosition, item.LocalRotation, item.LocalScale);

    public void Give(SceneObject item) => (item.LocalPosition, item.LocalRotation, item.LocalScale) = (Position, Rotation, Scale);
}
