/*
 * Builds the side panel that offers ways to make a room, above all the first page with its
 * buttons. The plan's own panel, the given size forms and that first page are children of one
 * hidden Object, and the caller switches between them through AtFirstPage and Object.Shown. Each
 * change of the plan can hide the first page but not bring it back: after one wall it stays hidden
 * even if that wall is removed, until AtFirstPage is set.
 */
using Engine;
using Venmora.RoomPlan;
using Venmora.Shell;

namespace Venmora.Designer.Measure;

/// <summary>Beside the plan: how to begin, what has been drawn, and sizes for a room that takes its place.</summary>
public sealed class RoomCreatePanel
{
    readonly SceneObject first;

    /// <summary>
    /// The Draw button's action reads first when it is pressed, by which time the constructor has
    /// assigned it. The old-room button is kept in a local so that the Changed handler can show it
    /// while HasOldRoom is true.
    /// </summary>
    public RoomCreatePanel(AppBuilder plan, Action rectangle, Action l, Action hall, Action t, params SceneObject[] sizes)
    {
        static SceneObject Way(string name, string icon, string turkish, string english, Action open) =>
            Ui.Button(name, "", ButtonKind.Secondary, icon, open, Ui.Large).Says(turkish, english);
        // In a tall window they stand side by side.
        var ways = new SceneObject("Ways", new Grid { SmallestCell = 240, Spacing = 12 })
        {
            Children =
            {
                Way("Draw", "draw", "Duvarları çiz", "Draw the walls", () => first!.Shown = false),
                Way("Rectangle", "rectangle", "Dikdörtgen oda", "Rectangular room", rectangle),
                Way("L", "l-shape", "L şeklinde oda", "L-shaped room", l),
                Way("Hall", "rectangle", "Oda, 500 × 300 cm", "Room, 500 × 300 cm", hall),
                Way("T", "t-shape", "T oda, 600 × 400 cm", "T-shaped, 600 × 400 cm", t),
                Way("Old", "undo", "Eski odaya dön", "Back to the old room", plan.ReturnToOldRoom).Keep(out var old),
            },
        };
        var content = new SceneObject("Content", new Column { Padding = 20, Spacing = 12 })
        {
            Children =
            {
                Ui.Label("Title", "", TextStyle.Heading).Says("Yeni oda", "New room"),
                Ui.Label("Line", "", colour: Palette.Ink2, lines: 0)
                    .Says(
                        "Duvarları kâğıda çizin. Ölçüleri biliyorsanız bir şekil seçin.",
                        "Draw the walls on the paper, or choose a shape if you know the sizes."
                    ),
                Ui.Gap(4),
                ways,
            },
        };
        first = new SceneObject("FirstPanel", new Image { Colour = Palette.Surface, Catches = true }, new ScrollView())
        {
            Children = { content },
        };
        Object = SidePanel.Make("RoomCreatePanel", [new PlanPanel(plan).Object, .. sizes, first]).Hidden();
        // Whoever has begun to draw needs no advice any more.
        plan.Changed += () => (first.Shown, old.Shown) = (first.Shown && plan.Walls.Count == 0, plan.HasOldRoom);
    }

    public SceneObject Object { get; }

    /// <summary>The page that says how a room can be made.</summary>
    public bool AtFirstPage
    {
        get => first.Shown;
        // Touches the page alone; whoever opens a size form must hide this page as well, as
        // OpenPage does.
        set => first.Shown = value;
    }
}
