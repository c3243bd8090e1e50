using Engine;

namespace Venmora.Designer;

/// <summary>Remembers what has been applied to a surface.</summary>
public partial class MaterialChanged : Component
{
    /// <summary>The texture's code or address; absent when only the colour was changed.</summary>
    public string? materialURL { get; set; }

    public string? normalMapName { get; set; }
}
