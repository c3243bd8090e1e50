using Engine;

namespace Venmora.Designer;

/// <summary>Marks a product for as long as it lies on it. Materials stay as they are.</summary>
public sealed class ObjectSelected : Component
{
    /// <summary>What lies on this layer belongs to the selection, not to the product.</summary>
    const int Untinted = 31;

    protected override void OnEnabled() => Mark(Palette.AccentLine.WithOpacity(0.13f), Palette.AccentLine);
    protected override void OnDisabled() => Mark(Colour.Clear, Colour.Clear);

    // Hidden parts too: a door model that is shown meanwhile belongs to the product.
    void Mark(Colour tint, Colour outline)
    {
        foreach (var part in Object.All<MeshRenderer>(hiddenToo: true))
            if (part.Object.Layer != Untinted) (part.Tint, part.Outline) = (tint, outline);
    }
}
