using Engine;
using Venmora.Shell;

namespace Venmora.Designer;

sealed partial class DesignerSceneTree
{
    /// <summary>The designer without free plans begins with a square room, which can be replaced by an L.</summary>
    SceneObject BasicPanel()
    {
        var page = new SceneObject("Page", new Column { Padding = 20, Spacing = 12 })
        {
            Children =
            {
                Ui.Label("Title", "", TextStyle.Heading).Says("Odanın şekli", "Shape of the room"),
                Ui.Button("Square", "", ButtonKind.Secondary, "rectangle", templates.ChangeKareOdaPanel_Basic, Ui.Large).Says("Kare, 400 × 400 cm", "Square, 400 × 400 cm"),
                Ui.Button("L", "", ButtonKind.Secondary, "l-shape", templates.ChangeLOdaPanel_Basic, Ui.Large).Says("L şeklinde", "L-shaped"),
                Ui.Label("Line", "", colour: Palette.Ink2, lines: 0).Says("Duvarları çekerek ölçüleri değiştirin.", "Pull the walls to change the sizes."),
                Ui.Button("Open", "", ButtonKind.Primary, "cube", () => Switch(1), Ui.Large).Says("3B odayı aç", "Open the room in 3D")
            }
        };
        return layouts.roomCreatePanel_Basic = Side("RoomCreatePanelBasic", page).Hidden();
    }
}
