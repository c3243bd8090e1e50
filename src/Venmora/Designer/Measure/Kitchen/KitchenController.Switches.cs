namespace Venmora.Designer.Measure;

// What the user switches on and off among the tools of the room.
public sealed partial class KitchenController
{
    /// <summary>Kitchen units that are dragged near others land beside them.</summary>
    public bool isSnapActive
    {
        get;
        set
        {
            field = value;
            Switched?.Invoke();
        }
    } = true;

    /// <summary>The sizes of all kitchen units are written in the room.</summary>
    public bool isMeasurementActive { get; private set; }

    /// <summary>Only from above the sizes do not lie over each other.</summary>
    public bool CanMeasure { get; private set; }

    public event Action? Switched;

    public void ActivateDeactivateSnap() => isSnapActive = !isSnapActive;

    public void ActivateDeactivateMeasuremenet()
    {
        isMeasurementActive = !isMeasurementActive && CanMeasure;
        Switched?.Invoke();
    }

    /// <summary>The room is looked at in another way.</summary>
    public void MeasurementButtonActivation(bool fromAbove)
    {
        (CanMeasure, isMeasurementActive) = (fromAbove, false);
        Switched?.Invoke();
    }
}
