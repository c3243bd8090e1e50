using Engine;

namespace Venmora.Showroom;

/// <summary>Stands on every part of a surface that can change.</summary>
public sealed class RendererPropertiesScene : Component
{
    /// <summary>What draws reflections over the part; seen with the finishes that have some.</summary>
    public List<SceneObject> reflectionLayerGOs { get; set; } = [];

    internal void ShowReflections(bool on)
    {
        foreach (var layer in reflectionLayerGOs)
            if (layer.Exists() && layer.Get<MeshRenderer>() is { } renderer)
                renderer.Enabled = on;
    }
}
