using Venmora.Backend;

namespace Venmora.Offers;

/// <summary>A discount on the whole offer: a part of it in percent, or an amount.</summary>
public readonly record struct OfferDiscount(decimal Value, bool Percent)
{
    /// <summary>The discount that leads from a total to what is paid, as somebody would have typed it.</summary>
    public static OfferDiscount Between(OfferTotals totals, decimal sale)
    {
        var (total, off) = (totals.Total, totals.Total - sale);
        if (off <= 0 || total <= 0)
            return new OfferDiscount(0, true);
        var percent = Money.ToCent(off * 100 / total);
        if (totals.After(new(percent, true)) == sale)
            return new(percent, true);
        return totals.After(new(off, false)) == sale ? new(off, false) : new(PercentOf(totals, sale), true);
    }

    /// <summary>The percent that lead there, with no more digits than it takes.</summary>
    static decimal PercentOf(OfferTotals totals, decimal sale)
    {
        var exact = totals.Total > 0 ? (totals.Total - sale) * 100 / totals.Total : 0;
        for (var digits = 0; digits < 10; digits++)
            if (Math.Round(exact, digits) is var rounded && totals.After(new(rounded, true)) == sale)
                return rounded;
        return exact;
    }

    /// <summary>
    /// The discount after which the same is paid, in percent or as an amount; absent where so much cannot be taken off as an amount.
    /// </summary>
    public OfferDiscount? As(bool percent, OfferTotals totals)
    {
        var paid = totals.After(this);
        if (percent)
            return new(PercentOf(totals, paid), true);
        return totals.Total - paid is var off && off <= totals.Plain ? new(off, false) : null;
    }
}

/// <summary>
/// What an offer comes to. Only amounts that are rounded to the cent are added, so that the column can be added up by hand.
/// </summary>
/// <param name="List">Without any discount.</param>
/// <param name="Plain">The lines without a discount of their own.</param>
/// <param name="Reduced">The other ones.</param>
public readonly record struct OfferTotals(decimal List, decimal Plain, decimal Reduced)
{
    public decimal Total => Plain + Reduced;

    public static OfferTotals Of(IEnumerable<OfferSceneItem> lines)
    {
        decimal list = 0,
            plain = 0,
            reduced = 0;
        foreach (var line in lines)
        {
            list += line.ListTotal;
            if (line.Discount != 0)
                reduced += line.TotalPrice;
            else
                plain += line.TotalPrice;
        }
        return new OfferTotals(list, plain, reduced);
    }

    /// <summary>What is paid. An amount is taken only from lines that have no discount of their own.</summary>
    public decimal After(OfferDiscount discount) =>
        discount.Percent ? Money.ToCent(Total * (100 - discount.Value) / 100) : Reduced + Math.Max(0, Plain - discount.Value);
}
