using Engine;
using Venmora.Shell;

namespace Venmora.Catalog;

/// <summary>Chooses and fetches the catalogue whose products the designer offers.</summary>
public sealed partial class CatalogActivationSystem : Component
{
    /// <summary>Covers the designer until it can be used.</summary>
    public SceneObject? FirstLoadingPanel { get; set; }

    protected override void OnFirstFrame()
    {
        if (FirstLoadingPanel.Exists()) FirstLoadingPanel.Shown = false;
        // Within the designer the standard catalogue counts as installed.
        PreferenceStore.SetInt("katalogAktiveEdildiMi", 1);
    }
}
