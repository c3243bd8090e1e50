/*
 * Switches the list between projects and offers, whose cards share one content object.
 * SwitchProjectProposal and Refresh start GetProposals, which waits for the server, adds a card
 * for each offer, latest order date first, and calls UpdateContent to show them. While there are
 * no offers, TellAboutProposals chooses the notice from the two fields that GetProposals sets.
 */
using System.Collections;
using Engine;
using Venmora.Backend;
using Venmora.Shell;

namespace Venmora.Workspace;

/// <remarks>The user's offers, as another view of the list of projects.</remarks>
public sealed partial class LoginScript
{
    bool proposalsAsked;
    string? proposalsFailure;

    public Toggle ProposalsView { get; set; } = null!;

    /// <summary>From the projects to the offers, and back.</summary>
    public void SwitchProjectProposal()
    {
        Projects = !Projects;
        if (!Projects && ProposalList.Count == 0)
            Run(GetProposals(listLoads));
        UpdateContent();
        ProjectView.Offset = 0;
    }

    /// <summary>Asks anew for what the open view shows.</summary>
    public void Refresh()
    {
        if (Projects)
        {
            RefreshProjects();
            return;
        }
        foreach (var card in ProposalList)
            card.Destroy();
        // Must be empty before the answer comes, because GetProposals drops its answer when it
        // finds cards here.
        ProposalList.Clear();
        Run(GetProposals(listLoads));
        UpdateContent();
    }

    IEnumerator GetProposals(int load)
    {
        (proposalsAsked, proposalsFailure) = (true, null);
        var request = QVSConnectionPool.Client.Get(QVS_URL.GET_MYPROPOSALLIST);
        yield return request;
        proposalsAsked = false;
        // Switching back and forth before an answer starts a second request; whichever answers
        // later finds the cards and adds none twice. An answer from before the list was emptied
        // has an old load number and is dropped as well.
        if (!IsLatest(load) || ProposalList.Count > 0)
            yield break;
        var proposals = request.Result<List<ProposalShortList>>();
        proposalsFailure = proposals is null ? request.Reason() : null;
        foreach (var proposal in (proposals ?? []).OrderByDescending(proposal => proposal.OrderDate))
            ProposalCardMapper(proposal);
        UpdateContent();
    }

    /// <summary>Adds the card of an offer to the list.</summary>
    public void ProposalCardMapper(ProposalShortList proposal)
    {
        var card = new ProposalCard(proposal, Panels).Make();
        ProjectPanelContent.Children.Add(card);
        ProposalList.Add(card);
    }

    void TellAboutProposals()
    {
        // While the answer is awaited, an empty list does not yet mean that there are no offers.
        if (proposalsAsked)
            ProjectNotice.Close();
        else if (proposalsFailure is { } why)
            ProjectNotice.SayFailed("Teklifler listelenirken hata oluştu.", "The offers could not be listed.", why, Refresh);
        else
            ProjectNotice.Say(
                "offer",
                Texts.Of("Henüz teklif yok", "No offers yet"),
                Texts.Of("Tasarımdan ya da ürün arayarak hazırlanır.", "They are made from a design or by searching products."),
                Ui.Button("New", Texts.Of("Hızlı teklif", "Quick offer"), ButtonKind.Primary, "plus", Panels.OpenOfferSceneDirectly)
            );
    }
}
