/*
 * Plays the making, changing, saving, mailing and reopening of offers through the Visitor's fields
 * and buttons and through OfferSystem.instance. Tests start in the quick offer scene (Enter), in a
 * design with placed products (EnterDesigner), over two sessions on one device folder (Keep), or
 * in the workspace itself. Answers of the server arrive while frames run, so a test waits with
 * Until before it looks. Faults on the shared demo server make a request fail, lose its answer or
 * come late; UntilHeld and LetAnswersCome frame the time in which a late answer is held. What was
 * stored is read back over the API, not from the client's own state.
 */
using Engine;
using Engine.Tests.Net;
using LocalServer.Http;
using Venmora.Backend;
using Venmora.Designer;
using Venmora.Offers;
using Venmora.Products;
using Venmora.Shell;
using Venmora.Tests.Workspace;
using Venmora.Workspace;

namespace Venmora.Tests.Offers;

/// <summary>A quick offer by the demo's seller, with the demo's server.</summary>
public sealed class OfferTests(DemoServer demo) : IClassFixture<DemoServer>
{
    /// <summary>
    /// Opens the home, follows the button for a quick offer and waits for the scene, which begins
    /// without rows. The caller disposes the visitor. As a customer the same scene allows less, for
    /// example no change of prices.
    /// </summary>
    Visitor Enter(bool asCustomer = false)
    {
        var visitor = new Visitor(demo);
        visitor.OpenHome(asCustomer);
        visitor.Click("Hızlı teklif");
        visitor.Until(() => visitor.World.SceneName == SceneNames.Offer);
        visitor.Frames(3);
        return visitor;
    }

    /// <summary>
    /// Adds a product by its exact name, the way a user does: search, click on the result, add.
    /// First throws if the search has not brought the product, so a wrong name ends the test here.
    /// Adding the same product twice raises the quantity of its row.
    /// </summary>
    static void Search(Visitor visitor, string words, string product)
    {
        visitor.Find<TextInput>("SearchField").Text = words;
        visitor.Until(() => visitor.Sees("bulundu"));
        visitor.Ui.Click(visitor.World.All<ObjectProperties>().First(found => found.objeninIsmi == product).Object);
        visitor.Frames(1);
        visitor.Click("Teklife ekle");
    }

    /// <summary>
    /// Enters a value key by key and confirms it with Enter, so it is read and checked as from a
    /// keyboard, while setting Text alone would just change the field. Dropping the focus
    /// afterwards ends the editing before the next step.
    /// </summary>
    static void Type(Visitor visitor, string field, string text)
    {
        visitor.Ui.Focus = visitor.Find<TextInput>(field).Object;
        visitor.Find<TextInput>(field).Text = "";
        visitor.Type(text);
        visitor.Press(Key.Enter);
        visitor.Ui.Focus = null;
        visitor.Frames(1);
    }

    [Fact]
    public void An_offer_that_nobody_has_saved_when_the_desktop_ends_is_found_again_until_it_is_saved()
    {
        // The folder is what outlives a visitor here: two visitors with the same folder are two
        // sessions on one device.
        var device = Directory.CreateTempSubdirectory("venmora-").FullName;
        (string, int, decimal, decimal)[] Rows() =>
            [.. OfferSystem.instance!.Lines.Select(line => (line.Name, line.Quantity, line.SalesPrice, line.TotalPrice))];
        // Waits for a project from the server's list, so that the list is there before a test
        // looks for a card that waits here, or for its absence.
        Visitor Return(bool asCustomer = false)
        {
            var visitor = new Visitor(demo, device, leaves: true);
            visitor.OpenHome(asCustomer);
            visitor.Until(() => visitor.Sees("Bebek Daire 4"));
            return visitor;
        }
        try
        {
            (string, int, decimal, decimal)[] rows;
            (decimal, string) paid;
            // Takes the field's text along with the sum: a discount given as an amount has to come
            // back as that amount and not turn into a percentage.
            static (decimal, string) Paid(Visitor visitor) =>
                (OfferSystem.instance!.discountedSalePrice, visitor.Find<TextInput>("DiscountAmountText").Text);
            using (var visitor = Return())
            {
                visitor.Click("Hızlı teklif");
                visitor.Until(() => visitor.World.SceneName == SceneNames.Offer);
                visitor.Frames(3);
                Search(visitor, "kanepe", "Üçlü kanepe");
                Type(visitor, "OfferObjectDiscount", "10");
                Search(visitor, "sehpa", "Fincan yan sehpa");
                // As much as one percent would take off.
                OfferSystem.instance!.SetDiscountType(percent: false);
                Type(visitor, "DiscountAmountText", Numbers.Amount(OfferSystem.instance.discountedSalePrice / 100));
                (rows, paid) = (Rows(), Paid(visitor));
                OfferSystem.instance.KeepChanges();
            }
            // Somebody else on the same device must not find the seller's unsaved offer among his
            // cards.
            using (var other = Return(asCustomer: true))
                Assert.DoesNotContain(other.World.All<ProjectCard>(), card => card.WaitsHere);
            using (var visitor = Return())
            {
                visitor.Ui.Click(visitor.World.All<ProjectCard>().Single(card => card.WaitsHere).Object);
                visitor.Until(() => OfferSystem.instance?.Lines.Any() == true);
                Assert.Equal(rows, Rows());
                Assert.Equal(paid, Paid(visitor));
                OfferSystem.instance!.SaveProposalAnonymously();
                visitor.Until(() => OfferSystem.instance.IsSaved);
            }
            // Once the server has the offer, the copy on the device has to go, or it would be
            // offered for opening again.
            Assert.Empty(LocalProjects.Read(device).Details);
        }
        finally
        {
            TestFolder.Remove(device);
        }
    }

    /// <summary>Somebody has the first offer ready when the desktop ends, and comes back to it.</summary>
    void Keep(Action<Visitor> prepare, Action<Visitor> goOn, Action<LocalProjects>? meanwhile = null, bool asCustomer = false)
    {
        var device = Directory.CreateTempSubdirectory("venmora-").FullName;
        try
        {
            // First session: one sofa in a quick offer, then whatever the test prepares.
            // KeepChanges writes the offer to the device before the visitor is disposed.
            using (var visitor = new Visitor(demo, device, leaves: true))
            {
                visitor.OpenHome(asCustomer);
                visitor.Click("Hızlı teklif");
                visitor.Until(() => visitor.World.SceneName == SceneNames.Offer);
                visitor.Frames(3);
                Search(visitor, "kanepe", "Üçlü kanepe");
                prepare(visitor);
                OfferSystem.instance!.KeepChanges();
            }
            // Runs between the two sessions, so a test can change the stored record while no
            // visitor has it open.
            if (meanwhile is not null)
                LocalProjects.Change(device, meanwhile);
            // Second session on the same folder. The card that waits here is opened, and goOn
            // starts once the rows are back.
            using (var visitor = new Visitor(demo, device, leaves: true))
            {
                visitor.OpenHome(asCustomer);
                visitor.Until(() => visitor.World.All<ProjectCard>().Any(card => card.WaitsHere));
                visitor.Ui.Click(visitor.World.All<ProjectCard>().Single(card => card.WaitsHere).Object);
                visitor.Until(() => OfferSystem.instance?.Lines.Any() == true);
                goOn(visitor);
            }
        }
        finally
        {
            TestFolder.Remove(device);
        }
    }

    /// <summary>
    /// Creates the customer over the API, past the form, and returns the server's record with its
    /// Id. The name also makes the mail address, in lower case, so tests that share the server need
    /// different names.
    /// </summary>
    static CustomerFR MakeCustomer(Visitor visitor, string name)
    {
        var making = QVSConnectionPool.Client.PostJson(
            QVS_URL.CUSTOMER_ADD,
            new CustomerFR
            {
                FirstName = name,
                LastName = "Son",
                Email = $"{name}@son.example".ToLowerInvariant(),
                Phone = "0532 000 21 60",
            }.ToJSON()
        );
        visitor.Until(() => making.Done);
        return making.Result<CustomerFR>()!;
    }

    /// <summary>
    /// Asks the server itself which offers a customer has, so an offer counts even if the client
    /// never heard that it was stored.
    /// </summary>
    static List<ProposalShortList> OffersOf(Visitor visitor, string customer)
    {
        var asking = QVSConnectionPool.Client.Get(QVS_URL.GET_PROPOSALLIST, $"?id={customer}");
        visitor.Until(() => asking.Done);
        return asking.Result<List<ProposalShortList>>()!;
    }

    /// <summary>
    /// Fills in the customer form with the data of someone who already exists. Waiting for the same
    /// Id shows that the existing customer was found and no second one made.
    /// </summary>
    static void Choose(Visitor visitor, CustomerFR customer)
    {
        var offer = OfferSystem.instance!;
        offer.OpenCreateCustomerPanel();
        visitor.Frames(2);
        foreach (
            var (field, text) in ((string, string)[])
                [("Firstname", customer.FirstName!), ("Lastname", customer.LastName!), ("MailAddress", customer.Email!)]
        )
            visitor.Find<TextInput>(field).Text = text;
        offer.CreateCustomer();
        visitor.Until(() => offer.Customer?.Id == customer.Id);
    }

    [Fact]
    public void An_offer_that_was_on_its_way_when_the_desktop_ended_is_not_made_twice()
    {
        CustomerFR? customer = null;
        Keep(
            visitor =>
            {
                Choose(visitor, customer = MakeCustomer(visitor, "Yolda"));
                // Unheard means that the server does the work but its answer gets lost. The client
                // cannot know that the offer exists, which the wait for one stored offer proves.
                demo.Server.Faults.Add(new Fault("Proposal/add", FaultKind.Unheard));
                OfferSystem.instance!.SaveProposal();
                visitor.Until(() => OffersOf(visitor, customer.Id!).Count == 1);
            },
            visitor =>
            {
                visitor.Click("Teklifi kaydet");
                // Either outcome ends the wait: a second offer, which fails the check below, or
                // the panel with the customer's offers, which asks before another is made.
                visitor.Until(() =>
                    OffersOf(visitor, customer!.Id!).Count > 1 || visitor.World.Find("CustomerProposalListPanel") is not null
                );
                Assert.Single(OffersOf(visitor, customer!.Id!));
            }
        );
    }

    /// <summary>Opens an offer that was stored for the design of another customer, and begins to change it.</summary>
    static void OpenStored(Visitor visitor, CustomerFR owner)
    {
        // Stores the current row over the API under the owner, with a project name and a bracketed
        // number in the description, and opens it by its Id. The discount of 5 makes it a changed
        // offer, so there is something to keep and to save.
        var offer = OfferSystem.instance!;
        var made = QVSConnectionPool.Client.PostJson(
            QVS_URL.ADD_PROPOSAL,
            new AddUpdateProposal
            {
                CustomerId = owner.Id,
                Description = "Gizli Ev · Salon [57]",
                ProposalItems = [offer.Lines.Single().ToRecord()],
            }.ToJSON()
        );
        visitor.Until(() => made.Done);
        var opening = offer.Run(offer.AddProposal(made.Result<Proposal>()!.Id));
        visitor.Until(() => opening.Done);
        offer.TakeDiscount("5");
    }

    /// <summary>
    /// The offer is stored for one customer, given to another and then kept over the end of the
    /// desktop. The change of owner must be remembered too, so that the later save leaves the first
    /// one's project name out.
    /// </summary>
    [Fact]
    public void An_offer_that_becomes_another_customers_does_not_tell_him_of_the_first_ones_project_after_the_desktop_has_ended()
    {
        CustomerFR? second = null;
        Keep(
            visitor =>
            {
                OpenStored(visitor, MakeCustomer(visitor, "Birinci"));
                Choose(visitor, second = MakeCustomer(visitor, "İkinci"));
            },
            visitor =>
            {
                OfferSystem.instance!.SaveProposal();
                visitor.Until(() => OfferSystem.instance.IsSaved);
                Assert.DoesNotContain("Gizli", OffersOf(visitor, second!.Id!).Single().Description ?? "");
            }
        );
    }

    /// <summary>
    /// The stored keeper is changed to another server between the sessions. Ids from there could
    /// belong to somebody else here, so the offer returns with its rows but with ProposalID 0, an
    /// empty number and no customer.
    /// </summary>
    [Fact]
    public void Numbers_of_another_server_are_nobodys_in_an_offer_that_waits_here()
    {
        CustomerFR? owner = null;
        Keep(
            visitor => OpenStored(visitor, owner = MakeCustomer(visitor, "Taşınan")),
            visitor =>
            {
                var offer = OfferSystem.instance!;
                Assert.Equal((0, "", null), (offer.ProposalID, offer.Number, offer.Customer));
                // The rows have to become fit for saving again on this server before the offer can
                // be stored.
                visitor.Until(() => offer.Lines.All(line => line.CanBeSaved));
                Choose(visitor, owner!);
                offer.SaveProposal();
                visitor.Until(() => offer.IsSaved);
                // The bracketed number came from the other server as well and must not travel into
                // the new description.
                Assert.DoesNotContain("[57", OffersOf(visitor, owner!.Id!)[0].Description ?? "");
            },
            here => here.Details[0].Keeper = here.Rows[0].Keeper = here.Details[0].Keeper! with { Server = "https://elsewhere.example" }
        );
    }

    [Fact]
    public void What_a_search_has_found_stays_in_sight_when_the_window_shrinks()
    {
        using var visitor = Enter();
        // Wide enough for the library drawer. At 1024 × 640 the drawer is gone, but the results
        // must still be seen.
        visitor.World.WindowSize = new(1440, 900);
        visitor.Frames(2);
        // The keyboard stands in the search from the beginning.
        visitor.Type("kanepe");
        visitor.Until(() => visitor.Sees("bulundu"));
        Assert.NotNull(visitor.World.Find("LibraryDrawer"));
        visitor.World.WindowSize = new(1024, 640);
        visitor.Frames(2);
        Assert.True(visitor.World.Find("LibraryDrawer") is null && visitor.Sees("bulundu"));
    }

    [Fact]
    public void A_quick_offer_is_filled_without_the_mouse()
    {
        using var visitor = Enter();
        var field = visitor.Find<TextInput>("SearchField").Object;
        // Enter waits for what is found, and the arrows lead on from there.
        visitor.Type("kanepe");
        // Pressed before the search has answered, so the key has to be remembered until the
        // results are there.
        visitor.Press(Key.Enter);
        visitor.Until(() => visitor.Sees("bulundu"));
        // Up leads from the first result back into the search field, and Down returns to the
        // results.
        visitor.Press(Key.Up);
        Assert.True(visitor.Ui.HasFocus(field));
        visitor.Press(Key.Down);
        var found = visitor.World.All<ObjectProperties>().Where(product => product.Object.Name == "FoundObject").ToArray();
        // Space adds the first result and leaves the keyboard among the results, so Down reaches
        // the second. Enter adds that one and gives the focus back to the search field.
        visitor.Press(Key.Space);
        visitor.Press(Key.Down);
        visitor.Press(Key.Enter);
        Assert.Equal(found[..2].Select(product => product.kodu), OfferSystem.instance!.Lines.Select(line => line.Code));
        Assert.True(visitor.Ui.HasFocus(field));
    }

    [Fact]
    public void A_double_click_adds_what_was_found()
    {
        using var visitor = Enter();
        visitor.Type("kanepe");
        visitor.Until(() => visitor.Sees("bulundu"));
        visitor.Frames(2);
        var found = visitor.World.All<ObjectProperties>().First(product => product.Object.Name == "FoundObject");
        // PlaceOf counts from the top and input positions from the bottom, so the height is turned
        // over: in a window 900 high, a middle at 200 becomes 700.
        var (corner, size) = visitor.Ui.PlaceOf(found.Object);
        var at = corner + size / 2;
        foreach (var kind in (InputKind[])[InputKind.Press, InputKind.Release, InputKind.Press, InputKind.Release])
        {
            visitor.World.Input.Add(new InputEvent(kind) { Position = new(at.X, visitor.World.WindowSize.Y - at.Y) });
            visitor.Frames(1);
        }
        // Two clicks must give one row. If each click counted by itself, the product could come
        // twice or not at all.
        Assert.Equal(found.kodu, Assert.Single(OfferSystem.instance!.Lines).Code);
    }

    [Fact]
    public void Names_and_amounts_are_read_in_the_smallest_window()
    {
        using var visitor = Enter();
        Search(visitor, "kanepe", "Üçlü kanepe");
        Type(visitor, "OfferPriceText", "888888888,88");
        var price = visitor.Find<TextInput>("OfferPriceText");
        // The lower bound of 90 shows that the long amount was really taken. The upper one is the
        // field's width less the inset on both sides, so no digit is cut off.
        Assert.InRange(visitor.Ui.SizeOf(price.Text, price.Style).X, 90, price.Object.Rect.Size.X - 2 * price.Inset);
        Type(visitor, "OfferPriceText", "38900");
        Type(visitor, "OfferObjectDiscount", "10");
        Type(visitor, "DiscountAmountText", "5");
        // One window is low and the other narrow. In both the name has to keep at least 120 of
        // width and the sums have to be readable in full.
        foreach (var size in (System.Numerics.Vector2[])[new(640, 480), new(520, 900)])
        {
            visitor.World.WindowSize = size;
            visitor.Frames(3);
            Assert.InRange(visitor.World.Find("OfferObjectNameText")!.Rect.Size.X, 120, 640);
            visitor.ReadsWhole("Sums", "Amounts", "DiscountedPriceText");
        }
    }

    [Fact]
    public void A_quick_offer_for_a_new_customer_comes_back_to_the_cent()
    {
        using var visitor = Enter();
        Search(visitor, "kanepe", "Üçlü kanepe");
        Search(visitor, "kanepe", "Üçlü kanepe");
        Type(visitor, "OfferObjectDiscount", "33,33");
        Type(visitor, "DiscountAmountText", "5");
        var offer = OfferSystem.instance!;
        var paid = offer.discountedSalePrice;
        // 48900 less 33,33 % is 32601.63, twice that is 65203.26. Another 5 % off gives 61943.097,
        // which is rounded to 61943.10.
        Assert.Equal((2, 65203.26m, 61943.10m), (offer.Lines.Single().Quantity, offer.Lines.Single().TotalPrice, paid));

        visitor.Click("Teklifi kaydet");
        (visitor.Find<TextInput>("Firstname").Text, visitor.Find<TextInput>("Lastname").Text, visitor.Find<TextInput>("MailAddress").Text) =
            ("Naz", "Ergin", "naz@ergin.example");
        // The customer can be created but the offer cannot be stored. The retry must then go on
        // from there and save under the same customer.
        demo.Server.Faults.Add(new Fault("Proposal/add", FaultKind.Fails));
        visitor.Click("Kaydet");
        visitor.Until(() => visitor.Sees("Teklif oluşturulamadı"));
        demo.Server.Faults.Clear();
        visitor.Click("Yeniden dene");
        visitor.Until(() => visitor.Sees("Teklif kaydedildi."));
        Assert.True(offer.IsSaved);

        var first = Stored(visitor, offer.ProposalID);
        Assert.Equal((65203.26m, 61943.10m), (first.TotalPrice, first.TotalSalesPrice));
        // Opens the offer as the server has it. The discount has to come back as 33.33 and the sum
        // to the cent.
        var opening = offer.Run(offer.AddProposal(offer.ProposalID));
        visitor.Until(() => opening.Done);
        Assert.Equal((paid, 33.33m, 2), (offer.discountedSalePrice, offer.Lines.Single().Discount, offer.Lines.Single().Quantity));
        // As it was opened, it is not saved a second time.
        visitor.Click("Teklifi kaydet");
        visitor.Frames(20);
        Assert.Equal(first.Id, offer.ProposalID);
        // Two changes that cancel each other still count as a change, so this save stores a new
        // offer. Its sums must equal the first one's, with no cent lost by storing and opening.
        offer.ChangeObjectCount(offer.Lines.Single(), "3");
        offer.ChangeObjectCount(offer.Lines.Single(), "2");
        visitor.Click("Teklifi kaydet");
        visitor.Until(() => visitor.Sees("Teklif kaydedildi.") && offer.ProposalID != first.Id);
        var second = Stored(visitor, offer.ProposalID);
        Assert.Equal(
            (first.TotalPrice, first.TotalSalesPrice, first.CustomerId),
            (second.TotalPrice, second.TotalSalesPrice, second.CustomerId)
        );
        Assert.Equal(
            (first.ProposalItems![0].SalesPrice, first.ProposalItems[0].TotalPrice),
            (second.ProposalItems![0].SalesPrice, second.ProposalItems[0].TotalPrice)
        );

        offer.SendProposalMail();
        visitor.Until(() => visitor.Sees("Teklif gönderildi: naz@ergin.example"));
        Assert.Contains("naz@ergin.example", demo.Server.Outbox[^1].To);
        // The written mail is another way than SendProposalMail. Its window must begin with the
        // address and name of the offer's customer.
        visitor.Click("E-posta gönder");
        visitor.Click("İleti yaz…");
        visitor.Frames(2);
        Assert.Equal(
            ("naz@ergin.example", "Naz Ergin"),
            (visitor.Find<TextInput>("toMailInputFieldOffer").Text, visitor.Find<TextInput>("IFMusteriAdi").Text)
        );
        OutgoingMail.Current.Close();

        // What was changed since has to be saved before it goes out.
        Type(visitor, "OfferObjectCountText", "3");
        Assert.False(offer.IsSaved);
        // The PDF comes from what the server has stored, so it is closed as long as the rows
        // differ from that.
        Assert.False(visitor.Find<Button>("PDF").Interactable);
    }

    /// <summary>
    /// Saving takes several requests in a row, and each can fail or lose its answer. Repeating it
    /// must not create a customer or an offer again without telling the seller.
    /// </summary>
    [Fact]
    public void Lost_answers_make_no_second_customer_and_no_second_offer_unseen()
    {
        using var visitor = Enter();
        Search(visitor, "kanepe", "Üçlü kanepe");
        var offer = OfferSystem.instance!;
        visitor.Click("Teklifi kaydet");
        (visitor.Find<TextInput>("Firstname").Text, visitor.Find<TextInput>("MailAddress").Text) = ("Ece", "ece@kopuk.example");
        // The faults follow the order of the requests: look for the customer, create him, ask for
        // his offers, store the offer. Each round gets one step further than the last, except the
        // third, where the customer is created but the answer is lost, so the next round has to
        // find him.
        foreach (
            var (path, kind, told) in new[]
            {
                ("FindByEmail", FaultKind.Fails, "Kayıtlı müşteriler kontrol edilemedi."),
                ("customer/add", FaultKind.Fails, "Müşteri oluşturulamadı."),
                ("customer/add", FaultKind.Unheard, "Müşteri oluşturulamadı."),
                ("ProposalByCustomer", FaultKind.Nonsense, "Teklif kaydedilmedi."),
                ("Proposal/add", FaultKind.Unheard, "Teklif oluşturulamadı."),
            }
        )
        {
            demo.Server.Faults.Add(new Fault(path, kind, 503));
            visitor.Click("Kaydet");
            // Also waits until the button is free again, as a click while it is busy would not
            // start the next round.
            visitor.Until(() => visitor.Sees(told) && !visitor.Find<Button>("NewCustomerButton").Busy);
            demo.Server.Faults.Clear();
        }
        Assert.Equal((1, false), (offer.Lines.Count(), offer.IsSaved));
        // The offer of the last round is on the server although its answer was lost. The retry has
        // to find it and ask, and not store another.
        visitor.Click("Yeniden dene");
        visitor.Until(() => visitor.Sees("Bu müşterinin teklifleri var"));
        var customers = QVSConnectionPool.Client.Get("/api/customer/list");
        visitor.Until(() => customers.Done);
        Assert.Single(customers.Result<List<CustomerFR>>()!, customer => customer.Email == "ece@kopuk.example");

        // The one that is there already can be sent as it is.
        visitor.Ui.Click(visitor.Find<Button>("Proposal").Object);
        // The row from the lost answer carries the price of the sofa, so it is this offer and no
        // other.
        visitor.Until(() => visitor.Sees("Satış fiyatı 48.900,00 TRY"));
        visitor.Ui.Click(visitor.Find<Button>("StoredPDF").Object);
        visitor.Until(() => visitor.Sees("PDF'i aç"));
        visitor.Press(Key.Escape);
        visitor.Ui.Click(visitor.Find<Button>("SendStored").Object);
        visitor.Until(() => visitor.Sees("Teklif gönderildi: ece@kopuk.example"));
        // One mail has gone out for the stored offer. The one on the screen still counts as
        // unsaved, since sending the other says nothing about it.
        Assert.Equal((1, false), (demo.Server.Outbox.Count(mail => mail.To.Contains("ece@kopuk.example")), offer.IsSaved));
    }

    [Fact]
    public void What_arrives_when_another_currency_is_open_belongs_to_the_offer_that_asked_for_it()
    {
        using var visitor = Enter();
        var offer = OfferSystem.instance!;
        static OfferSceneItem Line(string currency, int id) =>
            new OfferSceneItem(OfferTotalsTests.Known(id, currency) with { CurrencyCode = currency }).At(100);
        // Rows in two currencies make two offers, and the one of the first row is shown, here EUR.
        offer.Add([Line("EUR", 1001), Line("TRY", 1002)]);
        // Holds the answer to a request back, turns to TRY meanwhile and then lets the answer
        // come. Whatever it brings has to reach the EUR offer that asked.
        void LookAway(string path, Action ask)
        {
            demo.Server.Faults.Add(new Fault(path, FaultKind.Late));
            ask();
            visitor.UntilHeld();
            offer.ShowCurrency("TRY");
            visitor.LetAnswersCome();
        }
        LookAway("FindByEmail", offer.SaveProposalAnonymously);
        visitor.Until(() => visitor.Sees("Teklif kaydedildi."));
        offer.ShowCurrency("EUR");
        Assert.True(offer.IsSaved);
        var line = offer.Lines.Single();
        // The price arrives while the row is out of sight. It must change that row, and the EUR
        // offer, saved a moment ago, must count as changed.
        LookAway(QVS_URL.GET_SELLS_PRICE_LIST, () => offer.Prices.RetrieveStockListPricebById(line, "1001"));
        visitor.Until(() => line.Price != 100);
        offer.ShowCurrency("EUR");
        Assert.NotEqual(100, offer.Lines.Single().Price);
        Assert.False(offer.IsSaved);
    }

    [Fact]
    public void What_is_added_while_a_stored_offer_is_on_its_way_stands_behind_its_rows()
    {
        using var visitor = Enter();
        var offer = OfferSystem.instance!;
        Search(visitor, "kanepe", "Üçlü kanepe");
        offer.SaveProposalAnonymously();
        visitor.Until(() => offer.IsSaved);
        var stored = offer.ProposalID;
        offer.ClearOffer();
        // Holds the stored offer back, so that the chair is added to an offer that is still empty.
        demo.Server.Faults.Add(new Fault(QVS_URL.GET_PROPOSAL, FaultKind.Late));
        var opening = offer.Run(offer.AddProposal(stored));
        visitor.UntilHeld();
        Search(visitor, "sandalye", "Yay sandalye");
        visitor.LetAnswersCome();
        visitor.Until(() => opening.Done);
        visitor.Frames(2);
        // The stored sofa must come first although the chair was there earlier. A name of more
        // than two words is taken for the sofa, so the order is compared and not the full text of
        // the stored name.
        Assert.Equal(
            ["Üçlü kanepe", "Yay sandalye"],
            offer.Lines.Select(line => line.Name.Split(' ').Length > 2 ? "Üçlü kanepe" : line.Name)
        );
    }

    [Fact]
    public void Each_currency_has_an_offer_of_its_own_and_no_row_is_lost()
    {
        using var visitor = Enter();
        var offer = OfferSystem.instance!;
        static OfferSceneItem Line(string name, string currency, int id) =>
            new OfferSceneItem(OfferTotalsTests.Known(id, name) with { CurrencyCode = currency }).At(100);
        // Two rows in EUR and one in TRY: the EUR offer is shown first, with 2 × 100 = 200.
        offer.Add([Line("Masa", "EUR", 1001), Line("Sandalye", "TRY", 1002), Line("Raf", "EUR", 1006)]);
        Assert.Equal((2, "EUR", 200m), (offer.Lines.Count(), offer.currency, offer.discountedSalePrice));
        Assert.Equal("EUR", visitor.Find<Toggle>("Segment1").Object.Child("Text")!.Need<Text>().Content);
        // Applies to the EUR offer alone. It falls to 180, while the TRY offer still shows 100.
        offer.TakeDiscount("10");
        visitor.Click("TRY · 1 ürün");
        Assert.Equal((1, "TRY", 100m), (offer.Lines.Count(), offer.currency, offer.discountedSalePrice));

        // Each is saved under its own number; what happens to one does not touch the other.
        visitor.World.Input.Add(new InputEvent(InputKind.KeyDown) { Key = Key.LeftControl });
        visitor.Press(Key.S);
        visitor.World.Input.Add(new InputEvent(InputKind.KeyUp) { Key = Key.LeftControl });
        visitor.Frames(1);
        visitor.Click("Anonim müşteri");
        visitor.Until(() => offer.IsSaved);
        var first = offer.ProposalID;
        Assert.True(visitor.Sees("EUR teklifi henüz kaydedilmedi."));
        // Saving one currency is not enough for closing: the question names the one that is still
        // open.
        offer.AskClose();
        Assert.True(visitor.Sees("EUR teklifi kaydedilmedi."));
        visitor.Click("Teklife dön");
        visitor.Click("Teklifi kaydet");
        visitor.Frames(20);
        // The TRY offer is unchanged since it was saved, so saving again neither gives it a new
        // number nor asks anything.
        Assert.Equal((first, false), (offer.ProposalID, visitor.Sees("Yeni teklif olarak kaydet")));
        visitor.Click("EUR · 2 ürün");
        Assert.True(visitor.Sees("Tutar (EUR)"));
        Assert.Equal((180m, false), (offer.discountedSalePrice, offer.IsSaved));
        visitor.Click("Teklifi kaydet");
        // The anonymous customer may have offers already, and then the program asks before it
        // stores another. Both ways are accepted here.
        visitor.Until(() => offer.IsSaved || visitor.Sees("Yeni teklif olarak kaydet"));
        if (!offer.IsSaved)
            visitor.Click("Yeni teklif olarak kaydet");
        visitor.Until(() => offer.IsSaved);
        var second = Stored(visitor, offer.ProposalID);
        // Just the EUR rows have been stored, with the discounted sum. The TRY row must not slip
        // into this offer.
        Assert.Equal(
            (180m, "EUR, EUR"),
            (second.TotalSalesPrice, string.Join(", ", second.ProposalItems!.Select(item => item.CurrencyCode)))
        );
        visitor.Click("TRY · 1 ürün");
        Assert.Equal((first, true), (offer.ProposalID, offer.IsSaved));

        // Others may have stored several in one, with 10 % off their sum.
        var mixed = new AddUpdateProposal
        {
            Title = "Karma",
            CustomerId = second.CustomerId,
            TotalPrice = 300,
            TotalSalesPrice = 270,
            ProposalItems = [Item(1001, "TRY", 100), Item(1002, "EUR", 200)],
        };
        // 270 of 300 is a discount of 10 %, which is passed on to both parts: 100 becomes 90 in
        // TRY and 200 becomes 180 in EUR. The parts count as unsaved, as neither is stored on its
        // own.
        Open(Store(mixed));
        Assert.Equal((1, "TRY", 90m, false), (offer.Lines.Count(), offer.currency, offer.discountedSalePrice, offer.IsSaved));
        visitor.Click("EUR · 1 ürün");
        Assert.Equal((1, 180m), (offer.Lines.Count(), offer.discountedSalePrice));

        // Without a total nothing is taken off; what this program gives away stays free.
        Open(
            Store(
                new()
                {
                    Title = "Eksik",
                    CustomerId = second.CustomerId,
                    TotalPrice = 100,
                    ProposalItems = [Item(1001, "TRY", 100)],
                }
            )
        );
        // A missing sales total must not be read as zero, which would give the goods away. The
        // offer stays at its full price of 100.
        Assert.Equal(100, offer.discountedSalePrice);
        // The opposite case: a full discount that was saved on purpose comes back as 0.
        offer.TakeDiscount("100");
        offer.SaveProposal();
        visitor.Until(() => offer.IsSaved);
        Open(offer.ProposalID);
        Assert.Equal(0, offer.discountedSalePrice);

        // Stores past the program's own way of saving, so records can be made that it would not
        // write itself.
        int Store(AddUpdateProposal proposal)
        {
            var storing = QVSConnectionPool.Client.PostJson(QVS_URL.ADD_PROPOSAL, proposal.ToJSON());
            visitor.Until(() => storing.Done);
            return storing.Result<Proposal>()!.Id;
        }
        void Open(int id)
        {
            var opening = offer.Run(offer.AddProposal(id));
            visitor.Until(() => opening.Done);
        }
        // Quantity 1 and three equal prices: the row itself has no discount, so whatever is taken
        // off comes from the totals of the offer.
        static ProposalItem Item(int id, string currency, decimal price) =>
            new()
            {
                ProductId = id,
                Quantity = 1,
                Price = price,
                SalesPrice = price,
                TotalPrice = price,
                CurrencyCode = currency,
            };
    }

    [Fact]
    public void An_amount_that_can_no_longer_be_taken_off_says_so_before_the_offer_is_saved()
    {
        using var visitor = Enter();
        var offer = OfferSystem.instance!;
        // Rows of 900 and 600 make 1500. With the amount of 900 taken off, 600 remain.
        offer.Add([
            .. new[] { 900m, 600m }.Select((price, i) => new OfferSceneItem(OfferTotalsTests.Known(1001 + i, $"{price}")).At(price)),
        ]);
        offer.SetDiscountType(percent: false);
        Type(visitor, "DiscountAmountText", "900");
        Assert.Equal(600, offer.discountedSalePrice);
        offer.ChangeObjectDiscount(offer.Lines.First(), "10");
        // An amount comes off the undiscounted rows alone. The first row is now 810 and no longer
        // counts, so at most the 600 of the second can be taken off: 810 + 600 - 600 = 810.
        Assert.Equal(810, offer.discountedSalePrice);
        Assert.True(visitor.Sees("İskontosuz satırların toplamı 600,00"));
        // The full 900 cannot be given any more. Saving stops and leads to the field, so that the
        // seller decides and no other sum is stored silently.
        visitor.Click("Teklifi kaydet");
        Assert.Same(visitor.Find<TextInput>("DiscountAmountText").Object, visitor.Ui.Focus);
        offer.ChangeObjectDiscount(offer.Lines.First(), "0");
        Assert.False(visitor.Sees("İskontosuz satırların toplamı"));
    }

    /// <summary>
    /// Reads the offer as the server has it, so tests compare what was stored and not what the
    /// client believes.
    /// </summary>
    static ProposalDetails Stored(Visitor visitor, int id)
    {
        var request = QVSConnectionPool.Client.Get(QVS_URL.GET_PROPOSAL, $"?id={id}");
        visitor.Until(() => request.Done);
        return request.Result<ProposalDetails>()!;
    }

    [Fact]
    public void Wrong_entries_are_refused_with_a_reason_and_change_nothing()
    {
        using var visitor = Enter();
        Search(visitor, "kanepe", "Üçlü kanepe");
        var line = OfferSystem.instance!.Lines.Single();
        // Covers zero, words, a negative price and percentages over 100. The text looked for is a
        // part of the reason, not the whole sentence.
        foreach (
            var (field, typed, reason) in new[]
            {
                ("OfferObjectCountText", "0", "arasında bir sayı"),
                ("OfferObjectCountText", "iki", "arasında bir sayı"),
                ("OfferPriceText", "ucuz", "gibi yazın"),
                ("OfferPriceText", "-5", "gibi yazın"),
                ("OfferObjectDiscount", "120", "0 ile 100"),
                ("DiscountAmountText", "120", "0 ile 100"),
            }
        )
        {
            Type(visitor, field, typed);
            Assert.True(visitor.Sees(reason), $"{field}: {typed}");
            // After each refusal quantity, price, discount and total are the old ones: one sofa at
            // 48900.
            Assert.Equal((1, 48900m, 0m, 48900m), (line.Quantity, line.Price, line.Discount, OfferSystem.instance!.discountedSalePrice));
        }
        // A row shows again what holds, and the reason goes.
        visitor.Until(() => !visitor.Sees("gibi yazın") && !visitor.Sees("arasında bir sayı"));
        // The discount still seems to stand there: nothing is saved without it.
        visitor.Click("Teklifi kaydet");
        Assert.False(visitor.Sees("Teklif kimin için?"));
        Assert.Same(visitor.Find<TextInput>("DiscountAmountText").Object, visitor.Ui.Focus);
        // Escape takes it back, and the offer stays open.
        visitor.Press(Key.Escape);
        Assert.False(visitor.Find<TextInput>("DiscountAmountText").Wrong || visitor.Sees("Tekliften çıkılsın mı?"));
        visitor.Click("Teklifi kaydet");
        Assert.True(visitor.Sees("Teklif kimin için?"));
        visitor.Press(Key.Escape);
        // Points part thousands, so this is 1234567 and not 1.23. The percent sign may stand
        // before the number, and 100 % brings the total to 0.
        Type(visitor, "OfferPriceText", "1.234.567");
        Type(visitor, "OfferObjectDiscount", "%100");
        Assert.Equal((1234567m, 0m), (line.Price, OfferSystem.instance!.discountedSalePrice));
    }

    [Fact]
    public void What_is_typed_after_a_click_takes_the_place_of_a_number()
    {
        using var visitor = Enter();
        Search(visitor, "kanepe", "Üçlü kanepe");
        var offer = OfferSystem.instance!;
        // The discount is entered twice, to show that the second number replaces one that the user
        // typed himself, too.
        foreach (
            var (field, typed) in (ReadOnlySpan<(string, string)>)
                [("OfferObjectCountText", "12"), ("OfferPriceText", "45000"), ("DiscountAmountText", "20"), ("DiscountAmountText", "5")]
        )
        {
            var (corner, size) = visitor.Ui.PlaceOf(visitor.Find<TextInput>(field).Object);
            // The middle of the field, with the height turned over, since places count from the
            // top and input from the bottom.
            var at = new System.Numerics.Vector2(corner.X + size.X / 2, visitor.World.WindowSize.Y - corner.Y - size.Y / 2);
            foreach (var kind in (ReadOnlySpan<InputKind>)[InputKind.Move, InputKind.Press, InputKind.Release])
                visitor.World.Input.Add(new InputEvent(kind) { Position = at });
            visitor.Frames(4);
            visitor.Type(typed);
            visitor.Press(Key.Enter);
            visitor.Ui.Focus = null;
            visitor.Frames(1);
        }
        // 12 × 45000 = 540000, less 5 % is 513000. Had 5 been added behind 20, or a digit been put
        // next to the old quantity, the sum would differ.
        Assert.Equal((12, 45000m, 513000m), (offer.Lines.Single().Quantity, offer.Lines.Single().Price, offer.discountedSalePrice));
    }

    /// <summary>
    /// Opens the design scene without asking for a project. It returns once the scene stands, as
    /// Placed needs its SceneObjects.
    /// </summary>
    Visitor EnterDesigner()
    {
        var visitor = new Visitor(demo);
        visitor.OpenHome();
        Venmora.Workspace.PanelHandler.Current!.OpenDesignSceneDirectly();
        visitor.Until(() => visitor.World.SceneName == SceneNames.Designer);
        visitor.Frames(3);
        return visitor;
    }

    [Fact]
    public void The_overall_discount_is_hidden_while_the_customer_looks_on_and_still_holds()
    {
        using var visitor = Enter();
        Search(visitor, "kanepe", "Üçlü kanepe");
        Type(visitor, "DiscountAmountText", "5");
        var paid = OfferSystem.instance!.discountedSalePrice;
        // The first click hides the field and the second brings it back. The price to pay must be
        // the same both times, in the offer and on the screen.
        foreach (var shown in (bool[])[false, true])
        {
            visitor.Ui.Click(visitor.World.Find("HideDiscount")!);
            visitor.Frames(2);
            Assert.Equal((shown, paid), (visitor.World.Find("DiscountAmountText") is not null, OfferSystem.instance.discountedSalePrice));
            Assert.Equal(Numbers.Amount(paid, "TRY"), visitor.Find<Text>("DiscountedPriceText").Content);
        }
    }

    /// <summary>
    /// Puts a product into the design without loading a model. Without a set it hangs in the scene
    /// and is marked as part of the offer; as a member of a set it hangs under the set and is not
    /// marked itself. The record is returned so that a test can add prices, Id or currency.
    /// </summary>
    static ObjectProperties Placed(Visitor visitor, string code, SceneObject? set = null)
    {
        var record = new ObjectProperties
        {
            kodu = code,
            objeninIsmi = code,
            teklifeDahilEdilecekMi = set is null,
            GuestUser = true,
        };
        var item = new SceneObject(code, record) { Tag = PlacedProducts.Tag };
        if (set is not null)
            set.Children.Add(item);
        else
            visitor.World.Find("SceneObjects")!.Child("StartScene")!.Children.Add(item);
        return record;
    }

    [Fact]
    public void The_grouped_view_says_what_the_offer_does_with_a_line_for_each_product()
    {
        using var visitor = EnterDesigner();
        // Two equal cabinets must become one row. A sale price of 0 stands for none, while the
        // table's 60.5 takes the place of 70.
        foreach (var (code, price, sale) in ((string, decimal, decimal)[])[("dolap", 100, 0), ("masa", 70, 60.5m), ("dolap", 100, 0)])
        {
            var record = Placed(visitor, code);
            (record.birimFiyat, record.OwnPrice, record.fiyat1, record.currencyCode) = (price, price, sale, "TRY");
        }
        var configured = Placed(visitor, "dolap");
        (configured.birimFiyat, configured.currencyCode) = (100, "TRY");
        // A chosen option for 25 more makes this cabinet 125, so it must not be merged with the
        // two plain ones.
        configured.Object.Add(
            new CatalogSelection
            {
                SelectionList =
                [
                    new()
                    {
                        selectionObject = configured.Object,
                        Selections =
                        [
                            new()
                            {
                                CatalogPropertyId = 35,
                                SelectionValue = "x",
                                price = 25,
                            },
                        ],
                    },
                ],
            }
        );
        Placed(visitor, "lamba").currencyCode = "EUR";
        visitor.World.Find<ObjectProperties>("lamba")!.birimFiyat = 40;
        var offer = OfferSystem.instance!;
        offer.ShowOffer();
        visitor.Until(() => offer.Lines.Any());
        offer.ChangeObjectCount(offer.Lines.Single(line => line.Code == "masa"), "3");
        Type(visitor, "DiscountAmountText", "10");
        visitor.Click("E-posta gönder");
        visitor.Click("Özet yaz…");
        // 2 × 100 = 200, 3 × 60.5 = 181.5, 100 + 25 = 125, and the lamp for 40.
        Assert.Equal(
            [("dolap", 2, 200m), ("masa", 3, 181.5m), ("dolap", 1, 125), ("lamba", 1, 40)],
            offer.offerList.Select(line => (line.objeninIsmi!, line.adet, line.tutar))
        );
        // The TRY rows make 506.50, less 10 % is 455,85. The discount belongs to the TRY offer, so
        // the 40 EUR stay whole and the currencies are not added up.
        Assert.True(visitor.Sees("455,85 TRY + 40,00 EUR"));
    }

    [Fact]
    public void The_offer_of_a_design_lists_members_of_sets_and_asks_for_missing_prices()
    {
        using var visitor = EnterDesigner();
        var offer = OfferSystem.instance!;
        offer.ShowOffer();
        Assert.True(visitor.Sees("Tasarımda teklife girecek ürün yok."));

        var set = Placed(visitor, "takim");
        // A grouped set does not appear as a row of its own. Its members do, and the two equal
        // cabinets among them are counted together.
        set.GroupedObject = true;
        foreach (var code in (string[])[Article.BaseCabinet80, Article.Sofa, Article.BaseCabinet80])
            Placed(visitor, code, set.Object);
        var cabinet = Placed(visitor, Article.BaseCabinet80);
        cabinet.Object.Add(
            new CatalogSelection
            {
                SelectionList =
                [
                    new()
                    {
                        selectionObject = cabinet.Object,
                        Selections =
                        [
                            new()
                            {
                                CatalogPropertyId = 35,
                                SelectionValue = "x",
                                price = 150.55m,
                            },
                        ],
                    },
                ],
            }
        );
        // A code the catalogue does not know: its row has no price, adds nothing to the total and
        // cannot be saved.
        Placed(visitor, "yok_boyle_urun");
        offer.ShowOffer();
        visitor.Until(() => offer.Lines.Any());
        Assert.Equal(
            [
                (Article.BaseCabinet80, 2, 9850m),
                (Article.Sofa, 1, 48900m),
                (Article.BaseCabinet80, 1, 10000.55m),
                ("yok_boyle_urun", 1, null),
            ],
            offer.Lines.Select(line => (line.Code, line.Quantity, line.Price))
        );
        // 2 × 9850 + 48900 + 10000.55 = 78600.55, where 10000.55 is the cabinet with its option:
        // 9850 + 150.55.
        Assert.Equal(78600.55m, offer.discountedSalePrice);
        Assert.False(offer.Lines.Last().CanBeSaved);

        // Two different things can stand in the way of saving, and each has its own question. A
        // price typed by hand settles the first, but the product is still not in the catalogue.
        offer.SaveOffer();
        Assert.True(visitor.Sees("Fiyatı bilinmeyen ürünler çıkarılsın mı?"));
        visitor.Click("Vazgeç");
        offer.ChangeObjectPrice(offer.Lines.Last(), "5.000");
        offer.SaveOffer();
        Assert.True(visitor.Sees("Katalogda olmayan ürünler çıkarılsın mı?"));
        visitor.Click("Çıkar ve kaydet");
        visitor.Click("Anonim müşteri");
        visitor.Until(() => offer.IsSaved);
        var stored = Stored(visitor, offer.ProposalID);
        // The total is unchanged because the removed row was not part of the 78600.55. The last
        // item must keep the option that was chosen for it.
        Assert.Equal(
            (78600.55m, 35),
            (stored.TotalSalesPrice, stored.ProposalItems!.Last().ProposalItemProductSelections!.Single().CatalogPropertyId)
        );
    }

    [Fact]
    public void A_design_is_offered_at_todays_prices_each_part_in_its_own_fabric()
    {
        using var visitor = EnterDesigner();
        // One sofa carries the price 1400, which equals its fiyat2, and the other two carry 1000.
        // That tells them apart although code and Id are the same.
        foreach (var price in (decimal[])[1400, 1000, 1000])
        {
            var sofa = Placed(visitor, "koltuk");
            (sofa.ProductId, sofa.birimFiyat, sofa.fiyat1, sofa.fiyat2) = (7, price, 800, 1400);
        }
        using var backend = new TestServer(_ =>
            TestServer.Reply(200, """{"Result":[{"Id":7,"Code":"koltuk","Title":"Koltuk","Price":1200,"SalesPrice":900,"USrt2":"1500"}]}""")
        );
        // Sends the program's requests to a small server of the test, so that today's prices are
        // known exactly.
        QVS_URL.Configure(backend.Address, backend.Address);
        var offer = OfferSystem.instance!;
        offer.ShowOffer();
        visitor.Until(() => offer.Lines.Any());
        // The first sofa follows USrt2 from 1400 to 1500, and its 1200 equals 1500 less the 300
        // between Price and SalesPrice. The other two take the Price of 1200 and cost 2 × 900 =
        // 1800.
        Assert.Equal([(1, 1500m, 1200m), (2, 1200, 1800)], offer.Lines.Select(line => (line.Quantity, line.Price!.Value, line.TotalPrice)));
        // Whoever has only looked at it is asked nothing.
        offer.AskClose();
        Assert.False(offer.offerPanelGO.Shown);
    }

    /// <summary>
    /// The first attempt to fetch prices fails and the second is held back. Whatever the seller
    /// does in between has to stay when the answers arrive.
    /// </summary>
    [Fact]
    public void Prices_that_come_late_leave_all_that_was_typed_meanwhile()
    {
        using var visitor = EnterDesigner();
        foreach (var code in (string[])[Article.Sofa, Article.BaseCabinet80, Article.BaseCabinet80, Article.Armchair, Article.Pouf])
            Placed(visitor, code);
        var offer = OfferSystem.instance!;
        var fault = new Fault("ProductWCodeDetailOnly", FaultKind.Fails, 503);
        demo.Server.Faults.Add(fault);
        offer.ShowOffer();
        visitor.Until(() => visitor.Sees("Bazı fiyatlar güncellenemedi."));
        // Looks the row up anew at each call, so the test always sees the current one. With two
        // rows of the same code it gives the first.
        OfferSceneItem Line(string code) => offer.Lines.First(line => line.Code == code);
        offer.ChangeObjectPrice(Line(Article.Sofa), "45.000");
        offer.ChangeObjectCount(Line(Article.BaseCabinet80), "5");
        offer.ChangeObjectDiscount(Line(Article.Pouf), "10");
        offer.Remove([Line(Article.Armchair)]);
        // The failure is exchanged for a delay, so that the retry hangs and the next changes fall
        // into the time of waiting.
        demo.Server.Faults.Remove(fault);
        demo.Server.Faults.Add(new Fault("ProductWCodeDetailOnly", FaultKind.Late));
        visitor.Click("Yeniden dene");
        visitor.UntilHeld();
        // A second sofa at the catalogue's price. It must not join the first, whose price was
        // typed by hand.
        Search(visitor, "kanepe", "Üçlü kanepe");
        visitor.Ui.Focus = visitor.Find<TextInput>("DiscountAmountText").Object;
        // Just the first digit of 20. The prices arrive in the middle of the entry and must
        // neither empty the field nor take the keyboard away.
        visitor.Type("2");
        demo.Server.Faults.Clear();
        visitor.Until(() => Line(Article.BaseCabinet80).Price == 9850);
        visitor.Type("0");
        visitor.Press(Key.Enter);
        var pouf = Line(Article.Pouf);
        // The typed 45000 stands against the catalogue, 5 × 9850 = 49250 takes the typed quantity,
        // the pouf keeps its 10 % and the removed armchair does not return.
        Assert.Equal(
            [
                (Article.Sofa, 1, 45000m),
                (Article.BaseCabinet80, 5, 49250),
                (Article.Pouf, 1, pouf.Price!.Value * 0.9m),
                (Article.Sofa, 1, 48900),
            ],
            offer.Lines.Select(line => (line.Code, line.Quantity, line.TotalPrice))
        );
        Assert.All(offer.Lines, line => Assert.True(line.CanBeSaved));
        // 0.8 proves that the field was read as 20, both digits together.
        Assert.Equal(Money.ToCent(offer.Lines.Sum(line => line.TotalPrice) * 0.8m), offer.discountedSalePrice);
    }

    /// <summary>
    /// The seller should neither lose the row nor take an old price for a current one: it keeps
    /// 1500 EUR, and a message names the product.
    /// </summary>
    [Fact]
    public void What_has_left_the_catalogue_keeps_its_price_and_the_seller_reads_it()
    {
        using var visitor = EnterDesigner();
        var old = Placed(visitor, "eski_urun");
        (old.ProductId, old.birimFiyat, old.currencyCode) = (7, 1500, "EUR");
        OfferSystem.instance!.ShowOffer();
        visitor.Until(() => visitor.Sees("Artık katalogda yok, eski fiyatıyla duruyor: eski_urun"));
        Assert.Equal((1500, "EUR"), (OfferSystem.instance.discountedSalePrice, OfferSystem.instance.currency));
    }

    [Fact]
    public void An_offer_that_opens_after_all_takes_no_new_rows_away_without_a_question()
    {
        using var visitor = Enter();
        var offer = OfferSystem.instance!;
        // An Id that no stored offer has, so the opening fails and leaves a message with a retry.
        offer.Run(offer.AddProposal(int.MaxValue));
        visitor.Until(() => visitor.Sees("Teklif açılamadı."));
        Search(visitor, "kanepe", "Üçlü kanepe");
        visitor.Click("Yeniden dene");
        // A row has been added since the failure. Opening the stored offer now would replace it,
        // so the retry has to ask first.
        Assert.True(visitor.Sees("Kayıtlı teklif açılsın mı?"));
        visitor.Click("Vazgeç");
        Assert.Single(offer.Lines);
    }

    [Fact]
    public void What_was_made_wider_in_the_room_is_offered_at_that_size()
    {
        using var visitor = EnterDesigner();
        // The collider is 0.8 × 0.87 × 0.6, shown as 80 × 87 × 60. The zeros leave height and
        // depth as they are, and a width of 80 changes nothing.
        foreach (var width in (float[])[80, 100, 80])
        {
            var cabinet = Placed(visitor, Article.BaseCabinet80).Object;
            cabinet.Add(new BoxCollider { Size = new(0.8f, 0.87f, 0.6f) });
            ProductSize.Set(cabinet, width, 0, 0);
        }
        var offer = OfferSystem.instance!;
        offer.ShowOffer();
        visitor.Until(() => offer.Lines.Any());
        // The two cabinets of the usual size share a row. The widened one needs its own, although
        // the code is the same.
        Assert.Equal([(2, "80 × 87 × 60"), (1, "100 × 87 × 60")], offer.Lines.Select(line => (line.Quantity, line.Sizes)));

        // The stored offer keeps the size, and speaks the language of whoever opens it.
        offer.SaveOffer();
        visitor.Click("Anonim müşteri");
        visitor.Until(() => offer.IsSaved);
        // Changed before the offer is opened again: the name must come from the catalogue in the
        // new language, while the sizes come from the stored offer.
        Translation.Choose("EN");
        var opening = offer.Run(offer.AddProposal(offer.ProposalID));
        visitor.Until(() => opening.Done);
        const string Cabinet = "Base cabinet 80, two doors";
        // The flag is set just for the width of 100, so the usual size is not mistaken for a
        // special one after storing.
        Assert.Equal(
            [(Cabinet, "80 × 87 × 60", false), (Cabinet, "100 × 87 × 60", true)],
            offer.Lines.Select(line => (line.Name, line.Sizes, line.Article.HasOwnSize))
        );
    }

    [Fact]
    public void A_tiny_picture_stands_for_none()
    {
        using var visitor = Enter();
        var size = 1;
        // The handler reads the variable at each request, so raising size changes what the same
        // address delivers. A picture has four bytes for each pixel.
        using var server = new TestServer(_ =>
            TestServer.Reply(200, Pictures.EncodePng(new Texture(size, size, new byte[4 * size * size])))
        );
        var (image, product) = (new Image(), new ObjectProperties());
        visitor.World.Add(new SceneObject("Row", image, product));
        Fetch();
        // Both ways of loading, into the row's image and into the product's preview, must leave a
        // picture of 1 × 1 out. At 11 × 11 both take it.
        Assert.True(image.Picture is null && product.onizlemesi is null);
        size = 11;
        Fetch();
        Assert.Equal((11, 11), (image.Picture!.Width, product.onizlemesi!.Width));

        // Starts both loads together and returns when both are done, so the checks after it see
        // the final state.
        void Fetch()
        {
            var offer = OfferSystem.instance!;
            var (row, record) = (offer.Run(FetchedPicture.Load(server.Address, image)), offer.Run(product.GetPreviewImage(server.Address)));
            visitor.Until(() => row.Done && record.Done);
        }
    }

    [Fact]
    public void Products_come_from_cards_and_codes_and_prices_from_the_price_list()
    {
        using var visitor = Enter();
        var offer = OfferSystem.instance!;
        // The card knows nothing but its code, so name and price have to be fetched before the row
        // appears. Adding the same code as a group raises its quantity to 2.
        offer.Choose(new ObjectProperties { kodu = Article.BaseCabinet80 });
        visitor.Until(() => offer.Lines.Count() == 1);
        offer.Run(offer.AddGroup([Article.BaseCabinet80]));
        visitor.Until(() => offer.Lines.Single().Quantity == 2);

        var line = offer.Lines.Single();
        // The blanks around the number must not matter. The row takes the sofa's price from the
        // list and keeps its quantity: 2 × 48900 = 97800.
        var sofa = line.Run(offer.Prices.RetrieveStockPriceRequest(SalesPriceRepository.StockCardToStockDto(" 1002 "), line));
        visitor.Until(() => sofa.Done);
        Assert.Equal((48900m, 97800m), (line.Price, offer.discountedSalePrice));
        // A number that nobody has, and a list that does not answer, leave the price as it is.
        offer.Prices.RetrieveStockListPricebById(line, "on iki");
        visitor.Until(() => visitor.Sees("fiyatı yok"));
        demo.Server.Faults.Add(new Fault("ErpSalesPrices", FaultKind.Fails, 503));
        offer.Prices.RetrieveStockListPricebById(line, "1002");
        visitor.Until(() => visitor.Sees("Fiyat alınamadı."));
        Assert.Equal(48900, line.Price);
    }

    /// <summary>
    /// A set found by the search goes into the offer as it is, while one chosen from a card is
    /// spread over the rows of its members. The customer must pay the same either way.
    /// </summary>
    [Fact]
    public void A_set_costs_the_same_in_one_row_and_in_those_of_its_members()
    {
        using var visitor = Enter();
        var offer = OfferSystem.instance!;
        Search(visitor, "oturma takımı", "Kıyı oturma takımı");
        var whole = offer.discountedSalePrice;
        offer.ClearOffer();
        // The set's record has to be known to the repository before a card can be filled from it.
        visitor.Until(() => Repository.ProductOf(Article.LivingRoomSet) is not null);
        var card = new ObjectProperties();
        card.Fill(Repository.ProductOf(Article.LivingRoomSet)!, other: false);
        offer.Choose(card);
        visitor.Until(() => offer.Lines.Count() > 1);
        // More than one row with 11 pieces in all, and the sum of the single row from before.
        Assert.Equal((11, whole), (offer.Lines.Sum(line => line.Quantity), offer.discountedSalePrice));
    }

    [Fact]
    public void A_customer_reads_his_offer()
    {
        using var visitor = Enter(asCustomer: true);
        // There is nothing to mail as long as the offer has no rows.
        Assert.False(visitor.Find<Button>("SendMailButton").Interactable);
        Search(visitor, "kanepe", "Üçlü kanepe");
        Assert.False(visitor.Sees("Teklifi kaydet"));
        // Found as plain Text and not as an input: a customer can read the price but not change
        // it.
        Assert.Equal("48.900,00", visitor.Find<Text>("OfferPriceText").Content);
        Assert.Equal(48900, OfferSystem.instance!.discountedSalePrice);
        // What he has added he can take out again.
        Search(visitor, "sehpa", "Fincan yan sehpa");
        visitor.Ui.Click(visitor.World.Find("offerSceneItem")!.Child("Cells/More")!);
        visitor.Click("Satırı sil");
        Assert.Equal("Fincan yan sehpa", OfferSystem.instance.Lines.Single().Name);
        // What he has made himself can only be written about; nobody asks him to save it.
        Assert.Null(visitor.World.Find("PDF"));
        Search(visitor, "kilim", "Anadolu kilimi 160×230");
        visitor.Click("E-posta gönder");
        // The side table costs 5.900 TRY and the rug 290 EUR. Both currencies are named in the
        // mail, as a customer has no other way to pass the offer on.
        Assert.True(visitor.Sees("2 satır, toplam 5.900,00 TRY + 290,00 EUR"));
        Assert.Equal(
            (QVSConnectionPool.Email, "Mert Yıldırım"),
            (visitor.Find<TextInput>("toMailInputFieldOffer").Text, visitor.Find<TextInput>("IFMusteriAdi").Text)
        );
        // Nobody listens there: the offer is nowhere but here.
        MailSettings.Configure(new Settings("none"), demo.Server.Address, 1);
        visitor.Click("Gönder");
        visitor.Until(() => visitor.Sees("İletiyi aç"));
        // The mail has failed, so closing has to ask. After the second attempt, when it has gone
        // out, the same click leads straight to the workspace.
        visitor.Ui.Click(visitor.World.Find("CloseOffer")!);
        visitor.Click("Teklife dön");
        visitor.Click("E-posta gönder");
        MailSettings.Configure(new Settings("none"), demo.Server.Address, demo.Server.MailPort);
        visitor.Click("Gönder");
        visitor.Until(() => visitor.Sees("Mail Başarıyla Gönderildi."));
        Assert.Equal(QVSConnectionPool.Email, demo.Server.Outbox[^1].To);
        visitor.Ui.Click(visitor.World.Find("CloseOffer")!);
        visitor.Until(() => visitor.World.SceneName == SceneNames.Workspace);
    }

    [Fact]
    public void A_customers_offer_stays_on_this_device_until_he_has_mailed_it()
    {
        MailSettings.Configure(new Settings("none"), demo.Server.Address, demo.Server.MailPort);
        Keep(
            _ => { },
            visitor =>
            {
                visitor.Click("E-posta gönder");
                visitor.Click("Gönder");
                visitor.Until(() => visitor.Sees("Mail Başarıyla Gönderildi."));
                visitor.Ui.Click(visitor.World.Find("CloseOffer")!);
                // The list of projects must be there first, or the missing card would prove
                // nothing. Mailing counts for a customer as saving does for a seller, so nothing
                // waits on the device any more.
                visitor.Until(() => visitor.Sees("Bebek Daire 4") && !visitor.World.All<ProjectCard>().Any(card => card.WaitsHere));
            },
            asCustomer: true
        );
    }

    [Fact]
    public void Who_sells_may_change_offers_during_quick_decoration_too()
    {
        using var visitor = Enter();
        // SkipScene marks the quick decoration. It must not take away the seller's right to change
        // prices and to save.
        Repository.Current.SkipScene = true;
        Search(visitor, "kanepe", "Üçlü kanepe");
        Assert.False(visitor.Find<TextInput>("OfferPriceText").ReadOnly);
        Assert.True(visitor.Sees("Teklifi kaydet"));
    }

    [Fact]
    public void An_offer_that_becomes_another_customers_does_not_tell_him_of_the_first_ones_project()
    {
        using var visitor = Enter();
        var offer = OfferSystem.instance!;
        Search(visitor, "kanepe", "Üçlü kanepe");
        // Goes through the form and its button, with a name and address nobody has used before. It
        // waits until the panel has closed and checks who the offer belongs to.
        void Choose(string name)
        {
            offer.OpenCreateCustomerPanel();
            (visitor.Find<TextInput>("Firstname").Text, visitor.Find<TextInput>("MailAddress").Text) = (name, $"{name}@origin.example");
            visitor.Click("Seç");
            visitor.Until(() => visitor.World.Find("CreateCustomerPanel") is null);
            visitor.Frames(2);
            Assert.Equal(name, offer.Customer?.FirstName);
        }
        Choose("Deniz");
        // Stored over the API, because the description needs a project name and a bracketed number
        // that a quick offer has not got.
        var sent = new AddUpdateProposal
        {
            CustomerId = offer.Customer!.Id,
            Description = "Deniz'in yeni evi · Salon [43]",
            ProposalItems = [.. offer.Lines.Select(line => line.ToRecord())],
        };
        var saving = QVSConnectionPool.Client.PostJson(QVS_URL.ADD_PROPOSAL, sent.ToJSON());
        visitor.Until(() => saving.Done);
        var opening = offer.Run(offer.AddProposal(saving.Result<Proposal>()!.Id));
        visitor.Until(() => opening.Done);
        // The first round names the same customer again, which keeps the offer saved and its
        // project name. The second gives it to another one, so it has to be saved anew, without
        // the name.
        foreach (var (name, told) in ((string, string?)[])[("Deniz", "Deniz'in yeni evi · Salon"), ("Berk", null)])
        {
            Choose(name);
            // Its document and its mail would go to the first one.
            Assert.Equal((told is not null, told is null), (offer.IsSaved, visitor.Sees("yeniden kaydedilmedi")));
            // Five more in each round, so that there is a change to save even where the offer
            // still counts as saved.
            offer.ChangeObjectDiscount(offer.Lines.Single(), $"{offer.Lines.Single().Discount + 5}");
            offer.SaveProposal();
            visitor.Until(() => offer.IsSaved);
            // For the owner the project name stays but the bracketed number goes. For the other
            // customer the description is empty.
            Assert.Equal(told, Stored(visitor, offer.ProposalID).Description);
        }
    }

    [Fact]
    public void A_saved_offer_is_found_and_opened_in_the_workspace()
    {
        using var visitor = new Visitor(demo);
        visitor.OpenHome();
        var panels = Venmora.Workspace.PanelHandler.Current!;
        panels.OpenProjectPanel();
        visitor.Frames(2);
        visitor.Click("Teklifler");
        // Several offers have to be listed first, so that finding one afterwards shows that the
        // search has sorted the others out.
        visitor.Until(() => visitor.World.All<Venmora.Workspace.ProposalCard>().Count() > 1);
        visitor.Find<TextInput>("Search").Text = "ayşe demirtaş";
        visitor.Frames(2);
        Assert.True(visitor.Sees("1 teklif bulundu"));
        Assert.True(visitor.Sees("Demirtaş Evi"));
        visitor.Ui.Click(visitor.World.All<Venmora.Workspace.ProposalCard>().Single().Object);
        // Opened as it is stored, the offer counts as saved right away and brings its customer
        // along.
        visitor.Until(() => OfferSystem.instance is { IsSaved: true });
        Assert.Equal("Ayşe Demirtaş", OfferSystem.instance!.Customer!.FullName);
    }

    /// <summary>
    /// The choice to make a quick offer is remembered while the guest signs in or registers, and
    /// forgotten if he turns back. The cases cover both ways in and the turning back.
    /// </summary>
    [Theory, InlineData("SignIn", false), InlineData("Register", false), InlineData("SignIn", true)]
    public void A_guest_who_signs_in_for_a_quick_offer_is_led_to_it(string way, bool givesUp)
    {
        using var visitor = new Visitor(demo);
        visitor.OpenWorkspace();
        var panels = Venmora.Workspace.PanelHandler.Current!;
        var login = panels.Need<Venmora.Workspace.LoginScript>();
        panels.OpenARandNormalModePanel();
        visitor.Frames(2);
        visitor.Click("Hızlı teklif");
        visitor.Frames(2);
        visitor.Ui.Click(visitor.World.Find("OfferQuestion")!.All<Button>().Single(button => button.Object.Name == way).Object);
        visitor.Frames(2);
        Assert.Equal((true, way == "Register"), (panels.LoginScreen.Shown, login.Screen.Registration.Object.ShownInTree));
        if (givesUp)
        {
            // Goes back to the choice of modes and then signs in without asking for an offer.
            panels.OpenARandNormalModePanel();
            panels.BackToSignIn();
        }
        var mert = LocalServer.Server.DemoAccounts.First(account => !account.IsStaff);
        login.Run(login.LoginToQVSSystem(mert.User, mert.Password));
        visitor.Until(() => Repository.Current.User);
        // Nothing will happen that could be waited for, so some time has to pass before the check
        // that he is still in the workspace.
        if (givesUp)
            visitor.Stay(0.2);
        else
            visitor.Until(() => visitor.World.SceneName == SceneNames.Offer);
        Assert.Equal(givesUp ? SceneNames.Workspace : SceneNames.Offer, visitor.World.SceneName);
    }

    /// <summary>
    /// The guest has placed a sofa before he has an account. The design has to survive the
    /// registration, and the offer then opens without another click.
    /// </summary>
    [Fact]
    public void A_guest_signs_up_on_the_way_and_changes_no_prices()
    {
        using var visitor = new Visitor(demo);
        visitor.OpenWorkspace();
        Venmora.Workspace.PanelHandler.Current!.OpenARandNormalModePanel();
        Venmora.Workspace.PanelHandler.Current.OpenDesignSceneDirectly();
        visitor.Until(() => visitor.World.SceneName == SceneNames.Designer);
        visitor.Frames(3);
        var sofa = Placed(visitor, Article.Sofa);
        visitor.Click("Teklif");
        visitor.Click("Hesap oluştur");
        foreach (
            var (field, typed) in new[]
            {
                ("FirstName", "Can"),
                ("MailAddress", "can@misafir.example"),
                ("Password", "kirmizi"),
                ("PasswordConfirmation", "kirmiz"),
            }
        )
            visitor.Find<TextInput>(field).Text = typed;
        visitor.Click("Kayıt ol");
        // The two passwords differ by one letter. The form must stay open with the reason, so that
        // the correction below is enough.
        Assert.True(visitor.Sees("Şifreniz ve şifre onayınız uyuşmuyor."));
        visitor.Find<TextInput>("PasswordConfirmation").Text = "kirmizi";
        visitor.Click("Kayıt ol");
        visitor.Until(() => OfferSystem.instance!.Lines.Any());
        // The offer stands at the sofa's price, he is signed in, and the price is not an input
        // field for him.
        Assert.Equal(
            (48900m, true, true),
            (
                OfferSystem.instance!.discountedSalePrice,
                Repository.Current.User,
                visitor.World.Find("OfferPriceText")?.Get<TextInput>() is null
            )
        );
        Assert.True(sofa.Exists());
        Assert.False(visitor.Sees("Teklifi kaydet"));
    }

    [Fact]
    public void A_guest_who_closes_the_form_stays_a_guest()
    {
        using var visitor = new Visitor(demo);
        visitor.OpenWorkspace();
        Venmora.Workspace.PanelHandler.Current!.OpenARandNormalModePanel();
        Venmora.Workspace.PanelHandler.Current.OpenDesignSceneDirectly();
        visitor.Until(() => visitor.World.SceneName == SceneNames.Designer);
        visitor.Frames(3);
        Placed(visitor, Article.Sofa);
        // Signing in takes two requests, first the token and then the account. The form is closed
        // while one of them is held back, once for each.
        foreach (var step in (string[])["/token", "/api/account/current"])
        {
            visitor.Click("Teklif");
            visitor.Click("Giriş yap");
            visitor.Find<TextInput>("MailAddress").Text = "elif@venmora.example";
            visitor.Find<TextInput>("Password").Text = "parke-ve-ceviz";
            demo.Server.Faults.Add(new Fault(step, FaultKind.Late));
            visitor.Press(Key.Enter);
            visitor.UntilHeld();
            visitor.Click("Vazgeç");
            visitor.LetAnswersCome();
            // The late answer must not sign him in after all: no token is kept and no offer opens.
            Assert.Equal(("", false), (QVSConnectionPool.AccessToken, OfferSystem.instance!.Lines.Any()));
        }

        // He has an account now.
        foreach (var (step, mail) in new[] { (QVS_URL.REGISTER, "ela@misafir.example"), ("/token", "eda@misafir.example") })
        {
            // Clears the message of the round before, which would otherwise satisfy the wait for
            // the new one at once.
            visitor.Ui.EndToast();
            visitor.Click("Teklif");
            visitor.Click("Hesap oluştur");
            foreach (var (field, typed) in new[] { ("MailAddress", mail), ("Password", "kirmizi"), ("PasswordConfirmation", "kirmizi") })
                visitor.Find<TextInput>(field).Text = typed;
            demo.Server.Faults.Add(new Fault(step, FaultKind.Late));
            visitor.Press(Key.Enter);
            visitor.UntilHeld();
            visitor.Click("Vazgeç");
            visitor.LetAnswersCome();
            visitor.Until(() => visitor.Sees("Kayıt işlemi başarılı"));
            Assert.Equal("", QVSConnectionPool.AccessToken);
        }
    }
}
