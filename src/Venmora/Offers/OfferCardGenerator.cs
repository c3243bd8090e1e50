/*
 * Appends rows to one given scene object, so they stand in the order of the calls: the separator
 * of a room has to be made before that room's items. The separator adds up the lines it is given,
 * while an item gets its contents from OfferMapper.
 */
using Engine;
using Venmora.Backend;
using Venmora.Products;
using Venmora.Workspace;

namespace Venmora.Offers;

/// <summary>Makes the cards of the overview: for each room its name and total, and below it what stands there.</summary>
public sealed class OfferCardGenerator(SceneObject rootTransformForDetach)
{
    /// <param name="lines">Those of one room.</param>
    public void GenerateOfferItemSeperator(IReadOnlyList<OfferDTO> lines)
    {
        var total = Ui.Amount("OfferItemSeperatorTotal", OfferDTO.Sum(lines), TextStyle.Body.Strong);
        // Shares its least width with OfferMapper, so both change together.
        total.Rect.MinWidth = OfferMapper.AmountWidth;
        // The first line speaks for the room, so the list must not be empty. Missing parts are
        // dropped before joining: a room without a design name gets no dot.
        var title = string.Join(" · ", new[] { lines[0].RoomName?.Trim(), lines[0].DesignName }.Where(text => !string.IsNullOrEmpty(text)));
        rootTransformForDetach.Children.Add(
            new SceneObject(
                "OfferItemSeperator",
                new Image { Colour = Palette.Ground, Radius = 8 },
                new Row { Padding = (12, 0), Spacing = 12 }
            )
            {
                Rect = { Height = 44 },
                Children =
                {
                    Ui.Label("OfferItemSeperatorTitle", title, TextStyle.Body.Strong).Sized(grow: 1),
                    ListPrice.Make("ListTotal", OfferDTO.ListSum(lines)),
                    total,
                },
            }
        );
    }

    public void GenerateOfferItem(OfferDTO line) =>
        rootTransformForDetach.Children.Add(
            OfferMapper.MapToOfferCard(
                line,
                new SceneObject("OfferItem", new Row { Padding = (12, 0), Spacing = 12 }) { Rect = { Height = 40 } }
            )
        );
}
