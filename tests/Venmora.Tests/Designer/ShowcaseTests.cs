/*
 * Runs showcases from end to end against the demo server: opening one as a new project, putting
 * one in the place of an open room, publishing a design and building a room from sparse records.
 * The tests click the pages' captions and wait with Visitor.Until, since requests and scene
 * changes finish only while frames run. Look and the helpers of SavedRoomTests capture a room so
 * that it can be compared after it has been rebuilt. The server is shared by the class, so tests
 * that publish compare the list with a count taken before and read the new entry from its end.
 */
using Engine;
using LocalServer.Http;
using Venmora.Backend;
using Venmora.Backend.Showcases;
using Venmora.Designer;
using Venmora.Products;
using Venmora.Shell;
using Venmora.Showcases;
using Venmora.Tests.Workspace;
using Venmora.Workspace;
using static Venmora.Tests.Designer.FurnishingTests;

namespace Venmora.Tests.Designer;

/// <summary>Furnished rooms to start from.</summary>
public sealed class ShowcaseTests(DemoServer demo) : IClassFixture<DemoServer>
{
    /// <summary>
    /// Waits until the session's room is open and then lets another 120 frames run before anything
    /// is compared. It cannot tell an old designer scene from a new one, so a caller that replaces
    /// an open room has to let the old scene go first.
    /// </summary>
    static void UntilOpen(Visitor visitor)
    {
        visitor.Until(() => visitor.World.Find<SessionRoom>("SCRIPTS") is { IsOpen: true }, 60);
        visitor.Frames(120);
    }

    /// <summary>
    /// Describes a room as the path, first material and position of each rendered part, with the
    /// wall corners as text. The " (Instance)" suffix is cut off because a material may be a copy
    /// in one scene and the shared one in the other. Parts of the SelectedCanvas are left out, and
    /// sorting by text makes the order in the scene irrelevant.
    /// </summary>
    static (List<(string, System.Numerics.Vector3)> Seen, string Walls) Look(World world)
    {
        var seen = world
            .Find("SceneObjects")!
            .All<MeshRenderer>()
            .Where(part => !part.Object.Path.Contains("SelectedCanvas"))
            .Select(part =>
                ($"{part.Object.Path} {part.SharedMaterials.FirstOrDefault()?.Name.Replace(" (Instance)", "")}", part.Object.Position)
            )
            .OrderBy(part => part.Item1, StringComparer.Ordinal)
            .ToList();
        return (seen, string.Join(' ', world.Find<GUIScript>("SCRIPTS")!.Room.Corners));
    }

    /// <summary>
    /// Opens a showcase, saves it as a project, opens that project again from the server's record
    /// and expects both rooms to look alike. The number is the room type that the saved room must
    /// carry, and the last argument chooses whether a customer does it.
    /// </summary>
    [Theory]
    [InlineData("Kıyı Salon", 1, false)]
    [InlineData("Orman Mutfak", 5, true)]
    public void A_showcase_is_the_design_that_it_was_made_from_and_can_be_saved_as_a_project(string title, int kind, bool byCustomer)
    {
        using var visitor = new Visitor(demo);
        visitor.OpenHome(byCustomer);
        visitor.Click("Vitrinler");
        visitor.Until(() => visitor.Sees(title));
        visitor.Click(title);
        UntilOpen(visitor);
        var session = Repository.Current;
        var first = Look(visitor.World);
        // A showcase that has just been opened does not count as an unsaved change.
        Assert.False(visitor.World.Find<DesignSaving>("SCRIPTS")!.Changed);

        session.BeginProject("Kıyı", "Deniz Kara", "", byCustomer ? QVSConnectionPool.Email! : "deniz@kara.example", "");
        visitor.Click("Kaydet");
        visitor.Until(() => !session.IsSaving);
        Assert.Equal(SavePlace.Backend, session.Saved.Place);
        // Fetched anew, so that the second look is built from what the server stored and not from
        // what the session still holds.
        var request = QVSConnectionPool.Client.Get(QVS_URL.GET_PROJECT_BY_ID, $"?Id={session.SelectedProject!.Id}");
        visitor.Until(() => request.Done);
        var room = request.Result<Project>()!.CustomerRooms!.Single();
        Assert.Equal(kind, room.RoomTypeId);
        session.Select(new ProjectVM { Id = room.ProjectId }, room, room.RoomDesigns!.Single());
        visitor.World.OpenScene(SceneNames.Designer);
        // Lets the old scene go, as UntilOpen would otherwise be content with the room that is
        // already open.
        visitor.Frames(3);
        UntilOpen(visitor);
        var second = Look(visitor.World);
        Assert.Equal(first.Walls, second.Walls);
        SavedRoomTests.AssertSame(first.Seen, second.Seen);
    }

    /// <summary>
    /// Goes through three failures in turn. A missing list can be asked for again, a package that
    /// the server refuses keeps the visitor in the workspace, and an unreadable package still lets
    /// the room open. Leaving the designer then leads back to the showcase panel.
    /// </summary>
    [Fact]
    public void Without_the_server_the_page_stays_and_tries_again_and_the_way_back_leads_there()
    {
        using var visitor = new Visitor(demo);
        visitor.OpenHome();
        demo.Server.Faults.Add(new Fault("GetShowCaseList", FaultKind.Fails, 503));
        visitor.Click("Vitrinler");
        visitor.Until(() => visitor.Sees("Vitrinler yüklenemedi"));
        demo.Server.Faults.Clear();
        visitor.Click("Yeniden dene");
        visitor.Until(() => visitor.Sees("Kıyı Salon"));

        demo.Server.Faults.Add(new Fault($"{Article.Sofa}.VN", FaultKind.Fails, 503));
        visitor.Click("Kıyı Salon");
        visitor.Until(() => visitor.Sees("Vitrin açılamadı"));
        visitor.Click("Tamam");
        // Checked after the message has been closed: the list is still there and no scene has been
        // changed.
        Assert.True(visitor.Sees("Kıyı Salon") && visitor.World.SceneName == SceneNames.Workspace);

        // One package that nobody can read does not cost the whole room.
        demo.Server.Faults.Clear();
        demo.Server.Faults.Add(new Fault($"{Article.Sofa}.VN", FaultKind.Nonsense));
        visitor.Click("Kıyı Salon");
        visitor.Until(() => visitor.World.SceneName == SceneNames.Designer);
        demo.Server.Faults.Clear();
        UntilOpen(visitor);
        visitor.World.Find<GUIScript>("SCRIPTS")!.Leaving.Leave();
        visitor.Until(() => visitor.World.SceneName == SceneNames.Workspace);
        Assert.True(PanelHandler.Current!.Showcases.SceneShowCasePanel.ShownInTree);
    }

    /// <summary>
    /// Asks the server itself, so the result does not depend on what a page has loaded. Callers
    /// take the last entry as the newest.
    /// </summary>
    static List<SceneList> Listed(Visitor visitor)
    {
        var request = QVSConnectionPool.Client.GetPublic(QVS_URL.GET_SHOWCASELIST);
        visitor.Until(() => request.Done);
        return request.Result<List<SceneList>>()!;
    }

    /// <summary>
    /// A showcase replaces the furniture of an open project only after "Değiştir", and only once it
    /// has loaded completely. Declining or failing leaves the round table alone, while success
    /// keeps the project, room and design records and changes what is in them.
    /// </summary>
    [Fact]
    public void In_an_open_project_a_showcase_takes_the_rooms_place_after_a_question()
    {
        using var user = new Furnisher(demo);
        var visitor = user.Visitor;
        user.Place(Article.RoundTable, 1, 1);
        user.Session.BeginProject("Deniz Evi", "Deniz Kara", "", "deniz@kara.example", "");
        visitor.Click("Kaydet");
        visitor.Until(() => !user.Session.IsSaving);
        // Taken after the first save and compared at the end, to show that the showcase is saved
        // over the same three records.
        var ids = (user.Session.SelectedProject!.Id, user.Session.SelectedRoom!.Id, user.Session.SelectedDesign!.Id);

        visitor.Click("Vitrin");
        visitor.Until(() => visitor.Sees("Kıyı Salon"));
        visitor.Click("Kıyı Salon");
        visitor.Click("Vazgeç");
        Assert.Equal(Article.RoundTable, user.Products.Single().Need<ObjectProperties>().kodu);

        // Without the server, or a part of the showcase, the room is as it was.
        demo.Server.Faults.Add(new Fault("scene/get", FaultKind.Fails, 503));
        visitor.Click("Kıyı Salon");
        visitor.Click("Değiştir");
        visitor.Until(() => user.Message.Contains("yüklenemedi"));
        Assert.Single(user.Products);
        demo.Server.Faults.Clear();
        // Now the scene itself arrives and one of its products fails, which is a later point than
        // the fault before.
        demo.Server.Faults.Add(new Fault($"{Article.Sofa}.VN", FaultKind.Fails, 503));
        visitor.Click("Yeniden dene");
        // The text alone could still be that of the previous failure, so the veil has to be gone
        // as well.
        visitor.Until(() => user.World.Find<Veil>("InGameUI/UploadPanel") is null && user.Message.Contains("yüklenemedi"));
        Assert.Single(user.Products);
        demo.Server.Faults.Clear();

        user.Place(Article.Pouf, -1, -1);
        // Kept for comparison: a different GUIScript under "SCRIPTS" shows that the scene has been
        // replaced.
        var gui = user.Gui;
        visitor.Click("Kıyı Salon");
        visitor.Click("Değiştir");
        // Closing while the showcase is still loading raises the question about unsaved work,
        // which must not outlive the old room.
        user.World.Close();
        visitor.Until(() => visitor.Sees("Kaydet ve kapat"));
        visitor.Until(() => user.World.Find<GUIScript>("SCRIPTS") is { } now && now != gui);
        UntilOpen(visitor);
        // It was about the room that has gone.
        Assert.False(visitor.Sees("Kaydet ve kapat"));
        Assert.Contains(Article.Sofa, user.Products.Select(item => item.Need<ObjectProperties>().kodu));
        Assert.DoesNotContain(Article.RoundTable, user.Products.Select(item => item.Need<ObjectProperties>().kodu));
        // The new room has no steps to undo, since those belonged to the old furniture, yet it
        // counts as changed because the saved project still holds the old design.
        Assert.Equal((false, true), (user.Gui.Bench.History.CanUndo, user.Gui.Saving.Changed));

        visitor.Click("Kaydet");
        visitor.Until(() => !user.Session.IsSaving);
        Assert.Equal(
            (SavePlace.Backend, ids),
            (user.Session.Saved.Place, (user.Session.SelectedProject!.Id, user.Session.SelectedRoom!.Id, user.Session.SelectedDesign!.Id))
        );
    }

    /// <summary>
    /// Covers the name, the save that has to come first, and walls that somebody else has changed.
    /// The count from before the first attempt is compared after each refusal, so a showcase
    /// published too early shows up at once.
    /// </summary>
    [Fact]
    public void A_design_is_published_only_when_it_is_saved()
    {
        using var user = new Furnisher(demo);
        var visitor = user.Visitor;
        user.Place(Article.Armchair, 1, 1);
        user.Session.BeginProject("Kara Evi", "Deniz Kara", "", "deniz@kara.example", "");
        visitor.Click("Kaydet");
        visitor.Until(() => !user.Session.IsSaving);
        // The design's own title is kept to prove that publishing under another name does not
        // rename it.
        var (before, own) = (Listed(visitor).Count, user.Session.SelectedDesign!.Title);

        // The customer's first name is nobody else's business.
        user.Gui.Need<ShowcasePublishing>().SaveShowCase();
        Assert.Equal("", visitor.Find<TextInput>("ShowcaseName").Text);
        // The server would call it like the design.
        visitor.Find<TextInput>("ShowcaseName").Text = "Vitrin";
        visitor.Click("Yayınla");
        Assert.True(visitor.Sees("Kendine özgü bir ad yazın."));
        visitor.Click("Vazgeç");
        // Leaves time for a request sent by mistake to reach the list before it is counted.
        visitor.Stay(0.5);
        Assert.Equal((before, false), (Listed(visitor).Count, user.Session.IsSaving));

        // A blank picture of 16 by 16 pixels with four bytes each. On a wall it gives the save
        // something to upload, without which the AddDesignImage fault would have nothing to stop.
        var file = Pictures.EncodeJpeg(new Texture(16, 16, new byte[16 * 16 * 4]));
        SurfacePicture.Put(user.Room.GetWallByIndex(0), Pictures.TryKeep(file, SurfacePicture.Code)!, file);
        // Each round breaks one step of the save and expects the message for that step. Neither
        // may add to the list, because publishing waits for both the pictures and the design.
        foreach (
            var (path, told) in ((string, string)[])
                [("AddDesignImage", "Tasarımın resimleri sunucuya gönderilemedi"), ("UpdateRoomDesign", "Tasarım sunucuya kaydedilemedi")]
        )
        {
            demo.Server.Faults.Add(new Fault(path, FaultKind.Fails, 503));
            Publish();
            visitor.Until(() => visitor.Sees(told + ", vitrin yayınlanmadı."));
            Assert.Equal(before, Listed(visitor).Count);
            demo.Server.Faults.Clear();
        }

        Publish();
        visitor.Until(() => user.Message.Contains("yayınlandı"));
        // The new showcase is the last one listed. It bears the typed name, while the design keeps
        // its own.
        var made = Listed(visitor)[^1];
        Assert.Equal((before + 1, "Sakin salon", own), (Listed(visitor).Count, made.Title, user.Session.SelectedDesign!.Title));

        // Everybody would see walls that he has never seen.
        var theirs = user.Session.SelectedRoom!.Twin();
        // The walls are twinned as well as the room, so that the new paint goes onto separate
        // records and the session does not take it for its own change.
        theirs.CustomerRoomWalls = theirs.CustomerRoomWalls!.ConvertAll(wall => wall.Twin());
        theirs.CustomerRoomWalls[0].TextureCode = Article.NightPaint;
        // Sent straight through the repository, past the designer's own saving, so the server's
        // walls differ from those on screen as if somebody else had saved them.
        var sending = user.Gui.Run(user.Session.Need<WallRepository>().SaveWalls(theirs, user.Session.SelectedProject!.Id, 0));
        visitor.Until(() => sending.Done);
        Publish();
        visitor.Until(() => user.Message.Contains("duvarlarını başka biri"));
        Assert.Equal(before + 1, Listed(visitor).Count);

        // Fills in the dialog and confirms it without waiting, because each caller expects a
        // different outcome.
        void Publish()
        {
            user.Gui.Need<ShowcasePublishing>().SaveShowCase();
            visitor.Find<TextInput>("ShowcaseName").Text = "Sakin salon";
            visitor.Click("Yayınla");
        }
    }

    /// <summary>
    /// Removes one chair of a set, tints the second and turns the third, then publishes. The room
    /// rebuilt from the fetched showcase must show the same three changes.
    /// </summary>
    [Fact]
    public void A_set_is_published_as_it_stands_in_the_room()
    {
        using var user = new Furnisher(demo);
        var (visitor, set) = (user.Visitor, user.Place(Article.DiningSet, 0, 0));
        // Copied into an array first, so that the indexes still fit after a chair has been
        // destroyed.
        var chairs = set.Children.Where(part => part.Name.StartsWith("sandalye", StringComparison.Ordinal)).ToArray();
        chairs[0].DestroyNow();
        Surfaces.Tint(chairs[1].All<MeshRenderer>().First().Object, Colour.Hex(0x336699));
        chairs[2].LocalAngles += new System.Numerics.Vector3(0, 33, 0);
        user.Touch.DeselectObject();
        user.Session.BeginProject("Kara Evi", "Deniz Kara", "", "deniz@kara.example", "");
        visitor.Click("Kaydet");
        visitor.Until(() => !user.Session.IsSaving);
        // The tuple is evaluated from left to right, so the room is captured before publishing
        // starts.
        var (seen, publishing) = (SavedRoomTests.Seen(user), user.Gui.Run(user.Session.CreateShowCase()));
        visitor.Until(() => publishing.Done);

        var request = new ShowcaseRequest(Listed(visitor)[^1].Id);
        var fetching = user.Gui.Run(request.Fetch((_, _) => { }));
        visitor.Until(() => fetching.Done);
        SavedRoomTests.Reopen(user, request.Room, request.Design);
        SavedRoomTests.AssertSame(seen, SavedRoomTests.Seen(user));
        // Released last, after the room built from its records has been compared.
        request.Release();
    }

    /// <summary>Other servers tell neither of choices nor of the members of sets.</summary>
    [Fact]
    public void The_bare_records_of_a_showcase_make_a_room_too()
    {
        using var user = new Furnisher(demo);
        var visitor = user.Visitor;
        // Fills in only a few fields: a floor, four wall corners and two products. The products
        // differ on purpose, the first being as bare as possible and the second bringing its own
        // object name, a rotation and a texture.
        var scene = new Scene
        {
            FloorTextureCode = Article.LightOakPlanks,
            SceneWalls =
            [
                .. new[] { (0, 0), (5000, 0), (5000, 4000), (0, 4000) }.Select(corner => new SceneWall
                {
                    PositionX = corner.Item1,
                    PositionY = 0,
                    PositionZ = corner.Item2,
                    TextureCode = Article.NightPaint,
                }),
            ],
            SceneProducts =
            [
                new()
                {
                    // Without a ClientObjectId the object's name has to come from this number,
                    // giving "ObjectItem7" below.
                    Id = 7,
                    ProductCode = Article.DiningSet,
                    ProductUrl = Article.DiningSet,
                    PositionX = -2500,
                    PositionY = -3000,
                    ScaleX = 1000,
                    ScaleY = 1000,
                    ScaleZ = 1000,
                },
                new()
                {
                    Id = 8,
                    ProductCode = Article.Armchair,
                    ProductUrl = Article.Armchair,
                    ClientObjectId = "ObjectItem8",
                    PositionX = 6000,
                    PositionY = -3000,
                    PositionZ = 5000,
                    RotationY = 90000,
                    ScaleX = 1000,
                    ScaleY = 1000,
                    ScaleZ = 1000,
                    SceneProductTextures =
                    [
                        new() { ElementName = "minder", MaterialAddress = $"{Article.PetrolVelvet} RGBA(1.000, 1.000, 1.000, 1.000)" },
                    ],
                },
            ],
        };
        scene.SceneImages =
        [
            new()
            {
                // Borrowed from a listed showcase, so that the address is one the server has given
                // out itself.
                ImageUrl = Listed(visitor)[0].ImageUrl,
                PositionY = 1,
                PositionZ = -10,
            },
        ];
        // The converted records take the same way into the designer as a saved project: Select,
        // then OpenScene.
        var (room, design) = ShowcaseRecords.Of(scene);
        user.Session.Select(new ProjectVM(), room, design);
        // The scene that is open now has a GUIScript too, so the wait below looks for a different
        // one.
        var gui = user.Gui;
        user.World.OpenScene(SceneNames.Designer);
        visitor.Until(() => user.World.Find<GUIScript>("SCRIPTS") is { } now && now != gui);
        UntilOpen(visitor);
        Assert.Equal(Article.NightPaint, user.Room.GetWallByIndex(0).Need<MeshRenderer>().SharedMaterials[0].Name);
        Assert.Equal(["ObjectItem7", "ObjectItem8"], user.Products.Select(product => product.Name));
        // The record names no members, so the set's seven tagged parts must come from the product
        // itself.
        Assert.Equal(7, user.Products[0].Children.Count(part => part.Tag == PlacedProducts.Tag));
        // The address holds the material's code followed by a colour in RGBA form, and only the
        // code may end up as the name.
        Assert.Equal(
            Article.PetrolVelvet,
            user.Products[1].All<MeshRenderer>().First(part => part.Object.Name == "minder").SharedMaterials[0].Name
        );
        // The scene's picture must have reached the camera as its background.
        Assert.NotNull(Camera.Main!.BackgroundPicture);
    }
}
