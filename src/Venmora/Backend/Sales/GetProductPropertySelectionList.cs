namespace Venmora.Backend.Sales;

/// <summary>A value that a property can take.</summary>
public class GetProductPropertySelectionList
{
    public int PropertyId { get; set; }

    /// <summary>For material properties the key of a texture in the library. What has no code goes by its value.</summary>
    public string? SelectionId
    {
        get => string.IsNullOrEmpty(field) ? SelectionValue : field;
        set;
    }

    public string? SelectionValue { get; set; }
    public string? SelectionText { get; set; }
    public int? PriceCalculationType { get; set; }
    public double? PriceCalcualtionValue { get; set; }
}

static class OfferedValues
{
    /// <summary>
    /// What a record means: it holds the offer's value, or its code as the configurator writes it. Of several that are called the same, it is
    /// the one at the price that is known.
    /// </summary>
    public static GetProductPropertySelectionList? Meant(
        this List<GetProductPropertySelectionList> offers,
        string? chosen,
        decimal? price = null
    )
    {
        if (string.IsNullOrEmpty(chosen))
            return null;
        var meant = offers.FindAll(offer => offer.SelectionValue == chosen);
        if (meant.Count == 0)
            meant = offers.FindAll(offer => offer.SelectionId == chosen);
        return meant.Find(offer => price is not null && (decimal?)offer.PriceCalcualtionValue == price) ?? meant.FirstOrDefault();
    }
}

/// <summary>Two values are the same one when all their members are equal; replies repeat some.</summary>
public class GetProductPropertySelectionListComparer : IEqualityComparer<GetProductPropertySelectionList>
{
    public bool Equals(GetProductPropertySelectionList? x, GetProductPropertySelectionList? y) =>
        ReferenceEquals(x, y)
        || x is not null
            && y is not null
            && x.PropertyId == y.PropertyId
            && x.SelectionId == y.SelectionId
            && x.SelectionValue == y.SelectionValue
            && x.SelectionText == y.SelectionText
            && x.PriceCalculationType == y.PriceCalculationType
            && x.PriceCalcualtionValue == y.PriceCalcualtionValue;

    public int GetHashCode(GetProductPropertySelectionList value) => value.PropertyId.GetHashCode();
}
