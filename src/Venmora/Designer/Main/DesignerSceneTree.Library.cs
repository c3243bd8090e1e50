using Engine;

namespace Venmora.Designer;

sealed partial class DesignerSceneTree
{
    /// <summary>The catalogue at the right: a panel for each tree, the colours and the company's own products.</summary>
    static SceneObject Library() => Closed("RightPanel",
        Closed("ObjectsButton"), Closed("ScenesButton"), Closed("SearchFullLib"),
        Closed("ObjectsPanel", new SceneObject("ObjectNavigationText", new Text()), new SceneObject("ObjectsContent") { Tag = "ObjectContentContainer" }),
        Closed("OtherObjectsPanel", new SceneObject("OtherObjectNavigationText", new Text())),
        Closed("TexturesPanel", new SceneObject("TextureNavigationText", new Text()), new SceneObject("TexturesContent") { Tag = "TextureContentContainer" }),
        Closed("MaterialPanel"),
        Closed("ColorPalettePanel"));
}
