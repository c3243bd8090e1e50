/*
 * Drives the designer's saving end to end: a simulated user furnishes a room and saves, and the
 * assertions compare the session, the copy on this device and what the demo server hands out. A
 * typical test calls NewProject, which leaves a saved design open, changes something, saves again,
 * and then reads the result with Ask or reopens it with Open followed by UntilOpen. Entries in
 * demo.Server.Faults make chosen requests fail, wait or lose their answer, and stay in force until
 * they are removed, cleared or, with Once, used up. The server is a class fixture, so projects of
 * earlier tests are still in its list, and whoever searches that list by name needs a name of his
 * own.
 */
using Engine;
using LocalServer.Http;
using Venmora.Backend;
using Venmora.Designer;
using Venmora.Products;
using Venmora.Shell;
using Venmora.Tests.Workspace;
using Venmora.Workspace;
using static Venmora.Tests.Designer.FurnishingTests;

namespace Venmora.Tests.Designer;

/// <summary>"Kaydet" with the server there and away, and with others at the same design.</summary>
public sealed class SavingTests(DemoServer demo) : IClassFixture<DemoServer>
{
    /// <summary>
    /// Reads the project from the server with a request of its own instead of looking at the
    /// session, so an assertion does not compare the client's state with itself. The result is
    /// taken only after Done, and a project that is not there shows up as a null reference where
    /// the caller first uses it.
    /// </summary>
    internal static Project Ask(Furnisher user, int id)
    {
        var request = QVSConnectionPool.Client.Get(QVS_URL.GET_PROJECT_BY_ID, $"?Id={id}");
        user.Visitor.Until(() => request.Done);
        return request.Result<Project>()!;
    }

    /// <summary>
    /// Reads the project afresh, puts it into the session and loads the designer scene. With design
    /// 0 the first room and its first design are taken; any other number picks the room that holds
    /// this design, and First throws if there is none. It returns after three frames without
    /// waiting for the room, because some callers expect a question first; the others go on with
    /// UntilOpen.
    /// </summary>
    internal static void Open(Furnisher user, int project, int design = 0)
    {
        var found = Ask(user, project);
        var room = found.CustomerRooms!.First(room => design == 0 || room.RoomDesigns!.Any(item => item.Id == design));
        user.Session.Select(
            new ProjectVM
            {
                Id = found.Id,
                CustomerAddressId = found.CustomerAddressId,
                ProjectName = found.ProjectName,
                CustomerRooms = found.CustomerRooms!,
            },
            room,
            room.RoomDesigns!.First(item => design == 0 || item.Id == design)
        );
        user.World.OpenScene(SceneNames.Designer);
        user.Visitor.Frames(3);
    }

    /// <summary>
    /// The room is looked up again on each poll, as loading the scene replaces what belonged to the
    /// former one. The five further frames let follow-up work of the opening run before a test
    /// looks at the room.
    /// </summary>
    internal static void UntilOpen(Furnisher user)
    {
        user.Visitor.Until(() => user.Gui.Need<SessionRoom>().IsOpen);
        user.Visitor.Frames(5);
    }

    /// <summary>
    /// Waits for the end of the save and not for its success: with a fault in force it returns just
    /// the same, and the caller has to look at Saved.Place. A test whose server holds back an
    /// answer starts the save in another way when it wants to act in the meantime.
    /// </summary>
    internal static void Save(Furnisher user)
    {
        user.Visitor.Click("Kaydet");
        user.Visitor.Until(() => !user.Session.IsSaving);
        user.Visitor.Frames(2);
    }

    /// <summary>
    /// Sorted, so that the comparison does not depend on the order in which products were placed or
    /// loaded. The expected codes have to be written in sorted order as well.
    /// </summary>
    internal static string[] Codes(Furnisher user) => [.. user.Products.Select(item => item.Need<ObjectProperties>().kodu!).Order()];

    /// <summary>Changes the only room that this device keeps.</summary>
    internal static void OnDevice(Furnisher user, Action<CustomerRoomDTO> change) =>
        LocalProjects.Change(user.Session.LocalProjectPath, here => change(here.Details.Single().CustomerRooms.Single()), Keeper.Present);

    /// <summary>
    /// What was placed before the call goes into the first save. The id is read only after that
    /// save, when the server has given one; if the server could not be reached, the project lives
    /// on this device under a negative id.
    /// </summary>
    internal static int NewProject(Furnisher user, string name)
    {
        user.Session.BeginProject(name, "Deniz Kara", "", "deniz@kara.example", "");
        Save(user);
        return user.Session.SelectedProject!.Id;
    }

    /// <summary>
    /// Takes one design through a first save, a second one and a reopening, and then checks that
    /// looking around in it does not count as a change.
    /// </summary>
    [Fact]
    public void A_saved_design_is_found_as_it_was()
    {
        using var user = new Furnisher(demo);
        user.Place(Article.Armchair, 1, 1);
        var project = NewProject(user, "Deniz Evi");
        Assert.True(project > 0 && user.Visitor.Sees("Kaydedildi"), string.Join(" | ", user.Visitor.Words));
        Assert.Equal((true, true, SavePlace.Backend), (user.Session.SavingWalls, user.Session.SavingDesign, user.Session.Saved.Place));
        // The second save has to update the stored armchair. If it stored the furniture anew, the
        // armchair would come back with another id.
        var stored = user.Products.Single().Need<ObjectProperties>().StoredId;
        user.Place(Article.Pouf, -1, -1);
        user.Visitor.Until(() => user.Visitor.Sees("Kaydedilmedi"));
        Save(user);
        Assert.Equal(stored, user.Products[0].Need<ObjectProperties>().StoredId);

        Open(user, project);
        UntilOpen(user);
        Assert.Equal([Article.Armchair, Article.Pouf], Codes(user));
        Assert.False(user.Gui.Need<DesignSaving>().Changed);
        // A look at the plan changes nothing.
        user.Visitor.Click("Plan");
        Assert.True(user.Gui.Bench.Plan.Object.ShownInTree);
        var height = user.World.All<TextInput>().Single(field => field.Object.Name == "Height");
        var before = height.Text;
        // The first pass types a height of 310, which must read as not saved. The second types
        // back the text that the field showed at the start, which must read as saved again: what
        // counts is the value compared with the saved one, not that something was typed. Tab
        // leaves the field, so the value is taken over.
        foreach (var (typed, isSaved) in ((string, bool)[])[("310", false), (before, true)])
        {
            user.World.Interface.Focus = height.Object;
            height.SelectAll();
            user.Visitor.Type(typed);
            user.Visitor.Press(Key.Tab);
            Assert.Equal((isSaved, !isSaved), (user.Visitor.Sees("Kaydedildi"), user.Visitor.Sees("Kaydedilmedi")));
        }
        user.Visitor.Click("3B");
        Assert.False(user.Gui.Bench.Plan.Object.ShownInTree || user.Gui.Saving.Changed);
        // Escape asks all the same: one press too many would close the design. The way back does not, as nothing has changed.
        user.Visitor.Press(Key.Escape);
        user.Visitor.Click("Tasarıma dön");
        user.Gui.Leaving.Ask();
        user.Visitor.Until(() => user.Visitor.Sees("Odalar"));
        Assert.True(user.Visitor.Sees("Deniz Evi"));
    }

    /// <summary>
    /// The armchair is saved at 100 and costs 19900 once the design is open again. Deleting it and
    /// undoing that brings back a chair at 19900, which differs from the stored one in its price
    /// alone, and this must not count as something the user changed.
    /// </summary>
    [Fact]
    public void Who_takes_back_what_he_has_done_has_nothing_to_save_when_prices_are_others_by_now()
    {
        using var user = new Furnisher(demo);
        user.Place(Article.Armchair, 1, 1).Need<ObjectProperties>().birimFiyat = 100;
        Open(user, NewProject(user, "Zamlı Ev"));
        UntilOpen(user);
        var chair = user.Products.Single();
        // The new price has to be there before the chair is deleted. Otherwise the undo would
        // bring back a chair that still has the stored price, and the test would show nothing.
        user.Visitor.Until(() => ProductPrice.Of(chair).Amount == 19900);
        user.Gui.Bench.Products.Delete(chair);
        Assert.True(user.Gui.Saving.Changed);
        user.Gui.Bench.History.Undo();
        Assert.False(user.Gui.Saving.Changed);
        // What one more costs has arrived meanwhile.
        user.Place(Article.Pouf, -1, 0);
        // Lets the price of the pouf arrive between the placing and its undo, so that the step
        // taken back began with other data than it ends with.
        user.Visitor.Until(() => user.Products.All(item => ProductPrice.Of(item).Amount > 0));
        user.Visitor.Frames(5);
        user.Gui.Bench.History.Undo();
        user.Gui.Leaving.Ask();
        Assert.False(user.Visitor.Sees("Çıkmadan önce kaydedilsin mi?"));
    }

    /// <summary>
    /// Looks at two changes that are under way without being finished: a product placed by its
    /// distance from another one, and a window that is being resized with the wheel.
    /// </summary>
    [Fact]
    public void What_is_in_the_middle_of_a_step_is_neither_left_without_a_question_nor_taken_for_saved()
    {
        using var user = new Furnisher(demo);
        var (chair, pouf) = (user.Place(Article.Armchair, 2, 1), user.Place(Article.Pouf, -1, 0));
        NewProject(user, "Yarım Adım");
        user.Touch.Select(chair);
        var tools = user.World.Find<ObjectFunctionalities>("SCRIPTS")!;
        tools.PositionObject();
        tools.SelectReferenceObject(pouf);
        Assert.True(tools.SimplePositioning(1) && user.Gui.Saving.Changed);
        Save(user);
        // The save before this took the room as it stood in the middle of the step. What ends the
        // step changes the room once more, so Changed has to come back, and the next save clears
        // it.
        tools.DeleteColidedObject();
        Assert.True(user.Gui.Saving.Changed);
        Save(user);
        Assert.False(user.Gui.Saving.Changed);

        var window = user.Place(Article.DoubleWindow, 0, 0);
        Save(user);
        user.Gui.ByWheel.Toggle(false);
        // One turn of the wheel over the place of the window. Two frames later the window is wider
        // than 140, and leaving at that moment has to ask, although nothing has told the window
        // that the turning is over.
        user.World.Input.Add(new InputEvent(InputKind.Wheel) { Position = user.OnScreen(0, 0, 0), Wheel = new(0, 1) });
        user.Visitor.Frames(2);
        Assert.True(window.Need<OnWall>().Dimensions.X > 140);
        user.Gui.Leaving.Ask();
        Assert.True(user.Visitor.Sees("Çıkmadan önce kaydedilsin mi?"));
    }

    /// <summary>Only then. Whoever has taken back what he saved has something to lose again.</summary>
    [Fact]
    public void Who_has_taken_back_all_that_he_did_since_the_last_save_has_nothing_to_save()
    {
        using var user = new Furnisher(demo);
        var (history, saving) = (user.Gui.Bench.History, user.Gui.Saving);
        var (chair, window) = (user.Place(Article.Armchair, 1, 1), user.Place(Article.DoubleWindow, 0, 0));
        var project = NewProject(user, "Vazgeçen");
        // Keeps the name of the wall, which is its index, and not the wall itself. Each push then
        // looks the wall up in the room that is open at that time, also after the design has been
        // reopened.
        var wall = user.Room.PlaceOf(window.Need<OnWall>())!.Value.Wall.Object.Name;
        // Needs a saved room at the start and leaves one behind. Each of the three steps is done
        // (changed), undone (saved), redone (changed) and undone again, so that the next step
        // starts from the saved state too. It reads the two locals history and saving, which
        // therefore have to be set anew once the scene has been reopened.
        void CheckSteps()
        {
            foreach (
                var step in (Action[])
                    [
                        () => user.Gui.Hand.DeleteObject(user.Products[0]),
                        () => HistoryTests.Push(user, user.Room.GetWallByIndex(int.Parse(wall)), 40),
                        () => user.Gui.Floor.RotateFloor(),
                    ]
            )
            {
                step();
                user.Visitor.Until(() => saving.Changed);
                history.Undo();
                user.Visitor.Until(() => !saving.Changed && user.Visitor.Sees("Kaydedildi"));
                history.Redo();
                Assert.True(saving.Changed);
                history.Undo();
            }
        }
        CheckSteps();
        // Goes back beyond the save: the window, placed before it, disappears, and that differs
        // from what is stored. The redo leads exactly to the saved state again.
        history.Undo();
        Assert.True(saving.Changed);
        history.Redo();
        Assert.False(saving.Changed);
        history.Undo();
        // A new step after an undo takes the place of the one that could have been redone, so no
        // redo leads back to the saved state. Undoing the pouf leaves the armchair without the
        // saved window, which is still a change.
        user.Place(Article.Pouf, -1, -1);
        history.Undo();
        Assert.True(saving.Changed);
        Save(user);

        Open(user, project);
        UntilOpen(user);
        (history, saving) = (user.Gui.Bench.History, user.Gui.Saving);
        CheckSteps();
        // What is in no step cannot be taken back with one.
        history.TellChanged();
        // Deleting and undoing cancel each other out, yet Changed must stay true because of the
        // change that was reported just before.
        user.Gui.Hand.DeleteObject(user.Products[0]);
        history.Undo();
        Assert.True(saving.Changed);
    }

    /// <summary>
    /// Covers floor, ceiling and one wall, saves, undoes and saves again. The second save has to
    /// tell the server that a texture is gone; if it sent just the textures that exist, the old
    /// codes would remain stored and come back on opening.
    /// </summary>
    [Fact]
    public void A_texture_that_is_taken_back_after_a_save_is_gone_with_the_next_one()
    {
        using var user = new Furnisher(demo);
        SceneObject[] Surfaces() => [user.Room.floor!, user.Room.ceiling!, user.Room.GetWallByIndex(1)];
        // Built while the surfaces are still bare, because undoing it has to bring that state
        // back. The textures are put on afterwards, and only then is the step recorded.
        var step = new AddMaterialCommand(user.Room, Surfaces());
        foreach (var surface in Surfaces())
            MaterialChanged.Of(surface).TakeTexture(Article.WalnutPlanks, null, 1, default, false);
        user.Gui.Bench.History.Record(step);
        var project = NewProject(user, "Eski Zemin");
        user.Gui.Bench.History.Undo();
        Save(user);
        Open(user, project);
        UntilOpen(user);
        // Passes for a surface that has no MaterialChanged at all as well as for one whose
        // materialURL is null, since both mean that no texture is set.
        Assert.All(Surfaces(), surface => Assert.Null(surface.Get<MaterialChanged>()?.materialURL));
    }

    /// <summary>
    /// StartNew takes the old walls away. TellCompleted then reports a finished step, as an
    /// arriving price does, and walls3D has to stay null, or the old room would stand in the plan
    /// that is being drawn.
    /// </summary>
    [Fact]
    public void A_price_that_arrives_while_a_new_plan_is_drawn_does_not_build_the_old_room()
    {
        using var user = new Furnisher(demo);
        NewProject(user, "Yeniden Çizilen");
        user.Gui.Bench.Plan.StartNew();
        user.Gui.Bench.History.TellCompleted();
        Assert.Null(user.Room.walls3D);
    }

    /// <summary>
    /// The second project is begun without apart, from the design that is open, and its room is
    /// then redrawn as 3 by 2. Saving it must send walls of its own and not alter those that the
    /// first project has on the server.
    /// </summary>
    [Fact]
    public void A_further_project_from_the_open_design_has_its_own_walls_and_leaves_those_of_the_first()
    {
        using var user = new Furnisher(demo);
        var first = NewProject(user, "İlk Ev");
        user.Session.BeginProject("İkinci Ev", "Ada Kara", "", "ada@kara.example", "");
        user.Gui.Bench.Room.SetCorners([new(0, 0, 0), new(3, 0, 0), new(3, 0, 2), new(0, 0, 2)]);
        user.Gui.Bench.Plan.UpdateWallsOn3DScene();
        Save(user);
        // Compares the two rooms by the largest PositionX of their walls. As a ratio this does not
        // depend on the unit in which the server keeps them: 2 means that the first room is still
        // twice as long, while shared walls would give 1.
        float Longest(int project) => Ask(user, project).CustomerRooms!.Single().CustomerRoomWalls!.Max(wall => wall.PositionX);
        Assert.Equal(2f, Longest(first) / Longest(user.Session.SelectedProject!.Id), 2);
    }

    /// <summary>
    /// Saves against a failing server, reopens, and saves again when the server is back. The design
    /// must first stand on this device and later reach the server as the same design, not as a
    /// second one.
    /// </summary>
    [Fact]
    public void Without_the_server_the_device_keeps_the_design_and_brings_it_later()
    {
        using var user = new Furnisher(demo);
        var project = NewProject(user, "Kara Evi");
        user.Place(Article.Armchair, 1, 1);
        demo.Server.Faults.Add(new Fault("RoomDesign", FaultKind.Fails, 503));
        Save(user);
        Assert.Equal(SavePlace.Device, user.Session.Saved.Place);
        Assert.True(user.Visitor.Sees("Bu cihazda"));
        demo.Server.Faults.Clear();

        Open(user, project);
        // The device has an armchair that the server lacks, so the two states differ and the
        // opening waits for a choice. UntilOpen would not get past this question.
        user.Visitor.Until(() => user.Visitor.Sees("Tasarımın hangi hali açılsın?"));
        // An impatient Escape loses nothing.
        user.Visitor.Press(Key.Escape);
        UntilOpen(user);
        Assert.Equal([Article.Armchair], Codes(user));
        Save(user);
        Assert.Equal(SavePlace.Backend, user.Session.Saved.Place);
        Open(user, project);
        UntilOpen(user);
        Assert.Equal([Article.Armchair], Codes(user));
        Assert.Single(Ask(user, project).CustomerRooms!.Single().RoomDesigns!);
    }

    /// <summary>
    /// The first walls are held back on their way while wall 0 gets a panel and is saved again.
    /// Whatever arrives last, the server has to end up with the newer walls.
    /// </summary>
    [Fact]
    public void The_first_walls_of_a_room_that_arrive_late_do_not_take_the_place_of_newer_ones()
    {
        using var user = new Furnisher(demo);
        user.Session.BeginProject("Geç Duvar", "Deniz Kara", "", "deniz@kara.example", "");
        demo.Server.Faults.Add(new Fault("UpdateCustomerRoom", FaultKind.Late, Once: true));
        // Clicks the button directly, because Save would wait for the end of a save whose request
        // is being held, and the test has to change the wall in between.
        user.Visitor.Click("Kaydet");
        user.Visitor.UntilHeld();
        Surfaces.ApplyTexture(user.Room.GetWallByIndex(0), SurfaceTests.Fetch(user, Article.WalnutPanel));
        Save(user);
        // Lets go what was held, so that the older walls come in after the newer ones.
        user.Visitor.LetAnswersCome();
        Assert.Equal(
            Article.WalnutPanel,
            Ask(user, user.Session.SelectedProject!.Id).CustomerRooms!.Single().CustomerRoomWalls![0].TextureCode
        );
    }

    /// <summary>
    /// Only the request for the walls fails here, so the design itself gives no reason for a
    /// question. The difference in the walls alone has to raise it, and the state chosen from this
    /// device has to reach the server with the next save.
    /// </summary>
    [Fact]
    public void Walls_that_only_this_device_has_are_asked_about_too()
    {
        using var user = new Furnisher(demo);
        var project = NewProject(user, "Duvarlı Ev");
        Surfaces.ApplyTexture(user.Room.GetWallByIndex(0), SurfaceTests.Fetch(user, Article.WalnutPanel));
        demo.Server.Faults.Add(new Fault("UpdateCustomerRoom", FaultKind.Fails, 503));
        Save(user);
        demo.Server.Faults.Clear();
        Open(user, project);
        user.Visitor.Until(() => user.Visitor.Sees("Tasarımın hangi hali açılsın?"));
        user.Visitor.Click("Bu cihazdaki");
        UntilOpen(user);
        Assert.Equal(Article.WalnutPanel, user.Room.GetWallByIndex(0).Need<MaterialChanged>().materialURL);
        Save(user);
        Assert.Equal(Article.WalnutPanel, Ask(user, project).CustomerRooms!.Single().CustomerRoomWalls![0].TextureCode);
    }

    /// <summary>
    /// Walls belong to the room and not to one of its designs. A panel put up while the first
    /// design was open and kept on this device only must therefore be asked about when the second
    /// design is opened, and after the save both designs have to show it.
    /// </summary>
    [Fact]
    public void Walls_that_only_this_device_has_are_asked_about_with_every_design_of_their_room()
    {
        using var user = new Furnisher(demo);
        var project = NewProject(user, "İki Tasarımlı Ev");
        var (room, first) = (user.Session.SelectedRoom!.Id, user.Session.SelectedDesign!.Id);
        // Adds the second design through the repository and not through the user interface. Its id
        // is then found on the server as the one that is not the first.
        var making = user.Session.Run(user.Session.Need<RoomDesignRepository>().CreateNewDesignSelectedRoom(room, project, "İkinci", ""));
        user.Visitor.Until(() => making.Done);
        var second = Ask(user, project).CustomerRooms!.Single().RoomDesigns!.Single(design => design.Id != first).Id;
        Open(user, project, first);
        UntilOpen(user);
        Surfaces.ApplyTexture(user.Room.GetWallByIndex(0), SurfaceTests.Fetch(user, Article.WalnutPanel));
        demo.Server.Faults.Add(new Fault("UpdateCustomerRoom", FaultKind.Fails, 503));
        Save(user);
        demo.Server.Faults.Clear();

        Open(user, project, second);
        user.Visitor.Until(() => user.Visitor.Sees("Tasarımın hangi hali açılsın?"));
        user.Visitor.Click("Bu cihazdaki");
        UntilOpen(user);
        Assert.Equal(
            (second, Article.WalnutPanel),
            (user.Session.SelectedDesign!.Id, user.Room.GetWallByIndex(0).Need<MaterialChanged>().materialURL)
        );
        Save(user);
        Assert.Equal(Article.WalnutPanel, Ask(user, project).CustomerRooms!.Single().CustomerRoomWalls![0].TextureCode);
        // The server has the walls by now, so the first design opens without a question.
        Open(user, project, first);
        UntilOpen(user);
        Assert.Equal(Article.WalnutPanel, user.Room.GetWallByIndex(0).Need<MaterialChanged>().materialURL);
    }

    /// <summary>
    /// Another person changes the floor of a design that is open here with its earlier state. The
    /// save must neither overwrite that floor nor drop the armchair: the original keeps the floor
    /// and 0 products, and a new design with \"(2)\" after its title holds the 1 product and no
    /// floor code.
    /// </summary>
    [Fact]
    public void Two_people_in_one_design_lose_nothing()
    {
        using var user = new Furnisher(demo);
        var project = NewProject(user, "Ortak Ev");
        // Plays the other person: the design is read afresh, changed and sent straight to the
        // server, so the session does not learn of it.
        var theirs = Ask(user, project).CustomerRooms!.Single().RoomDesigns!.Single();
        theirs.FloorTextureCode = "parke_mese";
        var request = QVSConnectionPool.GenerateJsonRequest(QVS_URL.baseURL + QVS_URL.EDIT_ROOMDESIGN, theirs.ToJSON());
        user.Visitor.Until(() => request.Done);

        user.Place(Article.Armchair, 1, 1);
        Save(user);
        Assert.True(user.Visitor.Sees("başka biri"));
        var designs = Ask(user, project).CustomerRooms!.Single().RoomDesigns!;
        Assert.Equal(
            [(theirs.Title, 0, "parke_mese"), ($"{theirs.Title} (2)", 1, null)],
            designs.Select(design => (design.Title, design.CustomerRoomProducts!.Count, design.FloorTextureCode))
        );
    }

    /// <summary>
    /// The fault is not limited to one use, so each further attempt is answered with 409 too. The
    /// save has to give up, keep the design on this device and say that the server did not take it,
    /// instead of blaming the connection.
    /// </summary>
    [Fact]
    public void A_server_that_goes_on_speaking_of_other_saves_is_not_taken_for_a_lost_connection()
    {
        using var user = new Furnisher(demo);
        NewProject(user, "İnatçı Sunucu");
        user.Place(Article.Armchair, 1, 1);
        demo.Server.Faults.Add(new Fault("UpdateRoomDesign", FaultKind.Fails, 409));
        Save(user);
        demo.Server.Faults.Clear();
        Assert.Equal(SavePlace.Device, user.Session.Saved.Place);
        Assert.StartsWith("Sunucu kaydı almadı. Bu cihaza kaydedildi.", user.Message);
    }

    /// <summary>
    /// The same conflict as with a design, but over walls. The room with the other person's walls
    /// stays as it is with its one design, and the user's walls go into a second room, \"Salon
    /// (2)\", together with his design.
    /// </summary>
    [Fact]
    public void Two_people_who_change_the_walls_of_a_room_lose_nothing()
    {
        using var user = new Furnisher(demo);
        var project = NewProject(user, "Ortak Duvar");
        var theirs = Ask(user, project).CustomerRooms!.Single();
        // Moves only what lies beyond zero, which makes the room wider. Moving it all would merely
        // shift the room.
        foreach (var wall in theirs.CustomerRoomWalls!.Where(wall => wall.PositionX > 0))
            wall.PositionX += 1000;
        // Taken from the changed walls before they are sent, to be compared with what the server
        // has after the user's save.
        var widened = theirs.WallsToVector();
        var request = QVSConnectionPool.GenerateJsonRequest(QVS_URL.baseURL + QVS_URL.UpdateWalls, theirs.ToJSON());
        user.Visitor.Until(() => request.Done);

        Surfaces.ApplyTexture(user.Room.GetWallByIndex(0), SurfaceTests.Fetch(user, Article.WalnutPanel));
        Save(user);
        Assert.True(user.Visitor.Sees("başka biri"));
        var rooms = Ask(user, project).CustomerRooms!;
        Assert.Equal(widened, rooms[0].WallsToVector());
        Assert.Equal(
            (2, Article.WalnutPanel, "Salon (2)", 1),
            (rooms.Count, rooms[1].CustomerRoomWalls![0].TextureCode, rooms[1].Description, rooms[1].RoomDesigns!.Count)
        );
        Assert.Single(rooms[0].RoomDesigns!);

        // What the server has taken without being heard is nobody else's.
        demo.Server.Faults.Add(new Fault("UpdateCustomerRoom", FaultKind.Unheard));
        // In the first round the server stores wall 1, but its answer is lost, so the session does
        // not know that its walls were taken. In the second round the server works again and its
        // walls are newer than expected. They have to be recognised as the user's own; otherwise a
        // third room would appear.
        foreach (var wall in (int[])[1, 2])
        {
            Surfaces.ApplyTexture(user.Room.GetWallByIndex(wall), SurfaceTests.Fetch(user, Article.WalnutPanel));
            Save(user);
            demo.Server.Faults.Clear();
        }
        Assert.Equal((2, SavePlace.Backend), (Ask(user, project).CustomerRooms!.Count, user.Session.Saved.Place));
    }

    /// <summary>
    /// Runs with a working server, with a server that fails although there is a network, and
    /// without a network. Online the project gets a positive id at once. In the other two cases it
    /// is kept on this device, marked \"Offline\", and brought to the server in the second half.
    /// Each case has a project name of its own, as they share one server.
    /// </summary>
    [Theory]
    [InlineData(true, true)]
    [InlineData(false, true)]
    [InlineData(false, false)]
    public void A_freely_drawn_room_becomes_a_project(bool online, bool hasNetwork)
    {
        using var user = new Furnisher(demo);
        var session = user.Session;
        var name =
            online ? "Yazlık"
            : hasNetwork ? "Yayla"
            : "Kışlık";
        // Clicks in the topmost overlay, which is the last child, since a question can lie over
        // the panel that raised it. The button is found by the name of its object and not by its
        // label.
        void Answer(string button) =>
            user.World.Interface.Click(user.World.Interface.Overlay.Children[^1].Tree().First(item => item.Name == button));
        // Puts an empty project with a room without walls into the session and clears Project,
        // which is the state of a room drawn without any project.
        session.Select(new ProjectVM(), new CustomerRoomDTO { CustomerRoomWalls = [] }, new RoomDesignDTO());
        session.Project = false;
        Reachability.Offline = !hasNetwork;
        if (!online)
            demo.Server.Faults.Add(new Fault("", FaultKind.Fails));
        user.Visitor.Click("Kaydet");
        user.Visitor.Click("Projeyi kaydet");
        // Both empty fields have to be reported by the same click, before anything is saved.
        Assert.True(user.Visitor.Sees("E-posta adresini yazın") && user.Visitor.Sees("Proje adını yazın"));
        foreach (
            var (field, text) in (IEnumerable<(string, string)>)
                [("CustomerName", "Mert Yıldırım"), ("MailField", "mert@venmora.example"), ("ProjectName", name)]
        )
            user.World.Interface.Overlay.Tree().First(item => item.Name == field).Need<TextInput>().Text = text;
        user.Visitor.Click("Projeyi kaydet");
        if (online)
        {
            // He is known already.
            user.Visitor.Until(() => user.Visitor.Sees("zaten kayıtlı"));
            Answer("Yes");
        }
        // Waits for both conditions, because IsSaving alone may also be false before the save has
        // started.
        user.Visitor.Until(() => session.Saved.Place != SavePlace.Nowhere && !session.IsSaving);
        user.Visitor.Frames(2);
        Assert.Equal((online ? SavePlace.Backend : SavePlace.Device, online), (session.Saved.Place, session.SelectedProject!.Id > 0));
        Assert.Equal(name, user.World.Find("InGameUI")!.Tree().First(item => item.Name == "ProjectName").Need<Text>().Content);
        var kept = Assert.Single(session.LocalProjectDetailList);
        // The room came into the session with an empty list of walls, so the four that are kept
        // here must have been taken from the room on the screen.
        Assert.Equal(
            (name, "Mert Yıldırım", 4, online ? null : "Offline"),
            (kept.ProjectName, kept.CustomerName, kept.CustomerRooms.Single().CustomerRoomWalls!.Count, kept.ProjectStatusDescription)
        );
        if (online)
            return;

        // The connection is back, and he opens it from this device: it stays one project with one design.
        Reachability.Offline = false;
        demo.Server.Faults.Clear();
        Assert.True(session.OpenLocalProject(session.LocalProjectList[0]));
        user.Visitor.Until(() => user.Gui.Need<SessionRoom>().IsOpen);
        user.Visitor.Frames(5);
        // He could not be asked before about the customer, who is known. Nothing is sent until he has agreed.
        foreach (var agrees in (bool[])[false, true])
        {
            user.Gui.Saving.Save(close: true);
            user.Visitor.Until(() => user.Visitor.Sees("kayıtlı bir müşterinin") && !session.IsSaving);
            Assert.Equal((SavePlace.Device, true), (session.Saved.Place, session.SelectedProject.Id < 0));
            var listing = QVSConnectionPool.Client.Get(QVS_URL.PROJECT_LIST_DETAIL);
            user.Visitor.Until(() => listing.Done);
            Assert.DoesNotContain(listing.Result<List<ProjectSummary>>()!, project => project.ProjectName == name);
            Answer(agrees ? "Yes" : "Safe");
            if (!agrees)
                user.Visitor.Click("Vazgeç");
        }
        // He wanted to leave.
        user.Visitor.Until(() => user.World.SceneName == SceneNames.Workspace && !session.IsSaving);
        // The copy on this device has to take over the id from the server. Otherwise the project
        // would be listed twice, once under each id.
        Assert.Equal(session.SelectedProject.Id, Assert.Single(session.LocalProjectDetailList).Id);
        Assert.True(session.SelectedProject.Id > 0);
        Assert.Single(Assert.Single(session.LocalProjectDetailList).CustomerRooms.Single().RoomDesigns!);
        Assert.Single(session.SelectedRoom!.RoomDesigns!);
    }

    /// <summary>
    /// The first Escape brings up the question, the second puts it away without leaving, and the
    /// third brings it up again so that it can be answered with saving. At the end the armchair
    /// must be in the one design that this device lists.
    /// </summary>
    [Fact]
    public void Leaving_offers_to_save_what_has_changed()
    {
        using var user = new Furnisher(demo);
        NewProject(user, "Çıkış Evi");
        user.Place(Article.Armchair, 1, 1);
        user.Touch.DeselectObject();
        user.Visitor.Press(Key.Escape);
        Assert.True(user.Visitor.Sees("Çıkmadan önce kaydedilsin mi?"));
        user.Visitor.Press(Key.Escape);
        Assert.False(user.Visitor.Sees("Çıkmadan önce kaydedilsin mi?"));
        user.Visitor.Press(Key.Escape);
        user.Visitor.Click("Kaydet ve çık");
        user.Visitor.Until(() => user.Visitor.Sees("Odalar"));
        Assert.Single(Assert.Single(user.Session.LocalDesignList).CustomerRoomProducts!);
    }

    /// <summary>
    /// Neither place can take the first save, so it must report failure and leave the design marked
    /// as changed. The second save finds the server working and has to count as saved, although
    /// this device still cannot keep a copy.
    /// </summary>
    [Fact]
    public void A_folder_that_cannot_be_written_costs_nothing_that_the_server_takes()
    {
        using var user = new Furnisher(demo);
        // An ordinary file used as the folder for projects: nothing can be created beneath it, so
        // keeping a copy fails without any change to access rights.
        var file = Path.Combine(DataFolder.Current.Path, "no folder");
        File.WriteAllText(file, "");
        user.Session.LocalProjectPath = file;
        user.Session.BeginProject("Dolu Disk", "Deniz Kara", "", "deniz@kara.example", "");
        demo.Server.Faults.Add(new Fault("/api/Projects", FaultKind.Fails, 503));
        Save(user);
        Assert.Equal(SavePlace.Nowhere, user.Session.Saved.Place);
        Assert.Contains("kaydedilemedi", user.Message);
        Assert.True(user.Gui.Saving.Changed);
        demo.Server.Faults.Clear();
        Save(user);
        Assert.Equal((SavePlace.Backend, false), (user.Session.Saved.Place, user.Gui.Saving.Changed));
    }

    /// <summary>
    /// Kept in a field so that a test can remove the very fault it has added. The test framework
    /// makes a new instance of the class for each test, so it is not shared between them.
    /// </summary>
    readonly Fault slow = new("UpdateRoomDesign", FaultKind.Late);

    /// <summary>Saves and goes on as soon as the room has been taken down, while the server still works.</summary>
    static void BeginSaving(Furnisher user, bool close = false)
    {
        // Changed turns false when the save has read the room, which is before the server has
        // answered. The assertion makes sure that the save really is still running; without a
        // fault that holds back a request it could be over by then, and the test would cover the
        // plain case.
        user.Gui.Saving.Save(close);
        user.Visitor.Until(() => !user.Gui.Saving.Changed);
        Assert.True(user.Session.IsSaving);
    }

    /// <summary>
    /// The selection is dropped first, so that Escape is about leaving and not about the selected
    /// product. What is asked then is left to the caller to answer.
    /// </summary>
    static void Leave(Furnisher user)
    {
        user.Touch.DeselectObject();
        user.Visitor.Press(Key.Escape);
    }

    /// <summary>
    /// There is no project yet, so the button asks for a name first. Giving up there saves nothing,
    /// and the armchair must still count as unsaved.
    /// </summary>
    [Fact]
    public void Whoever_gives_up_naming_the_project_is_still_asked_when_he_leaves()
    {
        using var user = new Furnisher(demo);
        user.Place(Article.Armchair, 1, 1);
        user.Visitor.Click("Kaydet");
        user.Visitor.Click("Vazgeç");
        Leave(user);
        Assert.True(user.Visitor.Sees("Çıkmadan önce kaydedilsin mi?"));
    }

    /// <summary>
    /// The second save is requested while the first is held at the server. The user may leave as
    /// soon as this device has both products, with IsSaving still true, and the server must have
    /// both once it answers again.
    /// </summary>
    [Fact]
    public void What_is_saved_during_another_save_is_there_before_the_designer_closes()
    {
        using var user = new Furnisher(demo);
        var project = NewProject(user, "Yavaş Ev");
        user.Place(Article.Armchair, 1, 1);
        demo.Server.Faults.Add(slow);
        BeginSaving(user);
        user.Place(Article.Pouf, -1, -1);
        // Called directly, because the helper would wait for the server that is being held back.
        user.Gui.Saving.Save();
        Leave(user);
        // He does not have to wait for the server.
        user.Visitor.Until(() => user.Visitor.Sees("Kaydedilmemiş değişiklik yok."));
        user.Visitor.Click("Çık");
        user.Visitor.Until(() => user.Visitor.Sees("Odalar"));
        Assert.True(user.Session.IsSaving);
        Assert.Equal(2, Assert.Single(user.Session.LocalDesignList).CustomerRoomProducts!.Count);
        demo.Server.Faults.Clear();
        user.Visitor.Until(() => !user.Session.IsSaving);
        Assert.Equal(2, Ask(user, project).CustomerRooms!.Single().RoomDesigns!.Single().CustomerRoomProducts!.Count);
    }

    /// <summary>
    /// Keeping on this device and sending to the server end at different times: IsKeeping has to
    /// turn false while the first request is still held. The folder is read directly, so the check
    /// does not rely on lists that the session has in memory.
    /// </summary>
    [Fact]
    public void What_is_saved_again_stands_on_this_device_while_a_slow_server_still_has_the_first_save()
    {
        using var user = new Furnisher(demo);
        var project = NewProject(user, "Bekleyen Ev");
        user.Place(Article.Armchair, 1, 1);
        demo.Server.Faults.Add(slow);
        BeginSaving(user);
        user.Visitor.UntilHeld();
        user.Place(Article.Pouf, -1, -1);
        user.Gui.Saving.Save();
        user.Visitor.Until(() => !user.Session.IsKeeping, seconds: 20);
        Assert.Equal(2, LocalProjects.Read(user.Session.LocalProjectPath).Designs.Single().CustomerRoomProducts!.Count);
        user.Visitor.LetAnswersCome();
        user.Visitor.Until(() => !user.Session.IsSaving);
        Assert.Equal(2, Assert.Single(Ask(user, project).CustomerRooms!.Single().RoomDesigns!).CustomerRoomProducts!.Count);
    }

    /// <summary>
    /// The project is read from the server while the new height of 3.1 is still on its way, so the
    /// answer may describe the old walls. The opening has to prefer what was just saved here.
    /// </summary>
    [Fact]
    public void Whoever_comes_back_while_his_save_is_under_way_finds_the_walls_that_he_saved()
    {
        using var user = new Furnisher(demo);
        var project = NewProject(user, "Dönülen Ev");
        user.Gui.Room.height = 3.1f;
        user.Gui.Bench.Plan.UpdateWallsOn3DScene();
        demo.Server.Faults.Add(new Fault("UpdateCustomerRoom", FaultKind.Late));
        user.Gui.Saving.Save();
        user.Visitor.UntilHeld();
        Open(user, project);
        user.Visitor.LetAnswersCome();
        UntilOpen(user);
        Assert.Equal(3.1f, user.Room.height, 0.001f);
    }

    /// <summary>
    /// Opening another project must not wait for the save under way, nor may the end of that save
    /// touch what is open by then: the saved state shown and the empty design of the first project
    /// have to stay as they are.
    /// </summary>
    [Fact]
    public void Another_project_opens_while_a_slow_server_still_has_the_last_save()
    {
        using var user = new Furnisher(demo);
        var first = NewProject(user, "Birinci Ev");
        user.Session.BeginProject("İkinci Ev", "Deniz Kara", "", "deniz@kara.example", "", apart: true);
        Save(user);
        user.Place(Article.Armchair, 1, 1);
        demo.Server.Faults.Add(slow);
        BeginSaving(user);
        user.Visitor.UntilHeld();
        Open(user, first);
        UntilOpen(user);
        Assert.True(user.Session.IsSaving);
        Assert.Equal((0, "Birinci Ev"), (user.Products.Length, user.Session.SelectedProject!.ProjectName));
        // Remembers the state shown for the project now open, to be compared after the save of the
        // other one has ended.
        var second = user.Session.Saved;
        user.Visitor.LetAnswersCome();
        user.Visitor.Until(() => !user.Session.IsSaving);
        Assert.Equal((second, 0), (user.Session.Saved, user.Session.SelectedDesign!.CustomerRoomProducts!.Count));
    }

    /// <summary>The page asks for the rooms once more when the save has arrived.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void What_happens_on_a_projects_page_while_it_is_brought_up_to_date_is_not_undone(bool adds)
    {
        using var user = new Furnisher(demo);
        NewProject(user, $"Tazelenen Ev {adds}");
        user.Place(Article.Armchair, 1, 1);
        demo.Server.Faults.Add(slow);
        BeginSaving(user);
        user.Visitor.UntilHeld();
        user.Gui.Leaving.Ask();
        user.Visitor.Until(() => user.World.All<DesignCard>().Any());
        // Holds the answer to the page's own request for the rooms. It describes the project as it
        // was before the user adds or removes something, and it is let go only after he has done
        // so.
        demo.Server.Faults.Add(new Fault("Detail/Id", FaultKind.Old, Once: true));
        demo.Server.Faults.Remove(slow);
        user.Visitor.Until(() => !user.Session.IsSaving && demo.Server.Faults.Held > 0);
        var panels = PanelHandler.Current!;
        if (adds)
        {
            user.Visitor.Click("Oda");
            user.Visitor.Find<Dropdown>("NewRoomTypeCombobox").Value = 4;
            panels.RoomCreate();
        }
        else
            panels.RemoveSelectedItem(user.World.All<DesignCard>().Single());
        // Rooms first, then designs on the page. Adding a room gives 2 and 0, as the new room is
        // shown and has no design yet; deleting the only design gives 1 and 0. The same numbers
        // must stand after the outdated answer has arrived.
        int[] Listed() => [user.World.All<RoomCard>().Count(), user.World.All<DesignCard>().Count()];
        int[] now = [adds ? 2 : 1, 0];
        user.Visitor.Until(() => Listed().SequenceEqual(now));
        user.Visitor.LetAnswersCome();
        user.Visitor.UntilAnswered();
        Assert.Equal(now, Listed());
    }

    /// <summary>
    /// A copy first saves what is open. While that save is held, the user opens another project,
    /// and the copy that is made afterwards must be of the project for which he asked.
    /// </summary>
    [Fact]
    public void Who_opens_another_project_while_one_is_saved_for_a_copy_gets_no_copy_of_that()
    {
        using var user = new Furnisher(demo);
        var other = NewProject(user, "Açılan Ev");
        user.Session.BeginProject("İstenen Ev", "Deniz Kara", "", "deniz@kara.example", "", apart: true);
        Save(user);
        user.Place(Article.Armchair, 1, 1);
        demo.Server.Faults.Add(slow);
        user.Gui.Saving.OpenSpecialSavePanel();
        user.Visitor.Click("Kopyayı kaydet");
        user.Visitor.UntilHeld();
        Open(user, other);
        // Open leaves ProjectCode unset. With the code filled in, the project now open could be
        // copied too, so a mix-up would show in the list.
        user.Session.SelectedProject!.ProjectCode = Ask(user, other).ProjectCode;
        UntilOpen(user);
        user.Visitor.LetAnswersCome();
        user.Visitor.Until(() => !user.Session.IsSaving);
        user.Visitor.UntilAnswered();
        var listing = QVSConnectionPool.Client.Get(QVS_URL.PROJECT_LIST_DETAIL);
        user.Visitor.Until(() => listing.Done);
        var copies = listing.Result<List<ProjectSummary>>()!.Select(project => project.ProjectName);
        // The shared list also holds projects of other tests, so it is narrowed down to the two
        // possible copies. Exactly one may be there, that of the project that was open when the
        // copy was ordered.
        Assert.Equal(["İstenen Ev (2)"], copies.Where(name => name is "Açılan Ev (2)" or "İstenen Ev (2)"));
    }

    /// <summary>
    /// Something else that may deliver a picture follows the user's photo: leaving for the
    /// workspace in one case, a save in the other. The address of his photo must remain on the
    /// design, and the file behind it must be a readable picture.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_picture_that_the_user_has_chosen_for_a_designs_card_stays_there(bool leaves)
    {
        // The photo is taken from what has been drawn, so this test needs a window and a drawer.
        // The window is offscreen, and the world is drawn once before the camera is used.
        using var window = new Window("Card", 300, 200, offscreen: true);
        using var drawer = new SceneDrawer(window.Gl);
        using var user = new Furnisher(demo);
        var project = NewProject(user, $"Resimli Kart {leaves}");
        user.Place(Article.Armchair, 1, 1);
        drawer.Draw(user.World, 300, 200, 0, 1);
        string? Picture() => Ask(user, project).CustomerRooms!.Single().RoomDesigns!.Single().ImageUrl;
        demo.Server.Faults.Add(new Fault(leaves ? "AddDesignPreviewImage" : "UploadContent", FaultKind.Old, Once: true));
        user.World.All<WebCamPhotoCamera>().Single().TakeProjectPhoto();
        user.Visitor.UntilHeld();
        var chosen = Picture();
        if (leaves)
            user.World.OpenScene(SceneNames.Workspace);
        else
            user.Gui.Saving.Save();
        user.Visitor.Frames(3);
        user.Visitor.Until(() => !user.Session.IsSaving);
        user.Visitor.LetAnswersCome();
        user.Visitor.UntilAnswered();
        var file = HttpRequest.Get(QVS_URL.baseURL + chosen);
        user.Visitor.Until(() => file.Done);
        Assert.Equal((chosen, true), (Picture(), Pictures.SizeOf(file.Bytes) is not null));
    }

    /// <summary>
    /// Room and design carry the first name of the customer, \"Deniz\", here with a number behind
    /// it. When a project is begun apart for Selma Tan, such a name has to be recognised despite
    /// its number and replaced by \"Selma\".
    /// </summary>
    [Fact]
    public void A_room_that_was_called_after_one_customer_tells_the_next_one_nothing_of_him()
    {
        using var user = new Furnisher(demo);
        NewProject(user, "İlk Ev");
        // There were two of them.
        (user.Session.SelectedRoom!.Description, user.Session.SelectedDesign!.Title) = ("Deniz (2)", "Deniz (3)");
        user.Session.BeginProject("Sonraki Ev", "Selma Tan", "", "selma@tan.example", "", apart: true);
        Assert.Equal(("Selma", "Selma"), (user.Session.SelectedRoom.Description, user.Session.SelectedDesign.Title));
    }

    /// <summary>
    /// Leaves the designer and goes to the list of projects. It expects a design without unsaved
    /// changes, since a question would keep the page with the rooms from appearing. The last poll
    /// leaves the card that it found in the local.
    /// </summary>
    static ProjectCard LeaveTo(Furnisher user, int project)
    {
        user.Gui.Leaving.Ask();
        user.Visitor.Until(() => user.Visitor.Sees("Odalar"));
        user.Visitor.Click("Projelerim");
        ProjectCard? card = null;
        user.Visitor.Until(() => (card = user.World.All<ProjectCard>().FirstOrDefault(one => one.Project.Id == project)) is not null);
        return card!;
    }

    /// <summary>
    /// The card has to be gone before the held answers are let go. The save then gets its chance to
    /// go on, and when this returns it has ended, so the caller sees whether it brought the project
    /// back.
    /// </summary>
    static void LeaveAndDelete(Furnisher user, int project)
    {
        var card = LeaveTo(user, project);
        PanelHandler.Current!.RemoveSelectedItem(card);
        user.Visitor.Until(() => !card.Exists());
        user.Visitor.LetAnswersCome();
        user.Visitor.Until(() => !user.Session.IsSaving);
    }

    /// <summary>
    /// The save is held while it asks for the list of designs, and the project is deleted
    /// meanwhile. In the second case the server deletes it but its answer is lost, and the save
    /// must not bring the project back then either.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_project_that_is_deleted_while_its_design_is_being_sent_does_not_come_back(bool isUnheard)
    {
        using var user = new Furnisher(demo);
        var project = NewProject(user, "Silinen Ev");
        user.Place(Article.Armchair, 1, 1);
        demo.Server.Faults.Add(new Fault("GetRoomDesignList", FaultKind.Late, Once: true));
        BeginSaving(user);
        user.Visitor.UntilHeld();
        if (isUnheard)
            demo.Server.Faults.Add(new Fault("RemoveProject", FaultKind.Unheard, Once: true));
        LeaveAndDelete(user, project);
        var list = QVSConnectionPool.Client.Get(QVS_URL.PROJECT_LIST_DETAIL);
        user.Visitor.Until(() => list.Done);
        Assert.DoesNotContain(list.Result<List<ProjectSummary>>()!, known => known.ProjectName == "Silinen Ev");
    }

    /// <summary>
    /// The deletion is tried while a save waits for the server, and it is refused with 403. The
    /// save must not be dropped for a project that goes on existing: the armchair has to arrive.
    /// </summary>
    [Fact]
    public void A_save_still_reaches_the_server_when_the_deletion_of_its_project_is_refused()
    {
        using var user = new Furnisher(demo);
        var project = NewProject(user, "Kalan Ev");
        user.Place(Article.Armchair, 1, 1);
        demo.Server.Faults.Add(new Fault("GetRoomDesignList", FaultKind.Late, Once: true));
        BeginSaving(user);
        user.Visitor.UntilHeld();
        demo.Server.Faults.Add(new Fault("RemoveProject", FaultKind.Fails, 403));
        var card = LeaveTo(user, project);
        PanelHandler.Current!.RemoveSelectedItem(card);
        user.Visitor.Until(() => user.Visitor.Sees("Silinemedi"));
        user.Visitor.Until(() => !user.Session.IsSaving);
        Assert.Single(Ask(user, project).CustomerRooms!.Single().RoomDesigns!.Single().CustomerRoomProducts!);
        user.Visitor.LetAnswersCome();
    }

    /// <summary>
    /// Here the server is still making the first design when the deletion is tried. Once that has
    /// been refused, the save goes on and has to find the design being made instead of ordering
    /// another one.
    /// </summary>
    [Fact]
    public void A_design_that_the_server_is_making_is_there_once_when_the_deletion_of_its_project_is_refused()
    {
        using var user = new Furnisher(demo);
        user.Session.BeginProject("Bir Tasarımlı Ev", "Deniz Kara", "", "deniz@kara.example", "");
        var slow = new Fault("AddRoomDesign", FaultKind.Late, Once: true);
        demo.Server.Faults.Add(slow);
        BeginSaving(user);
        user.Visitor.UntilHeld();
        demo.Server.Faults.Add(new Fault("RemoveProject", FaultKind.Fails, 403));
        var project = user.Session.SelectedProject!.Id;
        var card = LeaveTo(user, project);
        PanelHandler.Current!.RemoveSelectedItem(card);
        // Lets the deletion get under way while the new design is still unanswered, and only then
        // releases it.
        user.Visitor.Stay(0.5);
        demo.Server.Faults.Remove(slow);
        user.Visitor.Until(() => user.Visitor.Sees("Silinemedi"));
        user.Visitor.Until(() => !user.Session.IsSaving);
        user.Visitor.LetAnswersCome();
        Assert.Single(Ask(user, project).CustomerRooms!.Single().RoomDesigns!);
    }

    /// <summary>
    /// Two projects each have a save that is waiting, and the later one is deleted. That must end
    /// only its own save, and the armchair of the first project has to reach the server.
    /// </summary>
    [Fact]
    public void A_design_that_gave_way_to_a_further_one_is_sent_also_when_that_one_is_deleted()
    {
        using var user = new Furnisher(demo);
        int[] projects = [NewProject(user, "Bekletilen Ev"), 0];
        user.Session.BeginProject("Kısa Ömürlü Ev", "Deniz Kara", "", "deniz@kara.example", "", apart: true);
        Save(user);
        projects[1] = user.Session.SelectedProject!.Id;
        foreach (var (i, project) in projects.Index())
        {
            Open(user, project);
            UntilOpen(user);
            user.Place(Article.Armchair, 1, 1);
            demo.Server.Faults.Add(new Fault("GetRoomDesignList", FaultKind.Late, Once: true));
            BeginSaving(user);
            // Each round adds a fault for one request, so the number held is 1 after the first
            // round and 2 after the second. Waiting for it makes sure that both saves are really
            // waiting.
            user.Visitor.Until(() => demo.Server.Faults.Held > i);
        }
        LeaveAndDelete(user, projects[1]);
        Assert.Single(Ask(user, projects[0]).CustomerRooms!.Single().RoomDesigns!.Single().CustomerRoomProducts!);
    }

    /// <summary>
    /// The save ends with a panel still open, so the designer has to stay in place although closing
    /// was asked for. Putting the panel away is what lets it close.
    /// </summary>
    [Fact]
    public void The_designer_closes_when_nothing_is_asked_any_more()
    {
        using var user = new Furnisher(demo);
        NewProject(user, "Sorulu Ev");
        user.Gui.Saving.OpenSpecialSavePanel();
        user.Gui.Saving.Save(close: true);
        user.Visitor.Until(() => !user.Session.IsSaving);
        user.Visitor.Frames(10);
        Assert.Equal(SceneNames.Designer, user.World.SceneName);
        user.Visitor.Click("Vazgeç");
        user.Visitor.Until(() => user.World.SceneName == SceneNames.Workspace);
    }

    /// <summary>
    /// Closing with a save under way and a pouf placed since brings up a question. Saving from
    /// there queues a second save, and a further pouf placed during that one has to lead to a new
    /// question instead of the end of the program.
    /// </summary>
    [Fact]
    public void The_program_ends_after_the_last_save_and_asks_about_what_came_since()
    {
        using var user = new Furnisher(demo);
        NewProject(user, "Kapanan Ev");
        user.Place(Article.Armchair, 1, 1);
        demo.Server.Faults.Add(slow);
        BeginSaving(user);
        user.Place(Article.Pouf, -1, -1);
        user.World.Close();
        user.Visitor.Until(() => user.Visitor.Sees("Kaydet ve kapat"));
        user.Visitor.Click("Kaydet ve kapat");
        // The first save ends, and the next one is held back in its place.
        user.Visitor.UntilHeld();
        // The copy is in force before the first fault is removed, so there is no moment at which
        // the second save could pass unhindered.
        demo.Server.Faults.Add(slow with { });
        demo.Server.Faults.Remove(slow);
        user.Visitor.Until(() => !user.Gui.Saving.Changed);
        user.Place(Article.Pouf, 2, -1);
        demo.Server.Faults.Clear();
        user.Visitor.Until(() => !user.Session.IsSaving);
        Assert.True(user.Visitor.Sees("Kapatmadan önce kaydedilsin mi?"));
    }

    [Fact]
    public void Leaving_before_a_save_has_seen_the_room_empties_no_design()
    {
        using var user = new Furnisher(demo);
        user.Place(Article.Armchair, 1, 1);
        var project = NewProject(user, "Aceleci Ev");
        // A hand that still holds something holds up the save.
        user.World.Input.Add(new InputEvent(InputKind.Press) { Position = new(700, 400), Button = MouseButton.Left });
        user.Visitor.Frames(1);
        // The save cannot read the room yet, and the next line leaves without asking. Should the
        // room be read only after the scene is gone, an empty design would replace the stored one,
        // so both server and device are checked for the armchair.
        user.Gui.Saving.Save();
        user.Gui.Leaving.Leave();
        user.Visitor.Until(() => !user.Session.IsSaving);
        Assert.Single(Ask(user, project).CustomerRooms!.Single().RoomDesigns!.Single().CustomerRoomProducts!);
        Assert.Single(Assert.Single(user.Session.LocalDesignList).CustomerRoomProducts!);
    }

    /// <summary>
    /// Rebuilds the state after an answer that got lost: the server has the dining set, while the
    /// session holds the design from before the answer. The next save must take the server's newer
    /// version for its own and not put the pouf into a second design.
    /// </summary>
    [Fact]
    public void An_answer_that_was_lost_makes_no_second_design()
    {
        using var user = new Furnisher(demo);
        var project = NewProject(user, "Kopuk Ev");
        user.Place(Article.DiningSet, 0, 0);
        demo.Server.Faults.Add(slow);
        BeginSaving(user);
        // A copy of the design from the time when the request was out, with the mark of what was
        // sent. The mark is what allows the server's version to be recognised later. The copy goes
        // back into the session after the real answer has come.
        var unanswered = user.Session.SelectedDesign!.Twin();
        unanswered.Unanswered = [DesignMark.Of(unanswered)];
        demo.Server.Faults.Clear();
        user.Visitor.Until(() => !user.Session.IsSaving);
        user.Session.SelectedDesign = unanswered;
        user.Place(Article.Pouf, 2, -1);
        Save(user);
        Assert.Equal(SavePlace.Backend, user.Session.Saved.Place);
        Assert.Single(Ask(user, project).CustomerRooms!.Single().RoomDesigns!);
    }

    /// <summary>
    /// As in the test before, but a save that reaches no server at all comes in between. The mark
    /// of the first unanswered save must survive it, or the third save would meet an unknown
    /// version on the server and make a second design.
    /// </summary>
    [Fact]
    public void Two_saves_without_an_answer_make_no_second_design()
    {
        using var user = new Furnisher(demo);
        var project = NewProject(user, "Kopuk Bahçe");
        user.Place(Article.DiningSet, 0, 0);
        demo.Server.Faults.Add(slow);
        BeginSaving(user);
        var unanswered = user.Session.SelectedDesign!.Twin();
        unanswered.Unanswered = [DesignMark.Of(unanswered)];
        demo.Server.Faults.Clear();
        user.Visitor.Until(() => !user.Session.IsSaving);
        user.Session.SelectedDesign = unanswered;
        user.Place(Article.Pouf, 2, -1);
        demo.Server.Faults.Add(new Fault("", FaultKind.Fails));
        Save(user);
        Assert.Equal(SavePlace.Device, user.Session.Saved.Place);
        demo.Server.Faults.Clear();
        user.Place(Article.Armchair, -2, -1);
        Save(user);
        Assert.Equal(SavePlace.Backend, user.Session.Saved.Place);
        Assert.Single(Ask(user, project).CustomerRooms!.Single().RoomDesigns!);
    }

    /// <summary>
    /// The session gets a list that was read before a colleague changed the floor. The opening has
    /// to fetch the design anew, and the save after it must not see a conflict, which would make a
    /// second design.
    /// </summary>
    [Fact]
    public void What_a_colleague_has_saved_since_the_list_was_made_is_what_opens()
    {
        using var user = new Furnisher(demo);
        var project = NewProject(user, "Öğleden Sonra");
        var listed = Ask(user, project);
        var theirs = Ask(user, project).CustomerRooms!.Single().RoomDesigns!.Single();
        theirs.FloorTextureCode = "parke_mese";
        var request = QVSConnectionPool.GenerateJsonRequest(QVS_URL.baseURL + QVS_URL.EDIT_ROOMDESIGN, theirs.ToJSON());
        user.Visitor.Until(() => request.Done);
        var room = listed.CustomerRooms!.Single();
        // Selects by hand what was listed earlier. Open would read the project afresh and so hide
        // what is tested here.
        user.Session.Select(new ProjectVM { Id = project, CustomerRooms = [room] }, room, room.RoomDesigns!.Single());
        user.World.OpenScene(SceneNames.Designer);
        user.Visitor.Frames(3);
        UntilOpen(user);
        Assert.Equal("parke_mese", user.Room.floor!.Need<MaterialChanged>().materialURL);
        Save(user);
        Assert.Single(Ask(user, project).CustomerRooms!.Single().RoomDesigns!);
    }

    /// <summary>
    /// Starts a save and a copy one right after the other. The source must get the pouf from the
    /// save, and the copy must land in the guest room of the other project with the source's walls.
    /// After that the copy is the open design, so the floor lamp goes there and not into the
    /// source.
    /// </summary>
    [Fact]
    public void A_copy_in_another_projects_room_takes_its_walls_there_and_waits_for_the_save_under_way()
    {
        using var user = new Furnisher(demo);
        var target = NewProject(user, "Kardeşinin Evi");
        var adding = user.Session.Run(user.Session.Need<RoomRepository>().AddNewRoom(4, "Konuk"));
        user.Visitor.Until(() => adding.Done);
        var guests = adding.Result!.Record!.Id;
        user.Place(Article.Armchair, 1, 1);
        var source = NewProject(user, "Kendi Evi");

        user.Place(Article.Pouf, -1, -1);
        var saving = user.Session.Run(user.Session.SaveRoom(false));
        var copying = user.Session.Run(user.Session.Need<RoomDesignRepository>().SpecialSaveCreateNewDesignSelectedRoom(guests, target));
        user.Visitor.Until(() => saving.Done && copying.Done);
        Assert.Equal(guests, copying.Result!.CustomerRoomId);
        user.Place(Article.FloorLamp, 2, -1);
        Save(user);

        // Gives one line for each room: its name, the number of its walls and the product codes,
        // with a bar between designs. Room 0 stands for all rooms of the project. The codes keep
        // the server's order, so the expected order is that of placing.
        string[] In(int project, int room) =>
            [
                .. Ask(user, project)
                    .CustomerRooms!.Where(known => room == 0 || known.Id == room)
                    .Select(known =>
                        $"{known.Description}, {known.CustomerRoomWalls!.Count} walls: {string.Join(" | ", known.RoomDesigns!.Select(design => string.Join(" ", design.CustomerRoomProducts!.Select(item => item.ProductCode))))}"
                    ),
            ];
        Assert.Equal([$"Salon, 4 walls: {Article.Armchair} {Article.Pouf}"], In(source, 0));
        Assert.Equal([$"Konuk, 4 walls: {Article.Armchair} {Article.Pouf} {Article.FloorLamp}"], In(target, guests));
    }

    /// <summary>
    /// Registering a picture under the design's title with \"-1\" must come back with the id of the
    /// open design. It may neither change the stored products nor disturb the pouf that is not
    /// saved yet, which the next save has to add to the same design.
    /// </summary>
    [Fact]
    public void A_picture_that_is_registered_with_the_room_leaves_the_open_design_as_it_is()
    {
        using var user = new Furnisher(demo);
        user.Place(Article.Armchair, 1, 1);
        var project = NewProject(user, "Resimli Ev");
        var (room, design) = (user.Session.SelectedRoom!.Id, user.Session.SelectedDesign!);
        user.Place(Article.Pouf, -1, -1);
        var adding = user.Session.Run(
            user.Session.Need<RoomDesignRepository>()
                .EditRoomDesign(
                    new ProjectImageDTO
                    {
                        ProjectId = project,
                        CustomerRoomId = room,
                        Title = design.Title + "-1",
                        ImageUrl = "/a.png",
                    }
                )
        );
        user.Visitor.Until(() => adding.Done);
        Assert.Equal(design.Id, adding.Result!.Record!.Id);
        Save(user);
        var stored = Ask(user, project).CustomerRooms!.Single();
        Assert.Equal("/a.png", Assert.Single(stored.ProjectImages!).ImageUrl);
        Assert.Equal([Article.Armchair, Article.Pouf], stored.RoomDesigns!.Single().CustomerRoomProducts!.Select(item => item.ProductCode));
    }

    /// <summary>
    /// The armchair is still unsaved when the copy is ordered, so the copy can hold it only if the
    /// design is saved first. The session must stay with the original project.
    /// </summary>
    [Fact]
    public void A_copy_of_the_project_holds_what_was_not_saved_yet()
    {
        using var user = new Furnisher(demo);
        var project = NewProject(user, "Kopyalanan Ev");
        user.Place(Article.Armchair, 1, 1);
        user.Gui.Saving.OpenSpecialSavePanel();
        user.Visitor.Click("Kopyayı kaydet");
        user.Visitor.Until(() => user.Message.Contains("listenize eklendi"));
        var list = QVSConnectionPool.Client.Get(QVS_URL.PROJECT_LIST_DETAIL);
        user.Visitor.Until(() => list.Done);
        // The copy is recognised by the original name within its own and by another id. The ids in
        // the list are text, so the number is turned into text for the comparison.
        var copy = Assert.Single(list.Result<List<ProjectSummary>>()!, known =>
            known.ProjectName!.Contains("Kopyalanan Ev") && known.Id != $"{project}"
        );
        Assert.Single(Ask(user, int.Parse(copy.Id!)).CustomerRooms!.Single().RoomDesigns!.Single().CustomerRoomProducts!);
        Assert.Equal(project, user.Session.SelectedProject!.Id);
    }

    /// <summary>
    /// Loses the answer at each of five steps in making a project. The fault stays until it is
    /// cleared, so trying again at once does not help and the design is kept on this device. The
    /// next save has to find what the server already made: one project, one room, one design, one
    /// armchair.
    /// </summary>
    [Theory]
    [InlineData("AddQuick")]
    [InlineData("AddRoom")]
    [InlineData("AddRoomDesign")]
    [InlineData("UpdateCustomerRoom")]
    [InlineData("UpdateRoomDesign")]
    public void A_new_project_whose_answer_was_lost_is_made_once(string step)
    {
        using var user = new Furnisher(demo);
        user.Place(Article.Armchair, 1, 1);
        demo.Server.Faults.Add(new Fault(step, FaultKind.Unheard));
        var name = $"Kopuk {step}";
        Assert.True(NewProject(user, name) != 0 && user.Session.Saved.Place == SavePlace.Device);
        if (step == "AddRoom")
            Assert.Equal("Oda Oluşturulamadı. Bu cihaza kaydedildi.", user.Message);
        demo.Server.Faults.Clear();
        Save(user);
        Assert.Equal(SavePlace.Backend, user.Session.Saved.Place);
        var list = QVSConnectionPool.Client.Get(QVS_URL.PROJECT_LIST_DETAIL);
        user.Visitor.Until(() => list.Done);
        var project = Assert.Single(list.Result<List<ProjectSummary>>()!, project => project.ProjectName == name);
        Assert.Single(Assert.Single(Assert.Single(Ask(user, int.Parse(project.Id!)).CustomerRooms!).RoomDesigns!).CustomerRoomProducts!);
    }

    /// <summary>
    /// The armchair is saved before its details have arrived, with ProductId 0. When they come, the
    /// design differs from the saved one without any act of the user, so closing the window or the
    /// designer has to save it without asking.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_price_that_arrives_after_a_save_is_saved_without_a_question(bool closes)
    {
        using var user = new Furnisher(demo);
        var project = NewProject(user, $"Fiyatı Geç Ev {closes}");
        demo.Server.Faults.Add(new Fault("ProductWCodeDetailOnly", FaultKind.Late));
        var chair = user.Place(Article.Armchair, 1, 1, priced: false).Need<ObjectProperties>();
        user.Visitor.Until(() => chair.positioned);
        BeginSaving(user);
        Assert.Equal(0, chair.ProductId);
        demo.Server.Faults.Clear();
        // Waits until the first save has ended and the late details have turned the design into a
        // changed one, which is the state in which closing is tried.
        user.Visitor.Until(() => user.Gui.Saving.Changed && !user.Session.IsSaving);

        var ended = false;
        user.World.Ending += () => ended = true;
        if (closes)
            user.World.Close();
        else
            user.World.Interface.Click(user.World.Find("InGameUI")!.Tree().First(item => item.Name == "CloseDesigner"));
        user.Visitor.Until(() => closes ? ended : user.World.SceneName == SceneNames.Workspace);
        user.Visitor.Until(() => !user.Session.IsSaving);
        Assert.True(Ask(user, project).CustomerRooms!.Single().RoomDesigns!.Single().CustomerRoomProducts!.Single().ProductId > 0);
    }

    /// <summary>
    /// Holds both the price and the save, then lets the price arrive first. The save under way was
    /// made without it, so a further one has to follow before the designer closes, and no question
    /// may stop the user, who has already answered one.
    /// </summary>
    [Fact]
    public void Who_saves_and_leaves_is_not_asked_about_a_price_that_arrives_meanwhile()
    {
        using var user = new Furnisher(demo);
        var project = NewProject(user, "Fiyatı Yolda Ev");
        var price = new Fault("ProductWCodeDetailOnly", FaultKind.Late);
        demo.Server.Faults.Add(price);
        demo.Server.Faults.Add(new Fault("UpdateRoomDesign", FaultKind.Late));
        var chair = user.Place(Article.Armchair, 1, 1, priced: false).Need<ObjectProperties>();
        Leave(user);
        user.Visitor.Click("Kaydet ve çık");
        // Two requests held means that both the price and the save are on their way; only then
        // does the order of their release matter.
        user.Visitor.Until(() => demo.Server.Faults.Held == 2);
        demo.Server.Faults.Remove(price);
        user.Visitor.Until(() => chair.ProductId > 0);
        demo.Server.Faults.Clear();
        user.Visitor.Until(() => user.Visitor.Sees("Odalar"));
        Assert.True(Ask(user, project).CustomerRooms!.Single().RoomDesigns!.Single().CustomerRoomProducts!.Single().ProductId > 0);
    }

    /// <summary>
    /// The price cannot be fetched at all, and the armchair is stored with an amount of 0. Opening
    /// the design again has to ask for the price once more instead of settling for the stored zero.
    /// The last wait is the check.
    /// </summary>
    [Fact]
    public void A_product_that_was_saved_without_a_price_gets_it_later()
    {
        using var user = new Furnisher(demo);
        var project = NewProject(user, "Fiyatsız Ev");
        demo.Server.Faults.Add(new Fault("ProductWCodeDetailOnly", FaultKind.Fails));
        var chair = user.Place(Article.Armchair, 1, 1).Need<ObjectProperties>();
        user.Visitor.Until(() => chair.positioned);
        Save(user);
        Assert.Equal(0, ProductPrice.Of(chair.Object).Amount);
        demo.Server.Faults.Clear();
        Open(user, project);
        UntilOpen(user);
        user.Visitor.Until(() => ProductPrice.Of(user.Products.Single()) is { Complete: true, Amount: > 0 });
    }

    /// <summary>
    /// The height is set directly on the room, so no step records it and no frame passes before the
    /// question. MayClose therefore has to compare the height itself with what was saved.
    /// </summary>
    [Fact]
    public void Another_height_in_the_plan_is_not_left_behind_without_a_question()
    {
        using var user = new Furnisher(demo);
        NewProject(user, "Yüksek Ev");
        user.Visitor.Click("Plan");
        Assert.True(user.World.MayClose!());
        user.Room.height = 3.1f;
        Assert.False(user.World.MayClose!());
    }
}
