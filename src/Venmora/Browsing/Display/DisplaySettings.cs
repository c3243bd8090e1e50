/*
 * Builds the settings panel at the side of the window and passes each change on at once. Open
 * closes an earlier panel, makes a new one and puts it in the interface's overlay; it goes again
 * through Close or when a scene is loaded. Camera speeds are kept as preferences through
 * CameraSpeeds, whereas light, smoothness, relief and sharpness are written straight to the
 * ProductStage and the number of samples to the world's drawing quality. Without a product on the
 * stage only the camera speeds and the switch for the web are offered. Slide ties each slider to
 * its number and its handler.
 */
using System.Numerics;
using Engine;
using Venmora.Shell;

namespace Venmora.Browsing;

/// <summary>
/// "SettingsPanel": how products are shown, from every place of the catalogue. It lies at the side, so that the product on the stage can be
/// seen while it changes.
/// </summary>
public sealed class DisplaySettings : Component
{
    /// <summary>
    /// Nothing here clears it when the panel is destroyed, so read it through Current and not
    /// directly.
    /// </summary>
    static DisplaySettings? current;

    /// <summary>
    /// Null when the panel was opened without a product on view. The handlers below then leave the
    /// stage alone.
    /// </summary>
    readonly ProductStage? stage;
    readonly Text samples;

    DisplaySettings(ProductStage? stage)
    {
        this.stage = stage;
        var content = new SceneObject("Content", new Column { Padding = new Insets(20, 12, 20, 20), Spacing = 12 })
        {
            Children =
            {
                Heading("Kamera", "Camera"),
                Slide(
                    "ZoomSpeed",
                    "Yakınlaşma hızı",
                    "Speed of zooming",
                    "0",
                    Speed(CameraSpeeds.ZoomKey, CameraSpeeds.UsualZoom),
                    ChangeSmoothZoomSpeed,
                    out var zoom
                ),
                Slide(
                    "OrbitSpeed",
                    "Dönme hızı",
                    "Speed of turning",
                    "0",
                    Speed(CameraSpeeds.OrbitKey, CameraSpeeds.UsualOrbit),
                    ChangeSmoothOrbitSpeed,
                    out var orbit
                ),
                Ui.Line(),
                Ui.Row(
                    "Mode",
                    12,
                    Ui.Label("Text", "", lines: 0).Says("Web'de 3B'yi sormadan aç", "Open 3D on the web without asking").Sized(grow: 1),
                    Ui.Toggle("ModeSelectionToggle", ToggleKind.Switch, "", on: QualityMode.IsAccepted).Keep(out Toggle mode)
                ),
            },
        };
        mode.Changed += QualityMode.Keep;
        (SmoothZoomSpeed, SmoothOrbitSpeed) = (zoom, orbit);
        // Built even without a stage, because the slider properties and samples get their values
        // here and TellSamples writes to samples in any case. Without a stage the controls are
        // just not added to the content.
        SceneObject[] look =
        [
            Ui.Line(),
            Heading("Sahnedeki ürün", "The product on the stage"),
            Slide("Lighting", "Işık", "Light", "0.00", new Slider { Most = 2 }.At(stage?.Light), ChangeLightings, out var lighting),
            Slide(
                "Smoothness",
                "Parlaklık",
                "Smoothness",
                "0.00",
                new Slider { Most = 2 }.At(stage?.Smoothness),
                ChangeSmoothness,
                out var smoothness
            ),
            Slide(
                "NormalMap",
                "Doku derinliği",
                "Depth of the relief",
                "0.00",
                new Slider { Most = 3 }.At(stage?.Relief),
                ChangeNormalMap,
                out var relief
            ),
            Slide("Sharpness", "Keskinlik", "Sharpness", "0.00", new Slider().At(stage?.Sharpness), ChangeSharpness, out var sharpness),
            Ui.Row(
                "AntiAliasing",
                4,
                Ui.Label("Text", "").Says("Kenar yumuşatma", "Smooth edges").Sized(grow: 1),
                Ui.IconButton("Less", "minus", "", DecAntiAliasing).Says("Daha az", "Less"),
                Ui.Label("Value", "", TextStyle.Body.Amount, align: TextAlign.Centre).Sized(width: 24).Keep(out samples),
                Ui.IconButton("More", "plus", "", IncAntiAliasing).Says("Daha çok", "More")
            ),
        ];
        (Lighting, Smoothness, NormalMap, Sharpness) = (lighting, smoothness, relief, sharpness);
        if (stage is not null)
            content.With(look);
        var head = new SceneObject("Head", new Row { Padding = new Insets(0, 0, -8, 0), Spacing = 8 })
        {
            Children =
            {
                Ui.Label("Title", "", TextStyle.Heading).Says("Görünüm ayarları", "Display settings").Sized(grow: 1),
                Ui.IconButton("Close", "close", "", Close).Says("Kapat", "Close"),
            },
        };
        content.Children.Add(head);
        // The head is added last and moved to the front, so that it stands above the settings.
        head.Index = 0;
        var panel = new SceneObject(
            "Panel",
            new Image
            {
                Colour = Palette.Surface,
                Outline = Palette.Line,
                Radius = 16,
                Elevation = 3,
                Catches = true,
            },
            new ScrollView()
        )
        {
            Rect = { Width = 360 },
            Children = { content },
        };
        var around = new Insets(16, 80, 16, 16);
        // As high as its content, and where the window is too low for all that belongs to the stage, as high as the window.
        Group place = stage is null ? new Column { Padding = around } : new Middle { Padding = around };
        // Attaching this component here gives it its Object, which Open needs right after the
        // constructor.
        _ = new SceneObject("SettingsPanel", this, place, new ClosesOnEscape { Close = Close }, new AdjustScreen { Arrange = Arrange })
        {
            Children = { panel },
        };
    }

    /// <summary>Beside the stage, or below it.</summary>
    void Arrange(WindowShape shape)
    {
        // Fill comes first, because the lines below replace part of what it sets. The anchors then
        // hold the panel to the right edge, over the full height or, with a stage in a tall
        // window, over half of it.
        Object.Rect.Fill();
        Object.Rect.AnchorMin = Vector2.UnitX;
        Object.Rect.AnchorMax = new Vector2(1, stage is not null && shape == WindowShape.Tall ? 0.5f : 1);
        Object.Rect.Pivot = new Vector2(1, 0.5f);
        // The panel's 360 and the 16 on either side.
        Object.Rect.Width = 392;
    }

    /// <summary>The open panel.</summary>
    public static DisplaySettings? Current => current.OrNone();

    public Slider SmoothZoomSpeed { get; }
    public Slider SmoothOrbitSpeed { get; }
    public Slider Lighting { get; }
    public Slider Smoothness { get; }
    public Slider NormalMap { get; }
    public Slider Sharpness { get; }

    /// <param name="stage">With a product on it, whose look can be changed too.</param>
    internal static void Open(Interface ui, ProductStage? stage = null)
    {
        // Keeps it to one panel at a time; it must come before current is replaced, or the earlier
        // panel could no longer be reached.
        Close();
        // A stage whose model is hidden counts as no stage, since there is no look to change.
        current = new DisplaySettings(stage is { Model.Shown: true } ? stage : null);
        ui.Overlay.Children.Add(current.Object.FadingIn());
        // The number comes from Object.World, so it can't be written in the constructor, before
        // the panel has been put into the interface.
        current.TellSamples();
        // Whoever came by keyboard goes on in here.
        if (ui.ShowsFocus)
            ui.Focus = current.SmoothZoomSpeed.Object;
    }

    /// <summary>
    /// Does nothing when no panel is open.
    /// </summary>
    public static void Close() => Current?.Object.Destroy();

    /// <summary>
    /// The panel lies in the overlay and holds a stage from the place that opened it, so it must
    /// not stay when another scene is loaded. OnDestroyed takes the handler off again.
    /// </summary>
    protected override void OnCreated() => Object.World!.SceneLoaded += Leave;

    protected override void OnDestroyed() => Object.World!.SceneLoaded -= Leave;

    void Leave(string scene) => Object.Destroy();

    /// <summary>
    /// Starts at the speed that the user chose, or at the usual one if none is kept.
    /// </summary>
    static Slider Speed(string key, float usual) =>
        new Slider
        {
            Least = 1,
            Most = 20,
            WholeNumbers = true,
        }.At(CameraSpeeds.Kept(key) ?? usual);

    /// <summary>Shows how the product looks that is on the stage now.</summary>
    internal void ShowLook()
    {
        // All three values are read from the stage before the first slider is set. They are set
        // through Value and not quietly, because the number beside a slider is written by its
        // Changed handler. Sharpness is left as it is.
        if (stage is not null)
            (Lighting.Value, Smoothness.Value, NormalMap.Value) = (stage.Light, stage.Smoothness, stage.Relief);
    }

    public void ChangeSmoothZoomSpeed() => ChangeSpeed(CameraSpeeds.ZoomKey, SmoothZoomSpeed);

    public void ChangeSmoothOrbitSpeed() => ChangeSpeed(CameraSpeeds.OrbitKey, SmoothOrbitSpeed);

    void ChangeSpeed(string key, Slider slider)
    {
        // Has to be kept first: Apply takes the speeds from the preferences and not from the
        // slider. Without a stage the speed is only kept.
        CameraSpeeds.Keep(key, slider.Value);
        if (stage is not null)
            CameraSpeeds.Apply(stage.Orbit);
    }

    /// <summary>
    /// Without a stage this and the three handlers below do nothing.
    /// </summary>
    public void ChangeLightings() => stage?.Light = Lighting.Value;

    public void ChangeSmoothness() => stage?.Smoothness = Smoothness.Value;

    public void ChangeNormalMap() => stage?.Relief = NormalMap.Value;

    public void ChangeSharpness() => stage?.Sharpness = Sharpness.Value;

    /// <summary>0, 2, 4, 8, and from there to the other end.</summary>
    public void IncAntiAliasing() =>
        SetSamples(
            Quality.Multisampling switch
            {
                0 => 2,
                8 => 0,
                var now => now * 2,
            }
        );

    /// <summary>
    /// The same round backwards: 8, 4, 2, 0, and then 8 again.
    /// </summary>
    public void DecAntiAliasing() =>
        SetSamples(
            Quality.Multisampling switch
            {
                0 => 8,
                2 => 0,
                var now => now / 2,
            }
        );

    /// <summary>
    /// Belongs to the world and not to the stage, so the number of samples isn't tied to the
    /// product on view.
    /// </summary>
    DrawingQuality Quality => Object.World!.Quality;

    void SetSamples(int count)
    {
        Quality.Multisampling = count;
        TellSamples();
    }

    void TellSamples() => samples.Content = $"{Quality.Multisampling}";

    static SceneObject Heading(string turkish, string english) => Ui.Label("Heading", "", TextStyle.Body.Strong).Says(turkish, english);

    /// <summary>
    /// The slider must have its starting value already, since the first number is read from it
    /// here; with the format "0.00" a value of 1.256 shows as 1.26. On a change the number is
    /// written first and the handler called after it. The slider is handed back through made, for
    /// the property that the handler reads.
    /// </summary>
    static SceneObject Slide(string name, string turkish, string english, string format, Slider slider, Action changed, out Slider made)
    {
        made = slider;
        var value = Ui.Label("Value", slider.Value.ToString(format), TextStyle.Body.Amount, Palette.Ink2).Keep(out Text text);
        slider.Changed += now =>
        {
            text.Content = now.ToString(format);
            changed();
        };
        return Ui.Column(
            name,
            2,
            Ui.Row("Head", 8, Ui.Label("Text", "").Says(turkish, english).Sized(grow: 1), value),
            new SceneObject("Slider", slider)
        );
    }
}

/// <summary>
/// Gives a slider its starting value within the expression that makes it.
/// </summary>
static class SliderStart
{
    public static Slider At(this Slider slider, float? value)
    {
        // Set quietly, so that giving the starting value isn't taken for a change by the user.
        // Null, as from an absent stage, becomes 0.
        slider.SetQuietly(value ?? 0);
        return slider;
    }
}
