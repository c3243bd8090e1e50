using System.Text.RegularExpressions;
using Venmora.Backend;

namespace Venmora.Offers;

/// <summary>
/// For what an offer was made, as its stored description says it: the project and the room for people, and in brackets what the next offer
/// of the same design needs. That is the design's number, the rows that do not stand in it, those whose price somebody has named, those that
/// were sold for less without that, and a minus where the discount on the whole was an amount: "Ak Evi · Salon [57 ~1 +3 =0 -]".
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

    /// <summary>Whether an offer that came from here is one of the other's design. That may have been saved after it.</summary>
    public bool IsOf(OfferOrigin other) => Design > 0 ? Design == other.Design : Place == other.Place;

    public string Write(IEnumerable<OfferSceneItem> rows, OfferDiscount discount)
    {
        var marks = rows.Index()
            .Select(row =>
                (row.Item.IsInDesign ? "" : $" +{row.Index}")
                + (row.Item.IsPriced ? $" ={row.Index}" : "")
                + (row.Item.IsOnSale ? $" ~{row.Index}" : "")
            );
        return $"{Place} [{Design}{string.Concat(marks)}{(discount is { Percent: false, Value: > 0 } ? " -" : "")}]";
    }

    /// <summary>Absent where the description says something else.</summary>
    public static OfferOrigin? Read(string? description)
    {
        var part = Form().Match(description ?? "").Groups;
        return int.TryParse(part[2].Value, out var design) ? new(part[1].Value, design) { marks = part[3].Value.Split(' ') } : null;
    }

    /// <summary>What tells a stored offer from others of its customer; empty where nobody has said it.</summary>
    public static string PlaceOf(ProposalShortList proposal)
    {
        if (!string.IsNullOrEmpty(proposal.Description))
            return Read(proposal.Description)?.Place ?? proposal.Description;
        return proposal.Title is { } title and not OfferSystem.Title ? title : "";
    }

    [GeneratedRegex(@"^(.*) \[(\d+)((?: [+=~]\d+| -)*)\]$")]
    private static partial Regex Form();
}
