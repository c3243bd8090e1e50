namespace Venmora.Designer;

// Parts of a product that is open in the configurator. Those of a set keep their places; fittings go up and down in their compartment.
public sealed partial class TBDragToMove
{
    public bool objectConfigurationActive { get; set; }

    /// <summary>The layer in the library of the product that it belongs to; "1" takes fittings.</summary>
    public string? catHandTargetObjectLayer { get; set; }

    /// <summary>How low and how high it may hang, in metres.</summary>
    public float minYAksesuar { get; set; } = 0.08f;
    public float maxYAksesuar { get; set; } = 1.8f;

    bool KeepsItsPlace => objectConfigurationActive && (catHandTargetObjectLayer != "1" || minYAksesuar == maxYAksesuar);

    internal void KeepInCompartment()
    {
        if (!objectConfigurationActive || catHandTargetObjectLayer != "1")
            return;
        var place = Object.LocalPosition;
        Object.LocalPosition = place with { Y = place.Y < minYAksesuar ? minYAksesuar : Math.Min(place.Y, maxYAksesuar) };
    }
}
