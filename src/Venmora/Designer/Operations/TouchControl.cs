using Engine;

namespace Venmora.Designer;

/// <summary>Knows which product is selected.</summary>
public sealed partial class TouchControl : Component
{
    /// <summary>The designer's one.</summary>
    public static TouchControl? instance => World.Current.Find<TouchControl>("SceneObjects");

    public SceneObject? selectedObject { get; set; }
    public bool IsObjectSelected { get; set; }
}
