/*
 * Plays a user who brings own pictures into a design: photos behind the room with what is painted
 * on them, and pictures on walls, floors and frames. Choose prepares the file that the next dialog
 * returns, Press and Put work the interface, and Begin, Save and Reopen take a design to the
 * server or device and back. One DemoServer serves the whole class, so faults added to it outlive
 * a statement and are cleared once the failing step is over. The later tests also work directly on
 * picture files, masks and the picture folder.
 */
using System.Numerics;
using Engine;
using LocalServer.Http;
using Venmora.Backend;
using Venmora.Designer;
using Venmora.Designer.Measure;
using Venmora.Products;
using Venmora.RoomPlan;
using Venmora.Shell;
using Venmora.Tests.Workspace;
using static Venmora.Tests.Designer.FurnishingTests;

namespace Venmora.Tests.Designer;

/// <summary>The user's own pictures in a design: a photo behind the room, and pictures on walls and frames.</summary>
public sealed class PhotoTests(DemoServer demo) : IClassFixture<DemoServer>
{
    /// <summary>
    /// Stands in for the system's dialog. The choice is answered before it is returned, and title,
    /// kind and several are ignored, so a caller gets its one path at once.
    /// </summary>
    sealed class Chosen(string path) : IFileDialogs
    {
        public Choice<string[]> OpenFiles(string title, FileKind kind, bool several = false)
        {
            var choice = new Choice<string[]>();
            choice.Answer([path]);
            return choice;
        }
    }

    /// <summary>A picture file of one colour, which the user chooses in the next dialog.</summary>
    static void Choose(uint colour, int width = 300, int height = 200, string name = "chosen.png")
    {
        var pixels = new byte[width * height * 4];
        // The colour is 0xRRGGBB and each pixel takes four bytes: 0x3060C0 becomes 0x30, 0x60,
        // 0xC0 and an opacity of 255.
        for (var i = 0; i < pixels.Length; i += 4)
            (pixels[i], pixels[i + 1], pixels[i + 2], pixels[i + 3]) = ((byte)(colour >> 16), (byte)(colour >> 8), (byte)colour, 255);
        Choose(Pictures.EncodePng(new Texture(width, height, pixels)), name);
    }

    static void Choose(byte[] file, string name = "chosen.png")
    {
        // A file of the same name is overwritten, so tests that need two files at once must pass
        // two names. The dialog stays in place until the next Choose.
        var path = DataFolder.Current.File(name);
        File.WriteAllBytes(path, file);
        Device.Current.Dialogs = new Chosen(path);
    }

    static void Press(Furnisher user, string name)
    {
        // Looks for a shown item only, since one of that name may be in the tree but hidden.
        // First() throws if there is none, so a press also proves that the button can be seen.
        user.World.Interface.Click(user.World.Find("InGameUI")!.Tree().First(item => item.Name == name && item.ShownInTree));
        user.Visitor.Frames(2);
    }

    static PhotoBackground Photo(Furnisher user) => user.Gui.Photo;

    static TBOrbit Orbit(Furnisher user) => user.Gui.Bench.Orbit;

    /// <summary>
    /// The picture is large so that the configurator opens before it has been read. The photo must
    /// then wait, and appear only when the room is back.
    /// </summary>
    [Fact]
    public void A_large_photo_that_arrives_while_something_is_configured_waits_for_the_room()
    {
        using var user = new Furnisher(demo);
        var wardrobe = user.Place(Article.Wardrobe150, 0, 0);
        Choose(0x3060C0, 4000, 3000);
        Press(user, "BackgroundButton");
        user.Touch.Select(wardrobe);
        user.Visitor.Frames(2);
        user.Visitor.Click("Yapılandır");
        Assert.False(Photo(user).On);
        // Long enough for the picture to be ready, so that the check below sees a photo held back
        // and not one still loading.
        user.Visitor.Stay(4);
        Assert.Null(Camera.Main!.BackgroundPicture);
        user.Visitor.Click("Odaya uygula");
        user.Visitor.Until(() => Photo(user).On, 5);
        user.Visitor.Frames(2);
        Assert.Same(Photo(user).Photo!.Picture, Camera.Main.BackgroundPicture);
    }

    /// <summary>
    /// The large picture is chosen first and takes longer to read than the small one. Its late
    /// arrival must not replace the later choice.
    /// </summary>
    [Fact]
    public void Of_two_pictures_for_surfaces_the_one_that_was_chosen_last_counts()
    {
        using var user = new Furnisher(demo);
        var files = user.World.All<DirectoryHandler>().Single();
        var own = user.Gui.Library.Textures.Picture!;
        foreach (var width in (int[])[3500, 300])
        {
            Choose(0x3060C0, width, width, $"{width}.png");
            files.OpenDirectoryPanel(0);
        }
        user.Visitor.Until(() => own.File is not null);
        // Until may end with either picture. The further four seconds give the slow one the chance
        // to overwrite the other, which is the mistake looked for.
        user.Visitor.Stay(4);
        Assert.Equal(300, own.File!.Picture!.Width);
    }

    /// <summary>
    /// Uses the default size of 300 × 200, on which the opacity checks rest: the pixel in column 70
    /// of row 50 has the index 50 * 300 + 70 = 15070.
    /// </summary>
    static void OpenPhoto(Furnisher user)
    {
        Choose(0x3060C0);
        Press(user, "BackgroundButton");
        user.Visitor.Until(() => Photo(user).On);
    }

    /// <summary>
    /// Ends as soon as saving is over, whether it worked or not. Callers read Session.Saved.Place
    /// or the message to learn where the design went.
    /// </summary>
    static void Save(Furnisher user)
    {
        user.Visitor.Click("Kaydet");
        user.Visitor.Until(() => !user.Session.IsSaving);
        user.Visitor.Frames(2);
    }

    /// <summary>
    /// Insists that the server took the design, so faults that keep it from doing so may only be
    /// added after this call.
    /// </summary>
    static void Begin(Furnisher user, string name)
    {
        user.Session.BeginProject(name, "Deniz Kara", "", "deniz@kara.example", "");
        Save(user);
        Assert.Equal(SavePlace.Backend, user.Session.Saved.Place);
    }

    /// <summary>Opens the project as the server has it.</summary>
    /// <param name="elsewhere">On a device that has never seen it.</param>
    static void Reopen(Furnisher user, bool elsewhere = false, string? answer = null)
    {
        // An empty folder with a new random name, so that whatever shows up later must have come
        // from the server.
        if (elsewhere)
            user.Session.LocalProjectPath = Directory.CreateDirectory(DataFolder.Current.File($"{Guid.NewGuid():N}")).FullName;
        // Takes the first room and the first design of the project as the server returns it, not
        // what the session still holds in memory.
        var id = user.Session.SelectedProject!.Id;
        var request = QVSConnectionPool.Client.Get(QVS_URL.GET_PROJECT_BY_ID, $"?Id={id}");
        user.Visitor.Until(() => request.Done);
        var found = request.Result<Project>()!;
        user.Session.Select(
            new ProjectVM
            {
                Id = id,
                CustomerAddressId = found.CustomerAddressId,
                ProjectName = found.ProjectName,
                CustomerRooms = found.CustomerRooms!,
            },
            found.CustomerRooms![0],
            found.CustomerRooms[0].RoomDesigns![0]
        );
        user.World.OpenScene(SceneNames.Designer);
        user.Visitor.Frames(3);
        // The answer is the button of the question that comes up when device and server differ,
        // such as "Bu cihazdaki" for the device's version. It stays null where no question is
        // expected.
        if (answer is not null)
        {
            user.Visitor.Until(() => user.Visitor.Sees(answer));
            user.Visitor.Click(answer);
        }
        // Only the room is waited for. A photo may arrive later, so callers wait for it
        // themselves.
        user.Visitor.Until(() => user.Gui.Need<SessionRoom>().IsOpen);
        user.Visitor.Frames(5);
    }

    /// <summary>
    /// Allows for rounding on the way through storage; the message shows both points when the check
    /// fails.
    /// </summary>
    static void IsNear(Vector3 expected, Vector3 actual) => Assert.True(Vector3.Distance(expected, actual) < 0.01f, $"{expected} {actual}");

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_photo_comes_back_with_its_view_its_lens_and_what_was_painted(bool elsewhere)
    {
        using var user = new Furnisher(demo);
        OpenPhoto(user);
        // Sets a view unlike the one a photo starts with; otherwise a view that was not restored
        // could go unnoticed. The 47 comes back below as the field of view.
        Orbit(user).IdealYaw = 20;
        Orbit(user).IdealPitch = 8;
        Orbit(user).zoomSlider!.Value = 47;
        // The camera moves towards its ideal values over many frames, so place and direction are
        // noted only after it has come to rest.
        user.Visitor.Frames(200);
        var (place, way) = (Orbit(user).Object.Position, Orbit(user).Object.Forward);
        Press(user, "LockPhoto");
        Assert.True(Photo(user).Locked && user.Room.floor!.Need<MeshRenderer>().ShowsBackground);
        // Paints from column 50 to 90 in row 50, so column 70, which is checked after reopening,
        // lies in the middle of the stroke.
        Drawer.PaintLine(new(50, 50), new(90, 50), 10, Photo(user).Photo!.Front);
        Begin(user, $"Fotoğraf {elsewhere}");
        // Looking from above meanwhile changes nothing.
        Press(user, "LockPhoto");
        // The button for the view from above is hidden while the photo is locked, which is why it
        // was unlocked first.
        Press(user, "TopViewButton");
        user.Visitor.Frames(60);
        Assert.Null(Camera.Main!.BackgroundPicture);
        Save(user);

        Reopen(user, elsewhere);
        // The photo was unlocked at the last save and still comes back locked, with the view it
        // was fitted to and not the one from above.
        user.Visitor.Until(() => Photo(user).Locked);
        user.Visitor.Frames(30);
        IsNear(place, Orbit(user).Object.Position);
        IsNear(way, Orbit(user).Object.Forward);
        Assert.Equal(
            (300, 200, 47),
            (Camera.Main!.BackgroundPicture!.Width, Camera.Main.BackgroundPicture.Height, Camera.Main.FieldOfView)
        );
        // The server has no place for it.
        Assert.Equal(elsewhere ? null : 255, Photo(user).Photo!.PaintedFront?.Opacity[50 * 300 + 70]);

        // Nobody is as quick as a test: the photo is a second newer than the design.
        Thread.Sleep(1100);
        Press(user, "CloseBackground");
        Save(user);
        Reopen(user, elsewhere);
        // A design saved without its photo must not get the older one back, neither from the
        // server nor from the device's own folder.
        Assert.False(Photo(user).On || user.Room.floor!.Need<MeshRenderer>().ShowsBackground);
    }

    [Fact]
    public void The_room_stays_before_its_photo_after_the_plan_and_in_a_photo_that_was_taken_away_by_mistake()
    {
        using var user = new Furnisher(demo);
        OpenPhoto(user);
        user.Visitor.Frames(60);
        Press(user, "LockPhoto");
        // Remembers where one fixed point of the room appears on the screen. If it is within a
        // pixel of that later, the view before the photo is the same.
        var seen = user.OnScreen(1, 1, 1);
        user.Gui.Bench.Plan.EditAppartment();
        user.Visitor.Frames(5);
        user.Gui.Bench.Plan.EnterRoom();
        user.Visitor.Frames(60);
        // After the plan the photo is shown but no longer locked, because the room may have
        // changed and may need fitting again.
        Assert.True(Photo(user) is { On: true, Locked: false });
        Assert.True(Vector2.Distance(seen, user.OnScreen(1, 1, 1)) < 1, $"{seen} {user.OnScreen(1, 1, 1)}");
        Press(user, "LockPhoto");
        Press(user, "CloseBackground");
        user.Visitor.Frames(60);
        Assert.Null(Camera.Main!.BackgroundPicture);
        // One step back must restore three things together: the photo, its lock and the view.
        user.Visitor.Click("Geri al");
        Assert.True(Photo(user).Locked);
        Assert.True(Vector2.Distance(seen, user.OnScreen(1, 1, 1)) < 1, $"{seen} {user.OnScreen(1, 1, 1)}");
    }

    /// <summary>
    /// Takes the first wall and pushes it by 50 without letting go. Callers end the pull
    /// themselves, by switching wall moving off or by locking the photo.
    /// </summary>
    static void PullWall(Furnisher user)
    {
        var hand = Orbit(user).Object.Add(new WallMovementMainCamera { Room = user.Room });
        hand.Take(user.Room.walls3D![0], user.Room.walls3D[0].Position);
        hand.Push(50);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Who_moves_a_wall_from_above_goes_on_looking_from_there_and_finds_the_photo_as_it_was_fitted(bool photo)
    {
        using var user = new Furnisher(demo);
        var chair = user.Place(Article.Armchair, 0, 0);
        user.Touch.DeselectObject();
        // Where the chair appears on the screen serves as the measure of the view, so the test
        // needs to know nothing about the camera's own values.
        Vector3 Seen() => Camera.Main!.WorldToScreen(chair.Position);
        if (photo)
            OpenPhoto(user);
        user.Visitor.Frames(200);
        // Two views are noted: the fitted one, to which the reset button must return, and the one
        // from above, which moving a wall must leave alone.
        var fitted = Seen();
        Press(user, "TopViewButton");
        user.Visitor.Frames(200);
        var above = Seen();
        user.Gui.WallMoving.Toggle();
        PullWall(user);
        user.Gui.WallMoving.Toggle();
        user.Visitor.Frames(60);
        Assert.True(Orbit(user).isTopView && Camera.Main!.Parallel);
        Assert.True(Vector3.Distance(above, Seen()) < 0.5f, $"{above} {Seen()}");
        Press(user, "ResetViewButton");
        user.Visitor.Frames(200);
        // The picture may be there only in the case with a photo; resetting the view must not
        // bring up one that was never chosen.
        Assert.Equal(photo, Camera.Main.BackgroundPicture is not null);
        Assert.True(Vector3.Distance(fitted, Seen()) < 0.5f, $"{fitted} {Seen()}");
    }

    [Fact]
    public void Before_a_photo_nobody_walks_and_no_wall_stays_in_the_hand()
    {
        using var user = new Furnisher(demo);
        // Walking is switched on first, so the check after opening the photo shows that the photo
        // ended it and gave control back to the orbit.
        user.Gui.Walking.Toggle();
        user.Visitor.Frames(60);
        OpenPhoto(user);
        user.Visitor.Frames(60);
        Assert.True(!user.Gui.Walking.On && Orbit(user).Enabled);
        user.Gui.WallMoving.Toggle();
        PullWall(user);
        // The wall is still in the hand at this point, so locking has to end the pull as well as
        // the mode.
        Press(user, "LockPhoto");
        Assert.True(Photo(user).Locked && !user.Gui.WallMoving.On);
        Assert.DoesNotContain(user.World.Find("InGameUI")!.Tree(), item => item.Name == "TopViewButton" && item.ShownInTree);
    }

    [Fact]
    public void A_wall_that_is_dressed_in_the_photo_is_seen_there()
    {
        using var user = new Furnisher(demo);
        OpenPhoto(user);
        user.Visitor.Frames(60);
        Press(user, "LockPhoto");
        // A wall before a locked photo lets the background show through until it is dressed.
        // Counting those that don't gives 0 at first and 1 after one wall has its picture.
        int Dressed() => user.Room.walls3D!.Count(wall => !wall.Need<MeshRenderer>().ShowsBackground);
        Assert.Equal(0, Dressed());
        Put(user, 0xC83828, user.World.WindowSize / 2 - new Vector2(100, 0));
        Assert.Equal(1, Dressed());
        user.Gui.Bench.History.Undo();
        user.Visitor.Frames(1);
        Assert.Equal(0, Dressed());
        // Brings the picture back after the undo, so that the design saved next contains it.
        user.Gui.Bench.History.Redo();
        Begin(user, "Kâğıtlı Ev");
        Reopen(user);
        user.Visitor.Until(() => Photo(user).Locked);
        user.Visitor.Frames(1);
        Assert.Equal(1, Dressed());
    }

    [Fact]
    public void Without_the_server_the_device_keeps_the_photo_and_sends_it_later()
    {
        using var user = new Furnisher(demo);
        Begin(user, "Uzak Ev");
        OpenPhoto(user);
        user.Visitor.Frames(60);
        Press(user, "LockPhoto");
        Drawer.PaintLine(new(50, 50), new(90, 50), 10, Photo(user).Photo!.Front);
        // With the design refused, the save falls back to the device. The stroke checked after
        // reopening can then only come from the device's files.
        demo.Server.Faults.Add(new Fault("RoomDesign", FaultKind.Fails, 503));
        Save(user);
        Assert.Equal(SavePlace.Device, user.Session.Saved.Place);
        demo.Server.Faults.Clear();
        Reopen(user, answer: "Bu cihazdaki");
        user.Visitor.Until(() => Photo(user).Locked);
        Assert.Equal(255, Photo(user).Photo!.Front.Opacity[50 * 300 + 70]);

        // Now only the picture is refused: the design itself counts as saved on the server, and
        // the message has to tell the user that a picture is missing there.
        demo.Server.Faults.Add(new Fault("AddDesignImage", FaultKind.Fails, 503));
        Save(user);
        Assert.Equal(SavePlace.Backend, user.Session.Saved.Place);
        Assert.Contains("resimleri gönderilemedi", user.Message);
        demo.Server.Faults.Clear();
        // Nothing has changed since the last save, yet this one must send the outstanding photo,
        // or the empty folder below would find none.
        Save(user);
        Reopen(user, elsewhere: true);
        user.Visitor.Until(() => Photo(user).Locked);
    }

    /// <summary>Opens a photo, saves the design with it, and leaves both to the next opening.</summary>
    static void BeginWithPhoto(Furnisher user, string name)
    {
        OpenPhoto(user);
        user.Visitor.Frames(60);
        Press(user, "LockPhoto");
        Begin(user, name);
    }

    [Fact]
    public void A_design_whose_walls_the_server_refuses_has_its_photo_there()
    {
        using var user = new Furnisher(demo);
        OpenPhoto(user);
        Begin(user, "Reddedilen duvar");
        // The photo is already on the server through Begin. The wall is a new change whose refusal
        // leaves the design on the device, while the photo must still be found from elsewhere.
        Surfaces.ApplyTexture(user.Room.GetWallByIndex(0), SurfaceTests.Fetch(user, Article.WalnutPanel));
        demo.Server.Faults.Add(new Fault("UpdateCustomerRoom", FaultKind.Fails, 503));
        Save(user);
        demo.Server.Faults.Clear();
        Assert.Equal(SavePlace.Device, user.Session.Saved.Place);
        Reopen(user, elsewhere: true);
        user.Visitor.Until(() => Photo(user).On);
    }

    [Fact]
    public void Whoever_opens_a_design_again_while_its_photo_is_on_its_way_sees_it()
    {
        using var user = new Furnisher(demo);
        Begin(user, "Aceleci Ev");
        OpenPhoto(user);
        demo.Server.Faults.Add(new Fault("AddDesignImage", FaultKind.Late));
        // Starts the save without waiting for it, because the Save helper would wait for an answer
        // that is being held back.
        user.Gui.Saving.Save();
        user.Visitor.UntilHeld();
        // Opens the project while its photo is still under way; the answers are released only
        // afterwards, so opening has to take the pending picture into account.
        SavingTests.Open(user, user.Session.SelectedProject!.Id);
        user.Visitor.LetAnswersCome();
        SavingTests.UntilOpen(user);
        Assert.True(Photo(user).On);
    }

    /// <summary>
    /// "room" comes from the unanswered save and "first" from the last answered one, so "room
    /// first" is a mixture of the user's own two saves. "theirs" and "others" occur in neither, and
    /// one such word is enough to make the state somebody else's.
    /// </summary>
    [Theory]
    [InlineData("room first", false)]
    [InlineData("room moved", false)]
    [InlineData("room theirs", true)]
    [InlineData("others first", true)]
    public void A_photo_that_was_moved_is_nobody_elses_after_a_save_that_was_not_answered(string there, bool isSomebodyElses) =>
        // Whoever saves twice within a second still finds the photo of the first save there.
        Assert.Equal(
            isSomebodyElses,
            SavedWork.IsSomebodyElses(there, new() { Unanswered = ["room moved"] }, opened: "room moved", answered: "before first")
        );

    /// <summary>
    /// Reads the design from the server and posts it back past the user's session, which therefore
    /// knows nothing of the change. Single() throws once the project has a second room or design.
    /// </summary>
    static RoomDesignDTO SaveAsColleague(Furnisher user, Action<RoomDesignDTO>? change = null)
    {
        var theirs = SavingTests.Ask(user, user.Session.SelectedProject!.Id).CustomerRooms!.Single().RoomDesigns!.Single();
        change?.Invoke(theirs);
        var saving = QVSConnectionPool.GenerateJsonRequest(QVS_URL.baseURL + QVS_URL.EDIT_ROOMDESIGN, theirs.ToJSON());
        user.Visitor.Until(() => saving.Done);
        return saving.Result<RoomDesignDTO>()!;
    }

    /// <summary>Which designs of the open room have a photo on the server.</summary>
    static bool[] WithPhoto(Furnisher user) =>
        [
            .. SavingTests
                .Ask(user, user.Session.SelectedProject!.Id)
                .CustomerRooms!.Single()
                .RoomDesigns!.Select(design => Repository.PhotoOf(design) is not null),
        ];

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_colleagues_photo_that_arrives_while_his_design_is_open_is_not_hidden_by_the_next_save(bool isAnnounced)
    {
        using var user = new Furnisher(demo);
        Begin(user, $"Geç Gelen {isAnnounced}");
        var record = Repository.PhotoFor(SaveAsColleague(user), new() { Notes = Repository.PhotoNote });
        // Returns when the picture was sent or when a fault holds it, so in the announced case the
        // test goes on with the content still missing.
        void Send()
        {
            var sending = user.Session.Run(
                RoomDesignRepository.SendPicture(QVS_URL.AddDesignImage, record, Pictures.EncodePng(new Texture(30, 20, new byte[2400])))
            );
            user.Visitor.Until(() => sending.Done || demo.Server.Faults.Held > 0);
        }
        if (isAnnounced)
        {
            // The upload is held back, so the design is opened while the picture is announced but
            // can't be fetched yet. In the other case nothing is sent until the design is open.
            demo.Server.Faults.Add(new Fault("UploadContent", FaultKind.Late));
            Send();
        }
        Reopen(user);
        Assert.False(Photo(user).On);
        if (isAnnounced)
            user.Visitor.LetAnswersCome();
        else
            Send();
        // Puts more than a second between the colleague's picture and the user's save, so that the
        // save is clearly the newer one and could hide it.
        Thread.Sleep(1100);
        // A further try has fetched the photo by then.
        demo.Server.Faults.Add(new Fault("AddRoomDesign", FaultKind.Fails, 503));
        Save(user);
        demo.Server.Faults.Clear();
        Save(user);
        Assert.True(user.Visitor.Sees("başka biri"));
        // The user's version is kept as a second design, so the colleague's photo stays visible in
        // the first.
        Assert.Equal([true, false], WithPhoto(user));
    }

    [Fact]
    public void Whoever_saves_a_design_before_its_photo_has_arrived_does_not_hide_that_for_good()
    {
        using var user = new Furnisher(demo);
        Begin(user, "Yavaş Fotoğraf");
        OpenPhoto(user);
        demo.Server.Faults.Add(new Fault("AddDesignImage", FaultKind.Late));
        user.Gui.Saving.Save();
        user.Visitor.UntilHeld();
        // The colleague's save has to be clearly later than the photo that is still held back,
        // hence more than a second.
        Thread.Sleep(1100);
        SaveAsColleague(user, design => design.FloorTextureCode = Article.WalnutPlanks);
        user.Visitor.LetAnswersCome();
        user.Visitor.Until(() => !user.Session.IsSaving);
        // The photo now belongs to a state that the colleague has replaced, so the user is told
        // that it did not get through.
        Assert.Contains("resimleri gönderilemedi", user.Message);
        Save(user);
        Assert.True(user.Visitor.Sees("başka biri"));
        // The colleague's design has no photo; the user's, kept beside it by the second save, has
        // it.
        Assert.Equal([false, true], WithPhoto(user));
    }

    [Fact]
    public void A_photo_that_did_not_reach_the_server_is_not_lost_when_the_program_ends()
    {
        using var user = new Furnisher(demo);
        Begin(user, "Yarım Ev");
        demo.Server.Faults.Add(new Fault("UploadContent", FaultKind.Fails, 503));
        OpenPhoto(user);
        Save(user);
        Assert.Contains("resimleri gönderilemedi", user.Message);
        demo.Server.Faults.Clear();
        Reopen(user, answer: "Bu cihazdaki");
        // The photo was never locked before the save, yet an opened design shows it locked.
        user.Visitor.Until(() => Photo(user).Locked);
        // The photo now comes from the device's folder, and this save has to send it, as the next
        // opening starts from an empty folder.
        Save(user);
        Reopen(user, elsewhere: true);
        user.Visitor.Until(() => Photo(user).Locked);
    }

    [Fact]
    public void Fitting_the_room_further_and_wiping_what_was_painted_are_changes_to_save()
    {
        using var user = new Furnisher(demo);
        BeginWithPhoto(user, "Ölçülü Ev");
        // Gives the reset button at the end something to wipe.
        Drawer.PaintLine(new(50, 50), new(90, 50), 10, Photo(user).Photo!.Front);
        Press(user, "LockPhoto");
        user.Visitor.Frames(60);
        Save(user);
        user.Visitor.Frames(30);
        user.Gui.Bench.Plan.EditAppartment();
        user.Visitor.Frames(5);
        user.Gui.Bench.Plan.EnterRoom();
        user.Visitor.Frames(60);
        // A look at the plan unlocks the photo, but this alone must not count as a change.
        Assert.True(Photo(user) is { On: true, Locked: false } && !user.Gui.Saving.Changed);
        // Turning the view before an unlocked photo fits the room anew, which is stored with the
        // photo and so has to be saved.
        Orbit(user).IdealYaw += 5;
        user.Visitor.Frames(5);
        Assert.True(user.Gui.Saving.Changed);
        user.Visitor.Frames(200);
        Press(user, "LockPhoto");
        Save(user);
        Assert.False(user.Gui.Saving.Changed);
        Press(user, "PainterModeButton");
        Press(user, "ResetButton");
        Assert.True(user.Gui.Saving.Changed);
    }

    [Fact]
    public void Who_takes_back_while_painting_loses_no_furniture()
    {
        using var user = new Furnisher(demo);
        OpenPhoto(user);
        user.Visitor.Frames(60);
        Press(user, "LockPhoto");
        user.Place(Article.Armchair, 0, 0);
        user.Visitor.Frames(110);
        // Ctrl has to be down before Z and released after it; otherwise Z would arrive as a plain
        // key, or Ctrl would stick for the steps that follow.
        void TakeBack()
        {
            user.World.Input.Add(new InputEvent(InputKind.KeyDown) { Key = Key.LeftControl });
            user.Visitor.Press(Key.Z);
            user.World.Input.Add(new InputEvent(InputKind.KeyUp) { Key = Key.LeftControl });
            user.Visitor.Frames(2);
        }
        Press(user, "PainterModeButton");
        // While painting, the keys may only take back strokes. There are none, so the chair, which
        // is the latest step of the room, must stay.
        TakeBack();
        Assert.Single(user.Products);
        user.Visitor.Press(Key.Escape);
        // After Escape the same keys belong to the room again and remove the chair, which proves
        // that the first press did reach the program.
        TakeBack();
        Assert.Empty(user.Products);
    }

    [Fact]
    public void A_photo_that_cannot_be_fetched_stays_in_the_design()
    {
        using var user = new Furnisher(demo);
        BeginWithPhoto(user, "Sisli Ev");
        demo.Server.Faults.Add(new Fault("/File/download", FaultKind.Fails, 503));
        // An empty folder leaves the server as the only source, and that refuses the download, so
        // the design opens without its photo.
        Reopen(user, elsewhere: true);
        Assert.False(Photo(user).On);
        Assert.Contains("Fotoğraf yüklenemedi", user.Message);
        // Nobody is as quick as a test: the photo is a second newer than the design.
        Thread.Sleep(1100);
        Save(user);
        // The photo could not be fetched, so it can't be sent with this save either. It must be
        // reported and remembered, not taken for one that the user removed.
        Assert.Contains("resimleri gönderilemedi", user.Message);
        demo.Server.Faults.Clear();
        Save(user);
        Reopen(user, elsewhere: true);
        user.Visitor.Until(() => Photo(user).Locked);
    }

    [Fact]
    public void Two_designs_before_the_same_photo_keep_what_was_painted_in_each()
    {
        using var user = new Furnisher(demo);
        OpenPhoto(user);
        user.Visitor.Frames(60);
        Press(user, "LockPhoto");
        Drawer.PaintLine(new(50, 50), new(90, 50), 10, Photo(user).Photo!.Front);
        Begin(user, "Bir Ev");
        var first = user.Session.SelectedProject!;
        Press(user, "CloseBackground");
        // Picks a file with the same content again, so the two designs can be told apart only by
        // themselves and not by their photo.
        OpenPhoto(user);
        Begin(user, "Öbür Ev");
        Reopen(user);
        user.Visitor.Until(() => Photo(user).Locked);
        // The stroke of the first design must not show up in the second, although both have the
        // same photo.
        Assert.Null(Photo(user).Photo!.PaintedFront);
        Drawer.PaintLine(new(150, 150), new(190, 150), 10, Photo(user).Photo!.Front);
        Save(user);

        user.Session.SelectedProject = first;
        Reopen(user);
        user.Visitor.Until(() => Photo(user).Locked);
        // The first design has its own stroke at index 15070 and nothing at 150 * 300 + 170 =
        // 45170, where only the second was painted.
        Assert.Equal((255, 0), (Photo(user).Photo!.Front.Opacity[50 * 300 + 70], Photo(user).Photo!.Front.Opacity[150 * 300 + 170]));
    }

    [Fact]
    public void Pictures_follow_into_another_folder_and_wait_for_room_on_the_disk()
    {
        using var user = new Furnisher(demo);
        BeginWithPhoto(user, "Taşınan Ev");
        Drawer.PaintLine(new(50, 50), new(90, 50), 10, Photo(user).Photo!.Front);
        var folder = Directory.CreateDirectory(DataFolder.Current.File("other")).FullName;
        // The photo and its painting were written to the former folder, so the next save has to
        // bring them along.
        user.Session.LocalProjectPath = folder;
        // Leaves the device as the only place to save. The switch is static, so it is turned back
        // in the finally block, or later tests would run offline.
        Reachability.Offline = true;
        try
        {
            // Nothing can take the place of a folder.
            var photo = Photo(user).Photo!.KeptAs!;
            Directory.CreateDirectory(Path.Combine(folder, photo, "full"));
            Save(user);
            // With one picture unwritten the design must not count as kept, even if its other
            // files could be written.
            Assert.Equal(SavePlace.Nowhere, user.Session.Saved.Place);
            Directory.Delete(Path.Combine(folder, photo), recursive: true);
            Save(user);
            Assert.Equal(SavePlace.Device, user.Session.Saved.Place);
            // The photo is the .jpg and the painting the .png; both must have followed into the
            // new folder.
            Assert.Equal([".jpg", ".png"], Directory.GetFiles(folder, "RoomPhoto*").Select(Path.GetExtension).Order());
        }
        finally
        {
            Reachability.Offline = false;
        }
    }

    [Theory]
    [InlineData("passport.jpg")]
    [InlineData("../passport.jpg")]
    [InlineData("WallImage1/../passport.jpg")]
    public void A_record_opens_no_other_pictures_of_the_folder(string name)
    {
        var folder = Directory.CreateTempSubdirectory("pictures-").FullName;
        try
        {
            // The file really exists, so a null for "passport.jpg" means that the name was refused
            // and not that nothing was found.
            File.WriteAllBytes(Path.Combine(folder, "passport.jpg"), [1]);
            var pictures = new DesignPictures(folder, new("elif", "server"));
            // A name that Keep returned is accepted by Read, which shows that the refusals below
            // don't come from Read failing altogether.
            Assert.Equal([2], pictures.Read(pictures.Keep([2])));
            Assert.Null(pictures.Read(name));
            // A project that the backend does not have yet.
            pictures.WriteCard(-4, [3]);
            Assert.Equal([3], pictures.Read(pictures.CardOf(-4)));
        }
        finally
        {
            Directory.Delete(folder, recursive: true);
        }
    }

    [Fact]
    public void What_was_painted_on_photos_outlasts_a_list_that_cannot_be_read_for_a_while_or_ever()
    {
        var folder = Directory.CreateTempSubdirectory("pictures-").FullName;
        try
        {
            var pictures = new DesignPictures(folder, new("elif", "server"));
            var (list, aside) = (Path.Combine(folder, "Pictures.txt"), Path.Combine(folder, "aside"));
            pictures.NotePainted(1, "RoomPhoto1.jpg", "RoomPhoto2.png");
            // A folder in place of the list makes it impossible to read or write for a while, and
            // the list itself waits beside it.
            File.Move(list, aside);
            Directory.CreateDirectory(list);
            pictures.NotePainted(2, "RoomPhoto3.jpg", "RoomPhoto4.png");
            // The second note can't be written yet, so WriteRest returns false, but PaintedOn
            // already answers from memory.
            Assert.Equal((false, "RoomPhoto4.png"), (pictures.WriteRest(), pictures.PaintedOn("RoomPhoto3.jpg", 2)));
            Directory.Delete(list);
            File.Move(aside, list);
            Assert.True(pictures.WriteRest());
            // The note from the restored file and the one made meanwhile must both be there, so
            // writing merges and does not overwrite.
            Assert.Equal(
                ("RoomPhoto2.png", "RoomPhoto4.png"),
                (pictures.PaintedOn("RoomPhoto1.jpg", 1), pictures.PaintedOn("RoomPhoto3.jpg", 2))
            );

            // Cut off in the middle, this text will never be readable. It is expected unchanged
            // under ".broken", while a new list takes the new note.
            File.WriteAllText(list, "{\"RoomPhoto1.jpg\":");
            pictures.NotePainted(1, "RoomPhoto1.jpg", "RoomPhoto5.png");
            Assert.Equal(
                ("{\"RoomPhoto1.jpg\":", "RoomPhoto5.png"),
                (File.ReadAllText(list + ".broken"), pictures.PaintedOn("RoomPhoto1.jpg", 1))
            );
        }
        finally
        {
            Directory.Delete(folder, recursive: true);
        }
    }

    /// <summary>
    /// Gives the first pixel as one hex digit per channel, or "" if the surface wears no picture of
    /// the user's. Dropping the low four bits absorbs the small losses of JPEG: 40, 72, 216 gives
    /// "24D", and 0xC83828 gives "C32".
    /// </summary>
    static string WornBy(SceneObject surface) =>
        surface.Need<MeshRenderer>().SharedMaterials[0] is { Name: SurfacePicture.Code, Picture: { } picture }
            ? $"{picture.Pixels[0] >> 4:X}{picture.Pixels[1] >> 4:X}{picture.Pixels[2] >> 4:X}"
            : "";

    /// <summary>The file dialog, and a click on the surface.</summary>
    static void Put(Furnisher user, uint colour, Vector2 at)
    {
        var own = user.Gui.Library.Textures.Picture!;
        // Emptied first, because the wait below would otherwise end at once with the file of the
        // previous call.
        own.File = null;
        Choose(colour);
        user.World.Find<DirectoryHandler>("DirectoryPanel")!.OpenDirectoryPanel(0);
        user.Visitor.Until(() => own.File is not null);
        user.Gui.Finishing.Choose(own);
        user.Visitor.Frames(2);
        user.Click(at);
        // One click uses up the picture, so the next click on a surface does not dress it by
        // accident.
        Assert.Null(user.Gui.Bench.Modes.Current);
    }

    /// <summary>
    /// Needs a room with just one product and takes its first visible part on which a picture may
    /// be put.
    /// </summary>
    SceneObject Frame(Furnisher user) =>
        user.Products.Single().Tree().First(part => part.Get<MeshRenderer>() is not null && SurfaceRules.TakesPicture(part));

    [Fact]
    public void Pictures_on_walls_on_the_floor_and_in_a_frame_are_sent_once_and_come_back()
    {
        using var user = new Furnisher(demo);
        user.Place(Article.FormsPrint, 1.5f, 2);
        Put(user, 0xC83828, user.OnScreen(-1.5f, 1.4f, 2));
        Put(user, 0x28A848, user.OnScreen(-3, 1.4f, 0));
        Put(user, 0xE88828, user.OnScreen(0, 0, 0));
        // The frame gets its picture directly. The file has 16 × 16 = 256 pixels of the same
        // colour, so it gives the same code when it is read back.
        SurfacePicture.Put(
            Frame(user),
            new Texture(1, 1, [40, 72, 216, 255]),
            Pictures.EncodeJpeg(new Texture(16, 16, [.. Enumerable.Repeat<byte[]>([40, 72, 216, 255], 256).SelectMany(pixel => pixel)]))
        );
        // Walls, floor and frame are compared in sorted order, so it does not matter which wall
        // was hit. The two empty codes are the walls left bare.
        string[] Worn() => [.. user.Room.walls3D!.Append(user.Room.floor!).Append(Frame(user)).Select(WornBy).Order()];
        string[] expected = ["", "", "2A4", "24D", "C32", "E82"];
        Assert.Equal(expected.Order(), Worn());

        demo.Server.Faults.Add(new Fault("UploadContent", FaultKind.Fails, 503));
        user.Session.BeginProject("Resimli Ev", "Deniz Kara", "", "deniz@kara.example", "");
        Save(user);
        Assert.Equal(SavePlace.Backend, user.Session.Saved.Place);
        Assert.Contains("resimleri gönderilemedi", user.Message);
        demo.Server.Faults.Clear();
        Save(user);
        // Once sent, each picture is named by its place on the server. Equal names after further
        // saves show that none was uploaded again.
        var sent = Paths(user);
        Assert.All(sent, path => Assert.True(DesignPictures.IsSent(path), path));
        Save(user);
        Assert.Equal(sent, Paths(user));
        Reopen(user, elsewhere: true);
        // The pictures arrive one by one after the room has opened, so all four are awaited before
        // the codes are compared.
        user.Visitor.Until(() => Worn().Count(code => code.Length > 0) == 4);
        Assert.Equal(expected.Order(), Worn());
        Save(user);
        Assert.Equal(sent, Paths(user));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Another_picture_is_asked_about_like_any_other_change_and_kept_beside_a_colleagues(bool isPhoto)
    {
        using var user = new Furnisher(demo);
        // "is var" matches anything and only serves to name the texture inside the expression, so
        // the null branch is never taken. 600 is the number of pixels in 30 × 20.
        static RoomPhoto Plain(byte tone) =>
            new Texture(30, 20, [.. Enumerable.Repeat<byte[]>([tone, tone, tone, 255], 600).SelectMany(pixel => pixel)]) is var picture
                ? new RoomPhoto(picture, Pictures.EncodePng(picture))
                : null!;
        void Show(byte tone)
        {
            var photo = Plain(tone);
            if (!isPhoto)
            {
                SurfacePicture.Put(user.Room.floor!, photo.Picture, photo.File);
                return;
            }
            Photo(user).Photo = photo;
            Photo(user).Begin();
            user.Visitor.Frames(60);
            // A photo is locked only after the view has had time to settle before it.
            Photo(user).LockOrUnlock();
        }
        Show(40);
        Begin(user, $"Resmi Değişen {isPhoto}");
        demo.Server.Faults.Add(new Fault("RoomDesign", FaultKind.Fails, 503));
        Show(200);
        Save(user);
        demo.Server.Faults.Clear();
        Reopen(user, answer: "Bu cihazdaki");
        Save(user);
        // The server still holds the user's own earlier picture, so sending the new one must not
        // raise the question about somebody else's change.
        Assert.Equal((SavePlace.Backend, false), (user.Session.Saved.Place, user.Visitor.Sees("başka biri")));

        // The colleague's design differs only in its pictures: the textures of the floor point to
        // another file, and in the photo case another photo is sent as well.
        var theirs = SaveAsColleague(user, design =>
        {
            foreach (var texture in design.CustomerRoomProducts!.SelectMany(floor => floor.CustomerRoomProductTextures!))
                texture.ObjectText = RoomDesignRepository.FileFolder + "theirs";
        });
        if (isPhoto)
        {
            var record = Repository.PhotoFor(theirs, new() { Notes = Repository.PhotoNote });
            var sending = user.Session.Run(RoomDesignRepository.SendPicture(QVS_URL.AddDesignImage, record, Plain(120).File));
            user.Visitor.Until(() => sending.Done);
        }
        Save(user);
        Assert.True(user.Visitor.Sees("başka biri"));
    }

    /// <summary>
    /// The design was saved at 19:44:51 UTC. 22:44:52 at +03:00 is 19:44:52 UTC and so later, while
    /// 23:44:50 at +04:00 is 19:44:50 and so earlier, although its clock shows the latest hour of
    /// the three.
    /// </summary>
    [Theory]
    [InlineData("2026-12-28 22:44:52.384+03:00", true)]
    [InlineData("2026-12-28 23:44:50.384+04:00", false)]
    [InlineData("2026-12-28 19:44:52.384Z", true)]
    public void A_photo_belongs_to_the_last_save_whatever_the_time_is_here(string photo, bool shown)
    {
        // The time is converted to the local one of the machine, so the comparison is tried with
        // whatever zone the test runs in.
        var design = new RoomDesignDTO
        {
            ModifyDate = new DateTime(2026, 12, 28, 19, 44, 51, DateTimeKind.Utc).ToLocalTime(),
            RoomDesignImages =
            [
                new()
                {
                    Notes = Repository.PhotoNote,
                    ImageUrl = RoomDesignRepository.FileFolder + "1",
                    Title = photo,
                },
            ],
        };
        Assert.Equal(shown, Repository.PhotoOf(design) is not null);
        // The written title has to carry the offset, as without it a device in another zone would
        // read a different moment.
        Assert.EndsWith(design.ModifyDate.ToString("%K"), Repository.PhotoFor(design, new()).Title);
    }

    /// <summary>
    /// Lists where the pictures of the saved room are stored, walls before products. Walls without
    /// a picture have an empty path and textures without one have null; both are left out.
    /// </summary>
    static string[] Paths(Furnisher user) =>
        [
            .. user
                .Session.SelectedRoom!.CustomerRoomWalls!.Select(wall =>
                    StateText.Read<ObjectText_RoomWall>(wall.ObjectText)!.WImgFileServerId
                )
                .Where(path => path.Length > 0),
            .. user
                .Session.SelectedDesign!.CustomerRoomProducts!.SelectMany(product => product.CustomerRoomProductTextures!)
                .Select(texture => texture.ObjectText)
                .OfType<string>(),
        ];

    [Fact]
    public void A_picture_on_the_floor_can_be_turned_and_comes_back_so()
    {
        using var user = new Furnisher(demo);
        var file = Pictures.EncodeJpeg(new Texture(32, 16, new byte[32 * 16 * 4]));
        SurfacePicture.Put(user.Room.floor!, Pictures.TryDecode(file)!, file);
        // After a quarter turn the picture of 32 × 16 stands 16 wide and 32 high, so the size
        // shows the turn as well as scale and offset do.
        Surfaces.Turn(user.Room.floor!);
        (int, int, Vector2, Vector2) Shown() =>
            user.Room.floor!.Need<MeshRenderer>().SharedMaterials[0].GetTexture("_MainTex") is { Texture: { } picture } slot
                ? (picture.Width, picture.Height, slot.Scale, slot.Offset)
                : default;
        var before = Shown();
        // Upright, it shows all of its width on a floor that is 6 metres wide.
        Assert.Equal((16, 32, 1 / 6f), (before.Item1, before.Item2, before.Item3.X));
        // Keep stores the file and returns the name under which it can be read again; the surface
        // has to carry that name for the picture to be found on reopening.
        user.Room.floor!.Need<MaterialChanged>().WallImagePath = user.Session.OwnPictures.Keep(file);
        var (room, design) = SavedRoomTests.Saved(user);
        SavedRoomTests.Reopen(user, room, design);
        Assert.Equal(before, Shown());
    }

    [Theory]
    [InlineData(Article.FormsPrint)]
    [InlineData(Article.Pouf)]
    public void A_picture_keeps_its_proportions_on_a_product_of_another_size(string code)
    {
        using var user = new Furnisher(demo);
        var product = user.Place(code, 0, 0);
        SurfacePicture.Put(Frame(user), new Texture(2, 1, new byte[8]), []);
        TextureSlot Shown() => Frame(user).Need<MeshRenderer>().SharedMaterials[0].GetTexture("_MainTex");
        var before = Shown();
        // Only the width changes, to 70 percent, so a picture that kept its old scale would look
        // squeezed.
        ProductSize.Set(product, ProductSize.Of(product).X * 0.7f, 0, 0);
        var fitted = Shown();
        // Fitting once more changes nothing, which shows that the change of size had already
        // fitted the picture by itself.
        SurfacePicture.Fit(Frame(user));
        Assert.True(fitted != before && fitted == Shown());
    }

    [Fact]
    public void A_picture_covers_the_floor_of_a_new_plan_too()
    {
        using var user = new Furnisher(demo);
        var floor = user.Room.floor!.Need<MeshRenderer>();
        SurfacePicture.Put(floor.Object, new Texture(1, 1, [40, 72, 216, 255]), []);
        var before = floor.SharedMaterials[0];
        // The new room is 3 × 3 metres. As above, the update has to fit the picture on its own, so
        // a further Fit must find nothing to do.
        user.Room.SetCorners([new(0, 0, 0), new(3, 0, 0), new(3, 0, 3), new(0, 0, 3)]);
        user.Gui.Bench.Plan.UpdateWallsOn3DScene();
        var fitted = floor.SharedMaterials[0];
        SurfacePicture.Fit(floor.Object);
        Assert.True(fitted != before && fitted == floor.SharedMaterials[0]);
    }

    [Theory]
    [InlineData(3, 1)]
    [InlineData(1, 2)]
    public void A_picture_covers_its_wall_once_and_keeps_its_proportions(int width, int height)
    {
        // The wall is 3 wide and 2 high, a ratio of 1.5, which lies between the two pictures of
        // ratio 3 and 0.5. One must be cut at the sides, the other above and below.
        var wall = new SceneObject("wall", new MeshRenderer(), new BuiltWall()) { Tag = "Wall", LocalScale = new Vector3(3, 2, 1) };
        SurfacePicture.Put(wall, new Texture(width, height, new byte[width * height * 4]), []);
        var slot = wall.Need<MeshRenderer>().SharedMaterials[0].GetTexture("_MainTex");
        // The shown part of the picture has the wall's proportions.
        var part = slot.Scale * new Vector2(3, 2);
        // One side is shown in full. For 3 × 1 the part is 0.5 of the width and all of the height;
        // for 1 × 2 it is all of the width and a third of the height.
        Assert.Equal(1, Math.Max(part.X, part.Y), 4);
        Assert.Equal(1.5f, part.X * width / (part.Y * height), 4);
        // What is cut off is shared equally between both sides: for 3 × 1 the offset is (1 - 0.5)
        // / 2 = 0.25 across and -1 upwards, for 1 × 2 it is 0 and 1/3 - 1 = -2/3.
        Assert.Equal((1 - part.X) / 2, slot.Offset.X, 4);
        Assert.Equal((1 - part.Y) / 2 - 1, slot.Offset.Y, 4);
    }

    /// <summary>A JPEG file whose camera was turned by a quarter.</summary>
    static byte[] OnItsSide(int width, int height)
    {
        var file = Pictures.EncodeJpeg(new Texture(width, height, new byte[width * height * 4]));
        byte[] turned = [0xFF, 0xE1, 0, 34, .. "Exif\0\0MM\0*\0\0\0\x08"u8, 0, 1, 0x01, 0x12, 0, 3, 0, 0, 0, 1, 0, 6, 0, 0, 0, 0, 0, 0];
        // The block goes in right behind the two bytes with which a JPEG file starts. The pixels
        // themselves stay on their side, so only a reader that heeds the block turns them.
        return [.. file[..2], .. turned, .. file[2..]];
    }

    [Fact]
    public void A_phones_photo_stands_upright_in_a_size_that_serves()
    {
        var path = Path.GetTempFileName();
        try
        {
            File.WriteAllBytes(path, OnItsSide(8000, 600));
            var file = PictureFile.Read(path);
            // Turned upright the picture is 600 × 8000. Reduced to a height of 4096 it keeps 600 ×
            // 4096 / 8000 = 307 of its width.
            Assert.Equal((307, 4096), (file.Picture!.Width, file.Picture.Height));
        }
        finally
        {
            File.Delete(path);
        }
    }

    [Fact]
    public void What_is_no_picture_is_refused_with_a_reason_and_a_full_album_too()
    {
        using var user = new Furnisher(demo);
        // Three bytes that are no picture, under the name of one, so the refusal must come from
        // the content. The file is used again below.
        Choose([1, 2, 3]);
        Press(user, "BackgroundButton");
        user.Visitor.Until(() => user.Message.Length > 0);
        Assert.Contains("resim değil", user.Message);
        Assert.False(Photo(user).On);
        // A film that was chosen by mistake would fill the memory.
        var film = DataFolder.Current.File("film.png");
        // Setting the length gives a file of 1 GiB without writing its content.
        using (var file = File.OpenWrite(film))
            file.SetLength(1 << 30);
        var before = GC.GetAllocatedBytesForCurrentThread();
        Assert.Null(PictureFile.Read(film).Picture);
        // Allows 100 MiB, a tenth of the file, so reading it whole before refusing would fail
        // here. Only allocations of this thread are counted.
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 100 << 20);
        // The gallery is pointed at a file where it needs a folder, so saving must fail and the
        // user must be told.
        DemoScript.TellSaved(
            user.World.Interface,
            new FolderGallery(DataFolder.Current.File("chosen.png")).Save(new Texture(1, 1, new byte[4]), "album", "{0}.png")
        );
        Assert.Contains("kaydedilemedi", user.Message);
    }

    [Fact]
    public void A_quick_stroke_is_a_line_and_the_eraser_leaves_no_rim()
    {
        var mask = new PictureMask(100, 100);
        Drawer.PaintLine(new(10, 10), new(80, 80), 5, mask);
        int Painted() => mask.Opacity.Count(opacity => opacity > 0);
        // The stroke is about 99 pixels long. Fewer than 100 painted pixels would mean separate
        // dots, and more than 1700 of the 10000 a smear.
        Assert.InRange(Painted(), 100, 1700);
        // Column 45 of row 45 lies on the line, column 70 of row 20 well beside it.
        Assert.Equal((255, 0), (mask.Opacity[45 * 100 + 45], mask.Opacity[20 * 100 + 70]));
        // The eraser is wider than the stroke and passes many times. Even an opacity of 1 counts
        // as painted, so a faint rim would be noticed.
        for (var i = 0; i < 400; i++)
            Drawer.PaintLine(new(10, 10), new(80, 80), 20, 0, 2, mask);
        Assert.Equal(0, Painted());
        // A stroke at the edge stays within the picture.
        Drawer.PaintLine(new(-5, 98), new(3, 130), 6, mask);
        // Index 99 * 100 is the first pixel of the last row, the corner that the stroke crosses on
        // its way out of the picture.
        Assert.Equal(255, mask.Opacity[99 * 100]);
    }

    /// <summary>
    /// The distance is a fraction of the radius 30: 0.5 is 15 and leaves a third of the opacity. It
    /// falls from nearly full in the middle to almost nothing at the edge, compared to three
    /// decimals.
    /// </summary>
    [Theory]
    [InlineData(0, 0.943)]
    [InlineData(0.25, 0.784)]
    [InlineData(0.5, 0.333)]
    [InlineData(0.75, 0.054)]
    [InlineData(1, 0.0026)]
    public void Strokes_end_softly(float distance, double opacity) => Assert.Equal(opacity, Mathfx.GaussFalloff(distance * 30, 30), 3);
}
