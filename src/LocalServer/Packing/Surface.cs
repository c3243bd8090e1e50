namespace LocalServer.Packing;

/// <summary>A material as the list materials.json has it.</summary>
sealed record Surface
{
    public required string Code { get; init; }
    public required string Kind { get; init; }

    /// <summary>What one picture covers: width and height.</summary>
    public required float[] SizeCm { get; init; }
    public float Roughness { get; init; } = .5f;
    public float Metallic { get; init; }

    /// <summary>Names of the finishes that it comes in, the usual one first.</summary>
    public string[] Finishes { get; init; } = [];
    public float Opacity { get; init; } = 1;

    /// <summary>Has pictures of its relief and gloss beside the one of its colour.</summary>
    public bool Detailed { get; init; } = true;
}
