using System.Numerics;

namespace Venmora.Backend;

/// <summary>Positions, angles and scales are stored as whole thousandths, truncated toward zero.</summary>
static class Thousandths
{
    const float Precision = 1000;

    public static int From(float value)
    {
        var scaled = value * Precision;
        var whole = MathF.Round(scaled);
        // A stored value comes back from the scene off by its last binary digits. Truncating that
        // would move a thing by a thousandth each time its design is saved.
        return (int)(MathF.Abs(scaled - whole) <= MathF.Abs(whole) * 5e-7f ? whole : scaled);
    }

    /// <summary>What is left of a place when it comes back.</summary>
    public static Vector3 Of(Vector3 place) => ToVector(From(place.X), From(place.Y), From(place.Z));

    public static Vector3 ToVector(int x, int y, int z) => new(x / Precision, y / Precision, z / Precision);
}
