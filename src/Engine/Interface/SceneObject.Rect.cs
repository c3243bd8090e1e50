using System.Numerics;

namespace Engine;

public sealed partial class SceneObject
{
    internal LayoutRect? rect;

    /// <summary>The rectangle of an interface element; asking for it makes the object one.</summary>
    public LayoutRect Rect => rect ??= new LayoutRect(this);

    public bool HasRect => rect is not null;

    /// <summary>Turned or scaled within the interface. A canvas is not: its scale is the display's.</summary>
    internal bool IsTurned => (localScale != Vector3.One || localRotation != Quaternion.Identity) && parent is { rect: not null };
}
