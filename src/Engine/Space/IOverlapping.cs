namespace Engine;

/// <summary>
/// A component that wants to know what its object, or the body it makes up, shares space with. Disabled ones are told too.
/// </summary>
public interface IOverlapping
{
    /// <summary>At every physics step, for each other collider that is inside one of ours or has one of ours inside it.</summary>
    void OverlapStays(BoxCollider other);

    /// <summary>Once, when it is over; the other one may be gone.</summary>
    void OverlapEnds(BoxCollider other);
}
