namespace Venmora.Offers;

/// <summary>What an offer's mail says: its head, a line for each row of the offer, and the total as the offer shows it.</summary>
public sealed record OfferMail
{
    public string? PreparedBy { get; init; }
    public string? Number { get; init; }
    public string? Customer { get; init; }
    public string? Phone { get; init; }
    public string? Note { get; init; }
    public required IReadOnlyList<Offer> Lines { get; init; }
    public required string Total { get; init; }

    /// <summary>What leads from the lines to the total, where that is not their sum.</summary>
    public IReadOnlyList<(string Label, string Amount)> Sums { get; init; } = [];
}
