using Engine;

namespace Venmora.Shell;

/// <summary>What the designer's size tool is doing, for those who take part in it. It lies on the main camera.</summary>
public sealed class ObjectGestures : Component
{
    public bool IsObjectSelected { get; set; }
    public bool IsObjectWidth { get; set; }
    public bool IsObjectHeight { get; set; }

    /// <summary>The object whose size is being changed.</summary>
    public SceneObject? Resized { get; set; }
}
