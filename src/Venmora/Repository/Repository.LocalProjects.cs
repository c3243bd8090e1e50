using System.Collections;
using Engine;
using Venmora.Backend;
using Venmora.Shell;

namespace Venmora;

public sealed partial class Repository
{
    /// <summary>What was read last. Nothing after a save and in the designer, where few ask for it and it takes much memory.</summary>
    LocalProjects? local = new([], [], [], []);

    LocalProjects Local
    {
        get
        {
            if (local is null)
            {
                var (folder, reading) = (LocalProjectPath, ReadLocal(LocalProjectPath));
                Task.WaitAny(reading);
                TakeLocal(reading, folder);
            }
            return local!;
        }
    }

    /// <summary>Where projects are kept on this device: a folder that the user chose, else the program's own.</summary>
    public string LocalProjectPath
    {
        get => field ??= PreferenceStore.GetString("LocalProjectPath") is { Length: > 0 } chosen ? chosen : DataFolder.Current.Path;
        set;
    }

    public StoredRecords<ProjectDTO> LocalProjectList => Local.Rows;
    public StoredRecords<ProjectVM> LocalProjectDetailList => Local.Details;
    public StoredRecords<CustomerRoomDTO> LocalRoomList => Local.Rooms;
    public StoredRecords<RoomDesignDTO> LocalDesignList => Local.Designs;

    /// <summary>The file or folder for which the local projects could not be read the last time; empty when they were.</summary>
    public string LocalProjectsError { get; private set; } = "";

    /// <summary>Reads the local projects anew. They hold whole designs, so they are read beside the main loop.</summary>
    public IEnumerator GetLocalProjects()
    {
        string folder;
        Task<LocalProjects> reading;
        int before;
        do
        {
            (before, folder, reading) = (localChanges, LocalProjectPath, ReadLocal(LocalProjectPath));
            yield return reading;
        } while (before != localChanges);
        TakeLocal(reading, folder);
    }

    /// <summary>How often something was written there that whoever is reading may have missed.</summary>
    int localChanges;

    /// <summary>The same when nobody has read them since they changed.</summary>
    public IEnumerator KnowLocalProjects()
    {
        if (local is null)
            yield return GetLocalProjects();
    }

    static Task<LocalProjects> ReadLocal(string folder) => ReadLocal(folder, Keeper.Present);

    static Task<LocalProjects> ReadLocal(string folder, Keeper keeper) =>
        Task.Run(() =>
        {
            // A folder on a drive that is not connected is not an empty one.
            if (!Directory.Exists(folder))
                throw new DirectoryNotFoundException("There is no such folder.");
            var read = LocalProjects.Read(folder, keeper);
            // All cards are made at once.
            foreach (var _ in read.Rows) { }
            return read;
        });

    /// <summary>
    /// What earlier versions have left without a keeper belongs to whoever signs in first, also when he never looks at it.
    /// </summary>
    internal void TakeUnkept()
    {
        var (folder, keeper) = (LocalProjectPath, Keeper.Present);
        Task.Run(() =>
        {
            try
            {
                if (Directory.Exists(folder) && LocalProjects.Read(folder, keeper).HasTaken)
                    LocalProjects.Change(folder, _ => { }, keeper);
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException or InvalidDataException)
            {
                Log.Warning($"The projects of earlier versions were not taken over: {error.Message}");
            }
        });
    }

    void TakeLocal(Task<LocalProjects> reading, string folder)
    {
        if (reading.IsCompletedSuccessfully)
            (local, LocalProjectsError) = (reading.Result, "");
        else
        {
            var error = reading.Exception!.GetBaseException();
            local = new([], [], [], []);
            LocalProjectsError = reading.Exception.InnerException is InvalidDataException damaged ? damaged.Message : folder;
            Log.Warning($"The local projects cannot be read: {LocalProjectsError}: {error.Message}");
        }
    }

    /// <summary>Until somebody asks for them again.</summary>
    public void ForgetLocalProjects() => (local, LocalProjectsError, localChanges) = (null, "", localChanges + 1);

    /// <summary>The projects of this device of which the backend does not have the last state, for the user.</summary>
    public string NamesOfUnsent()
    {
        var names = string.Join(", ", Local.Ahead.Select(project => $"“{ProjectName.Shown(project)}”"));
        ForgetLocalProjects();
        return names;
    }

    /// <summary>
    /// This device has a newer state of the project than the backend, which nobody is bringing there at the moment.
    /// </summary>
    public bool WaitsHere(ProjectDTO project) => LocalProjectDetailList.IsAhead(project.Id) && !IsUnderWay(project);

    /// <summary>The same for a design of the selected project. Cards wait for no files, so what was read last tells it.</summary>
    public bool WaitsHere(RoomDesignDTO design) =>
        !localProject
        && local is not null
        && SelectedProject is { } project
        && WaitsHere(project)
        && FindLocalProject(project.Id)?.CustomerRooms.Exists(room => LocalProjects.IsAhead(room, design.Id)) == true;

    /// <summary>Keeps an offer that nobody has saved on this device.</summary>
    public void KeepOffer(ProjectVM offer)
    {
        if (!Keeper.Present.IsNobody && ChangeLocal(current => current.KeepOffer(offer)))
            ForgetLocalProjects();
    }

    /// <summary>The backend has such an offer now, as far as it is in this currency.</summary>
    public void RemoveOffer(int id, string currency)
    {
        if (ChangeLocal(current => current.RemoveOffer(id, currency)))
            ForgetLocalProjects();
    }

    /// <summary>Removes a project from this device; the backend keeps its own.</summary>
    public bool RemoveLocalProject(ProjectDTO project)
    {
        if (!ChangeLocal(current => current.Remove(project)))
            return false;
        local?.Remove(project);
        return true;
    }

    /// <summary>Removes one of the designs of the selected project from this device, or a room with all of them.</summary>
    public bool RemoveLocal(CustomerRoomDTO room, RoomDesignDTO? design = null)
    {
        if (!ChangeLocal(current => current.Remove(SelectedProject!, room.Id, design?.Id)))
            return false;
        ForgetLocalProjects();
        return true;
    }

    bool ChangeLocal(Action<LocalProjects> change)
    {
        try
        {
            // Another save may have written the files since they were listed.
            LocalProjects.Change(LocalProjectPath, change, Keeper.Present);
            localChanges++;
            return true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or InvalidDataException)
        {
            Log.Warning($"Nothing was changed on this device: {error.Message}");
            return false;
        }
    }

    /// <summary>A project of this device with everything in it.</summary>
    public ProjectVM? FindLocalProject(int id) => LocalProjectDetailList.Of(id);

    /// <summary>The same for one that was listed before.</summary>
    public ProjectVM? FindLocalProject(ProjectDTO listed) =>
        LocalProjectDetailList.PlaceOf(listed) is >= 0 and var at ? LocalProjectDetailList[at] : null;

    /// <summary>Opens the design of a project of this device that was saved last; false when the project has no room.</summary>
    public bool OpenLocalProject(ProjectDTO selected)
    {
        var at = LocalProjectDetailList.PlaceOf(selected);
        if (at < 0 || LocalProjectDetailList[at] is not { CustomerRooms: [.., var last] } found)
            return false;
        var room = found.CustomerRooms.Find(room => room.Id == LocalRoomList[at].Id) ?? last;
        Select(
            found,
            room,
            room.RoomDesigns?.Find(design => design.Id == LocalDesignList[at].Id) ?? room.RoomDesigns?.LastOrDefault(),
            local: true
        );
        Need<PreProcessor>().LoadLevelAsync(SceneNames.Designer);
        return true;
    }
}
