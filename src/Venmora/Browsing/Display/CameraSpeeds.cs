using Venmora.Backend;
using Venmora.Designer.Measure;

namespace Venmora.Browsing;

/// <summary>How fast cameras follow the hand, as the user likes it. Until he has said so, each keeps its own pace.</summary>
static class CameraSpeeds
{
    /// <summary>The pace at a product.</summary>
    public const int UsualZoom = 8,
        UsualOrbit = 10;

    public const string ZoomKey = "SmoothZoomSpeedValue",
        OrbitKey = "SmoothOrbitSpeedValue";

    /// <summary>Absent when nothing usable is kept. Speeds are whole numbers.</summary>
    public static int? Kept(string key) => int.TryParse(PreferenceStore.GetString(key), out var speed) && speed > 0 ? speed : null;

    public static void Keep(string key, float speed)
    {
        PreferenceStore.SetString(key, $"{speed}");
        PreferenceStore.Flush();
    }

    public static void Apply(TBOrbit orbit)
    {
        if (Kept(ZoomKey) is { } zoom)
            orbit.smoothZoomSpeed = zoom;
        if (Kept(OrbitKey) is { } turn)
            orbit.smoothOrbitSpeed = turn;
    }
}
