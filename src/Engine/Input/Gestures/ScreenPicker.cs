using System.Numerics;

namespace Engine;

/// <summary>Finds the object under a point of the window for all gestures of the scene. Switched off, it finds nothing.</summary>
public sealed class ScreenPicker : Component
{
    /// <summary>The main camera when none is set.</summary>
    public Camera? Camera { get; set; }

    public Layers Layers { get; set; } = Layers.Usual;

    /// <summary>Marks whole things. A hit on anything else counts for the nearest one that it is a part of.</summary>
    public string WholeTag { get; set; } = "SceneObject";

    public SceneObject? Pick(Vector2 position, out RayHit? hit)
    {
        hit = null;
        if (!Enabled || (Camera.OrNone() ?? Camera.Main) is not { } camera)
            return null;
        if (!Object.World!.Space.Cast(camera.ScreenRay(position), out var found, Layers))
            return null;
        hit = found;
        return WholeOf(found.Object) ?? found.Object.Parent;
    }

    /// <summary>
    /// The whole thing that an object belongs to. One that stands among others in a set counts for the set, as long as the set itself takes
    /// up space: with its box switched off, it has been taken apart.
    /// </summary>
    public SceneObject? WholeOf(SceneObject part)
    {
        SceneObject? whole = null;
        for (var item = part; item is not null; item = item.Parent)
            if (item.Tag == WholeTag && (whole is null || item.Get<BoxCollider>() is { Enabled: true }))
                whole = item;
        return whole;
    }

    protected override void OnEnabled() => Object.World!.Gestures.Pickers.Add(this);

    protected override void OnDisabled() => Object.World?.Gestures.Pickers.Remove(this);
}
