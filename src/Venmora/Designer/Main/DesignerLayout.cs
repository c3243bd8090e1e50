using System.Numerics;
using Engine;
using Venmora.RoomPlan;
using Venmora.Shell;

namespace Venmora.Designer;

/// <summary>Gives the bars, the panels, the paper and the 3D view their places in every shape of the window.</summary>
sealed class DesignerLayout : Component
{
    const float BarHeight = 52, LowBarHeight = 48, DrawerWidth = 336, NarrowDrawerWidth = 288, SheetShare = 0.4f, LowSheet = 120;

    const float Edge = 16, Between = 12, LowerBarHeight = 48;

    public required Workbench Bench { get; init; }
    public required PlanSheet Plan { get; init; }
    public required RoomViews Views { get; init; }
    public required SceneObject TopBar { get; init; }

    /// <summary>Panels beside the plan; a tall window has them below it.</summary>
    public required SceneObject[] SidePanels { get; init; }

    /// <summary>What floats over the room.</summary>
    public required SceneObject RoomTools { get; init; }

    /// <summary>In a corner of the room, on the lower bar's line.</summary>
    public required SceneObject ViewBar { get; init; }

    Vector2 messagesInRoom;
    float roomWidth;

    protected override void OnCreated() => RoomTools.Add(new Noticed(PlaceMessages));

    protected override void OnEnabled()
    {
        Object.World!.Interface.ShapeChanged += Arrange;
        Object.Rect.SizeChanged += Arrange;
        Bench.Drawer.Changed += Arrange;
        ViewBar.Rect.SizeChanged += FitLowerBar;
        Bench.LowerBar.Changed += PlaceMessages;
        Bench.LowerBar.Object.Rect.SizeChanged += PlaceMessages;
        Bench.Modes.Changed += ArrangeSheet;
        Translation.Changed += Arrange;
        Arrange();
    }

    protected override void OnDisabled()
    {
        Object.Rect.SizeChanged -= Arrange;
        Bench.Drawer.Changed -= Arrange;
        ViewBar.Rect.SizeChanged -= FitLowerBar;
        Bench.LowerBar.Changed -= PlaceMessages;
        Bench.LowerBar.Object.Rect.SizeChanged -= PlaceMessages;
        Bench.Modes.Changed -= ArrangeSheet;
        Translation.Changed -= Arrange;
        if (Object.World is not { } world) return;
        world.Interface.ShapeChanged -= Arrange;
        world.Interface.UseUsualMessagePlace();
    }

    /// <summary>Over the room they stand above the lower bar, which can have two rows.</summary>
    void PlaceMessages()
    {
        if (Object.World is not { } world) return;
        var bar = Bench.LowerBar.Object;
        if (RoomTools.ShownInTree) world.Interface.MessagePlace = messagesInRoom + new Vector2(0, bar.Shown ? Math.Max(LowerBarHeight, bar.Rect.Size.Y) : LowerBarHeight);
        else world.Interface.UseUsualMessagePlace();
    }

    sealed class Noticed(Action act) : Component
    {
        protected override void OnEnabled() => act();
        protected override void OnDisabled() => act();
    }

    // Only the sheet of a tall window depends on the mode, and arranging moves the camera.
    void ArrangeSheet()
    {
        if (Object.World!.Interface.Shape == WindowShape.Tall) Arrange();
    }

    /// <summary>It stands in the middle, so the wider one of its neighbours counts on both sides.</summary>
    void FitLowerBar() => Bench.LowerBar.Object.Rect.MaxWidth = Math.Max(200, roomWidth - 2 * (Edge + ViewBar.Rect.Size.X + Between));

    void Arrange()
    {
        var ui = Object.World!.Interface;
        var bar = ui.Shape == WindowShape.Wide ? BarHeight : LowBarHeight;
        TopBar.Rect.Height = bar;
        var (side, below) = SidePanel.Room(ui.Shape, ui.Size.Y);
        foreach (var panel in SidePanels) SidePanel.Place(panel.Rect, bar, below);
        ArrangeRoom(ui, bar);
        // The settings open over the plan too, and are higher there than its own panel.
        if (ui.Shape == WindowShape.Tall && Bench.Drawer.Object is { Shown: true } drawer) below = Math.Max(below, drawer.Rect.Height ?? 0);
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
        (drawer.AnchorMin, drawer.AnchorMax, drawer.Pivot) = tall ? (Vector2.Zero, Vector2.UnitX, Vector2.Zero) : (Vector2.UnitX, Vector2.One, Vector2.UnitX);
        drawer.RelativeSize = tall ? Vector2.Zero : new Vector2(0, -bar);
        (drawer.Width, drawer.Height) = (tall ? null : width, tall ? height : null);

        var open = Bench.Drawer.Object.Shown;
        var (right, below) = (open && !tall ? width : 0, open && tall ? height : 0);
        RoomTools.Rect.Fill(top: bar, right: right, bottom: below);
        roomWidth = ui.Size.X - right;
        FitLowerBar();
        Bench.LowerBar.Object.Rect.Pin(0.5f, 0, 0, Edge);
        messagesInRoom = new Vector2(right / (ui.Mirrored ? 2 : -2), below + Edge + 12);
        PlaceMessages();
        var camera = Bench.Orbit.Need<Camera>();
        camera.Viewport = new Vector4(ui.Mirrored ? right / ui.Size.X : 0, below / ui.Size.Y, 1 - right / ui.Size.X, 1 - (bar + below) / ui.Size.Y);
        if (Bench.Modes.Current is null or { LooksAround: true }) Views.FitAgain();
    }
}
