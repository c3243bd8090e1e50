using Engine;

namespace Venmora.Shell;

/// <summary>The picture and the text that mark something.</summary>
public sealed class MyHighlightSystem : Component
{
    public SceneObject? highlightImage { get; set; }
    public SceneObject? highlightText { get; set; }
}
