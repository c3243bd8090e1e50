/*
 * Drives the whole program as a person would, by clicking the words on the screen, and checks that
 * one kitchen costs the same in the room, its offer, the stored proposal, the mail, the PDF and
 * the workspace's overview. Each test makes its own Visitor, while the demo server with its faults
 * and outbox is shared by the class. Most paths start with OpenKitchen, change something in the
 * designer or in the offer, and compare texts or amounts afterwards. Waiting is done with Until,
 * because prices, scenes and answers arrive some frames after the click that asks for them. The
 * static helpers turn an offer or a document into plain text or lists, so that two states can be
 * compared as a whole.
 */
using System.Net;
using System.Text;
using Engine;
using LocalServer.Http;
using UglyToad.PdfPig;
using Venmora.Backend;
using Venmora.Designer;
using Venmora.Offers;
using Venmora.Products;
using Venmora.Shell;
using Venmora.Tests.Workspace;
using Venmora.Workspace;

namespace Venmora.Tests.Offers;

/// <summary>The demo's kitchen from its project to the customer's mail.</summary>
public sealed class KitchenOfferTests(DemoServer demo) : IClassFixture<DemoServer>
{
    /// <summary>
    /// Leaves the visitor in the designer with the room of the project open. A project that the
    /// home does not list is looked up under "Projelerim" first. The labels are Turkish, so this
    /// has to run before another language is chosen.
    /// </summary>
    static void OpenKitchen(Visitor visitor, string project)
    {
        visitor.OpenHome();
        // The home shows the latest ones only.
        visitor.Until(() => visitor.Words.Contains("Çağlar Mutfak"));
        if (!visitor.Words.Contains(project))
            visitor.Click("Projelerim");
        GoOn(visitor, project);
    }

    /// <summary>
    /// Expects a screen that lists the project, or will soon. It is separate from OpenKitchen for a
    /// visitor who is in the workspace already and must not open the home anew.
    /// </summary>
    static void GoOn(Visitor visitor, string project)
    {
        visitor.Until(() => visitor.Words.Contains(project));
        visitor.Click(project);
        visitor.Until(() => visitor.Words.Contains("Devam et"));
        visitor.Click("Devam et");
        // The scene's name alone is not enough: the session has to report the room as open before
        // its products can be found and selected.
        visitor.Until(() =>
            visitor.World.SceneName == SceneNames.Designer && visitor.World.Find<SessionRoom>("SCRIPTS") is { IsOpen: true }
        );
        visitor.Frames(5);
    }

    /// <summary>
    /// Chooses the value in the configurator, applies it to the first placed product with the code
    /// and returns that product. The value must cost more than the present one, or the wait for the
    /// price does not end.
    /// </summary>
    static SceneObject Configure(Visitor visitor, string code, string property, string value)
    {
        var item = visitor.World.Tagged(PlacedProducts.Tag).First(item => item.Need<ObjectProperties>().kodu == code);
        // Read before anything is clicked, so that the wait below can tell the new price from the
        // old one.
        var before = item.Need<ObjectProperties>().birimFiyat;
        TouchControl.instance!.Select(item);
        visitor.Frames(2);
        visitor.Click("Yapılandır");
        visitor.Until(() => visitor.Words.Contains(property));
        visitor.Click(property);
        visitor.Until(() => visitor.Words.Contains(value));
        visitor.Click(value);
        // Applying waits for a complete price above the old one, so the room does not take over a
        // choice whose price is still on its way.
        visitor.Until(() => ProductPrice.Of(item) is { Complete: true } price && price.Amount > before);
        visitor.Click("Odaya uygula");
        TouchControl.instance.DeselectObject();
        visitor.Frames(2);
        return item;
    }

    /// <summary>
    /// Stores the offer whichever way the editor takes: it either saves at once or first asks
    /// whether to make a new offer of it. On return IsSaved is true.
    /// </summary>
    static void Save(Visitor visitor, OfferSystem offer)
    {
        visitor.Click("Teklifi kaydet");
        // Ends with either outcome. Waiting for IsSaved alone would hang while the question is
        // open.
        visitor.Until(() => offer.IsSaved || visitor.Words.Contains("Yeni teklif olarak kaydet"));
        if (!offer.IsSaved)
            visitor.Click("Yeni teklif olarak kaydet");
        visitor.Until(() => offer.IsSaved);
    }

    /// <summary>What stands at the right edge of a document's lines: its column of amounts.</summary>
    static List<string> Amounts(byte[] content)
    {
        // Both are distances in the page's own units: where the column of amounts ends, and the
        // widest space that still joins two letters to one amount.
        const double edge = 547,
            gap = 6;
        using var document = PdfDocument.Open(content);
        var found = new List<string>();
        // Letters on the same rounded baseline form a line. A PDF counts its height from the
        // bottom of the page, so descending order gives the lines from top to bottom, the order in
        // which AmountsOf lists its amounts.
        foreach (
            var line in document
                .GetPages()
                .SelectMany(page => page.Letters.GroupBy(letter => Math.Round(letter.StartBaseLine.Y)).OrderByDescending(line => line.Key))
        )
        {
            var (text, left) = ("", edge);
            // Reads from the right edge to the left until a space is too wide. A letter that ends
            // at 545 is 2 away from 547 and is taken; if it starts at 540, the next one has to end
            // at 534 or further right. A line whose last letter ends before 541 gives an empty
            // text.
            foreach (var letter in line.OrderByDescending(letter => letter.StartBaseLine.X))
            {
                if (left - letter.EndBaseLine.X > gap)
                    break;
                (text, left) = (letter.Value + text, letter.StartBaseLine.X);
            }
            // Amounts are written with a decimal comma, as in "100,00". Other text that happens to
            // reach the right edge without a comma is left out.
            if (text.Contains(','))
                found.Add(text);
        }
        return found;
    }

    /// <summary>The amounts that the document has to show for what the editor shows.</summary>
    static IEnumerable<string> AmountsOf(OfferSystem offer)
    {
        // The order is that of the document from top to bottom, since the lists are compared
        // element by element. A line with a discount has two amounts, what it costs now and what
        // it would cost without the discount.
        foreach (var line in offer.Lines)
        {
            yield return Numbers.Amount(line.TotalPrice);
            if (line.TotalPrice < line.ListTotal)
                yield return Numbers.Amount(line.ListTotal);
        }
        // With a list sum of 100, lines that come to 90 and 85,50 to pay, the rows are 100, − 10,
        // − 4,50 and 85,50. Both deductions are listed even when they are zero, so the offer needs
        // a discount on a line and one on the whole to match its document.
        var (list, total) = (offer.Lines.Sum(line => line.ListTotal), offer.Lines.Sum(line => line.TotalPrice));
        yield return Numbers.Amount(list);
        yield return "− " + Numbers.Amount(list - total);
        yield return "− " + Numbers.Amount(total - offer.discountedSalePrice);
        yield return Numbers.Amount(offer.discountedSalePrice, "TRY");
    }

    /// <summary>
    /// Writes the numbers as they are, without Numbers.Amount, so two offers that differ by less
    /// than a cent give different texts.
    /// </summary>
    static string Shown(OfferSystem offer) =>
        string.Join(
            "\n",
            offer.Lines.Select(line =>
                $"{line.Code} {line.Quantity} × {line.Price} − {line.Discount} % = {line.TotalPrice}, {line.Choices}"
            )
        ) + $"\n{offer.discountedSalePrice}";

    /// <summary>
    /// A path that starts with a slash belongs to the demo server; anything else is taken as a full
    /// address. The call blocks until the content is there and throws if the server answers with an
    /// error status, which fails the test.
    /// </summary>
    byte[] Fetch(string address)
    {
        using var client = new HttpClient();
        return client.GetByteArrayAsync(address.StartsWith('/') ? demo.Server.Address + address : address).Result;
    }

    /// <summary>
    /// Gives a proposal as the server holds it, without what differs from one save to the next: its
    /// numbers, code and dates. Two saves of the same offer then give equal texts.
    /// </summary>
    string Stored(Visitor visitor, int id)
    {
        var request = QVSConnectionPool.Client.Get(QVS_URL.GET_PROPOSAL, $"?id={id}");
        visitor.Until(() => request.Done);
        var proposal = request.Result<ProposalDetails>()!;
        (proposal.Id, proposal.Code, proposal.OrderDate, proposal.CreateDate, proposal.ModifyDate) = (0, "", default, default, default);
        // The items carry numbers of their own and that of their proposal, which would differ
        // between two saves as well.
        foreach (var item in proposal.ProposalItems!)
            (item.Id, item.ProposalId) = (0, 0);
        return RecordJson.WritePlain(proposal);
    }

    /// <summary>
    /// The total is taken from the open offer before saving and then looked for in the workspace,
    /// which has to come to it from the stored room. The dearer front chosen first makes sure that
    /// a state from before the save would not pass.
    /// </summary>
    [Fact]
    public void The_overview_of_a_project_comes_to_what_the_offer_does()
    {
        const string project = "Çağlar Mutfak";
        using var visitor = new Visitor(demo);
        OpenKitchen(visitor, project);
        Configure(visitor, Article.SinkCabinet, "Kapak rengi", "Ceviz");
        // Upper units that somebody hides to see the wall are in the design all the same.
        visitor.World.Find<GUIScript>("SCRIPTS")!.Layers.Toggle("4");
        visitor.Click("Teklif");
        visitor.Until(() => OfferSystem.instance!.Lines.Any());
        var total = OfferSystem.instance!.discountedSalePrice;
        Assert.Contains(OfferSystem.instance.Lines, line => line.Code == Article.WallCabinet60);
        OfferSystem.instance.CloseOfferPanel();
        visitor.Click("Kaydet");
        // The workspace reads what the server has, so the scene may not change until the save has
        // reached the backend and is finished.
        visitor.Until(() => Repository.Current.Saved is { Place: SavePlace.Backend, Busy: false });
        visitor.World.OpenScene(SceneNames.Workspace);
        visitor.Until(() => visitor.World.SceneName == SceneNames.Workspace && visitor.Words.Contains(project));
        visitor.Click(project);
        visitor.Until(() => visitor.World.All<RoomCard>().Any());
        var ticked = visitor.World.All<RoomCard>().Single().Selector;
        ticked.IsCardSelected = true;
        visitor.Until(() => !PanelHandler.Current!.OfferButton.Need<Button>().Busy);
        PanelHandler.Current!.OpenOfferPanel();
        visitor.Frames(2);
        Assert.Contains("Toplam " + Numbers.Amount(total, "TRY"), visitor.Words);

        // Earlier versions stored prices without their currency. Then the room costs what it will when it is opened.
        PanelHandler.Current.CloseOfferPanel();
        // These are the records that the workspace holds in memory. Changing them here acts on the
        // next adding up, without another save.
        var records = Repository.Current.SelectedProject!.CustomerRooms[0].RoomDesigns![0].CustomerRoomProducts!;
        foreach (var record in records)
            record.ObjectText = record.ObjectText?.Replace("\"Currency\"", "\"None\"");
        // The inner assignment runs first and unticks the card; its value false is negated and
        // assigned, which ticks the card again. One statement thus makes the overview add up the
        // room anew.
        void TickAgain() => ticked.IsCardSelected = !(ticked.IsCardSelected = false);
        TickAgain();
        visitor.Until(() => visitor.Words.Contains("Toplam " + Numbers.Amount(total, "TRY")));
        // Takes the records that count towards an offer: they have a price, and their article is
        // included in proposals. The last but one gets a wrong price without a currency, and the
        // total must not move, because the article can still be asked for.
        var sold = records.FindAll(record => record.Price > 0 && Repository.ArticleOf(record) is { NodeObject.IncludeToProposal: true });
        (sold[^2].Price, sold[^2].SalesPrice) = (158, 0);
        TickAgain();
        visitor.Until(() => visitor.Words.Contains("Toplam " + Numbers.Amount(total, "TRY")));
        // Nobody knows the currency of what has left the catalogue.
        var gone = sold[^1];
        (gone.Price, gone.SalesPrice, gone.ObjectText, gone.ProductId) = (158, 0, null, 0);
        (gone.ProductCode, gone.ProductUrl) = ("VN-0", "yok");
        TickAgain();
        // The sum in TRY without the lost product is not worked out here, so just the beginning
        // and the end are checked. The end shows its 158,00 as an addend of its own, with no
        // currency behind it.
        visitor.Until(() =>
            visitor.Words.Any(word =>
                word.StartsWith("Toplam ", StringComparison.Ordinal) && word.EndsWith(" TRY + 158,00", StringComparison.Ordinal)
            )
        );
    }

    /// <summary>
    /// Leaves the designer while a save is held up and looks at the overview in between. Removing a
    /// cabinet beforehand gives the unsaved room a total different from the stored one.
    /// </summary>
    [Fact]
    public void The_overview_counts_what_is_on_its_way_to_the_server()
    {
        using var visitor = new Visitor(demo);
        OpenKitchen(visitor, "Harbour Loft");
        var designer = visitor.World.Find<GUIScript>("SCRIPTS")!;
        TouchControl.instance!.Select(
            visitor.World.Tagged(PlacedProducts.Tag).First(item => item.Need<ObjectProperties>().kodu == Article.FridgeCabinet)
        );
        designer.Hand.DeleteObject();
        visitor.Frames(2);
        var total = OfferNow(visitor).Paid;
        // The answer to this request stays with the server until LetAnswersCome, which keeps the
        // save unfinished for as long as the test needs.
        demo.Server.Faults.Add(new Fault(QVS_URL.GET_ROOMDESIGNS, FaultKind.Late));
        visitor.Click("Kaydet");
        visitor.UntilHeld();
        designer.Leaving.Leave();
        visitor.Until(() => visitor.World.All<RoomCard>().Any());
        visitor.World.All<RoomCard>().First().Selector.IsCardSelected = true;
        // Gives the overview time to show a total too early. While the save is under way it has to
        // show the dots in place of a number.
        visitor.Stay(0.5);
        Assert.Contains("Toplam …", visitor.Words);
        visitor.LetAnswersCome();
        visitor.Until(() => visitor.Words.Contains("Toplam " + Numbers.Amount(total, "TRY")));
    }

    /// <summary>
    /// Compares sums in two currencies across all the places that show them. First the untouched
    /// offer has to match the room, then the agreed prices have to match the mails and documents,
    /// and at the end the overview still has to show the room's own prices.
    /// </summary>
    [Fact]
    public void One_sum_stands_in_the_room_its_offer_the_mails_the_document_and_the_overview()
    {
        const string project = "Bebek Daire 4";
        using var visitor = new Visitor(demo);
        MailSettings.Configure(new Settings("none"), demo.Server.Address, demo.Server.MailPort);
        OpenKitchen(visitor, project);
        var offer = OfferSystem.instance!;
        // Works out the expected prices from the placed products themselves, by currency, leaving
        // out those that are not part of the offer.
        var prices = visitor
            .World.Tagged(PlacedProducts.Tag)
            .Where(item => item.Need<ObjectProperties>().teklifeDahilEdilecekMi)
            .SelectMany(ProductPrice.InCurrencies)
            .ToLookup(one => one.Currency, one => one.Price.Amount);
        // Keeps the order in which the currencies turn up, because the joined sums are compared as
        // text. Sorting happens for the check below alone.
        string[] currencies = [.. prices.Select(same => same.Key)];
        Assert.Equal(["EUR", "TRY"], currencies.Order());
        string Sum(Func<string, decimal> paid) => string.Join(" + ", currencies.Select(code => Numbers.Amount(paid(code), code)));
        // Switches the editor to the currency and leaves it there. After Sum(Offered) the last
        // currency stays chosen, so code that needs a certain one has to choose it again.
        decimal Offered(string code)
        {
            offer.ShowCurrency(code);
            Assert.Equal(Numbers.Amount(offer.discountedSalePrice, code), visitor.Find<Text>("DiscountedPriceText").Content);
            return offer.discountedSalePrice;
        }
        var room = Sum(code => prices[code].Sum());
        visitor.Click("Teklif");
        visitor.Until(() => offer.Lines.Any());
        Assert.Equal(room, Sum(Offered));

        // Each currency is changed while it is shown: a new price and 3,5 percent off in EUR, then
        // a line discount, a price with a thousands point and a fixed amount off in TRY. The odd
        // cents bring out differences in rounding.
        offer.ShowCurrency("EUR");
        offer.ChangeObjectPrice(offer.Lines.First(), "277,77");
        offer.TakeDiscount("3,5");
        offer.ShowCurrency("TRY");
        offer.ChangeObjectDiscount(offer.Lines.First(), "33,33");
        offer.ChangeObjectPrice(offer.Lines.Last(), "1.234,56");
        offer.SetDiscountType(percent: false);
        Assert.Null(offer.TakeDiscount("987,65"));
        var agreed = Sum(Offered);
        Assert.NotEqual(room, agreed);
        // The "<" is the start of the next tag and proves that the sum ends there. Without it, the
        // amount of the first currency would also be found at the beginning of a sum of both.
        Assert.Contains($"Toplam Fiyat : {agreed}<", Mailed("Özet yaz…"));
        foreach (var code in currencies)
        {
            // Offered also switches the editor, and the mail, the save and the document that
            // follow are all about the currency shown.
            var paid = Numbers.Amount(Offered(code), code);
            Assert.Contains($"Toplam Fiyat : {paid}<", Mailed("İleti yaz…"));
            Save(visitor, offer);
            offer.SendProposalMail();
            visitor.Until(() => visitor.Sees("Teklif gönderildi"));
            Assert.Equal(paid, Amounts(Fetch($"/outbox/{demo.Server.Outbox[^1].Id}/files/0"))[^1]);
        }
        offer.CloseOfferPanel();

        visitor.World.OpenScene(SceneNames.Workspace);
        visitor.Until(() => visitor.World.SceneName == SceneNames.Workspace && visitor.Words.Contains(project));
        visitor.Click(project);
        visitor.Until(() => visitor.World.All<RoomCard>().Any());
        visitor.World.All<RoomCard>().First().Selector.IsCardSelected = true;
        // Prices agreed in the offer do not change the room, so the overview has to show the sum
        // from before the changes.
        visitor.Until(() => visitor.Words.Contains("Toplam " + room));

        // Sends a mail by the given menu entry and returns its body. The outbox is counted before
        // the clicks, since it may already hold earlier mails and the new one is known by the
        // growing count.
        string Mailed(string way)
        {
            var before = demo.Server.Outbox.Count;
            visitor.Click("E-posta gönder");
            visitor.Click(way);
            visitor.Click("Gönder");
            visitor.Until(() => demo.Server.Outbox.Count > before);
            // The body is HTML, so characters written as entities have to be decoded before it is
            // compared with plain text.
            return WebUtility.HtmlDecode(Encoding.UTF8.GetString(Fetch($"/outbox/{demo.Server.Outbox[^1].Id}/body")));
        }
    }

    /// <summary>
    /// Follows a customer, who gets tiles for his rooms where the staff gets cards. He can tick
    /// them and see their sum, but is offered no deletion.
    /// </summary>
    [Fact]
    public void Customers_see_what_their_ticked_rooms_come_to()
    {
        using var visitor = new Visitor(demo);
        visitor.OpenHome(asCustomer: true);
        visitor.Until(() => visitor.Words.Contains("Bebek Daire 4"));
        visitor.Click("Bebek Daire 4");
        visitor.Until(() => visitor.World.All<RoomTile>().Any());
        visitor.Frames(10);
        // Elif has made them for him: he may not delete them.
        foreach (var room in visitor.World.All<RoomTile>().ToArray())
            room.Selector.Checked!.On = true;
        visitor.Frames(2);
        Assert.True(visitor.Sees("2 oda seçili"));
        Assert.DoesNotContain("Sil", visitor.Words);
        visitor.Until(() => !PanelHandler.Current!.OfferButton.Need<Button>().Busy);
        visitor.Click(visitor.Words.First(word => word.StartsWith("Toplam ", StringComparison.Ordinal)));
        Assert.True(visitor.Sees("Seçili odalar"));
        visitor.Press(Key.Escape);
        // From one room he finds the other one.
        foreach (var room in (string[])["Yatak odası", "Salon"])
        {
            // In the second round this is the view to which leaving the first room has led; it has
            // to name the other room too.
            visitor.Until(() => visitor.Sees(room));
            visitor.Click(room);
            visitor.Until(() => visitor.World.SceneName == SceneNames.Designer);
            visitor.World.Find<GUIScript>("SCRIPTS")!.Leaving.Leave();
        }
        visitor.Until(() => visitor.World.All<RoomTile>().Any());
    }

    /// <summary>
    /// The fault is added after the first total has come, so it meets the second adding up.
    /// UntilHeld ends when a request is held; had the first prices been reused, none would be sent
    /// and the test would fail there.
    /// </summary>
    [Fact]
    public void Prices_are_asked_for_anew_when_rooms_are_ticked_the_next_time()
    {
        using var visitor = new Visitor(demo);
        visitor.OpenHome();
        visitor.Until(() => visitor.Words.Contains("Çağlar Mutfak"));
        visitor.Click("Çağlar Mutfak");
        visitor.Until(() => visitor.World.All<RoomCard>().Any());
        var room = visitor.World.All<RoomCard>().Single().Selector;
        room.IsCardSelected = true;
        visitor.Until(() => !PanelHandler.Current!.OfferButton.Need<Button>().Busy);
        demo.Server.Faults.Add(new Fault("ProductWCodeDetailOnly", FaultKind.Late));
        room.IsCardSelected = false;
        room.IsCardSelected = true;
        visitor.UntilHeld();
        visitor.LetAnswersCome();
        visitor.Until(() => !PanelHandler.Current!.OfferButton.Need<Button>().Busy);
    }

    /// <summary>
    /// The request goes out under one language and its answer is held while another one is chosen.
    /// The title has to be in the language that holds when the answer is read.
    /// </summary>
    [Fact]
    public void A_product_is_read_in_the_language_that_was_chosen_while_it_was_asked_for()
    {
        using var visitor = new Visitor(demo);
        visitor.OpenHome();
        demo.Server.Faults.Add(new Fault("ProductWCodeDetailOnly", FaultKind.Late));
        var product = new ObjectProperties { kodu = Article.WallCabinet60 };
        var asking = Repository.Current.Run(product.AskDetails());
        visitor.UntilHeld();
        Translation.Choose("EN");
        visitor.LetAnswersCome();
        visitor.Until(() => asking.Done);
        Assert.Equal("Wall cabinet 60, one door", product.Details!.Title);
    }

    /// <summary>
    /// Every request for details would fail here, so NotFound can come about just when none is sent
    /// for a product without a code.
    /// </summary>
    [Fact]
    public void Nobody_is_asked_what_something_without_a_code_costs()
    {
        using var visitor = new Visitor(demo);
        visitor.OpenHome();
        demo.Server.Faults.Add(new Fault("ProductWCodeDetailOnly", FaultKind.Fails));
        var product = new ObjectProperties();
        var asking = Repository.Current.Run(product.AskDetails());
        visitor.Until(() => asking.Done);
        // The server is shared with the other tests, so a fault that no request has met must not
        // stay behind.
        demo.Server.Faults.Clear();
        Assert.Equal(DetailsAnswer.NotFound, product.Answer);
    }

    /// <summary>
    /// The answers arrive when the workspace that asked for them has been left. The same room,
    /// ticked again in the new workspace, must still come to an end and not wait for those lost
    /// answers.
    /// </summary>
    [Fact]
    public void Whoever_leaves_while_a_room_is_added_up_learns_its_total_when_he_is_back()
    {
        const string project = "Çağlar Mutfak";
        using var visitor = new Visitor(demo);
        visitor.OpenHome();
        void Tick()
        {
            visitor.Until(() => visitor.Words.Contains(project));
            visitor.Click(project);
            visitor.Until(() => visitor.World.All<RoomCard>().Any());
            visitor.World.All<RoomCard>().Single().Selector.IsCardSelected = true;
        }
        demo.Server.Faults.Add(new Fault("ProductWCodeDetailOnly", FaultKind.Late));
        Tick();
        visitor.UntilHeld();
        visitor.World.OpenScene(SceneNames.Offer);
        visitor.Until(() => visitor.World.SceneName == SceneNames.Offer);
        visitor.LetAnswersCome();
        visitor.World.OpenScene(SceneNames.Workspace);
        visitor.Until(() => visitor.World.SceneName == SceneNames.Workspace);
        PanelHandler.Current!.OpenVNHomePanel();
        Tick();
        visitor.Until(() => !PanelHandler.Current!.OfferButton.Need<Button>().Busy, seconds: 20);
    }

    /// <summary>All that people read of the rows, and whether they see their pictures.</summary>
    static string[] Rows(Visitor visitor, OfferSystem offer)
    {
        // Choices and pictures arrive after the rows themselves. A line without selections has no
        // choices to wait for and counts as ready.
        visitor.Until(() => offer.Lines.All(line => line.Selections.Count == 0 || line.Choices.Length > 0));
        visitor.Until(() => offer.Lines.All(line => line.Object.Child("Cells/OfferObjectTexture")!.Need<Image>().Picture is not null));
        return
        [
            .. offer.Lines.Select(line =>
                string.Join(" | ", line.Object.All<Text>().Select(text => text.Content).Where(text => text.Length > 0))
                + string.Join(" | ", line.Object.All<TextInput>().Select(field => field.Text))
                + $" | {line.Object.FirstBelow<Tooltip>()!.Text} | {line.CurrencyCode}"
            ),
        ];
    }

    /// <summary>
    /// Compares the rows of one kitchen when first made, when opened from the stored proposal, and
    /// when made from the room again after a changed offer was sent.
    /// </summary>
    [Theory]
    [InlineData("TR")]
    [InlineData("EN")]
    public void Every_row_is_complete_when_it_is_made_opened_changed_sent_and_made_anew(string language)
    {
        const string project = "Demirtaş Evi";
        using var visitor = new Visitor(demo);
        // All rows are seen at once.
        visitor.World.WindowSize = new(2600, 1800);
        OpenKitchen(visitor, project);
        // The language changes after the kitchen is open, because the helpers click Turkish words.
        // For the same reason it goes back to Turkish before GoOn and is chosen once more
        // afterwards.
        Translation.Choose(language);
        var offer = OfferSystem.instance!;
        offer.ShowOffer();
        visitor.Until(() => offer.Lines.Any());
        var made = Rows(visitor, offer);
        Assert.All(offer.Lines, line => Assert.All([line.Name, line.Code, line.Sizes, line.Article.Description], Assert.NotEmpty));
        offer.SaveProposalDesign();
        visitor.Until(() => offer.IsSaved);
        var first = offer.ProposalID;

        visitor.World.OpenScene(SceneNames.Workspace);
        visitor.Until(() => visitor.World.SceneName == SceneNames.Workspace && PanelHandler.Current is not null);
        PanelHandler.Current!.OpenProposal(first);
        visitor.Until(() => OfferSystem.instance is { IsSaved: true });
        // The scene was opened anew, so the offer has to be fetched again from
        // OfferSystem.instance.
        offer = OfferSystem.instance!;
        Assert.Equal(made, Rows(visitor, offer));
        // This discount belongs to the second proposal. The room does not know of it, so the rows
        // made from the room at the end must equal the first ones.
        offer.ChangeObjectDiscount(offer.Lines.Last(), "10");
        offer.SaveProposal();
        visitor.Until(() => offer.IsSaved && offer.ProposalID != first);
        offer.SendProposalMail();
        // Looks for the mail by the offer's number, since the outbox may hold mails of other
        // offers.
        visitor.Until(() => demo.Server.Outbox.Any(mail => mail.Subject.Contains(offer.Number)));

        Translation.Choose("TR");
        visitor.World.OpenScene(SceneNames.Workspace);
        visitor.Until(() => visitor.World.SceneName == SceneNames.Workspace);
        // The home shows its offers too.
        visitor.Click("Projelerim");
        visitor.Frames(2);
        GoOn(visitor, project);
        Translation.Choose(language);
        offer = OfferSystem.instance!;
        offer.ShowOffer();
        visitor.Until(() => offer.Lines.Any());
        Assert.Equal(made, Rows(visitor, offer));
    }

    /// <summary>
    /// Opens the offer, takes its texts and its sum, and closes it, so that the room can be worked
    /// on again. At least one line must have choices, or the wait does not end.
    /// </summary>
    static (string Rows, decimal Paid) OfferNow(Visitor visitor)
    {
        var offer = OfferSystem.instance!;
        offer.ShowOffer();
        visitor.Until(() => offer.Lines.Any(line => line.Choices.Length > 0));
        var now = (Shown(offer), offer.discountedSalePrice);
        offer.CloseOfferPanel();
        visitor.Frames(2);
        return now;
    }

    /// <summary>
    /// Applies the configurator without choosing anything. Whatever it reads from a product and
    /// writes back must leave the offer as it was.
    /// </summary>
    [Theory]
    [InlineData("Çağlar Mutfak")]
    [InlineData("Harbour Loft")]
    public void A_look_into_the_configurator_changes_neither_words_nor_sum(string project)
    {
        using var visitor = new Visitor(demo);
        OpenKitchen(visitor, project);
        var before = OfferNow(visitor);
        foreach (var code in (string[])[Article.DrawerCabinet80, Article.WallCabinet60, Article.FridgeCabinet])
        {
            // Not each of the kitchens has all three cabinets; those that are missing are passed
            // over.
            if (visitor.World.Tagged(PlacedProducts.Tag).Find(item => item.Need<ObjectProperties>().kodu == code) is not { } item)
                continue;
            TouchControl.instance!.Select(item);
            visitor.Frames(2);
            visitor.Click("Yapılandır");
            visitor.Until(() => visitor.Words.Contains("Gövde rengi"));
            visitor.Frames(20);
            visitor.Click("Odaya uygula");
            TouchControl.instance.DeselectObject();
            visitor.Frames(2);
        }
        Assert.Equal(before, OfferNow(visitor));
    }

    /// <summary>
    /// The first sum is read with the stored choices, the second after they have been emptied in
    /// all holders. The price must then follow from what the products still show.
    /// </summary>
    [Fact]
    public void A_walnut_kitchen_costs_what_its_walnut_does_also_where_no_choices_were_stored()
    {
        using var visitor = new Visitor(demo);
        OpenKitchen(visitor, "Harbour Loft");
        Assert.Equal(396200, OfferNow(visitor).Paid);
        foreach (var holder in visitor.World.All<CatalogSelection>().ToArray())
            holder.SelectionList = [];
        Assert.Equal(396200, OfferNow(visitor).Paid);
    }

    [Fact]
    public void The_offer_names_the_finishes_that_are_seen()
    {
        using var visitor = new Visitor(demo);
        OpenKitchen(visitor, "Çağlar Mutfak");
        var door = visitor.World.Tagged(PlacedProducts.Tag).Single(item => item.Need<ObjectProperties>().kodu == Article.FlushDoor);
        // Mirrors the door by turning the sign of its width. The offer has to call it "Sağda",
        // while its size stays 90 × 212 × 7 and does not count as a size of its own.
        door.LocalScale = door.LocalScale with { X = -door.LocalScale.X };
        visitor.Click("Teklif");
        var cabinet = OfferSystem.instance!;
        visitor.Until(() => cabinet.Lines.Any(line => line.Choices.Length > 0));
        Assert.Equal(
            ("90 × 212 × 7", false, true),
            cabinet
                .Lines.Where(line => line.Code == Article.FlushDoor)
                .Select(line => (line.Sizes, line.Article.HasOwnSize, line.Choices.Contains("Sağda")))
                .Single()
        );
        string[] withFronts = ["Alt dolap", "çekmece", "Ocak", "Bulaşık", "Köşe", "Üst dolap", "Kiler", "Buzdolabı"];
        var cabinets = cabinet.Lines.Where(line => withFronts.Any(word => line.Name.Contains(word))).ToArray();
        // Assert.All passes on an empty list, so this makes sure that there are cabinets to check.
        Assert.True(cabinets.Length > 4);
        Assert.All(cabinets, line => Assert.Contains("Orman", line.Choices));
    }

    [Fact]
    public void Choices_are_offered_at_todays_price_whatever_the_stored_design_says()
    {
        using var visitor = new Visitor(demo);
        OpenKitchen(visitor, "Çağlar Mutfak");
        var item = visitor.World.Tagged(PlacedProducts.Tag).First(item => item.Need<ObjectProperties>().kodu == Article.SinkCabinet);
        // Reads the choices anew at each call, as configuring the cabinet may have changed them.
        // That is also why the foreign number is set again after Configure.
        IReadOnlyList<CustomerRoomProductSelection> Choices() => CatalogSelection.HolderOf(item)!.ChoicesOf(item);
        // Another server has given the number of the sofa to the cabinet.
        void NumberAsElsewhere()
        {
            item.Need<ObjectProperties>().ProductId = 1002;
            foreach (var choice in Choices())
                choice.CustomerRoomProductId = 1002;
        }
        NumberAsElsewhere();
        Assert.Same(item, Configure(visitor, Article.SinkCabinet, "Kapak rengi", "Ceviz"));
        var price = ProductPrice.OfPart(item).Amount;
        NumberAsElsewhere();
        // A price that no choice can have: if the stored one were used, the line would differ
        // plainly from the expected price.
        foreach (var choice in Choices())
            choice.price = -1000;
        // The prices of choices may be missing where those of the products have come.
        var fault = new Fault("CatalogPropertyDetailByProduct", FaultKind.Fails);
        demo.Server.Faults.Add(fault);
        visitor.Click("Teklif");
        visitor.Until(() => visitor.Sees("Bazı fiyatlar güncellenemedi."));
        demo.Server.Faults.Remove(fault);
        visitor.Click("Yeniden dene");
        // The Loading may be hidden when it has nothing to show, so it is searched for among
        // hidden objects too.
        visitor.Until(() => !OfferSystem.instance!.offerPanelGO.FirstBelow<Loading>(hiddenToo: true)!.Busy);
        Assert.Equal(price, OfferSystem.instance!.Lines.First(line => line.Code == Article.SinkCabinet).Price);
    }

    /// <summary>
    /// Sends a proposal straight to the server, past the editor, with a total and one item but no
    /// amount after discounts. Its document has to end with the 100 and not with zero.
    /// </summary>
    [Fact]
    public void What_was_stored_without_a_total_is_no_gift_in_its_document()
    {
        using var visitor = new Visitor(demo);
        visitor.OpenHome();
        T Ask<T>(HttpRequest request)
            where T : class
        {
            visitor.Until(() => request.Done);
            return request.Result<T>()!;
        }
        var customer = Ask<CustomerFR>(QVSConnectionPool.Client.Get(QVS_URL.GET_CUSTOMER, $"?id={"ayse@demirtas.example"}")).Id;
        var sent = new AddUpdateProposal
        {
            CustomerId = customer,
            TotalPrice = 100,
            ProposalItems =
            [
                new()
                {
                    ProductId = 1002,
                    Quantity = 1,
                    Price = 100,
                    SalesPrice = 100,
                    TotalPrice = 100,
                    CurrencyCode = "TRY",
                },
            ],
        };
        var id = Ask<Proposal>(QVSConnectionPool.Client.PostJson(QVS_URL.ADD_PROPOSAL, sent.ToJSON())).Id;
        // The line's amount and the final sum with its currency. As nothing is taken off, there
        // are no rows between them.
        Assert.Equal(
            ["100,00", "100,00 TRY"],
            Amounts(Fetch(Ask<string>(QVSConnectionPool.Client.Get(QVS_URL.GET_PROPOSALPDF, $"?id={id}"))))
        );
    }

    /// <summary>
    /// Follows one offer with a line discount of 10 percent and 5 percent off the whole through
    /// mail, document, reopening and a second save, and then repeats the comparison with amounts
    /// that are hard to round.
    /// </summary>
    [Fact]
    public void Editor_mail_document_and_reopened_offer_agree_to_the_cent()
    {
        using var visitor = new Visitor(demo);
        OpenKitchen(visitor, "Demirtaş Evi");
        Configure(visitor, Article.DrawerCabinet80, "Kapak rengi", "Ceviz");
        visitor.Click("Teklif");
        var offer = OfferSystem.instance!;
        // The lines can be there before their choices, and the next step finds its line by the
        // word "Ceviz".
        visitor.Until(() => offer.Lines.Any(line => line.Choices.Contains("Ceviz")));
        offer.ChangeObjectDiscount(offer.Lines.First(line => line.Choices.Contains("Ceviz")), "10");
        offer.TakeDiscount("5");
        Save(visitor, offer);
        Assert.Equal((17, 386145.55m), (offer.Lines.Count(), offer.discountedSalePrice));
        offer.SendProposalMail();
        visitor.Until(() => visitor.Sees("Teklif gönderildi"));
        var mail = demo.Server.Outbox[^1];
        // The receiver is written as a name with the address in angle brackets; the second piece
        // of the split is what stands between them.
        Assert.Equal("ayse@demirtas.example", mail.To.Split('<', '>')[1]);
        var document = Fetch($"/outbox/{mail.Id}/files/0");
        Assert.Equal(AmountsOf(offer), Amounts(document));
        using (var pages = PdfDocument.Open(document))
            Assert.Contains(
                "Kapakrengi:Ceviz",
                string.Concat(pages.GetPages().SelectMany(page => page.Letters).Select(letter => letter.Value.Trim()))
            );

        // Opened again in the workspace it is the same offer, and so is what a second save stores.
        var (first, shown) = (offer.ProposalID, Shown(offer));
        visitor.World.OpenScene(SceneNames.Workspace);
        visitor.Until(() => visitor.World.SceneName == SceneNames.Workspace && PanelHandler.Current is not null);
        PanelHandler.Current!.OpenProposal(first);
        // IsSaved may hold before the choices have come, and Shown includes them, so both are
        // waited for.
        visitor.Until(() => OfferSystem.instance is { IsSaved: true } opened && opened.Lines.Any(line => line.Choices.Length > 0));
        offer = OfferSystem.instance!;
        Assert.Equal(shown, Shown(offer));
        offer.SaveProposal();
        // Saving makes a new proposal with a number of its own, which leaves the first one on the
        // server for the comparison.
        visitor.Until(() => offer.ProposalID != first);
        Assert.Equal(Stored(visitor, first), Stored(visitor, offer.ProposalID));

        var cabinet = offer.Lines.First(line => line.Choices.Contains("Kapak rengi: Ceviz"));
        var front = cabinet.Selections.Single(choice => choice.SelectionText == "Kapak rengi");
        // Empties the line's choices, so that the text awaited below can come from nothing but the
        // request that follows.
        cabinet.Describe([]);
        offer.Run(
            ObjectProperties.PostCatogory_ConfOffer(
                cabinet.ProductId,
                front.CatalogPropertyId,
                0,
                front.SelectionValue,
                cabinet.Object,
                "Kapak rengi"
            )
        );
        visitor.Until(() => cabinet.Choices == "Kapak rengi: Ceviz");

        // Thirds of a cent, a line that costs nothing, and an amount off.
        var lines = offer.Lines.ToArray();
        // Seven times 99,99 is 699,93, and 33,33 percent off leaves 466,643331, which has to be
        // rounded alike in the editor and the document. The second line comes to zero and so has
        // to show its list amount as well.
        offer.ChangeObjectPrice(lines[0], "99,99");
        offer.ChangeObjectCount(lines[0], "7");
        offer.ChangeObjectDiscount(lines[0], "33,33");
        offer.ChangeObjectDiscount(lines[1], "100");
        offer.SetDiscountType(percent: false);
        Assert.Null(offer.TakeDiscount("12.345,67"));
        Save(visitor, offer);
        offer.GetProposalPDF();
        visitor.Until(() => visitor.World.All<TextInput>().Any(field => field.Text.Contains(".pdf")));
        var address = visitor.World.All<TextInput>().First(field => field.Text.Contains(".pdf")).Text;
        // The field may have other words before the address, so everything up to "http" is cut
        // off.
        Assert.Equal(AmountsOf(offer), Amounts(Fetch(address[address.IndexOf("http", StringComparison.Ordinal)..])));
    }
}
