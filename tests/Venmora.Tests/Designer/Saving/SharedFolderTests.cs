/*
 * Plays out a second device working on the same project while a Furnisher session has it open.
 * OnDevice edits the room's records in the shared folder as that device would, and Send changes
 * the server's copy the way a colleague would. Each test then saves through the designer and reads
 * the folder back with LocalProjects.Read, and some compare it with what the server holds. Where
 * the order of events matters, a Late fault holds an answer back between UntilHeld and
 * LetAnswersCome.
 */
using LocalServer.Http;
using Venmora.Backend;
using Venmora.Designer;
using Venmora.Tests.Workspace;
using static Venmora.Tests.Designer.FurnishingTests;
using static Venmora.Tests.Designer.SavingTests;

namespace Venmora.Tests.Designer;

/// <summary>Two devices keep their projects in one folder.</summary>
public sealed class SharedFolderTests(DemoServer demo) : IClassFixture<DemoServer>
{
    /// <summary>
    /// Gives the room's design a floor and the entry "theirs" in Unanswered, by which later
    /// assertions recognise it. Single throws if the room holds more than one design, so call this
    /// before a save has put a second one beside it.
    /// </summary>
    static void SaveDesignElsewhere(Furnisher user)
    {
        static void Change(RoomDesignDTO theirs) => (theirs.FloorTextureCode, theirs.Unanswered) = (Article.WalnutPlanks, ["theirs"]);
        OnDevice(user, room => Change(room.RoomDesigns!.Single()));
    }

    [Fact]
    public void What_another_device_has_saved_into_the_shared_folder_stays_beside_this_ones()
    {
        using var user = new Furnisher(demo);
        var project = NewProject(user, "Ortak Klasör");
        SaveDesignElsewhere(user);
        user.Place(Article.Armchair, 1, 1);
        Save(user);
        Assert.True(user.Visitor.Sees("başka biri"));
        user.Visitor.Click("Tamam");
        // Saved once more, it is the same one.
        user.Place(Article.Pouf, -1, -1);
        Save(user);
        // Reduces each design to its floor and number of products. The arrays are compared in
        // order, so the position of a design counts too.
        static (string?, int)[] Told(CustomerRoomDTO room) =>
            [.. room.RoomDesigns!.Select(design => (design.FloorTextureCode, design.CustomerRoomProducts!.Count))];
        // Theirs comes first with its floor and no products, then this session's with the armchair
        // and the pouf. A third entry would mean that the second save had branched off again.
        Assert.Equal(
            [(Article.WalnutPlanks, 0), (null, 2)],
            Told(LocalProjects.Read(user.Session.LocalProjectPath).Details.Single().CustomerRooms.Single())
        );
        // The first design has no floor on the server, because the other device wrote its change
        // to the folder alone.
        Assert.Equal([(null, 0), (null, 2)], Told(Ask(user, project).CustomerRooms!.Single()));
    }

    /// <summary>
    /// Holds back the answer to one server call and lets the other device write to the folder
    /// meanwhile. The two later cases first prepare a conflict on the server: a different floor for
    /// AddRoomDesign, and walls changed on both sides for Detail/Id.
    /// </summary>
    [Theory]
    [InlineData("UpdateRoomDesign")]
    // A colleague has saved the design too: this one goes on beside it, or in a room of its own.
    [InlineData("AddRoomDesign")]
    [InlineData("Detail/Id")]
    public void An_answer_that_comes_late_leaves_what_another_device_has_saved_since(string call)
    {
        using var user = new Furnisher(demo);
        var project = NewProject(user, $"Geç Cevap {call}");
        user.Place(Article.Armchair, 1, 1);
        var there = Ask(user, project).CustomerRooms!.Single();
        if (call == "AddRoomDesign")
        {
            there.RoomDesigns!.Single().FloorTextureCode = Article.NaturalOakPlanks;
            Send(user, QVS_URL.EDIT_ROOMDESIGN, there.RoomDesigns!.Single());
        }
        else if (call == "Detail/Id")
        {
            there.CustomerRoomWalls![2].TextureCode = Article.NaturalOakPlanks;
            Send(user, QVS_URL.UpdateWalls, there);
            Surfaces.ApplyTexture(user.Room.GetWallByIndex(0), SurfaceTests.Fetch(user, Article.WalnutPanel));
        }
        // Added after Ask and Send have finished, so that the setup's own requests do not meet it.
        demo.Server.Faults.Add(new Fault(call, FaultKind.Late));
        // The save is only started here, because the other device has to write while IsSaving is
        // still true.
        user.Gui.Saving.Save();
        user.Visitor.UntilHeld();
        OnDevice(user, room => (room.CustomerRoomWalls![1].TextureCode, room.WallsUnanswered) = (Article.WalnutPanel, true));
        SaveDesignElsewhere(user);
        user.Visitor.LetAnswersCome();
        user.Visitor.Until(() => !user.Session.IsSaving);
        Assert.Equal(SavePlace.Backend, user.Session.Saved.Place);
        // Taken by index and not with Single, since a conflict may leave further rooms or designs
        // behind the first.
        var room = LocalProjects.Read(user.Session.LocalProjectPath).Details.Single().CustomerRooms[0];
        var design = room.RoomDesigns![0];
        Assert.Equal((Article.WalnutPlanks, "theirs"), (design.FloorTextureCode, design.Unanswered?.Single()));
        Assert.Equal((Article.WalnutPanel, true), (room.CustomerRoomWalls![1].TextureCode, room.WallsUnanswered));
    }

    /// <summary>
    /// Runs the visitor until the request is done and asserts that it succeeded, so a broken setup
    /// fails here and not in a later comparison.
    /// </summary>
    static void Send(Furnisher user, string path, BaseDTO record)
    {
        var request = QVSConnectionPool.GenerateJsonRequest(QVS_URL.baseURL + path, record.ToJSON());
        user.Visitor.Until(() => request.Done);
        Assert.False(request.Failed);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void What_another_device_saves_once_more_after_this_one_has_gone_on_from_it_stays_too(bool asCustomer)
    {
        using var user = new Furnisher(demo);
        var project = NewProject(user, $"Ortak Klasör {asCustomer}");
        SaveDesignElsewhere(user);
        Open(user, project);
        user.Visitor.Until(() => user.Visitor.Sees("Bu cihazdaki"));
        user.Visitor.Click("Bu cihazdaki");
        UntilOpen(user);
        user.Session.User = asCustomer;
        // The armchair is saved on top of their version without a message. They then save again,
        // so the pouf's save has to report somebody else.
        foreach (var (code, isBeside) in ((string, bool)[])[(Article.Armchair, false), (Article.Pouf, true)])
        {
            if (isBeside)
                SaveDesignElsewhere(user);
            user.Place(code, isBeside ? -1 : 1, 1);
            Save(user);
            Assert.Equal(isBeside, user.Visitor.Sees("başka biri"));
        }
        Assert.Contains(LocalProjects.Read(user.Session.LocalProjectPath).Details.Single().CustomerRooms[0].RoomDesigns!, design =>
            design.Unanswered?.Contains("theirs") == true
        );
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Walls_that_another_device_has_not_sent_yet_stay_in_a_shared_folder(bool changesWalls)
    {
        using var user = new Furnisher(demo);
        var project = NewProject(user, $"Ortak Duvar {changesWalls}");
        OnDevice(user, room =>
        {
            // Taken before the texture changes, so that KnownWalls lists the mark of the old walls
            // and then that of the new ones.
            var known = DesignMark.OfWalls(room);
            room.CustomerRoomWalls![1].TextureCode = Article.WalnutPlanks;
            (room.WallsUnanswered, room.KnownWalls) = (true, [known, DesignMark.OfWalls(room)]);
        });
        if (changesWalls)
            Surfaces.ApplyTexture(user.Room.GetWallByIndex(0), SurfaceTests.Fetch(user, Article.WalnutPanel));
        foreach (var place in (int[])[-1, 1])
        {
            user.Place(Article.Armchair, place, 1);
            Save(user);
            Assert.Equal(SavePlace.Backend, user.Session.Saved.Place);
            Assert.Equal(changesWalls && place < 0, user.Visitor.Sees("duvarlarını başka biri"));
            // A message left from the first round would still be seen in the second, where none is
            // expected.
            user.World.Interface.Overlay.Tree().FirstOrDefault(item => item.Name == "Question")?.Destroy();
        }
        var rooms = LocalProjects.Read(user.Session.LocalProjectPath).Details.Single().CustomerRooms;
        Assert.Equal(changesWalls ? 2 : 1, rooms.Count);
        Assert.True(rooms[0].WallsUnanswered);
        Assert.Equal(Article.WalnutPlanks, rooms[0].CustomerRoomWalls![1].TextureCode);
        // With changed walls, the first room's design stays empty and the new room has both
        // armchairs, hence 0 and 2. Otherwise the one room has both.
        Assert.Equal(
            changesWalls ? [0, 2] : [2],
            Ask(user, project).CustomerRooms!.Select(room => room.RoomDesigns!.Single().CustomerRoomProducts?.Count ?? 0)
        );
    }

    [Fact]
    public void A_folder_that_is_there_again_when_the_answer_comes_keeps_nothing_older()
    {
        using var user = new Furnisher(demo);
        NewProject(user, "Kayıp Klasör");
        user.Place(Article.Armchair, 1, 1);
        demo.Server.Faults.Add(new Fault("UpdateRoomDesign", FaultKind.Fails));
        Save(user);
        demo.Server.Faults.Clear();
        user.Place(Article.Pouf, -1, 1);
        var lockFile = Path.Combine(user.Session.LocalProjectPath, "Projects.lock");
        File.Delete(lockFile);
        // A directory under the lock file's name cannot be opened as a file, so the folder is out
        // of reach when the save starts. It is removed before the answer comes.
        Directory.CreateDirectory(lockFile);
        demo.Server.Faults.Add(new Fault("UpdateRoomDesign", FaultKind.Late));
        user.Gui.Saving.Save();
        user.Visitor.UntilHeld();
        Directory.Delete(lockFile);
        user.Visitor.LetAnswersCome();
        user.Visitor.Until(() => !user.Session.IsSaving);
        Assert.Equal(SavePlace.Backend, user.Session.Saved.Place);
        var design = LocalProjects.Read(user.Session.LocalProjectPath).Details.Single().CustomerRooms.Single().RoomDesigns!.Single();
        // Two products and no Unanswered show that the state of the failed first save, with its
        // single armchair, has been replaced.
        Assert.Equal((2, null), (design.CustomerRoomProducts!.Count, design.Unanswered));
    }
}
