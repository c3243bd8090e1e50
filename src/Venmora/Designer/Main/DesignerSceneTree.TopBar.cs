using Engine;

namespace Venmora.Designer;

sealed partial class DesignerSceneTree
{
    const float TopBarHeight = 52;

    SceneObject TopBar()
    {
        var switcher = Ui.Segments("SwitchDesignMode", chosen => modes.ChangeMode(chosen == 1), 1, "Plan", "3B");
        switcher.Rect.Free = true;
        switcher.Rect.Pin(0.5f, 0.5f);
        var bar = new SceneObject("TopBar", new Image { Colour = Palette.Surface, Catches = true }, new Row { Padding = (12, 0), Spacing = 8 })
        {
            Rect = { Height = TopBarHeight },
            Children =
            {
                Ui.IconButton("CloseDesigner", "back", "Projeye dön"),
                Ui.Label("ProjectName", "", TextStyle.Body.Strong).Keep(out Text projectName),
                Ui.Space(),
                new SceneObject("RoomPanel", new Row { Spacing = 8 })
                {
                    Children = { Closed("SaveRoomButtonTL"), Closed("UndoButton") }
                },
                switcher
            }
        };
        gui.ProjectNameText = projectName;
        bar.Rect.AnchorMin = new(0, 1);
        bar.Rect.AnchorMax = new(1, 1);
        bar.Rect.Pivot = new(0.5f, 1);
        return bar;
    }
}
