/*
 * Checks the arithmetic and text forms of an offer directly on its objects: rows, the discount on
 * the whole offer, place and size texts, and typed amounts. Line builds a row from the article
 * that Known supplies, ToRecord and Restore take it through its stored form, and OfferTotals.Of
 * sums rows for OfferDiscount to work on. Many cases are round trips, so a change to what is
 * written has to be matched where it is read. The expected figures depend on the step at which a
 * value is rounded to cents.
 */
using Venmora.Backend;
using Venmora.Offers;

namespace Venmora.Tests.Offers;

public class OfferTotalsTests
{
    internal static OfferedArticle Known(int id = 7, string name = "") =>
        OfferedArticle.Of(
            new ProposalItemDetails
            {
                ProductId = id,
                Product = new() { Title = name },
                CurrencyCode = "TRY",
            }
        );

    static OfferSceneItem Line(decimal? price, int count = 1, decimal discount = 0, decimal sale = 0)
    {
        var line = new OfferSceneItem(Known()).At(price, sale);
        line.Count(count);
        // Reduce is left out at 0 because a typed 0 is not the same as none: it would switch off
        // the sale price.
        if (discount > 0)
            line.Reduce(discount);
        return line;
    }

    /// <summary>
    /// The unit price goes to cents first, so 33.333 × 3 gives 99.99 and not 100.00. The discounted
    /// unit is not rounded: 99.99 × 3 × 0.6667 gives 199.99, whereas 66.66 × 3 would give 199.98.
    /// </summary>
    [Theory]
    [InlineData(99.99, 3, 33.33, 199.99)]
    [InlineData(33.333, 3, 0, 99.99)]
    [InlineData(1234567.89, 9999, 0, 12344444332.11)]
    [InlineData(200, 3, 10, 540)]
    [InlineData(200, 3, 100, 0)]
    public void A_line_is_rounded_once(decimal price, int count, decimal discount, decimal total)
    {
        var line = Line(price, count, discount);
        Assert.Equal(total, line.TotalPrice);
        // At 100 percent the total is 0, and the discount must still come back as 100.
        var back = new OfferSceneItem(Known()).Restore(line.ToRecord());
        Assert.Equal((total, discount, line.SalesPrice), (back.TotalPrice, back.Discount, back.SalesPrice));
    }

    [Fact]
    public void The_sales_price_counts_until_a_price_or_a_discount_is_typed()
    {
        var line = Line(1000, 2, sale: 800);
        Assert.Equal((1600m, 800m), (line.TotalPrice, line.ToRecord().SalesPrice));
        // A typed price displaces the sale price of 800, so the total is 900 × 2.
        line.Cost(900);
        Assert.Equal(1800, line.TotalPrice);
        // A sale that is no round discount comes back as it was too.
        var odd = Line(1000, 3, sale: 876.54m);
        Assert.Equal(2629.62m, new OfferSceneItem(Known()).Restore(odd.ToRecord()).TotalPrice);
        // What the product is sold for everywhere is no discount that somebody has typed.
        var sold = new OfferSceneItem(Known()).Restore(Line(1000, sale: 800).ToRecord(), reduction: 200);
        Assert.Equal((800m, 0m), (sold.TotalPrice, sold.Discount));
        // What one is sold for stays so to the cent, however many there will be.
        var many = new OfferSceneItem(Known()).Restore(Line(2.44m, sale: 1.44m).ToRecord());
        // Restoring through a percentage of two decimals would fail here: 40.98 percent off 2.44 ×
        // 100 gives 144.01.
        many.Count(100);
        Assert.Equal(144m, many.TotalPrice);
    }

    /// <summary>
    /// Null means that nobody typed a discount, so the late sale price of 800 holds. A typed 0 does
    /// count and leaves the full 1000.
    /// </summary>
    [Theory]
    [InlineData(null, 800)]
    [InlineData(5, 950)]
    [InlineData(0, 1000)]
    public void A_price_that_comes_late_leaves_the_discount_that_was_typed(int? typed, decimal paid)
    {
        var row = Line(null);
        if (typed is { } percent)
            row.Reduce(percent);
        row.TakeNews(Line(1000, sale: 800));
        Assert.Equal(paid, row.TotalPrice);
    }

    [Theory]
    [InlineData(5, true)]
    [InlineData(33.33, true)]
    [InlineData(100, true)]
    [InlineData(123.45, false)]
    public void The_discount_on_all_comes_back_as_it_was_typed(decimal value, bool percent)
    {
        var totals = OfferTotals.Of([Line(18450, 2), Line(9300, 3, 10), Line(99.99m)]);
        // List is 36900 + 27900 + 99.99; Total has the second row at 25110 after its own 10
        // percent.
        Assert.Equal((64900 - 0.01m, 62109.99m), (totals.List, totals.Total));
        var discount = new OfferDiscount(value, percent);
        // Between sees just the two totals, yet must find both the value and whether it was a
        // percentage.
        Assert.Equal(discount, OfferDiscount.Between(totals, totals.After(discount)));
    }

    /// <summary>
    /// A bracket is cut at the very end and just for certain contents: "[0]" goes, while "[57 m²]"
    /// and a bracket in the middle stay.
    /// </summary>
    [Theory]
    [InlineData("Ak Evi · Salon", "Ak Evi · Salon")]
    [InlineData("Ak Evi · Salon\nBüyük [57 +3 =0 ~1 - #2:4 !1007:1 !1007.0a9f:2]", "Ak Evi · Salon\nBüyük")]
    [InlineData("Ak Evi [eski] · Salon [0]", "Ak Evi [eski] · Salon")]
    [InlineData("Ak Evi [57 m²]", "Ak Evi [57 m²]")]
    public void What_earlier_versions_have_written_behind_project_and_room_is_not_read(string description, string place) =>
        Assert.Equal(place, OfferPlace.Read(description));

    /// <summary>
    /// Read drops a closing "[0]", so a room name ending in "[2]" survives only if Write guards it.
    /// </summary>
    [Theory]
    [InlineData("Ak Evi · Salon")]
    [InlineData("Ak Evi · Salon [2]")]
    public void A_room_keeps_its_whole_name(string place) => Assert.Equal(place, OfferPlace.Read(OfferPlace.Write(place)));

    [Theory]
    [InlineData(5, true)]
    [InlineData(123.45, false)]
    [InlineData(0, true)]
    public void Saying_a_discount_the_other_way_keeps_what_is_paid(decimal value, bool percent)
    {
        var totals = OfferTotals.Of([Line(18450, 2), Line(9300, 3, 10), Line(99.99m)]);
        // 123.45 is no round percentage, so the converted value needs more than two decimals to
        // reach the same total.
        var other = new OfferDiscount(value, percent).As(!percent, totals)!.Value;
        Assert.Equal((totals.After(new(value, percent)), !percent), (totals.After(other), other.Percent));
        // All rows have a discount already: nothing is left from which an amount could be taken.
        Assert.Null(new OfferDiscount(5, true).As(percent: false, OfferTotals.Of([Line(100, 1, 10)])));
    }

    /// <summary>
    /// A size needs three measures before "cm"; with two, the whole text counts as fabrics. Null
    /// notes must be written back as null, not as an empty text.
    /// </summary>
    [Theory]
    [InlineData("120 × 87 × 60 cm", "120 × 87 × 60", "")]
    [InlineData("120 × 87,5 × 60 cm · Doğal Keten, Taba Deri", "120 × 87,5 × 60", "Doğal Keten, Taba Deri")]
    [InlineData("Taba Deri", null, "Taba Deri")]
    [InlineData("2 × 3 cm eksik", null, "2 × 3 cm eksik")]
    [InlineData(null, null, "")]
    public void Notes_keep_size_and_fabrics(string? notes, string? sizes, string fabrics)
    {
        Assert.Equal(new LineNotes(sizes, fabrics), LineNotes.Read(notes));
        Assert.Equal(notes, LineNotes.Read(notes).Write());
    }

    [Theory, InlineData("en-US", "160 × 1.2 × 230"), InlineData("tr-TR", "160 × 1,2 × 230")]
    public void A_stored_row_has_its_size_written_as_the_room_writes_it(string device, string expected)
    {
        using var culture = new Culture(device);
        // The stored size has a point in both cultures; the decimal sign shown follows the device.
        var stored = new ProposalItemDetails { Product = new() { Dimensions = "160x1.2x230" } };
        Assert.Equal((expected, expected), (OfferedArticle.Of(stored).Sizes, OfferedArticle.SizesOf(new(160, 1.2f, 230))));
    }

    /// <summary>
    /// The row at 100 can give no more than 100 of the 150, and the rest is not taken from the
    /// discounted row: 540 + 0.
    /// </summary>
    [Fact]
    public void An_amount_is_only_taken_from_rows_without_a_discount() =>
        Assert.Equal(540, OfferTotals.Of([Line(200, 3, 10), Line(100)]).After(new OfferDiscount(150, false)));

    /// <summary>
    /// With both signs present, the last one is the decimal sign. A single point before three
    /// digits groups thousands, as in 18.450, unless a lone 0 stands in front, as in 0.125.
    /// </summary>
    [Theory]
    [InlineData("18.450", 18450.0)]
    [InlineData("12.50", 12.5)]
    [InlineData("1.250,50", 1250.5)]
    [InlineData("1,250.50", 1250.5)]
    [InlineData("0.125", 0.125)]
    [InlineData("2.500.000", 2500000.0)]
    [InlineData("99,99", 99.99)]
    [InlineData("١٨٬٤٥٠٫٧٥", 18450.75)]
    [InlineData("12.5.2026", null)]
    [InlineData("1e5", null)]
    [InlineData("", null)]
    public void Typed_amounts_mean_what_people_mean(string typed, double? amount) =>
        Assert.Equal(
            ((decimal?)amount, amount is not null),
            (Numbers.TryReadAmount(typed, out var value) ? value : null, Numbers.TryReadAmount(typed, out _))
        );
}
