using Engine;
using LocalServer.Http;
using Venmora.Backend;
using Venmora.Designer;
using Venmora.Products;
using Venmora.Tests.Workspace;
using static Venmora.Tests.Designer.FurnishingTests;

namespace Venmora.Tests.Designer;

/// <summary>Furnished rooms to start from.</summary>
public sealed class ShowcaseTests(DemoServer demo) : IClassFixture<DemoServer>
{
    static void UntilOpen(Visitor visitor)
    {
        visitor.Until(() => visitor.World.Find<SessionRoom>("SCRIPTS") is { IsOpen: true }, 60);
        visitor.Frames(120);
    }

    static (List<(string, System.Numerics.Vector3)> Seen, string Walls) Look(World world)
    {
        var seen = world.Find("SceneObjects")!.All<MeshRenderer>().Where(part => !part.Object.Path.Contains("SelectedCanvas")).Select(part =>
            ($"{part.Object.Path} {part.SharedMaterials.FirstOrDefault()?.Name.Replace(" (Instance)", "")}", part.Object.Position)).OrderBy(part => part.Item1, StringComparer.Ordinal).ToList();
        return (seen, string.Join(' ', world.Find<GUIScript>("SCRIPTS")!.Room.walls));
    }

    [Fact]
    public void A_showcase_is_the_design_that_it_was_made_from_and_can_be_saved_as_a_project()
    {
        using var visitor = new Visitor(demo);
        visitor.OpenHome();
        visitor.Click("Vitrinler");
        visitor.Until(() => visitor.Sees("Kıyı Salon"));
        visitor.Click("Kıyı Salon");
        UntilOpen(visitor);
        var session = Repository.Current;
        var first = Look(visitor.World);
        Assert.False(visitor.World.Find<DesignSaving>("SCRIPTS")!.Changed);

        session.BeginProject("Kıyı", "Deniz Kara", "", "deniz@kara.example", "");
        visitor.Click("Kaydet");
        visitor.Until(() => !session.IsSaving);
        Assert.Equal(SavePlace.Backend, session.Saved.Place);
        var request = QVSConnectionPool.Client.Get(QVS_URL.GET_PROJECT_BY_ID, $"?Id={session.SelectedProject!.Id}");
        visitor.Until(() => request.Done);
        var room = request.Result<Project>()!.CustomerRooms!.Single();
        session.Select(new ProjectVM { Id = room.ProjectId }, room, room.RoomDesigns!.Single());
        visitor.World.OpenScene(SceneNames.Designer);
        visitor.Frames(3);
        UntilOpen(visitor);
        var second = Look(visitor.World);
        Assert.Equal(first.Walls, second.Walls);
        SavedRoomTests.AssertSame(first.Seen, second.Seen);
    }
}
