/*
 * Makes the card of one saved offer from its entry in the short list. Make returns a button that
 * opens the offer by its id, and Fill adds the picture ground and the words once the card is seen.
 * Number and Place feed both the labels and the search, so what the card shows of them can also be
 * found.
 */
using Engine;
using Venmora.Backend;
using Venmora.Offers;
using Venmora.Shell;

namespace Venmora.Workspace;

/// <summary>The card of a saved offer; a click opens it.</summary>
public sealed class ProposalCard(ProposalShortList proposal, PanelHandler panels) : Component
{
    /// <summary>
    /// The id stands in only when Code is null. The search lists the id as well, so an offer with a
    /// code is found by either.
    /// </summary>
    string Number => proposal.Code ?? $"{proposal.Id}";
    string Place => OfferPlace.Of(proposal);

    /// <summary>What a search goes through.</summary>
    public IEnumerable<string?> SearchedTexts =>
        [Number, $"{proposal.Id}", proposal.Customer?.FullName, proposal.Creator?.FullName, proposal.Store?.Name, Place];

    public SceneObject Make()
    {
        var card = Ui.CardButton("ProposalCard", () => panels.OpenProposal(proposal.Id));
        // Fill adds its parts to this component's Object, so the component has to sit on the card.
        card.Add(this);
        card.Add(new WhenSeen(Fill));
        return card;
    }

    void Fill()
    {
        static SceneObject Words(string name, string? text, TextStyle style, Colour colour) => Ui.Label(name, text ?? "", style, colour);
        var ground = new SceneObject(
            "Picture",
            new Image { Colour = Palette.Sunken },
            new Column
            {
                Padding = 14,
                Align = Align.Centre,
                Justify = Align.Centre,
                Spacing = 8,
            }
        )
        {
            Rect = { Grow = 1 },
            Children = { Ui.Icon("offer", 32, Palette.Accent), Words("ProposalID", Number, TextStyle.Title, Palette.Ink) },
        };
        // Added only when there is something to say, as an empty label would still take up spacing
        // and push the number off centre.
        if (Place.Length > 0)
            ground.Children.Add(Words("Place", Place, TextStyle.Body, Palette.Ink2));
        // Missing names are dropped before joining, so a creator without a store stands alone,
        // with no dot after the name. The words are as high as those of a project card, which
        // keeps both kinds alike.
        Object.With(
            ground,
            new SceneObject("Words", new Column { Padding = (14, 11) })
            {
                Rect = { Height = ProjectCard.WordsHeight },
                Children =
                {
                    Words("CustomerName", proposal.Customer?.FullName, TextStyle.Heading, Palette.Ink),
                    Words(
                        "CreaterName",
                        string.Join(
                            " · ",
                            new[] { proposal.Creator?.FullName, proposal.Store?.Name }.Where(name => !string.IsNullOrEmpty(name))
                        ),
                        TextStyle.Body,
                        Palette.Ink2
                    ),
                    Words("ProposalDate", Dates.Exact(proposal.OrderDate), TextStyle.Compact, Palette.Ink3),
                },
            }
        );
    }
}
