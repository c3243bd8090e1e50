using Engine;
using Venmora.Browsing;

namespace Venmora.Showroom;

/// <summary>How the picture is drawn. The choices are kept among the engine's own values.</summary>
public sealed class Settings : Component
{
    /// <summary>The samples for smooth edges, by the quality's number.</summary>
    static readonly int[] samples = [0, 2, 4, 8];

    static KeyValues Kept => DataFolder.Current.Values;

    /// <summary>Rooms are lit for it, so it is on until somebody switches it off.</summary>
    public static bool HasBloom => Kept.GetInt("Bloom", 1) != 0;

    public static bool HasFPS => Kept.GetInt("FPS") != 0;

    public int Quality => Math.Max(0, Array.IndexOf(samples, Object.World!.Quality.Multisampling));

    protected override void OnFirstFrame()
    {
        if (Kept.GetInt("FirstRun") == 1)
            return;
        Kept.Set("PostEffect", 1);
        Kept.Set("FirstRun", 1);
    }

    public void SetQuality(int quality) => Object.World!.Quality.Multisampling = samples[Math.Clamp(quality, 0, samples.Length - 1)];

    public void SetBloom(bool on)
    {
        Keep("Bloom", on);
        if (Camera.Main is { } camera)
            camera.Bloom = on;
    }

    public void SetFPS(bool on)
    {
        Keep("FPS", on);
        if (ProjectManagement.projectInstance is { } manager)
            manager.FPSDisplayActive = on;
    }

    /// <summary>Shows something, or hides it and with it the buttons for the thing that was touched.</summary>
    public void ToggleObject(SceneObject target)
    {
        target.Shown = !target.Shown;
        if (!target.Shown && SceneUserInterface.Exists())
            SceneUserInterface.Instance().Things.Close();
    }

    static void Keep(string key, bool on) => Kept.Set(key, on ? 1 : 0);
}
