using Engine;
using Venmora.Shell;

namespace Venmora.Backend;

/// <summary>Switches of whole features.</summary>
public static class ModuleConfiguration
{
    /// <summary>The designer's variant for a terminal in a shop.</summary>
    public static bool KIOSK_Mod;

    /// <summary>The offer scene runs, so that only the object catalogue is needed.</summary>
    public static bool OFFER_Scene => World.Current.SceneName == SceneNames.Offer;

    public static bool Photo_Upload = true;
}
