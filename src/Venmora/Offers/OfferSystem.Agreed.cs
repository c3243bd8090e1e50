namespace Venmora.Offers;

/// <remarks>What was agreed on with a project's customer holds for the next offer of the design too, when the room has changed.</remarks>
public sealed partial class OfferSystem
{
    /// <summary>An offer as it was saved.</summary>
    sealed record Agreement(string Customer, string Currency, OfferDiscount Discount, OfferSceneItem[] Lines);

    /// <summary>The latest of each currency.</summary>
    readonly Dictionary<string, Agreement> agreed = [];

    /// <summary>Gives the rows and the whole the discounts that they had, and adds what did not come from the design.</summary>
    void TakeAgreed(List<OfferSceneItem> lines)
    {
        foreach (var earlier in agreed.Values.Where(earlier => earlier.Customer == ProjectCustomer?.Id))
        {
            var known = earlier.Lines.ToLookup(line => line.IsInDesign);
            // Whoever has another fabric put on a sofa keeps its discount. One that comes beside it has none.
            var altered = known[true].Where(old => !lines.Exists(old.IsSame)).ToArray();
            foreach (var line in lines)
                if ((known[true].FirstOrDefault(line.IsSame) ?? Array.Find(altered, line.IsSameProduct)) is { } before) line.TakeAgreed(before);
            lines.AddRange(known[false].Select(line => line.Copy()));
            SheetOf(earlier.Currency).Discount = earlier.Discount;
        }
    }
}
