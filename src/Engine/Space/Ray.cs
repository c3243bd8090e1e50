using System.Numerics;

namespace Engine;

/// <summary>A half line in the world. The direction has length 1.</summary>
public readonly record struct Ray
{
    public Ray(Vector3 origin, Vector3 direction) => (Origin, Direction) = (origin, Vector3.Normalize(direction));

    public Vector3 Origin { get; }
    public Vector3 Direction { get; }

    public Vector3 At(float distance) => Origin + Direction * distance;

    /// <summary>Where the ray meets a plane, unless it runs along it or away from it.</summary>
    public bool Meets(Vector3 planePoint, Vector3 planeNormal, out Vector3 point)
    {
        var against = Vector3.Dot(Direction, planeNormal);
        var distance = Math.Abs(against) < 1e-6f ? -1 : Vector3.Dot(planePoint - Origin, planeNormal) / against;
        point = At(Math.Max(0, distance));
        return distance >= 0;
    }
}

/// <summary>Where a ray met a collider. The normal points out of the face that was met.</summary>
public readonly record struct RayHit(BoxCollider Collider, Vector3 Point, Vector3 Normal, float Distance)
{
    /// <summary>The object that carries the collider.</summary>
    public SceneObject Object => Collider.Object;

    /// <summary>The object whose body the collider belongs to; the collider's own when there is no body.</summary>
    public SceneObject Owner => Collider.Owner;
}
