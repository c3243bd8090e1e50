using Engine;

namespace Venmora.Browsing;

/// <summary>Lets the button of the categories light up while it is pressed.</summary>
public sealed class ProductSceneCategoriesColors : Component, IPointer
{
    void IPointer.OnPointer(PointerEvent happened)
    {
        if (happened.Kind is not (PointerKind.Press or PointerKind.Release) || !Need<Button>().Interactable)
            return;
        Need<Button>().Kind = happened.Kind == PointerKind.Press ? ButtonKind.Soft : ButtonKind.Secondary;
    }
}
