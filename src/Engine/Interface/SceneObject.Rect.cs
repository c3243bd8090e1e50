namespace Engine;

public sealed partial class SceneObject
{
    LayoutRect? rect;

    /// <summary>The rectangle of an interface element; asking for it makes the object one.</summary>
    public LayoutRect Rect => rect ??= new LayoutRect(this);

    public bool HasRect => rect is not null;
}
