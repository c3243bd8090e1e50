using Engine;
using Venmora.Backend;

namespace Venmora.Tests.Sessions;

/// <summary>Several people and servers have projects in one folder, some with the same numbers.</summary>
public sealed class KeeperTests : IDisposable
{
    static readonly Keeper elif = new("elif@venmora.example", "https://sales.venmora.example"), mert = new("mert@venmora.example", elif.Server), demo = new(elif.Account, "own 7"), guest = new("", elif.Server);
    static readonly DateTime made = new(2026, 5, 4, 10, 20, 30);

    readonly string folder = Directory.CreateTempSubdirectory("venmora-").FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    void Keep(Keeper? keeper, int id, string name, DateTime made = default) => LocalProjects.Change(folder, current =>
        current.Keep(new ProjectVM { Id = id, ProjectName = name }, new CustomerRoomDTO { Id = id + 1, CreateDate = made }, new RoomDesignDTO { Id = id + 2, CreateDate = made }), keeper);

    string[] Names(Keeper? keeper) => [.. LocalProjects.Read(folder, keeper).Details.Select(project => project.ProjectName!)];

    [Fact]
    public void Each_sees_replaces_and_removes_only_his_own_and_the_others_stand_as_before()
    {
        Keep(elif, 7, "Elif 7");
        Keep(mert, 7, "Mert 7");
        Keep(demo, 7, "Demo 7");
        Keep(elif, 8, "Elif 8");
        Keep(mert, 9, "Mert 9");
        Assert.Equal([["Elif 7", "Elif 8"], ["Mert 7", "Mert 9"], ["Demo 7"], []], new[] { elif, mert, demo, guest }.Select(Names));

        var details = Path.Combine(folder, "ProjectDetails.txt");
        const string later = "\"ofALaterVersion\":1,\"ProjectName\":\"Mert 9\"";
        File.WriteAllText(details, File.ReadAllText(details).Replace("\"ProjectName\":\"Mert 9\"", later));
        Keep(elif, 7, "Elif 7, yeni");
        Assert.Equal(["Elif 7, yeni", "Mert 7", "Demo 7", "Elif 8", "Mert 9"], Names(null));
        LocalProjects.Change(folder, current => current.Remove(7), mert);
        Assert.Equal(["Elif 7, yeni", "Demo 7", "Elif 8", "Mert 9"], Names(null));
        var others = LocalProjects.Read(folder, demo);
        Assert.Equal((7, 8, 9), (others.Details.Single().Id, others.Rooms.Single().Id, others.Designs.Single().Id));
        Assert.Contains(later, File.ReadAllText(details));
    }

    [Fact]
    public void What_nobody_has_goes_to_the_first_who_signs_in_and_its_numbers_mean_nothing_until_the_server_knows_them()
    {
        Keep(null, 60, "Eski", made);
        Assert.Empty(Names(guest));
        Assert.Equal(["Eski"], Names(elif));
        LocalProjects.Change(folder, _ => { }, elif);
        Assert.Empty(Names(mert));

        // Another project has its number on the server: both are kept.
        Assert.Null(LocalProjects.Find(folder, 60, 62, elif, new CustomerRoomDTO { Id = 61, CreateDate = made.AddHours(1) }));
        Keep(elif, 60, "Başka", made.AddHours(1));
        Assert.Equal(["Eski", "Başka"], Names(elif));
        Assert.Equal([true, false], LocalProjects.Read(folder, elif).Details.Select(project => project.Id < 0));
    }

    [Fact]
    public void A_project_of_an_earlier_version_is_the_servers_where_its_room_was_made_at_the_same_time()
    {
        Keep(null, 60, "Eski", made);
        var room = new CustomerRoomDTO { Id = 61, CreateDate = made.AddMilliseconds(400) };
        Assert.Equal((61, 62), LocalProjects.Find(folder, 60, 62, elif, room) is { } found ? (found.Room.Id, found.Design.Id) : default);
        Keep(elif, 60, "Yeni", made);
        Assert.Equal(["Yeni"], Names(elif));
        Assert.Equal(60, LocalProjects.Read(folder, elif).Details.Single().Id);
    }
}
