using Engine;

namespace Venmora.Designer;

/// <summary>A colour that is dragged onto a surface, or clicked and then shown its place.</summary>
public sealed class ColourSwatch : Component, IPointer
{
    readonly Finishing finishing;
    readonly Image shown;

    ColourSwatch(Finishing finishing, Image shown) => (this.finishing, this.shown) = (finishing, shown);

    /// <param name="shown">Has the swatch's colour.</param>
    public static SceneObject Make(string name, Finishing finishing, out Image shown)
    {
        var (image, card) = (new Image(), new Card());
        shown = image;
        card.Clicked += () => finishing.Choose(image.Colour);
        return new SceneObject(name, card, new ColourSwatch(finishing, image)) { Children = { new SceneObject("Shown", image).Filling() } };
    }

    void IPointer.OnPointer(PointerEvent happened)
    {
        if (happened is { Kind: PointerKind.BeginDrag, Button: MouseButton.Left }) finishing.Drag(shown.Colour, Object.Children[0]);
    }
}
