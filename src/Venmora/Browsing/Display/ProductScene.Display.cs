/*
 * Switches a product between the stage and the web view, and opens or closes the settings panel
 * and the question asked before the web is used. ChangeMode is the hub: it leaves the web, enters
 * it, or asks first, and an accepted answer comes back to it through
 * AcceptRefuseQualityModeButton.
 */
using System.Collections;
using Engine;

namespace Venmora.Browsing;

/// <summary>How it shows its products: on the stage or on the web, and with which settings.</summary>
public sealed partial class ProductScene
{
    const int Floor = 3;

    /// <summary>
    /// Closing destroys the object but leaves this reference, so openness is tested with Exists().
    /// </summary>
    SceneObject? question;

    public bool IsOpenForSettingsPanel => DisplaySettings.Current is not null;

    public void OpenSettingsPanel() => DisplaySettings.Open(Ui, Closeup?.Stage);

    public void CloseSettingsPanel()
    {
        DisplaySettings.Close();
        Closeup?.Stage.Orbit.UnlockCamera();
    }

    public void OpenCloseSettingsPanel()
    {
        if (IsOpenForSettingsPanel)
            CloseSettingsPanel();
        else
            OpenSettingsPanel();
    }

    public bool IsModeSelectionPanelOpen => question.Exists();

    public void OpenModeSelectionPanel()
    {
        if (!IsModeSelectionPanelOpen)
            question = QualityMode.Ask(Ui, AcceptRefuseQualityModeButton);
    }

    public void CloseModeSelectionPanel()
    {
        if (question.Exists())
            question.Destroy();
    }

    public void OpenCloseModeSelectionPanel()
    {
        if (IsModeSelectionPanelOpen)
            CloseModeSelectionPanel();
        else
            OpenModeSelectionPanel();
    }

    public void AcceptRefuseQualityModeButton(bool IsAccept)
    {
        // The answer is stored first because ChangeMode reads it back through
        // QualityMode.IsAccepted; otherwise it would ask again. A refusal is stored as false, so
        // the next ChangeMode asks anew.
        QualityMode.Keep(IsAccept);
        CloseModeSelectionPanel();
        if (IsAccept)
            ChangeMode();
    }

    /// <summary>From the stage to the web, and back.</summary>
    public void ChangeMode()
    {
        if (ThreeJSMode)
            Run(ChangeToPerformanceViewDelayed());
        else if (QualityMode.IsAccepted)
            OpenThreeJS(SelectedTextureCode, SelectedBumpCode);
        else
            OpenCloseModeSelectionPanel();
    }

    /// <summary>The note about the web page stays until the product is on the stage again.</summary>
    public IEnumerator ChangeToPerformanceViewDelayed()
    {
        ActivationForActiveModels();
        // ThreeJSMode falls only after this wait; without a DownloadingMaterial it falls at once.
        if (DownloadingMaterial is { } tile)
            yield return tile.ProductType == Floor ? tile.DownloadAndApplyParquet(this) : tile.LoadMaterial(this);
        ThreeJSMode = false;
    }
}
