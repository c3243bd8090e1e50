namespace Venmora.Offers;

/// <summary>An offer has one currency. Products in another one make an offer of their own, with its own discount and number.</summary>
sealed class OfferSheet
{
    public OfferDiscount Discount { get; set; } = new(0, true);

    /// <summary>The proposal that was saved or opened last, and the number under which people know it.</summary>
    public int ProposalID { get; set; }
    public string Number { get; set; } = "";

    /// <summary>The customer for whom it was saved last.</summary>
    public string? SavedFor { get; set; }

    /// <summary>How often its rows were changed: until now, when it was saved, and when the user began.</summary>
    public int Edits { get; set; }
    public int SavedEdits { get; set; } = -1;
    public int BegunEdits { get; set; }

    /// <summary>It has changed by itself: whoever leaves loses nothing of his own.</summary>
    public void ChangeByItself()
    {
        Edits++;
        BegunEdits++;
    }

    /// <summary>The backend may have taken the last save although it did not say so: the user sees first what it has.</summary>
    public bool Unanswered { get; set; }

    /// <summary>The backend has its rows as they are shown.</summary>
    public bool IsSaved => ProposalID > 0 && SavedEdits == Edits;
}
