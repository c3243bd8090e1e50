using Venmora.Backend.Catalogue;

namespace Venmora.Browsing;

/// <summary>Where a visitor is among the products.</summary>
sealed record PlaceInCollection
{
    public static PlaceInCollection Start { get; } = new();

    /// <summary>Its id; empty for the whole collection.</summary>
    public string Series { get; init; } = "";

    /// <summary>What he looks for.</summary>
    public string Words { get; init; } = "";

    /// <summary>What he has chosen to narrow the list.</summary>
    public IReadOnlyCollection<(string? Variable, string? Key)> Filters { get; init; } = [];

    public bool Favourites { get; init; }

    /// <summary>Stands before him.</summary>
    public Product? Product { get; init; }
}
