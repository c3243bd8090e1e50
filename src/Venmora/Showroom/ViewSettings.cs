/*
 * Builds the panel for exposure, warm tones, glow, edge smoothing and frame times, and carries its
 * values to the settings and the main camera. The sliders go through Apply to the camera's
 * grading, while the switches and the quality go to Settings. When the panel is enabled, and when
 * the translation changes, Write reads the settings back into the controls. Another room needs
 * ApplyToRoom, because the grading is set on whichever camera is the main one.
 */
using System.Globalization;
using Engine;
using Venmora.Shell;

namespace Venmora.Showroom;

/// <summary>"SettingsPanelLandscape": how the room is shown.</summary>
public sealed class ViewSettings : Component
{
    public const float Width = 340;

    readonly Text exposureText,
        blendText;
    readonly Toggle bloom,
        fps;
    /// <summary>
    /// Stays empty until Write fills it with the segments.
    /// </summary>
    readonly SceneObject quality = new("quality", new Column { Align = Align.Stretch });

    public ViewSettings(Action close)
    {
        static SceneObject Line(string name, string turkish, string english, SceneObject value) =>
            new(name, new Row { Spacing = 12 })
            {
                Children = { Ui.Label("Text", "", TextStyle.Body.Medium).Says(turkish, english).Sized(grow: 1), value },
            };
        (Exposure, Blend) = (new Slider { Least = -1, Most = 1 }, new Slider());
        Exposure.Changed += _ => Apply();
        Blend.Changed += _ => Apply();
        var glow = Ui.Toggle("bloom", ToggleKind.Switch, "", on => Settings.SetBloom(on));
        bloom = glow.Need<Toggle>();
        var frames = Ui.Toggle("showFPS", ToggleKind.Switch, "", on =>
        {
            Settings.SetFPS(on);
            // Frames is made below, but this runs only when the switch is used, after the
            // constructor has set it.
            Frames!.Shown = on;
        });
        fps = frames.Need<Toggle>();
        Frames = new SceneObject(
            "Frames",
            new Image
            {
                Colour = Palette.Surface,
                Radius = 10,
                Elevation = 2,
            },
            new Row { Padding = (12, 0) }
        )
        {
            Rect = { Height = 32 },
            Children = { Ui.Label("FPSDisplay", "", TextStyle.Compact.Amount) },
        }.Hidden();
        Frames.Children[0].Add(new FPSDisplay());
        // The result is not kept: this component is put into the new object and reaches it through
        // Object.
        new SceneObject(
            "SettingsPanelLandscape",
            this,
            Settings,
            new Image
            {
                Colour = Palette.Surface,
                Radius = 18,
                Elevation = 3,
                Catches = true,
            },
            new Column { Padding = new Insets(20, 12, 20, 20), Spacing = 12 },
            new ClosesOnEscape { Close = close }
        )
        {
            Rect = { Width = Width },
            Children =
            {
                new SceneObject("Head", new Row())
                {
                    Children =
                    {
                        Ui.Label("Title", "", TextStyle.Title).Says("Görünüm", "View").Sized(grow: 1),
                        Ui.IconButton("Close", "close", "", close, Ui.Large).Says("Kapat", "Close"),
                    },
                },
                Line("ExposureLine", "Pozlama", "Exposure", Ui.Amount("ExposureText", "").Keep(out exposureText)),
                new SceneObject("Exposure", Exposure),
                Line("BlendLine", "Sıcak tonlar", "Warm tones", Ui.Amount("BlendText", "").Keep(out blendText)),
                new SceneObject("Blend", Blend),
                Line("BloomLine", "Işık parlaması", "Glow of bright places", glow),
                Ui.Label("QualityText", "", TextStyle.Body.Medium).Says("Kenar yumuşatma", "Smooth edges"),
                quality,
                Line("FPSLine", "Kare süresi", "Frame times", frames),
            },
        }.Hidden();
    }

    public Settings Settings { get; } = new();

    /// <summary>How long each picture of the room takes.</summary>
    public SceneObject Frames { get; }

    /// <summary>In stops.</summary>
    public Slider Exposure { get; }

    /// <summary>How much of the warmer rendition is mixed in.</summary>
    public Slider Blend { get; }

    protected override void OnEnabled()
    {
        // Paired with OnDisabled, so that a disabled panel is neither written to nor held by the
        // event.
        Translation.Changed += Write;
        Write();
    }

    protected override void OnDisabled() => Translation.Changed -= Write;

    void Write()
    {
        // Quietly, because the handlers would store again what has just been read.
        bloom.SetQuietly(Settings.HasBloom);
        fps.SetQuietly(Settings.HasFPS);
        // Copied first, since destroying a child can change the list being walked.
        foreach (var old in quality.Children.ToArray())
            old.Destroy();
        // Made anew each time, as the chosen segment and the word for off are given at building.
        quality.Children.Add(Ui.Segments("Samples", Settings.SetQuality, Settings.Quality, Texts.Of("Kapalı", "Off"), "2×", "4×", "8×"));
        Apply();
    }

    /// <summary>Another room is shown as the last one was.</summary>
    public void ApplyToRoom()
    {
        // One assignment shows or hides the display and hands the same value to Settings.
        Settings.SetFPS(Frames.Shown = Settings.HasFPS);
        Apply();
    }

    /// <summary>The room's camera shows what the sliders say.</summary>
    void Apply()
    {
        (exposureText.Content, blendText.Content) = (Number(Exposure.Value), Number(Blend.Value));
        // The rest of the camera's grading stays; with no main camera only the texts change.
        if (Camera.Main is { } camera)
            camera.Grading = camera.Grading with { Exposure = Exposure.Value, Blend = Blend.Value };
    }

    /// <summary>
    /// 0.5 reads 0.50, or 0,50 where the culture writes a comma.
    /// </summary>
    static string Number(float value) => value.ToString("0.00", CultureInfo.CurrentCulture);
}
