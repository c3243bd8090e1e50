using Engine;
using LocalServer.Http;
using Venmora.Backend;
using Venmora.Backend.Showcases;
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

    [Theory]
    [InlineData("Kıyı Salon")]
    [InlineData("Orman Mutfak")]
    public void A_showcase_is_the_design_that_it_was_made_from_and_can_be_saved_as_a_project(string title)
    {
        using var visitor = new Visitor(demo);
        visitor.OpenHome();
        visitor.Click("Vitrinler");
        visitor.Until(() => visitor.Sees(title));
        visitor.Click(title);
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

    static List<SceneList> Listed(Visitor visitor)
    {
        var request = QVSConnectionPool.Client.GetPublic(QVS_URL.GET_SHOWCASELIST);
        visitor.Until(() => request.Done);
        return request.Result<List<SceneList>>()!;
    }

    [Fact]
    public void In_an_open_project_a_showcase_takes_the_rooms_place_after_a_question()
    {
        using var user = new Furnisher(demo);
        var visitor = user.Visitor;
        user.Place("masa_yuvarlak", 1, 1);
        user.Session.BeginProject("Deniz Evi", "Deniz Kara", "", "deniz@kara.example", "");
        visitor.Click("Kaydet");
        visitor.Until(() => !user.Session.IsSaving);
        var ids = (user.Session.SelectedProject!.Id, user.Session.SelectedRoom!.Id, user.Session.SelectedDesign!.Id);

        visitor.Click("Vitrin");
        visitor.Until(() => visitor.Sees("Kıyı Salon"));
        visitor.Click("Kıyı Salon");
        visitor.Click("Vazgeç");
        Assert.Equal("masa_yuvarlak", user.Products.Single().Need<ObjectProperties>().kodu);

        // Without an answer the room is as it was.
        demo.Server.Faults.Add(new Fault("scene/get", FaultKind.Fails, 503));
        visitor.Click("Kıyı Salon");
        visitor.Click("Değiştir");
        visitor.Until(() => user.Message.Contains("yüklenemedi"));
        Assert.Single(user.Products);
        demo.Server.Faults.Clear();

        var gui = user.Gui;
        visitor.Click("Kıyı Salon");
        visitor.Click("Değiştir");
        visitor.Until(() => user.World.Find<GUIScript>("SCRIPTS") is { } now && now != gui);
        UntilOpen(visitor);
        Assert.Contains("kanepe_uclu", user.Products.Select(item => item.Need<ObjectProperties>().kodu));
        Assert.DoesNotContain("masa_yuvarlak", user.Products.Select(item => item.Need<ObjectProperties>().kodu));
        Assert.Equal((false, true), (user.Gui.Bench.History.CanUndo, user.Gui.Saving.Changed));

        visitor.Click("Kaydet");
        visitor.Until(() => !user.Session.IsSaving);
        Assert.Equal((SavePlace.Backend, ids), (user.Session.Saved.Place, (user.Session.SelectedProject!.Id, user.Session.SelectedRoom!.Id, user.Session.SelectedDesign!.Id)));
    }

    [Fact]
    public void A_design_is_published_only_when_it_is_saved()
    {
        using var user = new Furnisher(demo);
        var visitor = user.Visitor;
        user.Place("koltuk_mese", 1, 1);
        user.Session.BeginProject("Kara Evi", "Deniz Kara", "", "deniz@kara.example", "");
        visitor.Click("Kaydet");
        visitor.Until(() => !user.Session.IsSaving);
        var before = Listed(visitor).Count;

        demo.Server.Faults.Add(new Fault("UpdateRoomDesign", FaultKind.Fails, 503));
        user.Session.SaveShowCase();
        visitor.Until(() => user.Message.Contains("yayınlanmadı"));
        Assert.Equal(before, Listed(visitor).Count);
        demo.Server.Faults.Clear();

        user.Session.SaveShowCase();
        visitor.Until(() => user.Message.Contains("yayınlandı"));
        var made = Listed(visitor)[^1];
        Assert.Equal((before + 1, user.Session.SelectedDesign!.Title), (Listed(visitor).Count, made.Title));
    }
}
