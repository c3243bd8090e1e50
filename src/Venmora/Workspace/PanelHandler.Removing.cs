using System.Collections;
using Engine;
using Venmora.Shell;

namespace Venmora.Workspace;

public sealed partial class PanelHandler
{
    /// <summary>Remove what is selected in a list. Cards that a search has hidden stay.</summary>
    public void ProjectDelete() => AskAndRemove(Need<LoginScript>().ProjectCards.Selected);

    public void RoomDelete() => AskAndRemove(RoomCards.Selected);

    public void RoomDesignDelete() => AskAndRemove(DesignCards.Selected);

    /// <summary>Removes a record after the question.</summary>
    public void RemoveSelectedItem(RecordCard card) => Errands.Do(Remove(card));

    /// <summary>Asks before records are removed for good.</summary>
    public void AskAndRemove(IReadOnlyList<RecordCard> cards)
    {
        if (cards.Count == 0)
            return;
        var (title, text) = cards[0].AskRemoval(cards);
        Object.World!.Interface.Ask(
            title,
            text,
            Texts.Of("Vazgeç", "Cancel"),
            Texts.Of("Sil", "Delete"),
            () =>
            {
                foreach (var card in cards)
                    RemoveSelectedItem(card);
            },
            danger: true
        );
    }

    IEnumerator Remove(RecordCard card)
    {
        card.Object.Rect.Opacity = 0.4f;
        var (session, failure) = (Repository.Current, "");
        if (!card.Local)
        {
            var deleting = session.Run(session.Delete(card.Record, card.RemovalRequests));
            yield return deleting;
            if (deleting.Result is { } request)
            {
                Log.Warning($"request error: {request.Error}");
                // A refusal has to do with the record; anything else with the way to the server.
                failure = request.Status is >= 400 and < 500 and not 401
                    ? card.KeptBecause ?? card.RefusalText
                    : request.Failure("Silinemedi.", "It could not be deleted.");
            }
        }
        else if (card.RemoveCopy())
            session.EndSending(card.Record);
        else
            failure = card.RefusalText;
        // The list may have been made anew in the meantime, as after the first of several cards.
        if (card.Exists())
            card.Object.Rect.Opacity = 1;
        if (failure.Length > 0)
        {
            World.Current.Interface.Toast(failure, "warning", error: true);
            yield break;
        }
        session.Run(TakeOut(card));
    }

    /// <summary>Who has gone into a room or a design keeps what he has chosen: the lists follow when he is back.</summary>
    IEnumerator TakeOut(RecordCard card)
    {
        while (!Object.ShownInTree)
            yield return null;
        if (card.Exists())
            card.Object.Destroy();
        card.Removed();
    }
}
