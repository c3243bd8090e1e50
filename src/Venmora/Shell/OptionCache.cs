/*
 * Carries the designer's sliders, toggles and smoothing through PreferenceStore. The Set methods
 * store a value and write it out at once; the Get methods, despite their names, return nothing but
 * put a stored value back into the control and the designer. On the first frame all of them run
 * once. A key that is missing is skipped, which leaves the scene's own value in place.
 */
using Engine;
using Venmora.Designer;

namespace Venmora.Shell;

/// <summary>Keeps the designer's settings from one run to the next. A setting that nobody has changed stays as the scene has it.</summary>
public sealed class OptionCache : Component
{
    static OptionCache? current;

    /// <summary>The open designer's one.</summary>
    public static OptionCache? instance => current.OrNone();

    public required GUIScript Designer { get; init; }

    /// <summary>
    /// The newest cache takes over the static reference, so instance leads to the designer opened
    /// last.
    /// </summary>
    protected override void OnCreated() => current = this;

    /// <summary>
    /// Each key is written out again in the matching Get method. Change both together, or the
    /// stored value is no longer found.
    /// </summary>
    public void SetFirstLightSettingsPrefs(float value) => Keep("FirstLightSettings", value);
    public void SetSecondLightSettingsPrefs(float value) => Keep("SecondLightSettings", value);
    public void SetMovementSpeedPrefs(float value) => Keep("MoveSpeedSettings", value);
    public void SetShadowTogglePrefs(bool value) => Keep("ShadowToggleSettings", value);
    public void SetCollisionTogglePrefs(bool value) => Keep("CollisionToggleSettings", value);
    public void SetWireFrameTogglePrefs(bool value) => Keep("wireFrameToggleSettings", value);
    public void SetWallTogglePrefs(bool value) => Keep("WallToggleSettings", value);

    /// <summary>
    /// Unlike the other setters, this one also applies the value, by reading it back through the
    /// check in GetAntiAliasingPrefs. A 3 would be stored but leave the picture as it is.
    /// </summary>
    public void SetAntiAliasingPrefs(int value)
    {
        PreferenceStore.SetInt("AntiAliasingSettings", value);
        PreferenceStore.Flush();
        GetAntiAliasingPrefs();
    }

    /// <summary>
    /// Flush is needed because the store's setters change only the table in memory; without it the
    /// value would not reach the file from here.
    /// </summary>
    static void Keep(string key, float value)
    {
        PreferenceStore.SetFloat(key, value);
        PreferenceStore.Flush();
    }

    static void Keep(string key, bool value)
    {
        PreferenceStore.SetBool(key, value);
        PreferenceStore.Flush();
    }

    /// <summary>
    /// Runs on the first frame and not in OnCreated, because Restore reaches into the Designer's
    /// controls and calls its methods.
    /// </summary>
    protected override void OnFirstFrame()
    {
        GetFirstLightSettingsPrefs();
        GetSecondLightSettingsPrefs();
        GetMovementSpeedPrefs();
        GetShadowTogglePrefs();
        GetCollisionTogglePrefs();
        GetWireFrameTogglePrefs();
        GetWallTogglePrefs();
        GetAntiAliasingPrefs();
    }

    public void GetFirstLightSettingsPrefs() => Restore("FirstLightSettings", Designer.LightValue1, Designer.ApplyLightingValues1);
    public void GetSecondLightSettingsPrefs() => Restore("SecondLightSettings", Designer.LightValue2, Designer.ApplyLightingValues2);
    public void GetMovementSpeedPrefs() => Restore("MoveSpeedSettings", Designer.MovementValue, Designer.ChangeMovementSpeed);
    public void GetShadowTogglePrefs() => Restore("ShadowToggleSettings", Designer.ShadowToggle, Designer.ToggleShadowBool);
    public void GetCollisionTogglePrefs() => Restore("CollisionToggleSettings", Designer.CollisionToggle, Designer.ToggleCollisionBool);
    public void GetWireFrameTogglePrefs() => Restore("wireFrameToggleSettings", Designer.WireFrameToggle, Designer.ToggleWireFrameBool);
    public void GetWallTogglePrefs() => Restore("WallToggleSettings", Designer.ApplyAllWallsToggle, Designer.ToggleApplyToAllWallsBool);

    /// <summary>Samples for smooth edges. The file may hold any number.</summary>
    public void GetAntiAliasingPrefs()
    {
        if (!PreferenceStore.HasKey("AntiAliasingSettings")) return;
        var samples = PreferenceStore.GetInt("AntiAliasingSettings");
        // Other numbers are ignored, so a 16 in the file leaves the current sampling.
        if (samples is 0 or 2 or 4 or 8) Object.World!.Quality.Multisampling = samples;
    }

    static void Restore(string key, Slider slider, Action apply)
    {
        // Without this test a missing key would read as 0 and overwrite the scene's value.
        if (!PreferenceStore.HasKey(key)) return;
        // Must come before apply, which is given no value and so depends on the slider already
        // holding it.
        slider.SetQuietly(PreferenceStore.GetFloat(key));
        apply();
    }

    static void Restore(string key, Toggle toggle, Action<bool> apply)
    {
        if (!PreferenceStore.HasKey(key)) return;
        var on = PreferenceStore.GetBool(key);
        // Here the value is passed along, so apply does not depend on the toggle, which is brought
        // into line afterwards.
        apply(on);
        toggle.SetQuietly(on);
    }
}
