/*
 * Narrows a list of cards to those whose texts match the typed words, and writes beside it how
 * many were found. Both searches hand Filter their list, the typed text and a way to read a card's
 * texts; Filter shows or hides the cards in place, and its count goes on to TellFound. Nothing is
 * fetched here, so a search reaches just the cards that already stand in the list.
 */
using Engine;
using Venmora.Shell;

namespace Venmora.Workspace;

public sealed partial class PanelHandler
{
    public TextInput ProjectSearch { get; set; } = null!;
    public TextInput AllProjectsSearch { get; set; } = null!;

    /// <summary>
    /// Leaves those cards of the list that is open that have the typed text in one of their names. Returns how many they are.
    /// </summary>
    public int SearchProjectsByProjectCode()
    {
        var login = Need<LoginScript>();
        var list =
            !login.Projects ? login.ProposalList
            : login.Local ? login.LocalProjectList
            : login.ProjectList;
        // Filter only touches the chosen list, so the record and proposal cards of the whole panel
        // are hidden first; otherwise cards of the other lists could stay visible.
        foreach (var card in login.ProjectPanelContent.Children)
            if (card.Get<RecordCard>() is not null || card.Get<ProposalCard>() is not null)
                card.Shown = false;
        var found = Filter(list, ProjectSearch.Text, card =>
            card.Get<ProposalCard>()?.SearchedTexts ?? card.Need<ProjectCard>().SearchedTexts
        );
        TellFound(SearchMessages, found, list.Count, ProjectSearch.Text, proposals: !login.Projects);
        login.ProjectCards.TellSelection();
        return found;
    }

    /// <summary>The same for everybody's projects.</summary>
    public void SearchDetailedProjectsByProjectCode()
    {
        var list = ProjectDetails.rootTransformForDetach.Children;
        var found = Filter(list, AllProjectsSearch.Text, card => card.Need<ProjectDetailCard>().SearchedTexts);
        TellFound(AllSearchMessages, found, list.Count, AllProjectsSearch.Text);
    }

    /// <summary>
    /// An empty text matches each card, so clearing the field brings the full list back. Cards that
    /// no longer exist are neither changed nor counted.
    /// </summary>
    static int Filter(IReadOnlyCollection<SceneObject> cards, string wanted, Func<SceneObject, IEnumerable<string?>> texts)
    {
        var found = 0;
        foreach (var card in cards)
            if (card.Exists() && (card.Shown = wanted.Length == 0 || texts(card).Any(wanted.Finds)))
                found++;
        return found;
    }

    /// <summary>
    /// The line stays empty without a typed text or without cards, so "No project has this name"
    /// needs a list that had something to search. One hit among five cards gives "1 project found".
    /// </summary>
    static void TellFound(Text line, int found, int all, string wanted, bool proposals = false) =>
        line.Content =
            wanted.Length == 0 || all == 0 ? ""
            : proposals
                ? found == 0 ? Texts.Of("Aradığınız isimde teklif bulunamadı", "No offer has this name")
                    : Texts.Of($"{found} teklif bulundu", found == 1 ? "1 offer found" : $"{found} offers found")
            : found == 0 ? Texts.Of("Aradığınız isimde proje bulunamadı", "No project has this name")
            : Texts.Of($"{found} proje bulundu", found == 1 ? "1 project found" : $"{found} projects found");
}
