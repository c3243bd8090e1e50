using Engine;
using Newtonsoft.Json;
using Venmora.Backend;

namespace Venmora;

/// <summary>
/// Projects that are kept on this device, in four files of one folder. The same place in each file belongs to the same project: its row
/// in the list, the whole project that is opened again, its room and its design.
/// </summary>
public sealed partial record LocalProjects(List<ProjectDTO> Rows, List<ProjectVM> Details, List<CustomerRoomDTO> Rooms, List<RoomDesignDTO> Designs)
{
    const string RowsFile = "Projects.txt", DetailsFile = "ProjectDetails.txt", RoomsFile = "Rooms.txt", DesignsFile = "Designs.txt";

    /// <summary>The details hold everything and are written first, so what the other files lack is made from them.</summary>
    /// <exception cref="InvalidDataException">The details are there and cannot be read: nothing may be written over them. The message is their path.</exception>
    public static LocalProjects Read(string folder)
    {
        var path = Path.Combine(folder, DetailsFile);
        List<ProjectVM>? details;
        try { details = ReadList<ProjectVM>(path); }
        catch (JsonException error) { throw new InvalidDataException(path, error); }

        var rows = ReadOrPutAside<ProjectDTO>(folder, RowsFile);
        // Somebody has taken the details away. The rows have the rooms too.
        details ??= rows.ConvertAll(row => Copy(row, new ProjectVM()));
        return new LocalProjects(
            Beside(details, rows, row => row.Id, project => Copy(project, new ProjectDTO())),
            details,
            Beside(details, ReadOrPutAside<CustomerRoomDTO>(folder, RoomsFile), room => OwnerOf(room.ProjectId, room.Id), RoomOf),
            Beside(details, ReadOrPutAside<RoomDesignDTO>(folder, DesignsFile), design => OwnerOf(design.ProjectId, design.Id),
                project => RoomOf(project).RoomDesigns?.FirstOrDefault() ?? new RoomDesignDTO { Id = project.Id, ProjectId = project.Id }));
    }

    public void Write(string folder)
    {
        (string Name, object List)[] files = [(DetailsFile, Details), (RowsFile, Rows), (RoomsFile, Rooms), (DesignsFile, Designs)];
        foreach (var (name, _) in files) Files.RemoveUnfinished(folder, name);
        Files.WriteTexts([.. files.Select(file => (Path.Combine(folder, file.Name), RecordJson.WritePlain(file.List)))]);
    }

    /// <summary>Takes out everything that belongs to a project.</summary>
    public void Remove(int id)
    {
        for (var i = Details.Count - 1; i >= 0; i--)
        {
            if (Details[i].Id != id) continue;
            Rows.RemoveAt(i);
            Details.RemoveAt(i);
            Rooms.RemoveAt(i);
            Designs.RemoveAt(i);
        }
    }

    /// <summary>Absent when there is no such file.</summary>
    static List<T>? ReadList<T>(string path) => Files.ReadText(path) is { } text ? RecordJson.Read<List<T>>(text) ?? [] : null;

    static List<T> ReadOrPutAside<T>(string folder, string name)
    {
        var path = Path.Combine(folder, name);
        try { return ReadList<T>(path) ?? []; }
        catch (JsonException error)
        {
            Files.PutAside(path, error.Message);
            return [];
        }
    }

    /// <summary>One item for each project: the one at its place, else another one of the project, else a new one.</summary>
    static List<T> Beside<T>(List<ProjectVM> projects, List<T> items, Func<T, int> ownerOf, Func<ProjectVM, T> make) => [.. projects.Select((project, place) =>
    {
        if (place >= items.Count || ownerOf(items[place]) != project.Id) place = items.FindIndex(item => ownerOf(item) == project.Id);
        return place < 0 ? make(project) : items[place];
    })];

    /// <summary>Rooms and designs have ids of their own, or that of the project and no other.</summary>
    static int OwnerOf(int projectId, int id) => projectId == 0 ? id : projectId;

    // The latest one is the one that was saved last.
    static CustomerRoomDTO RoomOf(ProjectVM project) => project.CustomerRooms.LastOrDefault() ?? new CustomerRoomDTO { Id = project.Id, ProjectId = project.Id };

    static T Copy<T>(ProjectDTO from, T to) where T : ProjectDTO
    {
        (to.Id, to.ProjectName, to.Date, to.CustomerRooms) = (from.Id, from.ProjectName, from.Date ?? from.CreateDate, from.CustomerRooms);
        (to.CustomerName, to.CustomerPhone, to.CustomerMail) = (from.CustomerName, from.CustomerPhone, from.CustomerMail);
        return to;
    }
}
