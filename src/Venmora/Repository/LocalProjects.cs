using Engine;
using Newtonsoft.Json;
using Venmora.Backend;

namespace Venmora;

/// <summary>
/// Projects that are kept on this device, in four files of one folder. The same place in each file belongs to the same project: its row
/// in the list, the whole project that is opened again, its room and its design.
/// </summary>
public sealed record LocalProjects(List<ProjectDTO> Rows, List<ProjectVM> Details, List<CustomerRoomDTO> Rooms, List<RoomDesignDTO> Designs)
{
    public static LocalProjects Read(string folder) => new(
        ReadList<ProjectDTO>(folder, "Projects.txt"), ReadList<ProjectVM>(folder, "ProjectDetails.txt"),
        ReadList<CustomerRoomDTO>(folder, "Rooms.txt"), ReadList<RoomDesignDTO>(folder, "Designs.txt"));

    /// <exception cref="InvalidDataException">A file is there and cannot be read: nothing may be written over it.</exception>
    static List<T> ReadList<T>(string folder, string name)
    {
        var path = Path.Combine(folder, name);
        try { return Files.ReadText(path) is { } text && RecordJson.Read<List<T>>(text) is { } list ? list : []; }
        catch (JsonException error) { throw new InvalidDataException($"{path}: {error.Message}", error); }
    }

    public void Write(string folder)
    {
        WriteList(Rows, "Projects.txt");
        WriteList(Details, "ProjectDetails.txt");
        WriteList(Rooms, "Rooms.txt");
        WriteList(Designs, "Designs.txt");

        void WriteList<T>(List<T> list, string name) => Files.WriteText(Path.Combine(folder, name), RecordJson.WritePlain(list), durable: true);
    }

    /// <summary>Takes out everything that belongs to a project.</summary>
    public void Remove(int id)
    {
        for (var i = Details.Count - 1; i >= 0; i--)
        {
            if (Details[i].Id != id) continue;
            // Files that have got out of step tell no longer whose room and design are whose.
            if (Rooms.Count == Details.Count && Designs.Count == Details.Count)
            {
                Rooms.RemoveAt(i);
                Designs.RemoveAt(i);
            }
            Details.RemoveAt(i);
        }
        Rows.RemoveAll(row => row.Id == id);
    }
}
