namespace Engine;

/// <summary>The light of the surroundings: it comes in through the openings of a room, and shiny surfaces mirror it.</summary>
public sealed class SkyLight : DrawnComponent
{
    Colour colour = Colour.Hex(0xFDFAF4);
    float intensity = 1;
    float fill = 1;
    Texture? reflections;
    float reflectionStrength = 1;

    public Colour Colour
    {
        get => colour;
        set => Change(ref colour, value);
    }
    public float Intensity
    {
        get => intensity;
        set => Change(ref intensity, Math.Max(value, 0));
    }

    /// <summary>Light that is there without any opening, so that closed rooms are friendly too.</summary>
    public float Fill
    {
        get => fill;
        set => Change(ref fill, Math.Max(value, 0));
    }

    /// <summary>A panorama, twice as wide as high, that shiny surfaces mirror; without it they mirror the room they stand in.</summary>
    public Texture? Reflections
    {
        get => reflections;
        set => Change(ref reflections, value);
    }
    public float ReflectionStrength
    {
        get => reflectionStrength;
        set => Change(ref reflectionStrength, value);
    }
}
