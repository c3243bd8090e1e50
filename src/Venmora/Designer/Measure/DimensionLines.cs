using System.Numerics;
using Engine;
using Venmora.Products;

namespace Venmora.Designer.Measure;

/// <summary>
/// Shows lengths in the room: from above the distances of the selected product and, when switched on, the sizes of all kitchen units; in
/// other views the sizes of the selected unit.
/// </summary>
public sealed class DimensionLines : Component, ILateUpdate
{
    readonly Workbench bench;
    readonly TouchControl touch;
    readonly KitchenController kitchen;
    readonly List<Dimension> lengths = [];
    readonly LengthPicture picture;
    int changes;
    Vector3[]? box;

    public DimensionLines(Workbench bench, TouchControl touch, KitchenController kitchen, ProductSteps steps)
    {
        (this.bench, this.touch, this.kitchen, picture) = (bench, touch, kitchen, new LengthPicture { Typed = steps.SetDistance });
        _ = new SceneObject("lineCollection", picture, this).Filling();
        bench.History.Changed += () => changes++;
        touch.Changed += Follow;
        touch.IsLabel = picture.IsWrittenAt;
    }

    public override int Order => 10;

    /// <summary>The eight corners of a place where something would go; nothing when there is none.</summary>
    public Vector3[]? Place
    {
        get => box;
        set
        {
            if (box is null && value is null)
                return;
            box = value;
            changes++;
        }
    }

    SceneObject? measured;

    /// <summary>The selected product tells its distances while the room is seen from above.</summary>
    void Follow()
    {
        var wanted =
            bench.Orbit.isTopView && touch.selectedObject.OrNone() is { } product && product.Get<OnWall>() is null ? product : null;
        if (wanted == measured)
            return;
        if (measured.OrNone()?.Get<MeasureLine_WorldCanvas>() is { } before)
            before.Enabled = false;
        measured = wanted;
        if (wanted is not null)
            (
                wanted.Get<MeasureLine_WorldCanvas>() ?? wanted.Add(new MeasureLine_WorldCanvas { AxisY_P = false, AxisY_N = false })
            ).Enabled = true;
        changes++;
    }

    void ILateUpdate.LateUpdate()
    {
        if (Camera.Main is not { } camera)
            return;
        if (kitchen.CanMeasure != bench.Orbit.isTopView)
            kitchen.MeasurementButtonActivation(bench.Orbit.isTopView);
        Follow();
        var selected = touch.selectedObject.OrNone();
        if (
            !picture.IsStale(
                camera,
                HashCode.Combine(selected, selected?.PoseVersion, kitchen.isMeasurementActive, changes, touch.Measurements.Version)
            )
        )
            return;
        lengths.Clear();
        touch.Measurements.Measure(lengths);
        if (kitchen.isMeasurementActive)
            lengths.AddRange(kitchen.MeasureLines);
        else if (!bench.Orbit.isTopView && selected?.Get<ObjectProperties>() is { ActivateKitchenSystem: true })
            KitchenSizes.Add(selected, fromAbove: false, lengths);
        picture.Show(camera, lengths, box);
    }
}
