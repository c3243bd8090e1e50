using Engine;
using Venmora.Shell;

namespace Venmora.Designer;

sealed partial class DesignerSceneTree
{
    SceneObject Settings()
    {
        var panel = new SceneObject("SettingsPanel", new Image { Colour = Palette.Surface, Radius = 12, Elevation = 2, Catches = true },
            new Column { Padding = new Insets(16, 12, 16, 12), Spacing = 10 }, new ClosesOnEscape { Close = gui.CloseSettingsPanel })
        {
            Rect = { Width = 320 }
        };
        panel.With(
            Ui.Row("Head", 8, Ui.Label("Title", "", TextStyle.Heading).Says("Ayarlar", "Settings").Sized(grow: 1),
                Ui.IconButton("CloseSettings", "close", "", gui.CloseSettingsPanel, 32).Says("Kapat", "Close")),
            Line("Light", "light", "Işık", "Light", gui.OpenLightingPanel),
            Lighting(),
            Slide("Speed", "Ürün taşıma hızı", "Speed of moving products", 20, 120, 60, out var speed, out var speedText),
            Switch("Shadows", "Gölgeler", "Shadows", on: true, out var shadows),
            Switch("Collision", "Ürünler birbirine çarpar", "Products stop at each other", on: true, out var collision),
            Switch("Edges", "Kenar görünümü", "Edge view", on: false, out var edges),
            Switch("AllWalls", "Doku tüm duvarlara uygulanır", "Textures go to all walls", on: false, out var allWalls),
            Ui.Line(),
            Line("Language", "globe", "Dil", "Language", gui.OpenLanguagePanel),
            LanguageChoice(),
            Ui.Label("VersionText", "", TextStyle.Small, Palette.Ink3).Keep(out Text version));
        (gui.SettingsPanel, gui.VersionText, gui.MovementValue, gui.MovementSpeedSliderValue) = (panel, version, speed, speedText);
        (gui.ShadowToggle, gui.CollisionToggle, gui.WireFrameToggle, gui.ApplyAllWallsToggle) = (shadows, collision, edges, allWalls);
        speed.Changed += _ => gui.ChangeMovementSpeed();
        shadows.Changed += gui.ToggleShadow;
        collision.Changed += gui.ToggleCollision;
        edges.Changed += gui.ToggleWireFrame;
        allWalls.Changed += gui.ToggleApplyToAllWalls;
        panel.Rect.Pin(1, 1, -16, -60);
        return panel.Hidden();
    }

    SceneObject Lighting()
    {
        var panel = Ui.Column("LightingPanel", 8,
            Slide("FirstLight", "Gün ışığı", "Sunlight", 0, 1.5f, 0.5f, out var first, out var firstText),
            Slide("SecondLight", "Dolgu ışığı", "Fill light", 0, 1, 0.15f, out var second, out var secondText),
            Ui.Row("Foot", 8, Ui.Button("Usual", "", ButtonKind.Secondary, "refresh", gui.DefaultLightingSettings, Ui.Small).Says("Varsayılan ışık", "Usual light"),
                Ui.Space(), Ui.Button("CloseLight", "", ButtonKind.Quiet, clicked: gui.CloseLightingPanel, height: Ui.Small).Says("Tamam", "Done")));
        panel.Add(new Image { Colour = Palette.Ground, Radius = 8 });
        panel.Need<Column>().Padding = 12;
        (gui.LightingPanel, gui.LightValue1, gui.LightValue2, gui.FirstLightSliderValue, gui.SecondLightSliderValue) = (panel, first, second, firstText, secondText);
        first.Changed += _ => gui.ApplyLightingValues1();
        second.Changed += _ => gui.ApplyLightingValues2();
        return panel.Hidden();
    }

    SceneObject LanguageChoice()
    {
        var panel = Ui.Column("LanguagePanel", 8,
            Ui.Label("Text", "", colour: Palette.Ink2, lines: 0).Says("Dil seçimi programın başındadır. Kaydedilmemiş değişiklikler kaybolur.", "The language is chosen where the program begins. Unsaved changes are lost."),
            Ui.Row("Foot", 8, Ui.Button("Change", "", ButtonKind.Secondary, clicked: gui.OpenLanguageScene, height: Ui.Small).Says("Dil seçimine git", "Choose the language"),
                Ui.Space(), Ui.Button("CloseLanguage", "", ButtonKind.Quiet, clicked: gui.CloseLanguagePanel, height: Ui.Small).Says("Vazgeç", "Cancel")));
        panel.Add(new Image { Colour = Palette.Ground, Radius = 8 });
        panel.Need<Column>().Padding = 12;
        return gui.LanguagePanel = panel.Hidden();
    }

    static SceneObject Line(string name, string icon, string turkish, string english, Action open)
    {
        var button = new Button { Kind = ButtonKind.Row };
        button.Clicked += open;
        return new SceneObject(name, button, new Row { Padding = (8, 0), Spacing = 10 })
        {
            Rect = { Height = 32 },
            Children = { Ui.Icon(icon, 18, Palette.Ink2), Ui.Label("Text", "").Says(turkish, english).Sized(grow: 1), Ui.Icon("chevron-right", 16, Palette.Ink3) }
        };
    }

    static SceneObject Slide(string name, string turkish, string english, float least, float most, float usual, out Slider slider, out Text value)
    {
        slider = new Slider { Least = least, Most = most };
        slider.SetQuietly(usual);
        return Ui.Column(name, 2,
            Ui.Row("Head", 8, Ui.Label("Text", "").Says(turkish, english).Sized(grow: 1), Ui.Label("Value", $"{usual:0.00}", TextStyle.Body.Amount, Palette.Ink2).Keep(out value)),
            new SceneObject("Slider", slider));
    }

    static SceneObject Switch(string name, string turkish, string english, bool on, out Toggle toggle)
    {
        var mark = Ui.Toggle(name, ToggleKind.Switch, "", on: on).Keep(out toggle);
        return Ui.Row(name + "Row", 12, Ui.Label("Text", "").Says(turkish, english).Sized(grow: 1), mark);
    }
}
