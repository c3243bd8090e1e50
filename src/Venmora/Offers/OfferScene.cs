/*
 * Puts together the scene for editing an offer: Make joins an OfferSystem to a product library, so
 * that what is chosen there goes into the offer, and yields the objects of the scene. At the first
 * frame Opening opens the panel and then either loads the proposal the session names or puts the
 * focus into the search.
 */
using Engine;
using Venmora.Designer;
using Venmora.Shell;

namespace Venmora.Offers;

/// <summary>"OfferScene": the offer's editor on its own, with the library beside the rows. It opens saved offers too.</summary>
static class OfferScene
{
    public const string Name = SceneNames.Offer;

    public static IEnumerable<SceneObject> Make()
    {
        var offers = new OfferSystem { Closed = Leave };
        var objects = new ProductTree(session => session.VenmoraObjectLibraryTree)
        {
            Name = "Objects",
            Icon = "cabinet",
            Turkish = "Objeler",
            English = "Objects",
            SearchesBelow = true,
        };
        var library = new LibraryPanel(objects);
        objects.Chosen += offers.Choose;
        objects.Explained += library.ShowDetails;
        library.Wanted += offers.Choose;
        // What was saved for customers stays as it is.
        if (Repository.CurrentOrNone is not { User: true, Proposal: true, ProposalID: > 0 })
            offers.AddSearch(library.Object);
        yield return new SceneObject("SCRIPTS", offers, new Opening(offers));
        yield return new SceneObject("Canvas", new Canvas()) { Children = { offers.offerPanelGO } };
    }

    static void Leave() => World.Current.OpenScene(SceneNames.Workspace);

    sealed class Opening(OfferSystem offers) : Component
    {
        protected override void OnFirstFrame()
        {
            offers.OpenOfferPanel();
            if (Repository.CurrentOrNone is not { Proposal: true } session)
            {
                // Search may be absent, as Make does not add it for each session.
                offers.Search?.TakeFocus();
                return;
            }
            // Cleared before loading, so that the next opening of this scene does not load the
            // same proposal again unasked.
            session.Proposal = false;
            offers.Run(offers.AddProposal(session.ProposalID));
        }
    }
}
