using LocalServer;

namespace Venmora.Tests.Everybody;

// Where the devices stand: each in a time zone of its own, some with one folder for their projects, and some go to a branch now and then,
// which has a server of its own. That one gives the same numbers.
sealed partial class Shop
{
    static readonly string[] zones = ["Europe/Istanbul", "Pacific/Kiritimati", "Pacific/Pago_Pago", "Asia/Kolkata"];

    readonly string? zoneBefore = Environment.GetEnvironmentVariable("TZ");
    Server? branch;

    /// <summary>All devices share this process, and so its clock. Windows has no such way to set it.</summary>
    static void EnterZone(string? zone)
    {
        if (Environment.GetEnvironmentVariable("TZ") == zone)
            return;
        Environment.SetEnvironmentVariable("TZ", zone);
        TimeZoneInfo.ClearCachedData();
    }

    Server ServerOf(bool isAway) => isAway ? branch ??= StartBranch() : server;

    Server StartBranch()
    {
        var started = Start(Directory.CreateDirectory(Path.Combine(folder, "branch")).FullName);
        GiveAccounts(started);
        return started;
    }

    /// <summary>He takes his device along to the other server.</summary>
    bool Moves(Seat seat)
    {
        if (!hasBranch || random.Next(8) > 0)
            return false;
        Say(seat, seat.IsAway ? "comes back from the branch" : "goes to the branch");
        MoveTo(seat, !seat.IsAway);
        return true;
    }

    /// <summary>What he has just saved stands before everything else on this device, whatever time others have who share it.</summary>
    void SeesFirst(Seat seat, string title)
    {
        string latest = seat.Person.Latest;
        if (latest != title)
            wrong.Add($"{seat} sees {latest} before {title}");
    }

    void MoveTo(Seat seat, bool isAway)
    {
        seat.End();
        // Nobody there waits for the answers any more that the other server holds back.
        if (seat.IsAway != isAway)
            ServerOf(seat.IsAway).Faults.Clear();
        seat.IsAway = isAway;
        seat.Start(ServerOf(isAway));
        seat.SignIn(seat.Who);
    }
}
