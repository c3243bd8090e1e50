/*
 * Keeps a list of what was published and holds the servers to it. Publish adds an entry once the
 * seat was told "Published"; Visits picks one from the seat's own server, and OpenShowcase
 * compares what is seen with the entry. TellsNobody asks a server over plain HTTP for the same
 * titles. Mismatches go into wrong, which ends the run. GoBack puts back the entries that the
 * backup had, so the list follows the server.
 */
using System.Collections.Immutable;

namespace Venmora.Tests.Everybody;

// Staff publish designs, which everybody may open and begin with. They show what their maker saw, and tell nothing of whose they are.
sealed partial class Shop
{
    /// <param name="Awaited">Pictures in it that its maker had not seen yet.</param>
    sealed record Published(string Title, bool IsAway, string Look, string[] Awaited);

    ImmutableList<Published> showcases = [];

    /// <summary>He publishes the open design.</summary>
    void Publish(Seat seat)
    {
        var title = $"Vitrin {++number}";
        string[] look = seat.Person.Seen;
        string[] told = seat.Person.Publish(title);
        if (told.Length == 0)
            return;
        Say(seat, $"publishes it as {title} {string.Join(", ", told)}: {string.Join("; ", look)}");
        Take(seat, told, look);
        if (told.Contains("Published"))
            showcases = showcases.Add(new(title, seat.IsAway, string.Join("; ", look), seat.Awaited));
    }

    /// <summary>He begins with a showcase.</summary>
    bool Visits(Seat seat)
    {
        var known = showcases.FindAll(one => one.IsAway == seat.IsAway);
        // The draw comes last, so nothing is drawn where no showcase could be opened; moving it
        // changes all that follows from a seed.
        if (known.Count == 0 || seat.Person.Offline || random.Next(8) > 0)
            return false;
        var chosen = One(known);
        Say(seat, $"begins with {chosen.Title}");
        OpenShowcase(seat, chosen);
        return true;
    }

    void OpenShowcase(Seat seat, Published showcase)
    {
        seat.Forget();
        if (!seat.Person.OpenShowcase(showcase.Title))
        {
            wrong.Add($"{seat} does not find {showcase.Title}");
            return;
        }
        string look = string.Join("; ", seat.Person.Seen);
        // A picture that its maker still waited for stands as "plain" in his look. With "p7"
        // awaited, "floor p7" read here becomes "floor plain" and so counts as equal.
        if (look != showcase.Look && showcase.Awaited.Aggregate(look, (text, one) => text.Replace(one, "plain")) != showcase.Look)
            wrong.Add($"{seat} sees in {showcase.Title} {look} instead of {showcase.Look}");
        if (seat.Who.IsStaff)
            return;
        foreach (string words in seat.Person.Words)
            if (Array.Find(accounts, other => other != seat.Who && words.Contains(other.First)) is { } other)
                wrong.Add($"{seat} reads of {other.First} in {showcase.Title}: {words}");
    }

    /// <summary>What anybody can ask the server for, without an account.</summary>
    void TellsNobody(bool isAway)
    {
        using var http = new HttpClient { BaseAddress = new Uri(ServerOf(isAway).Address) };
        string Ask(string path) => http.GetStringAsync("/api/scene/" + path).GetAwaiter().GetResult();
        var list = Ask("GetShowCaseList");
        foreach (var (title, id) in ShowcaseIds(list))
        {
            if (!showcases.Exists(one => one.Title == title))
                continue;
            var told = Ask($"get/{id}");
            // The visitor is not among the accounts and is added by hand. " Evi" is the ending
            // that TitleFor gives to projects of the main server.
            string[] secrets = [.. accounts.Append(visitor).SelectMany(one => (string[])[one.First, one.Mail]), " Evi"];
            if (Array.Find(secrets, told.Contains) is { } secret)
                wrong.Add($"{title} tells {secret}: {told}");
        }
    }

    static IEnumerable<(string Title, int Id)> ShowcaseIds(string list) =>
        Newtonsoft.Json.Linq.JObject.Parse(list)["Result"]!.Select(row => ((string)row["Title"]!, (int)row["Id"]!));
}
