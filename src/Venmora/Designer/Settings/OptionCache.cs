using Engine;
using Venmora.Backend;

namespace Venmora.Designer;

/// <summary>Keeps the designer's settings from one run to the next. A setting that nobody has changed stays as the scene has it.</summary>
public sealed class OptionCache : Component
{
    readonly SettingsPanel panel;

    public OptionCache(SettingsPanel panel)
    {
        this.panel = panel;
        panel.Sun.Changed += SetFirstLightSettingsPrefs;
        panel.Fill.Changed += SetSecondLightSettingsPrefs;
        panel.Speed.Changed += SetMovementSpeedPrefs;
        panel.Shadows.Changed += SetShadowTogglePrefs;
        panel.Collision.Changed += SetCollisionTogglePrefs;
        panel.Edges.Changed += SetWireFrameTogglePrefs;
        panel.AllWalls.Changed += SetWallTogglePrefs;
    }

    public void SetFirstLightSettingsPrefs(float value) => Keep("FirstLightSettings", value);

    public void SetSecondLightSettingsPrefs(float value) => Keep("SecondLightSettings", value);

    public void SetMovementSpeedPrefs(float value) => Keep("MoveSpeedSettings", value);

    public void SetShadowTogglePrefs(bool value) => Keep("ShadowToggleSettings", value);

    public void SetCollisionTogglePrefs(bool value) => Keep("CollisionToggleSettings", value);

    public void SetWireFrameTogglePrefs(bool value) => Keep("wireFrameToggleSettings", value);

    public void SetWallTogglePrefs(bool value) => Keep("WallToggleSettings", value);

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

    // A control that is set to another value applies it, as it does for the user.
    public void GetFirstLightSettingsPrefs() => Restore("FirstLightSettings", panel.Sun);

    public void GetSecondLightSettingsPrefs() => Restore("SecondLightSettings", panel.Fill);

    public void GetMovementSpeedPrefs() => Restore("MoveSpeedSettings", panel.Speed);

    public void GetShadowTogglePrefs() => Restore("ShadowToggleSettings", panel.Shadows);

    public void GetCollisionTogglePrefs() => Restore("CollisionToggleSettings", panel.Collision);

    public void GetWireFrameTogglePrefs() => Restore("wireFrameToggleSettings", panel.Edges);

    public void GetWallTogglePrefs() => Restore("WallToggleSettings", panel.AllWalls);

    /// <summary>Samples for smooth edges. The file may hold any number.</summary>
    public void GetAntiAliasingPrefs()
    {
        if (!PreferenceStore.HasKey("AntiAliasingSettings"))
            return;
        var samples = PreferenceStore.GetInt("AntiAliasingSettings");
        if (samples is 0 or 2 or 4 or 8)
            Object.World!.Quality.Multisampling = samples;
    }

    static void Restore(string key, Slider slider)
    {
        if (PreferenceStore.HasKey(key))
            slider.Value = PreferenceStore.GetFloat(key);
    }

    static void Restore(string key, Toggle toggle)
    {
        if (PreferenceStore.HasKey(key))
            toggle.On = PreferenceStore.GetBool(key);
    }
}
