using System.Numerics;

namespace Engine;

/// <summary>Where a ray met a collider. The normal points out of the face that was met.</summary>
public readonly record struct RayHit(BoxCollider Collider, Vector3 Point, Vector3 Normal, float Distance)
{
    /// <summary>The object that carries the collider.</summary>
    public SceneObject Object => Collider.Object;
}
