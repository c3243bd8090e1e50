using Engine;

namespace Venmora.Designer;

/// <summary>The sun, the light that fills the shadows, and what the sky adds.</summary>
public sealed class RoomLight
{
    public const float UsualSun = 0.5f,
        UsualFill = 0.15f;

    /// <summary>A warm white, as lamps have it at home.</summary>
    static readonly Colour usualColour = Colour.Hex(0xFFF4D6);

    static readonly Colour usualSky = new SkyLight().Colour;

    /// <summary>What is left of the daylight in a room while the sun is off.</summary>
    const float LeastDaylight = 0.4f;

    public Sun Sun { get; } = new() { Colour = usualColour };
    public Sun Fill { get; } =
        new()
        {
            Colour = usualColour,
            Intensity = UsualFill,
            Shadows = false,
        };

    /// <summary>Follows the sun, which alone never gets into a room without windows.</summary>
    public SkyLight Daylight { get; } = new();

    public void SetSun(float intensity)
    {
        Sun.Intensity = intensity;
        // Eyes get used to bright light, and white walls stay white.
        Daylight.Intensity = float.Lerp(LeastDaylight, 1, MathF.Sqrt(intensity / UsualSun));
    }

    public void SetFill(float intensity) => Fill.Intensity = intensity;

    public Colour Colour => Sun.Colour;

    /// <summary>The daylight follows: in a room without windows there is hardly any other light.</summary>
    public void SetColour(Colour colour)
    {
        Sun.Colour = Fill.Colour = colour;
        static float Part(float now, float usual) => Math.Min(1, now / usual);
        Daylight.Colour =
            usualSky * new Colour(Part(colour.R, usualColour.R), Part(colour.G, usualColour.G), Part(colour.B, usualColour.B));
    }

    public void UseUsualColour() => SetColour(usualColour);
}
