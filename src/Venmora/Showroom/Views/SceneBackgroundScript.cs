using Engine;

namespace Venmora.Showroom;

/// <summary>Keeps one background across scenes.</summary>
public sealed class SceneBackgroundScript : Component
{
    static SceneBackgroundScript? kept;

    public static SceneBackgroundScript? instance => kept.OrNone();

    protected override void OnCreated()
    {
        Object.World!.KeepAcrossScenes(Object);
        if (instance is { } other && other.Object.World == Object.World) Object.Destroy();
        else kept = this;
    }
}
