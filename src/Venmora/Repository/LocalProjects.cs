using Engine;
using Newtonsoft.Json;
using Venmora.Backend;

namespace Venmora;

/// <summary>
/// Projects that are kept on this device, in four files of one folder. The same place in each file belongs to the same project: its row
/// in the list, the whole project that is opened again, its room and its design.
/// </summary>
public sealed partial record LocalProjects(StoredRecords<ProjectDTO> Rows, StoredRecords<ProjectVM> Details, StoredRecords<CustomerRoomDTO> Rooms, StoredRecords<RoomDesignDTO> Designs)
{
    const string RowsFile = "Projects.txt", DetailsFile = "ProjectDetails.txt", RoomsFile = "Rooms.txt", DesignsFile = "Designs.txt";

    /// <summary>Whose projects these are, and the server that numbers them; absent for everybody's.</summary>
    public string? Keeper { get; init; }

    /// <summary>The details hold everything and are written first, so what the other files lack is made from them.</summary>
    /// <param name="keeper">Numbers mean something only to one user of one server: the projects of all others stay in the files and are not in the lists.</param>
    /// <exception cref="InvalidDataException">The details are there and cannot be read: nothing may be written over them. The message is their path.</exception>
    public static LocalProjects Read(string folder, string? keeper = null)
    {
        var path = Path.Combine(folder, DetailsFile);
        StoredRecords<ProjectVM>? details;
        try { details = StoredRecords<ProjectVM>.Read(path); }
        catch (JsonException error) { throw new InvalidDataException(path, error); }

        var rows = ReadOrPutAside<ProjectDTO>(folder, RowsFile);
        // Somebody has taken the details away. The rows have the rooms too.
        details ??= [.. rows.Select(row => Copy(row, new ProjectVM()))];
        var all = new LocalProjects(
            rows.Beside(details, project => Copy(project, new ProjectDTO())),
            details,
            ReadOrPutAside<CustomerRoomDTO>(folder, RoomsFile).Beside(details, RoomOf),
            ReadOrPutAside<RoomDesignDTO>(folder, DesignsFile).Beside(details,
                project => RoomOf(project).RoomDesigns?.FirstOrDefault() ?? new RoomDesignDTO { Id = project.Id, ProjectId = project.Id })) { Keeper = keeper };
        for (var place = details.Count - 1; place >= 0 && keeper is not null; place--)
        {
            // Whoever comes first takes over what earlier versions have left.
            if (details.KeeperAt(place) is not { } owner)
            {
                if (details[place] is { Id: >= 0, ProjectStatusDescription: "Offline" }) all.Renumber(place);
                continue;
            }
            if (owner == keeper) continue;
            all.Rows.PutAside(place);
            all.Details.PutAside(place);
            all.Rooms.PutAside(place);
            all.Designs.PutAside(place);
        }
        return all;
    }

    /// <summary>No server knows the project, so its number must not be one that servers give.</summary>
    void Renumber(int place)
    {
        var id = -1 - Details[place].Id;
        foreach (var room in Details[place].CustomerRooms.Append(Rooms[place]).Concat(Rows[place].CustomerRooms))
        {
            (room.Id, room.ProjectId) = (id, id);
            foreach (var design in room.RoomDesigns ?? []) (design.Id, design.ProjectId, design.CustomerRoomId) = (id, id, id);
        }
        (Designs[place].Id, Designs[place].ProjectId, Designs[place].CustomerRoomId) = (id, id, id);
        (Rows[place].Id, Details[place].Id) = (id, id);
    }

    public void Write(string folder)
    {
        (string Name, Action<Stream> Write)[] files = [(DetailsFile, Details.Write), (RowsFile, Rows.Write), (RoomsFile, Rooms.Write), (DesignsFile, Designs.Write)];
        foreach (var (name, _) in files) Files.RemoveUnfinished(folder, name);
        Files.WriteTogether([.. files.Select(file => (Path.Combine(folder, file.Name), file.Write))]);
    }

    /// <summary>Takes out everything that belongs to a project.</summary>
    public void Remove(int id)
    {
        for (var i = Details.Count - 1; i >= 0; i--)
        {
            if (Details.OwnerAt(i) != id) continue;
            Rows.RemoveAt(i);
            Details.RemoveAt(i);
            Rooms.RemoveAt(i);
            Designs.RemoveAt(i);
        }
    }

    static StoredRecords<T> ReadOrPutAside<T>(string folder, string name) where T : BaseDTO
    {
        var path = Path.Combine(folder, name);
        try { return StoredRecords<T>.Read(path) ?? []; }
        catch (JsonException error)
        {
            Files.PutAside(path, error.Message);
            return [];
        }
    }

    // The latest one is the one that was saved last.
    static CustomerRoomDTO RoomOf(ProjectVM project) => project.CustomerRooms.LastOrDefault() ?? new CustomerRoomDTO { Id = project.Id, ProjectId = project.Id };

    static T Copy<T>(ProjectDTO from, T to) where T : ProjectDTO
    {
        (to.Id, to.ProjectName, to.Date, to.CustomerRooms) = (from.Id, from.ProjectName, from.Date ?? from.CreateDate, from.CustomerRooms);
        (to.CustomerName, to.CustomerPhone, to.CustomerMail, to.Keeper) = (from.CustomerName, from.CustomerPhone, from.CustomerMail, from.Keeper);
        return to;
    }
}
