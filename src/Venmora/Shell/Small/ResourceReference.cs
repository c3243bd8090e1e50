using Engine;

namespace Venmora.Shell;

/// <summary>Pictures that a scene keeps in memory.</summary>
public sealed class ResourceReference : Component
{
    public List<Texture> Sprites { get; init; } = [];
}
