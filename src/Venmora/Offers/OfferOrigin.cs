using System.Text.RegularExpressions;
using Venmora.Backend;

namespace Venmora.Offers;

/// <summary>
/// For what an offer was made, as its stored description says it: the project and the room for people, and in brackets what the next offer
/// of the same design needs: "Ak Evi · Salon [57 +3 =0 ~1 - #2:4 !1007:1]". That is the design's number, and then
/// <para>+row: it does not stand in the design</para>
/// <para>=row: somebody has named its price</para>
/// <para>~row: it was sold for less without that</para>
/// <para>-: the discount on the whole was an amount</para>
/// <para>#row:pieces: so many stood in the design, and somebody has offered another number</para>
/// <para>!product:pieces: so many stood in the design, and somebody has left them out</para>
/// </summary>
/// <param name="Design">0 while the backend does not have it.</param>
sealed partial record OfferOrigin(string Place, int Design)
{
    string[] marks = [];

    public bool IsAdded(int row) => marks.Contains($"+{row}");

    public bool IsPriced(int row) => marks.Contains($"={row}");

    public bool IsOnSale(int row) => marks.Contains($"~{row}");

    /// <summary>The same amount is taken off when the design has grown.</summary>
    public bool TakesAmountOff => marks.Contains("-");

    /// <summary>How many of a row stood in the design; absent where it has as many.</summary>
    public int? InDesign(int row) => NumberAt($"#{row}:");

    /// <summary>The empty row of a product that was left out; absent where it was not.</summary>
    public OfferSceneItem? WithoutAny(OfferSceneItem line) =>
        NumberAt($"!{line.Mark}:") is { } stood ? new OfferSceneItem(line.Article).Standing(stood).Times(0) : null;

    int? NumberAt(string mark) =>
        Array.Find(marks, one => one.StartsWith(mark, StringComparison.Ordinal)) is { } found ? int.Parse(found[mark.Length..]) : null;

    public IEnumerable<LeftOut> LeftOut =>
        from mark in marks
        where mark.StartsWith('!')
        let parts = mark[1..].Split(':')
        select new LeftOut(parts[0], int.Parse(parts[1]), null);

    /// <summary>Whether an offer that came from here is one of the other's design. That may have been saved after it.</summary>
    public bool IsOf(OfferOrigin other) => Design > 0 ? Design == other.Design : Place == other.Place;

    public string Write(IEnumerable<OfferSceneItem> rows, OfferDiscount discount, IEnumerable<LeftOut> leftOut)
    {
        var told = rows.Index()
            .Select(row =>
                (row.Item.IsInDesign ? "" : $" +{row.Index}")
                + (row.Item.IsPriced ? $" ={row.Index}" : "")
                + (row.Item.IsOnSale ? $" ~{row.Index}" : "")
                + (row.Item.IsInDesign && row.Item.Quantity != row.Item.InDesign ? $" #{row.Index}:{row.Item.InDesign}" : "")
            );
        return $"{Place} [{Design}{string.Concat(told)}{(discount is { Percent: false, Value: > 0 } ? " -" : "")}"
            + $"{string.Concat(leftOut.Select(one => $" !{one.Mark}:{one.Pieces}"))}]";
    }

    /// <summary>Absent where the description says something else.</summary>
    public static OfferOrigin? Read(string? description)
    {
        var part = Form().Match(description ?? "").Groups;
        return int.TryParse(part[2].Value, out var design) ? new(part[1].Value, design) { marks = part[3].Value.Split(' ') } : null;
    }

    /// <summary>What holds with another server too, where designs and products have other numbers.</summary>
    public static string? Elsewhere(string? description) =>
        Read(description) is { } origin
            ? $"{origin.Place} [0{string.Join(' ', origin.marks.Where(mark => !mark.StartsWith('!')))}]"
            : description;

    /// <summary>What tells a stored offer from others of its customer; empty where nobody has said it.</summary>
    public static string PlaceOf(ProposalShortList proposal)
    {
        if (!string.IsNullOrEmpty(proposal.Description))
            return Read(proposal.Description)?.Place ?? proposal.Description;
        return proposal.Title is { } title and not OfferSystem.Title ? title : "";
    }

    // The name of a room may have several lines, and other scripts have digits of their own.
    [GeneratedRegex(
        @"\A(.*) \[([0-9]+)((?: [+=~][0-9]+| -| #[0-9]+:[0-9]{1,4}| ![0-9]+(?:\.[0-9a-f]{4})?:[0-9]{1,4})*)\]\z",
        RegexOptions.Singleline
    )]
    private static partial Regex Form();
}

/// <summary>What stands in the design and is not offered.</summary>
/// <param name="Line">The row that was taken out; absent where only the stored offer knows of it.</param>
sealed record LeftOut(string Mark, int Pieces, OfferSceneItem? Line);
