using Engine;
using Venmora.Designer.Measure;
using Venmora.Shell;

namespace Venmora.Designer;

sealed partial class DesignerSceneTree
{
    /// <summary>What floats over the room in 3D: the room's tools, those of the selected product, and the views.</summary>
    SceneObject RoomTools()
    {
        var tools = new SceneObject("RoomTools").With(
            Closed("ObjectTools",
                Closed("SizeWidthChangeButton"), Closed("SizeHeightChangeButton"), Closed("CopyButton 1"), Closed("MirrorButton 1"),
                Closed("GroupingButton"), Closed("RotateLeft90Button"), Closed("RotateRight90Button"), Closed("DeleteObjectButton")),
            Closed("SHButton"),
            Closed("ShowAndHidePanel", Closed("ContentPanel", Closed("ContentPanelScrollRect"))),
            Closed("BumpValue"),
            RoomBar(), Views(), Zooming(), WalkingStick(), MovingHint());
        modes.Mode3DObjects.Add(tools);
        return tools.Hidden();
    }

    SceneObject RoomBar()
    {
        var bar = ToolBar("RoomBar", upright: true,
            Ui.IconButton("WallMovementButton", "move", "", gui.Activate3DWallMovement).Says("Duvar taşı", "Move walls").Keep(out Button move),
            Ui.IconButton("Lighting", "light", "", gui.Settings.ToggleLight).Says("Işık", "Light"));
        gui.WallMovementButton = move;
        bar.Rect.Pin(0, 1, 16, -16);
        return bar;
    }

    SceneObject Views()
    {
        var usual = Ui.IconButton("ResetViewButton", "cube", "", gui.ShowUsualView).Says("Odanın görünümü", "View of the room");
        var above = Ui.IconButton("TopViewButton", "view-top", "", gui.ShowFromAbove).Says("Üstten", "From above");
        var front = Ui.IconButton("FrontViewButton", "view-front", "", gui.ShowFromFront).Says("Önden", "From the front");
        var walk = Ui.IconButton("WalkButton", "walk", "", gui.FreeCameraModeActivate).Says("Odada dolaş", "Walk through the room").Keep(out Button walkButton);
        var hide = Ui.IconButton("HideWallsButton", "eye-off", "", gui.HideWalls).Says("Duvarları gizle", "Hide the walls").Keep(out Button hideButton);
        (gui.WalkButton, gui.HideWallsButton) = (walkButton, hideButton);
        var bar = ToolBar("Views", upright: false, usual, above, front, walk, hide);
        gui.HiddenWhileWallsMove.AddRange([bar, switcher]);
        bar.Rect.Pin(0, 0, 16, 16);
        return bar;
    }

    SceneObject Zooming()
    {
        SceneObject Hold(string name, string icon, Action way)
        {
            var button = Ui.IconButton(name, icon, "");
            button.Add(new PointerHandlers
            {
                Entries =
                {
                    (PointerKind.Press, _ => { way(); gui.ZoomOK(); }),
                    (PointerKind.Release, _ => gui.ZoomNotOK())
                }
            });
            return button;
        }
        var lens = new Slider { Least = 30, Most = 90 };
        lens.SetQuietly(60);
        gui.zoomSlider = orbit.zoomSlider = lens;
        var bar = ToolBar("Zoom", upright: false,
            new SceneObject("Lens", new Row { Padding = (8, 0) })
            {
                Children = { new SceneObject("FieldOfView", lens, new Tooltip()) { Rect = { Width = 96 } }.Says("Görüş açısı", "Field of view") }
            },
            Hold("ZoomOut", "minus", gui.ZoomOut).Says("Uzaklaş", "Farther"), Hold("ZoomIn", "plus", gui.ZoomIn).Says("Yaklaş", "Closer"),
            Ui.IconButton("FitRoom", "fit", "", gui.ShowUsualView).Says("Odayı sığdır", "Fit the room"));
        bar.Rect.Pin(1, 0, -16, 16);
        gui.HiddenWhileWallsMove.Add(bar);
        return gui.ZoomBar = bar;
    }

    SceneObject WalkingStick()
    {
        var stick = new SceneObject("WalkMovementStick", new WalkStick { Walker = walker }) { Rect = { Width = 112, Height = 112 } }.Hidden();
        stick.Rect.Pin(0.5f, 0, 0, 24);
        return gui.WalkMovementStick = stick;
    }

    SceneObject MovingHint()
    {
        var done = Ui.Button("Done", "", ButtonKind.Primary, "check", gui.Activate3DWallMovement).Says("Tamam", "Done");
        var hint = new SceneObject("MovingHint", new Image { Colour = Palette.Surface, Radius = 12, Elevation = 2, Catches = true }, new Row { Padding = new Insets(16, 8, 8, 8), Spacing = 16 })
        {
            Children = { Ui.Label("Line", "").Says("Bir duvarı tutup çekin.", "Take hold of a wall and pull."), done }
        }.Hidden();
        hint.Rect.Pin(0.5f, 0, 0, 24);
        gui.MovingHint = hint;
        return hint;
    }
}
