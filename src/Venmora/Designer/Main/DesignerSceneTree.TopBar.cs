using Engine;
using Venmora.Shell;

namespace Venmora.Designer;

sealed partial class DesignerSceneTree
{
    SceneObject TopBar()
    {
        switcher.Rect.Free = true;
        switcher.Rect.Pin(0.5f, 0.5f);
        foreach (var (part, icon) in switcher.Children.Zip((string[])["plan", "cube"]))
        {
            part.Children.Add(Ui.Icon(icon, 18));
            part.Children[^1].Index = 0;
        }
        switcher.Children[1].Says("3B", "3D");
        var area = Ui.Label("RoomArea", "", TextStyle.Compact.Amount, Palette.Ink2).Keep(out Text areaText);
        kitchen.odaMetrajText = areaText;
        modes.Mode3DObjects.Add(area.Hidden());
        var bar = new SceneObject("TopBar", new Image { Colour = Palette.Surface, Catches = true }, new Row { Padding = (12, 0), Spacing = 8 })
        {
            Children =
            {
                Ui.IconButton("CloseDesigner", "back", "", gui.AskToLeave).Says("Projelere dön", "Back to the projects"),
                Ui.Label("ProjectName", "", colour: Palette.Ink2).Keep(out Text projectName), Ui.Label("Slash", "/", colour: Palette.Ink3).Keep(out Text slash),
                Ui.Label("RoomName", "", TextStyle.Body.Strong).Keep(out Text roomName), area,
                Ui.Space(),
                new SceneObject("RoomPanel", new Row { Spacing = 8 })
                {
                    Children = { Closed("UndoButton"), Closed("SaveRoomButtonTL"), Ui.IconButton("Settings", "settings", "", () => gui.Settings.Open()).Says("Ayarlar", "Settings") }
                },
                switcher
            }
        };
        (gui.ProjectNameText, gui.RoomNameText) = (projectName, roomName);
        bar.Add(new NamesPlace { Project = projectName, Slash = slash, Room = roomName });
        (bar.Rect.AnchorMin, bar.Rect.AnchorMax, bar.Rect.Pivot) = (new(0, 1), new(1, 1), new(0.5f, 1));
        var edge = new SceneObject("Edge", new Image { Colour = Palette.Line }) { Rect = { Free = true, AnchorMin = new(0, 0), AnchorMax = new(1, 0), Pivot = new(0.5f, 0), Height = 1 } };
        return bar.With(edge);
    }

    /// <summary>Names that are missing leave no gap.</summary>
    sealed class NamesPlace : Component, ILateUpdate
    {
        public required Text Project { get; init; }
        public required Text Slash { get; init; }
        public required Text Room { get; init; }

        void ILateUpdate.LateUpdate()
        {
            Project.Object.Shown = Project.Content.Length > 0;
            Room.Object.Shown = Room.Content.Length > 0;
            Slash.Object.Shown = Project.Object.Shown && Room.Object.Shown;
        }
    }
}
