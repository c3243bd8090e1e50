using Engine;

namespace Venmora.Designer;

sealed partial class DesignerSceneTree
{
    SceneObject Plan()
    {
        var sketch = new SceneObject("SketchAppartment", plan)
        {
            Children = { new SceneObject("insider"), new SceneObject("PerpendicularMode") }
        };
        sketch.Rect.Fill(top: TopBarHeight);
        return sketch;
    }
}
