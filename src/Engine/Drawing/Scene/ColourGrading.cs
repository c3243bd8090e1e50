namespace Engine;

/// <summary>A warmer, slightly stronger rendition of the finished picture.</summary>
/// <param name="Blend">How much of it is mixed in, from 0 to 1.</param>
/// <param name="Exposure">In stops: 1 doubles the light.</param>
/// <param name="Sharpness">From 0 to 1.</param>
public readonly record struct ColourGrading(float Blend, float Exposure = 0, float Sharpness = 0)
{
    public static readonly ColourGrading None = new(0);
}
