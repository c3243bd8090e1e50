/*
 * Plays the end of the program during a save by letting a first Furnisher or Visitor work on a
 * temporary folder and disposing it; in most tests a second one on the same folder is the next
 * start. The moment of the end is set by a fault on the demo server, which fails a request, holds
 * it back or lets its answer get lost. What the next start shows, what lies in LocalProjects and
 * what Ask reads from the server are then compared. The server is shared by the tests of the
 * class, so names and fault counts must not depend on it being new.
 */
using Engine;
using LocalServer.Http;
using Venmora.Backend;
using Venmora.Designer;
using Venmora.RoomPlan;
using Venmora.Shell;
using Venmora.Tests.Workspace;
using Venmora.Workspace;
using static Venmora.Tests.Designer.FurnishingTests;
using static Venmora.Tests.Designer.SavingTests;

namespace Venmora.Tests.Designer;

/// <summary>The program ends in the middle of a save. Whoever starts it again finds what he saved, once.</summary>
public sealed class KilledWhileSavingTests(DemoServer demo) : IClassFixture<DemoServer>, IDisposable
{
    /// <summary>
    /// xUnit makes a new instance of the class for each test case, so a case begins with an empty
    /// folder. Two users in one test meet here: whatever the second finds without the server, the
    /// first has left in this folder.
    /// </summary>
    readonly string device = Directory.CreateTempSubdirectory("venmora-").FullName;

    /// <summary>
    /// Runs after the test method has returned, when the users declared with using are already
    /// disposed and no longer work in the folder.
    /// </summary>
    public void Dispose() => TestFolder.Remove(device);

    /// <summary>Saves as far as a request. What comes after it never happens.</summary>
    void SaveUntil(Furnisher user, string step, FaultKind kind)
    {
        // The count is read before the fault is added, because earlier cases may have raised it on
        // the shared server. Only a rise from here on shows that this save has come to the step.
        var met = demo.Server.Faults.Met;
        demo.Server.Faults.Add(new Fault(step, kind));
        user.Gui.Saving.Save();
        // Returns as soon as the fault is met, without waiting for the save to finish. The callers
        // then leave their using block, and that is the end of the program.
        user.Visitor.Until(() => demo.Server.Faults.Met > met);
    }

    /// <summary>
    /// The cases end the save before the design is sent, while it is sent without success, and
    /// after the server has taken it but nobody has heard the answer. In the last one a repeated
    /// save must not make a second design.
    /// </summary>
    [Theory]
    [InlineData("GetRoomDesignList", FaultKind.Fails)]
    [InlineData("UpdateRoomDesign", FaultKind.Fails)]
    [InlineData("UpdateRoomDesign", FaultKind.Unheard)]
    public void The_next_start_opens_the_last_state(string step, FaultKind kind)
    {
        int project;
        using (var user = new Furnisher(demo, device: device))
        {
            user.Place(Article.Armchair, 1, 1);
            // Step and kind are part of the name, so that the cases don't meet each other's
            // projects on the shared server.
            project = NewProject(user, $"{step} {kind}");
            // Placed after NewProject, so the pouf is the part that depends on the interrupted
            // save.
            user.Place(Article.Pouf, -1, -1);
            SaveUntil(user, step, kind);
        }
        using var next = new Furnisher(demo, device: device);
        Open(next, project);
        // Both ways are right here: the room opens at once, or the user is asked which state he
        // wants. Waiting for only one of them would hang in the cases that take the other.
        next.Visitor.Until(() => next.Gui.Need<SessionRoom>().IsOpen || next.Visitor.Sees("Tasarımın hangi hali açılsın?"));
        if (!next.Gui.Need<SessionRoom>().IsOpen)
            next.Visitor.Click("Bu cihazdaki");
        UntilOpen(next);
        Assert.Equal([Article.Armchair, Article.Pouf], Codes(next));
        Save(next);
        // Two products are the armchair and the pouf. Assert.Single around the designs makes sure
        // that the save after the restart has changed the existing design and not added one.
        Assert.Equal(2, Assert.Single(Ask(next, project).CustomerRooms!.Single().RoomDesigns!).CustomerRoomProducts!.Count);
    }

    /// <summary>
    /// The end comes while nothing else goes on, while the server holds a save back, or while a new
    /// plan has just been started on the drawing bench.
    /// </summary>
    [Theory]
    [InlineData(false, false)]
    [InlineData(true, false)]
    [InlineData(false, true)]
    public void What_nobody_has_saved_when_the_desktop_ends_waits_on_this_device(bool isSaving, bool isDrawing)
    {
        int project;
        using (var user = new Furnisher(demo, device: device))
        {
            user.Place(Article.Armchair, 1, 1);
            project = NewProject(user, $"Kapanan Masaüstü {isSaving} {isDrawing}");
            if (isSaving)
            {
                // This second armchair belongs to the save that is held back. The pouf further
                // down comes after that save has begun, so no save contains it.
                user.Place(Article.Armchair, -1, 1);
                demo.Server.Faults.Add(new Fault("UpdateRoomDesign", FaultKind.Late));
                user.Gui.Saving.Save();
                user.Visitor.UntilHeld();
            }
            user.Place(Article.Pouf, -1, -1);
            if (isDrawing)
                user.Gui.Bench.Plan.StartNew();
            // Keeping goes on over several frames. The user may be disposed only when IsKeeping
            // has fallen, or the folder could lack the last state.
            user.Session.KeepChanges();
            user.Visitor.Until(() => !user.Session.IsKeeping, seconds: 8);
        }
        // A fault left on the shared server would also meet the requests of the next start.
        demo.Server.Faults.Clear();
        using var next = new Furnisher(demo, device: device);
        // Proves that the server doesn't know the pouf. When it turns up at the end, it can only
        // have come from the device.
        Assert.DoesNotContain(
            Article.Pouf,
            Ask(next, project).CustomerRooms!.Single().RoomDesigns!.Single().CustomerRoomProducts!.Select(placed => placed.ProductCode)
        );
        Open(next, project);
        next.Visitor.Until(() => next.Visitor.Sees("Tasarımın hangi hali açılsın?"));
        next.Visitor.Click("Bu cihazdaki");
        UntilOpen(next);
        Assert.Contains(Article.Pouf, Codes(next));
    }

    [Fact]
    public void A_customers_room_tells_too_that_its_last_state_waits_on_this_device()
    {
        using (var user = new Furnisher(new Visitor(demo, device, leaves: true)))
        {
            user.Visitor.OpenHome(asCustomer: true);
            user.Visitor.Until(() => user.Visitor.Sees("Bebek Daire 4"));
            user.Visitor.Click("Bebek Daire 4");
            user.Visitor.Until(() => user.Visitor.Sees("Yatak odası"));
            user.Visitor.Click("Yatak odası");
            user.Visitor.Until(() => user.World.SceneName == SceneNames.Designer);
            user.Visitor.Frames(3);
            UntilOpen(user);
            user.Place(Article.Pouf, -1, -1);
            user.Session.KeepChanges();
            user.Visitor.Until(() => !user.Session.IsKeeping, seconds: 8);
        }
        using var next = new Visitor(demo, device, leaves: true);
        next.OpenHome(asCustomer: true);
        next.Until(() => next.Sees("Bebek Daire 4"));
        next.Click("Bebek Daire 4");
        next.Until(() => next.Sees("Yatak odası"));
        // Assert.Single shows two things: the changed room bears the mark, and no other tile of
        // this project does.
        var waiting = next.World.All<RoomTile>().Where(room => room.Object.All<Text>().Any(text => text.Content == "Bu cihazda"));
        Assert.Equal("Yatak odası", Assert.Single(waiting).Title);
    }

    [Fact]
    public void A_room_without_a_project_waits_for_whom_it_belongs_to()
    {
        using (var user = new Furnisher(demo, device: device))
        {
            user.Place(Article.Armchair, 1, 1);
            user.Session.KeepChanges();
            // Without a project there is no server record to update, so the room is left on the
            // device alone. HoldsEnd tells when the program may end.
            user.Visitor.Until(() => !user.Session.HoldsEnd, seconds: 8);
        }
        using (var other = new Visitor(demo, device, leaves: true))
        {
            other.OpenHome(asCustomer: true);
            // The customer's home has to be filled before the absence is checked; on a page that
            // is still empty the check would pass without proving anything.
            other.Until(() => other.Sees("Bebek Daire 4"));
            Assert.False(other.Sees("Adsız proje"));
        }
        using var next = new Furnisher(new Visitor(demo, device, leaves: true));
        next.Visitor.OpenHome();
        next.Visitor.Until(() => next.Visitor.Sees("Adsız proje"));
        Assert.True(next.Visitor.Sees("Bu cihazda"));
        next.Visitor.Click("Adsız proje");
        next.Visitor.Until(() => next.World.SceneName == SceneNames.Designer);
        next.Visitor.Frames(3);
        UntilOpen(next);
        Assert.Equal([Article.Armchair], Codes(next));
        // Nobody has said whose it is.
        next.Gui.Saving.Save();
        // A save without a project asks for one first. BeginProject then gives the answer that the
        // form would give.
        Assert.True(next.Visitor.Sees("Bu tasarım için yeni proje"));
        next.Session.BeginProject("Adı Bulunan Ev", "Deniz Kara", "", "", "");
        Save(next);
        // Exactly one entry may be left: the unnamed room takes the new name, and no copy of it
        // stays behind as a second project.
        Assert.Equal("Adı Bulunan Ev", Assert.Single(LocalProjects.Read(device).Details).ProjectName);
    }

    [Fact]
    public void What_was_saved_before_the_desktop_ends_still_reaches_the_server()
    {
        using var user = new Furnisher(demo, device: device);
        var project = NewProject(user, "Yetişen Kayıt");
        user.Place(Article.Armchair, 1, 1);
        // Holds the save back at its first reading step, before the armchair has been sent.
        demo.Server.Faults.Add(new Fault("GetRoomDesignList", FaultKind.Late));
        user.Gui.Saving.Save();
        user.Visitor.UntilHeld();
        user.Session.KeepChanges();
        // A save under way keeps the end waiting. Clearing the faults lets the held request go on,
        // and HoldsEnd falls once the save is through.
        Assert.True(user.Session.HoldsEnd);
        demo.Server.Faults.Clear();
        user.Visitor.Until(() => !user.Session.HoldsEnd);
        Assert.Single(Ask(user, project).CustomerRooms!.Single().RoomDesigns!.Single().CustomerRoomProducts!);
    }

    [Fact]
    public void The_cards_of_a_project_and_its_design_tell_that_the_last_save_waits_on_this_device()
    {
        using (var user = new Furnisher(demo, device: device))
        {
            NewProject(user, "Bekleyen Kayıt");
            user.Place(Article.Armchair, 1, 1);
            demo.Server.Faults.Add(new Fault("UpdateRoomDesign", FaultKind.Fails));
            user.Gui.Saving.Save();
            // The failed save has to come to its end here, since the mark on the cards is about a
            // save that was left on the device.
            user.Visitor.Until(() => !user.Session.IsSaving);
        }
        using var next = new Visitor(demo, device, leaves: true);
        next.OpenHome();
        next.Until(() => next.Sees("Bekleyen Kayıt"));
        // The server may list projects of other tests too, but this folder is new, so just one
        // card may say that something waits here.
        var card = Assert.Single(next.World.All<ProjectCard>(), card => card.WaitsHere);
        Assert.Equal("Bekleyen Kayıt", card.Title);
        next.Click("Bekleyen Kayıt");
        next.Until(() => next.World.All<DesignCard>().Any());
        var design = next.World.All<DesignCard>().Single();
        Assert.Contains(design.Object.All<Engine.Text>(), text => text.Content == "Bu cihazda");
        Assert.True(DesignPictures.IsCard(Repository.Current.PictureOf(design.Design)));
    }

    [Fact]
    public void What_nobody_has_saved_when_the_desktop_ends_comes_first_also_where_dates_are_written_in_another_way()
    {
        using (var user = new Furnisher(demo, device: device))
        {
            user.Place(Article.Armchair, 1, 1);
            user.Session.KeepChanges();
            user.Visitor.Until(() => !user.Session.IsKeeping);
        }
        // Written with the month first. Read with the day first, 28 would be the month and the
        // text no date at all, and the card must still come first.
        LocalProjects.Change(device, here => here.Rows[0].Date = here.Details[0].Date = "12/28/2026 10:50:00 PM");
        using var next = new Visitor(demo, device, leaves: true);
        next.OpenHome();
        next.Until(() => next.World.All<ProjectCard>().Any());
        Assert.True(next.World.All<ProjectCard>().First().WaitsHere);
    }

    [Fact]
    public void A_wall_that_nobody_has_let_go_when_the_desktop_ends_is_kept_too()
    {
        using var user = new Furnisher(demo, device: device);
        NewProject(user, "Çekilen Duvar");
        user.Gui.WallMoving.Toggle();
        var hand = user.World.Find("Main Camera")!.Add(new WallMovementMainCamera { Room = user.Room });
        hand.Take(user.Room.GetWallByIndex(0), user.Room.GetWallByIndex(0).Position);
        // The wall is pushed but not let go, so the change is still in the hand when KeepChanges
        // is called.
        hand.Push(40);
        user.Session.KeepChanges();
        // Read at once, without a frame between: KeepChanges itself must have found the half-moved
        // wall worth keeping.
        Assert.True(user.Session.IsKeeping);
    }

    [Theory]
    [InlineData("AddQuick")]
    [InlineData("AddRoom")]
    [InlineData("AddRoomDesign")]
    public void The_end_of_the_desktop_waits_for_no_server_that_is_still_making_the_project(string step)
    {
        using var user = new Furnisher(demo, device: device);
        user.Place(Article.Armchair, 1, 1);
        user.Session.BeginProject("Yarım Ev", "Deniz Kara", "", "deniz@kara.example", "");
        demo.Server.Faults.Add(new Fault(step, FaultKind.Late));
        user.Gui.Saving.Save();
        user.Visitor.UntilHeld();
        user.Place(Article.Pouf, -1, -1);
        user.Session.KeepChanges();
        // The server still holds its answer at this point, as the faults are cleared only at the
        // end. Keeping must therefore finish without it.
        user.Visitor.Until(() => !user.Session.IsKeeping, seconds: 8);
        // The armchair was there when the save began and the pouf came during it. Both must be in
        // the one design on the device.
        Assert.Equal(2, LocalProjects.Read(device).Designs.Single().CustomerRoomProducts!.Count);
        demo.Server.Faults.Clear();
    }

    [Theory]
    [InlineData("AddQuick")]
    [InlineData("AddRoomDesign")]
    [InlineData("UpdateCustomerRoom")]
    [InlineData("UpdateRoomDesign")]
    public void A_new_project_goes_on_where_it_ended(string step)
    {
        using (var user = new Furnisher(demo, device: device))
        {
            user.Place(Article.Armchair, 1, 1);
            // The server knows this customer from now on, but nobody has to be asked about him.
            user.Session.BeginProject(step, "Deniz Kara", "", $"{step}@kara.example", "", customerChecked: false);
            // The server has done the step, but the program ends without knowing it. The next save
            // must go on from there and not make the same things again.
            SaveUntil(user, step, FaultKind.Unheard);
        }
        using var next = new Furnisher(demo, device: device);
        // GetLocalProjects runs over several frames and fills LocalProjectList, which may be read
        // only when the run is done.
        var reading = next.Session.Run(next.Session.GetLocalProjects());
        next.Visitor.Until(() => reading.Done);
        Assert.True(next.Session.OpenLocalProject(Assert.Single(next.Session.LocalProjectList)));
        next.Visitor.Frames(3);
        UntilOpen(next);
        Assert.Equal([Article.Armchair], Codes(next));
        Save(next);
        var list = QVSConnectionPool.Client.Get(QVS_URL.PROJECT_LIST_DETAIL);
        next.Visitor.Until(() => list.Done);
        // The whole list of the server is searched by name, so a project made twice would fail
        // here. Other tests use longer or different names, and equality keeps them out.
        var made = Assert.Single(list.Result<List<ProjectSummary>>()!, project => project.ProjectName == step);
        Assert.Single(Assert.Single(Assert.Single(Ask(next, int.Parse(made.Id!)).CustomerRooms!).RoomDesigns!).CustomerRoomProducts!);
    }

    [Theory]
    [InlineData(FaultKind.Unheard)]
    [InlineData(FaultKind.Fails)]
    public void A_new_design_that_waits_here_is_found_from_the_servers_project(FaultKind kind)
    {
        int project;
        using (var user = new Furnisher(demo, device: device))
        {
            user.Place(Article.Armchair, 1, 1);
            // Added before NewProject, so it meets the first save of the project: project and room
            // get made, but the design stays on the device.
            demo.Server.Faults.Add(new Fault("AddRoomDesign", kind));
            project = NewProject(user, $"Bekleyen Ev {kind}");
            Assert.Equal(SavePlace.Device, user.Session.Saved.Place);
        }
        demo.Server.Faults.Clear();
        using var next = new Furnisher(demo, device: device);
        // After Unheard the server already has a design to set against the one on the device.
        // After Fails it has none, so one is made here, as opening the room would do.
        if (kind == FaultKind.Fails)
        {
            // A room without a design opens with a further one.
            var room = Ask(next, project).CustomerRooms!.Single().Id;
            var making = next.Session.Run(next.Session.Need<RoomDesignRepository>().CreateNewDesignSelectedRoom(room, project, "01", ""));
            next.Visitor.Until(() => making.Done);
        }
        Open(next, project);
        next.Visitor.Until(() => next.Visitor.Sees("Tasarımın hangi hali açılsın?"));
        next.Visitor.Click("Bu cihazdaki");
        UntilOpen(next);
        Assert.Equal([Article.Armchair], Codes(next));
        Save(next);
        Assert.Equal(SavePlace.Backend, next.Session.Saved.Place);
        var made = Assert.Single(Ask(next, project).CustomerRooms!);
        Assert.NotEmpty(made.CustomerRoomWalls!);
        // The state from the device must replace the server's design and not stand beside it: one
        // design with one armchair. The folder is checked for the same below.
        Assert.Single(Assert.Single(made.RoomDesigns!).CustomerRoomProducts!);
        Assert.Single(Assert.Single(LocalProjects.Read(device).Details).CustomerRooms.Single().RoomDesigns!);
    }
}
