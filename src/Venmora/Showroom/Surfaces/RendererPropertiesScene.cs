using Engine;

namespace Venmora.Showroom;

/// <summary>Stands on every part of a surface that can change.</summary>
public sealed class RendererPropertiesScene : Component
{
    /// <summary>What draws reflections over the part. The program's own shader does without.</summary>
    public List<SceneObject> reflectionLayerGOs { get; set; } = [];
}
