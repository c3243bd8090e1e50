/*
 * Remembers, at each move of the view, which card is at the top edge and how far from it, and
 * scrolls back to that card once the width has changed. Remember writes this state and Update uses
 * it, with the last known width telling them apart.
 */
using Engine;

namespace Venmora.Browsing;

/// <summary>Keeps the same card at the top when the view's width changes and the cards go into other columns.</summary>
sealed class KeepsPlace(ScrollView view, ContentCreator content) : Component, IUpdate
{
    SceneObject? top;
    float width,
        beyond;

    Interface Ui => Object.World!.Interface;

    protected override void OnEnabled() => view.Moved += Remember;

    protected override void OnDisabled() => view.Moved -= Remember;

    void Remember()
    {
        // A move at a width not yet handled comes from the new layout and must not replace the
        // remembered card.
        if (Object.Rect.Size.X != width)
            return;
        top = null;
        if (view.Offset <= 0)
            return;
        var edge = Ui.PlaceOf(Object).Corner.Y;
        if (content.Grids.FirstOrDefault(grid => Bottom(grid.Object) > edge) is not { } first)
            return;
        var cards = first.Object.Children;
        // Finds the first card that ends below the edge by halving, which relies on the cards'
        // bottoms never rising along the list. An empty grid leaves low at 0 and ends below.
        var (low, high) = (0, cards.Count - 1);
        while (low < high)
        {
            var middle = (low + high) / 2;
            if (Bottom(cards[middle]) > edge)
                high = middle;
            else
                low = middle + 1;
        }
        if (low >= cards.Count)
            return;
        (top, beyond) = (cards[low], Ui.PlaceOf(cards[low]).Corner.Y - edge);
    }

    float Bottom(SceneObject item)
    {
        var (corner, size) = Ui.PlaceOf(item);
        return corner.Y + size.Y;
    }

    void IUpdate.Update()
    {
        if (Object.Rect.Size.X == width)
            return;
        width = Object.Rect.Size.X;
        // With beyond at -30 and the card now 400 below the edge, the offset grows by 430, which
        // puts the card 30 above the edge again.
        if (top.Exists())
            view.Offset += Ui.PlaceOf(top).Corner.Y - Ui.PlaceOf(Object).Corner.Y - beyond;
    }
}
