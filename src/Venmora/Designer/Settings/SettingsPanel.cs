using System.Globalization;
using Engine;
using Venmora.Shell;

namespace Venmora.Designer;

/// <summary>The designer's settings. Each control applies at once what it says; <see cref="OptionCache"/> keeps it for the next time.</summary>
public sealed class SettingsPanel : Component
{
    readonly List<(Slider Slider, Text Text)> values = [];
    readonly EdgeView edgeView = new();

    internal SettingsPanel(RoomLight light, ProductCollisions collisions)
    {
        Light = light;
        Lighting = Section("LightingPanel",
            Slide("FirstLight", "Gün ışığı", "Sunlight", 0, 1.5f, RoomLight.UsualSun, light.SetSun, out var sun),
            Slide("SecondLight", "Dolgu ışığı", "Fill light", 0, 1, RoomLight.UsualFill, light.SetFill, out var fill),
            Ui.Row("Foot", 8,
                Ui.Button("Usual", "", ButtonKind.Secondary, "refresh", UseUsualLight, Ui.Small).Says("Varsayılan ışık", "Usual light"),
                Ui.Space(),
                Ui.Button("CloseLight", "", ButtonKind.Quiet, clicked: () => Lighting!.Shown = false, height: Ui.Small).Says("Tamam", "Done")));
        Languages = Section("LanguagePanel",
            Ui.Label("Text", "", colour: Palette.Ink2, lines: 0).Says(
                "Dil seçimi programın başındadır. Kaydedilmemiş değişiklikler kaybolur.",
                "The language is chosen where the program begins. Unsaved changes are lost."),
            Ui.Row("Foot", 8,
                Ui.Button("Change", "", clicked: ChooseLanguage, height: Ui.Small).Says("Dil seçimine git", "Choose the language"),
                Ui.Space(),
                Ui.Button("CloseLanguage", "", ButtonKind.Quiet, clicked: () => Languages!.Shown = false, height: Ui.Small)
                    .Says("Vazgeç", "Cancel")));
        _ = new SceneObject("SettingsPanel", this, new Image { Colour = Palette.Surface, Radius = 12, Elevation = 2, Catches = true },
            new Column { Padding = new Insets(16, 12, 16, 12), Spacing = 10 }, new ClosesOnEscape { Close = Close })
        {
            Rect = { Width = 320 },
            Children =
            {
                Ui.Row("Head", 8, Ui.Label("Title", "", TextStyle.Heading).Says("Ayarlar", "Settings").Sized(grow: 1),
                    Ui.IconButton("CloseSettings", "close", "", Close, 32).Says("Kapat", "Close")),
                Line("Light", "light", "Işık", "Light", () => Lighting.Shown = true),
                Lighting,
                Slide("Speed", "Ürün taşıma hızı", "Speed of moving products", 20, 120, 60, SetSpeed, out var speed),
                Switch("Shadows", "Gölgeler", "Shadows", on: true, ShowShadows, out var shadows),
                Switch("Collision", "Ürünler birbirine çarpar", "Products stop at each other", on: true, collisions.Set, out var collision),
                Switch("Edges", "Kenar görünümü", "Edge view", on: false, ShowEdges, out var edges),
                Switch("AllWalls", "Doku tüm duvarlara uygulanır", "Textures go to all walls", on: false, _ => { }, out var allWalls),
                Ui.Line(),
                Line("Language", "globe", "Dil", "Language", () => Languages.Shown = true),
                Languages,
                Ui.Label("VersionText", "", TextStyle.Small, Palette.Ink3).Keep(out Text version)
            }
        }.Hidden();
        Object.Rect.Pin(1, 1, -16, -60);
        (Sun, Fill, Speed, Version) = (sun, fill, speed, version);
        (Shadows, Collision, Edges, AllWalls) = (shadows, collision, edges, allWalls);
        TellValues();
    }

    public RoomLight Light { get; }

    /// <summary>The two parts that fold out.</summary>
    public SceneObject Lighting { get; }
    public SceneObject Languages { get; }

    public Slider Sun { get; }
    public Slider Fill { get; }
    public Slider Speed { get; }
    public Toggle Shadows { get; }
    public Toggle Collision { get; }
    public Toggle Edges { get; }
    public Toggle AllWalls { get; }
    public Text Version { get; }

    static List<SceneObject> Products => World.Current.Tagged("SceneObject");

    public void Open(bool light = false) => (Object.Shown, Lighting.Shown, Languages.Shown) = (true, light, false);
    public void Close() => Object.Shown = false;

    public void ToggleLight()
    {
        if (Object.Shown && Lighting.Shown) Close();
        else Open(light: true);
    }

    /// <summary>The light of a friendly afternoon.</summary>
    public void UseUsualLight()
    {
        Light.UseUsualColour();
        (Sun.Value, Fill.Value) = (RoomLight.UsualSun, RoomLight.UsualFill);
    }

    public void TellValues()
    {
        foreach (var (slider, text) in values) text.Content = slider.Value.ToString("0.00", CultureInfo.CurrentCulture);
    }

    public void ChooseLanguage()
    {
        PreferenceStore.Flush();
        World.Current.OpenScene(0);
    }

    public void SetSpeed(float speed)
    {
        foreach (var product in Products)
            if (product.Get<TBDragToMove>() is { } drag) drag.MovementSpeed = speed;
    }

    public void ShowShadows(bool on)
    {
        foreach (var product in Products) GUIScript.ShowShadow(product, on);
    }

    public void ShowEdges(bool on)
    {
        Shadows.On = !on;
        edgeView.Set(on, Camera.Main!, Products);
    }

    SceneObject Slide(
        string name, string turkish, string english, float least, float most, float usual, Action<float> apply, out Slider slider)
    {
        slider = new Slider { Least = least, Most = most };
        slider.SetQuietly(usual);
        slider.Changed += _ => TellValues();
        slider.Changed += apply;
        var value = Ui.Label("Value", "", TextStyle.Body.Amount, Palette.Ink2).Keep(out Text text);
        values.Add((slider, text));
        var head = Ui.Row("Head", 8, Ui.Label("Text", "").Says(turkish, english).Sized(grow: 1), value);
        return Ui.Column(name, 2, head, new SceneObject("Slider", slider));
    }

    static SceneObject Switch(string name, string turkish, string english, bool on, Action<bool> apply, out Toggle toggle)
    {
        var mark = Ui.Toggle(name, ToggleKind.Switch, "", on: on).Keep(out toggle);
        toggle.Changed += apply;
        return Ui.Row(name + "Row", 12, Ui.Label("Text", "").Says(turkish, english).Sized(grow: 1), mark);
    }

    static SceneObject Section(string name, params ReadOnlySpan<SceneObject> content) =>
        new SceneObject(name, new Image { Colour = Palette.Ground, Radius = 8 }, new Column { Padding = 12, Spacing = 8 })
            .With(content).Hidden();

    static SceneObject Line(string name, string icon, string turkish, string english, Action open)
    {
        var button = new Button { Kind = ButtonKind.Row };
        button.Clicked += open;
        return new SceneObject(name, button, new Row { Padding = (8, 0), Spacing = 10 })
        {
            Rect = { Height = 32 },
            Children =
            {
                Ui.Icon(icon, 18, Palette.Ink2), Ui.Label("Text", "").Says(turkish, english).Sized(grow: 1),
                Ui.Icon("chevron-right", 16, Palette.Ink3)
            }
        };
    }
}
