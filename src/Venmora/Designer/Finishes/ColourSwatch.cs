using Engine;

namespace Venmora.Designer;

/// <summary>A colour that is dragged onto a surface, or clicked and then shown its place.</summary>
static class ColourSwatch
{
    /// <param name="shown">Has the swatch's colour.</param>
    public static SceneObject Make(string name, Finishing finishing, out Image shown)
    {
        var (image, card) = (new Image(), new Card());
        shown = image;
        card.Clicked += () => finishing.Choose(image.Colour);
        return new SceneObject(name, card, new DraggedOut { Dragged = picture => finishing.Drag(image.Colour, picture) })
        {
            Children = { new SceneObject("Shown", image).Filling() },
        };
    }
}
