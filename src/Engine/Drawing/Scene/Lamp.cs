namespace Engine;

/// <summary>Light from a point in all directions, or in a cone along its object's forward direction. Disabled, it is off.</summary>
public sealed class Lamp : DrawnComponent
{
    Colour colour = Colour.Hex(0xFFE2BC);
    float intensity = 1;
    float range = 15;
    float cone = 360;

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

    /// <summary>How far the light reaches, in world units.</summary>
    public float Range
    {
        get => range;
        set => Change(ref range, Math.Max(value, 0.01f));
    }

    /// <summary>The cone's full angle in degrees; 360 shines all around.</summary>
    public float Cone
    {
        get => cone;
        set => Change(ref cone, Math.Clamp(value, 1, 360));
    }
}
