/*
 * Drives the way from a furnished room to a stored offer through the user interface, against a
 * demo server that the class shares. A test creates a Furnisher, places articles, opens the offer,
 * fills in the customer form and presses its button, then compares the offer, the session and what
 * the server returns. Faults put on the server make requests fail or hold their answers back,
 * which shows what a retry, a cancel or a lost connection leaves behind. Work advances while the
 * visitor runs frames or waits in Until, so a result may be checked only after the matching wait.
 * OfferSystem.instance is read after the Furnisher has been created.
 */
using Engine;
using LocalServer.Http;
using Venmora.Backend;
using Venmora.Designer;
using Venmora.Offers;
using Venmora.Products;
using Venmora.Shell;
using Venmora.Tests.Workspace;
using static Venmora.Tests.Designer.FurnishingTests;

namespace Venmora.Tests.Offers;

/// <summary>A design that belongs to nobody yet becomes a project and an offer in one go.</summary>
public sealed class ProjectOfferTests(DemoServer demo) : IClassFixture<DemoServer>
{
    /// <summary>
    /// Sends the tests' own queries past the user interface. Until has to keep the visitor running
    /// while the request is under way, since Result is read straight after it.
    /// </summary>
    static T Ask<T>(Visitor visitor, HttpRequest request)
        where T : class
    {
        visitor.Until(() => request.Done);
        return request.Result<T>()!;
    }

    static void Fill(Visitor visitor, params ReadOnlySpan<(string Field, string Text)> fields)
    {
        // The order of the pairs matters: typing another customer's name and mail address can
        // empty the project title, so the title comes last.
        foreach (var (field, text) in fields)
            visitor.Find<TextInput>(field).Text = text;
    }

    /// <summary>
    /// Finds the button by its object name, not its caption. Two frames let the click take effect
    /// but do not wait for the server; the caller has to wait for the outcome.
    /// </summary>
    static void Press(Visitor visitor)
    {
        visitor.Ui.Click(visitor.Find<Button>("NewCustomerButton").Object);
        visitor.Frames(2);
    }

    /// <summary>
    /// Lets the steps of saving fail one after another, from looking up the customer to adding the
    /// offer. A retry has to go on from what the server already holds; starting over would leave a
    /// second project, room, design or offer, which the Single checks at the end would find.
    /// </summary>
    [Fact]
    public void Whatever_fails_on_the_way_nothing_is_made_twice()
    {
        using var user = new Furnisher(demo);
        var (visitor, offer) = (user.Visitor, OfferSystem.instance!);
        // With no name of its own, the room is expected to end up under the customer's first name,
        // as is the design's title.
        user.Session.SelectedRoom!.Description = null;
        user.Place(Article.Sofa, 0, 0);
        user.Touch.DeselectObject();
        visitor.Frames(2);
        visitor.Click("Teklif");
        visitor.Until(() => offer.Lines.Any());
        visitor.Click("Teklifi kaydet");
        Fill(
            visitor,
            ("Firstname", "Derya"),
            ("Lastname", "Tunç"),
            ("MailAddress", "derya@tunc.example"),
            ("AssignedProjectTitle", "Tunç Evi")
        );
        // The first five faults strike before the design is completely stored, so they share this
        // message. From ProposalByCustomer on, the design is on the server and the message speaks
        // of the offer alone.
        const string onDevice = "Tasarım sunucuya ulaşmadı, bu cihazda duruyor.";
        foreach (
            var (path, told) in ((string, string)[])
                [
                    ("FindByEmail", onDevice),
                    ("AddQuick", onDevice),
                    ("AddRoom", onDevice),
                    ("AddRoomDesign", onDevice),
                    ("UpdateRoomDesign", onDevice),
                    ("ProposalByCustomer", "Teklif kaydedilmedi."),
                ]
        )
        {
            demo.Server.Faults.Add(new Fault(path, FaultKind.Fails, 503));
            Press(visitor);
            // Waiting for the message instead could end at once, because the previous round may
            // have left the same text on screen. The button is free again when the attempt is
            // over.
            visitor.Until(() => !visitor.Find<Button>("NewCustomerButton").Busy);
            Assert.True(visitor.Sees(told), $"{path}: {string.Join(" | ", visitor.Words)}");
            // The row must survive the failed attempt, and the offer must not pass for saved.
            Assert.Equal((1, false), (offer.Lines.Count(), offer.IsSaved));
            // Clearing here lets the next attempt get through this step and fail at the following
            // one.
            demo.Server.Faults.Clear();
        }
        // The last request has its own message and its own retry button, so the form is not
        // pressed again afterwards.
        demo.Server.Faults.Add(new Fault("Proposal/add", FaultKind.Fails, 503));
        Press(visitor);
        visitor.Until(() => visitor.Sees("Teklif oluşturulamadı. Satırlar duruyor."));
        demo.Server.Faults.Clear();
        visitor.Click("Yeniden dene");
        visitor.Until(() => offer.IsSaved);

        // The list may hold other customers' projects, so it is narrowed down by the mail address
        // used in this test.
        var projects = Ask<List<ProjectSummary>>(visitor, QVSConnectionPool.Client.Get(QVS_URL.PROJECT_LIST_DETAIL))
            .Where(project => project.CustomerMail == "derya@tunc.example")
            .ToList();
        Assert.Equal("Tunç Evi", Assert.Single(projects).ProjectName);
        var room = Assert.Single(
            Ask<Project>(visitor, QVSConnectionPool.Client.Get(QVS_URL.GET_PROJECT_BY_ID, $"?Id={projects[0].Id}")).CustomerRooms!
        );
        var design = Assert.Single(room.RoomDesigns!);
        Assert.Equal(Article.Sofa, Assert.Single(design.CustomerRoomProducts!).ProductCode);
        Assert.Equal(("Derya", "Derya", "Tasarim"), (room.Description, design.Title, design.Description));
        // The one proposal of this customer carries the price of the sofa; a second one from an
        // earlier attempt would make Single fail.
        Assert.Equal(
            48900,
            Assert
                .Single(
                    Ask<List<ProposalShortList>>(
                        visitor,
                        QVSConnectionPool.Client.Get(QVS_URL.GET_PROPOSALLIST, $"?id={offer.Customer!.Id}")
                    )
                )
                .TotalSalesPrice
        );
    }

    /// <summary>
    /// Edits and stores an offer, then checks two things: the design's next offer shows none of
    /// those edits, and the stored offer returns with all of its rows and its total.
    /// </summary>
    [Fact]
    public void The_next_offer_of_a_design_begins_anew_and_the_stored_one_opens_as_it_was()
    {
        using var user = new Furnisher(demo);
        var (visitor, offer) = (user.Visitor, OfferSystem.instance!);
        user.Place(Article.Sofa, 0, 0);
        user.Place(Article.Pouf, -2, 1);
        user.Session.BeginProject("Ak Evi", "Ela Ak", "", "ela@ak.example", "");
        user.Touch.DeselectObject();
        visitor.Click("Kaydet");
        // The design has to be stored before its offer is opened, so the save is waited for here.
        visitor.Until(() => !user.Session.IsSaving);
        (string, int, decimal?, decimal)[] Shown() =>
            [.. offer.Lines.Select(line => (line.Code, line.Quantity, line.Price, line.Discount))];
        (string, int, decimal?, decimal)[] Offered()
        {
            visitor.Click("Teklif");
            visitor.Until(() => offer.Lines.Any());
            return Shown();
        }
        // The tuple is evaluated from left to right: Offered opens the offer first, and the total
        // is read afterwards, before the edits below.
        var (design, whole) = (Offered(), offer.discountedSalePrice);
        // The pouf's price is compared with itself, so for that row only the code, the quantity
        // and the discount are really checked.
        Assert.Equal([(Article.Sofa, 1, 48900m, 0m), (Article.Pouf, 1, design[1].Item3, 0)], design);
        // These edits bring the sofa row to 48000 × 3 less 10 percent, which is 129600. The pouf
        // goes, and 5 percent is set on the whole offer.
        offer.ChangeObjectPrice(offer.Lines.First(), "48000");
        offer.ChangeObjectDiscount(offer.Lines.First(), "10");
        offer.ChangeObjectCount(offer.Lines.First(), "3");
        offer.Remove([offer.Lines.Last()]);
        offer.TakeDiscount("5");
        visitor.Find<TextInput>("SearchField").Text = "kanepe";
        visitor.Until(() => visitor.Sees("bulundu"));
        // The sofa standing in the room can bear the same product name, so the object name
        // FoundObject picks the search result.
        visitor.Ui.Click(
            visitor
                .World.All<ObjectProperties>()
                .First(found => found.objeninIsmi == "Üçlü kanepe" && found.Object.Name == "FoundObject")
                .Object
        );
        visitor.Frames(1);
        // The same article is added as a row of its own with quantity 1 and the list price; it
        // does not raise the quantity of the edited row.
        visitor.Click("Teklife ekle");
        visitor.Click("Teklifi kaydet");
        visitor.Until(() => offer.IsSaved);
        // The number, rows and total are kept now, because closing the panel and opening the next
        // offer replaces them.
        var (stored, rows, paid) = (offer.ProposalID, Shown(), offer.discountedSalePrice);
        Assert.Equal([(Article.Sofa, 3, 48000, 10), (Article.Sofa, 1, 48900, 0)], rows);
        // The description joins project and room with " · ". Taking the first entry relies on the
        // new offer heading the list.
        Assert.Equal(
            "Ak Evi · Salon",
            Ask<List<ProposalShortList>>(visitor, QVSConnectionPool.Client.Get(QVS_URL.GET_MYPROPOSALLIST))[0].Description
        );

        offer.CloseOfferPanel();
        visitor.Frames(2);
        // The pouf is back, the sofa is single again at 48900, and the total has lost the 5
        // percent.
        Assert.Equal(design, Offered());
        Assert.Equal(whole, offer.discountedSalePrice);

        // The stored offer is opened while the design's fresh one is on screen, so its rows must
        // replace those and not join them.
        var opening = offer.Run(offer.AddProposal(stored));
        visitor.Until(() => opening.Done);
        Assert.Equal(rows, Shown());
        Assert.Equal((paid, "Ela Ak"), (offer.discountedSalePrice, offer.Customer!.FullName));
    }

    /// <summary>
    /// Takes the offer three times: before a new plan is begun, while it is being drawn, and after
    /// the return to the old room. Rows are sorted before comparing, so their order on screen does
    /// not matter here.
    /// </summary>
    [Fact]
    public void What_hung_on_the_old_walls_is_offered_while_a_new_plan_is_drawn()
    {
        using var user = new Furnisher(demo);
        user.Place(Article.Sofa, 0, 1);
        user.Place(Article.WallCabinet80, 0, 0);
        user.Touch.DeselectObject();
        user.Visitor.Frames(2);
        (string, decimal?)[] Offered()
        {
            var offer = OfferSystem.instance!;
            user.Visitor.Click("Teklif");
            user.Visitor.Until(() => offer.Lines.Any());
            (string, decimal?)[] rows = [.. offer.Lines.Select(line => (line.Code, line.Price)).Order()];
            // Closing lets the next call open the offer anew; otherwise Lines.Any() could be met
            // by the rows of the last round.
            offer.CloseOfferPanel();
            user.Visitor.Frames(2);
            return rows;
        }
        var before = Offered();
        // Without this check, a wall cabinet missing from the first offer would go unnoticed, as
        // the later comparisons would agree with it.
        Assert.Equal(2, before.Length);
        user.Gui.Bench.Plan.StartNew();
        user.Visitor.Frames(20);
        Assert.Equal(before, Offered());
        user.Gui.Bench.Plan.ReturnToOldRoom();
        user.Visitor.Frames(20);
        Assert.Equal(before, Offered());
    }

    [Fact]
    public void What_is_hidden_is_offered_and_what_has_found_no_place_is_not()
    {
        using var user = new Furnisher(demo);
        var pouf = user.Place(Article.Pouf, -2, 1);
        user.Place(Article.Sofa, 0, 0);
        user.Touch.DeselectObject();
        // The pouf is hidden only after it has found its place, so that being hidden is the one
        // thing that sets it apart.
        user.Visitor.Until(() => pouf.Need<ObjectProperties>().positioned);
        pouf.Shown = false;
        user.Gui.Placing.Choose(user.Card(Article.Armchair));
        user.Visitor.Until(() => user.Visitor.Sees("tıklayın"));
        // The sofa already stands at this point, so the armchair finds no room and must stay out
        // of the offer.
        user.Click(0, 0);
        user.Visitor.Until(() => user.Visitor.Sees("Burada yer yok"));
        user.Visitor.Click("Teklif");
        user.Visitor.Until(() => OfferSystem.instance!.Lines.Any());
        Assert.Equal([Article.Pouf, Article.Sofa], OfferSystem.instance!.Lines.Select(line => line.Code));
    }

    /// <summary>
    /// Offline and without an access token, a guest is asked to log in, while somebody who is not a
    /// guest still gets the rows.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Who_has_begun_without_a_connection_sees_his_offer_unless_he_is_a_guest(bool guest)
    {
        using var user = new Furnisher(demo);
        var visitor = user.Visitor;
        user.Place(Article.Sofa, 0, 0);
        user.Touch.DeselectObject();
        visitor.Frames(2);
        (Reachability.Offline, QVSConnectionPool.AccessToken, user.Session.SkipScene) = (true, "", guest);
        visitor.Click("Teklif");
        // Accepts either outcome, so that the wrong one shows up in the next check and not as a
        // wait without end.
        visitor.Until(() => OfferSystem.instance!.Lines.Any() || visitor.Sees("Teklif için giriş yapın"));
        Assert.Equal(guest, visitor.Sees("Teklif için giriş yapın"));
        if (guest)
            return;
        // Being back online does not bring a token, so saving has to lead through the login first.
        Reachability.Offline = false;
        visitor.Click("Teklifi kaydet");
        visitor.Click("Giriş yap");
        var seller = LocalServer.Server.DemoAccounts.First(account => account.IsStaff);
        Fill(visitor, ("MailAddress", seller.User), ("Password", seller.Password));
        // The button is looked up inside the login panel, where the name Go has to be unique.
        visitor.Ui.Click(visitor.World.Find("loginPanel")!.All<Button>().Single(button => button.Object.Name == "Go").Object);
        // After the login the customer form must appear by itself, without a second click on
        // saving.
        visitor.Until(() => visitor.World.Find("NewCustomerButton") is not null);
    }

    /// <summary>
    /// Saves offline to this device and then online to the server. The customer is typed once and
    /// has to be remembered in between.
    /// </summary>
    [Fact]
    public void Without_a_connection_the_design_waits_on_this_device_for_its_offer()
    {
        using var user = new Furnisher(demo);
        var (visitor, offer) = (user.Visitor, OfferSystem.instance!);
        user.Place(Article.Sofa, 0, 0);
        user.Touch.DeselectObject();
        offer.ShowOffer();
        visitor.Until(() => offer.Lines.Any());
        Reachability.Offline = true;
        // Without a connection SaveOffer is answered with a notice; OpenSavePanel then opens the
        // form directly, which announces a local save.
        offer.SaveOffer();
        Assert.True(visitor.Sees("İnternet Bağlantısı Bulunamadı."));
        offer.OpenSavePanel();
        Assert.True(visitor.Sees("Lokal kayıt oluşturulacak"));
        Fill(visitor, ("Firstname", "Mine"), ("Lastname", "Ada"), ("MailAddress", "mine@ada.example"));
        Press(visitor);
        visitor.Until(() => visitor.Sees("bu cihazda duruyor"));
        // No project title was typed, so the project's name here does not come from the form.
        Assert.Equal((SavePlace.Device, "Elif Karaca"), (user.Session.Saved.Place, user.Session.SelectedProject!.ProjectName));

        Reachability.Offline = false;
        offer.CloseSavePanel();
        visitor.Click("Teklifi kaydet");
        // The form is opened anew and pressed without filling it in, so the saving below depends
        // on the remembered entries.
        Assert.Equal("mine@ada.example", visitor.Find<TextInput>("MailAddress").Text);
        Press(visitor);
        visitor.Until(() => offer.IsSaved);
        Assert.Equal((SavePlace.Backend, "Mine Ada"), (user.Session.Saved.Place, offer.Customer!.FullName));
    }

    /// <summary>
    /// Leaves one project stored on the device alone, then makes an offer for another customer from
    /// the same session. The new project must be added beside the first and not overwrite it.
    /// </summary>
    [Fact]
    public void An_offer_for_the_next_customer_leaves_what_this_device_has_saved_for_the_last_one()
    {
        using var user = new Furnisher(demo);
        var (visitor, offer) = (user.Visitor, OfferSystem.instance!);
        var sofa = user.Place(Article.Sofa, 0, 0);
        user.Session.BeginProject("Ayşe Evi", "Ayşe Ak", "", "ayse@ak.example", "");
        // The fault covers the whole "/api/" path, so this save cannot get beyond the device.
        demo.Server.Faults.Add(new Fault("/api/", FaultKind.Fails, 503));
        Designer.SavingTests.Save(user);
        demo.Server.Faults.Clear();
        // Swapping the sofa for a pouf gives the two projects different contents, by which the
        // last check tells them apart.
        PlacedProducts.Current!.Delete(sofa);
        user.Place(Article.Pouf, -1, -1);
        user.Touch.DeselectObject();
        offer.ShowOffer();
        visitor.Until(() => offer.Lines.Any());
        visitor.Click("Teklifi kaydet");
        // The title is offered from the current project but must empty once another customer is
        // typed, or the new project would carry the old one's name.
        Assert.Equal("Ayşe Evi", visitor.Find<TextInput>("AssignedProjectTitle").Text);
        Fill(visitor, ("Firstname", "Berk"), ("Lastname", "Can"), ("MailAddress", "berk@can.example"));
        Assert.Equal("", visitor.Find<TextInput>("AssignedProjectTitle").Text);
        Fill(visitor, ("AssignedProjectTitle", "Berk Evi"));
        Press(visitor);
        visitor.Until(() => offer.IsSaved);
        Assert.Equal(
            [("Ayşe Evi", Article.Sofa), ("Berk Evi", Article.Pouf)],
            LocalProjects
                .Read(user.Session.LocalProjectPath)
                .Details.Select(project =>
                    (project.ProjectName!, project.CustomerRooms.Single().RoomDesigns!.Single().CustomerRoomProducts!.Single().ProductCode!)
                )
        );
    }

    /// <summary>
    /// Presses the offer's button while the request for a new project is still unanswered. The
    /// offer has to wait for that project; making its own would give the customer two.
    /// </summary>
    [Fact]
    public void An_offer_waits_for_the_project_that_is_being_made()
    {
        using var user = new Furnisher(demo);
        var (visitor, offer, session) = (user.Visitor, OfferSystem.instance!, user.Session);
        user.Place(Article.Sofa, 0, 0);
        user.Touch.DeselectObject();
        session.BeginProject("Bekleyen Ev", "Nur Ada", "", "nur@ada.example", "");
        var fault = new Fault("AddQuick", FaultKind.Late);
        demo.Server.Faults.Add(fault);
        user.Gui.Saving.Save();
        // Waits for the exact moment at which the session is at the NewProject step, so that the
        // offer really meets a save in progress.
        visitor.Until(() => session is { IsSaving: true, IsKeeping: false, Saved.Step: SaveStep.NewProject });
        offer.ShowOffer();
        visitor.Until(() => offer.Lines.Any());
        visitor.Click("Teklifi kaydet");
        Fill(visitor, ("Firstname", "Nur"), ("MailAddress", "nur@ada.example"), ("AssignedProjectTitle", "Bekleyen Ev"));
        Press(visitor);
        // Twenty frames give a second project the chance to be requested, should the offer not
        // wait.
        visitor.Frames(20);
        demo.Server.Faults.Remove(fault);
        visitor.Until(() => offer.IsSaved);
        // Both the device's list and the server's must hold one project for this mail address.
        Assert.Single(session.LocalProjectDetailList, project => project.CustomerMail == "nur@ada.example");
        var listing = QVSConnectionPool.Client.Get(QVS_URL.PROJECT_LIST_DETAIL);
        Assert.Single(Ask<List<ProjectSummary>>(visitor, listing), project => project.CustomerMail == "nur@ada.example");
    }

    [Fact]
    public void A_known_customer_gets_the_design_after_a_question_also_where_the_first_one_had_no_answer()
    {
        using var user = new Furnisher(demo);
        var (visitor, offer) = (user.Visitor, OfferSystem.instance!);
        user.Place(Article.Sofa, 0, 0);
        user.Touch.DeselectObject();
        offer.ShowOffer();
        visitor.Until(() => offer.Lines.Any());
        visitor.Click("Teklifi kaydet");
        Fill(visitor, ("Firstname", "Mert"), ("MailAddress", "mert@venmora.example"), ("AssignedProjectTitle", "Sorulan Ev"));
        // The fault strikes once, so the first lookup gets no result and the question must come
        // nevertheless.
        demo.Server.Faults.Add(new Fault("FindByEmail", FaultKind.Fails, 503, Once: true));
        // The first answer goes back to the form, the second agrees to save. Before either is
        // given, the server must not have the project yet.
        foreach (var answer in (string[])["Düzelt", "Projeyi kaydet"])
        {
            Press(visitor);
            visitor.Until(() => visitor.Sees("zaten kayıtlı"));
            var listing = QVSConnectionPool.Client.Get(QVS_URL.PROJECT_LIST_DETAIL);
            Assert.DoesNotContain(Ask<List<ProjectSummary>>(visitor, listing), project => project.ProjectName == "Sorulan Ev");
            visitor.Click(answer);
        }
        // The wait is the check itself: an Id above 0 together with the Backend place shows that
        // the project was stored on the server.
        visitor.Until(() => user.Session is { Saved.Place: SavePlace.Backend, SelectedProject: { Id: > 0, ProjectName: "Sorulan Ev" } });
    }

    /// <summary>
    /// Cancels at two points while an answer is held back: at the customer lookup, where nothing
    /// may have been made, and at the offer, where no empty offer may be left behind.
    /// </summary>
    [Fact]
    public void Who_gives_up_while_his_customer_is_looked_up_has_made_nothing()
    {
        using var user = new Furnisher(demo);
        var (visitor, offer) = (user.Visitor, OfferSystem.instance!);
        user.Place(Article.Sofa, 0, 0);
        user.Touch.DeselectObject();
        visitor.Frames(2);
        visitor.Click("Teklif");
        visitor.Until(() => offer.Lines.Any());
        void Save()
        {
            visitor.Click("Teklifi kaydet");
            Fill(visitor, ("Firstname", "Sena"), ("MailAddress", "sena@vazgec.example"), ("AssignedProjectTitle", "Sena Evi"));
            Press(visitor);
        }
        demo.Server.Faults.Add(new Fault("FindByEmail", FaultKind.Late));
        Save();
        // The lookup has to be under way before the cancel, and its late answer must then change
        // nothing.
        visitor.UntilHeld();
        visitor.Click("Vazgeç");
        visitor.LetAnswersCome();
        Assert.Equal((false, null), (offer.IsSaved, user.Session.SelectedProject?.ProjectName));

        // The design is saved already, its offer is not: whoever closes that now does not get an empty one.
        demo.Server.Faults.Add(new Fault("ProposalByCustomer", FaultKind.Late));
        Save();
        visitor.Until(() => offer.Customer is not null);
        // The number is kept before the panel is closed, because the final query needs it and the
        // closed offer may no longer hold the customer.
        var customer = offer.Customer!.Id;
        visitor.UntilHeld();
        offer.CloseOfferPanel();
        visitor.LetAnswersCome();
        Assert.Empty(Ask<List<ProposalShortList>>(visitor, QVSConnectionPool.Client.Get(QVS_URL.GET_PROPOSALLIST, $"?id={customer}")));
    }
}
