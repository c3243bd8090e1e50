using System.Numerics;

namespace Engine;

/// <summary>Where a ray met a collider. The normal points out of the face that was met.</summary>
public readonly record struct RayHit(BoxCollider Collider, Vector3 Point, Vector3 Normal, float Distance)
{
    /// <summary>The object that carries the collider.</summary>
    public SceneObject Object => Collider.Object;

    /// <summary>The object whose body the collider belongs to; the collider's own when there is no body.</summary>
    public SceneObject Owner => Collider.Owner;
}
