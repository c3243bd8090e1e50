using System.Collections.Immutable;
using LocalServer.Http;

namespace Venmora.Tests.Everybody;

// What was offered stays as it was, whatever becomes of the design and of its project.
sealed partial class Shop
{
    /// <summary>By the server and its number there.</summary>
    ImmutableDictionary<(bool IsAway, int Id), (Account By, string Text)> offers = ImmutableDictionary<
        (bool, int),
        (Account, string)
    >.Empty;

    void Note(Seat seat) => offers = offers.SetItem((seat.IsAway, (int)seat.Person.LastOffer), (seat.Who, (string)seat.Person.OfferText));

    void ReadOffers(Seat seat)
    {
        seat.Person.ReadOffers();
        ReadsNothingOfOthers(seat);
        foreach (var ((isAway, id), (by, text)) in offers)
            if ((isAway, by) == (seat.IsAway, seat.Who) && (string)seat.Person.ReadOffer(id) is var read && read != text)
                wrong.Add($"{seat} reads in offer {id} \"{read}\" instead of \"{text}\"");
    }
}
