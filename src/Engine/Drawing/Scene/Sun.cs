namespace Engine;

/// <summary>Light from far away along its object's forward direction. The first one throws soft shadows, others only brighten.</summary>
public sealed class Sun : DrawnComponent
{
    Colour colour = Colour.Hex(0xFFE6C6);
    float intensity = 0.5f;
    bool shadows = true;

    public Colour Colour
    {
        get => colour;
        set => Change(ref colour, value);
    }

    /// <summary>0.5 is a friendly afternoon.</summary>
    public float Intensity
    {
        get => intensity;
        set => Change(ref intensity, Math.Max(value, 0));
    }
    public bool Shadows
    {
        get => shadows;
        set => Change(ref shadows, value);
    }
}
