namespace LocalServer.Packing;

/// <summary>A material as the list materials.json has it.</summary>
sealed record Surface
{
    public required string Code { get; init; }
    public required string Kind { get; init; }
    /// <summary>What one picture covers: width and height.</summary>
    public required float[] SizeCm { get; init; }
    public float Metallic { get; init; }
    public float Opacity { get; init; } = 1;
}
