using System.Text.RegularExpressions;
using Venmora.Backend;

namespace Venmora.Offers;

/// <summary>For which project and room an offer was made, as its stored description says it: "Ak Evi · Salon".</summary>
static partial class OfferPlace
{
    /// <summary>What tells a stored offer from others of its customer; empty where nobody has said it.</summary>
    public static string Of(ProposalShortList proposal)
    {
        if (!string.IsNullOrEmpty(proposal.Description))
            return Read(proposal.Description);
        return proposal.Title is { } title and not OfferSystem.Title ? title : "";
    }

    /// <summary>Earlier versions have written more behind it, in brackets, which is for nobody.</summary>
    public static string Read(string? description) => Brackets().Replace(description ?? "", "");

    /// <summary>Brackets with which the name of a room ends would be taken for those: they get some behind them.</summary>
    public static string? Write(string? place) => place is null || Read(place) == place ? place : $"{place} [0]";

    [GeneratedRegex(@" \[[0-9]+(?: [-+=~#!][0-9a-f.:]*)*\]\z")]
    private static partial Regex Brackets();
}
