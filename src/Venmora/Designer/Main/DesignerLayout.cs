using System.Numerics;
using Engine;
using Venmora.RoomPlan;
using Venmora.Shell;

namespace Venmora.Designer;

/// <summary>Gives the bars, the panels, the paper and the 3D view their places in every shape of the window.</summary>
sealed class DesignerLayout : Component
{
    const float BarHeight = 52,
        LowBarHeight = 48,
        DrawerWidth = 336,
        NarrowDrawerWidth = 288,
        SheetShare = 0.4f,
        LowSheet = 120;

    public required Workbench Bench { get; init; }
    public required PlanSheet Plan { get; init; }
    public required RoomViews Views { get; init; }
    public required SceneObject TopBar { get; init; }

    /// <summary>Panels beside the plan; a tall window has them below it.</summary>
    public required SceneObject[] SidePanels { get; init; }

    /// <summary>What floats over the room.</summary>
    public required SceneObject RoomTools { get; init; }

    bool mirrored;

    protected override void OnEnabled()
    {
        Object.World!.Interface.ShapeChanged += Arrange;
        Object.Rect.SizeChanged += Arrange;
        Bench.Drawer.Changed += Arrange;
        Bench.Modes.Changed += ArrangeSheet;
        Translation.Changed += FollowLanguage;
        Arrange();
    }

    protected override void OnDisabled()
    {
        Object.Rect.SizeChanged -= Arrange;
        Bench.Drawer.Changed -= Arrange;
        Bench.Modes.Changed -= ArrangeSheet;
        Translation.Changed -= FollowLanguage;
        if (Object.World is { } world)
            world.Interface.ShapeChanged -= Arrange;
    }

    // Texts may arrive while the user is at work, and arranging moves the camera.
    void FollowLanguage()
    {
        if (Object.World!.Interface.Mirrored != mirrored)
            Arrange();
    }

    // Only the sheet of a tall window depends on the mode, and arranging moves the camera.
    void ArrangeSheet()
    {
        if (Object.World!.Interface.Shape == WindowShape.Tall)
            Arrange();
    }

    void Arrange()
    {
        var ui = Object.World!.Interface;
        mirrored = ui.Mirrored;
        var bar = ui.Shape == WindowShape.Wide ? BarHeight : LowBarHeight;
        TopBar.Rect.Height = bar;
        var (side, below) = SidePanel.Room(ui.Shape, ui.Size.Y);
        foreach (var panel in SidePanels)
            SidePanel.Place(panel.Rect, bar, below);
        ArrangeRoom(ui, bar);
        // The settings open over the plan too, and are higher there than its own panel.
        if (ui.Shape == WindowShape.Tall && Bench.Drawer.Object is { Shown: true } drawer)
            below = Math.Max(below, drawer.Rect.Height ?? 0);
        Plan.Place(bar, side, below, ui.Mirrored);
    }

    /// <summary>The drawer takes its part of the room's view, which shows the same as before in the rest.</summary>
    void ArrangeRoom(Interface ui, float bar)
    {
        var tall = ui.Shape == WindowShape.Tall;
        // Whoever points into the room needs all of it.
        var height = Bench.Modes.Current is { LooksAround: true } ? LowSheet : MathF.Round(ui.Size.Y * SheetShare);
        var width = ui.Shape == WindowShape.Wide ? DrawerWidth : NarrowDrawerWidth;
        var drawer = Bench.Drawer.Object.Rect;
        (drawer.AnchorMin, drawer.AnchorMax, drawer.Pivot) = tall
            ? (Vector2.Zero, Vector2.UnitX, Vector2.Zero)
            : (Vector2.UnitX, Vector2.One, Vector2.UnitX);
        drawer.RelativeSize = tall ? Vector2.Zero : new Vector2(0, -bar);
        (drawer.Width, drawer.Height) = (tall ? null : width, tall ? height : null);

        var open = Bench.Drawer.Object.Shown;
        var (right, below) = (open && !tall ? width : 0, open && tall ? height : 0);
        RoomTools.Rect.Fill(top: bar, right: right, bottom: below);
        var camera = Bench.Orbit.Need<Camera>();
        camera.Viewport = new Vector4(
            ui.Mirrored ? right / ui.Size.X : 0,
            below / ui.Size.Y,
            1 - right / ui.Size.X,
            1 - (bar + below) / ui.Size.Y
        );
        if (Bench.Modes.Current is null or { LooksAround: true })
            Views.FitAgain();
    }
}
