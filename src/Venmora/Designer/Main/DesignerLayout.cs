using System.Numerics;
using Engine;
using Venmora.RoomPlan;
using Venmora.Shell;

namespace Venmora.Designer;

/// <summary>Gives the bars, the panels, the paper and the 3D view their places in every shape of the window.</summary>
sealed class DesignerLayout : Component
{
    const float BarHeight = 52, LowBarHeight = 48, PanelWidth = 288, SheetShare = 0.36f;

    public required AppBuilder Plan { get; init; }
    public required SceneObject TopBar { get; init; }

    /// <summary>Panels beside the plan; a tall window has them below it.</summary>
    public required SceneObject[] SidePanels { get; init; }
    public required SceneObject RoomTools { get; init; }
    public required GUIScript Designer { get; init; }

    protected override void OnEnabled()
    {
        Object.World!.Interface.ShapeChanged += Arrange;
        Object.Rect.SizeChanged += Arrange;
        Translation.Changed += Arrange;
        Arrange();
    }

    protected override void OnDisabled()
    {
        Object.Rect.SizeChanged -= Arrange;
        Translation.Changed -= Arrange;
        if (Object.World is { } world) world.Interface.ShapeChanged -= Arrange;
    }

    void Arrange()
    {
        var ui = Object.World!.Interface;
        var tall = ui.Shape == WindowShape.Tall;
        var bar = ui.Shape == WindowShape.Wide ? BarHeight : LowBarHeight;
        TopBar.Rect.Height = bar;
        RoomTools.Rect.Fill(top: bar);
        Plan.Object.Rect.Fill(top: bar);

        var sheet = MathF.Round(ui.Size.Y * SheetShare);
        foreach (var panel in SidePanels) Place(panel.Rect, bar, tall ? sheet : null);
        Plan.Object.Child("PlanZoom")!.Rect.Position = new Vector2(PlanRuler.Width + 16, tall ? sheet + 16 : 16);
        // The panel at the one side, the ruler at the other: in languages that are read from right to left they change places.
        var (ruler, panelSide) = (PlanRuler.Width, tall ? 0 : PanelWidth);
        Plan.View.Covered = new Insets(ui.Mirrored ? panelSide : ruler, ruler, ui.Mirrored ? ruler : panelSide, tall ? sheet : 0);
        Designer.orbitScript.Need<Camera>().Viewport = new Vector4(0, 0, 1, 1 - bar / ui.Size.Y);
        Designer.FitAgain();
    }

    static void Place(LayoutRect panel, float bar, float? sheet)
    {
        var tall = sheet is not null;
        (panel.AnchorMin, panel.AnchorMax, panel.Pivot) = tall ? (Vector2.Zero, Vector2.UnitX, Vector2.Zero) : (Vector2.UnitX, Vector2.One, Vector2.UnitX);
        panel.RelativeSize = tall ? Vector2.Zero : new Vector2(0, -bar);
        (panel.Width, panel.Height) = (tall ? null : PanelWidth, sheet);
    }
}
