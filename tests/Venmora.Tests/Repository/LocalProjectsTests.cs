using Engine;
using Venmora.Backend;
using Venmora.Shell;
using Venmora.Workspace;

namespace Venmora.Tests.Sessions;

public sealed class LocalProjectsTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("venmora-").FullName;
    readonly World world = new();

    public LocalProjectsTests() => _ = new DataFolder(folder);

    public void Dispose() => Directory.Delete(folder, recursive: true);

    static LocalProjects Three() => new(
        [.. Ids.Select(id => new ProjectDTO { Id = id })], [.. Ids.Select(id => new ProjectVM { Id = id, CustomerRooms = [new() { Id = id }] })],
        [.. Ids.Select(id => new CustomerRoomDTO { Id = id })], [.. Ids.Select(id => new RoomDesignDTO { Id = id })]);

    static readonly int[] Ids = [7, 8, 9];

    [Fact]
    public void Projects_are_opened_from_the_folder_that_the_user_chose()
    {
        var chosen = Path.Combine(folder, "Projelerim");
        Three().Write(chosen);
        PreferenceStore.SetString("LocalProjectPath", chosen);
        var session = world.Add(new SceneObject("Repository", new Repository(), new PreProcessor())).Need<Repository>();
        var reading = session.Run(session.GetLocalProjects());
        for (; !reading.Done; Thread.Sleep(1)) world.Frame(0.02);
        Assert.Equal(Ids, session.LocalProjectList.Select(project => project.Id));
        Assert.False(session.OpenLocalProject(new() { Id = 1 }));
        Assert.True(session.OpenLocalProject(new() { Id = 8 }));
        Assert.Equal((8, 8, true), (session.SelectedProject!.Id, session.SelectedRoom!.Id, session.localProject));
    }

    [Fact]
    public void A_project_leaves_all_files_and_a_broken_file_is_never_written_over()
    {
        Three().Write(folder);
        var session = world.Add(new SceneObject("Repository", new Repository())).Need<Repository>();
        Assert.True(session.RemoveLocalProject(8));
        var left = LocalProjects.Read(folder);
        int[][] ids = [[.. left.Rows.Select(item => item.Id)], [.. left.Details.Select(item => item.Id)], [.. left.Rooms.Select(item => item.Id)], [.. left.Designs.Select(item => item.Id)]];
        Assert.All(ids, list => Assert.Equal([7, 9], list));

        var details = Path.Combine(folder, "ProjectDetails.txt");
        File.WriteAllText(details, "[{\"Id\": 7");
        Assert.False(session.RemoveLocalProject(7));
        Assert.Equal("[{\"Id\": 7", File.ReadAllText(details));
    }
}
