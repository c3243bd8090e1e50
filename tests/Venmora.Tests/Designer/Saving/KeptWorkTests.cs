/*
 * Drives the designer frame by frame against a demo server, brings a save into trouble, and
 * compares what the server holds with the copy on this device. A typical test makes a project,
 * places an article, sets a fault on a named server call, saves, does something else while the
 * answer is held, and then lets the answers come. The class fixture gives the tests one server, so
 * a test can meet what earlier ones left there. The access token, the data folder and the current
 * panel are static, so a step that changes one of them changes it for the steps after it.
 */
using System.Numerics;
using Engine;
using LocalServer.Http;
using Venmora.Backend;
using Venmora.Designer;
using Venmora.Products;
using Venmora.Shell;
using Venmora.Tests.Workspace;
using Venmora.Workspace;
using static Venmora.Tests.Designer.FurnishingTests;
using static Venmora.Tests.Designer.SavingTests;

namespace Venmora.Tests.Designer;

/// <summary>Ways in which somebody could lose his work, or get somebody else's.</summary>
public sealed class KeptWorkTests(DemoServer demo) : IClassFixture<DemoServer>
{
    /// <summary>
    /// Writes the rooms of a project as the server tells them into one text, a line for each room.
    /// Comparing two such texts shows a change anywhere in the written records, which is how the
    /// tests prove that a project was left alone.
    /// </summary>
    static string Theirs(Furnisher user, int project) => string.Join("\n", Ask(user, project).CustomerRooms!.Select(RecordJson.WritePlain));

    /// <summary>
    /// Opens a project from the list on this device instead of from the server. The list has to be
    /// read before it can be searched, and Single makes the test fail when the device holds two
    /// projects of that name.
    /// </summary>
    static void OpenHere(Furnisher user, string name)
    {
        var reading = user.Session.Run(user.Session.GetLocalProjects());
        user.Visitor.Until(() => reading.Done);
        Assert.True(user.Session.OpenLocalProject(user.Session.LocalProjectList.Single(project => project.ProjectName == name)));
        user.Visitor.Frames(3);
        UntilOpen(user);
        user.Gui.Views.ShowWhole();
        user.Visitor.Frames(200);
    }

    /// <summary>
    /// Closing is tried twice during a save whose answer is held. The first time the copy on this
    /// device can be written and is enough to end; the second time it cannot, and the user is asked
    /// instead.
    /// </summary>
    [Fact]
    public void The_window_closes_when_the_copy_stands_and_asks_when_there_is_no_room_for_it()
    {
        using var user = new Furnisher(demo);
        // Counted instead of noted as a yes or no, so that the second half can show that no
        // further ending was raised.
        var ended = 0;
        user.World.Ending += () => ended++;
        NewProject(user, "Kapanan Ev");
        user.Place(Article.Armchair, 1, 1);
        demo.Server.Faults.Add(new Fault("RoomDesign", FaultKind.Late));
        user.Gui.Saving.Save();
        user.World.Close();
        // Closing does not end at once, because the copy still has to be written. The wait below
        // succeeds while the server's answer is held, so it is the copy that lets the window go.
        Assert.Equal(0, ended);
        user.Visitor.Until(() => ended == 1);
        Assert.Single(LocalProjects.Read(user.Session.LocalProjectPath).Designs.Single().CustomerRoomProducts!);
        Assert.True(user.Session.HoldsEnd);

        // The first save has to be over before the second half begins, otherwise its late answer
        // would still be under way when the next copy is tried.
        user.Visitor.LetAnswersCome();
        user.Visitor.Until(() => !user.Session.IsSaving);
        user.Place(Article.Pouf, -1, -1);
        // The path is assigned while the argument is evaluated, and then an empty file is written
        // at that very place. The session now has a file where it expects a folder, so the copy
        // cannot be written.
        File.WriteAllText(user.Session.LocalProjectPath = DataFolder.Current.File("full"), "");
        demo.Server.Faults.Add(new Fault("RoomDesign", FaultKind.Late));
        user.Gui.Saving.Save();
        user.World.Close();
        user.Visitor.Until(() => user.Visitor.Sees("Kapatmadan önce kaydedilsin mi?"));
        // Still 1, from the first closing: the question stands on the screen and the window has
        // not ended a second time.
        Assert.Equal(1, ended);
        user.Visitor.LetAnswersCome();
    }

    [Fact]
    public void The_window_stays_for_who_comes_back_while_it_waits_for_a_save()
    {
        using var user = new Furnisher(demo);
        var ended = false;
        user.World.Ending += () => ended = true;
        NewProject(user, "Geri Dönülen Ev");
        user.Place(Article.Armchair, 1, 1);
        user.World.Close();
        user.Visitor.Click("Kaydet ve kapat");
        // Comes while the save that was to be followed by closing is still running. It takes back
        // the closing but not the save, so the message below must still appear.
        user.World.Stay();
        user.Visitor.Until(() => user.Visitor.Sees("Tasarım kaydedildi."));
        Assert.False(ended);
    }

    /// <summary>
    /// The design is left while its save is held at reading the server's list, before the armchair
    /// has been sent. In one case another project is saved meanwhile and the first save must still
    /// arrive; in the other it fails and the user must be told.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_design_that_was_left_reaches_the_server_after_a_further_one_and_the_user_hears_when_it_does_not(bool isFollowed)
    {
        using var user = new Furnisher(demo);
        var left = NewProject(user, $"Terk Edilen Ev {isFollowed}");
        user.Place(Article.Armchair, 1, 1);
        // Once, so that the same call made later by the further project is not held as well.
        var slow = new Fault("GetRoomDesignList", FaultKind.Late, Once: true);
        demo.Server.Faults.Add(slow);
        user.Gui.Saving.Save();
        // Without this wait the selection below could change before the save had reached the
        // server, and the test would not show a save that is overtaken.
        user.Visitor.UntilHeld();
        // Leaves the project for a new room that has neither a project nor a design. The scene is
        // opened again so that the designer shows this room, which then gets its own walls of 6 by
        // 4.
        user.Session.Select(null, new CustomerRoomDTO { Description = "Salon" }, null);
        user.World.OpenScene(SceneNames.Designer);
        user.Visitor.Frames(3);
        user.Gui.Bench.Plan.Apartment.SetCorners([new(0, 0, 0), new(6, 0, 0), new(6, 0, 4), new(0, 0, 4)]);
        user.Gui.Bench.Plan.UpdateWallsOn3DScene();
        if (isFollowed)
        {
            user.Session.BeginProject("Yeni Ev", "Deniz Kara", "", "deniz@kara.example", "");
            user.Gui.Saving.Save();
            // The first save may still be told.
            user.Visitor.Until(() => user.Session.Saved.Place == SavePlace.Backend && user.Visitor.Sees("Tasarım kaydedildi."));
            Assert.Equal("Yeni Ev", user.Session.SelectedProject!.ProjectName);
        }
        else
        {
            // The failure is set before the slow fault is taken away. In the other order the held
            // save could go on and get through before there was anything to stop it.
            demo.Server.Faults.Add(new Fault("UpdateRoomDesign", FaultKind.Fails, 503));
            demo.Server.Faults.Remove(slow);
            user.Visitor.Until(() => user.Message.Contains("Terk Edilen Ev"));
            // The mark beside the name speaks of what is open.
            Assert.Equal(SavePlace.Nowhere, user.Session.Saved.Place);
        }
        user.Visitor.LetAnswersCome();
        user.Visitor.Until(() => !user.Session.IsSaving);
        // With a further project the held save arrives late and brings the armchair, so 1. Without
        // one the update was refused with 503 and the server still has the empty design, so 0.
        Assert.Equal(isFollowed ? 1 : 0, Ask(user, left).CustomerRooms!.Single().RoomDesigns!.Single().CustomerRoomProducts!.Count);
    }

    /// <summary>
    /// A save belongs to the folder in which it was begun. When the answer comes after the folder
    /// has been changed, it must be noted in the old folder, or that one would go on listing the
    /// design as unsent.
    /// </summary>
    [Fact]
    public void Whoever_chooses_another_folder_during_a_save_hears_what_stays_in_the_old_one_and_the_answer_reaches_it()
    {
        using var user = new Furnisher(demo);
        NewProject(user, "Taşınan Klasör");
        user.Place(Article.Armchair, 1, 1);
        demo.Server.Faults.Add(new Fault("UpdateRoomDesign", FaultKind.Late));
        user.Gui.Saving.Save();
        user.Visitor.UntilHeld();
        // Remembered before the change, because the session's path points to the new folder
        // afterwards.
        var old = user.Session.LocalProjectPath;
        Assert.Equal("“Taşınan Klasör”", user.Session.NamesOfUnsent());
        Assert.True(FileBrowser.TakeFolder(Path.Combine(old, "yeni")));
        user.Visitor.LetAnswersCome();
        user.Visitor.Until(() => !user.Session.IsSaving);
        // Ahead lists what this device has and the server does not. It is empty in the old folder
        // although the session already works in the new one.
        Assert.Empty(LocalProjects.Read(old).Ahead);
        user.Place(Article.Pouf, -1, -1);
        Save(user);
        // The new folder gets the whole design with the next save, the armchair from before the
        // change and the pouf from after it.
        Assert.Equal(2, LocalProjects.Read(user.Session.LocalProjectPath).Designs.Single().CustomerRoomProducts!.Count);
    }

    /// <summary>
    /// Signing out takes the access token away, so it has to wait until the work is on this device.
    /// The test looks at the token directly after the request and again once it is gone.
    /// </summary>
    [Fact]
    public void Nobody_is_signed_out_before_the_copy_stands()
    {
        using var user = new Furnisher(demo);
        NewProject(user, "Çıkan Ev");
        user.Place(Article.Armchair, 1, 1);
        user.Gui.Saving.Save();
        SignOut.WhenKept(user.World, () => user.World.OpenScene(QVSLoginScene.Name));
        // Checked with no frame in between: the request to sign out has been made, but the copy is
        // not finished, so the token must still be there.
        Assert.NotEqual("", QVSConnectionPool.AccessToken);
        user.Visitor.Until(() => QVSConnectionPool.AccessToken == "");
        Assert.Single(LocalProjects.Read(DataFolder.Current.Path).Designs.Single().CustomerRoomProducts!);
    }

    /// <summary>
    /// Both saves start from the same empty design. The other one reaches the server first, so the
    /// user's must not overwrite it and becomes a second design in the same room.
    /// </summary>
    [Fact]
    public void A_save_that_arrives_after_somebody_elses_is_kept_beside_it()
    {
        using var user = new Furnisher(demo);
        var project = NewProject(user, "Ortak Ev");
        // Read before the user's save, so this record has the state from which both changes start.
        var theirs = Ask(user, project).CustomerRooms!.Single().RoomDesigns!.Single();
        theirs.FloorTextureCode = "parke_mese";
        user.Place(Article.Armchair, 1, 1);
        // Once, so that it catches the user's update and lets the other request, sent while that
        // one is held, pass through.
        demo.Server.Faults.Add(new Fault("UpdateRoomDesign", FaultKind.Late, Once: true));
        user.Gui.Saving.Save();
        user.Visitor.UntilHeld();
        var request = QVSConnectionPool.GenerateJsonRequest(QVS_URL.baseURL + QVS_URL.EDIT_ROOMDESIGN, theirs.ToJSON());
        user.Visitor.Until(() => request.Done);
        Assert.Equal("", request.Error);
        user.Visitor.LetAnswersCome();
        user.Visitor.Until(() => !user.Session.IsSaving);
        // The first design has the other's floor and no furniture, the second has the user's
        // armchair and no floor code. An overwriting save would leave one entry here, and so would
        // a dropped one.
        Assert.Equal(
            [("parke_mese", 0), (null, 1)],
            Ask(user, project)
                .CustomerRooms!.Single()
                .RoomDesigns!.Select(design => (design.FloorTextureCode, design.CustomerRoomProducts!.Count))
        );
    }

    /// <summary>
    /// The second design is made on the server, but the answer that tells its number gets lost. The
    /// next save must find that design again instead of making another, and the copy on this device
    /// must show it even before its contents have been sent.
    /// </summary>
    [Fact]
    public void A_design_beside_somebody_elses_is_made_once_and_kept_under_its_own_number()
    {
        using var user = new Furnisher(demo);
        var project = NewProject(user, "Yan Yana");
        var theirs = Ask(user, project).CustomerRooms!.Single().RoomDesigns!.Single();
        theirs.FloorTextureCode = "parke_mese";
        var request = QVSConnectionPool.GenerateJsonRequest(QVS_URL.baseURL + QVS_URL.EDIT_ROOMDESIGN, theirs.ToJSON());
        user.Visitor.Until(() => request.Done);
        user.Place(Article.Armchair, 1, 1);
        // The server carries out the call, but the session does not hear of it. From the session's
        // side this looks like a failure, and it has to find out for itself that the design
        // exists.
        demo.Server.Faults.Add(new Fault("AddRoomDesign", FaultKind.Unheard));
        Save(user);
        demo.Server.Faults.Clear();

        // The next try has the design, and is stopped before it has sent what stands there.
        demo.Server.Faults.Add(new Fault("UpdateRoomDesign", FaultKind.Late));
        user.Gui.Saving.Save();
        user.Visitor.UntilHeld();
        // Asked for again while the first try is held at sending the contents. The copy is then
        // awaited through WhenKept, because the save itself cannot finish yet.
        user.Gui.Saving.Save();
        var isKept = false;
        user.Session.WhenKept(() => isKept = true);
        user.Visitor.Until(() => isKept);
        (string?, int)[] both = [(theirs.Title, 0), ($"{theirs.Title} (2)", 1)];
        (string?, int)[] In(CustomerRoomDTO room) =>
            [.. room.RoomDesigns!.Select(design => (design.Title, design.CustomerRoomProducts!.Count))];
        // Compared while the server's answer is still held, so this is the state from which the
        // user would go on if the program stopped here.
        Assert.Equal(both, In(LocalProjects.Read(user.Session.LocalProjectPath).Details.Single().CustomerRooms.Single()));
        user.Visitor.LetAnswersCome();
        user.Visitor.Until(() => !user.Session.IsSaving);
        Assert.Equal(both, In(Ask(user, project).CustomerRooms!.Single()));
    }

    /// <summary>
    /// An older message with walls is held while a newer save changes the same room and finishes.
    /// When the older one is let go, it must not put the earlier walls back.
    /// </summary>
    [Fact]
    public void Walls_that_a_slow_line_brings_late_take_no_newer_ones_away()
    {
        using var user = new Furnisher(demo);
        PutPicture(user);
        // The upload fails once, so the project is saved without the picture. That leaves the
        // picture, and the wall that names it, for the next save, which is the one that gets held.
        demo.Server.Faults.Add(new Fault("AddDesignImage", FaultKind.Fails, 503, Once: true));
        var project = NewProject(user, "Geç Duvar");
        // The picture follows, and its wall with it.
        demo.Server.Faults.Add(new Fault("UpdateCustomerRoom", FaultKind.Late, Once: true));
        user.Gui.Saving.Save();
        user.Visitor.UntilHeld();
        MaterialChanged.Of(user.Room.GetWallByIndex(1)).TakeFrom(new() { materialURL = Article.WalnutPanel, Changed = true });
        user.Gui.Saving.Save();
        // Waits for the newer save to be complete on the server while the older answer is still
        // held. Both conditions are needed, as the place alone could still speak of an earlier
        // save.
        user.Visitor.Until(() => user.Session is { Saved: { Place: SavePlace.Backend, Busy: false }, IsSaving: false });
        user.Visitor.LetAnswersCome();
        Assert.Equal(Article.WalnutPanel, Ask(user, project).CustomerRooms!.Single().CustomerRoomWalls![1].TextureCode);
    }

    /// <summary>
    /// Walls belong to the room and are shared by its designs, so they cannot be kept beside each
    /// other as two designs can. When somebody else has changed them first, the user's walls go
    /// into a second room.
    /// </summary>
    [Fact]
    public void Walls_that_arrive_after_somebody_elses_get_a_room_of_their_own()
    {
        using var user = new Furnisher(demo);
        var project = NewProject(user, "Ortak Duvar");
        var theirs = Ask(user, project).CustomerRooms!.Single();
        theirs.CustomerRoomWalls![1].TextureCode = Article.WalnutPanel;
        user.Gui.Room.height = 3.1f;
        // Setting the height alone changes the number; the walls in the scene take it over when
        // they are updated here, and it is they that are saved.
        user.Gui.Bench.Plan.UpdateWallsOn3DScene();
        demo.Server.Faults.Add(new Fault("UpdateCustomerRoom", FaultKind.Late, Once: true));
        user.Gui.Saving.Save();
        user.Visitor.UntilHeld();
        var request = QVSConnectionPool.GenerateJsonRequest(QVS_URL.baseURL + QVS_URL.UpdateWalls, theirs.ToJSON());
        user.Visitor.Until(() => request.Done);
        Assert.Equal("", request.Error);
        user.Visitor.LetAnswersCome();
        user.Visitor.Until(() => !user.Session.IsSaving);
        // The first room has the other's panel at the old height of 280. The second has the user's
        // 3.1, written as 310, and on that wall the texture that he had not touched.
        Assert.Equal(
            [(Article.WalnutPanel, 280), ("Yatak04", 310)],
            Ask(user, project).CustomerRooms!.Select(room => (room.CustomerRoomWalls![1].TextureCode, room.CustomerRoomWalls[1].Height))
        );
    }

    /// <summary>
    /// Two designs share a room, and the second has unsent work on this device. The first then
    /// moves to a new room because of a conflict over the walls. The old room must keep the unsent
    /// work and must not take over the user's new height, whether or not the server answers for the
    /// new room.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_design_that_gets_a_room_of_its_own_leaves_the_old_one_on_this_device_as_the_server_has_it(bool answered)
    {
        using var user = new Furnisher(demo);
        var project = NewProject(user, $"Ayrılan Ev {answered}");
        var (room, first) = (user.Session.SelectedRoom!.Id, user.Session.SelectedDesign!.Id);
        // Made through the repository and not through the screen, because the test needs its
        // number later to open it and to find it in the copy.
        var making = user.Session.Run(user.Session.Need<RoomDesignRepository>().CreateNewDesignSelectedRoom(room, project, "İkinci", ""));
        user.Visitor.Until(() => making.Done);
        var second = making.Result!.Record!.Id;
        // What stands in the second design has not been sent yet.
        Open(user, project, second);
        UntilOpen(user);
        user.Place(Article.Pouf, 1, 1);
        // The pouf stays on this device: the save is refused, so the second design has 1 article
        // here and an entry that the server has not answered.
        demo.Server.Faults.Add(new Fault("UpdateRoomDesign", FaultKind.Fails, 503));
        Save(user);
        demo.Server.Faults.Clear();

        Open(user, project, first);
        UntilOpen(user);
        var theirs = Ask(user, project).CustomerRooms!.Single();
        theirs.CustomerRoomWalls![1].TextureCode = Article.WalnutPanel;
        var request = QVSConnectionPool.GenerateJsonRequest(QVS_URL.baseURL + QVS_URL.UpdateWalls, theirs.ToJSON());
        user.Visitor.Until(() => request.Done);
        user.Place(Article.Armchair, 1, 1);
        user.Gui.Room.height = 3.1f;
        user.Gui.Bench.Plan.UpdateWallsOn3DScene();
        // Refusing the new room leaves it on this device without a number from the server. That is
        // the harder case, as the copy has to hold a room which the server does not know.
        if (!answered)
            demo.Server.Faults.Add(new Fault("AddRoom", FaultKind.Fails, 503));
        Save(user);
        demo.Server.Faults.Clear();

        // Puts a room into one short text: wall height, whether its walls are unanswered, then for
        // each design its number, its articles and the count of unanswered entries. An absent list
        // adds nothing after the space.
        static string Told(CustomerRoomDTO room) =>
            $"{room.CustomerRoomWalls![1].Height} {room.WallsUnanswered}: "
            + string.Join(
                ", ",
                room.RoomDesigns!.Select(design => $"{design.Id} {design.CustomerRoomProducts!.Count} {design.Unanswered?.Count}")
            );
        var rooms = Assert.Single(LocalProjects.Read(user.Session.LocalProjectPath).Details).CustomerRooms;
        var own = user.Session.SelectedDesign!.Id;
        // The first design stands in the old room empty and with nothing pending, which gives “0 ”
        // with a space before the comma. The second has “1 1”, its unsent pouf. The new room reads
        // “310 False” with nothing pending when answered, and “310 True” with 1 pending when not.
        Assert.Equal([$"280 False: {first} 0 , {second} 1 1", $"310 {!answered}: {own} 1 {(answered ? null : 1)}"], rooms.Select(Told));
        // The old room keeps its number. The new one has a positive number if the server has made
        // it, and one that is not positive while it is known here alone.
        Assert.Equal((room, answered), (rooms[0].Id, rooms[1].Id > 0));
        // The session and the file must name the same rooms in the same order, or the next save
        // would work from a different project than the one on this device.
        Assert.Equal(rooms.Select(known => known.Id), user.Session.SelectedProject!.CustomerRooms.Select(known => known.Id));
    }

    /// <summary>
    /// Everything has been saved once when the room or the whole project disappears from the
    /// server. The next save must notice that its numbers lead nowhere and build up again what is
    /// missing, including the picture file.
    /// </summary>
    [Theory]
    [InlineData("RemoveRoom")]
    [InlineData("RemoveProject")]
    public void What_somebody_else_has_deleted_is_made_anew_by_the_next_save(string call)
    {
        using var user = new Furnisher(demo);
        PutPicture(user);
        var project = NewProject(user, call);
        user.Place(Article.Armchair, 1, 1);
        Save(user);
        // Taken before the deletion, because the room and the file named in it are replaced by the
        // save below.
        var (room, picture) = (user.Session.SelectedRoom!, PictureIn(user.Session.SelectedRoom!));
        // Sends a request and insists that it succeeds. The name hides the imported Ask inside
        // this method, which is why that one is called through its class further down.
        void Ask(HttpRequest request)
        {
            user.Visitor.Until(() => request.Done);
            Assert.Equal("", request.Error);
        }
        // The room is emptied before it is removed: first its design goes, then its walls are
        // replaced by those of a record in which nothing but the number is set.
        if (call == "RemoveRoom")
        {
            Ask(QVSConnectionPool.Client.Get("/api/Projects/RemoveRoomDesign/", $"{user.Session.SelectedDesign!.Id}"));
            Ask(
                QVSConnectionPool.GenerateJsonRequest(QVS_URL.baseURL + QVS_URL.UpdateWalls, new CustomerRoomDTO { Id = room.Id }.ToJSON())
            );
        }
        Ask(QVSConnectionPool.Client.Get($"/api/Projects/{call}/", $"{(call == "RemoveRoom" ? room.Id : project)}"));
        Save(user);
        // A removed room is made anew within the same project, so the number stays. A removed
        // project gets a new number, so the comparison must give false.
        Assert.Equal((SavePlace.Backend, call == "RemoveRoom"), (user.Session.Saved.Place, user.Session.SelectedProject!.Id == project));
        Assert.True(user.Visitor.Sees("yeniden oluşturuldu"));
        var made = SavingTests.Ask(user, user.Session.SelectedProject.Id).CustomerRooms!.Single();
        Assert.Single(made.RoomDesigns!.Single().CustomerRoomProducts!);
        // Its file may have been deleted with the design that it was sent for.
        Assert.NotEqual(picture, PictureIn(made));
        var here = Assert.Single(LocalProjects.Read(user.Session.LocalProjectPath).Details);
        // One project with one design in all: the copy under the lost numbers was replaced, not
        // kept beside the new one.
        Assert.Equal((user.Session.SelectedProject.Id, 1), (here.Id, here.CustomerRooms.Sum(known => known.RoomDesigns!.Count)));
    }

    /// <summary>
    /// The design could not be made, so the server has a project and a room but the session knows
    /// no design there. The loss has to be noticed at the room or the project, as there is no
    /// design whose absence could show it.
    /// </summary>
    [Theory]
    [InlineData("RemoveRoom")]
    [InlineData("RemoveProject")]
    public void What_was_deleted_before_it_had_a_design_is_made_anew_too(string call)
    {
        using var user = new Furnisher(demo);
        user.Place(Article.Armchair, 1, 1);
        // Set before the project is made, so its first save stops after the room. The armchair is
        // placed earlier and waits on this device.
        demo.Server.Faults.Add(new Fault("AddRoomDesign", FaultKind.Fails));
        var project = NewProject(user, $"Yarım {call}");
        demo.Server.Faults.Clear();
        var removing = QVSConnectionPool.Client.Get(
            $"/api/Projects/{call}/",
            $"{(call == "RemoveRoom" ? user.Session.SelectedRoom!.Id : project)}"
        );
        user.Visitor.Until(() => removing.Done);
        Assert.Equal("", removing.Error);
        Save(user);
        Assert.Equal((SavePlace.Backend, call == "RemoveRoom"), (user.Session.Saved.Place, user.Session.SelectedProject!.Id == project));
        Assert.Single(Ask(user, user.Session.SelectedProject.Id).CustomerRooms!.Single().RoomDesigns!.Single().CustomerRoomProducts!);
        Assert.Single(LocalProjects.Read(user.Session.LocalProjectPath).Details);
    }

    /// <summary>
    /// The session goes on with the access of another account, to which this project is closed. The
    /// save must not end in a refusal: the work goes into a new project, and the message gives the
    /// reason.
    /// </summary>
    [Fact]
    public void What_the_user_may_not_open_any_more_becomes_a_project_of_his_own_and_he_is_told_why()
    {
        using var user = new Furnisher(demo);
        var project = NewProject(user, "Devredilen Ev");
        user.Place(Article.Armchair, 1, 1);
        var other = LocalServer.Server.DemoAccounts.First(account => !account.IsStaff);
        var signingIn = QVSConnectionPool.Client.SignIn(other.User, other.Password);
        user.Visitor.Until(() => signingIn.Done);
        // Changes the access under the open designer. The selected project still has its old
        // number, which the new account may not use.
        QVSConnectionPool.AccessToken = signingIn.AccessToken()!;
        Save(user);
        Assert.Equal(SavePlace.Backend, user.Session.Saved.Place);
        Assert.NotEqual(project, user.Session.SelectedProject!.Id);
        Assert.Contains("artık açamıyorsunuz", user.Message);
    }

    /// <summary>
    /// Writes the four text files of an offline project by hand, opens it, and saves it. Its number
    /// 3 was given on this device and may belong to a different project on the server, so the save
    /// must make a new project and leave number 3 there as it is.
    /// </summary>
    [Fact]
    public void An_offline_project_of_an_earlier_version_opens_with_its_wall_picture_and_becomes_a_new_project()
    {
        using var user = new Furnisher(demo);
        var folder = user.Session.LocalProjectPath;
        var picture = Path.Combine(folder, "WallImage417.jpg");
        // A picture of 16 by 16 in a single colour: four bytes repeated for 256 pixels, 1024 bytes
        // before encoding.
        File.WriteAllBytes(
            picture,
            Pictures.EncodeJpeg(new Texture(16, 16, [.. Enumerable.Repeat<byte[]>([40, 168, 72, 255], 256).SelectMany(pixel => pixel)]))
        );
        // The corners are multiplied by 1000 and numbered in the order in which they stand here.
        // The first, (-3, 2), becomes PositionX -3000, PositionZ 2000 and DisplayOrder 0.
        RoomWallDTO[] walls =
        [
            .. new[] { (-3, 2), (3, 2), (3, -2), (-3, -2) }.Select(
                (corner, at) =>
                    new RoomWallDTO
                    {
                        PositionX = corner.Item1 * 1000,
                        PositionZ = corner.Item2 * 1000,
                        DisplayOrder = at,
                        Height = 280,
                    }
            ),
        ];
        walls[0].TextureCode = SurfacePicture.Code;
        // The field holds the path of a file on this device, where a saved project has a path on
        // the server. The save has to notice this and upload the file.
        walls[0].ObjectText = RecordJson.WritePlain(new ObjectText_RoomWall { WImgFileServerId = picture });
        var design = new RoomDesignDTO
        {
            Id = 3,
            ProjectId = 3,
            CustomerRoomId = 3,
            CustomerRoomProducts = [],
        };
        var room = new CustomerRoomDTO
        {
            Id = 3,
            CustomerRoomWalls = [.. walls],
            RoomDesigns = [design],
        };
        // The order matters: each record is paired by position with a file name below, so
        // ProjectVM goes into ProjectDetails and ProjectDTO into Projects.
        BaseDTO[] records =
        [
            new ProjectVM
            {
                Id = 3,
                ProjectName = "Eski Ev",
                CustomerName = "Esin Eski",
                CustomerMail = "eski@musteri.example",
                ProjectStatusDescription = "Offline",
                CustomerRooms = [room],
            },
            new ProjectDTO
            {
                Id = 3,
                ProjectName = "Eski Ev",
                CustomerRooms = [room],
            },
            room,
            design,
        ];
        foreach (var (name, record) in new[] { "ProjectDetails", "Projects", "Rooms", "Designs" }.Zip(records))
            File.WriteAllText(Path.Combine(folder, name + ".txt"), $"[{RecordJson.WritePlain(record)}]");

        // Asked before anything is opened or saved, so that it shows the server's own project 3
        // untouched.
        var before = Theirs(user, 3);
        OpenHere(user, "Eski Ev");
        Assert.Equal(SurfacePicture.Code, user.Room.GetWallByIndex(0).Need<MeshRenderer>().SharedMaterials[0].Name);
        // It can be put on the next wall.
        Assert.NotNull(user.Gui.Library.Textures.Picture!.File);
        user.Place(Article.Armchair, 1, 1);
        Save(user);
        Assert.Equal((SavePlace.Backend, before), (user.Session.Saved.Place, Theirs(user, 3)));
        var made = Ask(user, user.Session.SelectedProject!.Id);
        Assert.Equal("Eski Ev", made.ProjectName);
        // The path now begins with the server's folder, so the picture was uploaded and the wall
        // no longer points to this device.
        Assert.StartsWith(
            RoomDesignRepository.FileFolder,
            StateText.Read<ObjectText_RoomWall>(made.CustomerRooms!.Single().CustomerRoomWalls![0].ObjectText)!.WImgFileServerId
        );
    }

    /// <summary>
    /// The copy does not say whose it is or from which server, so a number alone is no proof that
    /// the project there is the same. The date on which the room was made decides between going on
    /// in that project and making a new one.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_copy_of_an_earlier_version_goes_on_in_its_project_only_where_the_room_is_the_same(bool same)
    {
        using var user = new Furnisher(demo);
        var project = NewProject(user, same ? "Aynı Ev" : "Başka Ev");
        LocalProjects.Change(user.Session.LocalProjectPath, here =>
        {
            (here.Details[0].Keeper, here.Rows[0].Keeper) = (null, null);
            // One day earlier makes the room another one that happens to have the same number.
            if (!same)
                here.Details[0].CustomerRooms[0].CreateDate = here.Details[0].CustomerRooms[0].CreateDate.AddDays(-1);
        });
        var before = Theirs(user, project);
        OpenHere(user, same ? "Aynı Ev" : "Başka Ev");
        user.Place(Article.Armchair, 1, 1);
        Save(user);
        // With the same room the save goes on under the old number. With another room it gets a
        // new one, and the server's project must read exactly as before.
        Assert.Equal((SavePlace.Backend, same), (user.Session.Saved.Place, user.Session.SelectedProject!.Id == project));
        if (same)
            Assert.Single(Ask(user, project).CustomerRooms!.Single().RoomDesigns!.Single().CustomerRoomProducts!);
        else
            Assert.Equal(before, Theirs(user, project));
        // In both cases one project remains on this device: the copy was taken over by the saved
        // project and not left beside it.
        Assert.Single(LocalProjects.Read(user.Session.LocalProjectPath).Details);
    }

    /// <summary>
    /// The armchair is placed after the first project was saved empty. Whether it belongs in that
    /// project depends on whether the user had asked for a save before he turned the design into
    /// somebody else's project.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_design_becomes_another_customers_project_and_the_first_keeps_what_was_saved(bool savedBefore)
    {
        using var user = new Furnisher(demo);
        var first = NewProject(user, "İlk Ev");
        user.Place(Article.Armchair, 1, 1);
        if (savedBefore)
        {
            // A hand that still holds something holds up the save.
            user.World.Input.Add(new InputEvent(InputKind.Press) { Position = new(700, 400), Button = MouseButton.Left });
            user.Visitor.Frames(1);
            user.Gui.Saving.Save();
        }
        // Goes through the form as a user would. It waits for a project number that differs from
        // the one before, because the place of the last save may already be the server while the
        // new project is still being made.
        void SaveAs(string mail, string name)
        {
            var before = user.Session.SelectedProject!.Id;
            user.Gui.Saving.OpenSaveOptionPanel();
            user.Visitor.Frames(2);
            user.Visitor.Click("Yeni proje olarak kaydet…");
            (string, string)[] typed =
            [
                ("CustomerName", "Ada Kara"),
                ("CustomerPhone", "0532 000 21 60"),
                ("MailField", mail),
                ("ProjectName", name),
            ];
            foreach (var (field, text) in typed)
                user.World.Interface.Overlay.Tree().First(item => item.Name == field).Need<TextInput>().Text = text;
            user.Visitor.Click("Projeyi kaydet");
            user.Visitor.Until(() =>
                user.Session is { Saved.Place: SavePlace.Backend, IsSaving: false } && user.Session.SelectedProject!.Id != before
            );
        }
        SaveAs($"ada{savedBefore}@kara.example", "İkinci Ev");
        // A save that takes long gives way to the next one, and goes on after it.
        user.Visitor.Until(() => user.Session.NamesOfUnsent().Length == 0);
        // 1 if a save had been asked for before, which must then arrive with the armchair. 0
        // otherwise, because the first project may not receive work that was saved for another
        // customer.
        Assert.Equal(savedBefore ? 1 : 0, Ask(user, first).CustomerRooms!.Single().RoomDesigns!.Single().CustomerRoomProducts!.Count);
        Assert.Single(Ask(user, user.Session.SelectedProject!.Id).CustomerRooms!.Single().RoomDesigns!.Single().CustomerRoomProducts!);
        // His own customer is nobody whom he has to be asked about, however the address is written.
        SaveAs($"Ada{savedBefore}@Kara.example", "Üçüncü Ev");
        Assert.Equal(
            ["İlk Ev", "İkinci Ev", "Üçüncü Ev"],
            LocalProjects.Read(user.Session.LocalProjectPath).Details.Select(project => project.ProjectName)
        );
    }

    /// <summary>
    /// For a customer a second design in the same room would stay hidden, as the room opens with
    /// its first. The user's version therefore gets a room of its own, unlike the seller's, which
    /// is put beside the other design.
    /// </summary>
    [Fact]
    public void A_customer_finds_his_work_in_a_room_of_its_own_when_somebody_else_has_saved_it_too()
    {
        using var user = new Furnisher(demo);
        var project = NewProject(user, "Müşterinin Evi");
        // Makes the session a customer's while everything else stays as it was set up, so the
        // difference in the result comes from this.
        user.Session.User = true;
        var theirs = Ask(user, project).CustomerRooms!.Single().RoomDesigns!.Single();
        theirs.FloorTextureCode = Article.WalnutPlanks;
        var request = QVSConnectionPool.GenerateJsonRequest(QVS_URL.baseURL + QVS_URL.EDIT_ROOMDESIGN, theirs.ToJSON());
        user.Visitor.Until(() => request.Done);
        user.Place(Article.Armchair, 1, 1);
        Save(user);
        Assert.True(user.Visitor.Sees("sizinki yeni bir oda oldu, adı “Salon (2)”"));
        // Each room opens with its first design.
        Assert.Equal(
            [(Article.WalnutPlanks, 0), (null, 1)],
            Ask(user, project)
                .CustomerRooms!.Select(room => room.RoomDesigns!.Single())
                .Select(design => (design.FloorTextureCode, design.CustomerRoomProducts!.Count))
        );
    }

    /// <summary>
    /// One design is saved for two projects in turn, and the first save is still held when the
    /// second begins. Each must go to the project that was selected when it was asked for, so both
    /// end with the armchair.
    /// </summary>
    [Fact]
    public void A_save_that_gives_way_to_the_designs_next_project_reaches_its_own()
    {
        using var user = new Furnisher(demo);
        var first = NewProject(user, "İlk Sahibi");
        user.Place(Article.Armchair, 1, 1);
        demo.Server.Faults.Add(new Fault("GetRoomDesignList", FaultKind.Late, Once: true));
        user.Gui.Saving.Save();
        user.Visitor.UntilHeld();
        // With apart the design starts a project beside the one it came from. The held save keeps
        // the old one as its goal.
        user.Session.BeginProject("Sonraki Sahibi", "Ada Kara", "", "ada@kara.example", "", apart: true);
        user.Gui.Saving.Save();
        // A positive number tells that the server has made the new project. The place alone would
        // not do, as it may still speak of the first one.
        user.Visitor.Until(() => user.Session is { Saved.Place: SavePlace.Backend, SelectedProject.Id: > 0 });
        user.Visitor.LetAnswersCome();
        user.Visitor.Until(() => !user.Session.IsSaving);
        foreach (var project in (int[])[first, user.Session.SelectedProject!.Id])
            Assert.Single(Ask(user, project).CustomerRooms!.Single().RoomDesigns!.Single().CustomerRoomProducts!);
    }

    /// <summary>
    /// The copy is made by the server from what it has, so it would lack the armchair while the
    /// last save is under way. The copying must wait for that save, or refuse if it failed.
    /// </summary>
    [Theory]
    [InlineData(FaultKind.Late)]
    [InlineData(FaultKind.Fails)]
    public void A_copy_of_a_closed_project_has_the_last_save_or_is_not_made(FaultKind trouble)
    {
        using var user = new Furnisher(demo);
        var name = $"Kapalı Ev {trouble}";
        NewProject(user, name);
        user.Place(Article.Armchair, 1, 1);
        demo.Server.Faults.Add(new Fault("UpdateRoomDesign", trouble, 503));
        user.Gui.Saving.Save();
        // Waits for the copy on this device and not for the server, which in these cases has not
        // taken the design yet.
        user.Visitor.Until(() => !user.Session.IsKeeping);
        user.Gui.Leaving.Ask();
        user.Visitor.Until(() => user.Visitor.Sees("Odalar"));
        PanelHandler.Current!.SaveProjectAs();
        user.Visitor.Frames(20);
        // Letting the held save through is what the copying waits for. In the failing case the
        // fault stays until the refusal has been shown.
        if (trouble == FaultKind.Late)
            demo.Server.Faults.Clear();
        user.Visitor.Until(() => user.Visitor.Sees(trouble == FaultKind.Late ? "listenize eklendi" : "Tasarımı açıp kaydedin"));
        demo.Server.Faults.Clear();
        var listing = QVSConnectionPool.Client.Get(QVS_URL.PROJECT_LIST_DETAIL);
        user.Visitor.Until(() => listing.Done);
        var copies = listing.Result<List<ProjectSummary>>()!.Where(project => project.ProjectName == $"{name} (2)").ToList();
        // One copy after the late save has arrived, none after a failed one. Where there is one,
        // the armchair must be in it.
        Assert.Equal(trouble == FaultKind.Late ? 1 : 0, copies.Count);
        foreach (var copy in copies)
            Assert.Single(Ask(user, int.Parse(copy.Id!)).CustomerRooms!.Single().RoomDesigns!.Single().CustomerRoomProducts!);
    }

    /// <summary>
    /// The call that makes a project is carried out but not heard, so the session stops before it
    /// adds the room. Copying such a half-made project would give the user an empty one under a
    /// good name.
    /// </summary>
    [Fact]
    public void A_project_that_the_server_has_made_without_being_heard_is_not_copied_without_its_room()
    {
        using var user = new Furnisher(demo);
        user.Place(Article.Armchair, 1, 1);
        demo.Server.Faults.Add(new Fault("AddQuick", FaultKind.Unheard, Once: true));
        NewProject(user, "Yarım Ev");
        var listing = QVSConnectionPool.Client.Get(QVS_URL.PROJECT_LIST_DETAIL);
        user.Visitor.Until(() => listing.Done);
        var made = listing.Result<List<ProjectSummary>>()!.Single(project => project.ProjectName == "Yarım Ev");
        // Built from the server's list alone, with number and code, as the session itself did not
        // learn them. It stands for a choice from the project list.
        user.Session.SelectedProject = new ProjectVM { Id = int.Parse(made.Id!), ProjectCode = made.ProjectCode };
        var copying = user.Session.Run(user.Session.CopyClosed(user.Session.SelectedProject!));
        user.Visitor.Until(() => copying.Done);
        Assert.Contains("Tasarımı açıp kaydedin", copying.Result);
    }

    /// <summary>The form names another customer for a project that has never been sent.</summary>
    [Fact]
    public void A_project_of_this_device_that_is_described_anew_keeps_all_its_designs()
    {
        using var user = new Furnisher(demo);
        // Stays for the whole test, so the project has no number from the server and lives on this
        // device.
        demo.Server.Faults.Add(new Fault("/api/", FaultKind.Fails, 503));
        NewProject(user, "Yanlış Adres");
        var (project, room) = (user.Session.SelectedProject!, user.Session.SelectedRoom!);
        // A second design with a negative number, as no server has given it one. It is selected
        // and saved so that the project has two designs before it is described anew.
        var second = new RoomDesignDTO
        {
            Id = -7,
            ProjectId = project.Id,
            CustomerRoomId = room.Id,
            Title = "02",
        };
        user.Session.Select(project, room, second, local: true);
        Save(user);
        // Without apart this gives the same project another name and customer. Of the two designs
        // one is open; the other must come along from the copy.
        user.Session.BeginProject("Doğru Adres", "Ada Kara", "", "ada@kara.example", "");
        Save(user);
        var kept = Assert.Single(LocalProjects.Read(user.Session.LocalProjectPath).Details);
        Assert.Equal(("Doğru Adres", 2), (kept.ProjectName, kept.CustomerRooms.Single().RoomDesigns!.Count));
    }

    /// <summary>To a maker of parquet and panels they are the work.</summary>
    [Theory]
    [InlineData(Article.NaturalOakPlanks)]
    [InlineData(Article.WalnutPlanks)]
    public void Rooms_without_furniture_for_one_customer_stay_two_projects_however_alike_they_are(string second)
    {
        using var user = new Furnisher(demo);
        var name = $"Salon {second}";
        void Lay(string floor) => MaterialChanged.Of(user.Room.floor!).TakeFrom(new() { materialURL = floor, Changed = true });
        Lay(Article.NaturalOakPlanks);
        var first = NewProject(user, name);
        // The same name again, and set apart on purpose. From here on likeness to the first
        // project must not lead the save back to it.
        user.Session.BeginProject(name, "Deniz Kara", "", "deniz@kara.example", "", apart: true);
        Lay(second);
        // The first try fails at every call and the second gets through. A repeated save has
        // reason to look for a project it may already have made, which is where the first could be
        // mistaken for it.
        demo.Server.Faults.Add(new Fault("/api/", FaultKind.Fails, 503));
        Save(user);
        demo.Server.Faults.Clear();
        Save(user);
        Assert.Equal(SavePlace.Backend, user.Session.Saved.Place);
        Assert.NotEqual(first, user.Session.SelectedProject!.Id);
        // The two projects keep their floors. In the first case of the theory the floors are
        // equal, so it is the different numbers that prove two projects.
        Assert.Equal(
            [Article.NaturalOakPlanks, second],
            ((int[])[first, user.Session.SelectedProject.Id]).Select(id =>
                Ask(user, id).CustomerRooms!.Single().RoomDesigns!.Single().FloorTextureCode
            )
        );
    }

    /// <summary>
    /// Begins in the designer without signing in and makes an account on the way out. The room must
    /// survive the registration, be saved into a project of the new account, and appear in its
    /// list.
    /// </summary>
    [Fact]
    public void A_guest_saves_his_room_by_making_an_account()
    {
        using var visitor = new Visitor(demo);
        visitor.OpenWorkspace();
        PanelHandler.Current!.OpenARandNormalModePanel();
        PanelHandler.Current.OpenDesignSceneDirectly();
        visitor.Until(() => visitor.World.SceneName == SceneNames.Designer);
        visitor.Frames(3);
        var designer = visitor.World.Find<GUIScript>("SCRIPTS")!;
        designer.Bench.Plan.Apartment.SetCorners([new(0, 0, 0), new(6, 0, 0), new(6, 0, 4), new(0, 0, 4)]);
        designer.Bench.Plan.UpdateWallsOn3DScene();
        designer.Leaving.Ask();
        visitor.Click("Kaydet ve çık");
        visitor.Click("Hesap oluştur");
        foreach (
            var (field, typed) in new[]
            {
                ("FirstName", "Can"),
                ("LastName", "Misafir"),
                ("MailAddress", "can@misafir.example"),
                ("Password", "kirmizi"),
                ("PasswordConfirmation", "kirmizi"),
            }
        )
            visitor.Find<TextInput>(field).Text = typed;
        visitor.Click("Kayıt ol");
        visitor.Until(() => visitor.Sees("Bu tasarım için yeni proje"));
        visitor.World.Interface.Overlay.Tree().First(item => item.Name == "ProjectName").Need<TextInput>().Text = "Misafir Odası";
        visitor.Click("Projeyi kaydet");
        // Not after himself.
        Assert.Equal(("Salon", DesignName.First), (Repository.Current.SelectedRoom!.Description, Repository.Current.SelectedDesign!.Title));
        // Both conditions are needed: the scene can change once the work is kept on this device,
        // while the server is still being told.
        visitor.Until(() => visitor.World.SceneName == SceneNames.Workspace && !Repository.Current.IsSaving);
        PanelHandler.Current!.OpenProjectPanel();
        visitor.Until(() => visitor.Sees("Misafir Odası"));
        // What is written on this device now belongs to the new account and no longer to a guest.
        Assert.Equal("can@misafir.example", Keeper.Present.Account);
    }

    /// <summary>
    /// The access token is made useless before each step. The session has to renew its access and
    /// repeat the call by itself, without a word about it on the screen.
    /// </summary>
    [Fact]
    public void Work_goes_on_without_a_word_when_the_session_ends_again_and_again()
    {
        using var user = new Furnisher(demo);
        var visitor = user.Visitor;
        // Spoils the token, acts, and looks for words of trouble at every check until the step is
        // done, so a message that stands just for a moment in between is caught too. The fragments
        // are endings of Turkish verbs for what could not be done, and so fit several messages.
        void Step(Action act, Func<bool> done)
        {
            QVSConnectionPool.AccessToken = $"ended {Guid.NewGuid()}";
            act();
            visitor.Until(() =>
            {
                Assert.DoesNotContain(visitor.Words, words =>
                    words.Contains("ağlantı") || words.Contains("lenemedi") || words.Contains("lınamadı") || words.Contains("ulaşılamadı")
                );
                return done();
            });
        }
        NewProject(user, "Uzun Gün");
        Step(() => user.Place(Article.Armchair, 1, 1), () => true);
        Step(() => user.Gui.Saving.Save(), () => !user.Session.IsSaving && user.Session.Saved.Place == SavePlace.Backend);
        user.Touch.DeselectObject();
        visitor.Frames(2);
        Step(() => visitor.Click("Teklif"), () => Venmora.Offers.OfferSystem.instance!.Lines.Any());
        // The method is taken from the panel that the step before has opened, so the order of
        // these steps cannot be changed.
        Step(Venmora.Offers.OfferSystem.instance!.CloseOfferPanel, () => true);
        Step(user.Gui.Leaving.Ask, () => visitor.Sees("Devam et"));
        Step(PanelHandler.Current!.OpenProjectPanel, () => visitor.World.All<ProjectCard>().Any(card => card.Title == "Uzun Gün"));
        Step(PanelHandler.Current.OpenTaskPanel, () => visitor.World.Find("TaskCard") is not null);
        Step(PanelHandler.Current.OpenVNHomePanel, () => visitor.Sees("Uzun Gün"));
        // The catalogue has a session of its own, and goes on in the same way.
        LoginConfiguration.AccessToken = "ended";
        var account = LoginConfiguration.Client.Get(LoginConfiguration.CURRENT_USER);
        // There is nothing more to do, as the request is already on its way. The step waits for
        // its answer under the same watch for words of trouble.
        Step(() => { }, () => account.Done);
        Assert.Equal("", account.Error);
    }

    /// <summary>
    /// Three visits use one device folder: the demo, the company, and the demo again. The list on
    /// this device shows the projects of both servers, while each server tells of its own alone.
    /// </summary>
    [Fact]
    public void Projects_of_the_demo_and_of_a_companys_server_stand_on_one_device_and_are_never_mixed()
    {
        var device = Directory.CreateTempSubdirectory("venmora-").FullName;
        using var company = new DemoServer();
        string[] There(Furnisher user)
        {
            var request = QVSConnectionPool.Client.Get(QVS_URL.PROJECT_LIST_DETAIL);
            user.Visitor.Until(() => request.Done);
            return [.. request.Result<List<ProjectSummary>>()!.Select(project => project.ProjectName!)];
        }
        string[] Here(Furnisher user)
        {
            var reading = user.Session.Run(user.Session.GetLocalProjects());
            user.Visitor.Until(() => reading.Done);
            return [.. user.Session.LocalProjectList.Select(project => project.ProjectName!)];
        }
        try
        {
            // The project numbers in the order of the visits. The count also tells how far the
            // test is: below 2 the visit makes a project, after that it opens the first one again.
            var numbers = new List<int>();
            foreach (
                var (server, name, other) in new[]
                {
                    (demo, "Demo Evi", "Şirket Evi"),
                    (company, "Şirket Evi", "Demo Evi"),
                    (demo, "Demo Evi", "Şirket Evi"),
                }
            )
            {
                using var user = new Furnisher(server, device: device);
                if (numbers.Count < 2)
                {
                    // The first visit finds an empty device, the second finds the one project left
                    // by the first.
                    Assert.Equal(numbers.Count, Here(user).Length);
                    user.Place(Article.Armchair, 1, 1);
                    numbers.Add(NewProject(user, name));
                }
                else
                {
                    Open(user, numbers[0]);
                    UntilOpen(user);
                    Assert.Equal([Article.Armchair], Codes(user));
                }
                // Gives one name after the first visit and both after the second and third,
                // whichever server is in use.
                Assert.Equal(new[] { "Demo Evi", "Şirket Evi" }.Take(numbers.Count), Here(user));
                Assert.Contains(name, There(user));
                Assert.DoesNotContain(other, There(user));
            }
        }
        finally
        {
            // Runs even if a check fails. The user of each round is disposed at its end, before
            // the folder goes.
            Directory.Delete(device, recursive: true);
        }
    }

    /// <summary>
    /// FindNewerHere looks for a newer version on this device. It must not offer the saved armchair
    /// for a design that has the same number but was made an hour later in another project.
    /// </summary>
    [Fact]
    public void A_design_that_has_got_the_number_of_the_one_saved_last_is_not_taken_for_it()
    {
        using var user = new Furnisher(demo);
        NewProject(user, "Eski Ev");
        user.Place(Article.Armchair, 1, 1);
        Save(user);
        // The server was set back meanwhile, and somebody else has made a design there.
        var saved = user.Session.SelectedDesign!;
        var theirs = new RoomDesignDTO { Id = saved.Id, CreateDate = saved.CreateDate.AddHours(1) };
        user.Session.Select(new ProjectVM { Id = 99_999 }, new CustomerRoomDTO { Id = 99_999 }, theirs);
        var looking = user.Session.Run(user.Session.FindNewerHere());
        user.Visitor.Until(() => looking.Done);
        Assert.Null(looking.Result);
    }

    /// <summary>
    /// The copy is marked as coming from another address while the server holds the same project.
    /// The save must recognise both rooms and go on in them, instead of making the project or a
    /// room a second time.
    /// </summary>
    [Fact]
    public void A_project_with_two_rooms_stays_one_when_its_server_has_moved()
    {
        using var user = new Furnisher(demo);
        var project = NewProject(user, "Taşınan Ev");
        var adding = user.Session.Run(user.Session.Need<RoomRepository>().AddNewRoom(4, "Yatak"));
        user.Visitor.Until(() => adding.Done);
        var making = user.Session.Run(
            user.Session.Need<RoomDesignRepository>().CreateNewDesignSelectedRoom(adding.Result!.Record!.Id, project, "İkinci", "")
        );
        user.Visitor.Until(() => making.Done);
        Open(user, project, making.Result!.Record!.Id);
        user.Visitor.Until(() => user.Session.Designer is not null);
        user.Gui.Bench.Plan.Apartment.SetCorners([new(0, 0, 0), new(3, 0, 0), new(3, 0, 2), new(0, 0, 2)]);
        user.Gui.Bench.Plan.UpdateWallsOn3DScene();
        Save(user);
        // Replaces the address in the text of both files, since each of them notes where the
        // project comes from. The numbers stay as they are.
        foreach (var name in (string[])["ProjectDetails.txt", "Projects.txt"])
        {
            var file = Path.Combine(user.Session.LocalProjectPath, name);
            File.WriteAllText(file, File.ReadAllText(file).Replace(Keeper.Present.Server, "http://sales.venmora.example"));
        }

        OpenHere(user, "Taşınan Ev");
        user.Place(Article.Pouf, 0, 0);
        Save(user);
        Assert.Equal((SavePlace.Backend, project), (user.Session.Saved.Place, user.Session.SelectedProject!.Id));
        // Writes rooms as text such as “7: 9 0; 8: 10 1”, which is room, design and its articles.
        // Sorting by room number keeps a different order in the two places from counting as a
        // difference.
        static string Told(IEnumerable<CustomerRoomDTO> rooms) =>
            string.Join(
                "; ",
                rooms
                    .OrderBy(room => room.Id)
                    .Select(room =>
                        $"{room.Id}: {string.Join(",", room.RoomDesigns!.Select(design => $"{design.Id} {design.CustomerRoomProducts!.Count}"))}"
                    )
            );
        var there = Ask(user, project).CustomerRooms!;
        // Two rooms, two designs and the one pouf in all. Anything made twice would raise one of
        // these sums.
        Assert.Equal(
            (2, 2, 1),
            (
                there.Count,
                there.Sum(room => room.RoomDesigns!.Count),
                there.Sum(room => room.RoomDesigns!.Sum(design => design.CustomerRoomProducts!.Count))
            )
        );
        Assert.Equal(Told(there), Told(Assert.Single(LocalProjects.Read(user.Session.LocalProjectPath).Details).CustomerRooms));
    }

    /// <summary>
    /// Puts a picture of one even grey on the first wall: 16 times 16 pixels of four bytes, each
    /// byte 200. PictureIn reads the same wall, so the two belong together.
    /// </summary>
    static void PutPicture(Furnisher user)
    {
        var file = Pictures.EncodeJpeg(new Texture(16, 16, [.. Enumerable.Repeat<byte>(200, 16 * 16 * 4)]));
        SurfacePicture.Put(user.Room.GetWallByIndex(0), Pictures.TryKeep(file, SurfacePicture.Code)!, file);
    }

    static string PictureIn(CustomerRoomDTO room) =>
        StateText.Read<ObjectText_RoomWall>(room.CustomerRoomWalls![0].ObjectText)!.WImgFileServerId;

    /// <summary>
    /// The first server's path for the picture means nothing to the second. The file has to come
    /// from this device and be uploaded again when the project is saved there.
    /// </summary>
    [Fact]
    public void A_picture_on_a_wall_comes_along_to_another_server()
    {
        var device = Directory.CreateTempSubdirectory("venmora-").FullName;
        using var company = new DemoServer();
        try
        {
            // The first user is disposed before the second opens the same folder, as the device is
            // used by one after the other.
            using (var user = new Furnisher(demo, device: device))
            {
                PutPicture(user);
                NewProject(user, "Resimli Ev");
            }
            using var later = new Furnisher(company, device: device);
            OpenHere(later, "Resimli Ev");
            Save(later);
            var picture = HttpRequest.Get(
                QVS_URL.baseURL + PictureIn(Ask(later, later.Session.SelectedProject!.Id).CustomerRooms!.Single())
            );
            later.Visitor.Until(() => picture.Done);
            // A size can be read from the bytes, so the new server delivers a real picture and not
            // merely a path.
            Assert.NotNull(Pictures.SizeOf(picture.Bytes));
        }
        finally
        {
            Directory.Delete(device, recursive: true);
        }
    }

    /// <summary>
    /// A seller, a customer and the seller again use one device folder. The seller's project must
    /// stay hidden from whoever comes in between, with and without a network, and must still be
    /// there for him.
    /// </summary>
    [Fact]
    public void One_after_the_other_on_one_device_nobody_sees_anything_of_the_others()
    {
        var device = Directory.CreateTempSubdirectory("venmora-").FullName;
        try
        {
            using (var seller = new Furnisher(demo, device: device))
            {
                NewProject(seller, "Gizli Villa");
                SignOut.WhenKept(seller.World, () => seller.World.OpenScene(QVSLoginScene.Name));
                var visitor = seller.Visitor;
                visitor.Until(() => visitor.Sees("Stüdyoya giriş"));
                // Without a network the project list can come from this device alone, which is
                // where a signed-out visitor might see the seller's project.
                Reachability.Offline = true;
                PanelHandler.Current!.OpenProjectPanel();
                visitor.LetAnswersCome();
                Assert.False(visitor.Sees("Gizli Villa"));
                Reachability.Offline = false;
                PanelHandler.Current!.OpenARandNormalModePanel();
                visitor.LetAnswersCome();
                Assert.False(visitor.Sees("Gizli Villa") || visitor.Sees("Elif"));
            }
            using (var customer = new Visitor(demo, device, leaves: true))
            {
                customer.OpenHome(asCustomer: true);
                PanelHandler.Current!.OpenProjectPanel();
                customer.LetAnswersCome();
                // Goes to the list of this device itself, so the customer is not merely shown a
                // server list in which the project would be missing anyway.
                PanelHandler.Current.Need<LoginScript>().SwitchOnlineLocalProjects(true);
                customer.Frames(3);
                Assert.False(customer.Sees("Gizli Villa"));
                PanelHandler.Current.LogOut();
            }
            // Signs the seller in once more and leaves without signing out, which the offline
            // visit below builds on.
            using (var again = new Visitor(demo, device, leaves: true))
                again.OpenHome();
            // He is still signed in, and there is no network.
            using var offline = new Visitor(demo, device, leaves: true);
            Reachability.Offline = true;
            offline.OpenWorkspace();
            offline.Until(() => offline.Sees("Bu cihazdaki projeler"));
            offline.Click("Bu cihazdaki projeler");
            // The project has been on this device all along: it was hidden from the others, not
            // deleted when the seller signed out.
            offline.Until(() => offline.Sees("Gizli Villa"));
        }
        finally
        {
            Directory.Delete(device, recursive: true);
        }
    }
}
