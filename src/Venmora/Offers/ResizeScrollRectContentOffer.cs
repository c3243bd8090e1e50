using Engine;

namespace Venmora.Offers;

/// <summary>Puts what is shown in a list before what is hidden; the list itself sets them below each other.</summary>
public sealed class ResizeScrollRectContentOffer : Component
{
    protected override void OnFirstFrame() => ResizeIt();

    public void ResizeIt()
    {
        foreach (var (place, child) in Object.Children.OrderBy(child => !child.Shown).ToArray().Index()) child.Index = place;
    }
}
