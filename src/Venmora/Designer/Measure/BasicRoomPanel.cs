/*
 * Builds the side panel from which a user without free plans picks a room. Two buttons put up a
 * ready shape at once, a third opens the form for typed sizes, and the last enters the room
 * through the plan. It keeps no state: the buttons hold on to the plan and templates given to
 * Make.
 */
using Engine;
using Venmora.RoomPlan;
using Venmora.Shell;

namespace Venmora.Designer.Measure;

/// <summary>The designer without free plans begins with a square room; other shapes and sizes take its place.</summary>
static class BasicRoomPanel
{
    public static SceneObject Make(AppBuilder plan, ScaleChange templates)
    {
        // The button's own text stays empty because Says supplies it in both languages.
        static SceneObject Shape(string name, string icon, string turkish, string english, Action make) =>
            Ui.Button(name, "", ButtonKind.Secondary, icon, make, Ui.Large).Says(turkish, english);
        // The panel is returned hidden, so the caller has to show it.
        return SidePanel
            .Make(
                "RoomCreatePanelBasic",
                new SceneObject("Page", new Column { Padding = 20, Spacing = 12 })
                {
                    Children =
                    {
                        Ui.Label("Title", "", TextStyle.Heading).Says("Odanın şekli", "Shape of the room"),
                        Shape("Square", "rectangle", "Kare, 400 × 400 cm", "Square, 400 × 400 cm", templates.ChangeKareOdaPanel_Basic),
                        Shape("L", "l-shape", "L, 400 × 400 cm", "L, 400 × 400 cm", templates.ChangeLOdaPanel_Basic),
                        Shape("Sizes", "ruler", "Ölçüleri yaz", "Type the sizes", templates.OpenRectengularRoomPanel),
                        Ui.Label("Line", "", colour: Palette.Ink2, lines: 0)
                            .Says("Duvarları çekerek ölçüleri değiştirin.", "Pull the walls to change the sizes."),
                        Ui.Button("Open", "", ButtonKind.Primary, "cube", plan.EnterRoom, Ui.Large)
                            .Says("3B odayı aç", "Open the room in 3D"),
                    },
                }
            )
            .Hidden();
    }
}
