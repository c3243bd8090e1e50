using Engine;
using Venmora.Backend;
using Venmora.Shell;

namespace Venmora.Designer;

/// <summary>
/// The designer's settings. Each control applies at once what it says; <see cref="OptionCache"/> keeps it for the next time.
/// </summary>
public sealed class SettingsPanel : Component
{
    readonly List<(Slider Slider, Text Text, Func<float, string> Words)> values = [];
    readonly EdgeView edgeView = new();
    readonly Place drawer;
    readonly SceneObject language,
        webSite;
    readonly Text languageName;
    readonly Image lightSwatch = new() { Radius = 4, Outline = Palette.Line };

    /// <param name="library">What can be set about the library.</param>
    internal SettingsPanel(Place drawer, RoomLight light, ProductCollisions collisions, Lens lens, SceneObject library)
    {
        (this.drawer, Light) = (drawer, light);
        var content = new SceneObject("Content", new Column { Padding = new Insets(16, 4, 16, 16), Spacing = 14 })
        {
            Children =
            {
                Ui.Label("Light", "", TextStyle.Body.Strong).Says("Işık", "Light"),
                Slide(
                    "FirstLight",
                    "Gün ışığı",
                    "Sunlight",
                    new Slider { Least = 0, Most = 1.5f },
                    RoomLight.UsualSun,
                    Share,
                    light.SetSun,
                    out var sun
                ),
                Slide(
                    "SecondLight",
                    "Dolgu ışığı",
                    "Fill light",
                    new Slider { Least = 0, Most = 1 },
                    RoomLight.UsualFill,
                    Share,
                    light.SetFill,
                    out var fill
                ),
                Line(
                    "LightColour",
                    "palette",
                    "Işığın rengi",
                    "Colour of the light",
                    () => ColourWanted?.Invoke(),
                    new SceneObject("Value", lightSwatch) { Rect = { Width = 28, Height = 20 } }
                ),
                Ui.Row(
                    "Usual",
                    0,
                    Ui.Button("UsualLight", "", ButtonKind.Secondary, "refresh", UseUsualLight, Ui.Small)
                        .Says("Varsayılan ışık", "Default light")
                ),
                Ui.Line(),
                Slide(
                    "FieldOfView",
                    "Görüş açısı",
                    "Field of view",
                    lens.Slider,
                    lens.Slider.Value,
                    degrees => $"{degrees:0}°",
                    _ => { },
                    out _
                ),
                Slide(
                    "Speed",
                    "Ürün taşıma hızı",
                    "Moving speed",
                    new Slider { Least = 20, Most = 120 },
                    60,
                    share => Share(share / 100),
                    ChangeMovementSpeed,
                    out var speed
                ),
                Ui.Line(),
                Switch("Shadows", "Gölgeler", "Shadows", on: true, ShowShadows, out var shadows),
                Switch("Collision", "Ürünler birbirine çarpar", "Products stop at each other", on: true, collisions.Set, out var collision),
                Switch("Edges", "Kenar görünümü", "Edge view", on: false, ShowEdges, out var edges),
                Switch("AllWalls", "Doku tüm duvarlara uygulanır", "Textures go to all walls", on: false, _ => { }, out var allWalls),
                Ui.Line(),
                library,
                Ui.Line(),
                Line(
                        "Language",
                        "globe",
                        "Dil",
                        "Language",
                        OpenLanguagePanel,
                        Ui.Label("Value", "", colour: Palette.Ink2).Keep(out languageName)
                    )
                    .Keep(out language),
                Line(
                        "WebSite",
                        "external",
                        "Web sitesi",
                        "Web site",
                        () => Object.World!.Find<GUIScript>("SCRIPTS")!.PlayVideo(),
                        new SceneObject("Value")
                    )
                    .Keep(out webSite),
                Ui.Row(
                    "Version",
                    0,
                    Ui.Row(
                            "Line",
                            4,
                            Ui.Label("Label", "", TextStyle.Small, Palette.Ink3).Says("Sürüm", "Version"),
                            Ui.Label("VersionText", "", TextStyle.Small, Palette.Ink3).Keep(out Text version)
                        )
                        .Keep(out var versionLine)
                ),
            },
        };
        versionLine.Rect.FixedDirection = true;
        _ = new SceneObject("SettingsPanel", this, new Column())
        {
            Children =
            {
                DrawerHead.Make("Ayarlar", "Settings", Close),
                new SceneObject("View", new ScrollView()) { Rect = { Grow = 1, MinHeight = 40 }, Children = { content } },
            },
        }.Filling();
        Tool = Ui.IconButton("Settings", "settings", "", Toggle).Says("Ayarlar", "Settings").Keep(out Button tool);
        drawer.Changed += () => tool.Active = drawer.Content == Object;
        (Sun, Fill, Speed, Version) = (sun, fill, speed, version);
        (Shadows, Collision, Edges, AllWalls) = (shadows, collision, edges, allWalls);
    }

    /// <summary>Opens the panel, and closes it.</summary>
    public SceneObject Tool { get; }

    public RoomLight Light { get; }

    /// <summary>Raised when the user wants to choose the light's colour.</summary>
    public event Action? ColourWanted;

    public Slider Sun { get; }
    public Slider Fill { get; }
    public Slider Speed { get; }
    public Toggle Shadows { get; }
    public Toggle Collision { get; }
    public Toggle Edges { get; }
    public Toggle AllWalls { get; }
    public Text Version { get; }

    static List<SceneObject> Products => World.Current.Tagged("SceneObject");

    protected override void OnEnabled()
    {
        Translation.Changed += TellValues;
        TellValues();
    }

    protected override void OnDisabled() => Translation.Changed -= TellValues;

    public void Open() => drawer.Open(Object, Close);

    public void Close() => drawer.Close(Object);

    void Toggle()
    {
        if (drawer.Content == Object)
            Close();
        else
            Open();
    }

    /// <summary>The light of a friendly afternoon.</summary>
    public void UseUsualLight()
    {
        Light.UseUsualColour();
        lightSwatch.Colour = Light.Colour;
        (Sun.Value, Fill.Value) = (RoomLight.UsualSun, RoomLight.UsualFill);
    }

    public void TellValues()
    {
        foreach (var (slider, text, words) in values)
            text.Content = words(slider.Value);
        lightSwatch.Colour = Light.Colour;
        webSite.Shown = WebView.CompanyPage is not null;
        languageName.Content = SalesLanguages.All.FirstOrDefault(known => known.Code == PreferenceStore.GetString("Language")).Name ?? "";
    }

    static string Share(float share) => Texts.Of($"%{share * 100:0}", $"{share * 100:0}%");

    /// <summary>Changes every text where it stands; the room stays.</summary>
    public void OpenLanguagePanel()
    {
        Open();
        Object.World!.Interface.OpenMenu(
            language,
            [
                .. SalesLanguages.All.Select(known => new MenuItem(known.Name, () => Translation.Choose(known.Code))
                {
                    Chosen = known.Code == PreferenceStore.GetString("Language"),
                }),
            ]
        );
    }

    public void ChangeMovementSpeed(float speed)
    {
        foreach (var product in Products)
            if (product.Get<TBDragToMove>() is { } drag)
                drag.MovementSpeed = speed;
    }

    /// <summary>Shadows would lie over the edges; without these they are as the user wants them.</summary>
    public void ShowShadows(bool on)
    {
        foreach (var product in Products)
            GUIScript.ShowShadow(product, on && !Edges.On);
    }

    public void ShowEdges(bool on)
    {
        ShowShadows(Shadows.On);
        edgeView.Set(on, Camera.Main!, Products);
    }

    SceneObject Slide(
        string name,
        string turkish,
        string english,
        Slider slider,
        float usual,
        Func<float, string> words,
        Action<float> apply,
        out Slider made
    )
    {
        made = slider;
        slider.SetQuietly(usual);
        var value = Ui.Label("Value", "", TextStyle.Body.Amount, Palette.Ink2).Keep(out Text text);
        values.Add((slider, text, words));
        slider.Changed += now => text.Content = words(now);
        slider.Changed += apply;
        var head = Ui.Row("Head", 8, Ui.Label("Text", "").Says(turkish, english).Sized(grow: 1), value);
        return Ui.Column(name, 2, head, new SceneObject("Slider", slider));
    }

    static SceneObject Switch(string name, string turkish, string english, bool on, Action<bool> apply, out Toggle toggle)
    {
        var mark = Ui.Toggle(name, ToggleKind.Switch, "", on: on).Keep(out toggle);
        toggle.Changed += apply;
        return Ui.Row(name + "Row", 12, Ui.Label("Text", "").Says(turkish, english).Sized(grow: 1), mark);
    }

    /// <summary>A line that opens something, with what is chosen there now.</summary>
    internal static SceneObject Line(string name, string icon, string turkish, string english, Action open, SceneObject value)
    {
        var button = new Button { Kind = ButtonKind.Row };
        button.Clicked += open;
        return new SceneObject(name, button, new Row { Padding = (8, 0), Spacing = 10 })
        {
            Rect = { Height = 36 },
            Children =
            {
                Ui.Icon(icon, 18, Palette.Ink2),
                Ui.Label("Text", "").Says(turkish, english).Sized(grow: 1),
                value,
                Ui.Icon("chevron-right", 16, Palette.Ink3),
            },
        };
    }
}
