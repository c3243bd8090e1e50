namespace Venmora.Browsing;

/// <summary>The same settings, opened from home.</summary>
public sealed partial class MainScript
{
    /// <summary>Where a product is on its stage, with those for its look.</summary>
    public void OpenSettingsPanel()
    {
        if (ProjectManagement.projectInstance?.productSceneScript is { } products)
            products.OpenSettingsPanel();
        else
            DisplaySettings.Open(Ui);
    }
}
