using Engine;
using Newtonsoft.Json;
using Venmora.Backend;

namespace Venmora;

/// <summary>
/// Projects that are kept on this device, in four files of one folder. The same place in each file belongs to the same project: its row
/// in the list, the whole project that is opened again, its room and its design.
/// </summary>
public sealed partial record LocalProjects(
    StoredRecords<ProjectDTO> Rows,
    StoredRecords<ProjectVM> Details,
    StoredRecords<CustomerRoomDTO> Rooms,
    StoredRecords<RoomDesignDTO> Designs
)
{
    const string RowsFile = "Projects.txt",
        DetailsFile = "ProjectDetails.txt",
        RoomsFile = "Rooms.txt",
        DesignsFile = "Designs.txt";

    /// <summary>Whose projects these are; absent for everybody's.</summary>
    public Keeper? Keeper { get; init; }

    /// <summary>
    /// Projects of earlier versions, which have no keeper, have become his; or those that he had with another server go on with this one.
    /// </summary>
    public bool HasTaken { get; private set; }

    /// <summary>Under which names the pictures of designs lie that go by another number now, and under which they are looked for.</summary>
    readonly List<(ulong Before, ulong Now)> cards = [];

    /// <summary>The details hold everything and are written first, so what the other files lack is made from them.</summary>
    /// <param name="keeper">The projects of all others stay in the files and are not in the lists.</param>
    /// <exception cref="InvalidDataException">The details are there and cannot be read: nothing may be written over them. The message is
    /// their path.</exception>
    public static LocalProjects Read(string folder, Keeper? keeper = null)
    {
        var path = Path.Combine(folder, DetailsFile);
        StoredRecords<ProjectVM>? details;
        try
        {
            details = StoredRecords<ProjectVM>.Read(path);
        }
        catch (JsonException error)
        {
            throw new InvalidDataException(path, error);
        }

        var rows = ReadOrPutAside<ProjectDTO>(folder, RowsFile);
        // Somebody has taken the details away. The rows have the rooms too.
        details ??= [.. rows.Select(row => Copy(row, new ProjectVM()))];
        var all = new LocalProjects(
            rows.Beside(details, project => Copy(project, new ProjectDTO())),
            details,
            ReadOrPutAside<CustomerRoomDTO>(folder, RoomsFile).Beside(details, RoomOf),
            ReadOrPutAside<RoomDesignDTO>(folder, DesignsFile)
                .Beside(details, project =>
                    RoomOf(project).RoomDesigns?.FirstOrDefault() ?? new RoomDesignDTO { Id = project.Id, ProjectId = project.Id }
                )
        )
        {
            Keeper = keeper,
        };
        if (keeper is not null)
            all.LeaveOthers(keeper);
        return all;
    }

    void LeaveOthers(Keeper keeper)
    {
        for (var place = Details.Count - 1; place >= 0; place--)
        {
            var owner = Details.KeeperAt(place);
            if (owner == keeper)
                continue;
            if (!keeper.IsNobody && (owner is null || owner.Account == keeper.Account))
            {
                Take(place, owner, keeper);
                continue;
            }
            Rows.PutAside(place);
            Details.PutAside(place);
            Rooms.PutAside(place);
            Designs.PutAside(place);
        }
    }

    /// <summary>
    /// Whoever comes first gets what nobody has, and what he has made stays his with every server. Its numbers may be those of any server,
    /// or of none, so it gets others that servers never give, until the present one knows it.
    /// </summary>
    void Take(int place, Keeper? owner, Keeper keeper)
    {
        ulong[] Cards(Keeper of) =>
            [.. Details[place].CustomerRooms.SelectMany(room => room.RoomDesigns ?? []).Select(design => of.Own(design.Id))];
        var before = Cards(owner ?? keeper);
        Renumber(place, known: false, owner?.ServerMark(MostServers) ?? 0);
        // Products have other numbers with each server too, and are found by their codes. A wrong one would be another product in offers.
        foreach (var placed in DesignsAt(place).SelectMany(design => design.CustomerRoomProducts ?? []))
            placed.ProductId = 0;
        foreach (var offer in OffersAt(place))
        {
            (offer.Id, offer.Code, offer.Unanswered) = (0, null, false);
            offer.Customer?.Id = null;
            foreach (var line in offer.ProposalItems ?? [])
                line.ProductId = 0;
        }
        cards.AddRange(before.Zip(Cards(keeper)));
        Details[place].Keeper = Rows[place].Keeper = keeper;
        HasTaken = true;
    }

    /// <summary>Each file has records of its own.</summary>
    IEnumerable<RoomDesignDTO> DesignsAt(int place) => RoomsAt(place).SelectMany(room => room.RoomDesigns ?? []).Append(Designs[place]);

    IEnumerable<ProposalDetails> OffersAt(int place) => (Details[place].UnsavedOffers ?? []).Concat(Rows[place].UnsavedOffers ?? []);

    IEnumerable<CustomerRoomDTO> RoomsAt(int place) => Details[place].CustomerRooms.Concat(Rows[place].CustomerRooms).Append(Rooms[place]);

    /// <summary>
    /// A number of this device tells which one a server gave, and keeps those of two servers apart. None comes to as many.
    /// </summary>
    const int MostNumbers = 1 << 24,
        MostServers = 126;

    /// <summary>The number that stands for one of some server on this device, and back.</summary>
    internal static int Counterpart(int id) => id < 0 ? ~id % MostNumbers : ~id;

    /// <param name="taken">Another project gets this one.</param>
    void Renumber(int place, bool known, int server = 0, int taken = 0)
    {
        bool IsTaken(int number) =>
            number == taken || Enumerable.Range(0, Details.Count).Any(at => at != place && Details.OwnerAt(at) == number);
        var project = NumberOf(Details[place].Id, known, server);
        // A server that is set back again and again gives the same one each time.
        for (var free = int.MinValue; project < 0 && IsTaken(project); free++)
            project = free;
        Renumber(RoomsAt(place), project, known, server);
        var design = Designs[place];
        design.Id = NumberOf(design.Id, design.CreateDate, known, server);
        design.ProjectId = project;
        design.CustomerRoomId = Rooms[place].Id;
        (Rows[place].Id, Details[place].Id) = (project, project);
    }

    /// <summary>Gives the rooms of a project and their designs the numbers of the present server, or others of this device.</summary>
    /// <param name="known">The present server has them.</param>
    internal static void Renumber(IEnumerable<CustomerRoomDTO> rooms, int project, bool known, int server = 0)
    {
        // Some records may be in several lists: a number that has been changed stays.
        foreach (var room in rooms)
        {
            (room.Id, room.ProjectId) = (NumberOf(room.Id, room.CreateDate, known, server), project);
            foreach (var design in room.RoomDesigns ?? [])
            {
                design.Id = NumberOf(design.Id, design.CreateDate, known, server);
                design.ProjectId = project;
                design.CustomerRoomId = room.Id;
            }
        }
    }

    /// <summary>Only what a server has made has a time, and has had a number there.</summary>
    static int NumberOf(int id, DateTime made, bool known, int server) => known && made == default ? id : NumberOf(id, known, server);

    static int NumberOf(int id, bool known, int server) =>
        id < 0 != known ? id : Counterpart(known || id >= MostNumbers ? id : id + server * MostNumbers);

    /// <summary>
    /// The place of a project; −1 without one. One with a number of this device is the server's where a room was made at the same time. One
    /// with the server's number is another where a room was not: a server that was set back gives its numbers again.
    /// </summary>
    /// <param name="rooms">As the server has them.</param>
    int PlaceOf(int project, params IReadOnlyCollection<CustomerRoomDTO> rooms)
    {
        var place = Details.LastOf(project);
        bool IsOther(CustomerRoomDTO own) => rooms.Any(room => room.Id == own.Id && !SavedWork.MayBeSame(room.CreateDate, own.CreateDate));
        if (project <= 0 || place >= 0 && !Details[place].CustomerRooms.Exists(IsOther))
            return place;
        bool IsCounterpart(int at) => Counterpart(Details.OwnerAt(at)) == project && IsKnown(at, rooms);
        var counterpart = Details.Count - 1;
        while (counterpart >= 0 && !IsCounterpart(counterpart))
            counterpart--;
        if (counterpart >= 0)
            Renumber(counterpart, known: true);
        return counterpart;
    }

    /// <summary>The server has one of its rooms, which goes by a number of this device.</summary>
    bool IsKnown(int place, IReadOnlyCollection<CustomerRoomDTO> rooms) =>
        Details[place]
            .CustomerRooms.Exists(own =>
                own.Id < 0 && rooms.Any(room => room.Id == Counterpart(own.Id) && SavedWork.IsSame(room.CreateDate, own.CreateDate))
            );

    /// <summary>
    /// The place of a project that is to be kept; −1 for a new one. Whatever else went by its number gets another one: since the project was
    /// opened, other devices may have given that to the next one.
    /// </summary>
    /// <param name="formerly">Its number, and that of the saved room, before the server gave them others.</param>
    int PlaceOf(ProjectDTO project, (int Project, int Room) formerly, params IReadOnlyCollection<CustomerRoomDTO> rooms)
    {
        // One of an earlier version has no mark until it has been written once.
        var place = project.KeptAs is null ? Details.LastOf(formerly.Project) : Details.PlaceOf(project);
        // Another device has gone on with it, and the same server or another one has made it anew for that one: both stay.
        if (
            place >= 0
            && Details.OwnerAt(place) is var number
            && number != project.Id
            && number != formerly.Project
            && (number > 0 || !IsKnown(place, rooms) && !IsSame(place))
        )
            place = -1;
        if (place < 0 && PlaceOf(project.Id, rooms) is >= 0 and var found && !IsAnother(found))
            place = found;
        if (place >= 0 && Details.OwnerAt(place) != project.Id)
            Renumber(place, IsKnown(place, rooms), taken: project.Id);
        for (var other = 0; other < Details.Count; other++)
            if (other != place && Details.OwnerAt(other) == project.Id)
                Renumber(other, known: false, taken: project.Id);
        return place;

        bool IsAnother(int at) => (project.KeptAs, Details.KeptAt(at)) is ({ } his, { } its) && his != its && !IsSame(at);
        bool IsSame(int at) =>
            Details[at]
                .CustomerRooms.Exists(own =>
                    Was(own.Id, formerly.Room)
                    || rooms.Any(room => room.Id == own.Id && SavedWork.MayBeSame(room.CreateDate, own.CreateDate))
                );
    }

    public void Write(string folder)
    {
        (string Name, Action<Stream> Write)[] files =
        [
            (DetailsFile, Details.Write),
            (RowsFile, Rows.Write),
            (RoomsFile, Rooms.Write),
            (DesignsFile, Designs.Write),
        ];
        foreach (var (name, _) in files)
            Files.RemoveUnfinished(folder, name);
        Files.WriteTogether([.. files.Select(file => (Path.Combine(folder, file.Name), file.Write))]);
    }

    /// <summary>Takes out everything that belongs to a project.</summary>
    public void Remove(ProjectDTO project)
    {
        while (Details.PlaceOf(project) is >= 0 and var place)
        {
            Rows.RemoveAt(place);
            Details.RemoveAt(place);
            Rooms.RemoveAt(place);
            Designs.RemoveAt(place);
        }
    }

    /// <summary>Takes out one of a project's designs, or a room with all of them. With its last room the project goes.</summary>
    public void Remove(ProjectDTO project, int room, int? design)
    {
        if (Details.PlaceOf(project) is not (>= 0 and var at))
            return;
        var rooms = Details[at].CustomerRooms;
        if (design is null)
            rooms.RemoveAll(known => known.Id == room);
        else
            rooms.Find(known => known.Id == room)?.RoomDesigns?.RemoveAll(known => known.Id == design);
        if (rooms.Count == 0)
        {
            Remove(project);
            return;
        }
        // What was saved last stands for the project: where that has gone, something else does.
        var shown = rooms.Find(known => known.Id == Rooms[at].Id && HasDesigns(known)) ?? rooms.FindLast(HasDesigns) ?? rooms[^1];
        Designs[at] = shown.RoomDesigns?.Find(known => known.Id == Designs[at].Id)
            ?? shown.RoomDesigns?.LastOrDefault()
            ?? new RoomDesignDTO { Id = Details.OwnerAt(at), ProjectId = Details.OwnerAt(at) };
        (Rooms[at], Rows[at].CustomerRooms) = (shown, [shown]);
    }

    static bool HasDesigns(CustomerRoomDTO room) => room.RoomDesigns is { Count: > 0 };

    static StoredRecords<T> ReadOrPutAside<T>(string folder, string name)
        where T : BaseDTO
    {
        var path = Path.Combine(folder, name);
        try
        {
            return StoredRecords<T>.Read(path) ?? [];
        }
        catch (JsonException error)
        {
            Files.PutAside(path, error.Message);
            return [];
        }
    }

    // The latest one is the one that was saved last.
    static CustomerRoomDTO RoomOf(ProjectVM project) =>
        project.CustomerRooms.LastOrDefault() ?? new CustomerRoomDTO { Id = project.Id, ProjectId = project.Id };

    static T Copy<T>(ProjectDTO from, T to)
        where T : ProjectDTO
    {
        (to.Id, to.ProjectName, to.Date, to.CustomerRooms) = (from.Id, from.ProjectName, from.Date ?? from.CreateDate, from.CustomerRooms);
        to.Changed = from.Changed;
        to.CustomerName = from.CustomerName;
        to.CustomerPhone = from.CustomerPhone;
        to.CustomerMail = from.CustomerMail;
        to.UnsavedOffers = from.UnsavedOffers;
        (to.Keeper, to.KeptAs) = (from.Keeper, from.KeptAs);
        return to;
    }
}
