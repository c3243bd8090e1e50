namespace LocalServer.Packing;

/// <summary>A finish that panels and floors come in, as the list finishes.json has it.</summary>
/// <param name="Reflection">How strongly the surroundings are mirrored, from 0 to 1.</param>
/// <param name="Relief">The wood whose grain can be felt; without one the finish is smooth.</param>
sealed record Finish(string Code, float Roughness, float Reflection, string? Relief);
