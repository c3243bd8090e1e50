using System.Numerics;

namespace Engine;

/// <summary>
/// Inverse tone mapping: the way back through the curve with which <see cref="PictureShaders.Develop"/> turns light into a picture.
/// </summary>
static class Tones
{
    /// <summary>Up to here colours are shown as they are; white paint in good light comes out white.</summary>
    public const float Knee = 0.65f;

    /// <summary>The light that is shown as exactly this colour.</summary>
    public static Vector3 LightFor(Colour shown)
    {
        var linear = Look.Linear(shown);
        return new Vector3(Back(linear.X), Back(linear.Y), Back(linear.Z));
    }

    static float Back(float shown)
    {
        if (shown <= Knee)
            return shown;
        // over × (1 + over/16) / (1 + over) = y, solved for over.
        var y = Math.Min((shown - Knee) / (1 - Knee), 0.999f);
        var half = 8 * (1 - y);
        return Knee + (1 - Knee) * (-half + MathF.Sqrt(half * half + 16 * y));
    }
}
