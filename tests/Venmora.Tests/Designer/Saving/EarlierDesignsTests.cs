/*
 * Adds one article per case to a catalogue of its own, places them all, changes the saved records
 * to what an earlier version would have left, and opens them again. Code, name, price and currency
 * must then agree in the project's overview, the designer, the mails, the offer's document and the
 * stored proposals. The catalogue has to be changed before a DemoServer is started on its folder,
 * and the records are aged between saving and opening. A second test does the same for a cabinet
 * with options and a set whose chair is gone. Overview and Tick read the total on the project's
 * page and are open to other tests.
 */
using System.Globalization;
using System.Net;
using Engine;
using Newtonsoft.Json.Linq;
using UglyToad.PdfPig;
using Venmora.Backend;
using Venmora.Designer;
using Venmora.Offers;
using Venmora.Products;
using Venmora.Shell;
using Venmora.Tests.Workspace;
using Venmora.Workspace;
using static Venmora.Tests.Designer.FurnishingTests;

namespace Venmora.Tests.Designer;

/// <summary>
/// Designs as earlier versions stored them, in a catalogue where articles share packages, are sold in five currencies and are not all
/// described alike.
/// </summary>
public sealed class EarlierDesignsTests : IDisposable
{
    /// <summary>An article that looks like another one, what is paid for it, and what was stored of it.</summary>
    sealed record Case(string Code, string Twin, string Name, decimal Paid, string Currency, Action<DesignObjectDTO> Age)
    {
        /// <summary>What the catalogue says of its price; what is paid is the list price otherwise.</summary>
        public string Sold { get; init; } = $$"""{"Price":{{Paid.ToString(CultureInfo.InvariantCulture)}},"SalesPrice":null}""";

        /// <summary>What all its parts wear.</summary>
        public string? Texture { get; init; }

        /// <summary>It has left the library and the catalogue since.</summary>
        public bool IsGone { get; init; }
    }

    /// <summary>
    /// Copies ClientObjectId into ProductCode, so a case that wants another name there has to set
    /// it before calling this.
    /// </summary>
    static void StoreOnWall(DesignObjectDTO record) =>
        (record.ProductCode, record.ObjectText) = (record.ClientObjectId, Without(record, "Code", "Prices", "Currency", "Unit", "Own"));

    /// <summary>
    /// Unlike on a wall, the code stays in the state, so just the price and its currency have to be
    /// found again.
    /// </summary>
    static void StoreInNoCurrency(DesignObjectDTO record) => record.ObjectText = Without(record, "Prices", "Currency", "Unit", "Own");

    /// <summary>
    /// The order counts: records are matched to cases by position. The digits of each code become
    /// the product's Id, so they must be a number. Paid is the expected result after all rules.
    /// VN-9009 pays the texture group's 50570 less the article's own discount of 38900 - 35010 =
    /// 3890, which gives 46680. VN-9011 and VN-9012 round the half cent of 10.005 up to 10.01.
    /// VN-9019 ignores the negative sales price and pays 250.
    /// </summary>
    static readonly Case[] cases =
    [
        // The object's name stood for the code of what hangs on a wall; it may be another article's code.
        new("VN-9001", Article.RoundMirror, "Deniz aynası", 6736.87m, "TRY", StoreOnWall),
        new("VN-9002", Article.RoundMirror, "Göl aynası", 158, "EUR", record =>
        {
            // Set before StoreOnWall, which copies it into ProductCode: the record then carries
            // the code of the mirror that VN-9002 was cloned from.
            record.ClientObjectId = Article.RoundMirror;
            StoreOnWall(record);
        }),
        // Its package has another name by now.
        new("VN-9003", Article.Armchair, "Rüzgâr koltuk", 1299.99m, "USD", record => record.ObjectText = Without(record, "Currency")),
        // Nothing but a name tells what it is, and that in another language.
        new("VN-9004", Article.Pouf, "Yosun puf", 310.40m, "GBP", record =>
            (record.ProductCode, record.ProductTitle, record.ObjectText) = ("BOŞ", "EN Yosun puf", null)
        ),
        // The price was in the record alone.
        new("VN-9005", Article.Pouf, "Çakıl puf", 275.05m, "CHF", record => record.ObjectText = Without(record, "Prices", "Unit")),
        // It has been called something else since, and another one has its old name.
        new("VN-9006", Article.RoundMirror, "Dere aynası", 360.30m, "USD", record =>
        {
            // This is the present name of VN-9002, so whoever goes by the title alone finds the
            // wrong mirror.
            record.ProductTitle = "Göl aynası";
            StoreOnWall(record);
        }),
        // A wall's record has no room for a sales price.
        new("VN-9007", Article.RoundMirror, "Ova aynası", 720.60m, "USD", StoreOnWall)
        {
            Sold = """{"Price":900.74,"SalesPrice":720.6}""",
        },
        new("VN-9008", Article.Pouf, "Ada puf", 5470.98m, "TRY", StoreInNoCurrency) { Sold = """{"Price":0,"SalesPrice":5470.98}""" },
        // The texture's group costs more, and its price is a text.
        new("VN-9009", Article.TwoSeatSofa, "Koy kanepe", 46680, "TRY", StoreInNoCurrency)
        {
            Sold = """{"Price":38900,"SalesPrice":35010,"UlStr5":"50.570"}""",
            Texture = Article.TanLeather,
        },
        // There has been a new price list.
        new("VN-9010", Article.Pouf, "Mercan puf", 124.45m, "GBP", record =>
        {
            // The stored 99 must give way to the 124.45 that the catalogue says now.
            record.Price = 99;
            StoreInNoCurrency(record);
        }),
        // The catalogue has no price for it any more.
        new("VN-9013", Article.Pouf, "Toz puf", 88, "GBP", record =>
        {
            // With no price in the catalogue the stored 88 holds, while the currency, which the
            // record has lost, still has to come out as GBP.
            record.Price = 88;
            StoreInNoCurrency(record);
        }) { Sold = """{"Price":null,"SalesPrice":null}""" },
        // This version has stored it, and there has been a new price list.
        new("VN-9015", Article.Pouf, "Yel puf", 512.30m, "EUR", record => record.Price = 430),
        // It is sold in another currency since.
        new("VN-9016", Article.TwoSeatSofa, "Körfez kanepe", 1290, "GBP", record =>
        {
            // The record says 50570 TRY, the price of the leather's group. The catalogue now says
            // 1290 GBP and leaves the group prices blank, so the leather costs no more than the
            // list price.
            record.Price = 50570;
            SetState(record, "Currency", "TRY");
            SetState(record, "Prices", new JArray(38900, 41000, 43000, 46000, 50570));
        }) { Texture = Article.TanLeather, Sold = """{"Price":1290,"SalesPrice":null,"USrt2":"","UStr3":"","UStr4":" ","UlStr5":""}""" },
        // People write currencies in many ways.
        new("VN-9017", Article.Pouf, "Çiy puf", 75.5m, "USD", _ => { })
        {
            Sold = """{"Price":75.5,"SalesPrice":null,"CurrencyCode":" usd "}""",
        },
        new("VN-9018", Article.Pouf, "Buz puf", 4100, "TRY", record => SetState(record, "Currency", "tl"))
        {
            Sold = """{"Price":4100,"SalesPrice":null,"CurrencyCode":"TL"}""",
        },
        // No price is below nothing, and no discount over 100 %.
        new("VN-9019", Article.Pouf, "Kar puf", 250, "EUR", StoreInNoCurrency) { Sold = """{"Price":250,"SalesPrice":-1}""" },
        new("VN-9020", Article.Pouf, "Tuz puf", 61, "CHF", record => record.Price = 61) { Sold = """{"Price":-5,"SalesPrice":-5}""" },
        // Some raise what they sell for and not the list price.
        new("VN-9021", Article.Pouf, "Taş puf", 120, "USD", StoreInNoCurrency) { Sold = """{"Price":100,"SalesPrice":120}""" },
        // What is sold by the metre stands there once.
        new("VN-9022", Article.Pouf, "Nem puf", 33.34m, "GBP", record => (record.Quantity, record.ProductUnit) = (2.5m, "m²"))
        {
            Sold = """{"Price":33.335,"SalesPrice":null,"SalesType":"m²"}""",
        },
        // Each piece costs whole cents.
        new("VN-9011", Article.Pouf, "Kum puf", 10.01m, "CHF", _ => { }) { Sold = """{"Price":10.005,"SalesPrice":null}""" },
        new("VN-9012", Article.Pouf, "Kil puf", 10.01m, "CHF", StoreInNoCurrency) { Sold = """{"Price":10.005,"SalesPrice":null}""" },
        new("VN-9014", Article.Pouf, "Sis puf", 309.60m, "EUR", record =>
            (record.ProductCode, record.ProductId, record.ProductTitle) = ("VN-8013", 8013, "Eski puf")
        )
        {
            IsGone = true,
        },
    ];

    public void Dispose() => catalogue.Dispose();

    /// <summary>
    /// Returns the record's state without the named entries and leaves the record itself alone. A
    /// name that is not there is skipped, but ObjectText must not be null.
    /// </summary>
    static string Without(DesignObjectDTO record, params string[] known)
    {
        var state = JObject.Parse(record.ObjectText!);
        foreach (var name in known)
            state.Remove(name);
        return state.ToString();
    }

    /// <summary>
    /// Adds or replaces one entry and, unlike Without, writes the state back into the record.
    /// </summary>
    static void SetState(DesignObjectDTO record, string name, JToken value)
    {
        var state = JObject.Parse(record.ObjectText!);
        state[name] = value;
        record.ObjectText = state.ToString();
    }

    readonly OwnCatalogue catalogue = new();

    /// <summary>
    /// Puts the cases into the library's list, which is keyed by ID, and into the product lists of
    /// both languages, which are keyed by Code. Field initialisers run before this body, so the
    /// catalogue is there already.
    /// </summary>
    public EarlierDesignsTests()
    {
        Extend("Bundles/Android/nesneler.txt", "ID", (item, one) =>
            (item["Name"], item["Name_EN"], item["ID_EN"]) = (one.Name, $"EN {one.Name}", "")
        );
        foreach (var language in (string[])["TR", "EN"])
            Extend($"sales/products.{language}.json", "Code", (item, one) =>
            {
                (item["Id"], item["Title"]) = (int.Parse(one.Code[3..]), one.Name);
                // Written before Sold is merged, so that a CurrencyCode in Sold, such as " usd ",
                // wins over the plain one. Merging nulls has to be asked for: by default Json.NET
                // skips them, and the twin's own SalesPrice would stay where the case says null.
                item["CurrencyCode"] = one.Currency;
                ((JObject)item).Merge(JObject.Parse(one.Sold), new() { MergeNullValueHandling = MergeNullValueHandling.Merge });
            });
    }

    void Extend(string list, string key, Action<JToken, Case> change) => catalogue.Change(list, items =>
        {
            foreach (var one in cases)
            {
                // A deep copy, because the key and the prices are changed next and the twin has to
                // stay as it is. First throws if the list has no such twin.
                var item = items.First(item => (string?)item[key] == one.Twin).DeepClone();
                item[key] = one.Code;
                change(item, one);
                ((JArray)items).Add(item);
            }
        });

    [Fact]
    public void Each_product_stays_the_article_that_it_was_and_costs_the_same_wherever_a_sum_is_shown()
    {
        using var demo = new DemoServer(catalogue.Folder);
        using var user = new Furnisher(demo, [new(0, 0, 0), new(14, 0, 0), new(14, 0, 10), new(0, 0, 10)]);
        MailSettings.Configure(new Settings("none"), demo.Server.Address, demo.Server.MailPort);
        foreach (var (at, one) in cases.Index())
        {
            // Seven to a row, 1.7 m apart, with 2.2 m between the rows. The division is one of
            // whole numbers: the case at 8 stands in the second row at x = -3.4, z = 1.1.
            var placed = user.Place(one.Code, at % 7 * 1.7f - 5.1f, 3.3f - at / 7 * 2.2f);
            // The leather goes on the parts on layers 9 to 16 and on no others.
            if (one.Texture is { } texture)
                user.Gui.Finishing.ApplySelectedTexture(
                    [.. placed.All<MeshRenderer>().Select(part => part.Object).Where(part => part.Layer is >= 9 and < 17)],
                    SurfaceTests.Fetch(user, texture),
                    TextureProperties.Of(user.Session.VenmoraTextureLibraryTree.findTextureNode(texture)!.Node!)
                );
        }
        var (room, design) = SavedRoomTests.Saved(user);
        // Relies on the saved products coming in the order in which they were placed.
        foreach (var (at, (one, record)) in cases.Zip(design.CustomerRoomProducts!).Index())
        {
            // Gives the records numbers as if the backend had stored them; the end of the test
            // looks for the same numbers again.
            record.Id = 700 + at;
            one.Age(record);
        }
        // Changed after saving, so the package name in the record no longer matches the library's.
        user.Session.VenmoraObjectLibraryTree.findNode("VN-9003")!.NodeObject!.ObjectURL = "yeni_paket";
        (string, string, decimal, string)[] expected =
        [
            .. cases.Select(one =>
                one.IsGone ? ("VN-8013", "Eski puf", one.Paid, one.Currency) : (one.Code, one.Name, one.Paid, one.Currency)
            ),
        ];
        // One formatted sum for each currency, sorted as text in the same way as Overview sorts
        // what it reads.
        var sums = cases.GroupBy(one => one.Currency).Select(same => Numbers.Amount(same.Sum(one => one.Paid), same.Key)).Order().ToArray();

        // What is saved again is no more in doubt.
        for (var visit = 0; visit < 2; visit++)
        {
            Assert.Equal(sums, Overview(user, room, design));
            SavedRoomTests.Reopen(user, room, design);
            // Prices may still change until the catalogue has answered for each product, so
            // nothing is compared before.
            user.Visitor.Until(() => user.Products.All(item => item.Need<ObjectProperties>().Answer != DetailsAnswer.NotAsked));
            Assert.Equal(
                expected,
                user.Products.Select(item => item.Need<ObjectProperties>())
                    .Select(item => (item.kodu!, item.ShownName, ProductPrice.Of(item.Object).Amount, item.currencyCode!))
            );
            (room, design) = SavedRoomTests.Saved(user, room, design);
        }

        var offer = OfferSystem.instance!;
        user.Touch.DeselectObject();
        offer.ShowOffer();
        user.Visitor.Until(() => offer.Lines.Any());
        var summary = Mailed("Özet yaz…");
        Assert.All(sums, sum => Assert.Contains(sum, summary));
        var stored = new List<ProposalItemDetails>();
        foreach (var code in cases.Select(one => one.Currency).Distinct())
        {
            // A proposal is in one currency, so each one is shown, mailed, saved and read back by
            // itself, and stored gathers the items of them all.
            offer.ShowCurrency(code);
            var sum = Numbers.Amount(offer.discountedSalePrice, code);
            Assert.Contains(sum, sums);
            // The "<" of the following tag makes sure that the amount ends there and is not the
            // beginning of a longer one.
            Assert.Contains($"Toplam Fiyat : {sum}<", Mailed("İleti yaz…"));
            if (offer.Customer is null)
                offer.SaveProposalAnonymously();
            else
                offer.SaveProposal();
            user.Visitor.Until(() => offer.IsSaved);
            // Document leaves out the blanks between letters, so they have to go from the sum too.
            Assert.Contains(sum.Replace(" ", ""), Document(offer.ProposalID));
            var reading = QVSConnectionPool.Client.Get(QVS_URL.GET_PROPOSAL, $"?id={offer.ProposalID}");
            user.Visitor.Until(() => reading.Done);
            stored.AddRange(reading.Result<ProposalDetails>()!.ProposalItems!);
        }
        // Whoever searches for one finds it at the same price.
        foreach (var one in cases.Where(one => one is { IsGone: false, Texture: null }))
        {
            var card = user.Card(one.Code);
            var asking = user.Session.Run(card.AskDetails());
            user.Visitor.Until(() => asking.Done);
            // VN-9013 and VN-9020 cost what their records say because the catalogue has no usable
            // price, so their cards have nothing to compare.
            if (card.PlainPrice.Amount > 0)
                Assert.Equal((one.Paid, one.Currency), (OfferSystem.LineOf(card).SalesPrice, OfferSystem.LineOf(card).CurrencyCode));
        }
        // The backend knows each of them all the same.
        Assert.Equal(
            cases.Select((_, at) => (700 + at, 2)),
            SavedRoomTests.Saved(user).Design.CustomerRoomProducts!.Select(record => (record.Id, record.ObjState))
        );
        // The article that is gone has no product in the stored proposal, hence the null. Both
        // sides are sorted because stored is grouped by currency and cases is not.
        Assert.Equal(
            cases.Select(one => (one.IsGone ? null : one.Code, one.Paid, one.Currency)).Order(),
            stored.Select(item => (item.Product?.Code, item.TotalPrice, item.CurrencyCode!)).Order()
        );

        string Mailed(string way)
        {
            // Counted before the click, so that the wait ends with this mail and not with an
            // earlier one. The body is then read from the server's outbox and its HTML entities
            // are decoded, so that amounts can be compared as plain text.
            var before = demo.Server.Outbox.Count;
            user.Visitor.Click("E-posta gönder");
            user.Visitor.Click(way);
            user.Visitor.Type("ayse@demirtas.example");
            user.Visitor.Click("Gönder");
            user.Visitor.Until(() => demo.Server.Outbox.Count > before && !user.Visitor.World.Find<Errands>("Errands")!.Any);
            using var client = new HttpClient();
            return WebUtility.HtmlDecode(client.GetStringAsync($"{demo.Server.Address}/outbox/{demo.Server.Outbox[^1].Id}/body").Result);
        }

        // Blanks are no letters there.
        string Document(int proposal)
        {
            // The backend answers with the address of the PDF, which is fetched in a second step.
            var asking = QVSConnectionPool.Client.Get(QVS_URL.GET_PROPOSALPDF, $"?id={proposal}");
            user.Visitor.Until(() => asking.Done);
            using var client = new HttpClient();
            using var document = PdfDocument.Open(client.GetByteArrayAsync(asking.Result<string>()).Result);
            return string.Concat(document.GetPages().SelectMany(page => page.Letters).Select(letter => letter.Value.Trim()));
        }
    }

    [Fact]
    public void A_kitchen_unit_with_its_options_and_a_set_that_has_left_the_catalogue_come_to_one_sum()
    {
        const string chair = "VN-1045";
        // All values of a property get the same price, so the sum does not depend on which one is
        // chosen. Both prices end in half a cent, so rounding shows in it.
        catalogue.Change("sales/values.json", values =>
        {
            foreach (var (property, price) in ((string, double)[])[("1001/23", 50.125), ("1001/53", 12.345)])
            foreach (var value in values[property]!)
                value["PriceCalcualtionValue"] = price;
        });
        // The chair leaves both the library and the Turkish product list before the server starts,
        // so its record is all that can tell its price.
        foreach (var (list, key) in ((string, string)[])[("Bundles/Android/nesneler.txt", "ID"), ("sales/products.TR.json", "Code")])
            catalogue.Change(list, items => items.First(item => (string?)item[key] == chair).Remove());
        using var demo = new DemoServer(catalogue.Folder);
        using var user = new Furnisher(demo);
        user.Place(Article.BaseCabinet80, 1, 1);
        user.Place(Article.DiningSet, -1, 0, priced: false);
        user.Visitor.Until(() => Room(user) == 47674.94m);
        var (room, design) = SavedRoomTests.Saved(user);
        // The chairs get a price and a currency in their records, and the set becomes an article
        // that the catalogue does not know, without any price. The cabinet's options are stored at
        // 1 each, which must not count: the expected sum still has the catalogue's prices in it.
        foreach (var record in design.CustomerRoomProducts!)
            if (record.ProductCode == chair)
            {
                (record.Price, record.SalesPrice) = (7000, 0);
                SetState(record, "Currency", "TRY");
            }
            else if (record.ProductCode == Article.DiningSet)
                // So has the set, which had no price of its own.
                (record.ProductCode, record.ProductId, record.Price, record.SalesPrice) = ("VN-8114", 8114, 0, 0);
            else if (record.CustomerRoomProductSelections is { Count: > 0 } choices)
                SetState(record, "ChoicePrices", new JArray(choices.Select(_ => 1)));
        user.Session.VenmoraObjectLibraryTree.findNode(Article.DiningSet)!.NodeObject!.ObjectURL = "yeni_paket";
        // Four chairs at 7000 each come on top: 47674.94 + 28000 = 75674.94.
        const decimal sum = 47674.94m + 4 * 7000;
        for (var visit = 0; visit < 2; visit++)
        {
            Assert.Equal([Numbers.Amount(sum, "TRY")], Overview(user, room, design));
            SavedRoomTests.Reopen(user, room, design);
            user.Visitor.Until(() => Room(user) == sum);
            (room, design) = SavedRoomTests.Saved(user, room, design);
        }
        user.Touch.DeselectObject();
        OfferSystem.instance!.ShowOffer();
        user.Visitor.Until(() => OfferSystem.instance.Lines.Any());
        Assert.Equal(sum, OfferSystem.instance.discountedSalePrice);
    }

    /// <summary>
    /// Adds the amounts without looking at their currency, which works here because everything is
    /// in TRY.
    /// </summary>
    static decimal Room(Furnisher user) => user.Products.Sum(item => ProductPrice.Of(item).Amount);

    /// <summary>What the project's page says that the room comes to, in each currency.</summary>
    internal static string[] Overview(Furnisher user, CustomerRoomDTO room, RoomDesignDTO design)
    {
        // The sum is read once the button is no longer busy. "Toplam " is cut off and the rest is
        // split at " + ", giving one sorted text per currency.
        var total = Tick(user, room, design);
        user.Visitor.Until(() => !total.Need<Button>().Busy);
        return [.. total.Child("Text")!.Need<Text>().Content["Toplam ".Length..].Split(" + ").Order()];
    }

    /// <summary>Returns what shows the total.</summary>
    internal static SceneObject Tick(Furnisher user, CustomerRoomDTO room, RoomDesignDTO design)
    {
        // The page is given a project with this one room and design, so that there is exactly one
        // card for Single to find and tick.
        room.RoomDesigns = [design];
        user.Session.Select(new ProjectVM { CustomerRooms = [room] }, room, design);
        user.World.OpenScene(SceneNames.Workspace);
        user.Visitor.Until(() => user.World.SceneName == SceneNames.Workspace && PanelHandler.Current is { TopMask.Shown: true });
        PanelHandler.Current!.ShowRooms();
        user.Visitor.Frames(2);
        user.World.All<RoomCard>().Single().Selector.IsCardSelected = true;
        return PanelHandler.Current.OfferButton;
    }
}
