/*
 * Clicks go straight to the controller, and the buttons keep no state of their own: their look and
 * their words are read back from it, once at the start and again whenever it raises Switched.
 */
using Engine;
using Venmora.Shell;

namespace Venmora.Designer.Measure;

/// <summary>The switches for snapping and for the sizes of kitchen units, among the tools of the room.</summary>
sealed class KitchenTools
{
    readonly KitchenController kitchen;
    readonly Button snap,
        measure;

    public KitchenTools(KitchenController kitchen)
    {
        this.kitchen = kitchen;
        SnapTool = Ui.IconButton("snapButton", "snap", "", kitchen.ActivateDeactivateSnap)
            .Says("Mutfak dolaplarını yan yana oturt", "Snap kitchen units together")
            .Keep(out snap);
        MeasureTool = Ui.IconButton("MeasurementButton", "dimension", "", kitchen.ActivateDeactivateMeasuremenet)
            .Says("Mutfak ölçüleri (üstten görünümde)", "Kitchen sizes (seen from above)")
            .Keep(out measure);
        kitchen.Switched += Show;
        // Switched tells only of later changes, so the first look is set by hand. Both buttons
        // must have been kept by then, as Show writes to them.
        Show();
    }

    public SceneObject SnapTool { get; }
    public SceneObject MeasureTool { get; }

    void Show()
    {
        (snap.Active, measure.Active, measure.Interactable) = (kitchen.isSnapActive, kitchen.isMeasurementActive, kitchen.CanMeasure);
        var (snaps, sizes) = (snap.Need<SpokenText>(), measure.Need<SpokenText>());
        if (kitchen.isSnapActive)
            snaps.Change(584, "Yanaştırma açık", "Snapping on");
        else
            snaps.Change(585, "Yanaştırma kapalı", "Snapping off");
        // Asked first, so that a button that cannot be pressed says where it works, even while
        // isMeasurementActive is true.
        if (!kitchen.CanMeasure)
            sizes.Change(-1, "Mutfak ölçüleri (üstten görünümde)", "Kitchen sizes (seen from above)");
        else if (kitchen.isMeasurementActive)
            sizes.Change(591, "Ölçüler açık", "Dimensions on");
        else
            sizes.Change(592, "Ölçüler kapalı", "Dimensions off");
    }
}
