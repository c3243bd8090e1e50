using Engine;
using Venmora.Browsing;

namespace Venmora.Shell;

/// <summary>The same settings, opened from home.</summary>
public sealed partial class MainScript
{
    /// <summary>Where a product is on its stage, with those for its look.</summary>
    public void OpenSettingsPanel()
    {
        if (ProjectManagement.projectInstance?.productSceneScript is { } products) products.OpenSettingsPanel();
        else DisplaySettings.Open(Ui);
    }

    public void OpenSettingsPanelPortrait() => OpenSettingsPanel();
    public void OpenSettingsPanelLandscape() => OpenSettingsPanel();
    public void CloseSettingsPanelPortrait() => DisplaySettings.Close();
    public void CloseSettingsPanelLandscape() => DisplaySettings.Close();

    public void SelectMode(Toggle toggle) => QualityMode.Keep(toggle.On);

    public void ChangeSmoothZoomSpeedPortrait() => DisplaySettings.Current?.ChangeSmoothZoomSpeed();
    public void ChangeSmoothZoomSpeedLandscape() => DisplaySettings.Current?.ChangeSmoothZoomSpeed();
    public void ChangeSmoothOrbitSpeedPortrait() => DisplaySettings.Current?.ChangeSmoothOrbitSpeed();
    public void ChangeSmoothOrbitSpeedLandscape() => DisplaySettings.Current?.ChangeSmoothOrbitSpeed();

    /// <summary>Shows the kept speeds.</summary>
    public void GetSettingsFromPrefs() => DisplaySettings.Current?.ShowSpeeds();
}
