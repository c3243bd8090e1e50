/*
 * Checks what happens when the server's state is older than this device's, or lacks a room or a
 * design that the device knows. Tests get there in three ways: LoseLastSaves raises the change
 * numbers in the device's copy, LoseDesign removes the design on the server, and others change the
 * session's own objects. They then save, open or copy as a user would, and Ask the server what it
 * has. The server is shared by all tests of the class, so each works on projects of its own.
 */
using Engine;
using LocalServer.Http;
using Venmora.Backend;
using Venmora.Designer;
using Venmora.Tests.Workspace;
using Venmora.Workspace;
using static Venmora.Tests.Designer.FurnishingTests;
using static Venmora.Tests.Designer.SavingTests;

namespace Venmora.Tests.Designer;

/// <summary>The server has lost what was saved last, as after a restored backup.</summary>
public sealed class FallenBackServerTests(DemoServer demo) : IClassFixture<DemoServer>
{
    [Fact]
    public void A_server_that_has_gone_back_does_not_take_the_newer_state_of_this_device_away()
    {
        using var user = new Furnisher(demo);
        var project = NewProject(user, "Yedekli Ev");
        user.Place(Article.Armchair, 1, 1);
        Save(user);
        // Comes after the save, since it changes the copy that the save has left on the device.
        LoseLastSaves(user);
        Open(user, project);
        user.Visitor.Until(() => user.Visitor.Sees("yedekten"));
        user.Visitor.Click("Bu cihazdaki");
        UntilOpen(user);
        Assert.True(user.Visitor.Sees("Bu cihazda"));
        Save(user);
        var there = Ask(user, project).CustomerRooms!.Single();
        // LoseLastSaves wrote these two textures into the device's copy alone, so finding them on
        // the server shows that this copy was opened and sent.
        Assert.Equal(
            (Article.WalnutPlanks, Article.WalnutPanel),
            (there.RoomDesigns!.Single().FloorTextureCode, there.CustomerRoomWalls![0].TextureCode)
        );
    }

    /// <summary>The server takes the user's project without its room, and then gets another project.</summary>
    Project MakeBesideHalfMade(Furnisher user, string halfMade, string other)
    {
        user.Place(Article.Armchair, 1, 1);
        // The fault has to be there while the project is made and gone before the other one is:
        // the first then has no room, and the second is made undisturbed.
        demo.Server.Faults.Add(new Fault("AddRoom", FaultKind.Fails));
        NewProject(user, halfMade);
        demo.Server.Faults.Clear();
        var making = Repository.CreateProject(new ProjectVM { ProjectName = other, CustomerMail = "baska@ev.example" });
        user.Visitor.Until(() => making.Done);
        return making.Result<Project>()!;
    }

    [Fact]
    public void A_project_that_has_no_room_there_yet_goes_into_no_other_one_that_has_got_its_number()
    {
        using var user = new Furnisher(demo);
        var other = MakeBesideHalfMade(user, "Yarım Ev", "Başka Ev").Id;
        // As if the server had given the number out a second time. Saving has to notice that the
        // project behind it is another one.
        user.Session.SelectedProject!.Id = other;
        Save(user);
        Assert.Empty(Ask(user, other).CustomerRooms ?? []);
        Assert.Equal(SavePlace.Backend, user.Session.Saved.Place);
        // The number is read after saving. Had it stayed the same, the name would be "Başka Ev".
        Assert.Equal("Yarım Ev", Ask(user, user.Session.SelectedProject.Id).ProjectName);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Walls_that_the_server_had_when_the_room_was_opened_are_there_after_the_next_save_too(bool hasDesign)
    {
        using var user = new Furnisher(demo);
        var project = NewProject(user, $"Geri Dönen Duvar {hasDesign}");
        var (room, design) = (user.Session.SelectedRoom!, user.Session.SelectedDesign!);
        var older = Ask(user, project).CustomerRooms!.Single();
        var own = older.CustomerRoomWalls![0].TextureCode;
        // Sent to the server past the session, which still has the texture it was opened with. The
        // next save must bring that one back although the user has not touched a wall.
        older.CustomerRoomWalls[0].TextureCode = Article.WalnutPanel;
        var request = QVSConnectionPool.GenerateJsonRequest(QVS_URL.baseURL + QVS_URL.UpdateWalls, older.ToJSON());
        user.Visitor.Until(() => request.Done);
        // It had counted on from there before it went back.
        (room.ModifyNr, room.ModifyDate) = (room.ModifyNr + 3, room.ModifyDate.AddHours(1));
        (design.ModifyNr, design.ModifyDate) = (design.ModifyNr + 3, design.ModifyDate.AddHours(1));
        // Without its design on the server the save takes another way, and the walls have to
        // arrive all the same.
        if (!hasDesign)
            LoseDesign(user);
        user.Place(Article.Armchair, 1, 1);
        Save(user);
        Assert.Equal(own, Ask(user, project).CustomerRooms!.Single().CustomerRoomWalls![0].TextureCode);
    }

    /// <summary>
    /// Removes the design on the server only; the session keeps it together with its Id.
    /// </summary>
    static void LoseDesign(Furnisher user)
    {
        var removing = QVSConnectionPool.Client.Do("/api/Projects/RemoveRoomDesign/", $"{user.Session.SelectedDesign!.Id}");
        user.Visitor.Until(() => removing.Done);
    }

    [Fact]
    public void The_pictures_of_a_design_that_the_server_has_lost_are_sent_again()
    {
        using var user = new Furnisher(demo);
        var file = Pictures.EncodeJpeg(new Texture(16, 16, new byte[16 * 16 * 4]));
        // Put on the floor before the project is made, so that its first save already sends the
        // picture.
        SurfacePicture.Put(user.Room.floor!, Pictures.TryDecode(file)!, file);
        var project = NewProject(user, "Kayıp Resim");
        // Asks the server afresh at each call where the floor's picture is stored.
        string? Picture() =>
            Ask(user, project)
                .CustomerRooms!.Single()
                .RoomDesigns!.Single()
                .CustomerRoomProducts![0]
                .CustomerRoomProductTextures![0]
                .ObjectText;
        var lost = Picture();
        Assert.StartsWith(RoomDesignRepository.FileFolder, lost);
        LoseDesign(user);
        Save(user);
        // Another place than before shows that the picture was sent again and the record does not
        // point to the lost one.
        Assert.NotEqual(lost, Picture());
    }

    [Fact]
    public void A_server_that_has_gone_back_makes_no_copy_of_what_it_has()
    {
        using var user = new Furnisher(demo);
        NewProject(user, "Yedekten Kopya");
        LoseLastSaves(user);
        user.Gui.Leaving.Ask();
        user.Visitor.Until(() => user.Visitor.Sees("Odalar"));
        PanelHandler.Current!.SaveProjectAs();
        user.Visitor.Until(() => user.Visitor.Sees("daha eski bir haline dönmüş. Tasarımı açıp kaydedin"));
        var listing = QVSConnectionPool.Client.Get(QVS_URL.PROJECT_LIST_DETAIL);
        user.Visitor.Until(() => listing.Done);
        // A copy would have been called "Yedekten Kopya (2)", so there must be no project of that
        // name.
        Assert.DoesNotContain(listing.Result<List<ProjectSummary>>()!, project => project.ProjectName == "Yedekten Kopya (2)");
    }

    /// <summary>As if there had been further saves that the server has lost.</summary>
    static void LoseLastSaves(Furnisher user) => OnDevice(user, room =>
        {
            (room.ModifyNr, room.ModifyDate) = (room.ModifyNr + 3, room.ModifyDate.AddHours(1));
            // Walls and floor get textures that the server has not seen, so a test can tell the
            // two states apart; the higher numbers and later dates make this one the newer.
            room.CustomerRoomWalls![0].TextureCode = Article.WalnutPanel;
            var design = room.RoomDesigns!.Single();
            design.ModifyNr = design.ModifyNr + 3;
            design.ModifyDate = design.ModifyDate.AddHours(1);
            design.FloorTextureCode = Article.WalnutPlanks;
        });

    [Fact]
    public void A_room_that_is_not_there_yet_goes_into_its_project_also_where_that_has_no_name()
    {
        using var user = new Furnisher(demo);
        var made = MakeBesideHalfMade(user, "Ad", "");
        // As the list of projects calls it.
        var project = user.Session.SelectedProject!;
        (project.Id, project.ProjectName) = (made.Id, ProjectName.Shown(made.ProjectName, made.ProjectCode));
        (project.ProjectCode, project.CustomerId) = (made.ProjectCode, made.CustomerId);
        // Unlike the project with a reused number, this one is the same on both sides: its blank
        // name is merely shown as something else. So the save must keep the number and put the
        // room in there.
        Save(user);
        Assert.Equal(made.Id, project.Id);
        Assert.Single(Ask(user, made.Id).CustomerRooms!);
    }
}
