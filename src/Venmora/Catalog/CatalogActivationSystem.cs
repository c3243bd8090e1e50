using Engine;
using Venmora.Backend;
using Venmora.Designer;
using Venmora.Shell;

namespace Venmora.Catalog;

/// <summary>Chooses and fetches the catalogue whose products the designer offers.</summary>
public sealed partial class CatalogActivationSystem : Component
{
    public CatalogActivationSystem() =>
        SettingsLines = Ui.Column(
            "Library",
            4,
            MakeChoice(),
            SettingsPanel.Line(
                "Everything",
                "download",
                "Kitaplığı bu cihaza indir",
                "Keep the library on this device",
                DownloadAllItems,
                new SceneObject("Value")
            ),
            downloadPanel = MakeDownloadPanel()
        );

    /// <summary>What the settings offer about the library.</summary>
    public SceneObject SettingsLines { get; }

    /// <summary>Covers the designer until it can be used.</summary>
    public SceneObject? FirstLoadingPanel { get; set; }

    protected override void OnFirstFrame()
    {
        if (FirstLoadingPanel.Exists())
            FirstLoadingPanel.Shown = false;
        // Within the designer the standard catalogue counts as installed.
        PreferenceStore.SetInt("katalogAktiveEdildiMi", 1);
    }

    protected override void OnEnabled()
    {
        Translation.Changed += TellCatalogue;
        TellCatalogue();
    }

    protected override void OnDisabled() => Translation.Changed -= TellCatalogue;
}
