using System.Numerics;

namespace Engine;

/// <summary>Finds the object under a point of the window for all gestures of the scene. Switched off, it finds nothing.</summary>
public sealed class ScreenPicker : Component
{
    /// <summary>The main camera when none is set.</summary>
    public Camera? Camera { get; set; }

    public Layers Layers { get; set; } = Layers.Usual;

    /// <summary>Marks whole things. A hit on anything else counts for what that is directly a part of.</summary>
    public string WholeTag { get; set; } = "SceneObject";

    public SceneObject? Pick(Vector2 position, out RayHit? hit)
    {
        hit = null;
        if (!Enabled || (Camera.OrNone() ?? Camera.Main) is not { } camera) return null;
        if (!Object.World!.Space.Cast(camera.ScreenRay(position), out var found, Layers)) return null;
        hit = found;
        return found.Object.Tag == WholeTag ? found.Object : found.Object.Parent;
    }

    protected override void OnEnabled() => Object.World!.Gestures.Pickers.Add(this);
    protected override void OnDisabled() => Object.World?.Gestures.Pickers.Remove(this);
}
