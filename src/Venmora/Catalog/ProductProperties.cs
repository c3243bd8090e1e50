using Engine;

namespace Venmora.Catalog;

/// <summary>On a line of the configurator's list of parts: which part it stands for.</summary>
public sealed class ProductProperties : Component
{
    public required SceneObject GO { get; init; }
    public string? Title { get; init; }
}
