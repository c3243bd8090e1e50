using Engine;
using Venmora.Shell;

namespace Venmora.Workspace;

/// <summary>A list of cards that records are opened, selected and removed by.</summary>
public abstract class CardList : Component
{
    /// <summary>Holds the cards. Whoever empties the list destroys its children.</summary>
    public required SceneObject rootTransformForDetach { get; init; }

    /// <summary>Raised when cards were selected, given up, shown or hidden.</summary>
    public event Action? SelectionChanged;

    /// <summary>Only cards that can be seen in the list count: nobody removes what is filtered out.</summary>
    public List<RecordCard> Selected =>
        [
            .. rootTransformForDetach
                .Children.Where(card => card.Shown)
                .Select(card => card.Get<RecordCard>())
                .OfType<RecordCard>()
                .Where(card => card.Selector.IsCardSelected),
        ];

    protected SceneObject Put(SceneObject card)
    {
        card.Need<CardSelector>().Changed += TellSelection;
        rootTransformForDetach.Children.Add(card);
        return card;
    }

    public void TellSelection() => SelectionChanged?.Invoke();

    public void Clear()
    {
        foreach (var card in rootTransformForDetach.Children)
            card.Destroy();
        TellSelection();
    }

    /// <summary>Selects the cards of these records, as far as they are there.</summary>
    public void Select(List<int> records)
    {
        foreach (var card in rootTransformForDetach.Children)
            if (card.Get<CardSelector>() is { } selector && records.Contains(selector.CardId))
                selector.IsCardSelected = true;
    }

    public void UnselectAll()
    {
        foreach (var card in rootTransformForDetach.Children)
            card.Get<CardSelector>()?.UnSelectCard();
    }
}
