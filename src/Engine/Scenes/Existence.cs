using System.Diagnostics.CodeAnalysis;

namespace Engine;

/// <summary>Kept references outlive what they point to: ask whether it is still there.</summary>
public static class Existence
{
    public static bool Exists([NotNullWhen(true)] this SceneObject? item) => item is { Destroyed: false };

    public static bool Exists([NotNullWhen(true)] this Component? component) =>
        component is { Destroyed: false } && (!component.HasObject || !component.Object.Destroyed);

    /// <summary>The same reference, or nothing when its object is gone.</summary>
    public static SceneObject? OrNone(this SceneObject? item) => item.Exists() ? item : null;

    public static T? OrNone<T>(this T? component)
        where T : Component => component.Exists() ? component : null;
}
