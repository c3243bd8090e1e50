using Engine;

namespace Venmora.Shell;

/// <summary>Says that a page has opened in the browser, and goes as soon as the program is used again.</summary>
public sealed class WebView : Component, IUpdate
{
    /// <summary>The pointer may still be moving when the browser comes to the front.</summary>
    const double Moment = 2;

    double since;

    /// <summary>The page that is open.</summary>
    public string URL { get; private init; } = "";

    /// <summary>The company's page; without one no menu offers it.</summary>
    public static string? CompanyPage { get; set; }

    /// <summary>Opens a page in the browser and says no more. False when that is impossible, which the user is told.</summary>
    public static bool Show(World world, string address)
    {
        if (Device.Current.WebPages.Open(address))
            return true;
        world.Interface.Toast(Texts.Of("Sayfa açılamadı", "The page could not be opened"), "warning", error: true);
        return false;
    }

    /// <summary>Opens the page in the browser and says so. Absent when that is impossible.</summary>
    public static SceneObject? Open(World world, string address)
    {
        if (!Show(world, address))
            return null;
        SceneObject? panel = null;
        void Close() => panel!.Destroy();
        panel = world.Interface.Dialog(
            "WebViewPanel",
            420,
            Close,
            Ui.Row(
                "Head",
                10,
                Ui.Icon("external", 20, Palette.Accent),
                Ui.Label(
                        "Title",
                        Texts.Of("Sayfa tarayıcınızda açıldı", "The page is open in your browser"),
                        new TextStyle(18, 26, 600),
                        lines: 0
                    )
                    .Sized(grow: 1)
            ),
            Ui.Label(
                "Line",
                Texts.Of("Buraya döndüğünüzde kaldığınız yerden devam edersiniz.", "Come back whenever you like and go on where you were."),
                colour: Palette.Ink2,
                lines: 0
            ),
            Ui.Gap(8),
            FormPanel.Buttons(Ui.Button("Close", Texts.Of("Kapat", "Close"), clicked: Close))
        );
        panel.Add(new WebView { URL = address });
        return panel;
    }

    protected override void OnEnabled() => since = Object.World!.Clock.RealNow;

    void IUpdate.Update()
    {
        var world = Object.World!;
        if (
            world.Clock.RealNow - since > Moment
            && world.Input.Events.Any(happened => happened.Kind is InputKind.Move or InputKind.Press or InputKind.KeyDown)
        )
            Object.Destroy();
    }
}
