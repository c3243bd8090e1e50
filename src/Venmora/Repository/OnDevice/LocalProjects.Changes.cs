using Venmora.Backend;

namespace Venmora;

public sealed partial record LocalProjects
{
    const int MostWait = 10_000,
        Pause = 50;

    /// <summary>Reads, changes and writes the files of a folder. Other programs that share it wait meanwhile.</summary>
    /// <exception cref="InvalidDataException">As <see cref="Read"/>.</exception>
    public static void Change(string folder, Action<LocalProjects> change, Keeper? keeper = null)
    {
        using var mine = Lock(folder);
        var current = Read(folder, keeper);
        change(current);
        current.Write(folder);
        foreach (var (before, now) in current.cards)
            DesignPictures.RenameCard(folder, before, now);
        current.Release();
    }

    /// <summary>Gives back the memory that the texts take. Only what was asked for before can be used further.</summary>
    void Release()
    {
        Rows.Release();
        Details.Release();
        Rooms.Release();
        Designs.Release();
    }

    /// <summary>Other programs that share the folder write nothing there before it is given back.</summary>
    internal static FileStream Lock(string folder)
    {
        Directory.CreateDirectory(folder);
        for (var since = Environment.TickCount64; ; Thread.Sleep(Pause))
        {
            // The file stays: whoever removed it could give two programs a lock of their own.
            try
            {
                return new FileStream(
                    Path.Combine(folder, "Projects.lock"),
                    FileMode.OpenOrCreate,
                    FileAccess.ReadWrite,
                    FileShare.None,
                    1
                );
            }
            catch (IOException) when (Environment.TickCount64 - since < MostWait) { }
        }
    }

    /// <summary>
    /// Takes in a design that was saved, with its room and its project. It takes the place of what is kept of them; all other rooms and
    /// designs of the project stay, in their newer state.
    /// </summary>
    /// <param name="formerly">The ids under which this device knew them before the backend did.</param>
    /// <param name="leavesWalls">Those that are kept and were not sent yet stay.</param>
    /// <param name="written">
    /// The marks of what the same save has written here before. What else waits here was saved by others since, and stays.
    /// </param>
    public void Keep(
        ProjectVM project,
        CustomerRoomDTO room,
        RoomDesignDTO design,
        (int Project, int Room, int Design) formerly = default,
        bool leavesWalls = false,
        ISet<string>? written = null
    )
    {
        var at = PlaceOf(project, (formerly.Project, formerly.Room), [.. project.CustomerRooms, room]);
        project.KeptAs =
            at >= 0 && Details.KeptAt(at) is { } its ? its
            : project.KeptAs is { } own && Details.PlaceOf(project) < 0 ? own
            : Guid.NewGuid();
        var keptRooms = at < 0 ? [] : Details[at].CustomerRooms;
        var keptRoom = keptRooms.Find(known => known.Id == room.Id || Was(known.Id, formerly.Room));

        (room, project) = (room.Twin(), project.Twin());
        room.ProjectId = project.Id;
        if (keptRoom is { WallsUnanswered: true } && (leavesWalls || HasWallsOfOthers(keptRoom, written)))
            LeaveWalls(keptRoom, room);
        var keptDesigns = keptRoom?.RoomDesigns ?? [];
        room.RoomDesigns = Newest(
            keptDesigns.FindAll(known => IsOfOthers(known, written)),
            Merge(keptDesigns, room.RoomDesigns ?? [], design, item => item.Id, formerly.Design, Newer),
            item => item.Id,
            Newer
        );
        project.CustomerRooms = Merge(keptRooms, project.CustomerRooms, room, item => item.Id, formerly.Room, Newer);
        project.Keeper = Keeper;
        Date(project);

        var row = Copy(project, new ProjectDTO());
        row.CustomerRooms = [room];
        if (at < 0)
        {
            Rows.Add(row);
            Details.Add(project);
            Rooms.Add(room);
            Designs.Add(design);
        }
        else
            (Rows[at], Details[at], Rooms[at], Designs[at]) = (row, project, room, design);
    }

    static bool IsOfOthers(RoomDesignDTO kept, ISet<string>? written) =>
        written is not null && kept.Unanswered is [.., var last] && !written.Contains(last);

    static bool HasWallsOfOthers(CustomerRoomDTO kept, ISet<string>? written) =>
        written is not null && kept.WallsUnanswered && !written.Contains(DesignMark.OfWalls(kept));

    static void LeaveWalls(CustomerRoomDTO kept, CustomerRoomDTO room) =>
        (room.CustomerRoomWalls, room.KnownWalls, room.WallsUnanswered) = (kept.CustomerRoomWalls, kept.KnownWalls, true);

    static void Date(ProjectVM project)
    {
        project.Date = DateTime.Now.ToString("G", System.Globalization.CultureInfo.CurrentCulture);
        // Devices that share the folder may have another language and another time.
        project.Changed = DateTime.UtcNow;
    }

    /// <summary>Takes in an offer that nobody has saved, in place of its earlier state.</summary>
    public void KeepOffer(ProjectVM offer)
    {
        Remove(offer);
        offer.Keeper = Keeper;
        Date(offer);
        Rows.Add(Copy(offer, new ProjectDTO()));
        Details.Add(offer);
        Rooms.Add(RoomOf(offer));
        Designs.Add(new RoomDesignDTO { Id = offer.Id, ProjectId = offer.Id });
    }

    /// <summary>Takes out such an offer, as far as it is in this currency.</summary>
    public void RemoveOffer(int id, string currency)
    {
        if (Details.Of(id) is not { UnsavedOffers: { } offers } kept)
            return;
        if (offers.RemoveAll(offer => offer.ProposalItems is not [var first, ..] || first.CurrencyCode == currency) > 0 && offers.Count > 0)
            KeepOffer(kept);
        else if (offers.Count == 0)
            Remove(kept);
    }

    /// <summary>
    /// A design goes on in another room, and has taken its walls along: the one that it has left stands as the server has it again. What
    /// was not sent yet of the other designs there stays, and so does what others have saved since.
    /// </summary>
    public void TakeBack(ProjectDTO project, CustomerRoomDTO room, int design, ISet<string>? written)
    {
        if (PlaceOf(project, default, room) is not (>= 0 and var place))
            return;
        var rooms = Details[place].CustomerRooms;
        if (rooms.FindIndex(known => known.Id == room.Id) is not (>= 0 and var at))
            return;
        var kept = rooms[at];
        var others = (kept.RoomDesigns ?? []).FindAll(known => known.Id != design || IsOfOthers(known, written));
        rooms[at] = room.Twin();
        if (HasWallsOfOthers(kept, written))
            LeaveWalls(kept, rooms[at]);
        rooms[at].RoomDesigns = Newest(others, room.RoomDesigns ?? [], item => item.Id, Newer);
    }

    static bool IsAhead(RoomDesignDTO design) => design.Unanswered is { Count: > 0 };

    internal static bool IsAhead(CustomerRoomDTO room, int design) =>
        room.RoomDesigns?.Exists(kept => kept.Id == design && IsAhead(kept)) == true;

    static bool IsAhead(CustomerRoomDTO room) => room.WallsUnanswered || room.RoomDesigns?.Exists(IsAhead) == true;

    /// <summary>The projects of which the server does not have the last state.</summary>
    public IEnumerable<ProjectVM> Ahead => Details.Where(IsAhead);

    internal static bool IsAhead(ProjectDTO project) => project.UnsavedOffers is not null || project.CustomerRooms.Exists(IsAhead);

    /// <summary>
    /// What the session knows, except where this device has a newer state: it was never sent, or the server has gone back and lost it.
    /// </summary>
    static RoomDesignDTO Newer(RoomDesignDTO own, RoomDesignDTO known) =>
        IsAhead(own) || SavedWork.IsSameDesign(own, known) && SavedWork.HasFallenBack(known, own) ? own : known;

    static CustomerRoomDTO Newer(CustomerRoomDTO own, CustomerRoomDTO known)
    {
        if (IsAhead(own))
            return own;
        var room = (SavedWork.HasFallenBack(known, own) ? own : known).Twin();
        room.RoomDesigns = Newest(own.RoomDesigns ?? [], known.RoomDesigns ?? [], item => item.Id, Newer);
        return room;
    }

    static List<T> Newest<T>(List<T> kept, List<T> known, Func<T, int> idOf, Func<T, T, T> newer) =>
        [
            .. known.Select(item => kept.Find(own => idOf(own) == idOf(item)) is { } own ? newer(own, item) : item),
            .. kept.Where(own => !known.Exists(item => idOf(item) == idOf(own))),
        ];

    /// <summary>The same with the saved item at its place.</summary>
    static List<T> Merge<T>(List<T> kept, List<T> known, T saved, Func<T, int> idOf, int formerly, Func<T, T, T> newer)
    {
        // What the backend has taken under another id is not there twice.
        if (formerly != idOf(saved))
            kept = [.. kept.Where(own => !Was(idOf(own), formerly))];
        var items = Newest(kept, known, idOf, newer);
        var at = items.FindIndex(item => idOf(item) == idOf(saved));
        if (at < 0)
            items.Add(saved);
        else
            items[at] = saved;
        return items;
    }

    /// <summary>The project may have got others of this device, or those of the server, in the meantime.</summary>
    static bool Was(int id, int formerly) =>
        formerly != 0 && (id == formerly || id == Counterpart(formerly) || Counterpart(id) == formerly);

    /// <summary>A design as a folder has it, with its room.</summary>
    /// <exception cref="InvalidDataException">As <see cref="Read"/>.</exception>
    public static (CustomerRoomDTO Room, RoomDesignDTO Design)? Find(
        string folder,
        int project,
        int design,
        Keeper keeper,
        CustomerRoomDTO? room
    )
    {
        var kept = Read(folder, keeper);
        var found = kept.Find(project, design, room);
        kept.Release();
        return found;
    }

    /// <summary>A design as this device has it, with its room.</summary>
    /// <param name="here">The room as the server has it.</param>
    public (CustomerRoomDTO Room, RoomDesignDTO Design)? Find(int project, int design, CustomerRoomDTO? here = null)
    {
        if (PlaceOf(project, here is null ? [] : [here]) is not (>= 0 and var at))
            return null;
        foreach (var room in Details[at].CustomerRooms)
            if (room.RoomDesigns?.Find(item => item.Id == design) is { } found)
                return (room, found);
        return FindByRoom(at, design, here);
    }

    /// <summary>A room as this device has it.</summary>
    public CustomerRoomDTO? FindRoom(ProjectDTO project, CustomerRoomDTO room) =>
        PlaceOf(project, default, room) is >= 0 and var at ? Details[at].CustomerRooms.Find(known => known.Id == room.Id) : null;

    /// <summary>
    /// The same for a design whose number this device has never heard. An earlier try may have made it for one that waits here; else only
    /// its room is known.
    /// </summary>
    (CustomerRoomDTO Room, RoomDesignDTO Design)? FindByRoom(int place, int design, CustomerRoomDTO? here)
    {
        if (here?.RoomDesigns?.Find(item => item.Id == design) is not { } there)
            return null;
        if (Details[place].CustomerRooms.Find(known => known.Id == here.Id) is not { } room)
            return null;
        var own = room.RoomDesigns ?? [];
        var unheard = here.RoomDesigns.FindAll(item => !own.Exists(known => known.Id == item.Id));
        var waiting = own.Find(known => known.Id < 0 && unheard.Find(made => SavedWork.IsFromEarlierTry(made, known)) == there);
        return (room, waiting ?? there);
    }
}
