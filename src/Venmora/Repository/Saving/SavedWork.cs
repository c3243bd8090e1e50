using Venmora.Backend;

namespace Venmora;

/// <summary>
/// How saved work is compared. Several people save the same design, several devices and servers keep it, and answers get lost on the way.
/// These rules tell whose work it is, which state is newer, and whether two records are the same thing at all.
/// </summary>
static class SavedWork
{
    // Is it the same? Numbers alone do not tell: a server that was set back, or another one, gives them again.

    /// <summary>Records that were made at the same time are the same. Some have no time: then their numbers decide.</summary>
    public static bool MayBeSame(DateTime one, DateTime other) =>
        one == default || other == default || Differ(one, other) < (IsRough(one) || IsRough(other) ? 2 : 0.1);

    /// <summary>Two servers can make a record with the same number in the same second.</summary>
    static bool IsRough(DateTime time) => time.Ticks % TimeSpan.TicksPerSecond == 0;

    /// <summary>The same for records whose numbers say nothing. What has no time was made by no server.</summary>
    public static bool IsSame(DateTime one, DateTime other) => one != default && other != default && MayBeSame(one, other);

    public static bool IsSameDesign(RoomDesignDTO one, RoomDesignDTO other) => MayBeSame(one.CreateDate, other.CreateDate);

    /// <summary>
    /// The project's room with a number, unless it was made at another time. Where that is not known, the number decides.
    /// </summary>
    public static CustomerRoomDTO? RoomOf(Project? project, int number, DateTime made) =>
        project?.CustomerRooms?.Find(known => known.Id == number && (made == default || IsSame(known.CreateDate, made)));

    /// <summary>In seconds. Backends round times differently in different answers.</summary>
    static double Differ(DateTime one, DateTime other) => Math.Abs((one - other).TotalSeconds);

    // Whose is it? What this program has sent is not somebody else's, even when the answer was lost.

    /// <summary>Nobody has saved the design since, as the backend counts; or it has gone back to an older state.</summary>
    public static bool IsAsLeft(RoomDesignDTO there, RoomDesignDTO own) =>
        HasFallenBack(there, own) || there.ModifyNr == own.ModifyNr && Differ(there.ModifyDate, own.ModifyDate) < 1;

    /// <summary>Somebody else has saved the design since the user opened it, or saved it last.</summary>
    /// <param name="there">The mark of the design as the backend has it.</param>
    /// <param name="opened">The mark of the design as it was then.</param>
    /// <param name="answered">The mark of the last state that the backend has answered for.</param>
    public static bool IsSomebodyElses(string there, RoomDesignDTO own, string opened, string answered)
    {
        var design = DesignMark.Parts(there).Design;
        var isOwn = own.Unanswered?.Exists(state => DesignMark.Parts(state).Design == design) == true;
        return there != opened && (HasPhotoOfOthers(there, own, opened, answered) || !isOwn);
    }

    /// <summary>
    /// The same for the photo behind the room alone, which arrives after its save. Until then there is none, or the one before.
    /// </summary>
    public static bool HasPhotoOfOthers(string there, RoomDesignDTO own, string opened, string answered) =>
        DesignMark.Parts(there).Photo is { Length: > 0 } photo
        && !(own.Unanswered ?? []).Append(opened).Append(answered).Any(state => DesignMark.Parts(state).Photo == photo);

    /// <summary>Somebody else has changed the walls of the room since.</summary>
    public static bool HasWallsOfOthers(CustomerRoomDTO there, CustomerRoomDTO own) =>
        own.CreateDate != default
        && there.CustomerRoomWalls is { Count: > 0 }
        && own.KnownWalls?.Contains(DesignMark.OfWalls(there)) == false;

    /// <summary>The marks with which <see cref="CustomerRoomDTO.KnownWalls"/> begins when the user changes the walls.</summary>
    public static List<string>? OwnWalls(CustomerRoomDTO room) => room.WallsUnanswered ? room.KnownWalls : [DesignMark.OfWalls(room)];

    /// <summary>
    /// A room that an earlier try has made for a design: this user has made it, and all that is there was sent then. What only looks alike is
    /// another one.
    /// </summary>
    public static bool IsFromEarlierTry(CustomerRoomDTO there, CustomerRoomDTO own, RoomDesignDTO design) =>
        MayBeMine(there.CreatorId)
        && (there.CustomerRoomWalls is not { Count: > 0 } || WallsSaved(own).Contains(DesignMark.OfWalls(there)))
        && (there.RoomDesigns ?? []).TrueForAll(made => IsFromEarlierTry(made, design));

    /// <summary>The same for a project, which may have no room yet.</summary>
    public static bool IsFromEarlierTry(Project there, ProjectDTO own) =>
        there.CustomerRooms is not { Count: > 0 } rooms
        || own.CustomerRooms.Exists(room =>
            (room.RoomDesigns ?? []).Exists(design => rooms.Exists(made => IsFromEarlierTry(made, room, design)))
        );

    /// <summary>The same for the design itself.</summary>
    public static bool IsFromEarlierTry(RoomDesignDTO there, RoomDesignDTO own) =>
        IsUntouched(there)
        || MayBeMine(there.CreatorId)
            && DesignMark.Of(there) is var mark
            && own.Unanswered?.Exists(state => DesignMark.Parts(state).Design == mark) == true;

    public static IEnumerable<string> WallsSaved(CustomerRoomDTO room) => (room.KnownWalls ?? []).Append(DesignMark.OfWalls(room));

    /// <summary>This user has made the room, and nobody has worked there.</summary>
    public static bool IsUntouched(CustomerRoomDTO there) =>
        MayBeMine(there.CreatorId) && there is { CustomerRoomWalls: null or { Count: 0 }, RoomDesigns: null or { Count: 0 } };

    /// <summary>The same for a design. Whoever saves one writes the area of its room, also of an empty one.</summary>
    public static bool IsUntouched(RoomDesignDTO there) =>
        MayBeMine(there.CreatorId) && there.CustomerRoomProducts is not { Count: > 0 } && !(there.TryGetArea(out var area) && area > 0);

    internal static bool MayBeMine(string? creator) => creator is null || creator == QVSConnectionPool.UserID;

    // Which state is newer?

    /// <summary>The backend has an older state than it once said it had, as from a backup, and nobody has worked on that since.</summary>
    public static bool HasFallenBack(RoomDesignDTO there, RoomDesignDTO own) =>
        there.ModifyNr < own.ModifyNr && there.ModifyDate < own.ModifyDate;

    /// <summary>The same for the walls of a room.</summary>
    public static bool HasFallenBack(CustomerRoomDTO there, CustomerRoomDTO own) =>
        there.ModifyNr < own.ModifyNr && there.ModifyDate < own.ModifyDate;

    /// <summary>The first design of a project with which that has happened.</summary>
    public static RoomDesignDTO? FallenBack(Project there, ProjectDTO own)
    {
        static IEnumerable<RoomDesignDTO> Designs(List<CustomerRoomDTO>? rooms) => (rooms ?? []).SelectMany(room => room.RoomDesigns ?? []);
        var kept = Designs(own.CustomerRooms).ToList();
        return Designs(there.CustomerRooms)
            .FirstOrDefault(design =>
                kept.Exists(mine => mine.Id == design.Id && IsSameDesign(design, mine) && HasFallenBack(design, mine))
            );
    }

    /// <summary>
    /// What this device has of a design that the backend has not: also walls that were changed with another design of the room.
    /// </summary>
    /// <param name="mark">Of the design as the backend has it.</param>
    /// <param name="room">As the backend has it.</param>
    public static KeptDesign? NewerHere(
        RoomDesignDTO there,
        string mark,
        CustomerRoomDTO? room,
        RoomDesignDTO kept,
        CustomerRoomDTO keptRoom
    )
    {
        if (!IsSameDesign(kept, there))
            return null;
        if (HasFallenBack(there, kept))
            return new KeptDesign(keptRoom, kept) { ServerIsOlder = true };
        var walls = keptRoom.WallsUnanswered && !HaveSameWalls(keptRoom, room);
        if (kept.Unanswered is [.., var last] && (walls || last != mark))
            return new KeptDesign(keptRoom, kept);
        return walls ? new KeptDesign(keptRoom, there) { OnlyWalls = true } : null;
    }

    static bool HaveSameWalls(CustomerRoomDTO one, CustomerRoomDTO? other)
    {
        var (own, theirs) = (one.CustomerRoomWalls ?? [], other?.CustomerRoomWalls ?? []);
        return own.Count == theirs.Count && own.Zip(theirs).All(pair => pair.First.IsLike(pair.Second));
    }
}
