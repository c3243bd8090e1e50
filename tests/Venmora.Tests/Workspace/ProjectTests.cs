/*
 * Plays whole user journeys against the demo server: a Visitor clicks, types and lets frames pass,
 * and the tests look at the words on screen, the session in Repository.Current and what the server
 * has stored. Enter begins a test, and the other helpers take it to the list, a form or back home.
 * Requests are answered while frames run, so a step that depends on an answer is followed by
 * Until. Trouble is made by adding to demo.Server.Faults before the call that it should hit. The
 * server is shared by the class and projects stay on it, so tests look for titles of their own.
 */
using Engine;
using LocalServer.Http;
using Venmora.Backend;
using Venmora.RoomPlan;
using Venmora.Shell;
using Venmora.Workspace;

namespace Venmora.Tests.Workspace;

/// <summary>The road from the home over projects, rooms and designs to the designer, with the demo's server.</summary>
public sealed class ProjectTests(DemoServer demo) : IClassFixture<DemoServer>
{
    /// <summary>
    /// Read anew at each use, so it follows whatever PanelHandler.Current is at that moment.
    /// </summary>
    static LoginScript Login => PanelHandler.Current!.Need<LoginScript>();
    /// <summary>
    /// Cards that a search has hidden are left out. The query is lazy and looks at the cards when
    /// it is enumerated, which lets conditions in Until see new ones; use ToList to keep a state
    /// for later.
    /// </summary>
    static IEnumerable<ProjectCard> Shown =>
        Login.ProjectPanelContent.Children.Where(card => card.Shown).Select(card => card.Get<ProjectCard>()).OfType<ProjectCard>();

    /// <summary>
    /// The fault is set before the home opens, so that requests made while it loads meet it too.
    /// The caller owns the visitor and disposes of it. Faults.Clear in a test takes this fault away
    /// as well.
    /// </summary>
    Visitor Enter(bool asCustomer = false)
    {
        var visitor = new Visitor(demo);
        // What rooms are furnished with matters to nobody here.
        demo.Server.Faults.Add(new Fault("/ZAV/", FaultKind.Fails));
        visitor.OpenHome(asCustomer);
        return visitor;
    }

    /// <summary>
    /// Returns as soon as one card is there. A test that needs a certain project among several
    /// changes should wait for its title.
    /// </summary>
    static void OpenProjects(Visitor visitor)
    {
        visitor.Click("Projelerim");
        visitor.Until(() => Shown.Any());
    }

    /// <summary>
    /// A new address for each call keeps away the question about a customer who is already
    /// registered, which would stop the form from being sent. The space at its end is deliberate
    /// input, as if the address had been pasted.
    /// </summary>
    static void FillProjectForm(Visitor visitor, string name)
    {
        Login.CustomerNameInputField.Text = "Deniz Kara";
        Login.CustomerMailInputField.Text = $"{Guid.NewGuid():N}@kara.example ";
        PanelHandler.Current!.ProjectName.Text = name;
        visitor.Click("Projeyi oluştur");
    }

    /// <summary>
    /// Expects the page of a project to be open. Choosing the type fills in the description, here
    /// Mutfak, and the frames give the form time to do so before RoomCreate reads it.
    /// </summary>
    static void AddRoom(Visitor visitor)
    {
        visitor.Click("Oda ekle");
        visitor.Find<Dropdown>("NewRoomTypeCombobox").Value = 4;
        visitor.Frames(2);
        PanelHandler.Current!.RoomCreate();
    }

    /// <summary>
    /// Opens the home directly, as if the user came back from the designer, and waits for its
    /// greeting so that the next click finds its target.
    /// </summary>
    static void Leave(Visitor visitor)
    {
        visitor.World.OpenScene(QVSLoginScene.Name);
        visitor.Until(() => visitor.Sees("Merhaba"));
    }

    [Fact]
    public void A_new_project_gets_a_room_and_opens_in_the_designer()
    {
        using var visitor = Enter();
        visitor.Click("Yeni proje oluştur");
        // Sending the empty form shows what is missing, and the first letter typed afterwards
        // takes the message away again.
        visitor.Click("Projeyi oluştur");
        Assert.True(visitor.Sees("E-posta adresini yazın"));
        visitor.Type("d");
        Assert.False(visitor.Sees("E-posta adresini yazın"));
        // A copied name has spaces around it.
        FillProjectForm(visitor, " Kara Evi ");
        visitor.Until(() => visitor.Sees("Henüz oda yok"));
        // The number that is stored in place of a missing one is nobody's.
        Assert.False(visitor.Sees("01234567890"));
        // On a project without rooms Enter opens the form for a new room, and Escape closes it
        // without making one. In a room without designs, further down, Enter starts the first
        // design.
        visitor.Press(Key.Enter);
        Assert.True(visitor.Sees("Yeni oda"));
        visitor.Press(Key.Escape);
        AddRoom(visitor);
        visitor.Until(() => visitor.Sees("Bu odada henüz tasarım yok"));
        visitor.Press(Key.Enter);
        visitor.Until(() => visitor.World.SceneName == "Non_AR_Venmora");

        var session = Repository.Current;
        // The spaces typed around the project's name are gone, the room is named after its type,
        // and the first design has the number 01.
        Assert.Equal(
            ("Kara Evi", "Mutfak", "01"),
            (session.SelectedProject!.ProjectName, session.SelectedRoom!.Description, session.SelectedDesign!.Title)
        );
        // These flags tell the designer what it is opened with: a project from the server, but no
        // stored design to load, since this one is new.
        Assert.Equal((true, true, false, false), (session.Project, session.isPro, session.isBasicProProjLoad, session.localProject));
        visitor.Until(() => visitor.Sees("Kara Evi"));

        Leave(visitor);
        OpenProjects(visitor);
        // The newest project stands first in the list.
        Assert.Equal("Kara Evi", Shown.First().Title);
    }

    [Fact]
    public void A_room_without_a_typed_name_is_called_what_it_is_and_only_once()
    {
        using var visitor = Enter();
        visitor.Click("Yeni proje oluştur");
        FillProjectForm(visitor, "Adsız odalar");
        visitor.Until(() => visitor.Sees("Henüz oda yok"));
        // The text is emptied after the frames, because the choice of a type writes a name into
        // it. Emptied before, it would be filled again and the test would not see a missing name.
        void AddNameless()
        {
            visitor.Find<Dropdown>("NewRoomTypeCombobox").Value = 3;
            visitor.Frames(2);
            visitor.Find<TextInput>("AddNewRoomDescription").Text = "";
            PanelHandler.Current!.RoomCreate();
        }
        visitor.Click("Oda ekle");
        AddNameless();
        visitor.Until(() => visitor.Sees("Bu odada henüz tasarım yok"));
        // With no name typed, type 3 gives the room the name Yatak odası. The second attempt ends
        // up with the same type and name and is therefore refused.
        Assert.Equal("Yatak odası", Repository.Current.SelectedRoom!.Description);
        PanelHandler.Current!.NewRoom.Open();
        AddNameless();
        Assert.True(visitor.Sees("Projede bu türde ve adda bir oda var."));
    }

    /// <summary>
    /// Two ways lead to a stored room: straight from the project's card, which picks the room
    /// itself, or over the pages, where the user picks one.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_stored_room_stands_in_the_designer_whichever_way_leads_there(bool straight)
    {
        using var visitor = Enter();
        // ShowCase, ARMode and localProject start with the opposite of what is expected at the
        // end, so a way that forgets to set one of them fails.
        var session = Repository.Current;
        (session.ShowCase, session.SkipScene, VenmoraConfiguration.ARMode, session.localProject) = (true, false, true, true);
        OpenProjects(visitor);
        if (straight)
            PanelHandler
                .Current!.Need<ProjectOperationScript>()
                .OpenProjectDelay(Shown.First(card => card.Title == "Demirtaş Evi").Project);
        else
        {
            visitor.Click("Demirtaş Evi");
            visitor.Until(() => visitor.Sees("Salon"));
            visitor.Click("Salon");
            visitor.Click("Devam et");
        }
        // More than three corners show that the stored walls have arrived in the designer, not
        // just that its scene is open.
        visitor.Until(() => visitor.World.Find<Appartment>("InAppartment") is { Corners.Count: > 3 });
        // The straight way ends in Mutfak, while the other ends in Salon, which was clicked.
        // Either way the selected design must be one from the list of the selected room.
        Assert.Equal(straight ? "Mutfak" : "Salon", session.SelectedRoom!.Description);
        Assert.Contains(session.SelectedDesign, session.SelectedRoom.RoomDesigns!);
        Assert.Equal((true, true, true), (session.Project, session.isPro, session.isBasicProProjLoad));
        Assert.Equal((false, false, false), (session.ShowCase, VenmoraConfiguration.ARMode, session.localProject));
    }

    [Fact]
    public void A_new_design_without_a_project_has_nothing_of_the_one_before()
    {
        using var visitor = Enter();
        var session = Repository.Current;
        // The session is filled with a local project whose room has a wall, so that anything left
        // over shows up below.
        session.Select(new(), new() { CustomerRoomWalls = [new()] }, new(), local: true);
        (session.ShowCase, session.SkipScene) = (true, true);
        PanelHandler.Current!.OpenDesignSceneDirectly_Basic();
        Assert.Equal(
            (false, false, false, false, false),
            (session.Project, session.isPro, session.isBasicProProjLoad, session.localProject, session.ShowCase)
        );
        // SkipScene is the one setting that survives; the project flags are reset and the new room
        // has no walls.
        Assert.True(session.SkipScene);
        Assert.Empty(session.SelectedRoom!.CustomerRoomWalls!);
    }

    [Fact]
    public void The_list_comes_back_as_it_was_left_for_the_designer()
    {
        using var visitor = Enter();
        OpenProjects(visitor);
        PanelHandler.Current!.ProjectSearch.Text = "a";
        // The search is applied while frames run, so the titles are read after them. ToList keeps
        // them as they are now, for the comparison after the return.
        visitor.Frames(2);
        var found = Shown.Select(card => card.Title).ToList();
        var view = PanelHandler.Current.ProjectListPanel.Need<ScrollView>();
        view.Offset = 150;
        var selected = Shown.ElementAt(2);
        // Three things must outlast the visit to the designer: the search with its result, the
        // selected card and the position of the list.
        selected.Selector.IsCardSelected = true;
        Assert.True(visitor.Sees("1 proje seçili"));
        PanelHandler.Current.Need<ProjectOperationScript>().OpenProjectDelay(Shown.First(card => card.Title == "Demirtaş Evi").Project);
        visitor.Until(() => visitor.World.SceneName == "Non_AR_Venmora");
        Leave(visitor);

        OpenProjects(visitor);
        Assert.Equal(found, Shown.Select(card => card.Title));
        Assert.Equal(selected.Title, Assert.Single(Shown, card => card.Selector.IsCardSelected).Title);
        Assert.Equal((150, "a"), (view.Offset, PanelHandler.Current!.ProjectSearch.Text));
    }

    /// <summary>
    /// A card keeps its selection while a search hides it, but does not count among the selected
    /// ones during that time. Otherwise an action on the selection would reach projects that the
    /// user cannot see.
    /// </summary>
    [Fact]
    public void A_search_narrows_the_list_and_protects_what_it_hides()
    {
        using var visitor = Enter();
        OpenProjects(visitor);
        var all = Shown.Count();
        var hidden = Shown.First(card => card.Title == "Demirtaş Evi");
        hidden.Selector.IsCardSelected = true;
        // Capitals find the title Mutfak too. More than one hit is needed, so that the count in
        // the message and the check of each title mean something.
        PanelHandler.Current!.ProjectSearch.Text = "MUTFAK";
        visitor.Frames(1);
        Assert.True(Shown.Count() > 1 && visitor.Sees($"{Shown.Count()} proje bulundu"));
        Assert.All(Shown, card => Assert.Contains("Mutfak", card.Title));
        Assert.Empty(Login.ProjectCards.Selected);

        // What stands on a card is found.
        PanelHandler.Current.ProjectSearch.Text = "ayse@demirtas";
        visitor.Frames(1);
        Assert.Contains(hidden, Shown);
        Assert.All(Shown, card => Assert.Equal("ayse@demirtas.example", card.Project.CustomerMail));
        PanelHandler.Current.ProjectSearch.Text = "@@";
        visitor.Frames(1);
        Assert.True(visitor.Sees("“@@” bulunamadı"));
        visitor.Click("Aramayı temizle");
        Assert.Equal(all, Shown.Count());
        // With the search cleared the hidden card is back and still selected, so its mark was kept
        // and merely left out.
        Assert.Same(hidden, Assert.Single(Login.ProjectCards.Selected));
    }

    [Fact]
    public void Projects_that_have_not_changed_are_not_fetched_again_for_their_cards()
    {
        using var visitor = Enter();
        // The home still waits for its previews when the project page asks for the same ones.
        demo.Server.Faults.Add(new Fault("Detail/Id", FaultKind.Late));
        visitor.Until(() => visitor.World.All<ProjectCard>().Any());
        OpenProjects(visitor);
        demo.Server.Faults.Clear();
        // A card whose text for the rooms is still empty has not received its preview.
        static bool Waits(ProjectCard card) => card.Object.All<Text>().Any(text => text.Object.Name == "Rooms" && text.Content.Length == 0);
        // The previews must have arrived before the next fault is set. One still under way could
        // otherwise be spoiled by it and be counted as a second request.
        visitor.Until(() => !visitor.World.All<ProjectPreviews>().Any(previews => previews.AreComing));
        // Whatever is asked for now cannot be read, and the log says so.
        demo.Server.Faults.Add(new Fault("Detail/Id", FaultKind.Nonsense));
        var failures = 0;
        // Requests are counted by their failures: an answer that cannot be read is logged with its
        // path, so a count of zero means that nothing was fetched again.
        void Note(string message, Exception? error) => failures += message.Contains("Detail/Id") ? 1 : 0;
        Log.Written += Note;
        visitor.Click("Ana sayfa");
        visitor.Stay(0.5);
        OpenProjects(visitor);
        visitor.UntilAnswered();
        // The subscription has to end here, or messages from later tests would still reach this
        // handler.
        Log.Written -= Note;
        // Both are needed: the cards have their room counts, and these came without a new request.
        Assert.DoesNotContain(Shown, Waits);
        Assert.Equal(0, failures);
    }

    [Fact]
    public void A_card_shows_the_design_that_it_opens()
    {
        using var visitor = Enter();
        OpenProjects(visitor);
        var card = Shown.First(card => card.Title == "Demirtaş Evi");
        // The same answer is read twice, once as a whole project and once as a preview. The
        // preview must show the picture of the first design in the first room, which is the one
        // that opens from the card.
        var request = QVSConnectionPool.Client.Get(QVS_URL.GET_PROJECT_BY_ID, $"?Id={card.Project.Id}");
        visitor.Until(() => request.Done);
        var rooms = request.Result<Project>()!.CustomerRooms!;
        // With a single room the comparison of the counts would prove little.
        Assert.True(rooms.Count > 1);
        Assert.Equal(
            (rooms[0].RoomDesigns![0].ImageUrl, rooms.Count),
            (ProjectPreview.Read(request)!.ImageUrl, ProjectPreview.Read(request)!.Rooms)
        );
    }

    [Fact]
    public void Projects_go_only_after_a_question_and_those_of_the_device_leave_the_server_alone()
    {
        using var visitor = Enter();
        visitor.Click("Yeni proje oluştur");
        FillProjectForm(visitor, "Silinecek");
        visitor.Until(() => visitor.Sees("Henüz oda yok"));
        var id = Repository.Current.SelectedProject!.Id;
        // A copy on this device has the same number as the project on the server.
        new LocalProjects([new() { Id = id, ProjectName = "Kopya" }], [new() { Id = id, ProjectName = "Kopya" }], [new()], [new()]).Write(
            Repository.Current.LocalProjectPath
        );

        OpenProjects(visitor);
        Login.SwitchOnlineLocalProjects(true);
        visitor.Frames(2);
        // Saying no to the question leaves the card where it is; the second call says yes.
        Remove("Kopya", "Vazgeç");
        Assert.True(visitor.Sees("Kopya"));
        Remove("Kopya", "Sil");
        visitor.Until(() => !visitor.Sees("Kopya"));
        Assert.Empty(LocalProjects.Read(Repository.Current.LocalProjectPath).Details);

        Login.SwitchOnlineLocalProjects(false);
        // The list is fetched again from the server. The project there has the same number as the
        // deleted copy and must have survived.
        Login.RefreshProjects();
        visitor.Until(() => Shown.Any(card => card.Title == "Silinecek"));
        // When the server refuses, the card has to stay, since the project still exists. Once the
        // fault is cleared the same removal goes through.
        demo.Server.Faults.Add(new Fault("RemoveProject", FaultKind.Fails));
        Remove("Silinecek", "Sil");
        visitor.Until(() => visitor.Sees("Silinemedi"));
        Assert.Contains(Shown, card => card.Title == "Silinecek");
        demo.Server.Faults.Clear();
        Remove("Silinecek", "Sil");
        visitor.Until(() => Shown.All(card => card.Title != "Silinecek"));
        // The fresh list shows that the project is gone from the server and not just from the
        // screen.
        Login.RefreshProjects();
        visitor.Until(() => Shown.Any());
        Assert.DoesNotContain(Shown, card => card.Title == "Silinecek");

        // Asks about one card and clicks the given answer. Single also demands that exactly one
        // visible card has the title.
        void Remove(string title, string answer)
        {
            PanelHandler.Current!.AskAndRemove([Shown.Single(card => card.Title == title)]);
            visitor.Click(answer);
        }
    }

    /// <summary>Opens a project with several designs that this device has.</summary>
    static void OpenKept(Visitor visitor, int id)
    {
        // A design's title is derived from its number, so design 2 is called 02.
        static CustomerRoomDTO Room(int id, string name, params int[] designs) =>
            new()
            {
                Id = id,
                Description = name,
                RoomDesigns = [.. designs.Select(design => new RoomDesignDTO { Id = design, Title = $"0{design}" })],
            };
        // The project has two rooms: Salon with the designs 01 and 02, and Mutfak with 03.
        // Removing a design or a room therefore leaves something behind to check.
        ProjectVM project = new()
        {
            Id = id,
            ProjectName = "Yedek",
            Keeper = Keeper.Present,
            CustomerRooms = { Room(1, "Salon", 1, 2), Room(2, "Mutfak", 3) },
        };
        // The list entry, the details and the records beside them share the project's number and
        // must agree. The file is written before the list of this device is opened, and the helper
        // ends with the cards of Salon's designs on screen.
        new LocalProjects(
            [
                new()
                {
                    Id = id,
                    ProjectName = "Yedek",
                    Keeper = Keeper.Present,
                },
            ],
            [project],
            [new() { Id = 1, ProjectId = id }],
            [new() { Id = 1, ProjectId = id }]
        ).Write(Repository.Current.LocalProjectPath);
        OpenProjects(visitor);
        Login.SwitchOnlineLocalProjects(true);
        visitor.Frames(2);
        visitor.Click("Yedek");
        visitor.Click("Salon");
    }

    [Fact]
    public void A_project_that_the_server_does_not_know_gets_another_design()
    {
        using var visitor = Enter();
        // The project's number is negative and unknown to the server, so saving a copy there is
        // not offered.
        OpenKept(visitor, -4);
        Assert.False(visitor.Sees("Farklı kaydet"));
        PanelHandler.Current!.RoomDesignCreate();
        visitor.Until(() => visitor.World.SceneName == "Non_AR_Venmora");
        // Salon has 01 and 02, so the new design becomes 03. The other room has a 03 already, but
        // titles are counted within one room. The project keeps its number and stays local.
        Assert.Equal(
            (-4, "03", true),
            (Repository.Current.SelectedProject!.Id, Repository.Current.SelectedDesign!.Title, Repository.Current.localProject)
        );

        visitor.World.OpenScene(QVSLoginScene.Name);
        // Coming back from a local project leads to the list of this device again, without a
        // click.
        visitor.Until(() => visitor.World.SceneName == QVSLoginScene.Name && Shown.Any());
        Assert.Equal("Yedek", Assert.Single(Shown).Title);
    }

    [Fact]
    public void Rooms_and_designs_of_this_device_leave_the_server_alone()
    {
        using var visitor = Enter();
        OpenKept(visitor, 4);
        // A removal that went to the server would now fail and leave its card in place, and the
        // wait in Remove would not end.
        demo.Server.Faults.Add(new Fault("/Remove", FaultKind.Fails));
        var panels = PanelHandler.Current!;
        // Both variables hold the collections themselves and not copies, so they show what is left
        // after each removal.
        var (rooms, designs) = (panels.RoomCards.rootTransformForDetach.Children, panels.DesignCards.rootTransformForDetach.Children);
        Remove(designs.Select(card => card.Need<DesignCard>()).Single(card => card.Title == "01"));
        Assert.Equal("02", Assert.Single(designs).Need<DesignCard>().Title);
        Remove(rooms[1].Need<RoomCard>());
        var left = LocalProjects.Read(Repository.Current.LocalProjectPath, Keeper.Present);
        // After design 01 and the room Mutfak have gone, the stored file holds room 1 with design
        // 2. The design record beside the details has moved from 1 to 2, so it does not point to
        // the deleted one.
        Assert.Equal(
            (1, 2, 2),
            (
                Assert.Single(left.Details[0].CustomerRooms).Id,
                Assert.Single(left.Details[0].CustomerRooms[0].RoomDesigns!).Id,
                left.Designs[0].Id
            )
        );
        // With its last room the project is gone.
        Remove(rooms[0].Need<RoomCard>());
        visitor.Until(() => visitor.Sees("Bu cihazda proje yok"));

        // Waits for the card to disappear, because the next step reads the cards that are left.
        void Remove(RecordCard card)
        {
            panels.AskAndRemove([card]);
            visitor.Click("Sil");
            visitor.Until(() => !card.Exists());
        }
    }

    /// <summary>
    /// Opening another room replaces the design cards. A selection that outlived them would offer
    /// actions on cards that are no longer there.
    /// </summary>
    [Fact]
    public void Nothing_is_selected_any_more_when_the_cards_have_gone()
    {
        using var visitor = Enter();
        OpenProjects(visitor);
        visitor.Click("Demirtaş Evi");
        visitor.Until(() => visitor.Sees("Giyinme odası"));
        PanelHandler.Current!.DesignCards.rootTransformForDetach.Children[0].Need<DesignCard>().Selector.IsCardSelected = true;
        Assert.True(visitor.Sees("1 tasarım seçili"));
        visitor.Click("Giyinme odası");
        Assert.False(visitor.Sees("tasarım seçili"));
    }

    [Fact]
    public void An_address_is_stored_alone()
    {
        using var visitor = Enter();
        // The address is read from inputs by these names, which the test puts into the world
        // itself. Just two of them exist, so storing has to cope without the rest of a form.
        foreach (var (input, typed) in ((string, string)[])[("Address1", "Moda Cad. 5"), ("AddressTitle", "Ev")])
            visitor.World.Add(new SceneObject(input, new TextInput { Text = typed }));
        var storing = Login.Run(ProjectOperations.CreateCustomerAddress());
        visitor.Until(() => storing.Done);

        // The customer is read back from the server, so the test does not rely on the request
        // merely having finished.
        var customer = QVSConnectionPool.Client.Get("/api/customer/detail", $"?Id={QVSConnectionPool.UserID}");
        visitor.Until(() => customer.Done);
        Assert.Contains("Moda Cad. 5", customer.Text);
    }

    [Fact]
    public void New_projects_and_copies_are_in_the_list_when_the_user_goes_back_to_it()
    {
        using var visitor = Enter();
        OpenProjects(visitor);
        visitor.Click("Yeni proje");
        FillProjectForm(visitor, "Kopyalanan");
        visitor.Until(() => visitor.Sees("Henüz oda yok"));
        // Escape leads back to the list, which has to contain the new project without being asked
        // to refresh.
        visitor.Press(Key.Escape);
        visitor.Until(() => Shown.Any(card => card.Title == "Kopyalanan"));

        visitor.Click("Kopyalanan");
        visitor.Until(() => visitor.Sees("Henüz oda yok"));
        // A copy that fails is reported and can be asked for again. Enter closes the message, and
        // the fault is cleared before the second try.
        demo.Server.Faults.Add(new Fault("SaveAs", FaultKind.Fails));
        visitor.Click("Farklı kaydet");
        visitor.Until(() => visitor.Sees("Proje kopyalanamadı"));
        visitor.Press(Key.Enter);
        demo.Server.Faults.Clear();
        visitor.Click("Farklı kaydet");
        visitor.Until(() => visitor.Sees("kopyası listenize eklendi"));
        // The other half of a double click.
        PanelHandler.Current!.SaveProjectAs();
        visitor.Stay(0.3);
        visitor.Press(Key.Escape);
        visitor.Until(() => Shown.Any(card => card.Title == "Kopyalanan (2)"));
        // The copy is called Kopyalanan (2). The prefix with the bracket leaves out the project it
        // was made from, so a further copy from the second call would be noticed.
        Assert.Single(Shown, card => card.Title.StartsWith("Kopyalanan (", StringComparison.Ordinal));
    }

    [Fact]
    public void Impatience_makes_nothing_twice()
    {
        using var visitor = Enter();
        // Messages that have stood there for long give way to the next one.
        visitor.Frames(400);
        // With the answer held back, the second and third Enter arrive while the first request is
        // still under way, which is when a duplicate could be made.
        demo.Server.Faults.Add(new Fault("/Add", FaultKind.Late));
        visitor.Click("Yeni proje oluştur");
        Login.CustomerMailInputField.Text = "sabirsiz@kara.example";
        PanelHandler.Current!.ProjectName.Text = "Bir kez";
        // Enter acts on the form whose input has the focus, so the focus is set by hand before the
        // keys are pressed.
        visitor.Ui.Focus = PanelHandler.Current.ProjectName.Object;
        for (var i = 0; i < 3; i++)
            visitor.Press(Key.Enter);
        visitor.LetAnswersCome();
        visitor.Until(() => visitor.Sees("Henüz oda yok"));
        visitor.Click("Oda ekle");
        visitor.Find<Dropdown>("NewRoomTypeCombobox").Value = 4;
        visitor.Ui.Focus = PanelHandler.Current.NewRoom.Description.Object;
        // The room is tried in the same way, so its request has to be held as well.
        demo.Server.Faults.Add(new Fault("/Add", FaultKind.Late));
        for (var i = 0; i < 3; i++)
            visitor.Press(Key.Enter);
        visitor.LetAnswersCome();
        visitor.Until(() => visitor.Sees("Bu odada henüz tasarım yok"));
        // Three presses have made one room, and the list below shows that they have made one
        // project.
        Assert.Single(Repository.Current.SelectedProject!.CustomerRooms);
        PanelHandler.Current.BackToProjects();
        visitor.Until(() => Shown.Any());
        Assert.Single(Shown, card => card.Title == "Bir kez");
    }

    /// <summary>
    /// In both cases the server has done its work but the app gets no usable answer. The next try
    /// must find what was made and not make it again.
    /// </summary>
    [Theory]
    [InlineData(FaultKind.Unheard)]
    [InlineData(FaultKind.BreaksOff)]
    public void What_the_server_has_made_without_being_heard_is_taken_by_the_next_try(FaultKind kind)
    {
        using var visitor = Enter();
        var name = $"Duyulmayan {kind}";
        // The first press meets the fault and ends with the message about the connection; the
        // second must reach the state in done. The message begins with a capital or stands within
        // a sentence, so both spellings are accepted.
        void TryTwice(string call, Action press, Func<bool> done)
        {
            demo.Server.Faults.Add(new Fault(call, kind, Once: true));
            press();
            visitor.Until(() => visitor.Sees("bağlantınızı kontrol edip") || visitor.Sees("Bağlantınızı kontrol edip"));
            demo.Server.Faults.Clear();
            // The message is closed before the second press, so that it does not lie over the page
            // or count as a new one.
            Login.LoadingAndError.Close();
            press();
            visitor.Until(done);
        }
        visitor.Click("Yeni proje oluştur");
        Login.CustomerMailInputField.Text = $"{kind}@kara.example";
        PanelHandler.Current!.ProjectName.Text = name;
        TryTwice("AddQuick", () => visitor.Click("Projeyi oluştur"), () => visitor.Sees("Henüz oda yok"));
        visitor.Click("Oda ekle");
        visitor.Find<Dropdown>("NewRoomTypeCombobox").Value = 4;
        TryTwice("AddRoom", PanelHandler.Current.RoomCreate, () => visitor.Sees("Bu odada henüz tasarım yok"));
        TryTwice("AddRoomDesign", PanelHandler.Current.RoomDesignCreate, () => visitor.World.SceneName == SceneNames.Designer);
        Leave(visitor);
        OpenProjects(visitor);
        // One project in the list, and below one room with one design on the server: each second
        // try has taken up what the first had made.
        Assert.Single(Shown, card => card.Title == name);
        var stored = QVSConnectionPool.Client.Get(QVS_URL.GET_PROJECT_BY_ID, $"?Id={Repository.Current.SelectedProject!.Id}");
        visitor.Until(() => stored.Done);
        Assert.Single(Assert.Single(stored.Result<Project>()!.CustomerRooms!).RoomDesigns!);
    }

    [Fact]
    public void A_room_that_was_refused_is_not_taken_for_another_one_of_its_name()
    {
        using var visitor = Enter();
        visitor.Click("Yeni proje oluştur");
        FillProjectForm(visitor, "Reddedilen");
        visitor.Until(() => visitor.Sees("Henüz oda yok"));
        var session = Repository.Current;
        // Goes through RoomRepository without the form and returns the new room, or null when the
        // server has refused.
        CustomerRoomDTO? Add()
        {
            var adding = session.Run(session.Need<RoomRepository>().AddNewRoom(5, "Mutfak"));
            visitor.Until(() => adding.Done);
            return adding.Result!.Record;
        }
        // A refusal is an answer: nothing was stored, so the next try has nothing to take up. That
        // is the difference from a request that was not heard.
        demo.Server.Faults.Add(new Fault("AddRoom", FaultKind.Fails, Once: true));
        Assert.Null(Add());
        // This request goes past RoomRepository, as if someone else had made a room of the same
        // type and name in the meantime.
        var theirs = QVSConnectionPool.GenerateJsonRequest(
            QVS_URL.baseURL + QVS_URL.ADD_ROOM,
            new AddRoomViewModel
            {
                ProjectId = session.SelectedProject!.Id,
                RoomTypeId = 5,
                Description = "Mutfak",
            }.ToJSON()
        );
        visitor.Until(() => theirs.Done);
        // Taking the other room for the result of the refused try would put two users into one
        // room, so the numbers must differ.
        Assert.NotEqual(theirs.Result<CustomerRoomDTO>()!.Id, Add()!.Id);
    }

    [Fact]
    public void Nobody_gets_a_project_for_a_mistyped_address_without_a_question()
    {
        using var visitor = Enter();
        visitor.Click("Yeni proje oluştur");
        // This address already belongs to a customer, so the app has to ask before it gives him a
        // project.
        Login.CustomerMailInputField.Text = "mert@venmora.example";
        PanelHandler.Current!.ProjectName.Text = "Gizli Villa";
        // Also when the first try has had no answer.
        demo.Server.Faults.Add(new Fault("", FaultKind.Unheard));
        visitor.Click("Projeyi oluştur");
        visitor.Until(() => visitor.Sees("Bağlantınızı kontrol edip"));
        demo.Server.Faults.Clear();
        Login.LoadingAndError.Close();
        visitor.Click("Projeyi oluştur");
        visitor.Until(() => visitor.Sees("zaten kayıtlı"));
        // Going back to correct the address keeps what was typed, and sending it unchanged brings
        // the question again. The project is made after the user has confirmed it.
        visitor.Click("Düzelt");
        Assert.Equal("Gizli Villa", PanelHandler.Current.ProjectName.Text);
        visitor.Click("Projeyi oluştur");
        visitor.Until(() => visitor.Sees("zaten kayıtlı"));
        visitor.Click("Projeyi kaydet");
        visitor.Until(() => visitor.Sees("Henüz oda yok"));
    }

    [Fact]
    public void Several_rooms_go_at_once_and_leave_what_the_user_does_meanwhile()
    {
        using var visitor = Enter();
        visitor.Click("Yeni proje oluştur");
        FillProjectForm(visitor, "Üç oda");
        visitor.Until(() => visitor.Sees("Henüz oda yok"));
        var rooms = PanelHandler.Current!.RoomCards.rootTransformForDetach.Children;
        string[] names = ["Bir", "İki", "Üç", "Dört", "Beş"];
        // One room is finished before the next is begun, which fixes their order for the checks by
        // position below.
        foreach (var name in names)
        {
            var adding = Repository.Current.Run(Repository.Current.Need<RoomRepository>().AddNewRoom(5, name));
            visitor.Until(() => adding.Done);
        }
        Login.RefreshRooms();
        visitor.Until(() => rooms.Count == names.Length);
        string[] Titles() => [.. rooms.Select(room => room.Need<RoomCard>().Title)];
        // Two rooms go with one question, and the other three keep their order.
        PanelHandler.Current.AskAndRemove([rooms[0].Need<RoomCard>(), rooms[1].Need<RoomCard>()]);
        visitor.Click("Sil");
        visitor.Until(() => rooms.Count == 3);
        Assert.Equal(names[2..], Titles());

        // Before a room is deleted its designs are asked for. Holding that answer stops the
        // removal halfway, and UntilHeld makes sure that the request has reached this point.
        void BeginRemoval()
        {
            demo.Server.Faults.Add(new Fault("GetRoomDesignList", FaultKind.Late));
            PanelHandler.Current!.RemoveSelectedItem(rooms[0].Need<RoomCard>());
            visitor.UntilHeld();
        }
        // Üç is on its way out while Beş is selected and the question about it is open. When the
        // answer comes the cards are made anew, and Beş has to be selected still.
        BeginRemoval();
        rooms[2].Need<RoomCard>().Selector.IsCardSelected = true;
        PanelHandler.Current.RoomDelete();
        visitor.LetAnswersCome();
        visitor.Until(() => rooms.Count == 2);
        Assert.Equal("Beş", Assert.Single(PanelHandler.Current.RoomCards.Selected).Title);
        // The question was asked about a card that has been made anew since.
        visitor.Ui.Click(visitor.Ui.Overlay.All<Text>().Last(text => text.Content == "Sil").Object);
        visitor.Until(() => rooms.Count == 1);
        Assert.Equal(["Dört"], Titles());

        // The user leaves the project while its last room is being deleted, and goes on to the
        // proposals. The late answer must not bring the projects back over that page.
        BeginRemoval();
        PanelHandler.Current.BackToProjects();
        visitor.Until(() => Shown.Any());
        visitor.Click("Teklifler");
        visitor.Until(() => Login.ProposalList.Count > 0);
        visitor.LetAnswersCome();
        visitor.UntilAnswered();
        Assert.True(!Login.Projects && Login.ProposalList.Count > 0 && !Shown.Any());
    }

    [Fact]
    public void Rooms_that_arrive_late_stay_off_the_page_that_is_open_by_then()
    {
        using var visitor = Enter();
        OpenProjects(visitor);
        // The rooms are still under way when the user goes back to the list. Their arrival must
        // neither open the project's page nor hide the cards.
        demo.Server.Faults.Add(new Fault("Detail/Id", FaultKind.Late));
        visitor.Click("Demirtaş Evi");
        visitor.UntilHeld();
        PanelHandler.Current!.BackToProjects();
        visitor.LetAnswersCome();
        Assert.False(visitor.Sees("Yeni tasarım"));
        Assert.True(Shown.Any());
    }

    /// <summary>
    /// A room is deleted when the server says that it has no designs. An answer that cannot be read
    /// is no such permission, so the room stays then too, with a different message.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_room_with_designs_stays_with_its_walls_and_the_message_says_why(bool nonsense)
    {
        using var visitor = Enter();
        OpenProjects(visitor);
        visitor.Click("Demirtaş Evi");
        visitor.Until(() => visitor.Sees("Giyinme odası"));
        var (rooms, session) = (PanelHandler.Current!.RoomCards.rootTransformForDetach.Children, Repository.Current);
        if (nonsense)
            demo.Server.Faults.Add(new Fault("GetRoomDesignList", FaultKind.Nonsense));
        PanelHandler.Current.AskAndRemove([rooms[0].Need<RoomCard>()]);
        visitor.Click("Sil");
        visitor.Until(() => visitor.Sees(nonsense ? "Silinemedi. Bağlantınızı kontrol edip" : "tasarımı olan oda silinemez"));
        Assert.Equal(3, rooms.Count);
        // The project is read from the server again, because walls that were lost on the way to
        // the refusal would not show on the cards.
        var reading = session.Run(new ProjectRequest(session.SelectedProject!.Id).Read());
        visitor.Until(() => reading.Done);
        Assert.All(reading.Result!.CustomerRooms!, room => Assert.NotEmpty(room.CustomerRoomWalls!));
    }

    /// <summary>
    /// A customer is asked for less: there is no field for a phone number, and typing goes straight
    /// into the project's name. The project gets a room and a design by itself and opens in the
    /// designer.
    /// </summary>
    [Fact]
    public void A_customer_makes_a_project_and_stands_in_its_room_at_once()
    {
        using var visitor = Enter(asCustomer: true);
        visitor.Click("Yeni proje oluştur");
        Assert.False(visitor.Sees("Telefon"));
        visitor.Type("Yazlık");
        visitor.Click("Projeyi oluştur");
        visitor.Until(() => visitor.World.SceneName == "Non_AR_Venmora");
        Assert.Equal(
            (1, "Salon", "DefaultDesign"),
            (
                Repository.Current.SelectedRoom!.RoomTypeId,
                Repository.Current.SelectedRoom.Description,
                Repository.Current.SelectedDesign!.Title
            )
        );

        Leave(visitor);
        OpenProjects(visitor);
        visitor.Click("Yazlık");
        visitor.Until(() => visitor.Sees("Salon"));
        // For a customer the click on the room is enough, while others still have to click Devam
        // et.
        visitor.Click("Salon");
        visitor.Until(() => visitor.World.SceneName == "Non_AR_Venmora");
    }

    [Fact]
    public void A_customer_deletes_a_room_that_he_has_drawn_and_nothing_that_was_made_for_him()
    {
        using var visitor = Enter(asCustomer: true);
        visitor.Click("Yeni proje oluştur");
        visitor.Type("Yanlışlıkla");
        visitor.Click("Projeyi oluştur");
        visitor.Until(() => visitor.World.SceneName == "Non_AR_Venmora");
        // The walls go into a copy, so the room in the session is not changed by the test itself.
        // Three points, 4000 and 3000 apart along the two axes, make it a room that has been
        // drawn.
        var drawn = Repository.Current.SelectedRoom!.Twin();
        drawn.CustomerRoomWalls = [new(), new() { PositionX = 4000 }, new() { PositionX = 4000, PositionZ = 3000 }];
        var drawing = QVSConnectionPool.GenerateJsonRequest(QVS_URL.baseURL + QVS_URL.UpdateWalls, drawn.ToJSON());
        visitor.Until(() => drawing.Done);
        Leave(visitor);
        OpenProjects(visitor);
        // A project that was made for the customer carries a reason for being kept, and its card
        // has the button Kept in place of Remove.
        var given = Shown.First(card => card.KeptBecause is not null).Object;
        Assert.Equal((true, false), (Has(given, "Kept"), Has(given, "Remove")));

        visitor.Click("Yanlışlıkla");
        visitor.Until(() => visitor.Sees("Salon"));
        var rooms = PanelHandler.Current!.RoomCards.rootTransformForDetach.Children;
        Assert.True(Has(rooms[0], "Remove"));
        // A customer's rooms are shown as RoomTile and not as RoomCard, so the removal is asked
        // for with that type.
        PanelHandler.Current.AskAndRemove([rooms[0].Need<RoomTile>()]);
        visitor.Click("Sil");
        visitor.Until(() => rooms.Count == 0);

        // Hidden buttons count as well, since the test asks whether a card has the button and not
        // whether it can be seen now.
        static bool Has(SceneObject card, string button) => card.All<Button>(hiddenToo: true).Any(own => own.Object.Name == button);
    }

    [Fact]
    public void Who_goes_into_a_room_that_is_being_deleted_can_still_save_what_he_makes_there()
    {
        using var visitor = Enter(asCustomer: true);
        visitor.Click("Yeni proje oluştur");
        visitor.Type("Silinirken girilen");
        visitor.Click("Projeyi oluştur");
        visitor.Until(() => visitor.World.SceneName == "Non_AR_Venmora");
        Leave(visitor);
        OpenProjects(visitor);
        visitor.Click("Silinirken girilen");
        visitor.Until(() => visitor.Sees("Salon"));
        var rooms = PanelHandler.Current!.RoomCards.rootTransformForDetach.Children;
        // Here the deletion itself is held, not the question about designs before it, so the
        // removal is past its checks when the user enters the room.
        demo.Server.Faults.Add(new Fault(QVS_URL.DeleteCustomerRoom + "/", FaultKind.Late));
        PanelHandler.Current.RemoveSelectedItem(rooms[0].Need<RoomTile>());
        visitor.UntilHeld();
        visitor.Click("Salon");
        visitor.Until(() => visitor.World.SceneName == "Non_AR_Venmora");
        visitor.LetAnswersCome();
        // The removal runs on as an errand while the designer is open. Once it has ended, the room
        // must still be selected, or there would be nothing to save into.
        visitor.Until(() => !visitor.World.Find<Errands>("Errands")!.Any);
        Assert.Equal("Salon", Repository.Current.SelectedRoom?.Description);
        Leave(visitor);
        // Back on the project's page the room's tile disappears after all.
        visitor.Until(() => rooms.Count == 0);
    }

    /// <summary>
    /// Each row names a part of the request's path, the kind of failure and the message that the
    /// user should read.
    /// </summary>
    public static readonly TheoryData<string, FaultKind, string> Troubles = new()
    {
        { "ListSummary", FaultKind.Fails, "Projeler listelenirken hata oluştu" },
        { "ListSummary", FaultKind.Nonsense, "Projeler listelenirken hata oluştu" },
        { "Detail/Id", FaultKind.Fails, "Odalar yüklenemedi" },
        { "Detail/Id", FaultKind.Nonsense, "Odalar yüklenemedi" },
        { "AddRoom", FaultKind.Fails, "Oda eklenemedi" },
        { "AddRoomDesign", FaultKind.Nonsense, "Tasarım oluşturulamadı" },
    };

    /// <summary>
    /// Posts the project directly, past the form, so that the test starts from the list with a
    /// project that has no rooms.
    /// </summary>
    static void AddProject(Visitor visitor, string name)
    {
        var request = QVSConnectionPool.Client.PostJson(
            QVS_URL.ADD_QUICK_PROJECT,
            new AddQuickProject { ProjectName = name, CustomerMail = "deniz@kara.example" }.ToJSON()
        );
        visitor.Until(() => request.Done);
    }

    /// <summary>The same road as above: wherever the server fails, the user is told, and goes on from there when it is back.</summary>
    [Theory]
    [MemberData(nameof(Troubles))]
    public void The_road_goes_on_where_the_server_has_failed(string path, FaultKind kind, string message)
    {
        using var visitor = Enter();
        var name = $"{path} {kind}";
        AddProject(visitor, name);
        // "AddRoom" would mean designs as well.
        demo.Server.Faults.Add(new Fault(path == "AddRoom" ? "/AddRoom" : path, kind));
        // A failure brings the server's own reason, while an unreadable answer brings the hint
        // about the connection; neither may show the other's words. The fault is cleared here, so
        // the retry that follows can succeed.
        void Trouble()
        {
            visitor.Until(() => visitor.Sees(message));
            // A server that answers says why.
            Assert.Equal(kind == FaultKind.Fails, visitor.Sees("This failure was asked for."));
            Assert.Equal(kind == FaultKind.Nonsense, visitor.Sees("Bağlantınızı kontrol edip yeniden deneyin."));
            demo.Server.Faults.Clear();
        }

        visitor.Click("Projelerim");
        if (path == "ListSummary")
        {
            Trouble();
            visitor.Click("Yeniden dene");
        }
        visitor.Until(() => Shown.Any(card => card.Title == name));
        visitor.Click(name);
        if (path == "Detail/Id")
        {
            Trouble();
            visitor.Click("Yeniden dene");
        }
        visitor.Until(() => visitor.Sees("Henüz oda yok"));
        AddRoom(visitor);
        if (path == "AddRoom")
        {
            Trouble();
            visitor.Click("Tamam");
            // The form has kept the room's name through the failure, so the user can send it again
            // without typing.
            Assert.Equal("Mutfak", visitor.Find<TextInput>("AddNewRoomDescription").Text);
            PanelHandler.Current!.RoomCreate();
        }
        visitor.Until(() => visitor.Sees("Bu odada henüz tasarım yok"));

        visitor.Click("Tasarıma başla");
        if (path == "AddRoomDesign")
        {
            Trouble();
            visitor.Click("Tamam");
            visitor.Click("Tasarıma başla");
        }
        visitor.Until(() => visitor.World.SceneName == "Non_AR_Venmora");
        Assert.Equal((name, "Mutfak"), (Repository.Current.SelectedProject!.ProjectName, Repository.Current.SelectedRoom!.Description));
    }

    [Fact]
    public void Without_a_connection_the_projects_of_the_device_open()
    {
        using var visitor = Enter();
        CustomerRoomDTO room = new()
        {
            Id = 5,
            Description = "Salon",
            RoomDesigns = [new() { Title = "01" }],
        };
        new LocalProjects(
            [new() { Id = 4, ProjectName = "Yedek" }],
            [
                new()
                {
                    Id = 4,
                    ProjectName = "Yedek",
                    CustomerRooms = { room },
                },
            ],
            [new()],
            [new()]
        ).Write(Repository.Current.LocalProjectPath);
        // Without a connection the list of the server is not waited for: the same click leads to
        // the projects of this device, and the home shows them too.
        Reachability.Offline = true;
        visitor.Click("Projelerim");
        visitor.Until(() => Shown.Any());
        Assert.Equal("Yedek", Assert.Single(Shown).Title);
        visitor.Click("Ana sayfa");
        visitor.Until(() => visitor.Sees("Bu cihazdaki projeler") && visitor.Sees("Yedek"));

        // Back at the list, the server's projects are there again.
        Reachability.Offline = false;
        visitor.Click("Projelerim");
        visitor.Until(() => Shown.Any(card => card.Title == "Demirtaş Evi"));
        // The switch to local projects came from the lost connection and not from the user, so it
        // must not last once the server is back.
        Assert.DoesNotContain(Shown, card => card.Local);

        Login.SwitchOnlineLocalProjects(true);
        visitor.Frames(2);
        // The click on the project is enough here, unlike in OpenKept, where a room is chosen
        // next. The designer gets the one room with its one design.
        visitor.Click("Yedek");
        visitor.Until(() => visitor.World.SceneName == "Non_AR_Venmora");
        Assert.Equal(
            (true, "Salon", "01"),
            (Repository.Current.localProject, Repository.Current.SelectedRoom!.Description, Repository.Current.SelectedDesign!.Title)
        );
    }

    [Fact]
    public void What_only_the_server_can_make_is_offered_while_there_is_a_connection()
    {
        using var visitor = Enter();
        OpenProjects(visitor);
        visitor.Click("Demirtaş Evi");
        visitor.Until(() => visitor.Sees("Yeni tasarım"));
        // These three need the server. They are first seen with a connection, so that their
        // absence afterwards means something, while the rooms already loaded stay on screen.
        string[] made = ["Oda", "Yeni tasarım", "Farklı kaydet"];
        Assert.Equal(made.Length, visitor.Words.Intersect(made).Count());
        Reachability.Offline = true;
        visitor.Frames(2);
        Assert.Empty(visitor.Words.Intersect(made));
        Assert.Contains("Mutfak", visitor.Words);
    }

    [Fact]
    public void A_project_that_cannot_be_opened_leaves_the_user_where_he_was()
    {
        using var visitor = Enter();
        OpenProjects(visitor);
        // Opening a project needs both requests, and each one fails in turn while the other works.
        // Whichever it is, the loading sign must go and the list must be there again.
        foreach (var path in (string[])["Detail/Id", "AdressDetail"])
        {
            demo.Server.Faults.Add(new Fault(path, FaultKind.Fails));
            PanelHandler.Current!.Need<ProjectOperationScript>().OpenProjectDelay(Shown.First().Project);
            visitor.Until(() => visitor.Sees("Proje açılamadı"));
            visitor.Click("Tamam");
            Assert.True(Shown.Any() && !visitor.Sees("Proje Yükleniyor"));
            demo.Server.Faults.Clear();
        }
    }

    [Fact]
    public void A_list_that_does_not_come_can_be_asked_for_again()
    {
        using var visitor = Enter();
        // The answer is delayed far beyond the 600 frames below, so the message about a slow
        // server has to come while the request is still open.
        demo.Server.Faults.Add(new Fault("/ListSummary", FaultKind.Late, Delay: TimeSpan.FromMinutes(5)));
        PanelHandler.Current!.OpenProjectPanel();
        visitor.Frames(60 * 10);
        Assert.True(visitor.Sees("Sunucu geç yanıt veriyor"));
        // Without the fault the new request is answered at once, and its list must also take the
        // old message away.
        demo.Server.Faults.Clear();
        visitor.Click("Yeniden dene");
        visitor.Until(() => visitor.Sees("Demirtaş Evi"));
        Assert.False(visitor.Sees("Sunucu geç yanıt veriyor"));
    }

    [Fact]
    public void A_wait_after_coming_back_from_a_design_does_not_count_the_time_in_there()
    {
        using var visitor = Enter();
        var overlay = PanelHandler.Current!.Need<LoginScript>().LoadingAndError;
        overlay.ShowLoading("Tasarım hazırlanıyor…", "Preparing the design…");
        visitor.World.OpenScene(SceneNames.Designer);
        // The loading sign is left open on purpose while 480 frames pass in the designer.
        visitor.Frames(60 * 8);
        visitor.World.OpenScene(QVSLoginScene.Name);
        visitor.Frames(1);
        overlay.DeActiveAll();
        overlay.ShowLoading("Odalar Yükleniyor..", "Loading rooms..");
        // The sign fades in after a moment of waiting. At zero it has begun anew; if the time in
        // the designer had counted, it would be visible at once.
        Assert.Equal(0, overlay.Loading.Rect.Opacity);
    }

    [Fact]
    public void Projects_on_this_device_that_cannot_be_read_are_named()
    {
        using var visitor = Enter();
        var path = DataFolder.Current.File("ProjectDetails.txt");
        // The text breaks off in the middle of its JSON, so reading fails. The message has to name
        // the file, and once that is deleted the retry finds an empty list and no error.
        File.WriteAllText(path, "[{");
        OpenProjects(visitor);
        PanelHandler.Current!.Need<LoginScript>().SwitchOnlineLocalProjects(true);
        visitor.Frames(1);
        Assert.True(visitor.Sees(path));
        File.Delete(path);
        visitor.Click("Yeniden dene");
        visitor.Until(() => visitor.Sees("Bu cihazda proje yok"));
    }

    [Fact]
    public void A_late_answer_does_not_fill_another_projects_page()
    {
        using var visitor = Enter();
        OpenProjects(visitor);
        var late = Shown.First(card => card.Title == "Demirtaş Evi").Project;
        var other = Shown.First(card => card.Title == "Aksoy Yatak Odası").Project;
        // The fault works once, so the first project's rooms are held while those of the second
        // arrive normally.
        demo.Server.Faults.Add(new Fault("Detail/Id", FaultKind.Late, Once: true));
        PanelHandler.Current!.ShowProject(late);
        visitor.UntilHeld();
        PanelHandler.Current.ShowProject(other);
        visitor.Until(() => visitor.Sees("1 tasarım"));
        visitor.LetAnswersCome();
        // The second project has one room and the first has three. A single card therefore shows
        // that the late answer was dropped and not added or put in its place.
        Assert.Single(PanelHandler.Current.RoomCards.rootTransformForDetach.Children);
    }

    [Fact]
    public void Everybodys_projects_are_listed_also_without_their_summaries()
    {
        using var visitor = Enter();
        OpenProjects(visitor);
        // Kept for the comparison below: the list of everybody's projects must not replace the
        // user's own in the session.
        var own = Repository.Current.Projects;
        demo.Server.Faults.Add(new Fault("ListSummary", FaultKind.Fails));
        visitor.Click("Tüm projeler");
        visitor.Until(() => visitor.Sees("Müşteri bilgileri yüklenemedi"));
        // Without summaries the titles are still there and can be searched, but the customer's
        // name is missing.
        PanelHandler.Current!.AllProjectsSearch.Text = "demirtaş evi";
        visitor.Frames(1);
        Assert.True(visitor.Sees("Demirtaş Evi") && !visitor.Sees("Ayşe Demirtaş"));
        Assert.Same(own, Repository.Current.Projects);

        demo.Server.Faults.Clear();
        PanelHandler.Current.OpenAllProjectsPanel();
        visitor.Until(() => visitor.Sees("Ayşe Demirtaş"));
        // A part of the number is enough, with or without the spaces between its groups.
        foreach (var typed in (string[])["0532 000 14", "053200014"])
        {
            PanelHandler.Current.AllProjectsSearch.Text = typed;
            visitor.Frames(1);
            Assert.True(visitor.Sees("Demirtaş Evi") && !visitor.Sees("Aksoy Yatak Odası"));
        }

        // Whoever opens one of them finds the list again as it was.
        visitor.Click("Demirtaş Evi");
        visitor.Until(() => visitor.Sees("Giyinme odası"));
        visitor.Click("Tüm projeler");
        // The last search is still in effect: the phone number is shown, and the project that did
        // not match stays hidden.
        Assert.True(visitor.Sees("0532 000 14 27") && !visitor.Sees("Aksoy Yatak Odası"));
    }
}
