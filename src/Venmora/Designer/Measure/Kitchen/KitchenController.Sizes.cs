using Engine;
using Venmora.RoomPlan;

namespace Venmora.Designer.Measure;

// What is measured in a kitchen, for those who know it by these names.
public sealed partial class KitchenController
{
    /// <summary>The lengths that the room shows while all kitchen units are measured.</summary>
    public IReadOnlyList<Dimension> MeasureLines =>
        isMeasurementActive ? [.. UnderKitchenObjects.Concat(UpperKitchenObjects).SelectMany(CalculateDimension)] : [];

    /// <summary>The width of a unit, and of one in a corner the depth, where they are shown now.</summary>
    public IReadOnlyList<Dimension> CalculateDimension(SceneObject unit)
    {
        List<Dimension> lengths = [];
        KitchenSizes.Add(unit, CanMeasure, lengths);
        return lengths;
    }

    /// <summary>
    /// How many packs of the parquet on the floor cover it; nothing where none lies, or while the catalogue has not been loaded.
    /// </summary>
    public int? CalculateParkeAdedi() =>
        ParquetCount.LaidOn(Object.World!.Find("SceneObjects")?.FirstBelow<Appartment>()?.floor) is { } parquet
            ? ParquetCount.Packs(odaMetrajValue, parquet)
            : null;
}
